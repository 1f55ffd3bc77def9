#include "practice/games/mahjong/FriendsDealer.h"

#include <bit>

namespace practice::mahjong {

using namespace Mj;

constexpr std::uint64_t kAnswerTime = 45000;  // milliseconds; long, because the client may still be showing the last round's result

void FriendsDealer::OnSat(Chair& chair) {
    m_newcomers |= Only(chair);
    m_playsOn |= Only(chair);
    Tell(ServerCode::RoomKey, RoomKey{m_key}, Only(chair));
    TellNames();
    if (m_phase == Phase::Refilling) BeginWhenFull();
}

void FriendsDealer::OnStood(int index) {
    m_newcomers &= ~Only(index);
    m_playsOn &= ~Only(index);
    if (m_phase == Phase::Gathering || m_phase == Phase::Refilling) TellNames();
}

void FriendsDealer::OnLeft(Chair& chair) {
    MahjongDealer::OnLeft(chair);
    if (chair.accountId != m_owner) return;
    m_owner = 0;
    // During a game, the others are only informed at its end, because their clients would make them leave.
    if (!IsPlaying()) Close();
}

void FriendsDealer::OnCommand(Chair& chair, const Message& command) {
    if (command.type != ClientCode::Continue) return MahjongDealer::OnCommand(chair, command);
    if (m_phase != Phase::Deciding && m_phase != Phase::Refilling) return;
    const bool wantsTo = command.Read().ReadObject<PvMobile::tagRequest>().type != 0;
    const bool stays = wantsTo && Affords(*GetTerms().server, chair.Money());
    Tell(ServerCode::StayResponse, StayResponse{IdOf(chair), stays});
    if (wantsTo && !stays) chair.seat->Expel(Pv2::LeaveGameReason::MoneyBelowMinimum);
    if (!stays) return Leave(*chair.seat);
    m_playsOn |= Only(chair);
    if (m_phase == Phase::Refilling) return Admit(Only(chair));
    if (chair.accountId == m_owner) PlayAgain();
}

void FriendsDealer::Announce() {
    m_phase = Phase::Playing;
    m_newcomers = 0;
    Send(Message(ServerCode::ManualGameStart));
}

void FriendsDealer::OnGameOver() {
    m_phase = Phase::Deciding;
    m_playsOn = 0;
    End();
    if (!m_owner) return Close();
    for (const Chair& chair : m_chairs) {
        if (!chair.IsPlayedByBot()) continue;
        const bool stays = Affords(*GetTerms().server, chair.Money());
        if (stays) m_playsOn |= Only(chair);
        Tell(ServerCode::StayResponse, StayResponse{IdOf(chair), stays});
    }
}

// The owner wants another game, and the clients may still be asking the other players whether they do, too. Those who don't answer in time
// lose their chair, so that nobody waits for them any longer.
void FriendsDealer::PlayAgain() {
    m_phase = Phase::Refilling;
    for (Chair& chair : m_chairs) {
        if (chair.IsPlayedByBot() && !(m_playsOn & Only(chair))) Stand(chair);
    }
    After(kAnswerTime, [this] {
        for (Chair& chair : m_chairs) {
            if (!chair.IsTaken() || m_playsOn & Only(chair)) continue;
            chair.seat->Expel(Pv2::LeaveGameReason::GameTimeout);
            Stand(chair);
        }
    });
    Admit(m_playsOn);
}

/// Tells these players, who want to play the next game, that the owner plays on.
void FriendsDealer::Admit(Chairs chairs) {
    Tell(ServerCode::OwnerDecision, PvMobile::tagRequest{1}, chairs);
    TellNames();
    BeginWhenFull();
}

void FriendsDealer::BeginWhenFull() {
    if (std::popcount(m_playsOn) < kSeats) return;
    m_agenda.Clear();
    Begin();
}

void FriendsDealer::Close() {
    Tell(ServerCode::OwnerDecision, PvMobile::tagRequest{0});
    Dismiss();
}

void FriendsDealer::TellNames() {
    FriendSeats seats;
    for (const Chair& chair : m_chairs) {
        if (!(m_playsOn & Only(chair))) continue;
        const auto at = chair.accountId == m_owner ? 0 : std::ssize(seats.names);
        seats.names.insert(seats.names.begin() + at, chair.player->account.nickname);
        seats.accountIds.insert(seats.accountIds.begin() + at, chair.accountId);
    }
    Tell(ServerCode::FriendNames, FriendNames{seats.names}, m_phase == Phase::Deciding ? m_newcomers : m_playsOn);
    Tell(ServerCode::FriendsSeated, seats, m_newcomers);
}

}
