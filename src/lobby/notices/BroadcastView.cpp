/*
 * Queues broadcast messages by priority and plays them one at a time. A message that passes the
 * filters goes into the queue, and `SetData` turns the first one into a row of labels, still
 * hidden. `ShowBroadcastView` then starts a chain in which each step's last action calls the next:
 * flip in, `Scroll`, `FlipOut`, `ResetBroadcastView`. The reset loads the next message but doesn't
 * show it. `m_hasData` means that a row is loaded, `m_showing` that the chain is running.
 */
#include "lobby/notices/BroadcastView.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "app/names/SharedNames.h"
#include "core/Random.h"
#include "core/text/Unicode.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"
#include "engine/tree/ClippingNode.h"
#include "models/PokerServiceManager.h"
#include "script/LuaConnecter.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

using Pv2::MsgColor;

constexpr char kName[] = "BroadcastView";  // the view's name in scripts
// The message that is loaded in the row has left the queue and doesn't count.
constexpr std::size_t kMostWaiting = 20;
constexpr float kWindow = 0.9f;  // width and height of the part in which the text shows, as a fraction of the marquee
constexpr float kSpeed = 100;    // points a second
constexpr float kBeat = 0.5f;    // seconds for every pause and flip
constexpr float kLeastFont = 12;
constexpr std::uint32_t kReminderFont = 26;
constexpr bool kAboutHorizontal = true;

const wchar_t* const kPigIsAwake[] = {L"黃金豬已經睡醒了喔！快點去領獎吧！", L"可愛的黃金豬醒了！立刻去領獎吧！",
                                      L"黃金豬正在找主人喔！記得去領獎喔！"};

}

bool BroadcastView::Init(Pv2::BroadcastShowType showType, std::uint16_t gameId) {
    m_showType = showType;
    m_gameId = gameId;

    m_background = engine::Sprite::Create("CommonResource/Broadcast/IMG_BROADCAST_BG.png");
    const engine::Size size = m_background->ContentSize();
    SetContentSize(size);
    SetAnchor(0.5f, 0.5f);
    m_background->SetPosition(DisplayFix::Center(this));
    m_background->SetVisible(false);
    AddChild(m_background);

    const engine::Size window = size * kWindow;
    // The rectangle is centred on the clip node's origin, so x = 0 in the text row's coordinates
    // is the middle of the window. `SetData` relies on this.
    m_clip = engine::ClippingRectNode::Create({-window.width / 2, -window.height / 2, window.width, window.height});
    m_clip->SetPosition(DisplayFix::Center(m_background));
    m_background->AddChild(m_clip);
    m_textRow = Node::Create();
    m_textRow->SetAnchor(0, 0.5f);
    m_clip->AddChild(m_textRow);
    // The fades run on the background only. Without this, the text would not fade with it.
    for (Node* node : {m_background.Get(), m_clip.Get(), m_textRow.Get()}) node->SetPassesOpacity(true);

    const auto model = Pv2::PokerServiceManager::Instance()->GetBroadcastModel();
    if (model && gameId == UserApplication::sharedUserApplication()->m_gameId) model->SetCallback(this);
    // These are comparisons with a single type, not bit tests: a view whose type combines several
    // bits doesn't register with the scripts.
    if (showType == Pv2::kShowInLobby || showType == Pv2::kShowOnPages) RegisterLua();
    return true;
}

void BroadcastView::RegisterLua() {
    LuaConnecter& scripts = *LuaConnecter::GetInstance();
    const auto offer = [&](const char* name, auto function) { m_luaNames.push_back(scripts.RegisterFunction(name, {this, function})); };
    m_luaNames.push_back(scripts.RegisterNode(kName, this));
    offer("BroadcastView::OnGoldenPigCountdown",
          [this] { Remind(MsgColor::Yellow, kPigIsAwake[Velkor::GenRandomUint(0, std::size(kPigIsAwake) - 1)]); });
    offer("BroadcastView::OnNoBrokenPigTimesUp", [this] {
        Remind(MsgColor::Orange,
               m_showType == Pv2::kShowInLobby ? L"你的黃金豬正在等你喔！去摸摸牠吧！" : L"你的黃金豬正在等你喔！回主大廳去摸摸牠吧！");
    });
    offer("BroadcastView::OnNoSignInTimesUp", [this] { Remind(MsgColor::Orange, L"今天你簽到了嗎？每日簽到送好禮喔！"); });
}

void BroadcastView::Remind(MsgColor colour, const wchar_t* text) {
    // Reminders take the same way as the platform's messages, so they are dropped while another
    // marquee stands in. The target 0 lets them pass whatever `m_gameId` is.
    OnRecvBroadcastInfo({.show = Pv2::kShowInLobby | Pv2::kShowOnPages, .units = {{colour, text, kReminderFont}}, .targetId = 0});
}

engine::Rgb BroadcastView::GetColor3B(MsgColor colour) {
    constexpr engine::Rgb kColours[] = {{255, 255, 255}, {255, 0, 0},   {255, 165, 0}, {255, 255, 0},
                                        {0, 255, 0},     {0, 255, 255}, {255, 0, 255}};
    const auto index = static_cast<std::size_t>(colour);
    // A value outside the table gives white: 3 gives {255, 255, 0}, but 7 gives {255, 255, 255}.
    return kColours[index < std::size(kColours) ? index : 0];
}

// --- The queue

// True if the lobby's marquee must not show, because a table or the slot machine shows its own.
bool BroadcastView::HasStandIn() const {
    const UserApplication& user = *UserApplication::sharedUserApplication();
    return m_showType == Pv2::kShowOnPages &&
           (user.IsJoined(user.m_joinedGameClientId) || LuaConnecter::GetInstance()->GetParentNode(kName) != this);
}

void BroadcastView::OnRecvBroadcastInfo(const Pv2::BroadcastMessage& message) {
    if (HasStandIn()) return;
    // A target of 0 addresses every game. The lobby's own type ignores the target and takes
    // messages for other games, too.
    if (m_showType != Pv2::kShowInLobby && message.targetId != 0 && message.targetId != m_gameId) return;
    if (CheckBroadcastType(m_showType, message.show)) SetBroadcastMessages(message);
}

void BroadcastView::SetBroadcastMessages(const Pv2::BroadcastMessage& message) {
    // `upper_bound` puts the message behind those of equal priority, so equals are shown in order
    // of arrival. With 5, 3, 3, 1 waiting, a new 3 goes just before the 1.
    m_queue.insert(std::ranges::upper_bound(m_queue, message, SortMessageOrder), message);
    if (!m_hasData) return SetData();
    // This removes the last message of the lowest priority, which may be the new one: if 20
    // messages of priority 5 are waiting, a 3 is dropped at once.
    if (m_queue.size() > kMostWaiting) m_queue.pop_back();
}

void BroadcastView::ReCheckBroadcastType() {
    if (m_queue.empty()) return;
    // A message that is already on the screen plays to its end. One that is only loaded makes room
    // for the first message that suits the new type.
    if (!m_showing) ClearData();
    std::erase_if(m_queue, [&](const Pv2::BroadcastMessage& message) { return !CheckBroadcastType(m_showType, message.show); });
    if (!m_hasData && !m_queue.empty()) SetData();
}

void BroadcastView::SetData() {
    m_hasData = true;
    const engine::Size window = ContentSize() * kWindow;
    // The lower limit keeps the bounds in order, since `std::clamp` needs a minimum that isn't
    // above the maximum. For a marquee 50 points high, the window is 45 and the largest font 36: a
    // size of 48 becomes 36, and 8 becomes 12.
    const float largestFont = std::max(kLeastFont, 0.8f * window.height);
    engine::Size row;
    for (const Pv2::UnitMessage& unit : m_queue.front().units) {
        const float font = std::clamp(static_cast<float>(unit.fontSize), kLeastFont, largestFont);
        auto* label = engine::Label::Create(Velkor::NarrowString(unit.text), FONT_BOLD, font);
        label->SetTextColour(GetColor3B(unit.color));
        label->SetAnchor(0, 0.5f);
        label->SetX(row.width);
        m_textRow->AddChild(label);
        row = {row.width + label->ContentSize().width, std::max(row.height, label->ContentSize().height)};
    }
    // The loop above reads the units of the front message, so it may be removed only now.
    m_queue.pop_front();
    // The labels can be centred only when the height of the tallest one is known.
    for (const auto& label : m_textRow->Children()) label->SetY(row.height / 2);
    m_textRow->SetContentSize(row);
    // The row is anchored at its left edge, so it starts just outside the right edge of the
    // window.
    m_textRow->SetPosition(window.width / 2, 0);
}

void BroadcastView::ClearData() {
    m_textRow->RemoveAllChildren();
    m_hasData = false;
}

// --- Showing a message

void BroadcastView::ShowBroadcastView() {
    using namespace engine;
    // This is tested before `m_showing`, so it also ends a message that is in the middle of its
    // scroll.
    if (m_hasData && HasStandIn()) return ResetBroadcastView();  // the message arrived before the other marquee opened
    if (!m_hasData || m_showing) return;
    m_showing = true;
    m_background->StopAllActions();
    m_background->SetOpacity(0);
    m_background->SetVisible(true);
    m_background->RunAction(
        Sequence({Delay(kBeat), Together({FadeIn(kBeat), Turn(kBeat, 90, -90, kAboutHorizontal)}), Call({this, &BroadcastView::Scroll})}));
}

void BroadcastView::Scroll() {
    using namespace engine;
    // The row must cross the window and then its own length to disappear on the left. With a
    // marquee 1000 points wide and a text of 600, that is 900 + 600 = 1500 points, or 15 seconds.
    const float distance = kWindow * ContentSize().width + m_textRow->ContentSize().width;
    m_textRow->RunAction(Sequence({Delay(kBeat), MoveBy(distance / kSpeed, {-distance, 0}), Call({this, &BroadcastView::FlipOut})}));
}

void BroadcastView::FlipOut() {
    using namespace engine;
    m_background->RunAction(Sequence({Delay(kBeat), Together({Turn(kBeat, 0, -90, kAboutHorizontal), FadeOut(kBeat)}),
                                      Turn(kBeat, -90, -90, kAboutHorizontal), Call({this, &BroadcastView::ResetBroadcastView})}));
}

// May be called at any point of the chain. Stopping the actions of both nodes first keeps a
// pending `Scroll` or `FlipOut` from running on the next message's row.
void BroadcastView::ResetBroadcastView() {
    m_background->StopAllActions();
    m_textRow->StopAllActions();
    m_background->SetVisible(false);
    ClearData();
    m_showing = false;
    // With another marquee open, the waiting messages are dropped rather than saved for later.
    if (HasStandIn()) m_queue.clear();
    if (!m_queue.empty()) SetData();
}

}
