/*
 * Chooses the deck for each deal on a one-player machine and turns card words into the numbers
 * that the decks hold. Preset cards come first, then perhaps a rare deal drawn by chance, and
 * without either the stacking gets an empty string.
 */
#include "practice/games/table/Machine.h"

namespace practice {
namespace {

constexpr TableForm kOneChair{.chairs = 1, .filledTo = 1, .startsWith = 1, .botsPlayOn = false};

}

void MachineSettings::Fields(Velkor::FieldVisitor& v) {
    v.List16("rare", rare);
    v.U32("rareShare", rareShare).Below(101);
}

Machine::Machine(TableRoom& room) : Dealer(room, kOneChair) { room.GetTheme().ReadOwn(m_settings); }

int Machine::ReadCard(std::string_view word) {
    // The jokers follow the plain cards, so "X1" becomes 52 and "X9" becomes 60.
    if (word.size() == 2 && word[0] == 'X' && word[1] >= '1' && word[1] <= '9') return kPlainCards + word[1] - '1';
    const PokerCard card = ReadPokerCard(word);
    return card.rank == 0 ? -1 : card.suit * 13 + card.rank - 2;
}

// Nobody else uses this machine, so the round is finished at once.
void Machine::OnLeft(Chair& chair) {
    // The flag is cleared before the round is played on, so the same departure can't finish it
    // twice.
    if (std::exchange(chair.hasLeft, false)) PlayOn();
}

std::vector<int> Machine::NextDeck(int jokers) {
    std::string laid = TakeLaid();
    const std::vector<std::string>& rare = m_settings.rare;
    // A share of 0 never hits, because the lowest draw is 1, and a share of 100 does so at each
    // draw.
    if (laid.empty() && !rare.empty() && m_cards.Between(1, 100) <= static_cast<int>(m_settings.rareShare))
        laid = rare[m_cards.Between(0, static_cast<int>(rare.size()) - 1)];
    return Stacked(NumberedDeck(kPlainCards + jokers), laid, ReadCard);
}

std::vector<int> Machine::PlainDeck() { return Shuffled(NumberedDeck(kPlainCards), ReadCard); }

}
