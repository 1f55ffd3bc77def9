/*
 * Draws the month as a scrolling table of week rows below a header, and turns taps into sign kinds
 * that go to the `OnSign` callback. UpdateLayer is the way in for data: it stores the attendance
 * and has FillRow rebuild the contents of the rows, while the rows themselves are kept.
 * MakePressable gives days, week bars and the month's button the same touch handling, and they
 * share one bubble that belongs to the layer. A tap changes nothing here by itself; the calendar
 * looks different only after the next UpdateLayer.
 */
#include "lobby/signin/SignInTableLayer.h"

#include <algorithm>
#include <cmath>

#include "app/names/SharedNames.h"
#include "app/settings/UserDefault.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "ui/Sounds.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/BasePanel.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

using namespace engine;
using Velkor::Sprintf;

constexpr char kFolder[] = "CommonResource/SignIn/PlistFile/";
// "true" from when the calendar shows a day that can be signed until that day's tick has played its animation.
constexpr char kDayIsOpenKey[] = "SigninToday";
// Seven days with equal gaps on both sides need eight parts: PlaceOf puts them at 1/8 to 7/8 of
// the row's width. In the last row at most three days are left, up to 3/8, which leaves room for
// the month's button at 0.8.
constexpr float kHeaderHeight = 70, kColumns = 8, kPopUpEdge = 16;
constexpr float kWideWindow = 1136, kWideRowHeight = 150, kRowHeight = 125;
// Scales are relative to the pictures. The longest drag is a vertical distance, beyond which a
// press no longer counts as a tap.
constexpr float kFrameScale = 0.9f, kPressedScale = 0.8f, kTickScale = 1.5f, kLongestDrag = 149, kBubbleMargin = 24;
constexpr int kDaysOfWeek = Attendance::kDaysOfWeek;
constexpr Rgb kInk{60, 40, 20};

// clang-format off
const ui::Rows kHeader{kFolder, {
    {"header",     ui::Node,      "",                 "",       ui::kTop,       {.anchor = ui::kTop, .box = {1136, kHeaderHeight}}},
    {"monthTitle", ui::Picture,   "SignIn_Title.png", "header", {0.17f, 0.5f}},
    {"month",      ui::Text,      "",                 "monthTitle", {0.36f, 0.5f},  {.anchor = ui::kRight, .size = 40, .colour = ui::kYellow}},
    {"count",      ui::Text,      "本月已累計簽到      次", "header", {0.93f, 0.5f}, {.anchor = ui::kRight, .size = 35}},
    {"bubble",     ui::NineSlice, "RouletteSupport.png", "",    {},             {.z = 1, .hidden = true}},
    {"bubbleIcon", ui::Picture,   "",                 "bubble", {},             {.anchor = ui::kLeft}},
    {"bubbleText", ui::Text,      "",                 "bubble", {},             {.anchor = ui::kRight, .size = 26, .colour = kInk}},
}};
const ui::Rows kPopUp{"CommonResource/", {
    {"",            ui::Picture,  "SignIn/SignIn_Bg.png",                              "", ui::kCentre,     {.box = {1130, 640}, .z = -1}},
    {"signInClose", ui::MenuItem, "Activity/ActivityPanel_CloseBtn_{Normal,Push}.png", "", {0.965f, 0.94f}},
}};
// The text repeats rules that the code keeps elsewhere: the weekly steps of `kDaysOfWeek` and the
// day's start in Attendance.cpp. Change them together.
const ui::Rows kRules{"CommonResource/SignIn/", {
    {"",      ui::Fill,    "",              "", ui::kCentre, {.colour = ui::kBlack, .opacity = 150}},
    {"rules", ui::Picture, "SignIn_Bg.png", "", ui::kCentre},
    {"",      ui::Text,    "1、累計登入7、14、21、28次再享額外驚喜！\n\n2、每天早上六點自動刷新視為隔天。\n\n3、每月1日早上六點刷新整月份的簽到簿獎項。",
                                            "rules", {0.08f, 0.5f}, {.anchor = ui::kLeft, .size = 30, .box = {680, 0}}},
}};
// clang-format on

class WeekRow : public BaseCell {
public:
    // UpdateLayer sets this size once. FillRow replaces only the children, so the height stays the
    // same when the row is refilled.
    Size GetCellSize() override { return ContentSize(); }
};

/// Writes a number into the blanks of a text.
void WriteIntoGap(Label& text, int number) {
    const std::string& words = text.Text();
    // The measured text always ends with a visible character, so the blanks of the gap are never
    // at its end. The width of that character is in both measurements and is taken off again as
    // `last`.
    const auto widthUpTo = [&](std::size_t end) { return Label::Measure(words.substr(0, end) + "次", text.Font(), text.FontSize()).width; };
    const float last = widthUpTo(0);
    Label* label = ui::MakeText(std::to_string(number), {.size = text.FontSize(), .colour = ui::kYellow});
    label->SetAnchor(ui::kCentre);
    // The middle between the first blank and the end of the last one. With a gap from 200 to 320
    // and a character 35 wide, this is (235 + 355) / 2 - 35 = 260. The text must have blanks in
    // one place only, or the number lands between the gaps.
    label->SetPosition((widthUpTo(words.find(' ')) + widthUpTo(words.rfind(' ') + 1)) / 2 - last, text.ContentSize().height / 2);
    // Removes the number of an earlier call, as the header's label is used again with every
    // update.
    text.RemoveAllChildren();
    text.AddChild(label);
}

Vec2 PlaceOf(int column) { return {static_cast<float>(column + 1) / kColumns, 0.5f}; }

}

SignInTableLayer::SignInTableLayer() = default;
SignInTableLayer::~SignInTableLayer() = default;

bool SignInTableLayer::Init(OnSign onSign, float tabBarHeight, bool popUp) {
    if (!Layer::Init()) return false;
    m_onSign = std::move(onSign);
    m_sheet.Add("CommonResource/SignIn/SignInPic.plist");
    const Size visible = Screen::VisibleSize();
    // The layer ends below the tab bar. Positions in the header and the limits of the bubble refer
    // to this smaller size.
    SetContentSize({visible.width, visible.height - tabBarHeight});
    const float edge = Screen::Points(popUp ? kPopUpEdge : 0);
    // The table takes what the header and the lower edge leave. In a pop-up 640 high, with one
    // point per unit, that is 640 - 70 - 16 = 554, starting at 16, so that it ends exactly below
    // the header.
    m_table = BaseTableView::Create({visible.width, ContentSize().height - Screen::Points(kHeaderHeight) - edge}, ScrollDirection::Down);
    m_table->SetY(edge);
    AddChild(m_table);
    m_view.Build(*this, kHeader);
    if (!popUp) return true;

    // Order -2 puts the mask behind the pop-up's background, which has -1. Both lie behind the
    // table.
    AddChild(MaskLayer::CreateMaskLayer(), -2);
    m_view.Build(*this, kPopUp);
    // This only takes the calendar off its parent. SignInLayer goes on holding it until its next
    // Clear.
    m_view.OnClick("signInClose", {this, [this] { RemoveFromParent(); }});
    return true;
}

void SignInTableLayer::UpdateLayer(const Attendance& attendance) {
    // Stores the new state and compares the old one with it. Equal states end here, so the
    // repeated look at the clock neither rebuilds the rows nor interrupts a press or an animation.
    if (std::exchange(m_attendance, attendance) == attendance) return;
    // The node that the bubble points at is about to be replaced.
    m_view.Hide("bubble");
    m_view.Write("month", std::to_string(attendance.Month()));
    WriteIntoGap(m_view.Text("count"), attendance.SignedCount());

    // Gives five rows for 28 days as well as for 31. With 28 days the fifth holds no day, but is
    // still needed for the month's button.
    const int weeks = attendance.GetNumberOfDays() / kDaysOfWeek + 1;
    // The rows are made once, with the first data. Later updates, even for a month of another
    // length, only fill them again.
    if (m_table->Cells().empty()) {
        const float height = Screen::VisibleSize().width == kWideWindow ? kWideRowHeight : kRowHeight;
        for (int week = 0; week < weeks; ++week) {
            auto* row = Make<WeekRow>();
            row->SetContentSize({ContentSize().width, Screen::Points(height)});
            m_table->AddCell(row);
        }
        m_table->Refresh();
    }
    for (const auto& row : m_table->Cells()) FillRow(*row, row->getIndex());
}

void SignInTableLayer::OpenExplain() {
    PlayClick();
    // Order 2 places the rules above the bubble, which has 1.
    AddChild(SignInExplainLayer::Create(), 2);
}

// --- Rows

void SignInTableLayer::FillRow(Node& row, int week) {
    // Destroys the nodes of the last state, possibly during a touch, which is why the listeners of
    // MakePressable hold them weakly.
    row.RemoveAllChildren();
    const int first = week * kDaysOfWeek, end = first + kDaysOfWeek;
    // A week whose days are all signed shrinks to a bar for its extra reward. The last row never
    // does, because it must keep the month's button.
    if (week != Attendance::kWholeMonth && m_attendance.SignedCount() >= end) return AddWeekBar(row, week);
    // Stops at the end of the month: with 30 days the last row gets the indexes 28 and 29.
    for (int day = first; day < std::min(end, m_attendance.GetNumberOfDays()); ++day) AddDay(row, day);
    if (week == Attendance::kWholeMonth) AddFullAttendance(row);
}

void SignInTableLayer::AddWeekBar(Node& row, int week) {
    // FillRow calls this only for weeks with enough signed days, so a reward that isn't open has
    // been claimed.
    const bool isOpen = m_attendance.GetExtraRewardStateByIdx(week) == Attendance::WEEK_OPEN;
    const std::string name = Sprintf("week%d", week + 1);
    ui::View view;
    // clang-format off
    view.Build(row, {kFolder, {
        {name,      ui::NineSlice, "LobbyCommonRedBlock.png", "",   ui::kCentre,   {.box = {980, 120}, .opacity = isOpen ? 255 : 110}},
        {"",        ui::Picture,   "Signin_Bonus.png",        name, {0.12f, 0.5f}, {.opacity = isOpen ? 255 : 110}},
        {"caption", ui::Text,      isOpen ? "累積      次簽到達成！點我領獎！" : "簽到特別獎已領取", name, ui::kCentre, {.size = 30}},
    }});
    // clang-format on
    if (!isOpen) return;
    // The caption has a gap only while the reward is open, so this must stay behind the return
    // above. The second week writes 14.
    WriteIntoGap(view.Text("caption"), (week + 1) * kDaysOfWeek);
    // The kinds of the four weeks follow one another, so the third week sends SIGN_KIND_WEEK + 2.
    MakePressable(view.Node(name), {}, {this, [this, week] { m_onSign(Pv2::SIGN_KIND_WEEK + static_cast<std::uint32_t>(week)); }});
}

void SignInTableLayer::AddDay(Node& row, int day) {
    const Pv2::AttendanceDay& info = m_attendance.GetRewardInfoByIndex(day);
    const Attendance::Reward& reward = m_attendance.RewardOf(day);
    const Attendance::DayState state = m_attendance.GetRewardStateByIndex(day);
    const bool isOpen = state == Attendance::DAY_OPEN, isSigned = state == Attendance::DAY_SIGNED || state == Attendance::DAY_SIGNED_TODAY;
    const std::string name = isOpen ? "signToday" : Sprintf("day%d", day + 1), icon = Sprintf("Signin_Icon%s.png", reward.icon);
    const std::string amount = info.amount > 0 ? Sprintf("X%d", info.amount) : "";
    // A positive flag leaves out the day's number. The flag is read as a signed byte, so values
    // from 128 count as negative and keep the number.
    const std::string number = static_cast<std::int8_t>(info.dayFlag) < 1 ? std::to_string(day + 1) : "";
    ui::View view;
    // clang-format off
    view.Build(row, {kFolder, {
        {name,   ui::Picture, "SignIn_RewardFrame.png", "",   PlaceOf(day % kDaysOfWeek), {.scale = kFrameScale}},
        {"icon", ui::Picture, icon,                     name, ui::kCentre},
        {"sum",  ui::Text,    amount,                   name, {0.95f, 0.15f}, {.anchor = ui::kRight, .size = 26, .outline = ui::kBlack}},
        {"",     ui::Text,    number,                   name, {0.15f, 0.85f}, {.size = 24, .colour = ui::kYellow, .outline = ui::kBlack}},
        {"",     ui::Picture, "Signin_Mask.png",        name, ui::kCentre,    {.opacity = 200, .hidden = !isSigned}},
        {"",     ui::Picture, "SignIn_RewardCheck.png", name, ui::kCentre,    {.scale = kTickScale, .hidden = state != Attendance::DAY_SIGNED}},
    }});
    // clang-format on
    Node& frame = view.Node(name);
    // Long amounts are made narrower, so that they stay inside the frame.
    ShrinkToWidth(view.Node("sum"), 0.9f * frame.ContentSize().width);
    // Today's tick isn't among the rows above, because it may have to be animated.
    if (state == Attendance::DAY_SIGNED_TODAY) AddTodaysTick(frame);
    // Days that can't be signed now only explain their reward while pressed. The open day is the
    // reverse: it has no bubble, and a tap signs it.
    if (!isOpen) return MakePressable(frame, reward, {});

    view.Node("icon").RunAction(Forever(Sequence({ScaleTo(0.5f, 0.8f), ScaleTo(0.5f, 1)})));
    // Noted for AddTodaysTick, which finds it when the calendar is next drawn with this day
    // signed.
    UserDefault::Instance()->set<std::string>(kDayIsOpenKey, "true");
    MakePressable(frame, {}, {this, [this] { m_onSign(Pv2::SIGN_KIND_TODAY); }});
}

void SignInTableLayer::AddTodaysTick(Node& frame) {
    Node* tick = ui::Make({"todaysTick", ui::Picture, "SignIn_RewardCheck_Today.png", "", {}, {.scale = kTickScale}}, kFolder);
    tick->SetPosition(DisplayFix::Center(&frame));
    frame.AddChild(tick);
    // Without the note the tick simply stands there, as when the page is opened again later on the
    // same day.
    if (UserDefault::Instance()->get<std::string>(kDayIsOpenKey, "false") != "true") return;
    // Cleared before the animation starts, so that another redraw doesn't repeat the sound and the
    // movement.
    UserDefault::Instance()->set<std::string>(kDayIsOpenKey, "false");
    PlaySound(SoundFile("CommonResource/Sound/Common/SoundBurst.mp3"));
    // The tick starts at 3 times its picture's size and drops to 1.5 within 0.2 seconds.
    tick->SetScale(2 * kTickScale);
    tick->RunAction(ScaleTo(0.2f, kTickScale));
}

void SignInTableLayer::AddFullAttendance(Node& row) {
    const bool isClaimed = m_attendance.GetExtraRewardStateByIdx(Attendance::kWholeMonth) == Attendance::WEEK_CLAIMED;
    // GetExtraRewardStateByIdx can't report the month as open, as it counts in full weeks. So the
    // signed days are compared with the month's real length, for example 30 of 30.
    const bool isOpen = !isClaimed && m_attendance.SignedCount() == m_attendance.GetNumberOfDays();
    ui::View view;
    // clang-format off
    view.Build(row, {kFolder, {
        {"wholeMonth", ui::Picture, isOpen ? "LobbyCommonYollowBigBtnNormal.png" : "LobbyCommonGrayBigBtnNormal.png", "", {0.8f, 0.5f}},
        {"",           ui::Text,    isClaimed ? "已領取" : "全勤獎勵", "wholeMonth", ui::kCentre, {.size = 32, .colour = isOpen ? kInk : ui::kWhite}},
    }});
    // clang-format on
    const Slot claim{this, [this] { m_onSign(Pv2::SIGN_KIND_MONTH); }};
    // The button can be pressed in every state, to show its description. Only an open reward gets
    // a slot that claims it. The null icon makes a bubble with text alone.
    MakePressable(view.Node("wholeMonth"), {nullptr, "本月簽到全部達成的神秘禮物"}, isOpen ? claim : Slot());
}

// --- Presses

void SignInTableLayer::MakePressable(Node& node, const Attendance::Reward& reward, Slot onTap) {
    // Only the vertical distance counts, the direction in which the table scrolls. From a start at
    // 300, 449 is still near and 450 isn't.
    const auto isNear = [](const Touch& touch) { return std::abs(touch.location.y - touch.start.y) <= kLongestDrag; };
    // The scale is taken now, while the node is at rest. Reading it during a press would give the
    // reduced scale, and the node would shrink with each press.
    const auto letGo = [this, &node, scale = node.Scale()] {
        m_view.Hide("bubble");
        node.SetScale(scale);
    };
    TouchListener* listener = TouchListener::Create();
    listener->swallows = true;
    listener->began = {
        &node, [this, &node, reward, scale = node.Scale()](Touch& touch) {
            // A node that is hidden, or scrolled out of the table's visible part, must not react
            // although its area still contains the touch. Returning false declines the touch.
            if (!node.IsWholeChainVisible() || node.IsClippedAt(touch.location) || !BasePanel::IsTouched(&node, touch.location))
                return false;
            // A day's frame goes from 0.9 to 0.8. A node at scale 1 shrinks in the same
            // proportion, to about 0.89.
            node.SetScale(scale * kPressedScale / kFrameScale);
            if (reward.description) ShowBubble(node, reward);
            return true;
        }};
    const auto moved = [=](Touch& touch) {
        // A long drag ends the pressed look but not the touch. If the finger returns to the start,
        // lifting it still counts as a tap.
        if (!isNear(touch)) letGo();
    };
    const auto ended = [=](Touch& touch) {
        // Comes before `onTap`, so that the node and the bubble are back to normal whatever the
        // tap sets off.
        letGo();
        if (isNear(touch)) onTap(nullptr);
    };
    // This layer and the node must both still exist: the page may have closed, or `FillRow` may have replaced the node.
    listener->moved = {this, [moved, weak = Weak<Node>(&node)](Touch& touch) { weak ? moved(touch) : void(); }};
    listener->ended = {this, [ended, weak = Weak<Node>(&node)](Touch& touch) { weak ? ended(touch) : void(); }};
    listener->cancelled = {this, [letGo, weak = Weak<Node>(&node)] { weak ? letGo() : void(); }};
    Input::Add(listener, &node);
}

void SignInTableLayer::ShowBubble(const Node& at, const Attendance::Reward& reward) {
    // Text and icon are set first, because the size of the bubble is computed from theirs.
    m_view.Write("bubbleText", reward.description);
    m_view.Show("bubbleIcon", reward.icon);
    if (reward.icon) m_view.Picture("bubbleIcon").SetPicture(kFolder + Sprintf("Signin_Icon%s.png", reward.icon));
    Node& bubble = m_view.Node("bubble");
    const Size words = m_view.Node("bubbleText").ContentSize(), icon = reward.icon ? m_view.Node("bubbleIcon").ContentSize() : Size();
    const float margin = Screen::Points(kBubbleMargin);
    // An icon of 80 by 80, words of 200 by 60 and a margin of 24 give 80 + 200 + 48 = 328 by
    // max(80, 84) = 84. Without an icon its width is 0 and only the words count.
    const Size size{icon.width + words.width + 2 * margin, std::max(icon.height, words.height + margin)};
    bubble.SetContentSize(size);
    m_view.Node("bubbleIcon").SetPosition(margin, size.height / 2);
    m_view.Node("bubbleText").SetPosition(size.width - margin, size.height / 2);
    // The node lies in a scrolled row and the bubble in this layer, so the middle of the node's
    // upper edge is converted through world coordinates.
    const Vec2 top = WorldToNode(at.NodeToWorld(at.ContentSize().At(0.5f, 1)));
    // Keeps the bubble inside the layer: at a width of 328 in a layer of 1136, x stays between 164
    // and 972. Above the node there may be too little room, and then the bubble moves down over
    // it. The bubble must not be wider than the layer, since `std::clamp` needs ordered limits.
    bubble.SetPosition(std::clamp(top.x, size.width / 2, ContentSize().width - size.width / 2),
                       std::min(top.y + size.height / 2, ContentSize().height - size.height / 2));
    bubble.SetVisible(true);
}

bool SignInExplainLayer::Init() {
    if (!Layer::Init()) return false;
    // A temporary view is enough, as none of these nodes is looked up by name later.
    ui::View().Build(*this, kRules);
    SetTakesTouches(true);
    return true;
}

}
