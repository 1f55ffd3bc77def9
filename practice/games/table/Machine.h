#pragma once
#include "practice/games/table/TableRoom.h"

namespace practice {

/// Settings that the rooms of all machines have, from their member "own" in practice/world. Each game adds more.
struct MachineSettings {
    std::vector<std::string> rare;  // preset cards of rare deals that are worth seeing
    std::uint32_t rareShare = 0;    // chance in percent that a deal without preset cards is one of `rare`

    void Fields(Velkor::FieldVisitor& v);
};

/// A gambling machine, such as video poker. It is a table for one player, without bots and timeouts. Each game derives its own class, and
/// handles all of the player's commands in `OnCommand`. Cards have numbers: 0 to 12 are the clubs from the two to the ace, then follow
/// diamonds, hearts, spades and jokers. In preset cards, the jokers are "X1", "X2" and so on.
class Machine : public Dealer {
public:
    static constexpr int kPlainCards = 52;

    explicit Machine(TableRoom& room);

    static int ReadCard(std::string_view word);  // returns a negative number if the word isn't a card
    static PokerCard PlainCard(int card) { return {card % 13 + 2, card / 13}; }

protected:
    void Start() override {}
    void OnLeft(Chair& chair) override;
    virtual void PlayOn() = 0;  // finishes the round and its free games for a player who has left

    std::vector<int> NextDeck(int jokers = 0);  // the deck for a deal: preset, rare or shuffled
    std::vector<int> PlainDeck();  // the deck for a single card after a deal, as in a double-up, without jokers: preset or shuffled
    Chair& OnlyChair() { return m_chairs.front(); }
    void PayRound(std::int64_t amount, std::uint32_t stake, const std::string& hand = {}) { Pay({{amount, stake, hand}}, WithHouse); }

private:
    MachineSettings m_settings;
};

}
