#include "lobby/gifts/GodsendMenu.h"

#include "app/names/LobbyEvents.h"
#include "core/trace/Trace.h"
#include "engine/input/Input.h"
#include "engine/scenes/FlickAnimation.h"
#include "models/PokerServiceManager.h"
#include "ui/layout/BasePanel.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile {

GodsendMenu::GodsendMenu() = default;
GodsendMenu::~GodsendMenu() = default;

bool GodsendMenu::Init(engine::Slot onTap) {
    m_onTap = std::move(onTap);
    m_model = Pv2::PokerServiceManager::Instance()->GetGodsendModel();
    m_icon = AnimationCreater::GetFlick("CommonResource/Godsend/Godsend_Btn.flick");
    if (!m_model || !m_icon || !Layer::Init()) return false;
    m_icon->SetAnchor(0.5f, 0.5f);
    m_icon->SetPosition(DisplayFix::Percent({0.87f, 0.75f}));
    AddChild(m_icon, 0, "giftIcon");
    Press(false);
    SetVisible(false);
    SetTakesTouches(true);
    m_model->SetCallback(this);
    return true;
}

void GodsendMenu::OnRecvGiftInfo() { Velkor::Trace::WriteInfo("收到天降好禮"); }

void GodsendMenu::OnRecvGiftResult() {
    if (m_model->GetResult() == Pv2::GIFT_GIVEN) engine::Events::Send(LobbyEvent::kShowGameAd);
    engine::Events::Send(kGodsendGiftResult);
}

bool GodsendMenu::IsTouch(const engine::Touch& touch) const { return BasePanel::IsTouched(m_icon, touch.location); }

void GodsendMenu::Press(bool pressed) {
    m_pressed = pressed;
    m_icon->PlaySequence(pressed ? "down" : "normal", true);
}

bool GodsendMenu::OnTouchBegan(engine::Touch& touch) {
    if (m_pressed || !IsWholeChainVisible() || !IsTouch(touch)) return false;
    Press(true);
    return true;
}

void GodsendMenu::OnTouchMoved(engine::Touch& touch) {
    if (m_pressed && !IsTouch(touch)) Press(false);
}

void GodsendMenu::OnTouchEnded(engine::Touch&) {
    if (!m_pressed) return;
    Press(false);
    m_onTap(this);
}

}
