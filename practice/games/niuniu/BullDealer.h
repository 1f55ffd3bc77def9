#pragma once
#include "games/niuniu/wire/Records.h"
#include "practice/games/table/TableRoom.h"

namespace practice::niuniu {

/// Settings of a room, from its member "own" in practice/world.
struct Terms {
    NiuNiu::BaseSetting setting;  // the room list sends these to the client
    std::uint32_t betMultiple = 5;

    std::uint64_t MoneyFor(bool isBanker) const {
        return std::uint64_t{isBanker ? setting.bankerLimit : setting.minBet} + setting.commission;
    }
    void Fields(Velkor::FieldVisitor& v);
};

/// A table for five players, which plays round after round. For `Dealer`, each round is a game of its own. It begins when the players are
/// announced, and ends when the clients have shown the result. If a player leaves during this time, a bot takes their place. A player who
/// arrives in this time watches first, and gets a chair after the round. If none is free, a bot leaves.
class BullDealer : public Dealer {
public:
    BullDealer(TableRoom& room, const Terms& terms);

    std::uint32_t Index() const { return m_index; }
    bool Takes(bool asBanker) const;
    void Welcome(Seat& seat, bool asBanker);
    void Release(Seat& seat);

private:
    enum class Phase { Gathering, GettingReady, Betting, Showing, Asking };

    // What happens when players come and go, and before a round
    void GiveChair(Seat& seat);
    void OnSat(Chair&) override;
    void OnWatcherCommand(Seat& seat, const Message& command) override;
    void Remove(Chair& chair, const Waiting&) override;
    void SendAway(Chair& chair, NiuNiu::LeaveResult::Result why);
    void Gather();
    void GetReady();

    // The steps of a round, and what follows it
    void Start() override;
    void ChooseBanker();
    void TellPlayers();
    void TakeBets();
    std::uint32_t Allowed(const Chair& chair, std::uint32_t wish) const;
    void Settle();
    void EndRound();
    void AskToContinue();
    void ChangeBots();

    Chairs Taken() const { return ChairsThat(&Chair::IsTaken); }
    /// Returns the chairs that take part, sorted by index, but rotated so that the first one isn't a bot's.
    std::vector<Chair*> InRound();
    NiuNiu::SeatedPlayer Describe(const Chair& chair) const;

    const Terms m_terms;
    const std::uint32_t m_index;
    Phase m_phase = Phase::Gathering;
    std::vector<Seat*> m_guests;  // all players who aren't bots, on a chair or waiting for one
    Seat* m_ownBanker = nullptr;  // the player who has asked to be the banker; null if nobody has
    Agenda::Entry m_start = 0;

    Chairs m_inRound = 0;
    int m_banker = 0;
    std::array<std::uint32_t, NiuNiu::kSeats> m_bets{};
};

}
