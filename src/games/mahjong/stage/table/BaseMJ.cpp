/*
 * Sets up and tears down a mahjong table, and does small jobs for its play states and steps.
 * BuildOn adds parts in portions through LoadResource, which builds a part only once. While the
 * table is in the scene, events reach its functions through the subscriptions that OnEnter makes
 * and OnExit drops. m_isInCycle, set by SetWinData, ties the rounds of a game together: while it
 * is true, the figures survive clearing and aren't built again. AskToLeave and OnLeavePlay both
 * lead to GoBackLobby, which sends the quit command before it announces the departure.
 */
#include "games/mahjong/stage/table/BaseMJ.h"

#include "app/SoundController.h"
#include "app/gateway/UserApplication.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/pictures/Texture.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/room/Events.h"
#include "games/mahjong/room/Leaving.h"
#include "games/mahjong/stage/roles/RolePreview.h"
#include "games/mahjong/stage/steps/StateProcessObj.h"
#include "games/mahjong/stage/table/Events.h"
#include "games/mahjong/stage/table/TableTouches.h"
#include "games/mahjong/views/Room.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/views/effects/Effect.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableInfoView.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "models/StarAgent.h"
#include "ui/layers/MsgBoxMgr.h"

namespace LumoMJ {

using engine::Events;
using PvMobile::UserApplication;
using Velkor::Trace::WriteInfo, Velkor::Trace::WriteVerbose;

constexpr char kPreview[] = "rolePreview";

// --- Life cycle

BaseMJ::BaseMJ() {
    *gp = {};
    Player = {};
    ReplacementDataReady = false;
    GameID = UserApplication::sharedUserApplication()->GetAccountId();
    m_state = PS_WAIT_INIT;
}

BaseMJ::~BaseMJ() { WriteInfo("[%s]", "~BaseMJ"); }

bool BaseMJ::Init() {
    WriteInfo("init");
    if (!TableScene::Init()) return false;
    PvMobile::StarAgent::Instance()->ReloadFromSqlite();  // a downloaded package may have brought new figures
    m_bounce = BounceEvent::Create();
    m_bounce->SetPosition(engine::Screen::VisibleOrigin());
    // The order 200006 puts the bounce view above the touch layer (222) and the role preview
    // (100000), but below the wait-join layer (200010).
    AddChild(m_bounce, 200006);

    PlayDataMgr& data = *PlayDataMgr::Instance();
    // These flags belong to a singleton, not to the table, so values from an earlier table would
    // otherwise still apply.
    data.setisChangeCardEnd(false);
    data.setIsClickPlayer(false);
    data.setIsTouchPlayer(false);
    data.setIsResultLayer(false);
    data.setIsReconnection(false);
    return true;
}

void BaseMJ::OnEnter() {
    TableScene::OnEnter();
    m_waitHitTimer.Start(180);
    using namespace PlayEvent;
    // clang-format off
    const std::pair<Plain, std::function<void()>> handlers[] = {
        {kAutoPlay,        [this] { m_autoPlay.Start(); }},
        {kCancelAutoPlay,  [this] { m_autoPlay.Cancel(); }},
        {kBackLobby,       [this] { AskToLeave(); }},
        {kIsOkBackLobby,   []     { Events::Send(RoomEvent::kLeftPlay); }},
        {kSwitchTableInfo, [this] { getTableInfoView()->switchTableInfo(); }},
        {kTableInfoClose,  [this] { getTableInfoView()->closeTableInfo(); }},
        {kGameResult,      [this] { if (getMjNotify()) getMjNotify()->setLocked(false); }},
        {kGiveCard,        [this] { addGiveCard(); }},
        {kEmoticon,        [this] { ToggleEmotePanel(); }},
        {kQuestUpdate,     nullptr},
    };
    // clang-format on
    for (const auto& [event, handle] : handlers) Hear(event, "BaseMJ::RecieveData %s", handle);
}

// The lambda copies the pointer `trace`, not its text, so pass a string literal or something else
// that outlives the subscription. An empty `handle` is allowed: the event is then only logged, as
// with kQuestUpdate.
void BaseMJ::Hear(engine::Event<> event, const char* trace, std::function<void()> handle) {
    m_subscriptions.push_back(Events::Listen(event, {this, [=] {
                                                         WriteInfo(trace, std::string(event.name));
                                                         if (handle) handle();
                                                     }}));
}

void BaseMJ::OnExit() {
    Velkor::Trace::WriteInfo("[%s]m_baseMj getReferenceCount %d", "onExit", ReferenceCount());
    // Dropped first, so that no event can call a handler while the table is being taken apart. It
    // also means that entering the scene again doesn't subscribe twice.
    m_subscriptions.clear();
    m_waitHit.WaitHitEnd();
    TableScene::OnExit();
    PlayerClear();
    Velkor::Trace::WriteInfo("[%s] end getReferenceCount %d", "onExit", ReferenceCount());
}

// --- Building

bool BaseMJ::BuildOn() {
    // First the empty table, then parts that are hidden at first. The HUD is last, because the first play state corrects it in the same
    // frame, before the player sees it.
    static const std::vector<ResourceEnum> kPortions[] = {
        {RES_CLOTH, RES_STAND_CARD, RES_SEA, RES_OPEN_CARD, RES_BACK_CARD},
        {RES_PLAYERS, RES_WAIT_JOIN},
        {RES_HUD, RES_HUD_PARTS, RES_PROPERTY, RES_CLOCK},
    };
    // This check comes before the one for completion, so a further call in the frame that built
    // the last portion returns false too. With three portions, the third frame with a call is the
    // first in which the result can be true.
    if (m_builtInFrame == engine::Loop::FrameNumber()) return false;  // after a long frame, this is called several times
    if (m_builtPortions == std::size(kPortions)) return true;
    m_builtInFrame = engine::Loop::FrameNumber();
    // LoadResource is virtual, so a derived table can add its own way of building a part. The
    // order within a portion counts as well: RES_HUD has to precede RES_HUD_PARTS, whose builder
    // attaches automatic play to the figure in the HUD.
    for (const ResourceEnum kind : kPortions[m_builtPortions]) LoadResource(kind);
    if (++m_builtPortions < std::size(kPortions)) return false;
    getTableInfoView()->setTableInfo();
    return true;
}

bool BaseMJ::LoadResource(ResourceEnum kind) {
    WriteVerbose("[%s] type:%d", "LoadResource", static_cast<int>(kind));
    if (m_loaded[kind]) return false;
    // Marked before the builder runs, so a nested request for the same part returns false instead
    // of building it twice.
    m_loaded[kind] = true;
    // clang-format off
    static constexpr std::pair<ResourceEnum, void (BaseMJ::*)()> kBuilders[] = {
        {RES_CLOTH,     &BaseMJ::BuildCloth},
        {RES_CLOCK,     &BaseMJ::BuildClock},
        {RES_PLAYERS,   &BaseMJ::BuildPlayers},
        {RES_HUD_PARTS, &BaseMJ::BuildHudParts},
        {RES_WALL,      &BaseMJ::BuildWall},
        {RES_SEA,       &BaseMJ::BuildSea},
        {RES_WAIT_JOIN, &BaseMJ::BuildWaitJoin},
    };
    // clang-format on
    for (const auto& [its, build] : kBuilders) {
        if (its == kind) (this->*build)();
    }
    // Also reached for kinds without a row in the table above, such as RES_HUD. They build nothing
    // here, but true still tells an override that this is the first request for the part.
    return true;
}

void BaseMJ::BuildPlayers() {
    AddChild(TableTouches::Create(this), 222);
    BuildEmotes();
}

void BaseMJ::BuildHudParts() {
    RaiseHudParts();
    m_autoPlay.Attach();
}

void BaseMJ::BuildWaitJoin() {
    m_waitJoin = PvMobile::WaitJoinLayer::Create();
    m_waitJoin->SetCancelCallback({this, &BaseMJ::OnLeavePlay});
    AddChild(m_waitJoin, 200010);
}

void BaseMJ::UpdateMoney(int amount, Pv2::CurrencyType currency) {
    // Other currencies are ignored, and so is a change that arrives while getGameItem() still
    // returns null.
    if (currency == Pv2::CurrencyType::Coin && getGameItem())
        getGameItem()->setSelfNickNameAndMoney(UserApplication::sharedUserApplication()->GetNickname(), amount, 0);
}

// --- The figures

void BaseMJ::RoleHandler() {
    // Set before the early return, so the flag is set in later rounds of a game as well.
    PlayDataMgr::Instance()->setIsClickPlayer(true);
    // Between the rounds of a game RemoveGameObject leaves the figures standing, so there is
    // nothing to build.
    if (m_isInCycle) return;
    // Unused textures and sounds are released before the new figures are loaded, which keeps the
    // peak of memory lower.
    engine::Textures::RemoveUnused();
    SoundController::Instance()->SoundControlerUnloadAllSound();
    WriteInfo("[%s] m_AvatarList counts %d", "RoleHandler", 0);
    m_roles.Build(getGameItem()->GetRoleSprite(), getGameItem()->GetRolePoint());
}

void BaseMJ::saveEffectRole() {
    std::array<int, kSeats> suits{};
    for (int view = 0; view < kSeats; ++view) suits[view] = PlayGetClothesNo(view);
    // All or nothing: a single view with clothes number 0 is enough to skip the call.
    if (std::ranges::count(suits, 0) == 0) getPlayEffect()->SetSuits(suits);
}

void BaseMJ::addGiveCard() {
    // The child's name guards against duplicates: a second kGiveCard while the preview is open
    // does nothing. The preview gets RoleHandler as its callback.
    if (!Child(kPreview)) AddChild(RolePreview::Create(m_roles, {this, &BaseMJ::RoleHandler}), 100000, kPreview);
}

void BaseMJ::removeGiveCard() {
    if (Node* preview = Child(kPreview)) preview->RemoveFromParent();
}

// --- For the steps

std::vector<engine::Strong<engine::Node>> BaseMJ::Steps() const {
    // Returns a copy with strong references, so a caller can loop over it even if a step removes
    // itself from the table meanwhile.
    std::vector<engine::Strong<Node>> steps;
    std::ranges::copy_if(Children(), std::back_inserter(steps), [](const Node* child) { return child->Tag() == StateProcessObj::kTag; });
    return steps;
}

void BaseMJ::TakeSeats() {
    gp->seatDrawPending = false;
    m_banners.HideSeatDraw();
    PlayerInfoUpdate();
    m_roles.PlayerSeatUpdate();
}

void BaseMJ::TakeWallTile(bool fromTail) {
    // The two ends differ in order: calculateTailGet runs before iTailGet is read, while iHeadGet
    // moves on only after its tile is taken, and so names the next tile at the head. The head
    // index wraps round: if TotalMJ is 144, then after 143 comes (143 + 1) % 144 = 0. The count in
    // cntGet falls by one for either end.
    if (fromTail) calculateTailGet();
    PlayFreeTakeMJ(*this, fromTail ? gp->iTailGet : gp->iHeadGet);
    if (!fromTail) gp->iHeadGet = (gp->iHeadGet + 1) % mt->TotalMJ;
    --gp->cntGet;
}

void BaseMJ::SendArrival() {
    SendData(Pv2::Command(Mj::ClientCode::Arrive));
    gp->playing = true;
}

void BaseMJ::SetWinData(const Tw16::MjServerPlayWin& win) {
    m_lastWin = win;
    // Must be up to date before RemoveGameObject and RoleHandler run, because both decide by it
    // what happens to the figures.
    m_isInCycle = !win.toFinalResult;
    WriteInfo("[%s] m_isInCycle %d", "set16WinData", int{m_isInCycle});
}

void BaseMJ::ChangeOnEnd() {
    getTouchModelMenu()->MenuClose(true);
    getTouchMj()->OpenTouch(false, false);
    getTouchMj()->setIsBloodyChangeThreeCard(false);
    // The exchange view may not exist, hence the check. The touch menu and the view from
    // getTouchMj() are used without one, so they must have been built before this is called.
    if (ChangeThreeCard* exchange = getChangeThreeCard()) {
        exchange->setTouchEnable(false);
        exchange->setDetermineOpen(false);
    }
}

void BaseMJ::RemoveGameObject() {
    PlayDataMgr::Instance()->setisChangeCardEnd(false);
    PlayDataMgr::Instance()->setGoldCardTai(0);
    m_waitHit.WaitHitEnd();
    ClearViews();
    if (!m_isInCycle) m_roles.TearDown();
}

// --- Leaving, and the next table

void BaseMJ::AskToLeave() {
    // For example, with a base of 100 the question names 5 * 100 = 500. In a friends' room no
    // amount is mentioned.
    constexpr std::uint64_t kBasesHeldBack = 5;
    const std::string question = IsFriendsRoom(CurrentRoom())
                                     ? "是否離開遊戲"
                                     : Velkor::Sprintf(
                                           "中途離開牌局扣留該局５底ｉ幣，並記錄敗績與斷線１場。輸贏的餘額會在牌局結算後歸還，"
                                           "玩家可至【信件】內查看。\n確定扣留 %dｉ幣？",
                                           kBasesHeldBack * gp->base);
    PvMobile::MsgBoxMgr::GetInstance()->AskToLeave(question, {this, &BaseMJ::GoBackLobby});
}

// What goes out is a GameQuit command with a default request, although the name speaks of
// continuing.
void BaseMJ::SendContinueGame() {
    WriteInfo("SendCommand SendGameQuit");
    SendData({Mj::ClientCode::GameQuit, Mj::MjGameQuitReq{}});
}

void BaseMJ::GoBackLobby() {
    SendContinueGame();
    // The table hears this event itself: its handler from OnEnter passes it on as
    // RoomEvent::kLeftPlay. After OnExit has dropped the subscriptions, that no longer happens.
    Events::Send(PlayEvent::kIsOkBackLobby);
    SwitchToLobbyMusic();
}

// Used for the cancel button of the wait-join layer, and by OnAssignTableQuit when the server
// confirms a cancellation.
void BaseMJ::OnLeavePlay() {
    GoBackLobby();
    m_waitJoin->Hide();
}

void BaseMJ::SendAllocateAssign() {
    PlayDataMgr& data = *PlayDataMgr::Instance();
    // With this flag set, no request is sent: OnFirstData later clears it and plays through the
    // answers to an assignment by itself.
    if (data.getIsLiveAssignOK()) return;
    // Stays false until OnFirstData sets it again for the new game.
    data.setIsGetFirstData(false);
    SendData({Mj::ClientCode::Assign, Mj::AssignRequest{.dei = gp->base,
                                                        .tai = gp->taiValue,
                                                        .rounds = static_cast<std::uint32_t>(gp->rounds),
                                                        .turnSeconds = static_cast<std::uint32_t>(gp->turnSeconds),
                                                        .changeCards = data.getUserChangeCard() != 0}});
}

}
