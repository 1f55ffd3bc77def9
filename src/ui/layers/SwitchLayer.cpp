/*
 * Moves a lobby page in and out and handles its back key. RunShow and RunHide only prepare the
 * page and record the wanted slide; the next OnFrame starts the movement. The event at its end
 * leads to OnEventEnterScreen or OnEventOutScreen, which bring m_slide back towards Idle. Until it
 * is Idle, further slides are ignored and Update isn't called. Create runs before the page becomes
 * visible, and Leave, shared by Hide and the end of a slide out, clears what was added for the
 * visit.
 */
#include "ui/layers/SwitchLayer.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/text/MultiLanguage.h"
#include "core/trace/Trace.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/FlickAnimationPanel.h"
#include "ui/motion/MxCommonAction.h"

namespace PvMobile {

using engine::Events;
using engine::Node;
using LobbyEvent::kEnterScreen, LobbyEvent::kOutScreen, LobbyEvent::kKeyBackClicked;

namespace {

constexpr float kSlideTime = 0.3f;
constexpr float kOffScreen = 1280;

void UpdateMenu() { Events::Send(LobbyEvent::kUpdateMenuUi); }

}

SwitchLayer::SwitchLayer(std::string name, LOBBY_LAYER_TYPE selfType) : m_name(std::move(name)), m_selfType(selfType) {}
SwitchLayer::~SwitchLayer() = default;

bool SwitchLayer::Init() {
    if (!Layer::Init()) return false;
    // The page's name in front of the event's name separates the pages. The handlers still compare
    // the node with `this`, in case two pages share a name.
    m_onEntered = Events::Listen(kEnterScreen.Named(m_name + kEnterScreen.name.data()), {this, &SwitchLayer::OnEventEnterScreen});
    m_onOut = Events::Listen(kOutScreen.Named(m_name + kOutScreen.name.data()), {this, &SwitchLayer::OnEventOutScreen});
    // The number of the page's type is appended to the event's name, so a back key event reaches
    // only pages of that type.
    m_onBackKey = Events::Listen(kKeyBackClicked.Named(kKeyBackClicked.name.data() + std::to_string(m_selfType)),
                                 {this, [this] { KeyBackClicked(nullptr); }});

    m_dynamicLayer = engine::Layer::Create();
    // Fully transparent, so it blocks touches without darkening the page. It is created in the
    // shown state, and afterwards SetVisible alone switches the blocking on and off.
    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 0});
    m_mask->SetVisible(false);
    m_mask->SetClaimsSeveralTouches(true);  // or a second finger could still press something on the page that slides out
    for (Node* layer : {m_dynamicLayer.Get(), static_cast<engine::Layer*>(m_mask)}) {
        layer->SetAnchor(0.5f, 0.5f);
        layer->SetPosition(DisplayFix::Center());
        AddChild(layer);
    }
    WantFrames();
    return true;
}

// --- Coming and going

void SwitchLayer::RunShow() {
    if (m_slide != Slide::Idle) return;
    Create();
    SetTakesTouches(true);
    SetVisible(true);
    m_mask->SetVisible(true);
    // An action left over from before could otherwise move the page away from its starting place.
    StopAllActions();
    SetX(kOffScreen);
    m_slide = Slide::In;
}

void SwitchLayer::RunHide() {
    if (m_slide != Slide::Idle) return;
    engine::Input::CancelTouches();  // or a finger that is still down would press a button when it is lifted
    m_loginCode.End();
    SetTakesTouches(false);
    StopAllActions();
    m_slide = Slide::Out;
}

void SwitchLayer::Show() {
    Create();
    SetTakesTouches(true);
    SetVisible(true);
    StopAllActions();
    SetX(0);
}

void SwitchLayer::Hide() {
    SetTakesTouches(false);
    Leave();
    SetX(kOffScreen);
}

void SwitchLayer::Leave() {
    // The dynamic nodes are removed before Destroy runs, so an override can't expect to find them
    // in the layer.
    m_dynamicLayer->RemoveAllChildren();
    Destroy();
    SetVisible(false);
    StopAllActions();
}

void SwitchLayer::OnFrame(float dt) {
    // The end of a slide in takes one more frame to become Idle. Until then IsAtRest is false, and
    // RunHide is still ignored.
    if (m_slide == Slide::Arrived) {
        m_slide = Slide::Idle;
        return;
    }
    using Move = MxCommonAction;
    const Slide due = m_slide;
    // Running is set before the movement starts, so the next frame doesn't start it again. If the
    // end event came during the call, its new state would also not be overwritten.
    if (due == Slide::In || due == Slide::Out) m_slide = Slide::Running;
    if (due == Slide::In) Move::RunEnterScreen(this, kSlideTime, Move::EASE_BACK_IN, true);
    if (due == Slide::Out) Move::RunOutScreen(this, kSlideTime, Move::OUT_LEFT, Move::EASE_BACK_IN, true);
    if (IsVisible() && m_slide == Slide::Idle) Update(dt);
}

void SwitchLayer::OnEventEnterScreen(Node* layer) {
    if (layer != this) return;
    Velkor::Trace::WriteInfo("SwitchLayer::OnEventEnterScreen : %s", m_name);
    m_mask->SetVisible(false);
    m_slide = Slide::Arrived;
    SetTakesTouches(true);
    StopAllActions();
    UpdateMenu();
}

void SwitchLayer::OnEventOutScreen(Node* layer) {
    if (layer != this) return;
    Velkor::Trace::WriteInfo("SwitchLayer::OnEventOutScreen : %s", m_name);
    m_mask->SetVisible(false);
    // The page is at rest and hidden before UpdateMenu, so whoever handles that event sees the
    // final state.
    m_slide = Slide::Idle;
    Leave();
    UpdateMenu();
}

// --- Back key

void SwitchLayer::KeyBackClicked(engine::Object*) {
    MsgBoxMgr& boxes = *MsgBoxMgr::GetInstance();
    // This is also true for a box that still waits for the current stage, so the back key can't
    // add a question behind it.
    if (boxes.IsShowMsgBox()) return;
    m_loginCode.End();  // or a web page that waits for the code would cover the question
    if (m_selfType == LOBBY_LAYER_SYSTEM) return Events::Send(LobbyEvent::kSwitchLayer, this);
    if (m_selfType == LOBBY_LAYER_MAIN)
        AskPlayer(MultiLanguage::SystemInfoString("STRING_GAME_EXIT"), {this, &SwitchLayer::OnLeaveGame});
    else
        boxes.AskToLeave(MultiLanguage::SystemInfoString("STRING_GAME_BACK_PAGE"), {this, &SwitchLayer::OnBackGame});
}

void SwitchLayer::OnBackGame(engine::Object*) {
    UserApplication& user = *UserApplication::sharedUserApplication();
    // The player leaves the joined game before the lobby is told to switch pages.
    user.Leave(user.m_joinedGameClientId);
    FlickAnimationPanel::Instance()->FlickSetNil();
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

void SwitchLayer::OnLeaveGame(engine::Object*) { Events::Send(LobbyEvent::kLogout); }

}
