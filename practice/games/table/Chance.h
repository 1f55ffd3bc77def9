#pragma once
#include <cstdint>
#include <functional>
#include <random>
#include <string>
#include <string_view>
#include <vector>

namespace practice {

/// A row of chances that a seed decides, alike with every compiler. A table has several, so that the cards don't depend on who is quicker.
class Chance {
public:
    explicit Chance(std::initializer_list<std::uint32_t> seed);

    std::uint32_t Next() { return static_cast<std::uint32_t>(m_engine()); }
    int Between(int least, int most);  // both included
    bool OneIn(int cases) { return Between(1, cases) == 1; }

    template <class Items>
    void Shuffle(Items& items) {
        for (int i = static_cast<int>(items.size()) - 1; i > 0; --i) std::swap(items[i], items[Between(0, i)]);
    }

private:
    std::mt19937 m_engine;
};

std::vector<int> NumberedDeck(int cards);  // from 0, in order

/// A game's code for a word of laid cards; negative: it is no card.
using CardReader = std::function<int(std::string_view word)>;

/// The deck in the order of dealing: first the cards that the words of `laid` name, then the others, shuffled. "?" leaves one place to
/// chance, "?13" thirteen. Throws when a word is no card, or none that is left.
std::vector<int> Stack(std::vector<int> deck, Chance& chance, const std::string& laid, const CardReader& read);

/// Takes a first word like "cut=7H" off the laid cards, and gives its card. Negative: there is none with that prefix.
int TakeNamedCard(std::string& laid, std::string_view prefix, const CardReader& read);

/// "2C", "TD" or "10D", "QH", "AS": rank 2 to 14, suit 0 to 3 in that order. Rank 0: it is no card.
struct PokerCard {
    int rank = 0;
    int suit = 0;
};
PokerCard ReadPokerCard(std::string_view word);

}
