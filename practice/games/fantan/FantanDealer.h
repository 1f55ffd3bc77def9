#pragma once
#include "practice/games/fantan/rules/Round.h"
#include "practice/games/table/ListedDealer.h"

namespace practice::fantan {

/// Settings of a room, from its member "own" in practice/world.
struct FantanSettings {
    std::uint32_t botPause = 1100;  // milliseconds that a bot takes for a card, roughly

    void Fields(Velkor::FieldVisitor& v) { v.U32("botPause", botPause).Below(60000); }
};

/// A table of Fantan. If a player leaves a game, a bot replaces them.
///
/// Preset cards are thirteen for the player with the lowest `Chair::id`, who usually came first, and then thirteen for each of the others,
/// in the order of turns. A first word such as "door=7H" sets the door card.
class FantanDealer : public ListedDealer {
public:
    FantanDealer(ListedRoom& room, const Table::TableData& table);

private:
    /// What gives a player more time for a card in this round.
    struct Clock {
        std::uint64_t shows = 0;   // milliseconds of animations that the client shows before the player's turn
        bool hasExtended = false;  // the player has already asked for more time
    };

    Message Players() const override;
    void OnOpened() override { StartHand(); }
    void OnLeft(Chair& chair) override;
    bool HoldsHand(const Chair&) const override { return m_round && !m_round->IsOver(); }
    std::optional<std::uint32_t> LeastFine() const override;
    bool Fine(Chair& chair) override;
    void OnCommand(Chair& chair, const Message& command) override;

    // The steps of a round, in order
    void StartHand();
    Hands Shuffle(const std::string& laid);
    void AskForCard();
    bool TakeCard(Chair& chair, Card card);
    void Play(Chair& chair, Card card);
    void GrantExtension(Chair& chair);
    void EndHand();
    tagFT_SERVER_GAME_RESULT PayOut();

    bool MayExtend(const Chair& chair) const;

    FantanSettings m_settings;
    std::optional<Round> m_round;
    std::array<Clock, kSeats> m_clocks;
    int m_handsDealt = 0;
    bool m_isDecided = false;  // only the final result is still to come
};

}
