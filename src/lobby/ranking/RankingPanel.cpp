/*
 * Runs a contest icon and the standings that appear while it is held. Each frame, the model
 * handles its commands; once a default ranking exists, the frame also requests data for a ranking
 * with a new id and shows or hides the icon. `InitRankingPanel` creates the state panel on demand
 * to suit the ranking's type, and `ResetBasePanel` drops it when the ranking or the game changes.
 * `Init` must run before the rest, since the other methods use `m_container` and `m_icon` without
 * a test.
 */
#include "lobby/ranking/RankingPanel.h"

#include "app/social/GoogleAnalyticsCross.h"
#include "engine/input/Input.h"
#include "engine/motion/Action.h"
#include "lobby/ranking/AccumulationStatePanel.h"
#include "lobby/ranking/DefaultRanking.h"
#include "lobby/ranking/RoundStatePanel.h"
#include "models/PokerCommon.h"
#include "ui/layout/DisplayFix.h"

using namespace PvMobile;

namespace {

constexpr char kIcon[] = "CommonResource/PokerRanking/RankButton_Normal.png";
constexpr char kHeldIcon[] = "CommonResource/PokerRanking/RankButton_Light.png";
constexpr float kFadeTime = 0.7f;

// Sets the flag on the whole tree, so that a fade of the top node reaches every label and picture
// below it.
void FadeAsOne(engine::Node& node) {
    node.SetPassesOpacity(true);
    for (const auto& child : node.Children()) FadeAsOne(*child);
}

}

// The header only declares `BaseStatePanel`, so the constructor and destructor are defined here,
// where the type is complete.
RankingPanel::RankingPanel() = default;
RankingPanel::~RankingPanel() = default;

bool RankingPanel::Init(std::shared_ptr<Pv2::RankingMultipleModel> model, std::shared_ptr<Pv2::IUserClient> userClient) {
    if (!Layer::Init()) return false;
    m_model = std::move(model);
    m_userClient = std::move(userClient);
    m_container = Node::Create();
    m_container->SetVisible(false);
    m_panel = m_container.Get();
    m_menu = this;

    m_icon = engine::Sprite::Create(kIcon);
    m_icon->SetVisible(false);
    AddChild(m_icon, 0, "RankingIcon");
    WantFrames();
    return true;
}

// --- The ranking

std::shared_ptr<Pv2::RankingBaseModel> RankingPanel::GetDefaultModel() const { return DefaultRankingOf(m_model); }

Pv2::RankingType RankingPanel::GetRankingType() const {
    const auto ranking = GetDefaultModel();
    return ranking ? ranking->GetRankingType() : Pv2::RANKING_NONE;
}

bool RankingPanel::IsOnRanking() const {
    const auto ranking = GetDefaultModel();
    return ranking && ranking->HasRanking() && ranking->IsRankingRunning() &&
           Pv2::Poker::PokerCommon::IsContestScore(m_themeScore, ranking->GetConditionSet());
}

int RankingPanel::GetPlayerRank() const { return GetDefaultModel() && m_statePanel ? m_statePanel->GetPlayerRank() : 0; }
bool RankingPanel::GetPlayerRankInfo(Pv2::RankInfo& info) const {
    return GetDefaultModel() && m_statePanel && m_statePanel->GetPlayerRankInfo(info);
}

bool RankingPanel::GetRankOrderInfoList(std::vector<Pv2::RankOrderInfo>& out) const {
    // This also guarantees a default model for the next line. If no ranking is running, `out`
    // stays unchanged.
    if (!IsOnRanking()) return false;
    out = GetDefaultModel()->GetRankOrderInfoGroup().orders;
    return !out.empty();
}

// Each time the player joins a game, there are new models. `m_statePanel` still uses one of the previous game, so it must be created again.
void RankingPanel::OnJoinGame(std::shared_ptr<Pv2::RankingMultipleModel> model) {
    m_model = std::move(model);
    // Makes `OnFrame` run `Initailize` again as soon as the new model has a default ranking.
    m_isInitialised = false;
    m_rankingId = 0;
    ResetBasePanel();
}

void RankingPanel::RequestList() {
    if (m_model) m_model->RequestAllRankingList();
}

void RankingPanel::SwitchOrderId(unsigned orderId) {
    if (!m_model) return;
    m_model->m_defaultOrderId = orderId;
    // With no state panel there is nothing to redraw; `InitRankingPanel` asks for the default
    // model when it creates one.
    if (!m_statePanel) return;
    m_statePanel->SetRankingModel(GetDefaultModel());
    SetRankingData();
}

void RankingPanel::OnFrame(float) {
    if (m_model) m_model->ProcessRankingCommand();
    if (!m_isInitialised) {
        if (GetDefaultModel()) Initailize();
        return;
    }
    const bool isOn = IsOnRanking();
    // The running ranking may be another one than before, or one that wasn't known yet when `Initailize` requested data.
    if (isOn && m_rankingId != GetDefaultModel()->GetRankingId()) UpdateRankingData();
    SetRankingIconEnable(isOn && m_showsIcon);
    if (isOn) IsOnScoreMultipleTime();
}

void RankingPanel::Initailize() {
    UpdateRankingData();
    SetMenuPriority(-1);
    m_isInitialised = true;
}

void RankingPanel::UpdateRankingData() {
    if (!IsOnRanking()) return;
    const unsigned id = GetDefaultModel()->GetRankingId();
    // Stores the new id and compares the old one with it. Going from 7 to 9 drops the state panel,
    // which belongs to ranking 7; a repeated 9 keeps the panel and only requests data again.
    if (std::exchange(m_rankingId, id) != id) ResetBasePanel();
    if (InitRankingPanel() && GetRankingType() == Pv2::RANKING_ROUND) m_statePanel->RequestCurrentRoundScore();
    GetDefaultModel()->RequestCurrentOrderScore();
}

// --- The standings

bool RankingPanel::InitRankingPanel() {
    if (!GetDefaultModel()) return false;
    if (m_statePanel) return true;
    if (GetRankingType() == Pv2::RANKING_ACCUMULATION) m_statePanel = engine::Make<AccumulationStatePanel>();
    if (GetRankingType() == Pv2::RANKING_ROUND) m_statePanel = engine::Make<RoundStatePanel>();
    // Other ranking types have no panel. Callers must check the result before they use
    // `m_statePanel`.
    if (!m_statePanel) return false;
    m_statePanel->InitPanel(m_container, m_userClient);
    m_statePanel->SetRankingModel(GetDefaultModel());
    m_container->AddChild(m_statePanel);
    m_container->SetVisible(false);
    return true;
}

void RankingPanel::SetRankingData() {
    if (!m_statePanel || GetRankingType() == Pv2::RANKING_NONE) return;
    m_statePanel->SetRankingName();
    m_statePanel->SetRankingDataUser();
    m_statePanel->UpdateAward();
    m_statePanel->SetRankingDataRound();
}

void RankingPanel::SetIsShowRankingPanel(bool show) {
    if (show && InitRankingPanel()) SetRankingData();
    m_isShowing = show;
    SetVisible(show);
    // A fade may still be running or may have left the container half transparent. Stopping it and
    // restoring the opacity makes the new state take effect at once.
    m_container->StopAllActions();
    m_container->SetOpacity(255);
    m_container->SetVisible(show);
}

void RankingPanel::ResetBasePanel() {
    // The container and `m_statePanel` both hold the panel, so both must let go of it.
    m_container->RemoveAllChildren();
    m_statePanel = nullptr;
}

// --- The icon

bool RankingPanel::OnTouchBegan(engine::Touch& touch) {
    if (m_isShowing || !m_icon->IsVisible() || !IsTouched(m_icon, touch.location)) return false;
    GoogleAnalyticsCross::Instance()->SendEvent("Play", "Click", "Play_ContestIcon", 0);
    // Set even if no panel can be created, so a second touch is refused until the first one ends.
    m_isShowing = true;
    if (InitRankingPanel()) {
        SetRankingData();
        SetRankinButtonTouched(true);
        SetFadeEffect(true);
    }
    return true;
}

void RankingPanel::OnTouchEnded(engine::Touch& touch) {
    // If `SetIsShowRankingPanel(false)` has hidden the ranking during the touch, there is nothing
    // left to fade out.
    if (m_isShowing) OnTouchCancelled(touch);
}

void RankingPanel::OnTouchCancelled(engine::Touch&) {
    m_isShowing = false;
    SetRankinButtonTouched(false);
    SetFadeEffect(false);
}

void RankingPanel::SetRankinButtonTouched(bool pressed) { m_icon->SetPicture(pressed ? kHeldIcon : kIcon); }

void RankingPanel::SetFadeEffect(bool on) {
    using namespace engine;
    // Repeated for each fade, because the state panel may have been created anew since the last
    // one.
    FadeAsOne(*m_container);
    // A quick tap starts the fade-out while the fade-in is still running; both would change the
    // opacity at once.
    m_container->StopAllActions();
    if (on) m_container->SetVisible(true);
    m_container->RunAction(on ? FadeIn(kFadeTime) : Sequence({FadeOut(kFadeTime), HideNode()}));
}

void RankingPanel::IsOnScoreMultipleTime() {
    // Passes the state on to the flash, and only while the icon is visible.
    if (m_statePanel && m_icon->IsVisible()) SetRankinButtonEffect(m_statePanel->IsOnScoreMultipleTime());
}

void RankingPanel::SetRankinButtonEffect(bool on) {
    using namespace engine;
    if (!m_flash) {
        m_flash = Sprite::Create("CommonResource/PokerRanking/RankFlash.png");
        m_flash->SetPosition(DisplayFix::Percent(m_icon, {0.402f, 0.65f}));
        m_flash->SetScale(2);
        m_flash->SetVisible(false);
        m_icon->AddChild(m_flash, 0, "RankingFlash");
    }
    // Running actions serve as the record of whether the flash is on. `OnFrame` gets here every
    // frame, and without this test the animation would restart each time.
    if (on == (m_flash->RunningActions() > 0)) return;
    if (on) {
        // One glint takes 0.2 + 1 + 1 = 2.2 seconds, as the turn runs together with the fade-in.
        // Two glints and the pause of 20 make a cycle of 24.4 seconds.
        Action* glint = Sequence({Delay(0.2f), ShowNode(), Together({FadeIn(1), RotateBy(1, 360)}), FadeOut(1), HideNode()});
        m_flash->RunAction(Forever(Sequence({Repeat(glint, 2), Delay(20)})));
    } else {
        m_flash->StopAllActions();
        // Stopping in the middle of a glint skips its `HideNode`, so the flash must be hidden
        // here.
        m_flash->SetVisible(false);
    }
}
