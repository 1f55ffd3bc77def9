#include "lobby/gifts/VerifyBonusLayer.h"

#include "app/names/LobbyEvents.h"
#include "app/names/ResourceNames.h"
#include "app/names/SharedNames.h"
#include "engine/Events.h"
#include "engine/Loop.h"
#include "engine/widgets/BitmapTextWidget.h"
#include "lobby/news/NewsController.h"
#include "models/PokerServiceManager.h"
#include "models/offers/VerifyBonusModel.h"
#include "net/records/PrizeCode.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile {
namespace {

constexpr char kScene[] = "CommonResource/VerifyBonus/VerifyBonusPanel.csb";
enum SceneTag { kClose = 3, kVerify = 4, kPanel = 8, kAmount = 10, kIcon = 15 };

}

Pv2::PokerOperation::VerifyBonus VerifyBonusLayer::ServiceOffer() {
    const auto model = Pv2::PokerServiceManager::Instance()->GetVerifyBonusModel();
    return model ? model->GetBonus() : Pv2::PokerOperation::VerifyBonus();
}

VerifyBonusLayer* VerifyBonusLayer::Create(Offer offer) {
    auto* layer = new VerifyBonusLayer(std::move(offer));
    layer->ReleaseLater();
    return layer;
}

VerifyBonusLayer::VerifyBonusLayer(Offer offer) : PopoverLayer(LOBBY_LAYER_VERIFY_BONUS), m_offer(std::move(offer)) {
    SetVisible(false);
    AddChild(MaskLayer::CreateMaskLayer({0, 0, 0, 75}), -1);  // also blocks touches during the animations
    m_view = MossCreater::GetMossView(kScene);
    if (!m_view) return;
    m_view->SetAnchor(0.5f, 0.5f);
    m_view->SetPosition(DisplayFix::Center());
    AddChild(m_view);
    m_close = dynamic_cast<engine::Widget*>(m_view->Child(kClose));
    if (m_close) m_close->OnClick({this, &VerifyBonusLayer::Close});
    if (auto* verify = dynamic_cast<engine::Widget*>(m_view->Find(kVerify))) verify->OnClick({this, &VerifyBonusLayer::AskCode});
}

void VerifyBonusLayer::RunShow() {
    if (!m_view || std::exchange(m_moving, true)) return;
    Show();
    MossCreater::RunAnim(m_view, kScene, "in_animation", false, {this, &VerifyBonusLayer::ShowBonus});
}

void VerifyBonusLayer::ShowBonus() {
    // Takes taps that are on no button.
    m_beside = engine::TouchListener::Create();
    m_beside->swallows = true;
    m_beside->began = {this, [this] { return IsWholeChainVisible(); }};
    m_beside->ended = {this, &VerifyBonusLayer::Close};
    engine::Input::Add(m_beside, m_view);
    if (m_close) m_close->SetVisible(true);

    const Pv2::PokerOperation::VerifyBonus bonus = m_offer();
    if (auto* amount = dynamic_cast<engine::BitmapTextWidget*>(m_view->Find(kAmount))) amount->SetText(std::to_string(bonus.bonusValue));
    Pv2::PrizeCode prize;
    auto* icon = dynamic_cast<engine::Sprite*>(m_view->Find(kIcon));
    if (icon && prize.TryParse(bonus.bonusText) && prize.IsDiamond() &&
        icon->SetPicture(ResourcePath("CommonResource/CommonUI/UserInfo/CommonUI_User_Diamond.png")))
        icon->SetScale(engine::Screen::Points(42) / icon->ContentSize().width);

    MossCreater::RunAnim(m_view, kScene, "money_animation", false,
                         {this, [this] { MossCreater::RunAnim(m_view, kScene, "light_animation", true); }});
    m_moving = false;
}

void VerifyBonusLayer::Close() {
    RunHide();
    m_nextType = LOBBY_LAYER_MAIN;
}

void VerifyBonusLayer::RunHide() {
    if (!m_view || std::exchange(m_moving, true)) return;
    m_loginCode.End();
    engine::Input::Remove(m_beside);
    m_beside = nullptr;
    if (m_close) m_close->SetVisible(false);
    MossCreater::RunAnim(m_view, kScene, "out_animation", false, {this, [this] {
                                                                      Hide();
                                                                      if (m_nextType == LOBBY_LAYER_RECORD)
                                                                          engine::Events::Send(LobbyEvent::kSwitchLayer, this);
                                                                  }});
}

void VerifyBonusLayer::AskCode() {
    if (!m_loginCode) m_loginCode = LoginCode::Ask({this, &VerifyBonusLayer::OnReplyLcEncode});
}

void VerifyBonusLayer::OnReplyLcEncode(const std::string& code) {
    NewsController::OpenWeb(NewsController::SmallWebAddress(NewsController::WebType::Verify, code));
    RunHide();
}

}
