/*
 * Decides what a computer-played seat discards, claims or declares as a kong. The constructor
 * counts the tiles that are still unseen, splits each suit with `SearchBestAssembly`, joins the
 * splits into `m_final` and turns that into a value for each tile in `m_values`; every step needs
 * the results of the one before. The discard comes from the lowest value and the self-declared
 * kong from the single tiles of `m_final`. Claims are judged apart from this, by counting sets or
 * unseen winning tiles.
 */
#include "games/mahjong/rules/planner/Planner.h"

#include "games/mahjong/rules/Moves.h"

namespace LumoMJ {
namespace {

using enum Assembly::Kind;

// By rank from 0: a five is worth most because it fits into the most runs, and a one or nine
// least.
constexpr int kSingleValue[] = {2, 3, 4, 5, 6, 5, 4, 3, 2};

// Returns how many ranks below the claimed tile the run of a chow begins.
int PlaceOf(Planner::Claim chow) { return Planner::ChowLowest - chow; }

// Adds up the value of the rank, the other tiles of the suit and a bonus for neighbours and
// copies. A lone five beside one four, with one more tile elsewhere in the suit, gets 6 + 2 + 5 =
// 13. A one with nothing else in its suit gets 2.
int SingleValue(const Counts& counts, int index) {
    const int start = index - index % 9;
    const int own = counts[index];
    int others = -own;
    for (int other = start; other < start + 9; ++other) others += counts[other];
    int adjoining = 0;
    for (const int step : {-1, 1}) {
        // Walks outwards on each side until a rank is missing or the suit ends, so tiles behind a
        // gap count in `others` but not here.
        for (int other = index + step; other >= start && other < start + 9 && counts[other]; other += step) adjoining += counts[other];
    }
    const int company = adjoining >= 3 ? own + 2 + adjoining : adjoining > 0 ? (own < 2 ? 5 : 7) : own > 1 ? own : 0;
    return kSingleValue[index % 9] + others + company;
}

}

// Counts sets greedily on its own copy of the counts, triplets first and then runs from the lowest
// tile. The result depends on that order: 2-3-4-4-4-5-6 gives 1, because the fours go into a
// triplet. Four copies count as one set and leave one tile for runs.
int CalCheaPonImportance(Counts counts) {
    int sets = 0;
    for (std::uint8_t& held : counts) {
        if (held >= 3) held -= 3, ++sets;
    }
    for (int index = 0; IsNumber(index); ++index) {
        for (; HasRun(counts, index); ++sets) TakeRun(counts, index);
    }
    return sets;
}

Planner::Planner(const Players& players, int seat) : m_player(players[seat]), m_counts(CountTiles(m_player.hand)) {
    InitNoAriseMJ(players, seat);
    std::array<SuitSplit, 4> suits;
    for (int suit = 0; suit <= Mj::Honours; ++suit) suits[suit] = SearchBestAssembly(m_counts, suit, m_unseen);
    SelectBestFinalAssembly(suits);
    SecondAdjust();
    ChangeAssemblyToExpvValue();
}

void Planner::InitNoAriseMJ(const Players& players, int seat) {
    Counts seen = m_counts;
    for (int other = 0; other < kSeats; ++other) {
        std::ranges::transform(seen, CountTiles(players[other].sea), seen.begin(), std::plus());
        for (const Meld meld : Filled(players[other].melds)) {
            // A concealed kong of another player is left out, as this seat can't see its tiles.
            // Its own one is counted.
            if (other == seat || meld.GetKind() != Meld::ConcealedKong) AddMeld(seen, meld);
        }
    }
    // The lower limit of 0 keeps a kind that was counted more than four times from becoming a
    // large unsigned number.
    std::ranges::transform(seen, m_unseen.begin(), [](int copies) { return std::max(4 - copies, 0); });
}

void Planner::SelectBestFinalAssembly(const std::array<SuitSplit, 4>& suits) {
    const bool honoursGain = suits[Mj::Honours].eyeGain != 0;
    // A pair of honours is preferred whenever it gains anything. Otherwise the number suit with
    // the largest gain supplies the pair: gains of 12, 60 and 0 pick the second suit. If two are
    // equal, the earlier one wins.
    const auto bestNumbers = std::ranges::max_element(suits.begin(), suits.end() - 1, {}, &SuitSplit::eyeGain);
    const SuitSplit& eyeSuit = honoursGain ? suits[Mj::Honours] : *bestNumbers;
    const int gain = honoursGain ? suits[Mj::Characters].eyeGain : eyeSuit.eyeGain;
    for (const SuitSplit& suit : suits) {
        for (const Assembly& group : gain == 0 || &suit == &eyeSuit ? suit.withEye : suit.withoutEye) m_final.Add(group);
    }

    // With no pair or single but exactly two triplets, the first triplet is reduced to a pair. Its
    // third tile then has no group and gets no entry in `m_values`.
    if (m_final.Count(Pair) != 0 || m_final.Count(Single) != 0 || m_final.Count(Triplet) != 2) return;
    Assembly& first = *std::ranges::find(m_final, Triplet, &Assembly::kind);
    first = {first.index, Pair, 20};
    std::ranges::stable_sort(m_final, {}, &Assembly::index);
}

void Planner::SecondAdjust() {
    for (Assembly& group : m_final) {
        if (group.kind != Single) continue;
        if (IsNumber(group.index)) group.value = SingleValue(m_counts, group.index);
        // A single wind stays below a single dragon, so winds are discarded earlier.
        if (group.index >= Kind::White) ++group.value;
    }
}

void Planner::ChangeAssemblyToExpvValue() {
    for (const Assembly& group : m_final) {
        // In the upper half of a suit, the higher tile of an unfinished run is discarded first.
        const bool keepLower = (group.kind == Gap || group.kind == Row) && group.index % 9 >= 4;
        for (const int step : group.Steps()) m_values.push_back({group.index + step, group.value + (keepLower && step == 0)});
    }
}

// Picks a tile of the lowest value. Among equals, the one whose removal leaves the most kinds of
// winning tiles is chosen; if none leaves the hand waiting, it is the last in `m_values`, which is
// why the search for the minimum runs backwards.
int Planner::SearchDesertMJ() const {
    if (m_values.empty()) return kDrawnSlot;
    const TileValue least = *std::ranges::min_element(m_values.rbegin(), m_values.rend(), {}, &TileValue::value);
    int chosen = least.index;
    std::size_t mostWaits = 0;
    for (const auto [index, value] : m_values) {
        const std::size_t waits = value == least.value ? YesNoTin34(Without(m_counts, index, 1)).size() : 0;
        if (waits <= mostWaits) continue;
        mostWaits = waits;
        chosen = index;
    }
    const Hand& hand = m_player.hand;
    // The drawn tile's slot isn't searched. If the tile isn't found before it, `find` stops there
    // and the result is `kDrawnSlot` itself.
    return static_cast<int>(std::find(hand.begin(), hand.begin() + kDrawnSlot, AryToMj(chosen)) - hand.begin());
}

Tile Planner::CheckSelfGun() const {
    for (const Assembly& group : m_final) {
        const Tile tile = AryToMj(group.index);
        // The meld in `lastPon` is excluded, so a pung recorded there isn't raised to a kong.
        const bool raises = YesNoPonOnGUN(m_player, tile) && m_player.lastPon != Meld::Of(Meld::Pon, tile);
        if (group.kind == Single && (m_counts[group.index] == 4 || raises)) return tile;
    }
    return {};
}

Planner::Gain Planner::CheckCheaPonImportance(Tile tile, Mj::ClaimFlags type) const {
    const int index = tile.Index();
    Counts counts = m_counts;
    // The claimed tile is included, so a kong needs three copies in the hand and a pung two.
    const int copies = ++counts[index];
    if (type == Mj::Claim::Kong) return {copies == 4 ? Kong : None, CalCheaPonImportance(counts)};
    // With three honours in the hand, a pung is refused, since the fourth copy could serve only in
    // a kong. A number tile left over may still join a run.
    if (type == Mj::Claim::Pon) return {copies == 3 || (copies > 3 && !tile.IsHonour()) ? Pon : None, CalCheaPonImportance(counts)};

    Gain best;
    for (const Claim chow : {ChowHighest, ChowMiddle, ChowLowest}) {
        if (!tile.IsNumber() || tile.Rank() < PlaceOf(chow) || !HasRun(counts, index - PlaceOf(chow))) continue;
        Counts rest = counts;
        TakeRun(rest, index - PlaceOf(chow));
        // The claimed run counts as 1, and the remaining tiles are counted without it. Only a
        // larger result replaces the best, so the first of equal placements stays.
        if (const int sets = 1 + CalCheaPonImportance(rest); sets > best.sets) best = {chow, sets};
    }
    return best;
}

Planner::Claim Planner::CheckCanCheaPonGun(Tile tile, Mj::ClaimFlags offered) const {
    if (!tile.IsKind()) return None;
    Gain best{None, CalCheaPonImportance(m_counts)};
    for (const Mj::ClaimFlags type : {Mj::Claim::Chow, Mj::Claim::Pon, Mj::Claim::Kong}) {
        // The order of the types matters. If a chow raises the sets from 2 to 3, a pung that also
        // reaches 3 replaces it, and a kong with 3 would replace that.
        const Gain gain = offered & type ? CheckCheaPonImportance(tile, type) : Gain{};
        // A chow must add a set. For a pung or a kong, it is enough to have as many sets as with the best choice so far.
        const int needed = best.sets + (type == Mj::Claim::Chow);
        if (gain.claim != None && gain.sets >= needed) best = gain;
    }
    return best.claim;
}

bool Planner::CheckListenCheaPonGun(Claim claim, Tile tile) const {
    // A hand that isn't waiting yet has nothing to lose, so the claim is allowed without further
    // tests. From here on, the claim has to improve the existing wait.
    if (YesNoTin34(m_counts).empty()) return true;
    if (claim == None || !tile.IsKind()) return false;
    const int index = tile.Index();
    Counts counts = m_counts;
    ++counts[index];
    if (claim == Pon || claim == Kong) {
        const int copies = claim == Pon ? 3 : 4;
        if (counts[index] < copies) return false;
        counts = Without(counts, index, copies);
    } else {
        if (tile.Rank() < PlaceOf(claim) || !HasRun(counts, index - PlaceOf(claim))) return false;
        TakeRun(counts, index - PlaceOf(claim));
    }

    const int before = UnseenWinners(m_counts);
    // No discard is tried after a kong, and an equally good wait is enough.
    if (claim == Kong) return UnseenWinners(counts) >= before;
    // A chow or pung must be followed by a discard, so one discard has to leave more unseen
    // winning tiles than before.
    for (int discard = 0; discard < kKinds; ++discard) {
        if (counts[discard] && UnseenWinners(Without(counts, discard, 1)) > before) return true;
    }
    return false;
}

int Planner::UnseenWinners(const Counts& counts) const {
    int copies = 0;
    // Weights each winning kind by its unseen copies: two kinds with 3 and 1 left give 4, while a
    // kind with none left adds nothing.
    for (const Tile tile : YesNoTin34(counts)) copies += m_unseen[tile.Index()];
    return copies;
}

}
