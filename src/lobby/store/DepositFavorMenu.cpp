/*
 * Swaps the big deposit button for a small one and an offer button while a special offer runs.
 * `FavorTimeStart` and `FavorTimeEnd` flip `m_isInOffer`, and `ChangeFavorBtnAct` brings the
 * buttons in line with it. `RefreshRemainingSeconds` writes the countdown and ends the offer
 * itself when the time is up. Touches on all three buttons go through `OnButtonTouch`, which plays
 * the clips and sends the event that opens a page.
 */
#include "lobby/store/DepositFavorMenu.h"

#include "app/names/LobbyEvents.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/Timeline.h"
#include "lobby/store/FavorTime.h"
#include "ui/layers/MsgBoxMgr.h"

namespace PvMobile {

using namespace engine;
using Pv2::DepositFavorModel;

namespace {

// Each name serves both as the name of the widget and as the name of its timeline file.
const std::string kBig = "DepositBigBtn", kSmall = "DepositSmallBtn", kFavor = "DepositFavorBtn";
constexpr Rgb kPressedText{128, 128, 128};
constexpr int kFadeTag = 1;

void Fade(Node& button, bool in, float seconds) {
    // A fade still running must stop first. Otherwise the `HideNode` at the end of an old fade-out
    // could hide a button that is just appearing.
    button.StopActionByTag(kFadeTag);
    button.RunAction(in ? Sequence({ShowNode(), FadeIn(seconds)}) : Sequence({FadeOut(seconds), HideNode()}), kFadeTag);
}

}

DepositFavorMenu::DepositFavorMenu() = default;
DepositFavorMenu::~DepositFavorMenu() = default;

bool DepositFavorMenu::Init(Node* topBar) {
    // The table of rows is empty because the nodes already exist in the bar. The view is only used
    // to find them by name.
    m_view.Build(topBar ? *topBar : *this, {});
    InitButton(kBig, LobbyEvent::kDeposit);
    InitButton(kSmall, LobbyEvent::kDeposit);
    InitButton(kFavor, LobbyEvent::kDepositFavor);
    m_view.Hide(kSmall);
    m_view.Hide(kFavor);
    m_view.Hide("EffectNode");
    m_view.Picture("StoredValueShine").SetBlend({kBlendSourceAlpha, kBlendOne});
    // `OnSetDepositFavorBtnPos` measures from this height, so repeated calls don't add up:
    // lowering by 5 twice still gives 5.
    m_timeTextY = m_view.Node("TimeText").Position().y;

    DepositFavorModel& model = *DepositFavorModel::Instance();
    // Cleared before the request, so that clearing can't wipe out its answer.
    model.ClearFavorData();
    model.ReqFavorInfo();
    model.SetCallback(this);
    WantFrames();
    return true;
}

void DepositFavorMenu::InitButton(const std::string& name, Event<> opens) {
    Widget& button = m_view.Get<Widget>(name);
    // The handler outlives this call, so it keeps copies of the name and the event.
    button.OnTouch({this, [=, this](Object*, WidgetTouch touch) { OnButtonTouch(name, opens, touch); }});
    Node* const animated = button.Need("BtnAnimtion");
    Timeline* const timeline = Timeline::Create("Lua/LobbyMenuResource/TopBar/Csd/Button/" + name + ".csb");
    // The touch handler is already set, so a button without an animation still works.
    // `OnButtonTouch` then finds no timeline and skips the clip.
    if (!animated || !timeline) return;
    animated->RunAction(m_timelines[name] = timeline);
    timeline->PlayClip("init", false);
}

void DepositFavorMenu::OnButtonTouch(const std::string& name, Event<> opens, WidgetTouch touch) {
    if (touch == WidgetTouch::Moved) return;
    const bool isPressed = touch == WidgetTouch::Began;
    if (Timeline* const timeline = m_timelines[name]) timeline->PlayClip(isPressed ? "play" : "init", false);
    if (name == kFavor) OnSetDepositFavorBtnColor(isPressed ? kPressedText : kWhite);
    // Any end of the touch restores the look, but only `Ended` opens the page.
    if (touch == WidgetTouch::Ended) Events::Send(opens);
}

void DepositFavorMenu::OnSetDepositFavorBtnPos(float lowerBy) {
    if (Node& text = m_view.Node("TimeText"); text.IsVisible()) text.SetY(m_timeTextY - lowerBy);
}

void DepositFavorMenu::OnSetDepositFavorBtnColor(Rgb colour) {
    if (Node& text = m_view.Node("TimeText"); text.IsVisible()) text.SetColour(colour);
}

void DepositFavorMenu::FavorTimeStart() {
    // A repeated start returns here, so it doesn't restart the fade.
    if (std::exchange(m_isInOffer, true)) return;
    m_view.Show("TimeText");
    ChangeFavorBtnAct(2);
}

void DepositFavorMenu::FavorTimeEnd() {
    // Does nothing unless an offer was running, so it can be called on every refresh after the
    // time is up.
    if (std::exchange(m_isInOffer, false)) ChangeFavorBtnAct(1);
}

void DepositFavorMenu::RequestCloseMsg() { MsgBoxMgr::GetInstance()->CloseTopBox(); }

void DepositFavorMenu::ChangeFavorBtnAct(float seconds) {
    Fade(m_view.Node(kBig), !m_isInOffer, seconds);
    Fade(m_view.Node(kSmall), m_isInOffer, seconds);
    Fade(m_view.Node(kFavor), m_isInOffer, seconds);
    // During the fade, only the buttons that appear can be tapped.
    m_view.Get<Widget>(kBig).SetTouchEnabled(!m_isInOffer);
    m_view.Get<Widget>(kSmall).SetTouchEnabled(m_isInOffer);
    m_view.Get<Widget>(kFavor).SetTouchEnabled(m_isInOffer);
    m_view.Show("EffectNode", m_isInOffer);
}

void DepositFavorMenu::RefreshRemainingSeconds() {
    if (IsFavorTimeUp()) return FavorTimeEnd();
    // Milliseconds are cut to whole seconds: 59,999 gives 59.
    const int second = DepositFavorModel::Instance()->GetRemainTime() / 1000;
    // The text is written only when the second changes, not on each call. Outside an offer the
    // first test fails, and `m_shownSecond` keeps its value.
    if (m_isInOffer && std::exchange(m_shownSecond, second) != second) m_view.Write("TimeText", FavorTimeText("%02d : %02d "));
}

}
