/*
 * Creates all the cards once, hidden, and later changes only their visibility, tint and place.
 * RefreshSeaPoker follows the rules, while FinishFanTanSeaPokerShow closes up one row and records
 * it, so that later refreshes keep that row grey.
 */
#include "games/fantan/views/SeaView.h"

#include "core/trace/Trace.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/CardManager.h"

namespace Fantan {
namespace {

constexpr float kRowY[kSuits] = {0.352f, 0.267f, 0.437f, 0.522f};
// Rows with a smaller y lie further in front. The steps of 100 are larger than the number of ranks
// added to them, so rows never mix.
constexpr int kRowZ[kSuits] = {4200, 4300, 4100, 4000};
constexpr float kOpenStep = 0.038f, kClosedStep = 0.027f;

// The seven stands in the middle; with the open step, a card three ranks higher is at 0.5 + 3 *
// 0.038 = 0.614.
engine::Vec2 PlaceOf(int suit, int rank, float step) { return DisplayFix::Percent({0.5f + step * (rank - kSeven), kRowY[suit]}); }

}

bool SeaView::Init() {
    Velkor::Trace::WriteInfo("SeaPokerInit");
    for (int suit = 0; suit < kSuits; ++suit) {
        for (int rank = 0; rank < kRanks; ++rank) {
            Table::CardNode* card = m_seaPoker[suit][rank] = CardManager::GetCardSprite(MakeCard(suit, rank), kCardScale);
            card->SetPosition(PlaceOf(suit, rank, kOpenStep));
            card->SetVisible(false);
            AddChild(card, kRowZ[suit] + rank);
        }
    }
    return true;
}

void SeaView::RefreshSeaPoker(const CardGen& rules) {
    for (int suit = 0; suit < kSuits; ++suit) {
        const Cards& row = rules.GetSea(suit);
        const bool grows = !m_isClosedUp[suit] && !rules.IsCompleted(suit);
        for (const Card card : row) {
            // An ace or king ends its row for good. A lone seven is both front and back, and so is
            // an open end.
            const bool isOpenEnd = (card == row.front() && RankOf(card) != kAce) || (card == row.back() && RankOf(card) != kKing);
            Table::CardNode& sprite = *m_seaPoker[suit].at(RankOf(card));
            sprite.SetVisible(true);
            sprite.SetTint(grows && isOpenEnd ? engine::kWhite : engine::kGrey);
        }
    }
}

void SeaView::FinishFanTanSeaPokerShow(int suit) {
    m_isClosedUp.at(suit) = true;
    for (int rank = 0; rank < kRanks; ++rank) {
        m_seaPoker[suit][rank]->SetPosition(PlaceOf(suit, rank, kClosedStep));
        m_seaPoker[suit][rank]->SetTint(engine::kGrey);
    }
}

}
