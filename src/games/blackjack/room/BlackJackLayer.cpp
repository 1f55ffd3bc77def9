#include "games/blackjack/room/BlackJackLayer.h"

#include "games/blackjack/room/Events.h"
#include "games/blackjack/stage/PlayStage.h"
#include "games/table/wire/Decode.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace BlackJack {

using namespace PvMobile;

namespace {

constexpr Table::StagedLayerRow kRow{
    .list = {.name = "BlackJackLayer",
             .type = LOBBY_LAYER_BLACK_JACK,
             .logo = "IMG_GAME_COMMON_LOGO_BLACK_JACK.png",
             .icon = "IMG_GAME_COMMON_SELECT_ICON_BLACK_JACK.png",
             .scorePicture = "IMG_GAME_COMMON_SCORE_CASINO.png",
             .clickSound = "Lua/StarAgentResource/sound_06.mp3"},
    .leftPlay = RoomEvent::kLeftPlay,
    .hideLayer = RoomEvent::kLeftGame,
    .stageDepth = 4,
};

// Milliseconds
constexpr std::uint64_t kJoinFullTime = 1000;
constexpr std::uint32_t kLongestRound = 45000;  // a player who arrives during a round may get a seat only after it

}

// clang-format off
const Table::StateRow<BlackJackLayer> BlackJackLayer::kStates[] = {
    {"BJ_INIT", &BlackJackLayer::OnBackInList},
    {"BJ_WAIT_CHOOSE"},
    {"BJ_WAIT_JOIN_FULL", nullptr, &BlackJackLayer::AwaitTable},
    {"BJ_START_PLAY", &BlackJackLayer::StartPlay},
    {"BJ_REFUSED"},
};
// clang-format on

BlackJackLayer* BlackJackLayer::create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr) {
    return MakePage<BlackJackLayer>(std::move(userClient), std::move(commandMgr));
}

BlackJackLayer::BlackJackLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr)
    : StagedRoomLayer(kRow, std::move(userClient), commandMgr), m_commandMgr(commandMgr) {}

void BlackJackLayer::InitGameData() {
    StagedRoomLayer::InitGameData();
    std::vector<std::uint16_t> bets;
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    for (const BasicThemeData& room : catalogue.GetOptionalThemeData()) bets.push_back(static_cast<std::uint16_t>(room.betMin));
    catalogue.SetScoreTable(std::move(bets), Pv2::PlatformGame::Blackjack);
}

std::string BlackJackLayer::GetOptionText(const BasicThemeData& automaticRoom) const {
    return Velkor::Sprintf("大小注 : %d / %d", automaticRoom.betMin, automaticRoom.betMax);
}

Table::PlayStageBase* BlackJackLayer::MakePlayStage() { return PlayStage::Create(m_commandMgr); }

bool BlackJackLayer::HandleCommand(const Pv2::Command& command) {
    if (command.Type() != BJ_G2U_ALLOCATED_ACK) return true;
    Velkor::Trace::WriteInfo("BJ_G2U_ALLOCATED_ACK");
    return Table::HandTo(*this, &BlackJackLayer::RecvAllcated, command);
}

void BlackJackLayer::RecvAllcated(const AllocatedResult& answer) {
    if (answer.result == AllocatedResult::kPending) return m_patience.Renew(kLongestRound);
    if (answer.result > AllocatedResult::kLast) return;
    if (answer.result == AllocatedResult::kSeated) {
        m_state = BJState::BJ_WAIT_JOIN_FULL;
        return;
    }
    m_state = BJState::BJ_REFUSED;
    if (answer.result == AllocatedResult::kTooPoor)
        TellInList(kTooPoorText, {this, &BlackJackLayer::OpenDeposit});
    else
        TellInList(answer.result == AllocatedResult::kContestOver ? kContestOverText : kBusyText);
    GiveUp();
}

// If the player leaves before the room has given or refused them a seat, the page closes. Otherwise, `HideLayer` does nothing, and the room
// list stays open.
void BlackJackLayer::OnLeft(int reason) {
    StagedRoomLayer::OnLeft(reason);
    if (IsAtRest()) HideLayer(nullptr);
}

void BlackJackLayer::AwaitTable() {
    if (m_state.Elapsed() >= kJoinFullTime) m_state = BJState::BJ_START_PLAY;
}

void BlackJackLayer::StartPlay() {
    SwitchPlayStage(true);
    static_cast<PlayStage&>(*m_playStage).Open();
    m_commandMgr->RequestPlayerData();
    m_commandMgr->RequestEnter();
    LoadingView::Instance()->UnLoading();
}

}
