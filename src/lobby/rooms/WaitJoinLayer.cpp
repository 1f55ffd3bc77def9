/*
 * Shows a player the table they wait for: its rules on a bar and, above it, either the players'
 * names by seat or just their number. `Init` builds all nodes once and hides the layer; `Show`
 * fills the bar, picks one of the two views and makes its first update. After that,
 * `UpdatePendingNumber` or `UpdatePlayerNames` refreshes the view, and both end in `ShowFull`,
 * which swaps the cancel button for the start picture. Separately, `SetAllocEventData` and
 * `SendAllocEvent` time the wait through `UserPreferences`.
 */
#include "lobby/rooms/WaitJoinLayer.h"

#include <algorithm>

#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/MxCommonAction.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

using Velkor::Sprintf;

// The rows below have nodes for exactly this many seats, names and numbers, and for one star
// fewer. Code builds their names from an index, so a new count needs new rows.
constexpr int kSeats = 4;
constexpr char kDigits[] = "CommonResource/BMFont/PvMobileSmallNumber.fnt";
constexpr float kNameWidth = 200;

// clang-format off
const ui::Rows kRows{"CommonResource/WaitJoinLayer/", {
    {"panel",        ui::Picture,    "WaitJoin_Bg.png",                "",        ui::kCentre},
    {"star0",        ui::Picture,    "WaitJoin_Star01.png",            "panel",   {0.35f, 0.86f}, {.hidden = true}},
    {"star1",        ui::Picture,    "WaitJoin_Star02.png",            "panel",   {0.50f, 0.86f}, {.hidden = true}},
    {"star2",        ui::Picture,    "WaitJoin_Star03.png",            "panel",   {0.65f, 0.86f}, {.hidden = true}},

    {"waiting",      ui::Node,       "",                               "panel",   ui::kCentre,    {.box = {720, 440}}},
    {"leave",        ui::Picture,    "WaitJoin_Leave.png",             "waiting", {0.5f, 0.27f}},
    {"number0",      ui::Picture,    "WaitJoin_Num01.png",             "waiting", {0.5f, 0.54f}},
    {"number1",      ui::Picture,    "WaitJoin_Num02.png",             "waiting", {0.5f, 0.54f}},
    {"number2",      ui::Picture,    "WaitJoin_Num03.png",             "waiting", {0.5f, 0.54f}},
    {"number3",      ui::Picture,    "WaitJoin_Num04.png",             "waiting", {0.5f, 0.54f}},

    {"seated",       ui::Node,       "",                               "panel",   ui::kCentre,    {.box = {720, 440}}},
    {"seat0",        ui::Picture,    "WaitJoin_NameBg.png",            "seated",  {0.29f, 0.41f}},
    {"seat1",        ui::Picture,    "WaitJoin_NameBg.png",            "seated",  {0.71f, 0.41f}},
    {"seat2",        ui::Picture,    "WaitJoin_NameBg.png",            "seated",  {0.29f, 0.26f}},
    {"seat3",        ui::Picture,    "WaitJoin_NameBg.png",            "seated",  {0.71f, 0.26f}},
    {"name0",        ui::Text,       "",                               "seat0",   ui::kCentre,    {.size = 28, .shadow = ui::kBlack}},
    {"name1",        ui::Text,       "",                               "seat1",   ui::kCentre,    {.size = 28, .shadow = ui::kBlack}},
    {"name2",        ui::Text,       "",                               "seat2",   ui::kCentre,    {.size = 28, .shadow = ui::kBlack}},
    {"name3",        ui::Text,       "",                               "seat3",   ui::kCentre,    {.size = 28, .shadow = ui::kBlack}},
    {"owner",        ui::Picture,    "WaitJoin_Owner.png",             "seat0",   ui::kLeft},
    {"tableCaption", ui::Text,       "桌號",                           "seated",  {0.25f, 0.63f}, {.size = 30}},
    {"tablePlate",   ui::Picture,    "WaitJoin_TableNum.png",          "seated",  {0.5f, 0.63f}},
    {"tableDigits",  ui::BitmapText, "",                               "tablePlate", ui::kCentre, {.font = kDigits, .scale = 1.5f}},

    {"play",         ui::Picture,    "WaitJoin_Play.png",              "panel",   {0.5f, 0.62f},  {.hidden = true}},

    {"bar",          ui::Picture,    "WaitJoin_Bg_Bar.png",            "panel",   {0.5f, 0.05f},  {.anchor = ui::kBottom}},
    {"rounds",       ui::BitmapText, "",                               "bar",     ui::kCentre,    {.font = kDigits, .scale = 0.875f}},
    {"seconds",      ui::BitmapText, "",                               "bar",     ui::kCentre,    {.font = kDigits, .scale = 0.875f}},
    {"score",        ui::BitmapText, "",                               "bar",     ui::kCentre,    {.font = kDigits, .scale = 0.875f}},
    {"roundPlate",   ui::Picture,    "WaitJoin_Round.png",             "bar",     ui::kCentre},
    {"mjRoundPlate", ui::Picture,    "WaitJoin_MJ_Round.png",          "bar",     ui::kCentre},
    {"secondPlate",  ui::Picture,    "WaitJoin_Second.png",            "bar",     ui::kCentre},
    {"scorePlate",   ui::Picture,    "WaitJoin_Score.png",             "bar",     ui::kCentre},
    {"deiTaiPlate",  ui::Picture,    "WaitJoin_DeiTai.png",            "bar",     ui::kCentre},
    {"cancel",       ui::MenuItem,   "WaitJoin_Btn_{Normal,Push}.png", "panel",   {0.97f, 0.05f}, {.anchor = ui::kRightBottom}},
}};

/// Positions of the rounds, the seconds and the stake, as fractions of the bar's width.
struct BarLayout {
    // Both arrays are in the order rounds, seconds, stake, which `ChangeGameType` relies on.
    // `labels` places the values and `captions` the pictures that go with them.
    float labels[3], captions[3];
};
constexpr BarLayout kCardsBar       {{0.15f, 0.39f, 0.62f}, {0.21f, 0.45f, 0.74f}};
constexpr BarLayout kMahjongBar     {{0.15f, 0.37f, 0.58f}, {0.21f, 0.43f, 0.74f}};
constexpr BarLayout kLongMahjongBar {{0.05f, 0.26f, 0.48f}, {0.11f, 0.32f, 0.68f}};
// clang-format on

std::string Nth(const char* name, int i) { return name + std::to_string(i); }

// Can be called again and again with the same state: a loop starts only if no action is running,
// so loops don't pile up. Switching off resets the scale, because the loop may be stopped halfway
// through a beat.
void Pulse(engine::Node& node, bool on, float duration) {
    node.SetVisible(on);
    if (!on) {
        node.StopAllActions();
        node.SetScale(1);
    } else if (node.RunningActions() == 0) {
        MxCommonAction::RunScaleLoop(&node, duration, 1.1f, 1, 0.1f);
    }
}

}

WaitJoinLayer::WaitJoinLayer() = default;
WaitJoinLayer::~WaitJoinLayer() = default;

bool WaitJoinLayer::Init() {
    if (!Layer::Init()) return false;
    SetName("WaitJoinLayer");
    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 140});
    AddChild(m_mask);
    m_view.Build(*this, kRows);
    ChangeGameType(WAIT_JOIN_CARDS);  // default; `Show` sets the type of the game
    // The handler can only be attached once `Build` has created the button.
    m_view.OnClick("cancel", {this, &WaitJoinLayer::OnCancel});
    Hide();
    return true;
}

// A type other than cards or mahjong leaves the rounds, the stake and the bar's layout as they
// were; only the seconds are updated.
void WaitJoinLayer::Show(const WaitJoinInfo& info) {
    const bool hasPlayerNames = !info.playerNames.empty();
    m_view.Show("seated", hasPlayerNames);
    m_view.Show("waiting", !hasPlayerNames);

    if (info.type == WAIT_JOIN_CARDS) {
        m_view.BitmapText("rounds").SetText(std::to_string(info.rounds));
        m_view.BitmapText("score").SetText(std::to_string(info.score));
    } else if (info.type == WAIT_JOIN_MAHJONG) {
        // Zero rounds at mahjong are shown as a quarter.
        m_view.BitmapText("rounds").SetText(info.rounds ? std::to_string(info.rounds) : "1/4");
        m_view.BitmapText("score").SetText(Sprintf("%d/%d", info.dei, info.score));
    }
    m_view.BitmapText("seconds").SetText(std::to_string(info.seconds));
    // Must follow the texts above, because the layout for mahjong depends on the length of the
    // stake's text.
    ChangeGameType(info.type);

    SetVisible(true);
    m_mask->ShowMaskLayer(true);
    // Without names, the count starts at one player, and later calls of `UpdatePendingNumber`
    // raise it.
    if (!hasPlayerNames) return UpdatePendingNumber(1);
    SetTableNum(info.roomKey);
    UpdatePlayerNames({info.playerNames});
}

void WaitJoinLayer::Hide() {
    SetVisible(false);
    m_mask->ShowMaskLayer(false);
    m_pendingNumber = 0;
    // No picture stands for 0, so this hides all the numbers and stops their pulsing.
    ShowNumber(0);
    for (int star = 0; star < kSeats - 1; ++star) m_view.Hide(Nth("star", star));
    m_view.Hide("play");
    // `ShowFull` doesn't start its animation while one is running, so a leftover action would
    // spoil the next appearance.
    m_view.Node("play").StopAllActions();
}

// Stars stand for the players after the first: with three players, `star0` and `star1` are lit and
// `number2` pulses. With four or more, all the stars are lit and the number gives way to the start
// picture.
void WaitJoinLayer::UpdatePendingNumber(int players) {
    m_pendingNumber = players;
    const bool isFull = players >= kSeats;
    for (int star = 0; star < kSeats - 1; ++star) m_view.Show(Nth("star", star), star + 1 < players);
    ShowNumber(isFull ? 0 : players);
    m_view.Show("leave", !isFull);
    ShowFull(isFull);
    Velkor::Trace::WriteInfo("UpdatePending END");
}

void WaitJoinLayer::UpdatePlayerNames(const WaitJoinPlayerNames& names) {
    const std::vector<std::string>& seats = names.playerNames;
    // An empty list changes nothing, so the names shown before stay.
    if (seats.empty()) return;
    int taken = 0;
    for (int seat = 0; seat < kSeats; ++seat) {
        // The list may be shorter than the table, in which case the remaining seats count as free.
        // Names beyond the fourth are ignored.
        const bool isTaken = seat < std::ssize(seats) && !seats[seat].empty();
        m_view.Show(Nth("seat", seat), isTaken);
        // Here stars follow seats, not the count: if only the first and third seats are taken,
        // `star1` alone is lit. The first seat has no star.
        if (seat > 0) m_view.Show(Nth("star", seat - 1), isTaken);
        if (!isTaken) continue;
        ++taken;
        engine::Label& name = m_view.Text(Nth("name", seat));
        name.SetText(seats[seat]);
        // The text has to be set first, since its width decides how far it is shrunk.
        ShrinkToWidth(name, kNameWidth);
    }
    ShowFull(taken == kSeats);
    // The table's number is shown only while a seat is free. The digits are a child of
    // `tablePlate`, so they pulse and vanish with it.
    m_view.Show("tableCaption", taken < kSeats);
    Pulse(m_view.Node("tablePlate"), taken < kSeats, 1);
    Velkor::Trace::WriteInfo("UpdatePlayerNames END");
}

void WaitJoinLayer::SetTableNum(int number) {
    if (number >= 0) m_view.BitmapText("tableDigits").SetText(std::to_string(number));
}

// `players` counts from 1 and the pictures from 0, so two players select `number1`. Every other
// picture is hidden and stops pulsing.
void WaitJoinLayer::ShowNumber(int players) {
    for (int i = 0; i < kSeats; ++i) Pulse(m_view.Node(Nth("number", i)), i + 1 == players, 0.5f);
}

// `isFull` can become false again, because a player may still leave a full table.
void WaitJoinLayer::ShowFull(bool isFull) {
    engine::Node& play = m_view.Node("play");
    m_view.Show("cancel", !isFull);
    play.SetVisible(isFull);
    // A repeated update must not restart the animation while it runs. If the table isn't full, the
    // picture is already hidden and there is nothing to animate.
    if (!isFull || play.RunningActions() > 0) return;
    // The picture grows from a tenth of its size, and `BackOut` carries it slightly past full size
    // before it settles.
    play.SetScale(0.1f);
    play.RunAction(engine::BackOut(engine::ScaleTo(0.1f, 1)));
}

void WaitJoinLayer::ChangeGameType(WaitJoinType type) {
    // Other types have no layout of their own, so the bar keeps its last one.
    if (type != WAIT_JOIN_CARDS && type != WAIT_JOIN_MAHJONG) return;
    const bool cards = type == WAIT_JOIN_CARDS;
    for (const char* plate : {"roundPlate", "scorePlate"}) m_view.Show(plate, cards);
    for (const char* plate : {"mjRoundPlate", "deiTaiPlate"}) m_view.Show(plate, !cards);

    // A stake such as "100/200" has 7 characters and fits the normal mahjong layout; "1000/200"
    // has 8 and takes the long one, which moves everything to the left.
    const BarLayout& layout = cards ? kCardsBar : m_view.BitmapText("score").Text().size() > 7 ? kLongMahjongBar : kMahjongBar;
    const char* const labels[] = {"rounds", "seconds", "score"};
    const char* const captions[] = {cards ? "roundPlate" : "mjRoundPlate", "secondPlate", cards ? "scorePlate" : "deiTaiPlate"};
    const engine::Node* bar = &m_view.Node("bar");
    for (int i = 0; i < 3; ++i) {
        m_view.Node(labels[i]).SetPosition(DisplayFix::Percent(bar, {layout.labels[i], 0.5f}));
        m_view.Node(captions[i]).SetPosition(DisplayFix::Percent(bar, {layout.captions[i], 0.5f}));
    }
}

// The start time also serves as a mark that an event is pending. `SendAllocEvent` needs it and
// writes nothing without it.
void WaitJoinLayer::SetAllocEventData(const WaitJoinInfo& info) {
    UserPreferences& preferences = *UserPreferences::Instance();
    preferences.allocEventTime = Velkor::DateTime::Now();
    preferences.allocEventDescription = Sprintf("%d/%d", info.dei, info.score);
}

void WaitJoinLayer::SendAllocEvent(const std::string& event, const std::string& action, const std::vector<int>& bounds) {
    UserPreferences& preferences = *UserPreferences::Instance();
    // Taking the time and resetting it in one step ensures that each wait is written only once,
    // however often this is called.
    const Velkor::DateTime start = std::exchange(preferences.allocEventTime, Velkor::DateTime::MinValue());
    if (start == Velkor::DateTime::MinValue()) return Velkor::Trace::WriteInfo("配桌事件已經傳送過了！");
    const auto seconds = (Velkor::DateTime::Now() - start).TotalSeconds() % 60;
    // Finds the first bound that isn't below the time, so `bounds` must be in ascending order.
    // With 10, 20, 30, a time of 15 gives "10~20", a time of exactly 10 gives "10以下", and 40 gives
    // "大於30".
    const auto bound = std::ranges::find_if(bounds, [&](int most) { return seconds <= most; });
    std::string time;
    // Without bounds, the description of the time stays empty. Otherwise the first bound and the
    // end are handled before the last case, so `bound[-1]` and `*bound` both exist there.
    if (!bounds.empty()) {
        time = bound == bounds.begin() ? Sprintf("%d以下", *bound)
               : bound == bounds.end() ? Sprintf("大於%d", bounds.back())
                                       : Sprintf("%d~%d", bound[-1], *bound);
    }
    Velkor::Trace::WriteInfo("MJ_AllocEvent EventDesc: %s AllocDesc: %s TimeDesc: %s", event + "_" + action,
                             preferences.allocEventDescription, time);
}

}
