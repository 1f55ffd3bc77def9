/*
 * Connects the sign-in calendar with the model that talks to the platform. OpenCalendar registers
 * this layer as the model's callback and asks for the table; the answers redraw the calendar from
 * the model's copy. A tap in the calendar comes back through DoSign, which only sends a request:
 * the outcome arrives later in OnRecvMessageData and the prize in OnRecvSignInResult. Clear ends
 * the registration and removes the calendar, and runs before a new one opens.
 */
#include "lobby/signin/SignInLayer.h"

#include "app/gateway/ServerTime.h"
#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "lobby/pages/CommonLayerTab.h"
#include "lobby/prizes/RewardNotice.h"
#include "lobby/signin/SignInTableLayer.h"
#include "models/PokerServiceManager.h"
#include "models/StarAgent.h"
#include "net/IUserClient.h"
#include "script/LuaConnecter.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {
namespace {

using Velkor::Sprintf;

constexpr std::uint32_t kMakeUpPrices[] = {1, 2, 5, 10, 20};  // diamonds for signing the first missed day, the second …
constexpr float kNoticeDelay = 1, kOutfitSeconds = 4;
constexpr char kSigned[] = "簽到成功！";

// The values are compared with `prizeKind` as it arrives, so they must keep their numbers. A kind
// without an entry, such as 6, ends in the default case of TakePrize.
enum PrizeKind : std::uint32_t { GoldenPoints = 1, Goods = 2, Prop = 3, Outfit = 4, Emotes = 5, Experience = 7, Title = 8 };
enum GoodsDetail : std::uint32_t { Coins = 2, Diamonds = 10 };

void CallScript(const char* table, const char* function) { LuaConnecter::GetInstance()->TryLuaCall(table, function); }

// For an outfit, `amount` holds the packet's number and not a quantity, and `detail` holds the
// days. Packet 7 shows packet07/PacketPreview07.png.
ActivityMessageEntry OutfitNotice(const Pv2::MJ_EXTRA_MESSAGE& prize) {
    const int packetNo = static_cast<int>(prize.amount);
    const StarAgent::RolePacket packet = StarAgent::Instance()->getPacketByPacketNo(packetNo);
    const std::string star = StarAgent::Instance()->getRoleInfoByRoleID(packet.role).name;
    return {MESSAGE_TYPE_STAR,
            Sprintf("簽到成功！\n獲得 %s-%s %d日套裝", star, packet.name, prize.detail),
            "",
            Sprintf("Lua/StarResource/packet%02d/PacketPreview%02d.png", packetNo, packetNo),
            packetNo,
            kOutfitSeconds};
}

/// Returns the notice for a prize, or an empty one if the kind of prize is unknown. If the mall's pages show this kind of prize, requests
/// their data again.
ActivityMessageEntry TakePrize(const Pv2::MJ_EXTRA_MESSAGE& prize) {
    const std::string name = Velkor::NarrowString(prize.name);
    const auto plain = [](std::string text) { return ActivityMessageEntry{MESSAGE_TYPE_BOX, std::move(text), "", ""}; };
    switch (prize.prizeKind) {
        case GoldenPoints:
            return RewardNotice(kSigned, MESSAGE_TYPE_GOLDEN_POINT, prize.amount, name);
        case Goods:
            return RewardNotice(kSigned,
                                prize.detail == Coins      ? MESSAGE_TYPE_ICOIN
                                : prize.detail == Diamonds ? MESSAGE_TYPE_DIAMOND
                                                           : MESSAGE_TYPE_BOX,
                                prize.amount, name);
        case Prop:
            // The request goes out as soon as the prize arrives, before its notice is shown.
            CallScript("MallModel", "RequestPropInfo");
            return plain(Sprintf("簽到成功！\n獲得道具 %s", name));
        case Outfit:
            CallScript("MallModel", "RequestStarUserInfo");
            return OutfitNotice(prize);
        case Emotes:
            CallScript("MallModel", "RequestEmoteInfo");
            return {MESSAGE_TYPE_EMOTICON, Sprintf("簽到成功！\n獲得表情 %s", name), "",
                    Sprintf("Lua/StarAgentResource/EmotionIcon/EmotionIcon_Packet%d_1.png", prize.detail)};
        case Experience:
            return plain(Sprintf("簽到成功！\n獲得麻將經驗值 %d", prize.amount));
        case Title:
            return plain(Sprintf("簽到成功！\n獲得麻將稱號 %s", name));
        default:
            // The empty entry has no message type, by which ShowPrizeInfo recognises it and logs
            // instead of showing a box.
            return {};
    }
}

void ShowPrizeInfo(const ActivityMessageEntry& notice) {
    if (notice.type == MessageType{}) return engine::Log(Sprintf("%s MESSAGE_TYPE_NONE_DEFINE", "ShowPrizeInfo"));
    ActivityMessage::Instance()->AddMessage(notice);
}

}

SignInLayer::SignInLayer() : CommonLayer("LOBBY_SIGNIN_VIEW", LOBBY_LAYER_SIGNIN) {}
SignInLayer::~SignInLayer() = default;

bool SignInLayer::Init(std::shared_ptr<Pv2::IUserClient> userClient) {
    m_userClient = std::move(userClient);
    // Fetched before the base class starts, because Create opens the calendar through `m_model`.
    // The other methods use the pointer unchecked and rely on Init failing without a model.
    m_model = Pv2::PokerServiceManager::Instance()->GetSignInModel();
    return m_model && CommonLayer::Init();
}

// --- Opening and closing

void SignInLayer::Create() {
    CreateCommonTab({{"簽到", 0}}, m_userClient, true, true, {240, 34}, true);
    GetTabBar()->GetMaskVisible(true);
    // The calendar is made shorter by the height of the tab bar, which stays visible above it.
    OpenCalendar(*GetContentNode(), GetTabBar()->GetHeight(), false);
}

void SignInLayer::PopUp(engine::Node& parent) {
    if (m_model->GetIsHaveSigninData()) OpenCalendar(parent, 0, true);
}

void SignInLayer::OpenCalendar(engine::Node& parent, float tabBarHeight, bool popUp) {
    // Removes a calendar that is still open, so that this layer never shows two.
    Clear();
    m_calendar = SignInTableLayer::Create({this, &SignInLayer::DoSign}, tabBarHeight, popUp);
    parent.AddChild(m_calendar);
    m_model->Stop();
    // Must come before the request below, whose answer reaches this layer through the callback.
    m_model->SetCallback(this);
    const Pv2::AttendanceDay& first = m_model->GetTable().days.front();
    // If the model already has a table, the calendar is filled at once. Otherwise it stays without
    // rows until the platform answers.
    if (first.rewardType != Pv2::AttendanceDay::kNoData || first.amount != 0) GetSignInInfo();
    RequestAttendanceInfo();  // the platform's notification about a new day may have been lost
}

void SignInLayer::Clear() {
    m_model->RemoveCallback(this);
    // `m_calendar` is already null while the calendar is being removed, so code that runs during
    // the removal finds no calendar to update.
    if (m_calendar) std::exchange(m_calendar, nullptr)->RemoveFromParent();
}

void SignInLayer::OnCloseClick(engine::Object*) {
    if (!IsAtRest()) return;
    MsgBoxMgr::GetInstance()->OnSetLock(false);
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
    PlayClick();
}

void SignInLayer::OnMemoClick(engine::Object*) {
    if (m_calendar) m_calendar->OpenExplain();
}

// --- Signing

void SignInLayer::DoSign(std::uint32_t kind) {
    if (!m_calendar || m_model->IsClaimOpen()) return;
    // True only means that the request was sent. The calendar changes when the answer comes.
    if (!m_model->RequestDoSign({.signKind = kind})) TellOfBusyServer();
}

void SignInLayer::Replenish() {
    const std::size_t count = m_model->GetTable().makeUpCount;
    // `makeUpCount` picks the price of the next missed day: after two made-up days the third costs
    // 5 diamonds. After five there is no further price and the call does nothing.
    if (count >= std::size(kMakeUpPrices)) return;
    const std::uint32_t price = kMakeUpPrices[count];
    // The price is widened to a signed type, so that the comparison isn't made in 32-bit unsigned
    // numbers.
    if (m_userClient->GetDiamond() < std::int64_t{price}) return AskPlayer("鑽石不夠了嗎？\n按「確定」立即補充吧！");
    if (!m_model->RequestDoSign({.signKind = Pv2::SIGN_KIND_MAKE_UP, .amount = price})) TellOfBusyServer();
}

void SignInLayer::GetSignInInfo() {
    CallScript("ButtomBarLayer", "onSignInTimesEvent");
    UpdateCalendar();
    // The day can change at six while the calendar is open, without any message from the platform,
    // so the time is looked at repeatedly. This is cheap, because UpdateLayer returns at once if
    // nothing has changed.
    if (m_calendar) m_calendar->Every("today", ServerTime::kLookInterval, {this, &SignInLayer::UpdateCalendar});
}

void SignInLayer::UpdateCalendar() {
    if (m_calendar) m_calendar->UpdateLayer({m_model->GetTable(), ServerTime::Instance()->GetTime()});
}

void SignInLayer::OnRecvMessageData(Pv2::tagMjServerCoinSpendDetail detail) {
    if (detail.spendType != Pv2::kSpendTypeSignIn) return;
    if (detail.result == detail.kFailed) return TellPlayer("獲得獎勵失敗，請稍後再試。");
    if (detail.signKind == Pv2::SIGN_KIND_TODAY) CallScript("ButtomBarLayer", "SetTodaySignIn");
    // Redraws from the model's table; `detail` itself carries nothing into the calendar. After a
    // failure the calendar stays as it was.
    UpdateCalendar();
}

void SignInLayer::OnRecvSignInResult(Pv2::MJ_EXTRA_MESSAGE prize) {
    // TakePrize runs here, in the capture, and not when the notice appears. Its script requests
    // are therefore sent even if the calendar is closed and no notice follows.
    const auto show = [notice = TakePrize(prize)] { ShowPrizeInfo(notice); };
    if (m_calendar) m_calendar->RunAction(engine::Sequence({engine::Delay(kNoticeDelay), engine::Call(show)}));
}

}
