/*
 * Builds the parts that room lists share: the option panel on the left and the table of room cells
 * on the right. The `Init...View` methods create their table on the first call and then fill it;
 * the `Update...View` methods replace the cells, and do nothing before that first call.
 * `m_avatarId` decides both the figure on the auto-seat button and its voice. When the avatar
 * changes, the two figure sprites are repainted in place, without new cells.
 */
#include "lobby/rooms/GameCommonLayer.h"

#include "app/SoundController.h"
#include "app/names/LobbyEvents.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "engine/system/Files.h"
#include "models/StarAgent.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"
#include "ui/lists/MxTableViewPaged.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

using engine::Screen;
using engine::Sprite;

// Must stay above `kOptions` and `kRooms`: this string is constructed at run time, in the order of
// definition, and both tables read it.
const std::string kFolder = "CommonResource/CommonUI/GameCommonLayer/";
constexpr int kDefaultStar = 301;
// Both halves are moved down by half of this, which centres them in the space below the bar. On a
// height of 720 the centre moves from 360 to 310.5, which is (720 - 99) / 2.
constexpr float kTopBar = 99;
constexpr int kOverRooms = 1;  // z order of "optionPanel", which covers the left edge of the room list
constexpr engine::Rgb kPressed{77, 77, 77};

// clang-format off
const ui::Rows kOptions{kFolder, {
    {"optionPanel", ui::Picture, "IMG_GAME_COMMON_OPTION_BG.png", "",            {0.01f, 0.5f}, {.anchor = ui::kLeft, .offset = {0, -kTopBar / 2}, .z = kOverRooms}},
    {"gameTitle",   ui::Picture, "",                              "optionPanel", {0.5f, 0.98f}, {.anchor = ui::kTop, .scale = 1.2f}},
}};
const ui::Rows kRooms{kFolder, {
    {"rooms",   ui::Node,    "",                     "",      ui::kRight, {.anchor = ui::kRight, .offset = {0, -kTopBar / 2}}},
    {"noRooms", ui::Picture, "LobbyCommonUnuse.png", "rooms"},
}};
// clang-format on

Sprite* Picture(const std::string& name) { return Sprite::Create(kFolder + "IMG_GAME_COMMON_" + name + ".png"); }

// Joins two pictures of the same state. "SELECT" and "NORMAL" give
// `IMG_GAME_COMMON_OPTION_BTN_NORMAL.png` with `IMG_GAME_COMMON_SELECT_NORMAL.png` on it.
Sprite* OptionButton(const std::string& caption, const std::string& state) {
    Sprite* button = Picture("OPTION_BTN_" + state);
    Sprite* words = Picture(caption + "_" + state);
    words->SetPosition(DisplayFix::Center(button));
    button->AddChild(words);
    return button;
}

std::string StarPicture(int avatarId) {
    const int packet = StarAgent::Instance()->GetConverRolePacketNoForLua(avatarId);
    // The folder number is padded to two digits, but the one in the file name isn't, and the
    // second "d" after it is a literal letter: packet 7 gives `packet07/PacketNo7d_01.png`.
    return Velkor::Sprintf("Lua/StarResource/packet%02d/PacketNo%dd_01.png", packet, packet);
}

// `at` is a fraction of the parent's size, so the parent must have its final size before this
// call.
BaseTableView* AddTable(engine::Node& parent, engine::Size size, engine::ScrollDirection direction, engine::Vec2 anchor, engine::Vec2 at) {
    auto* table = BaseTableView::Create(size, direction);
    table->SetTableAnchorPoint(anchor);
    table->SetTablePosition(DisplayFix::Percent(&parent, at));
    table->SetTouchEnable(true);
    parent.AddChild(table);
    return table;
}

}

GameCommonLayer::GameCommonLayer(std::string name, LOBBY_LAYER_TYPE type) : SwitchLayerLua(std::move(name), type) {}
GameCommonLayer::~GameCommonLayer() { SoundController::Instance()->StopSound(m_starSoundId); }

bool GameCommonLayer::Init() {
    if (!SwitchLayerLua::Init()) return false;
    m_avatarId = StarAgent::Instance()->GetAvatarId();
    m_onAvatar = engine::Events::Listen(LobbyEvent::kUpdateAvatarInfo, {this, &GameCommonLayer::UpdateAvatar});
    return true;
}

// --- The three choices

void GameCommonLayer::InitGameOptionView(const GameOptionEntry& entry) {
    // Later calls keep the panel and the table, and only change the title and the cells.
    if (!m_optionTable) {
        m_view.Build(*this, kOptions);
        m_optionTable = AddTable(m_view.Node("optionPanel"), DisplayFix::Points(engine::Size{282, 425}), engine::ScrollDirection::Down,
                                 ui::kTop, {0.5f, 0.8f});
    }
    m_view.Picture("gameTitle").SetPicture(entry.titleImageFile);
    UpdateGameOptionView(entry);
}

void GameCommonLayer::UpdateGameOptionView(const GameOptionEntry& entry) {
    if (!m_optionTable) return;
    // Indexed by `kind`, so the names must stay in the order of the enum values.
    constexpr const char* kNames[] = {"optionRooms", "optionContests", "optionAuto"};
    m_optionTable->ClearCell();
    // Cleared together with the table, or `GetOptionCells` would still return the cells that were
    // just removed.
    m_optionCells.clear();
    for (const GameOptionCellEntry& option : CreateGameOptionList(entry.optionLabel)) {
        auto* cell = GameOptionCell::Create(option);
        cell->SetName(kNames[option.kind]);
        cell->SetCallback(entry.handler);
        m_optionTable->AddCell(cell);
        m_optionCells.emplace_back(cell);
    }
    m_optionTable->Refresh();
    m_optionTable->SetTouchMovedEable(false);
}

std::vector<GameOptionCellEntry> GameCommonLayer::CreateGameOptionList(const std::string& autoCaption) {
    // If the figure has no picture, the default replaces the stored id itself, so `PlayStarSound`
    // uses the default figure's voice as well.
    if (!engine::Files::Exists(StarPicture(m_avatarId))) m_avatarId = kDefaultStar;
    Sprite* rooms = OptionButton("SELECT", "NORMAL");
    engine::Node* seat = MakeAutoSeat(autoCaption, false);
    // Leaves a small margin around the button: 200 x 100 gives a cell of 202 x 105. The auto-seat
    // button has a picture of its own, so its cell takes only the width from here.
    const engine::Size cell{rooms->ContentSize().width * 1.01f, rooms->ContentSize().height * 1.05f};
    return {
        {GameOptionCellEntry::Rooms, rooms, OptionButton("SELECT", "PUSH"), nullptr, cell},
        {GameOptionCellEntry::Contests, OptionButton("CONTEST", "NORMAL"), OptionButton("CONTEST", "PUSH"), Picture("CONTEST_DISABLE"),
         cell},
        {GameOptionCellEntry::AutoSeat, seat, MakeAutoSeat(autoCaption, true), nullptr, {cell.width, seat->ContentSize().height * 1.05f}},
    };
}

engine::Node* GameCommonLayer::MakeAutoSeat(const std::string& caption, bool pressed) {
    Sprite* button = Picture("BTN_AUTO");
    // The sprite is also kept in the member for this state, so that `UpdateAvatar` can repaint it
    // later. Each rebuild of the options replaces both members.
    Sprite* star = (pressed ? m_avatarSelected : m_avatarNormal) = Sprite::Create();
    star->SetName("star");
    button->AddChild(star);
    // Must follow `AddChild`, because `ShowAvatar` measures the sprite's parent.
    ShowAvatar(*star);

    engine::Label* label = ui::MakeText(caption, {.size = 28, .colour = pressed ? engine::kGrey : ui::kWhite, .shadow = ui::kBlack});
    // A caption that is too wide first gets a smaller font; only what is still wider than 95% of
    // the button is then scaled down.
    if (label->ContentSize().width > button->ContentSize().width) label->SetFontSize(Screen::Points(24));
    ShrinkToWidth(*label, button->ContentSize().width * 0.95f);
    label->SetAnchor(ui::kCentre);
    label->SetPosition(DisplayFix::Percent(button, {0.5f, 0.2f}));
    button->AddChild(label);
    if (pressed) {
        button->SetColour(kPressed);
        star->SetColour(kPressed);
    }
    return button;
}

void GameCommonLayer::ShowAvatar(Sprite& picture) const {
    if (!picture.SetPicture(StarPicture(m_avatarId))) return;
    const StarAgent::PosScale place = StarAgent::Instance()->GetAutoPlayPosScale(m_avatarId);
    const engine::Node* button = picture.Parent();
    const bool isPlaced = place.scale > 0;  // false if `StarAgent` has no position for this figure
    picture.SetPosition(isPlaced ? place.position : DisplayFix::Percent(button, {0.3f, 0.62f}));
    // The fallback makes the figure 60% as high as the button: for a button of 200 and a picture
    // of 400, the scale is 200 * 0.6 / 400 = 0.3. It needs the size of the new picture, so
    // `SetPicture` has to come first.
    picture.SetScale(isPlaced ? place.scale : button->ContentSize().height * 0.6f / picture.ContentSize().height);
}

void GameCommonLayer::UpdateAvatar(int avatarId) {
    // Stores the new id and compares the old one with it. The id is therefore kept even if there
    // are no sprites yet, and the next `CreateGameOptionList` uses it.
    if (std::exchange(m_avatarId, avatarId) == avatarId) return;
    if (!m_avatarNormal || !m_avatarSelected || !engine::Files::Exists(StarPicture(avatarId))) return;
    ShowAvatar(*m_avatarNormal);
    ShowAvatar(*m_avatarSelected);
}

void GameCommonLayer::StarSoundTimeStart() {
    // With an id of 0 the timer isn't started, so `PlayStarSound` has nothing to play.
    if (m_avatarId != 0) m_starSoundTime.Start(1000);
}

void GameCommonLayer::PlayStarSound() {
    if (!m_starSoundTime.IsDue()) return;
    // Stopping the timer makes the voice play once per start, although this method is called every
    // frame.
    m_starSoundTime.Stop();
    const int role = StarAgent::Instance()->getPacketByPacketNo(m_avatarId).role;
    const std::string voice = Velkor::Sprintf("Lua/StarAgentResource/RoleVoice/RoleVoice%d.mp3", role);
    // The id is kept so that the destructor can stop a voice that is still playing.
    m_starSoundId = SoundController::Instance()->PlaySoundWithNormalVolume(voice, false);
}

// --- The rooms

void GameCommonLayer::InitCommonThemeView(const std::vector<CommonThemeCellEntry>& entries, const engine::Slot& handler) {
    if (!m_themeTable) {
        // The right edge of the option panel: its 1% offset, as in `kOptions`, plus its picture's
        // width, less a small overlap. With a visible width of 1280, a picture of 300 and an
        // overlap of 9, it is at 12.8 + 300 - 9 = 303.8, which leaves 976.2 for the rooms.
        const float panelEnd = Screen::VisibleSize().width * 0.01f + Picture("OPTION_BG")->ContentSize().width - Screen::Points(9);
        const engine::Size size{Screen::VisibleSize().width - panelEnd, Picture("SELECT_BG_00")->ContentSize().height * 1.05f};
        m_view.Build(*this, kRooms);
        engine::Node& rooms = m_view.Node("rooms");
        // The size comes before the two steps below, which both place things relative to it.
        rooms.SetContentSize(size);
        m_view.Node("noRooms").SetPosition(DisplayFix::Center(&rooms));
        m_themeTable = AddTable(rooms, size, engine::ScrollDirection::Across, ui::kCentre, ui::kCentre);
    }
    UpdateCommonThemeView(entries, handler);
}

void GameCommonLayer::UpdateCommonThemeView(const std::vector<CommonThemeCellEntry>& entries, const engine::Slot& handler) {
    if (!m_themeTable) return;
    m_view.Show("noRooms", entries.empty());
    m_themeTable->ClearCell();
    for (const CommonThemeCellEntry& entry : entries) {
        auto* cell = CommonThemeCell::Create(entry);
        // Counted before the cell is added, so the names start at "room0".
        cell->SetName("room" + std::to_string(m_themeTable->Cells().size()));
        cell->SetCallback(handler);
        m_themeTable->AddCell(cell);
    }
    m_themeTable->Refresh();
}

void GameCommonLayer::ShowThemeView(bool show) {
    if (!m_themeTable) return;
    m_view.Show("rooms", show);
    // `IsThemeViewShown` reads the table's own flag, so hiding the node "rooms" alone wouldn't be
    // enough.
    m_themeTable->SetVisible(show);
}

bool GameCommonLayer::IsFingerOnCells() const {
    return (m_themeTable && m_themeTable->Table().IsDragging()) || (m_optionTable && m_optionTable->Table().IsDragging());
}

bool GameCommonLayer::IsThemeViewShown() const { return m_themeTable && m_themeTable->IsVisible(); }

}
