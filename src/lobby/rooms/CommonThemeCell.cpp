/*
 * Builds a room cell on a background node that comes with the entry. `Init` stores the entry, and
 * `InitCell` lays out the rows of `kRoom`, fills in their empty texts and pictures, and then adds
 * the icons and, for a disabled room, the lock. The order matters for drawing, since the lock has
 * to lie over the rest. Touches only scale the background, and everything on it follows.
 */
#include "lobby/rooms/CommonThemeCell.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

constexpr char kFolder[] = "CommonResource/CommonUI/GameCommonLayer/";

// clang-format off
const ui::Rows kRoom{kFolder, {
    {"title",  ui::Text,    "",                             "",      {0.5f, 0.92f},  {.size = 32, .shadow = ui::kBlack}},
    {"rounds", ui::Text,    "",                             "",      {0.5f, 0.835f}, {.size = 24}},
    {"upper",  ui::Picture, "",                             "",      {0.5f, 0.625f}},
    {"stamp",  ui::Picture, "IMG_GAME_COMMON_STAMP.png",    "",      {0.22f, 0.39f}},
    {"lower",  ui::Picture, "",                             "",      {0.5f, 0.36f}},
    {"plate",  ui::Picture, "IMG_GAME_COMMON_SCORE_BG.png", "",      {0.5f, 0.25f}},
    {"stake",  ui::Text,    "",                             "plate", {0.5f, 0.48f},  {.size = 32, .shadow = ui::kBlack}},
}};

// The band is at 0.625, the height of "upper" in `kRoom`, so the message lies over that picture.
// "reason" and "amount" are its two lines, to the right of the lock.
const ui::Rows kLock{kFolder, {
    {"dark",   ui::NineSlice, "IMG_GAME_COMMON_BG_DARK.png", "",     ui::kCentre,     {.box = {240, 422}, .opacity = 153}},
    {"band",   ui::Fill,      "",                            "",     {0.5f, 0.625f},  {.colour = ui::kBlack, .box = {236, 128}, .opacity = 180}},
    {"lock",   ui::Picture,   "IMG_GAME_COMMON_LOCK.png",    "band", {0.225f, 0.5f}},
    {"reason", ui::Text,      "",                            "band", {0.625f, 0.7f},  {.size = 32, .shadow = ui::kBlack}},
    {"amount", ui::Text,      "",                            "band", {0.625f, 0.3f},  {.size = 32, .shadow = ui::kBlack}},
}};
// clang-format on

}

bool CommonThemeCell::Init(const CommonThemeCellEntry& entry) {
    if (!BaseCell::Init()) return false;
    m_entry = entry;
    // Without an upper picture or a background the cell stays empty, but `Init` still succeeds, so
    // the list gets a blank cell and not null.
    if (!entry.upperImageFile.empty() && entry.background) InitCell();
    return true;
}

void CommonThemeCell::InitCell() {
    const BasicThemeData& room = m_entry.themeData;
    engine::Node& ground = *m_entry.background;
    // The size must be set before `DisplayFix::Center(this)` is used to place the background.
    SetContentSize(m_entry.cellSize);
    SetAnchor(ui::kCentre);
    ground.SetAnchor(ui::kCentre);
    ground.SetPosition(DisplayFix::Center(this));
    AddChild(&ground);

    m_view.Build(ground, kRoom);
    m_view.Text("title").SetText(Velkor::NarrowString(room.themeInfo.themeTitle));
    ShrinkToWidth(m_view.Node("title"), ground.ContentSize().width * 0.9f);
    // With 0 rounds the text stays empty.
    if (room.roundNum != 0) m_view.Text("rounds").SetText(Velkor::Sprintf("%d 局", int{room.roundNum}));
    m_view.Picture("upper").SetPicture(m_entry.upperImageFile);
    m_view.Show("stamp", room.isContest);
    if (!m_entry.lowerImageFile.empty()) m_view.Picture("lower").SetPicture(m_entry.lowerImageFile);
    // A score of 0 means that the room has a range of bets: with `betMin` 10 and `betMax` 200 the
    // plate reads "10 / 200", while a score of 50 reads "50".
    m_view.Text("stake").SetText(room.score != 0 ? std::to_string(room.score) : Velkor::Sprintf("%d / %d", room.betMin, room.betMax));
    ShrinkToWidth(m_view.Node("stake"), m_view.Node("plate").ContentSize().width * 0.9f);
    AddIcons();
    if (!room.isEnable) AddLock();
}

void CommonThemeCell::AddIcons() {
    const std::size_t count = std::min<std::size_t>(m_entry.iconFiles.size(), 2);
    if (count == 0) return;
    engine::Node& ground = *m_entry.background;
    // This sprite is only measured. Its width is used for each slot, whatever the size of the
    // actual icons.
    const float width = engine::Sprite::Create(std::string(kFolder) + "IMG_GAME_COMMON_RULE_CHANGE_THREE.png")->ContentSize().width;
    // Spreads the slots evenly, with equal gaps at the edges. Example: a background 240 wide and
    // two slots of 60 give a gap of (240 - 120) / 3 = 40, and centres at 40 + 30 = 70 and 80 + 90
    // = 170.
    const float gap = (ground.ContentSize().width - count * width) / (count + 1);
    for (std::size_t i = 0; i < count; ++i) {
        // An empty name leaves its slot free; the other icon doesn't move to the middle.
        if (m_entry.iconFiles[i].empty()) continue;
        auto* icon = engine::Sprite::Create(m_entry.iconFiles[i]);
        icon->SetPosition(gap * (i + 1) + width * (i + 0.5f), ground.ContentSize().height * 0.12f);
        ground.AddChild(icon);
    }
}

/// The cell can still be tapped if the player has too little money, because the lobby then offers them coins. It can also be tapped if the
/// room was full, because a seat may be free by now.
void CommonThemeCell::AddLock() {
    const BasicThemeData& room = m_entry.themeData;
    // Too little money is tested first and wins. With a limit of 1000 and 400 in hand, the band
    // shows "ｉ幣不足" and "1000". If neither case applies, the text says that the player's money is
    // above the room's upper limit, and the cell can't be tapped.
    const bool isShort = m_entry.userMoney < room.limitMoney, isFull = room.LacksOnlyASeat(m_entry.userMoney);
    m_view.Build(*m_entry.background, kLock);
    m_view.Text("reason").SetText(isShort ? "ｉ幣不足" : isFull ? "目前" : "ｉ幣大於");
    m_view.Text("amount").SetText(isShort ? std::to_string(room.limitMoney) : isFull ? "客滿" : "廳館上限");
    setTouchEnable(isShort || isFull);
}

void CommonThemeCell::Press(float scale) {
    if (!m_entry.background) return;
    // Stops a scaling that is still running, or a quick press and release would leave two actions
    // changing the same scale.
    m_entry.background->StopAllActions();
    m_entry.background->RunAction(engine::ScaleTo(0.02f, scale));
}

}
