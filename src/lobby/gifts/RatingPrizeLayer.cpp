#include "lobby/gifts/RatingPrizeLayer.h"

#include "app/device/AppCross.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/motion/Action.h"
#include "engine/scenes/SceneFile.h"
#include "engine/scenes/Timeline.h"
#include "lobby/prizes/PrizeLook.h"
#include "models/PokerServiceManager.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

using namespace engine;
using Pv2::RatingPrizeInfo;
using Velkor::Sprintf;

constexpr char kStars[] = "CommonResource/RatingPrize/RatingPrizeEffect/RatingPrizeEffect.csb";
constexpr ui::Look kLine{.anchor = ui::kLeft, .size = 32, .font = FONT_BOLD};
constexpr float kLineStep = 0.1f, kOnlyReward = 0.41f, kFirstReward = 0.47f, kRewardStep = 0.12f;
constexpr std::size_t kMostRewards = 2;

// clang-format off
const ui::Rows kInvitation{"CommonResource/RatingPrize/", {
    {"invitation",  ui::Picture,  "IMG_RATING_PRIZE_BG.png",          "",           ui::kCentre,   {.scale = 0, .hidden = true}},
    {"",            ui::Picture,  "IMG_KID_SUPERMAN.png",             "invitation", {0.1f, 0.51f}, {.scale = 0.7f}},
    {"content",     ui::Node,     "",                                 "invitation", ui::kCentre},
    {"rate",        ui::MenuItem, "IMG_BTN_YELLOW_{NORMAL,PUSH}.png", "invitation", {0.5f, 0.18f}, {.scale = 0.7f}},
    {"",            ui::Text,     "評價",                             "rate",       ui::kCentre,   {.size = 36, .font = FONT_BOLD, .colour = {60, 40, 20}}},
    {"ratingClose", ui::MenuItem, "/CommonResource/Activity/ActivityPanel_CloseBtn_{Normal,Push}.png", "invitation", {0.9f, 0.88f}},
}};
// clang-format on

}

RatingPrizeLayer::RatingPrizeLayer() : PopoverLayer(LOBBY_LAYER_RATING_PRIZE) {}
RatingPrizeLayer::~RatingPrizeLayer() = default;

bool RatingPrizeLayer::Init() {
    m_model = Pv2::PokerServiceManager::Instance()->GetRatingPrizeModel();
    if (!m_model) return false;
    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 150});
    m_mask->ShowMaskLayer(false);
    AddChild(m_mask, -1);
    m_view.Build(*this, kInvitation);
    m_view.Node("content").SetContentSize(m_view.Node("invitation").ContentSize());
    m_view.OnClick("rate", {this, &RatingPrizeLayer::OnComment});
    m_view.OnClick("ratingClose", {this, &RatingPrizeLayer::RunHide});
    m_model->SetCallback(this);
    return true;
}

void RatingPrizeLayer::OnRecvRatingPeizeInfo(const bool& forPlayEnd, const bool& showNow) {
    const RatingPrizeInfo info = m_model->prizeInfo;
    if (info.kind == RatingPrizeInfo::None || info.kind == (forPlayEnd ? RatingPrizeInfo::InLobby : RatingPrizeInfo::AtPlayEnd)) return;
    Fill(info, forPlayEnd);
    showNow ? RunShow() : Events::Send(LobbyEvent::kAddPopover, this);
}

void RatingPrizeLayer::Fill(const RatingPrizeInfo& info, bool forPlayEnd) {
    Node& content = m_view.Node("content");
    content.RemoveAllChildren();
    const bool pays = !info.rewards.empty();
    const char* appeal = pays ? (forPlayEnd ? "贏牌評價後獎勵立即送給您" : "好評人氣活動獎勵立即送")
                              : (forPlayEnd ? "請提供評價分享贏牌的喜悅" : "您的鼓勵就是我們最大的動力");
    float y = pays ? 0.7f : 0.6f;
    for (const char* line : {"★好評募集中★", appeal, pays ? "" : "讓更多玩家一起來和你打牌吧"}) {
        ui::View().Build(content, {"", {{"", ui::Text, line, "", {0.3f, y}, kLine}}});
        y -= kLineStep;
    }
    if (!pays) return;

    const Velkor::DateTime& end = info.endTime;
    const std::string limit =
        Sprintf("※每帳號&裝置限領乙次( 即日起 ~ %d/%02d/%02d  %02d:%02d )", end.Year(), end.Month(), end.Day(), end.Hour(), end.Minute());
    ui::View().Build(content, {"", {{"", ui::Text, limit, "", {0.5f, 0.05f}, {.anchor = ui::kBottom, .size = 22, .font = kLine.font}}}});
    for (std::size_t i = 0; i < std::min(info.rewards.size(), kMostRewards); ++i)
        AddReward(content, info.rewards[i], info.rewards.size() == 1 ? kOnlyReward : kFirstReward - kRewardStep * static_cast<float>(i));
}

void RatingPrizeLayer::AddReward(Node& content, const Pv2::RatingPrizeReward& reward, float y) {
    ui::View view;
    // clang-format off
    view.Build(content, {"", {
        {"reward", ui::WebPicture, PrizeLook::Of(reward.prizeCode).inInvitation, "", {0.35f, y}, {.box = {52, 52}}},
        {"text",   ui::Text,       "",                                           "", {0.42f, y}, {.anchor = ui::kLeft, .size = 26, .font = kLine.font}},
    }});
    // clang-format on
    const std::string name = Velkor::NarrowString(reward.name);
    const bool isItem = LoadItemPicture(view.WebPicture("reward"), reward.prizeCode);
    view.Write("text", isItem ? Sprintf("%s x %d", name, reward.count) : Sprintf("%d %s", reward.count, name));
}

void RatingPrizeLayer::RunShow() {
    GoogleAnalyticsCross::Instance()->SendEvent("五星評價", "Show", "RatingPrize_RunShow", 0);
    Show();
    m_mask->ShowMaskLayer(true);
    Node& invitation = m_view.Node("invitation");
    invitation.StopAllActions();
    invitation.RunAction(Sequence({ShowNode(), BackOut(ScaleTo(0.5f, 1)), Call({this, &RatingPrizeLayer::ShowStars})}));
}

// Called when the invitation has its full size, because the particles of the stars wouldn't move with it.
void RatingPrizeLayer::ShowStars() {
    Node& invitation = m_view.Node("invitation");
    if (Node* former = invitation.Child("stars")) former->RemoveFromParent();
    Node* stars = SceneFile::Load(kStars);
    if (!stars) return;
    stars->SetPosition(DisplayFix::Percent(&invitation, {0.5f, 0.91f}));
    invitation.AddChild(stars, 0, "stars");
    if (Timeline* timeline = Timeline::Create(kStars)) {
        stars->RunAction(timeline);
        timeline->PlayFrom(0, false);
    }
}

void RatingPrizeLayer::RunHide() {
    if (!m_mask->IsVisible()) return;
    UserPreferences::Instance()->SetHasRejectCommentedApp(true);
    m_mask->ShowMaskLayer(false);
    Node& invitation = m_view.Node("invitation");
    invitation.StopAllActions();
    invitation.RunAction(Sequence({BackIn(ScaleTo(0.2f, 0)), HideNode()}));
    Events::Send(LobbyEvent::kHidePopover, this);
}

void RatingPrizeLayer::OnComment() {
    if (!m_mask->IsVisible()) return;
    UserPreferences::Instance()->SetHasCommentedApp(true);
    AppCross::Instance()->QueryCommentApp(ConfigCross::ANDROID_IDENTIFIER);
    m_model->RequestRatingPrize();
    RunHide();
}

}
