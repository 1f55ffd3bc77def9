#pragma once
#include "games/niuniu/wire/Records.h"
#include "practice/games/table/TableRoom.h"

namespace practice::niuniu {

/// A theme's own block.
struct Terms {
    NiuNiu::BaseSetting setting;  // as the room list tells it
    std::uint32_t betMultiple = 5;

    std::uint64_t MoneyFor(bool isBanker) const {
        return std::uint64_t{isBanker ? setting.bankerLimit : setting.minBet} + setting.commission;
    }
    void Fields(Velkor::FieldVisitor& v);
};

/// A table of five that plays round after round. Each round is a game of its own, from the room info to the end of its show: only in that
/// time does the table play on for who leaves. Who comes then watches, and gets a chair afterwards, a bot's if need be.
class BullDealer : public Dealer {
public:
    BullDealer(TableRoom& room, const Terms& terms);

    std::uint32_t Index() const { return m_index; }
    bool Takes(bool asBanker) const;
    void Welcome(Seat& seat, bool asBanker);
    void Release(Seat& seat);

private:
    enum class Phase { Gathering, GettingReady, Betting, Showing, Asking };

    // Between rounds
    void GiveChair(Seat& seat);
    void OnSat(Chair&) override;
    void OnWatcherCommand(Seat& seat, const Message& command) override;
    void Remove(Chair& chair, const Waiting&) override;
    void SendAway(Chair& chair, NiuNiu::LeaveResult::Result why);
    void Gather();
    void GetReady();

    // A round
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
    std::vector<Chair*> InRound();  // the first player who is no bot, and on round the table
    NiuNiu::SeatedPlayer Describe(const Chair& chair) const;

    const Terms m_terms;
    const std::uint32_t m_index;
    Phase m_phase = Phase::Gathering;
    std::vector<Seat*> m_guests;  // in chairs or waiting for one
    Seat* m_ownBanker = nullptr;  // the guest who has asked for the bank
    Agenda::Entry m_start = 0;

    Chairs m_inRound = 0;
    int m_banker = 0;
    std::array<std::uint32_t, NiuNiu::kSeats> m_bets{};
};

}
