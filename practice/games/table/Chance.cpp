/*
 * Turns a seed into random numbers, and builds decks from preset and shuffled cards. `Stack` reads
 * all preset words before it shuffles, so a wrong word throws before `chance` is used.
 */
#include "practice/games/table/Chance.h"

#include <algorithm>
#include <numeric>
#include <sstream>
#include <stdexcept>

namespace practice {

Chance::Chance(std::initializer_list<std::uint32_t> seed) {
    std::seed_seq sequence(seed);
    m_engine.seed(sequence);
}

int Chance::Between(int least, int most) {
    // The upper half of the 64-bit product is the offset. For 1 to 6, `span` is 6, and a random
    // number of 2^31 gives the offset 3, so the result is 4.
    const auto span = static_cast<std::uint64_t>(most - least) + 1;
    return least + static_cast<int>(Next() * span >> 32);
}

std::vector<int> NumberedDeck(int cards) {
    std::vector<int> deck(cards);
    std::iota(deck.begin(), deck.end(), 0);
    return deck;
}

std::vector<int> Stack(std::vector<int> deck, Chance& chance, const std::string& laid, const CardReader& read) {
    constexpr int kOpen = -1;
    std::vector<int> stack;
    const std::size_t size = deck.size();
    std::istringstream words(laid);
    for (std::string word; words >> word;) {
        if (word.front() == '?') {
            // A count above the deck's size becomes that size, so a huge number can't use up the
            // memory.
            stack.insert(stack.end(), word.size() > 1 ? std::min<std::size_t>(std::stoul(word.substr(1)), size) : 1, kOpen);
            continue;
        }
        const auto card = std::ranges::find(deck, read(word));
        if (card == deck.end()) throw std::invalid_argument("\"" + word + "\" can't be laid");
        stack.push_back(*card);
        deck.erase(card);
    }
    if (stack.size() > size) throw std::invalid_argument("more cards are laid than the deck has");
    stack.resize(size, kOpen);

    chance.Shuffle(deck);
    auto next = deck.begin();
    for (int& card : stack) {
        // `deck` has exactly one card for each open place, because every named card was erased
        // from it.
        if (card == kOpen) card = *next++;
    }
    return stack;
}

int TakeNamedCard(std::string& laid, std::string_view prefix, const CardReader& read) {
    if (!laid.starts_with(prefix)) return -1;
    const std::string word = laid.substr(0, laid.find(' '));
    const int card = read(std::string_view(word).substr(prefix.size()));
    if (card >= 0) laid.erase(0, word.size());  // otherwise the word stays, and `Stack` throws because of it
    return card;
}

PokerCard ReadPokerCard(std::string_view word) {
    constexpr std::string_view kRanks = "23456789TJQKA", kSuits = "CDHS";
    const bool isTen = word.size() == 3 && word.starts_with("10");
    if (word.size() != 2 && !isTen) return {};
    const std::size_t rank = kRanks.find(isTen ? 'T' : word.front()), suit = kSuits.find(word.back());
    if (rank == kRanks.npos || suit == kSuits.npos) return {};
    // "10D" has the rank index 8 and the suit index 1, so it becomes rank 10, suit 1.
    return {static_cast<int>(rank) + 2, static_cast<int>(suit)};
}

}
