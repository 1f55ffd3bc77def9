#pragma once
#include "practice/games/table/TableRoom.h"

namespace practice {

/// What the room of a machine reads from its own block, beside its game's settings.
struct MachineSettings {
    std::vector<std::string> rare;  // deals that are worth seeing, as laid cards
    std::uint32_t rareShare = 0;    // percent of the deals that are one of them

    void Fields(Velkor::FieldVisitor& v);
};

/// A table with one chair, no bots and no time-outs. Its game takes every command in `OnCommand`.
/// Cards are numbered by suit and then by rank from the two; jokers, laid as "X1", "X2" and so on, follow.
class Machine : public Dealer {
public:
    static constexpr int kPlainCards = 52;

    explicit Machine(TableRoom& room);

    static PokerCard PlainCard(int card) { return {card % 13 + 2, card / 13}; }

protected:
    void Start() override {}
    void OnLeft(Chair& chair) override;
    virtual void PlayOn() = 0;  // to the end of his round and its free games, as for somebody who touches nothing more

    std::vector<int> NextDeck(int jokers = 0);  // for a deal: laid, rare or shuffled
    std::vector<int> PlainDeck();               // for a draw beside the deals: laid or shuffled
    Chair& OnlyChair() { return m_chairs.front(); }
    void PayRound(std::int64_t amount, std::uint32_t stake, const std::string& hand = {}) { Pay({{amount, stake, hand}}, WithHouse); }

private:
    MachineSettings m_settings;
};

}
