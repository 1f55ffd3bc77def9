/*
 * Turns the server's list of props in use into icons, and plays their announcement.
 * `SetPropertyStatus` prepares the icons, still transparent, and sets `m_pending`. `Show` uses up
 * that mark and starts the flights. The local player's prop also gets a board with its effect and
 * a clock, which `UpdateTime` rewrites every second if the prop is timed. The items and rows are
 * found by name, so `Init` has to run before anything else.
 */
#include "games/mahjong/views/hud/TableProperty.h"

#include "app/gateway/ServerTime.h"
#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using namespace engine;
using PvMobile::DisplayFix;
using PvMobile::PropsInfo;
namespace ui = PvMobile::ui;

namespace {

constexpr float kShort = 1.0f / 3, kLong = 2.0f / 3;
constexpr char kCountdown[] = "UpdateTime";

// The flight of the local player's icon, relative to the middle of the bottom edge. At its end, the icon hops a little further.
constexpr Vec2 kOwnStart{-100, 210}, kOwnEnd{485, 140};

/// The flight of an opponent's icon. `start` is relative to the screen's centre, and `end` to the middle of the opponent's `edge`.
struct Flight {
    Vec2 start, edge, end;
};
// Indexed by view: right, top, left. Entry 0 is empty because the local player's icon flies from
// `kOwnStart` to `kOwnEnd`. The glows in `kRows` start at the same points as the icons.
constexpr Flight kFlights[kSeats] = {
    {}, {{265, 60}, ui::kRight, {-50, 180}}, {{0, 110}, ui::kTop, {0, -90}}, {{-265, 60}, ui::kLeft, {50, 180}}};

// clang-format off
const ui::Rows kRows{"CommonResource/Emoticon/", {
    {"board",  ui::NineSlice, "GameInfoTable.png", "",      ui::kBottom,      {.anchor = ui::kBottom, .offset = {0, 145}, .box = {360, 175}, .opacity = 0, .z = 11, .tag = 4, .hidden = true}},
    {"title",  ui::Text,      "使用道具",          "board", ui::kTop,         {.offset = {0, -30}, .size = 40, .colour = ui::kYellow, .opacity = 0, .tag = 2}},
    {"effect", ui::Text,      "",                  "board", ui::kTop,         {.offset = {60, -105}, .size = 32, .tag = 3}},
    {"clock",  ui::Text,      "",                  "",      ui::kRightBottom, {.anchor = ui::kRight, .offset = {-8, 104}, .size = 28, .outline = ui::kBlack, .z = 12, .tag = 6, .hidden = true}},
    {"glow1",  ui::Picture,   "DiuMJEffect.png",   "",      ui::kCentre,      {.offset = kFlights[1].start, .opacity = 0, .z = 2, .tag = 1, .hidden = true}},
    {"glow2",  ui::Picture,   "DiuMJEffect.png",   "",      ui::kCentre,      {.offset = kFlights[2].start, .opacity = 0, .z = 3, .tag = 2, .hidden = true}},
    {"glow3",  ui::Picture,   "DiuMJEffect.png",   "",      ui::kCentre,      {.offset = kFlights[3].start, .opacity = 0, .z = 4, .tag = 3, .hidden = true}},
}};
// clang-format on

std::string Glow(int view) { return "glow" + std::to_string(view); }

}

bool TableProperty::Init() {
    m_view.Build(*this, kRows);
    for (int view = 0; view < kSeats; ++view) {
        LookItem* item = LookItem::Create(Sprite::Create());
        item->SetName("prop" + std::to_string(view));
        item->SetPassesOpacity(true);
        item->SetScale(view == 0 ? 1 : 0.6f);
        item->SetVisible(false);
        // Only the local player's item needs a menu around it, as it is the only one with a click
        // handler. The opponents' items are added directly and just show a picture.
        AddChild(view == 0 ? static_cast<Node*>(Menu::Create({item})) : item, 11 + view);
    }
    Item(0).OnClick({this, &TableProperty::SwitchClockVisible});
    return true;
}

LookItem& TableProperty::Item(int view) { return m_view.MenuItem("prop" + std::to_string(view)); }

void TableProperty::SetPropertyStatus(const Tw16::TableItemStatus& status) {
    for (const auto& entry : status.items) {
        // Entries are skipped if their user has no seat here or their prop is unknown. The prop's
        // number is noted for the player before the icon is looked up, so it is kept even if there
        // is no picture to show.
        const int itemNumber = static_cast<int>(entry.itemNumber), seat = GetPlayerIndex(entry.userId);
        const auto prop = seat >= 0 ? FindProp(itemNumber) : std::nullopt;
        if (!prop) continue;
        Player[seat].gameProp = itemNumber;
        const std::string icon = GetIconPic(*prop);
        if (icon.empty()) {
            m_pending = false;
            continue;
        }
        Sprite* const picture = Sprite::Create();
        if (!picture->SetPicture(icon)) continue;
        const int view = Player[seat].view;
        m_pending = true;
        Item(view).SetNormal(picture);
        // The icon is visible but fully transparent until `Show` fades it in. `AnnounceOwn` relies
        // on the visible flag to tell whether the local player has a prop.
        Item(view).SetOpacity(0);
        Item(view).SetVisible(true);
        view == 0 ? Describe(*prop, status.endTime) : m_view.Show(Glow(view));
    }
}

// Fills the local player's board. The first index of `kWords` picks tai or points, the second a
// timed prop or one for this game: an untimed tai prop with score 2 reads "本場胡牌即+2台". An untimed
// prop also ends the timer, or the countdown of an earlier timed prop would go on writing to the
// clock.
void TableProperty::Describe(const PropsInfo& prop, std::uint32_t endTime) {
    constexpr const char* kWords[2][2] = {{"本場胡牌即+%d分", "有效時間內\n胡牌即+%d分"}, {"本場胡牌即+%d台", "有效時間內\n胡牌即+%d台"}};
    m_timed = prop.propsType == PropsInfo::kTimed;
    m_endTime = m_timed ? endTime : 0;
    m_view.Show("board");
    m_view.Write("effect", Velkor::Sprintf(kWords[prop.mainType == PropsInfo::Tai][m_timed], int{prop.score}));
    m_view.Node("effect").SetOpacity(0);
    m_timed ? Every(kCountdown, 1, {this, &TableProperty::UpdateTime}) : EndTimer(kCountdown);
}

bool TableProperty::Show() {
    // The mark is cleared as it is read, so a second call announces nothing until a new status
    // arrives.
    if (!std::exchange(m_pending, false)) return false;
    AnnounceOwn();
    AnnounceOthers();
    return true;
}

void TableProperty::AnnounceOwn() {
    if (!Item(0).IsVisible()) return;
    m_view.Write("clock", "");
    m_view.Node("board").RunAction(Sequence({FadeIn(0), Delay(kLong), FadeOut(kLong)}));
    for (const char* name : {"title", "effect"})
        m_view.Node(name).RunAction(Sequence({Together({FadeIn(kShort), ScaleTo(kShort, 1)}), Delay(kLong), FadeOut(kLong)}));

    LookItem& item = Item(0);
    item.StopAllActions();
    item.SetPosition(DisplayFix::Percent(ui::kBottom) + kOwnStart);
    item.SetScale(1);
    // The curve is relative to the start, so it ends at `kOwnEnd`, and the hop adds 30 to the
    // right. The steps last 1/3 s and three times 2/3 s, so the clock appears about 2.3 s after
    // the start, when the icon has come to rest.
    item.RunAction(Sequence({
        FadeIn(kShort),
        Delay(kLong),
        Together({CurveBy(kLong, {120, 250}, {380, 10}, kOwnEnd - kOwnStart), ScaleTo(0.3f, 0.4f)}),
        CurveBy(kLong, {20, 60}, {20, 0}, {30, 0}),
        Call({this, &TableProperty::showTime}),
    }));
}

void TableProperty::AnnounceOthers() {
    constexpr float kFlash = kShort / 2;
    for (int view = 1; view < kSeats; ++view) {
        const Flight& flight = kFlights[view];
        Item(view).SetPosition(DisplayFix::Center() + flight.start);
        // The icon takes 1.5 s in all: 1/6 s to appear, 2/3 s waiting, 1/3 s flying and 1/3 s
        // fading. The glow stays at the start and is gone after 1 s, while the icon is in flight.
        Item(view).RunAction(
            Sequence({FadeIn(kFlash), Delay(kLong), MoveTo(kShort, DisplayFix::Percent(flight.edge) + flight.end), FadeOut(kShort)}));
        m_view.Node(Glow(view)).RunAction(Sequence({FadeIn(kFlash), Delay(kLong), FadeOut(kFlash)}));
    }
}

void TableProperty::WriteOneGame() {
    // Timed props are left to `UpdateTime`. The -1 that `m_endTime` holds before the first prop
    // keeps the clock empty too.
    if (!m_timed && m_endTime == 0) m_view.Write("clock", " 1 場");
}

void TableProperty::showTime() {
    WriteOneGame();
    m_view.Node("clock").RunAction(Sequence({Delay(0.1f), ShowNode(), FadeIn(0), Delay(1), FadeOut(1), HideNode()}));
}

void TableProperty::SwitchClockVisible() {
    Node& clock = m_view.Node("clock");
    // `showTime` may still be waiting to fade and hide the clock, which would undo the touch. The
    // opacity is reset below because that fade can be stopped halfway.
    clock.StopAllActions();
    clock.SetVisible(!clock.IsVisible());
    clock.SetOpacity(255);
    WriteOneGame();
}

void TableProperty::UpdateTime() {
    using PvMobile::ServerTime;
    // Minutes aren't split into hours: 125 seconds left read "2:05", and 3725 read "62:05". At 0
    // the clock is still written. Below that, the board, the clock and the icon disappear.
    const std::int64_t left = (ServerTime::FromTimeT(m_endTime) - ServerTime::Instance()->GetTime()).TotalSeconds();
    if (left >= 0) return m_view.Write("clock", Velkor::Sprintf("%d:%02d", left / 60, left % 60));
    for (const char* name : {"board", "clock", "prop0"}) m_view.Hide(name);
}

void TableProperty::Hide() {
    // The title and the effect are children of the board, so they vanish with it.
    for (const char* name : {"board", "clock", "glow1", "glow2", "glow3"}) m_view.Hide(name);
    for (int view = 0; view < kSeats; ++view) Item(view).SetVisible(false);
    m_view.Write("clock", "");
}

}
