#pragma once
#include <span>
#include <vector>

#include "core/threads/Mutex.h"
#include "games/fantan/wire/PlayRecords.h"

namespace Fantan {

using Table::kSeats;
using Cards = std::vector<Card>;

constexpr int kOwnSeat = 0;
constexpr int kDevilDeckSize = kSeats * kSlots;
using Deck = std::array<Card, kDevilDeckSize>;  // without devil cards, the first 52 count

struct tagFT_GAME_CAL_POINT : Points {
    // Counted
    std::int32_t place = 0;  // how many are ahead of him
    std::int32_t coveredCount = 0;
    // Given
    std::int32_t devilCount = 0;
    bool isSpecialWin = false;
    std::uint8_t tieBreak = 0;  // the lower ranks first
};

/// The rules: the four rows of the "sea", the own hand, and how many cards each seat has left and covered.
/// The dealer's side (CardGenDealing.cpp) takes no lock, and the client doesn't call it.
class CardGen {
public:
    enum ShuffleMode : int { SHUFFLE_FAIR, SHUFFLE_SWAPS, SHUFFLE_OWN_SWAPS, SHUFFLE_NONE = 4 };
    enum PlayMode : std::uint8_t { PLAY_BY_PRIORITY = 1, PLAY_ANY, PLAY_LONGEST_SUIT };
    enum CoverMode : std::uint8_t { COVER_BY_PRIORITY = 1, COVER_LOWEST };
    enum DevilMode : std::uint8_t { DEVIL_BY_PRIORITY = 1, DEVIL_LOWEST, DEVIL_HIGHEST };
    static constexpr std::uint8_t kChangeInSlotOrder = 3;

    explicit CardGen(ShuffleMode mode = SHUFFLE_NONE) : m_shuffleMode(mode) { ErasePlayerData(); }

    bool Init(std::uint8_t rules);  // bits of `Rule`; a new hand begins
    bool Finalize();                // no rule holds any more
    bool ErasePlayerData();

    // The own hand
    void AssignCard(std::span<const Card> cards, bool sorts);
    void UpdateHandCard(int seat);  // into that seat's dealt hand
    void FanTanSingleSort();
    void Clear();
    bool IsClear() const;
    int Size() const;                // without the covered ones
    bool HaveSeven(int suit) const;  // that opens its row; 4 and above: of any suit

    // What it may do
    Cards SetPutCard() const;
    bool IsCorrect(Card card, bool covers) const;
    Card GetBestCard(std::span<const Card> candidates, std::uint8_t mode) const;  // `kNoCard` when there is none,
    Card SetCoverCard(std::uint8_t mode) const;                                   // here too
    bool SetDevilCard(Card& card, std::uint8_t mode) const;

    // A play
    void AddToSea(Card card);
    bool CoverCard(Card card, int seat);
    bool EraseCard(Card card, int seat);

    // The table
    const Cards& GetSea(int suit) const { return m_sea.at(suit); }  // from the lowest card to the highest
    bool IsCompleted(int suit) const;
    int GetCardsLeft(int seat) const { return m_cardsLeft.at(seat); }
    int GetCoveredCount(int seat) const { return m_coveredCount.at(seat); }

    // The dealer's side
    void shuffle(Deck& deck) const;
    void Deals(const Deck& deck);
    const Slots& GetDealtHand(int seat) const { return m_dealt.at(seat); }
    bool IsLegal(int seat) const;
    void CheckForBigWin(std::span<Card, kDeckSize> deal) const;
    void ChangeCard(int from, int to, std::uint8_t mode);
    void ChgAllCover(const std::array<bool, kSeats>& isExempt, int percent);
    Cards GetCoverCard(int seat) const;
    void CalculatePoint(std::span<tagFT_GAME_CAL_POINT, kSeats> points) const;
    bool CalculateResult(tagFT_SERVER_GAME_RESULT&, int /*seat*/) const { return true; }

private:
    bool Fits(Card value) const;
    bool MayPlay(Card card) const;
    bool Has(std::uint8_t rule) const { return m_rules & rule; }
    void GiveSeven(int seat);
    void CountPoints(int seat, tagFT_GAME_CAL_POINT& points) const;

    const ShuffleMode m_shuffleMode;
    mutable Velkor::Mutex m_mutex;
    Cards m_hand;  // with the covered ones
    std::array<Cards, kSuits> m_sea;
    std::array<Slots, kSeats> m_dealt{};
    std::uint8_t m_rules = 0;
    std::array<std::int32_t, kSeats> m_cardsLeft{}, m_coveredCount{};
};

}
