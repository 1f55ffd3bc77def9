#pragma once
#include "practice/games/fantan/rules/Round.h"
#include "practice/games/table/ListedDealer.h"

namespace practice::fantan {

/// What a table reads from its theme's own block.
struct FantanSettings {
    std::uint32_t botPause = 1100;  // milliseconds before a bot's card, about

    void Fields(Velkor::FieldVisitor& v) { v.U32("botPause", botPause).Below(60000); }
};

/// A table of Fantan. A bot plays the game to its end for who leaves.
///
/// Laid cards go thirteen at a time to the player who came first, and then round the table from him. A first word like "door=7H"
/// names the door card.
class FantanDealer : public ListedDealer {
public:
    FantanDealer(ListedRoom& room, const Table::TableData& table);

private:
    /// Of a chair, in this hand.
    struct Clock {
        std::uint64_t shows = 0;  // what its client has to show since its last card
        bool hasExtended = false;
    };

    Message Players() const override;
    void OnOpened() override { StartHand(); }
    void OnLeft(Chair& chair) override;
    bool HoldsHand(const Chair&) const override { return m_round && !m_round->IsOver(); }
    std::optional<std::uint32_t> LeastFine() const override;
    bool Fine(Chair& chair) override;
    void OnCommand(Chair& chair, const Message& command) override;

    // A hand, in order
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
