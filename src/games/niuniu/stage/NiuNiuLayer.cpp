/*
 * Builds the game's screen and steps the rounds through a state machine. Entering `NIU_NIU_INIT`
 * opens the panel where the player picks a seat. From there, server commands, events from the
 * views and the functions run by `StepGame` all move `m_state`. A usual round goes from
 * `NIU_NIU_READY` through the ready count, the room info and an opening delay to the bets, then to
 * the result and the question whether to continue. `Own` and `IsAlready` read `m_roomInfo`, which
 * `Reset` keeps, so the last room stays known between rounds.
 */
#include "games/niuniu/stage/NiuNiuLayer.h"

#include "app/SoundController.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "games/niuniu/room/Events.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/CardActor.h"
#include "games/niuniu/views/ChoosePanel.h"
#include "games/niuniu/views/ContinuePanel.h"
#include "games/niuniu/views/GameInfo.h"
#include "games/niuniu/views/HelpView.h"
#include "games/niuniu/views/Places.h"
#include "games/niuniu/views/PlayMenu.h"
#include "games/table/arcade/CornerButtons.h"
#include "games/table/stage/States.h"
#include "lobby/avatar/emoticon/EmoticonPanel.h"
#include "lobby/missions/ActivityPanel.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/ranking/RankingPanel.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace NiuNiu {
namespace {

using namespace PvMobile;
using engine::Events;

const Table::ArcadeLayerRow kRow{
    .name = "NiuNiuLayer",
    .type = LOBBY_LAYER_NIU_NIU,
    .package = "NiuNiuResource.zip",
    .leavesForMain = true,
    .broadcastPlace = ui::kTop,
    .broadcastAnchor = ui::kTop,
    .broadcastZ = kPanelsZ,
};

constexpr std::uint64_t kOpeningTime = 1500;  // from the room info to the bets

// clang-format off
const ui::Rows kTable{GameFile(""), {
    {"table",    ui::Mirrored, "NiuNiuTable.png",       "",      ui::kCentre,    {.box = {1136, 720}}},
    {"gameMark", ui::Picture,  "GameInfo/GameMark.png", "table", {0.5f, 0.575f}},
}};
// This row has a table of its own because its picture lies in the shared folder, and one folder
// applies to all the rows of a table. It is also built later than `kTable`, once the help book
// exists.
const ui::Rows kHelpButton{kSharedFolder, {
    {"help", ui::MenuItem, "HelpView/HelpView_Btn_{Normal,Push}.png", "", {0.95f, 0.9375f}, {.z = kHelpButtonZ}},
}};
// clang-format on

}

NiuNiuLayer* NiuNiuLayer::create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr) {
    return MakePage<NiuNiuLayer>(std::move(userClient), std::move(commandMgr));
}

// The initializers use `commandMgr` twice, for the base class and for `m_commandMgr`, so it is
// copied. Only `userClient` can be moved.
NiuNiuLayer::NiuNiuLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr)
    : ArcadeLayer(kRow, std::move(userClient), commandMgr), m_commandMgr(commandMgr) {}

NiuNiuLayer::~NiuNiuLayer() { Velkor::Trace::WriteInfo(" ======= NiuNiuLayer::~NiuNiuLayer() ======= "); }

// --- The screen

void NiuNiuLayer::InitUI() {
    m_view.Build(*this, kTable);
    Table::AddBackButton(m_view, *this, {this, &NiuNiuLayer::OnClickHideLayer}, kBackButtonZ);
    InitHelpView();
    AddChild(m_playMenu = PlayMenu::Create(m_commandMgr, this));
    AddChild(m_gameInfo = GameInfo::Create(m_userClient, this));
    AddChild(m_cardActor = CardActor::Create(this));
    AddChild(m_choosePanel = ChoosePanel::Create(m_commandMgr), kQuestionZ);
    AddChild(m_continuePanel = ContinuePanel::Create(m_commandMgr), kQuestionZ);
    InitCommonUI();

    // Some listeners bind `m_gameInfo.Get()` or use `m_helpView`, so this list must come after the
    // views have been created. `kEndRound` goes straight to the command manager and leaves the
    // state alone: the state changes when the server's end of the round reaches `OnEndGameRound`.
    const std::pair<engine::Event<>, engine::Event<>::Listener> listeners[] = {
        {RoomEvent::kDealCard, {this, &NiuNiuLayer::OnClickDeal}},
        {RoomEvent::kContinue, {this, &NiuNiuLayer::OnClickContinue}},
        {RoomEvent::kCancel, {this, &NiuNiuLayer::OnClickCancel}},
        {RoomEvent::kShowResult, {this, &NiuNiuLayer::ShowResult}},
        {RoomEvent::kEndRound, {m_commandMgr.Get(), &CommandMgr::SendEndGameRoundOK}},
        {RoomEvent::kShowHelp, {this, [this] { m_helpView->OnClickShowHelp(nullptr); }}},
        {RoomEvent::kShowLimit, {m_gameInfo.Get(), &GameInfo::ShowLimiting}},
    };
    for (const auto& [event, listener] : listeners) m_subscriptions.push_back(Events::Listen(event, listener));
}

// The book must exist before the button gets its handler, because the handler binds the pointer
// that `m_helpView` holds at that moment.
void NiuNiuLayer::InitHelpView() {
    AddChild(m_helpView = HelpView::Create(), kHelpZ);
    m_view.Build(*this, kHelpButton);
    m_view.OnClick("help", {m_helpView.Get(), &Table::HelpBook::OnClickShowHelp});
}

void NiuNiuLayer::InitCommonUI() {
    UserApplication& gate = *UserApplication::sharedUserApplication();
    SetContainer(this, kIconsZ);
    SetPanelZOrder(kPanelsZ);

    m_ranking = RankingPanel::Create(UserPreferences::Instance()->RequireMultipleRankingModel(GameClient::BullBull), m_userClient);
    m_ranking->SetIconPosition(OnScreen(kRankingIconPlace));
    m_ranking->SetThemeScore(static_cast<int>(m_commandMgr->GetSetting().minBet));
    AddPanel(m_ranking, 0);

    // This panel isn't added with `AddPanel` like the others: its missions must cover the back and help buttons, which are in front of the
    // other icons.
    m_activity = ActivityPanel::create(ACTIVITY_TYPE_GAME, gate.GetThemeId(GameClient::BullBull));
    m_activity->SetIconPosition(OnScreen(kActivityIconPlace));
    AddChild(m_activity, kActivityZ);

    m_emoticons = EmoticonPanel::create(m_userClient.get(), gate.GetGameClient(GameClient::BullBull).get(), kEmoticonIconPlace);
    std::vector<engine::Vec2> stickerPlaces;
    // The places follow the order of `kSeatPlaces`, which is by screen seat. `OnRoomInfo` sorts
    // the account ids by `RelativeSeat` in the same way, so a sticker appears at the avatar of its
    // sender. Change both together.
    for (const SeatPlaces& places : kSeatPlaces) stickerPlaces.push_back(places.avatar);
    m_emoticons->SetAnimatePosition(stickerPlaces);
    m_emoticons->SetVisible(false);
    AddPanel(m_emoticons, kStickersZ);
    // The node with the animations is added to the layer itself, apart from the panel, which stays
    // hidden until the betting begins.
    AddChild(m_emoticons->m_animateNode, kStickersZ);
}

void NiuNiuLayer::ShowCommonUI(bool show) {
    m_emoticons->SetVisible(show);
    m_activity->setIsShowIcon(show);
    m_ranking->SetIsShowRankingIcon(show);
    // Showing the icons also refreshes the ranking, and hiding them also clears the stickers, so
    // none is left over for the next round.
    show ? m_ranking->UpdateRankingData() : m_emoticons->ClearAndHide();
}

// Clears what a round has left in the views and restarts the ready count. It changes neither
// `m_state` nor `m_roomInfo` nor the choose panel, so callers set the next state themselves.
// `IsAlready` depends on the old player list being kept.
void NiuNiuLayer::Reset() {
    m_alreadyCount = 0;
    m_playMenu->Reset();
    m_cardActor->Reset();
    m_gameInfo->Reset();
    m_continuePanel->HideContinue();
    ShowCommonUI(false);
}

void NiuNiuLayer::OnRoomLeft() {
    m_commandMgr->Reset();
    // The command manager is reset in any case, but the views are created by `InitUI`, so without
    // a screen there is nothing more to reset.
    if (!HasScreen()) return;
    Reset();
    SoundController::Instance()->StopAllSound();
}

void NiuNiuLayer::Destroy() {
    // The listeners point to this layer and its views, so they go first. Otherwise an event sent
    // during the teardown could still reach them.
    m_subscriptions.clear();
    ArcadeLayer::Destroy();
}

// --- States

void NiuNiuLayer::StepGame() {
    using L = NiuNiuLayer;
    // clang-format off
    static constexpr Table::StateRow<L> kStates[] = {
        {"NIU_NIU_NULL",           &L::EnterNull},
        {"NIU_NIU_INIT",           &L::EnterInit},
        {"NIU_NIU_WAIT_ALLOCATED"},
        {"NIU_NIU_WAIT_START"},
        {"NIU_NIU_READY",          &L::EnterReady},
        {"NIU_NIU_WAIT_ALREADY",   nullptr, &L::StepWaitAlready},
        {"NIU_NIU_WAIT_ROOM_INFO"},
        {"NIU_NIU_WAIT_BET",       nullptr, &L::StepWaitBet},
        {"NIU_NIU_BETTING",        &L::EnterBetting},
        {"NIU_NIU_WAIT_RESULT"},
        {"NIU_NIU_GAME_RESULT"},
        {"NIU_NIU_WAIT_CONTINUE",  &L::CheckProperty},
        {"NIU_NIU_CONTINUED"},
        {"NIU_NIU_WAIT_MIDWAY",    &L::EnterWaitMidway},
        {"NIU_NIU_MIDWAY_JOINED"},
        {},
    };
    // The rows are matched to `NiuNiuState` by position: 16 rows for the values 0 to 15. This
    // check notices a missing or extra row, but not two swapped ones, so a new state needs its row
    // at the same place as in the enum. The empty last row belongs to `NIU_NIU_ALLOCATE_FAILED`.
    static_assert(std::size(kStates) == NIU_NIU_ALLOCATE_FAILED + 1);
    // clang-format on
    Table::StepStates(*this, m_state, kStates);
}

// Runs each time the game returns to the choice of a seat, so cancelling or losing the seat only
// has to set `NIU_NIU_INIT` to reopen the panel.
void NiuNiuLayer::EnterInit() {
    m_playMenu->RefreshMoney(Money());
    m_choosePanel->ShowChoose();
    LoadingView::Instance()->UnLoading();
}

void NiuNiuLayer::StepWaitAlready() {
    if (IsAlready()) m_state = NIU_NIU_WAIT_ROOM_INFO;
}

// True if as many players are ready as took part in the last round. The players of this round aren't known yet.
bool NiuNiuLayer::IsAlready() const {
    // The added one stands for the local player. If four players took part last time, three
    // notices are enough, as 3 + 1 >= 4. If no player is marked `kInRound`, the condition holds at
    // once.
    return m_alreadyCount + 1 >= std::ranges::count(m_roomInfo.players, GamePlayerInfo::kInRound, &GamePlayerInfo::state);
}

void NiuNiuLayer::StepWaitBet() {
    // At exactly 1500 the state still waits. The banker places no bet, so the betting controls
    // open only for the others, but both go on to `NIU_NIU_BETTING`.
    if (m_state.Elapsed() <= kOpeningTime) return;
    if (!Own().isBanker) {
        m_gameInfo->Betting();
        m_playMenu->StartBetting();
    }
    m_state = NIU_NIU_BETTING;
}

void NiuNiuLayer::EnterBetting() {
    ShowCommonUI(true);
    // The banker has nothing to do here and passes on to `NIU_NIU_WAIT_RESULT` at once. The others
    // stay until `kDealCard` or the server's answer to their own bet.
    if (Own().isBanker) OnClickDeal();
}

GamePlayerInfo NiuNiuLayer::Own() const { return m_roomInfo.FindInfoByAccountId(m_userClient->GetAccountId()); }

void NiuNiuLayer::CheckProperty() {
    const bool isBanker = Own().isBanker;
    const std::int64_t needed = isBanker ? m_commandMgr->MoneyForBanker() : m_commandMgr->MoneyForPlayer();
    // Having exactly the needed sum is enough: with 5000 needed, 5000 passes and 4999 doesn't. A
    // banker who falls short is only offered a refill, while for a player the question also has a
    // handler that leaves the game.
    if (Money() >= needed) return;
    m_continuePanel->OnClickCancel();
    if (!isBanker) return AskToRefillOrLeave(needed);
    AskPlayer(Velkor::Sprintf("財產不足%dｉ幣\n無法繼續當莊。\n按「確認」立即補充吧！", needed), {this, &NiuNiuLayer::OnOpenDepositLayer});
}

void NiuNiuLayer::AskToRefillOrLeave(std::int64_t needed) {
    AskPlayer(Velkor::Sprintf("財產不足%dｉ幣，\n無法繼續遊戲。\n按「確認」立即補充吧！", needed), {this, &NiuNiuLayer::OnOpenDepositLayer},
              {this, &NiuNiuLayer::Leave});
}

// --- Events

void NiuNiuLayer::OnClickDeal() {
    m_gameInfo->Thinking();
    m_state = NIU_NIU_WAIT_RESULT;
}

void NiuNiuLayer::OnClickContinue() {
    m_playMenu->RefreshMoney(Money());
    Reset();
    // This must follow `Reset`, which also resets `m_gameInfo` and would wipe the matching notice.
    m_gameInfo->Matching();
    m_state = NIU_NIU_CONTINUED;
}

void NiuNiuLayer::OnClickCancel() {
    // The state decides which request fits: before a round or while joining midway, the allocation
    // is cancelled, and after a round, the player leaves the room by its index.
    switch (State()) {
        case NIU_NIU_WAIT_ALLOCATED:
        case NIU_NIU_WAIT_START:
        case NIU_NIU_WAIT_ALREADY:
        case NIU_NIU_WAIT_MIDWAY:
        case NIU_NIU_MIDWAY_JOINED:
            m_commandMgr->RequestCancelAllocate();
            break;
        case NIU_NIU_WAIT_CONTINUE:
        case NIU_NIU_CONTINUED:
            m_commandMgr->RequestLeft(m_roomInfo.index);
            break;
        default:
            const std::string text =
                Velkor::Sprintf(" m_state.Current() %d m_roomInfo.index %d", static_cast<int>(State()), static_cast<int>(m_roomInfo.index));
            Velkor::Trace::WriteInfo("%s", text);
            return TellPlayer(text, {this, &NiuNiuLayer::OnClickHideLayer});  // during a round, this handler asks before it leaves
    }
    // The server's answer isn't awaited. The player can choose a seat again immediately, and when
    // the answer arrives, `OnOutOfTable` finds `NIU_NIU_INIT` and does nothing.
    Reset();
    m_state = NIU_NIU_INIT;
}

void NiuNiuLayer::ShowResult() {
    m_gameInfo->ShowResult();
    ShowCommonUI(false);
}

}
