#pragma once
#include <cstdint>
#include <functional>
#include <random>
#include <string>
#include <string_view>
#include <vector>

namespace practice {

/// A random number generator. The same seed brings the same numbers with every compiler. A table has several generators, so that its cards
/// don't depend on how fast the players act.
class Chance {
public:
    explicit Chance(std::initializer_list<std::uint32_t> seed);

    std::uint32_t Next() { return static_cast<std::uint32_t>(m_engine()); }
    int Between(int least, int most);  // returns a number from `least` to `most`, both included
    bool OneIn(int cases) { return Between(1, cases) == 1; }

    template <class Items>
    void Shuffle(Items& items) {
        for (int i = static_cast<int>(items.size()) - 1; i > 0; --i) std::swap(items[i], items[Between(0, i)]);
    }

private:
    std::mt19937 m_engine;
};

std::vector<int> NumberedDeck(int cards);  // the numbers from 0 to `cards` - 1

/// Returns a game's number for a card such as "AS", as it is written in preset cards. Negative if the word isn't a card.
using CardReader = std::function<int(std::string_view word)>;

/// Returns the deck in the order in which it is dealt: first the preset cards, which are the words of `laid`, then the others, shuffled.
/// "?" stands for one random card, "?13" for thirteen. Throws if a word isn't a card, or if the deck has no such card left.
std::vector<int> Stack(std::vector<int> deck, Chance& chance, const std::string& laid, const CardReader& read);

/// If the first word of the preset cards is `prefix` and a card, such as "cut=7H", removes the word and returns the card. Otherwise,
/// returns a negative number.
int TakeNamedCard(std::string& laid, std::string_view prefix, const CardReader& read);

/// A card that is written as "2C", "TD" or "10D", "QH" or "AS".
struct PokerCard {
    int rank = 0;  // 2 to 14, which is the ace; 0 means that the word isn't a card
    int suit = 0;  // 0 to 3: clubs, diamonds, hearts, spades
};
PokerCard ReadPokerCard(std::string_view word);

}
