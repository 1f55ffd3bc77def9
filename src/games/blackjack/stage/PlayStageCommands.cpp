/*
 * Applies the game server's commands to the table. `OnCommand` looks up each command's type in
 * `kCommands`, which calls the matching `Recv` handler with the decoded data. A handler updates
 * the shared views: seats and money, cards, chips, tips with the arrow and countdown, and the
 * menu; some also move the stage to its next state or store data in `m_round`. Handlers for turns
 * and action replies end up in `RecvActionDemand`, which offers the local player the next actions.
 * The arrow in `m_tips` also serves as the record of which hand is being played.
 */
#include "app/gateway/UserApplication.h"
#include "games/blackjack/room/CommandMgr.h"
#include "games/blackjack/room/Events.h"
#include "games/blackjack/rules/BlackJackFunc.h"
#include "games/blackjack/stage/PlayStage.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "games/blackjack/views/ResultActor.h"
#include "games/blackjack/views/TokenManager.h"
#include "games/table/views/Sounds.h"
#include "ui/layers/Boxes.h"

namespace BlackJack {

namespace Trace = Velkor::Trace;

namespace {

// Seconds that the countdown runs for a seat that has at least one allowed action.
constexpr float kActionSeconds = 4.9f;

// Both parts are needed: handlers use the seat to address cards, bets and chips, so a reply
// without a player's seat is dropped even if it is marked as accepted.
bool IsAccepted(const ActionAckData& ack) { return ack.isAccepted && IsPlayerSeat(ack.seat); }

}

// clang-format off
const Pv2::CommandTable<PlayStage> PlayStage::kCommands = {
    {BJ_G2U_THEME_PLAYER_DATA_NOTIFY, &PlayStage::RecvThemePlayerInfo,     "BJ_G2U_THEME_PLAYER_DATA_NOTIFY"},
    {BJ_G2U_LEAVE_RESULT_ACK,         &PlayStage::RecvLeaveResult,         "BJ_G2U_LEAVE_RESULT_ACK"},
    {BJ_G2U_TABLE_INFO_NOTIFY,        &PlayStage::RecvRoomInfo,            "BJ_G2U_TABLE_INFO_NOTIFY"},
    {BJ_G2U_PLAYER_CHANGE_NOTIFY,     &PlayStage::RecvPlayerInfo,          "BJ_G2U_PLAYER_CHANGE_NOTIFY"},
    {BJ_G2U_STANDING_RESULT,          &PlayStage::RecvStandingResult,      "RecvStandingResult"},
    {BJ_G2U_ALL_SEAT_INFO_NOTIFY,     &PlayStage::RecvAllSeatInfo,         "BJ_G2U_ALL_SEAT_INFO_NOTIFY"},
    {BJ_G2U_ROUND_START_NOTIFY,       &PlayStage::RecvStart,               "BJ_G2U_ROUND_START_NOTIFY"},
    {BJ_G2U_BETTING_START_NOTIFY,     &PlayStage::RecvBettingStart,        "BJ_G2U_BETTING_START_NOTIFY"},
    {BJ_G2U_BET_ACK,                  &PlayStage::RecvBetResult,           "BJ_G2U_BET_ACK"},
    {BJ_G2U_DEAL_CARD_NOTIFY,         &PlayStage::RecvDealCard,            "BJ_G2U_DEAL_CARD_NOTIFY"},
    {BJ_G2U_INSURANCE_DEMAND,         &PlayStage::RecvInsuranceDemand},
    {BJ_G2U_INSURANCE_NOTIFY,         &PlayStage::RecvInsuranceData,       "BJ_G2U_INSURANCE_NOTIFY"},
    {BJ_G2U_INSURED_DEALER_CARD,      &PlayStage::RecvInsuranceResultData, "BJ_G2U_INSURED_DEALER_CARD"},
    {BJ_G2U_ACTION_DEMAND,            &PlayStage::RecvTurn,                "BJ_G2U_ACTION_DEMAND"},
    {BJ_G2U_ACTION_DOUBLE_ACK,        &PlayStage::RecvActionDouble},
    {BJ_G2U_ACTION_SPLIT_ACK,         &PlayStage::RecvActionSplitted},
    {BJ_G2U_ACTION_HIT_ACK,           &PlayStage::RecvActionHit},
    {BJ_G2U_ACTION_SURRENDER_ACK,     &PlayStage::RecvActionSurrender},
    {BJ_G2U_ACTION_STAND_ACK,         &PlayStage::RecvActionStand},
    {BJ_G2U_DEALER_ACTION_NOTIFY,     &PlayStage::RecvDealerRound,         "BJ_G2U_DEALER_ACTION_NOTIFY"},
    {BJ_G2U_ROUND_RESULT_NOTIFY,      &PlayStage::RecvRoundResultData,     "BJ_G2U_ROUND_RESULT_NOTIFY"},
    {BJ_G2U_GAME_RESULT_NOTIFY,       "BJ_G2U_GAME_RESULT_NOTIFY"},
};
// clang-format on

void PlayStage::OnCommand(const Pv2::Command& command) {
    // Commands that arrive while there is no card view are dropped, because the handlers use
    // `m_cards` without checking it.
    if (m_cards) kCommands.TryDispatch(*this, command.Type(), command.Content());
}

// --- Who sits where

void PlayStage::RecvThemePlayerInfo(const ThemePlayerInfo& info) {
    m_commandMgr->RecvThemePlayerInfo(info);
    // The bet list is read back from the command manager, so the manager has to receive the info
    // first.
    m_menu->SetBetNumber(m_commandMgr->GetBetList());
    m_tips->SetThemeInfo(info.grade);
}

void PlayStage::RecvLeaveResult(const LeaveResult& result) {
    constexpr std::uint8_t kSilent[] = {0, 3, 4};  // ignored: the player stays at the table
    switch (result.type) {
        case LeaveResult::kTooPoor:
            return LoseSeat(LeaveKind::Deposit, kTooPoorText);
        case LeaveResult::kContestOver:
            return LoseSeat(LeaveKind::Message, kContestOverText);
        case LeaveResult::kThreePasses:
            return LoseSeat(LeaveKind::ReAllocate, "您三次均未押注，是否繼續進行遊戲？");
        case LeaveResult::kServerCloses:
            return LoseSeat(LeaveKind::Message, "伺服器關閉，請稍候再試。");
        default:
            // Other codes below `kServerCloses` cost the player the seat with the busy text,
            // unless they are in `kSilent`. Code 3, for example, does nothing, and neither does a
            // code above `kServerCloses`.
            if (result.type < LeaveResult::kServerCloses && std::ranges::count(kSilent, result.type) == 0)
                LoseSeat(LeaveKind::Message, kBusyText);
    }
}

void PlayStage::RecvRoomInfo(const RoomInfo& info) {
    Trace::WriteInfo("RecvRoomInfo");
    m_commandMgr->RecvRoomInfo(info);
    m_seats->AddPlayerInfo(info.players);
    SetWatchEnabled(true);
    // Without a seat of their own, the local player is watching and is asked to choose a seat.
    const bool watches = info.ownSeat == kNoSeat;
    m_menu->EnableSitMenu(watches);
    if (watches) m_menu->ChangeState(PlayMenu::MENU_CHOOSE_SEAT);
}

void PlayStage::RecvPlayerInfo(const GamePlayerInfo& info) {
    m_commandMgr->RecvPlayerInfo(info);
    Trace::WriteInfo("==RecvPlayerInfo==");
    // The comparisons rely on the order of the states: up to `PS_PLAYING` the player has a seat,
    // from there up to `PS_WATCHING` the player has given it up. Higher states only refresh the
    // sit menu.
    if (info.state <= PS_PLAYING) {
        m_seats->AddPlayerInfo({info});
        m_seats->SetWaiting(info.seat, info.state == PS_WAITING);
        if (!IsPlaying()) SetWatchEnabled(true);  // the player can watch as soon as there is another player
    } else if (info.state <= PS_WATCHING) {
        // The seat is looked up among those already known, and is `kNoSeat` if the player had
        // none. It is cleared before the empty seats are counted below.
        if (const int seat = m_seats->GetOldSeat(info); seat != kNoSeat) ClearSeat(seat);
        if (CommandMgr::IsOwn(info)) m_menu->ResetAutoBet();
        CheckTableEmpty();
        // True when at most one seat is still taken.
        if (std::ssize(m_seats->GetEmptySeat()) >= kSeats - 1) m_menu->EnableWatchBtn(false);
    }
    m_menu->UpdateSitMenu();
}

// Removes what the views show for one seat, so that nothing of the former player stays behind.
// Used both when another player's state changes and when the local player stands up.
void PlayStage::ClearSeat(int seat) {
    m_seats->RemovePlayerInfo(seat);
    m_cards->RemoveCardBySeat(seat);
    m_tokens->ClearSeat(seat);
    m_results->HideResult(seat);
    m_tips->StopTip(seat);
}

void PlayStage::RecvStandingResult(const StandingResult& result) {
    m_commandMgr->RecvStandingResult(result);
    // The first two results are refusals: they only show a message and leave the menu and the
    // seats as they are.
    switch (result.type) {
        case StandingResult::kWrongState:
            return PvMobile::TellPlayer("狀態錯誤，無法觀戰。");
        case StandingResult::kTooFewPlayers:
            return PvMobile::TellPlayer("目前場上人數過少，無法觀戰。");
        case StandingResult::kStoodUp:
            ClearSeat(result.seat);
            m_menu->ChangeState(PlayMenu::MENU_CHOOSE_SEAT);
            m_menu->EnableSitMenu(true);
            return SetWatchEnabled(false);
        case StandingResult::kSatDown:
            m_menu->ChangeState(PlayMenu::MENU_WAIT_ROUND);
            m_menu->EnableSitMenu(false);
            SetWatchEnabled(true);
            return PlayOwnSound("BJ_Sit.mp3");
    }
}

// Rebuilds the table from a complete snapshot instead of step by step. The old cards go first,
// then the dealer's cards and both hands of each seat are put in place, and finally the arrow.
void PlayStage::RecvAllSeatInfo(const AllSeatInfo& info) {
    Trace::WriteInfo("RecvAllSeatInfo === 座位: %d 目前第幾墩: %d", info.turnSeat, info.turnHand);
    m_cards->Reset();
    m_cards->ShowCard(info.dealerCards, kDealerSeat, 0);
    for (int seat = 0; seat < kSeats; ++seat) {
        const auto& [cards, bets] = info.seats[seat];
        for (const int hand : {1, 0}) {  // the second hand first: the first one's place depends on it
            m_cards->ShowCard(cards[hand], seat, hand);
            m_seats->SetSeatBetCount(seat, bets[hand], hand);
            m_tokens->ShowToken(seat, bets[hand], hand == 0 ? TokenManager::MAKE_BET : TokenManager::MAKE_SPLIT_BET);
        }
        // The snapshot has no flag for a split, so cards or a bet in the second hand are taken as
        // proof of one.
        if (!cards[1].empty() || bets[1] > 0) m_seats->SetSplit(seat);
        // A seat without a bet on its first hand isn't in this round.
        m_seats->SetWaiting(seat, bets[0] == 0);
        Trace::WriteInfo("RecvAllSeatInfo === 座位: %d 押注１: %d　押注２: %d", seat, bets[0], bets[1]);
    }
    // `turnHand` counts from 1, so 2 selects the second hand.
    m_tips->SetPlayArrow(info.turnSeat, info.turnHand == 2, m_cards->IsSplited(info.turnSeat));
}

// --- Bets and insurance

void PlayStage::RecvStart(bool) {
    m_tips->ShowStartTip();
    PlayOwnSound("BJ_GameStart.mp3");
    // Clears the marks of the last round. `RecvBetResult` sets them again for seats that pass.
    for (int seat = 0; seat < kSeats; ++seat) m_seats->SetWaiting(seat, false);
    ChangeState(BJ_WAIT_BET);
}

void PlayStage::RecvBettingStart() {
    m_round.hasBettingStarted = true;
    // The player may have received coins elsewhere. A lower amount is ignored, because it may be outdated.
    if (m_commandMgr->IsOnTable()) m_seats->RaiseMoney(OwnSeat(), PvMobile::UserApplication::sharedUserApplication()->GetMoney());
    CheckPlayerMoney();
    m_seats->StartBet();
}

void PlayStage::RecvBetResult(const BetResult& result) {
    if (m_seats->Of(result.seat).bets[0] > 0) return;  // ignore a repeated command, which would subtract the bet again
    // A bet of 0 means that the seat passes this round.
    const bool isOwn = result.seat == OwnSeat(), passes = result.bet == 0;
    m_seats->SetSeatBetCount(result.seat, result.bet, 0);
    m_seats->SetWaiting(result.seat, passes);
    if (!passes && !(isOwn && m_menu->GetMyBet() != 0)) {  // not for the chips that the local player has chosen: they are on the table
        PlayChip();
        m_tokens->MoveToken(result.seat, result.bet, TokenManager::MAKE_BET);
    }
    if (!isOwn) return;
    // Has to stay below the check of `GetMyBet`, which needs the bet as it was before the menu
    // handles the result.
    m_menu->OnBetResult();
    if (passes) {
        m_tips->SetPassNumber();
        Table::PlayCommonSound("SoundPass.mp3");
    } else {
        m_menu->SetPreBet(result.bet);
    }
    // A player who passes can only wait for the next round and may watch meanwhile; one who has
    // bet waits for a turn and may not.
    m_menu->ChangeState(passes ? PlayMenu::MENU_WAIT_ROUND : PlayMenu::MENU_WAIT_ACTION);
    SetWatchEnabled(passes);
    m_tips->StopCountDown();
}

void PlayStage::RecvDealCard(const BeginningDealingData& deal) {
    // Stored before the state changes, so that the new state finds the deal in `m_round`.
    m_round.deal = deal;
    ChangeState(BJ_DEAL_CARD);
}

void PlayStage::RecvInsuranceDemand(bool isOffered) {
    Trace::WriteInfo("BJ_G2U_INSURANCE_DEMAND Type: %d", isOffered);
    m_round.isInsuranceOffered = isOffered;
    // If insurance isn't on offer, the refusal is sent at once, without asking the player.
    if (!isOffered) m_commandMgr->RequestInsurance(false);
}

void PlayStage::RecvInsuranceData(const BuyInsuranceData& data) {
    if (!data.isBought) return;
    // Comes first, because the next line reads the amount of the insurance from the seat.
    m_seats->SetInsurence(data.seat);
    m_tokens->MoveToken(data.seat, m_seats->GetInsurenceCount(data.seat), TokenManager::MAKE_INSURANCE);
    PlayChip();
}

// --- Turns

void PlayStage::RecvTurn(const ActionAckData& demand) {
    RecvActionDemand(demand);
    m_tips->SetPlayArrow(demand.seat, 0, false);
}

// Handles a new turn as well as the follow-up of an action, since each reply carries the actions
// allowed next. The menu opens only for the local player's seat, but the countdown is shown for
// whichever seat is named.
void PlayStage::RecvActionDemand(const ActionAckData& demand) {
    // The check keeps the action state from being entered again with each command of the same
    // phase.
    if (m_state != BJ_ACTION) ChangeState(BJ_ACTION);
    engine::Slot onTimeUp;
    if (m_commandMgr->IsOnTable() && demand.seat == OwnSeat()) {
        m_menu->UpdateActionMenu(demand);
        m_menu->ChangeState(PlayMenu::MENU_ACTION);
        if (demand.allowed != 0) Table::PlayCommonSound("SoundRemind.mp3");
        // When time runs out, the local player stands. For other seats the slot stays empty, so
        // their countdown triggers nothing here.
        onTimeUp = {this, [this] { m_menu->Act(PA_STAND); }};
    }
    // No allowed action means that there is nothing to wait for.
    demand.allowed != 0 ? m_tips->ShowCountDown(demand.seat, kActionSeconds, onTimeUp) : m_tips->StopCountDown();
}

void PlayStage::RecvActionHit(const ActionHitData& data) {
    // The server counts hands from 1, the views from 0: `handNo` 2 becomes hand 1.
    const int seat = data.ack.seat, hand = data.handNo - 1;
    Log("==RecvActionHit Seat: %d CurrentHand: %d over: %d nextHand: %d", seat, data.handNo, data.isOver, data.hasNextHand);
    // Runs before the check below, so a refused hit still updates the menu and the countdown.
    RecvActionDemand(data.ack);
    if (!IsAccepted(data.ack)) return;
    m_cards->DealCard(data.card, seat, hand, data.isOver);
    if (!data.isOver) return;
    Trace::WriteInfo("**HitOver** Seat: %d Hand: %d ", seat, hand);
    MoveArrowOn(seat, data.hasNextHand);
}

void PlayStage::RecvActionStand(const ActionStandData& data) {
    if (!IsAccepted(data.ack)) return;
    RecvActionDemand(data.ack);
    // The reply's hand isn't given here, so it is taken from the arrow. This must happen before
    // `MoveArrowOn`, or the wrong hand would be marked as over.
    FinishHandUnderArrow();
    MoveArrowOn(data.ack.seat, data.hasNextHand);
}

void PlayStage::RecvActionDouble(const ActionDoubleData& data) {
    if (!IsAccepted(data.ack)) return;
    const int seat = data.ack.seat, hand = data.handNo - 1;
    // The hand is passed as over, because a doubled hand gets exactly one more card.
    m_cards->DealCard(data.card, seat, hand, true);
    m_seats->DoubleBet(seat, hand);
    // The bet is already doubled here, so half of it is what has to be added: after going from 100
    // to 200, chips for 100 are put down.
    m_tokens->MakeBet(seat, hand, m_seats->GetSeatBetCount(seat, hand) / 2);
    if (seat == OwnSeat()) PlayChip();
    MoveArrowOn(seat, data.hasNextHand);
    RecvActionDemand(data.ack);
}

void PlayStage::RecvActionSplitted(const ActionSplittedData& data) {
    if (!IsAccepted(data.ack)) return;
    const int seat = data.ack.seat;
    m_cards->SplitCard(data.newCards, seat);
    m_seats->ShowSplit(seat);
    // The second hand's stake equals the first one's, so the amount is read from hand 0.
    m_tokens->MoveToken(seat, m_seats->GetSeatBetCount(seat, 0), TokenManager::MAKE_SPLIT_BET);
    RecvActionDemand(data.ack);
    // A blackjack in the first hand needs no action, so the arrow then starts at the second hand.
    const bool isFirstOver = BlackJackFunc::IsBlackJack(m_cards->GetCardData(seat, 0));
    m_tips->SetPlayArrow(seat, isFirstOver, true);
}

void PlayStage::RecvActionSurrender(const ActionAckData& ack) {
    Log("==RecvActionSurrender==");
    if (!IsAccepted(ack)) return;
    // Half of all that is at stake is lost and the other half goes back. With bets of 100 and 0,
    // `half` is 50: 50 are booked as lost and 50 are returned.
    const Money half = (m_seats->GetSeatBetCount(ack.seat, 0) + m_seats->GetSeatBetCount(ack.seat, 1)) / 2;
    m_seats->LoseMoney(ack.seat, half);
    m_seats->AddMoney(ack.seat, half);
    m_tokens->ReturnBet(ack.seat, 0);
    m_tokens->DealerWin(ack.seat, half);
    // Must precede `SetPlayArrow`, which moves the arrow away from the surrendered hand.
    FinishHandUnderArrow();
    m_tips->SetPlayArrow(m_seats->GetNextActiveSeat(ack.seat), m_cards->IsSplited(ack.seat), false);
    RecvActionDemand(ack);
}

void PlayStage::FinishHandUnderArrow() {
    const int seat = m_tips->getArrowSeat(), hand = m_tips->getArrowHand();
    // The arrow may not point at a player, for example when it is at the dealer; then there is no
    // hand to finish.
    if (!IsPlayerSeat(seat)) return;
    CardNum num = m_cards->GetCardNum(seat, hand);
    num.isOver = true;
    m_seats->SetCardNum(hand, seat, num);
}

// Goes to the second hand of the same seat if there is one to play, otherwise to the first hand of
// the next active seat.
void PlayStage::MoveArrowOn(int seat, bool hasNextHand) {
    m_tips->SetPlayArrow(hasNextHand ? seat : m_seats->GetNextActiveSeat(seat), hasNextHand, m_cards->IsSplited(seat));
}

}
