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
using Deck = std::array<Card, kDevilDeckSize>;  // without devil cards, only the first 52 are used

struct tagFT_GAME_CAL_POINT : Points {
    // Set by `CalculatePoint`
    std::int32_t place = 0;  // number of players who are ahead
    std::int32_t coveredCount = 0;
    // Set by the caller of `CalculatePoint`
    std::int32_t devilCount = 0;
    bool isSpecialWin = false;
    std::uint8_t tieBreak = 0;  // the player with the lower number is ahead in a tie
};

/// The rules, and the cards of a round: the four rows on the table (the "sea"), the local player's hand, and how many cards each seat has
/// left and has covered. The functions that deal and count points (`CardGenDealing.cpp`) take no lock. The app doesn't call them, because
/// the server deals.
class CardGen {
public:
    enum ShuffleMode : int { SHUFFLE_FAIR, SHUFFLE_SWAPS, SHUFFLE_OWN_SWAPS, SHUFFLE_NONE = 4 };
    enum PlayMode : std::uint8_t { PLAY_BY_PRIORITY = 1, PLAY_ANY, PLAY_LONGEST_SUIT };
    enum CoverMode : std::uint8_t { COVER_BY_PRIORITY = 1, COVER_LOWEST };
    enum DevilMode : std::uint8_t { DEVIL_BY_PRIORITY = 1, DEVIL_LOWEST, DEVIL_HIGHEST };
    static constexpr std::uint8_t kChangeInSlotOrder = 3;  // mode of `ChangeCard`; other modes begin with cards far from the seven

    explicit CardGen(ShuffleMode mode = SHUFFLE_NONE) : m_shuffleMode(mode) { ErasePlayerData(); }

    bool Init(std::uint8_t rules);  // begins a new round; `rules` are bits of `Rule`
    bool Finalize();                // clears the rules
    bool ErasePlayerData();

    // The local player's hand
    void AssignCard(std::span<const Card> cards, bool sorts);
    void UpdateHandCard(int seat);  // copies the local player's hand into the seat's dealt hand
    void FanTanSingleSort();
    void Clear();
    bool IsClear() const;
    int Size() const;                // number of cards in the hand that aren't covered
    bool HaveSeven(int suit) const;  // true if the hand has this suit's seven, and its row is still empty; 4 means any suit

    // What the player can do. These functions don't know which seven must be played first in a round.
    Cards SetPutCard() const;  // returns the cards that can be played
    /// True if the hand can play the card or, with `covers`, cover it. Doesn't check whether the player could play another card instead.
    bool IsCorrect(Card card, bool covers) const;
    Card GetBestCard(std::span<const Card> candidates, std::uint8_t mode) const;  // the card to play; `kNoCard` if there are no candidates
    Card SetCoverCard(std::uint8_t mode) const;                                   // the card to cover; `kNoCard` if the hand is empty
    bool SetDevilCard(Card& card, std::uint8_t mode) const;  // gives a devil card the suit and rank of a card that fits

    // Carrying out a play
    void AddToSea(Card card);
    bool CoverCard(Card card, int seat);
    bool EraseCard(Card card, int seat);

    // The rows on the table, and how many cards each seat has left and has covered
    const Cards& GetSea(int suit) const { return m_sea.at(suit); }  // from the lowest card to the highest
    bool IsCompleted(int suit) const;
    int GetCardsLeft(int seat) const { return m_cardsLeft.at(seat); }
    int GetCoveredCount(int seat) const { return m_coveredCount.at(seat); }

    // Dealing and counting points
    void shuffle(Deck& deck) const;
    void Deals(const Deck& deck);
    const Slots& GetDealtHand(int seat) const { return m_dealt.at(seat); }
    bool IsLegal(int seat) const;  // false if the hand has all four sevens, aces, kings or devil cards
    /// Gives a seven to each hand that has none, if it also has few cards close to the seven.
    void CheckForBigWin(std::span<Card, kDeckSize> deal) const;
    /// Swaps up to three cards of the seat `from` that are far from the seven for cards of the seat `to` that are close to it.
    void ChangeCard(int from, int to, std::uint8_t mode);
    /// Looks for the first hand that isn't exempt and has no six, seven or eight. With a probability of `percent`, gives it a seven.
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
    Cards m_hand;  // may contain covered cards
    std::array<Cards, kSuits> m_sea;
    std::array<Slots, kSeats> m_dealt{};
    std::uint8_t m_rules = 0;
    std::array<std::int32_t, kSeats> m_cardsLeft{}, m_coveredCount{};
};

}
