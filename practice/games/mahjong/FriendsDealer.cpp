#include "practice/games/mahjong/FriendsDealer.h"

namespace practice::mahjong {

using namespace Mj;

void FriendsDealer::OnSat(Chair& chair) {
    m_newcomers |= Only(chair);
    Tell(ServerCode::RoomKey, RoomKey{m_key}, Only(chair));
    TellNames();
    if (m_phase == Phase::Refilling && NumTaken() == kSeats) Begin();
}

void FriendsDealer::OnStood(int) {
    if (m_phase == Phase::Gathering || m_phase == Phase::Refilling) TellNames();
}

void FriendsDealer::OnLeft(Chair& chair) {
    MahjongDealer::OnLeft(chair);
    if (chair.player != m_owner) return;
    m_owner = nullptr;
    // In a game the others hear of it at the end: they would leave at once, and have their bases held back.
    if (!IsPlaying()) Close();
}

void FriendsDealer::OnCommand(Chair& chair, const Message& command) {
    if (command.type != ClientCode::Continue) return MahjongDealer::OnCommand(chair, command);
    if (m_phase != Phase::Deciding && m_phase != Phase::Refilling) return;
    const bool stays = command.Read().ReadObject<PvMobile::tagRequest>().type != 0 && Affords(*GetTerms().server, chair.Money());
    Tell(ServerCode::StayResponse, StayResponse{IdOf(chair), stays});
    if (!stays) return Leave(*chair.seat);
    if (chair.player == m_owner && m_phase == Phase::Deciding) PlayAgain();
}

void FriendsDealer::Announce() {
    // Who has only said that he plays on needs no reset of his table.
    if (std::exchange(m_phase, Phase::Playing) != Phase::Deciding) Send(Message(ServerCode::ManualGameStart));
    m_newcomers = 0;
}

void FriendsDealer::OnGameOver() {
    m_phase = Phase::Deciding;
    End();
    if (!m_owner) return Close();
    for (const Chair& chair : m_chairs) {
        if (chair.IsPlayedByBot()) Tell(ServerCode::StayResponse, StayResponse{IdOf(chair), Affords(*GetTerms().server, chair.Money())});
    }
}

void FriendsDealer::PlayAgain() {
    for (Chair& chair : m_chairs) {
        if (!chair.IsTaken() || Affords(*GetTerms().server, chair.Money())) continue;
        if (chair.seat) chair.seat->Expel(Pv2::LeaveGameReason::MoneyBelowMinimum);
        Stand(chair);
    }
    Tell(ServerCode::OwnerDecision, PvMobile::tagRequest{1});
    if (NumTaken() == kSeats) return Begin();
    m_phase = Phase::Refilling;
    TellNames();
}

void FriendsDealer::Close() {
    Tell(ServerCode::OwnerDecision, PvMobile::tagRequest{0});
    // The lobby's page doesn't read that.
    for (const Chair& chair : m_chairs) {
        if (chair.seat && (m_newcomers & Only(chair))) chair.seat->Expel(Pv2::LeaveGameReason::GameServerDisconnected);
    }
    Dismiss();
}

void FriendsDealer::TellNames() {
    FriendNames names;
    for (const Chair& chair : m_chairs) {
        if (!chair.IsTaken()) continue;
        names.names.insert(chair.player == m_owner ? names.names.begin() : names.names.end(), chair.player->account.nickname);
    }
    Tell(ServerCode::FriendNames, names, m_phase == Phase::Deciding ? m_newcomers : kAllChairs);
    Tell(ServerCode::FriendsSeated, names, m_newcomers);
}

}
