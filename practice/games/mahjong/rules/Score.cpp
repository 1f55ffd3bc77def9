/*
 * Finds the patterns of a won hand and turns them into tai. `Patterns` lets a `Scorer` count hits
 * from the concealed tiles, the melds and the circumstances of the win, then adds what depends on
 * the banker and the props. `TaiOf` weighs those hits for one payer, so the same hits can give
 * different sums with and without the banker. Some hits aren't plain counts: those of the round's
 * and the seat's wind say which wind it is, and those of the banker hold the streak plus one.
 */
#include "practice/games/mahjong/rules/Score.h"

#include <algorithm>

namespace practice::mahjong {
namespace {

using namespace Mj::Tai;
using Mj::PatternHits;

// Tai for each hit of a pattern. Most patterns that aren't listed earn one tai for each hit.
constexpr std::pair<Id, int> kWorth[] = {
    {ConcealedSelfDraw, 3}, {Plants, 2},    {Seasons, 2},        {EightFlowers, 8},  {SevenRobOne, 8},        {LittleDragons, 4},
    {BigDragons, 8},        {AllRuns, 2},   {ThreeConcealed, 2}, {FourConcealed, 5}, {FiveConcealed, 8},      {AllTriplets, 4},
    {AllClaimed, 2},        {OneSuit, 8},   {HalfSuit, 4},       {FourKongs, 8},     {LittleWinds, 8},        {BigWinds, 16},
    {HeavenWin, 24},        {EarthWin, 16}, {HeavenReady, 8},    {EarthReady, 4},    {NoHonoursNoFlowers, 2}, {ConcealedKongs, 2},
    {GoldWin, 3},           {PlainWin, 0},
};

// Each part writes its own patterns into the shared hits, which start at zero. The concealed tiles
// and the winning tile must form a complete hand, because `Sets` relies on at least one reading.
class Scorer {
public:
    Scorer(const Hand& hand, const Victory& victory, PatternHits& hits)
        : m_hand(hand), m_victory(victory), m_hits(hits), m_concealed(With(hand.concealed, victory.tile.Index())), m_all(m_concealed) {
        // A kong adds four tiles to `m_all`, so that gold cards in it count too. Tests for a
        // triplet therefore ask for at least three.
        for (const Meld meld : hand.melds) {
            ++m_melded[meld.GetKind()];
            for (const Tile tile : TilesOf(meld)) ++m_all[tile.Index()];
        }
    }

    void Situation() {
        // Concealed kongs don't open a hand. A concealed self-draw earns 3 tai as one pattern, in
        // place of `SelfDraw` and `Concealed`.
        const bool isConcealed = m_melded[Meld::ConcealedKong] == std::ssize(m_hand.melds);
        if (isConcealed || m_victory.isSelfDrawn)
            m_hits[!isConcealed ? SelfDraw : m_victory.isSelfDrawn ? ConcealedSelfDraw : Concealed] = 1;
        m_hits[LastTile] = m_victory.isSelfDrawn && m_victory.isLastTile;
        m_hits[KongBloom] = m_victory.isSelfDrawn && m_hand.madeKong;
        m_hits[RobbedKong] = m_victory.isRobbed;
        m_hits[m_victory.isBanker ? HeavenWin : EarthWin] = !m_hand.hasThrown;
        // Sets one of three patterns: a declaration with the first discard earns the banker 8 tai
        // and others 4, a later one earns 1.
        m_hits[!m_hand.declaredAtOnce ? Ready : m_victory.isBanker ? HeavenReady : EarthReady] = m_hand.isDeclared;
    }

    void Sets() {
        const std::vector<Reading> readings = Readings(m_concealed);
        // The last reading has the most triplets, which favours the player.
        const std::vector<int> triplets = OfHighestPair(readings).back().triplets;
        // A triplet completed by another player's tile doesn't count as concealed.
        const auto isHidden = [this](int kind) { return m_victory.isSelfDrawn || kind != m_victory.tile.Index(); };
        const auto hidden = m_melded[Meld::ConcealedKong] + std::ranges::count_if(triplets, isHidden);
        // Relies on consecutive ids for three, four and five. Two concealed kongs and three
        // triplets, one of them completed by a discard, make 2 + 2 = 4 and so `FourConcealed`.
        if (hidden >= 3) m_hits[ThreeConcealed + hidden - 3] = 1;
        m_hits[AllTriplets] = m_melded[Meld::Chow] == 0 && std::ssize(triplets) == m_hand.SetsToMake();
        m_hits[FourKongs] = m_melded[Meld::ExposedKong] + m_melded[Meld::ConcealedKong] >= 4;
        m_hits[AllClaimed] = m_hand.SetsToMake() == 0 && m_melded[Meld::ConcealedKong] == 0;

        const bool waitedForOne = Waits(m_hand.concealed).size() == 1;
        // With five claimed melds, the wait for the pair is a single one anyway and earns nothing
        // more. `AllClaimed` has to be set before this.
        m_hits[SingleWait] = waitedForOne && !m_hits[AllClaimed];
        // Readings are sorted by pair, so this is the lowest possible one.
        const int pair = readings.front().pair;
        const bool isPlain = m_hand.flowers.empty() && !m_victory.isSelfDrawn && !waitedForOne && pair < kFirstWind &&
                             pair != m_victory.tile.Index() && m_melded[Meld::Chow] == std::ssize(m_hand.melds);
        // `isPlain` must be tested first: it excludes kongs, whose fourth tile would leave `m_all`
        // without a reading, and `OfHighestPair` needs one.
        m_hits[AllRuns] = isPlain && OfHighestPair(Readings(m_all)).front().triplets.empty();
    }

    void Suits() {
        int suits = 0;
        for (int first = 0; first < kFirstWind; first += 9) suits += Holding(first, 9, 1) > 0;
        // A hand of honours alone also passes, as 0 + 1.
        m_hits[OneSuit] = suits + HasHonours() == 1;
        m_hits[HalfSuit] = suits == 1 && HasHonours();
    }

    void Dragons() {
        if (Holding(kFirstDragon, 3, 2) == 3 && Holding(kFirstDragon, 3, 3) >= 2) {
            m_hits[Holding(kFirstDragon, 3, 3) == 3 ? BigDragons : LittleDragons] = 1;
            // The great patterns replace those of the single dragons.
            return;
        }
        // Honours can't form runs, so three tiles of a dragon are always a triplet or a kong.
        for (int dragon = 0; dragon < 3; ++dragon) m_hits[White + dragon] = m_all[kFirstDragon + dragon] >= 3;
    }

    void Winds() {
        const bool hasAll = Holding(kFirstWind, 4, 2) == 4 && Holding(kFirstWind, 4, 3) >= 3;
        if (hasAll) m_hits[Holding(kFirstWind, 4, 3) == 4 ? BigWinds : LittleWinds] = 1;
        for (int wind = 0; wind < 4; ++wind) {
            if (m_all[kFirstWind + wind] < 3) continue;
            if (m_victory.windByWind) m_hits[East + wind] = 1;
            // Without `windByWind`, the patterns of all four winds replace those of the round's
            // and the seat's wind. With it, each triplet still counts beside them.
            if (m_victory.windByWind || hasAll) continue;
            if (wind == m_victory.roundWind) m_hits[RoundWind] = wind + 1;
            if (wind == m_hand.seatWind) m_hits[SeatWind] = wind + 1;
        }
    }

    void Extras() {
        const auto plants = std::ranges::count_if(m_hand.flowers, [](Tile flower) { return flower.Rank() < 4; });
        const auto seasons = std::ssize(m_hand.flowers) - plants;
        m_hits[Plants] = plants == 4;
        m_hits[Seasons] = seasons == 4;
        // Without `windByWind`, a full set of four only earns its own pattern: four plants and one
        // season give 0 + 1 flowers, otherwise 5.
        m_hits[Flowers] = m_victory.windByWind ? plants + seasons : plants % 4 + seasons % 4;
        for (const Tile gold : m_victory.goldCards) {
            if (gold.IsKind()) m_hits[GoldCards] += m_all[gold.Index()] * m_victory.goldTai;
            m_hits[GoldWin] |= gold == m_victory.tile;
        }
        if (!m_victory.windByWind) return;
        m_hits[NoHonoursNoFlowers] = m_hand.flowers.empty() && !HasHonours();
        m_hits[ExposedKongs] = m_melded[Meld::ExposedKong];
        m_hits[ConcealedKongs] = m_melded[Meld::ConcealedKong];
    }

private:
    // Returns the ways to divide the hand that have the highest possible pair, sorted by their number of triplets. Triplets in the other
    // ways don't count.
    static std::vector<Reading> OfHighestPair(std::vector<Reading> readings) {
        // The pair is copied into the lambda, because erasing moves the elements.
        std::erase_if(readings, [pair = readings.back().pair](const Reading& reading) { return reading.pair != pair; });
        std::ranges::sort(readings, {}, [](const Reading& reading) { return reading.triplets.size(); });
        return readings;
    }
    // Returns of how many of these kinds the player has at least `copies` tiles.
    int Holding(int first, int kinds, int copies) const {
        return static_cast<int>(std::count_if(&m_all[first], &m_all[first] + kinds, [&](int held) { return held >= copies; }));
    }
    bool HasHonours() const { return Holding(kFirstWind, kKinds - kFirstWind, 1) > 0; }

    const Hand& m_hand;
    const Victory& m_victory;
    PatternHits& m_hits;
    // Must stay above `m_all`, which is initialised from it.
    const Counts m_concealed;
    Counts m_all;
    std::array<int, 4> m_melded{};  // number of melds by kind
};

}

PatternHits Patterns(const Hand& hand, const Victory& victory) {
    PatternHits hits{};
    // A flower has no place in the counts, and such a win needs no complete hand, so the scorer is
    // left out.
    if (victory.tile.IsFlower()) {
        hits[victory.isSelfDrawn ? EightFlowers : SevenRobOne] = 1;
    } else {
        Scorer scorer(hand, victory, hits);
        for (const auto part : {&Scorer::Situation, &Scorer::Sets, &Scorer::Suits, &Scorer::Dragons, &Scorer::Winds, &Scorer::Extras})
            (scorer.*part)();
    }
    // The hit is there even for a payer who isn't concerned; `TaiOf` drops it then.
    if (victory.isBanker || victory.bankerPays) hits[Banker] = victory.streak + 1;
    hits[PropBonus] = victory.propTai;
    if (hits == PatternHits{}) hits[PlainWin] = 1;
    return hits;
}

int TaiOf(PatternHits hits, bool withBanker) {
    const int hands = std::exchange(hits[Banker], 0);
    // A streak of 2 is stored as 3 and earns 2 * 3 - 1 = 5 tai.
    int tai = withBanker && hands > 0 ? 2 * hands - 1 : 0;
    for (const Id wind : {RoundWind, SeatWind}) tai += std::exchange(hits[wind], 0) != 0;  // their number of hits says which wind it is
    // Each counted hit is cleared, so that the last loop adds only the unlisted patterns at one
    // tai each. One `ConcealedSelfDraw`, a `RoundWind` of 3 and two `Flowers` give 3 + 1 + 2 = 6.
    for (const auto& [id, worth] : kWorth) tai += std::exchange(hits[id], 0) * worth;
    for (const int others : hits) tai += others;
    return tai;
}

}
