/*
 * Asks whether to play another round and passes the answer on. The OK button and the expired
 * countdown share OnClickContinue, which requests the round from the CommandMgr before it sends
 * its event; cancelling sends an event alone. Both answers go through HideContinue, so the
 * countdown can't fire after a click.
 */
#include "games/niuniu/views/ContinuePanel.h"

#include "core/text/Format.h"
#include "games/niuniu/room/Events.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/Places.h"
#include "ui/Sounds.h"

namespace NiuNiu {

using namespace PvMobile;

bool ContinuePanel::Init(CommandMgr* commandMgr) {
    if (!Layer::Init()) return false;
    m_commandMgr = commandMgr;
    ui::View view;
    AddMask(*this, 100);
    AddBand(view, *this);
    // The fee is read once, here, so the CommandMgr must know it before the panel is created.
    const std::string question = Velkor::Sprintf("是否再來一局？\n每局桌費：%d ｉ幣", commandMgr->GetCommissionValue());
    view.Build(*this, {"", {{"question", ui::Text, question, "", {0.5f, 0.625f}, QuestionLook(36)}}});
    AddBoxButton(*this, "leaveTable", "CANCEL", {0.385f, 0.425f}, {this, &ContinuePanel::OnClickCancel});
    AddBoxButton(*this, "continue", "OK", {0.615f, 0.425f}, {this, &ContinuePanel::OnClickContinue});
    m_countdown = CountDownBar::Create();
    m_countdown->SetAnchor(ui::kCentre);
    m_countdown->SetPosition(OnScreen({0.875f, 0.55f}));
    AddChild(m_countdown);
    // HideContinue stops the countdown, so this has to follow its creation.
    HideContinue();
    return true;
}

void ContinuePanel::ShowContinue() {
    constexpr float kSeconds = 3.5f;
    SetVisible(true);
    m_countdown->Start(0, kSeconds, {this, &ContinuePanel::OnClickContinue}, true);
}

void ContinuePanel::HideContinue() {
    m_countdown->Stop();
    SetVisible(false);
}

void ContinuePanel::OnClickContinue() {
    m_commandMgr->RequestContinue();
    HideContinue();
    PlayClick();
    engine::Events::Send(RoomEvent::kContinue);
}

void ContinuePanel::OnClickCancel() {
    HideContinue();
    PlayClick();
    engine::Events::Send(RoomEvent::kCancel);
}

}
