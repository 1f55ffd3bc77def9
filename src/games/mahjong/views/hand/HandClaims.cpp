/*
 * Turns touches on tiles into a chosen chow or kong, and marks the discards that make the hand
 * ready. `HitEatSelect` and `HitOnGunSelect` collect the options and dim the tiles that belong to
 * none. The process methods then raise an option at the first touch and send it at the second,
 * while `CheckIsThrowEat` and `CheckIsThrowGun` send one without a touch. The shown option is kept
 * as an index in its list, with -1 for none, so it has no meaning once that list changes.
 */
#include "games/mahjong/views/hand/HandClaims.h"

#include "core/trace/Trace.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/tiles/TileDrawing.h"

namespace LumoMJ {

namespace Trace = Velkor::Trace;

namespace {

constexpr int kChowLift = 20;

bool IsSeat(int seat) { return seat >= 0 && seat < kSeats; }

void TraceHover(const char* event) { Trace::WriteInfo(" TouchMj::MeunSelectMoveProcess %s", event); }

}

std::vector<int> HandClaims::GetSelectMJIndexArray(const Hand& hand, Tile tile) {
    std::vector<int> slots;
    // An empty tile gives an empty list; without this test it would match the empty slots.
    for (int slot = kDrawnSlot; tile && slot >= 0; --slot) {
        if (hand[slot] == tile) slots.push_back(slot);
    }
    return slots;
}

// --- A chow

bool HandClaims::HitEatSelect(int seat, Tile discard) {
    using namespace Mj::ChowType;
    // Kept for later, since `SendChow` and `CheckIsThrowEat` need the discard after this method
    // has returned.
    m_eatTile = discard.Plain();
    if (!IsSeat(seat)) return false;
    // `AddPairs` reads the hand through `m_hand.Record()`, so the record must be chosen before.
    m_hand.UseRecord(Player[seat]);
    ClearChow();

    const Tile d = m_eatTile;
    const std::uint8_t options = Player[seat].chowOptions;
    if (options & Highest) AddPairs(d - 2, d - 1, Highest);
    // Both orders are added, so that each copy of either tile is in a pair and can be touched.
    // With a discard of 5 and 4 4 6 in the hand, the first call adds two pairs and the second adds
    // one.
    if (options & Middle) {
        AddPairs(d - 1, d + 1, Middle);
        AddPairs(d + 1, d - 1, Middle);
    }
    if (options & Lowest) AddPairs(d + 2, d + 1, Lowest);
    // Types are counted, not pairs: the three pairs from 4 4 6 are all Middle, which leaves
    // nothing to choose.
    if (!IsChoosingChow()) return false;

    // The dimming also affects input, because `HandTouch::Moved` ignores tiles that aren't opaque.
    for (int slot = 0; slot < TouchMj::kSlots; ++slot) m_hand.SetOpacityAt(slot, kTranslucent);
    for (const Pair& pair : m_pairs) {
        m_hand.SetOpacityAt(pair.first, kOpaque);
        m_hand.SetOpacityAt(pair.second, kOpaque);
    }
    // Until the player chooses, the record holds the type of the first pair. `SendChow` replaces
    // it with the chosen one.
    Player[seat].chowOptions = static_cast<std::uint8_t>(m_pairs.front().type);
    return true;
}

/// Adds a pair for each copy of `each` in the hand. The second tile is always the same copy of `other`, the one in the highest slot.
void HandClaims::AddPairs(Tile each, Tile other, int type) {
    const std::vector<int> partners = GetSelectMJIndexArray(m_hand.Record().hand, other);
    if (partners.empty()) return;
    for (const int slot : GetSelectMJIndexArray(m_hand.Record().hand, each)) {
        // Pairs of one type are added in succession, so a look at the last pair is enough to
        // notice a new type. The two calls for Middle count once.
        if (m_pairs.empty() || m_pairs.back().type != type) ++m_typeCount;
        m_pairs.push_back({slot, partners.front(), type});
    }
}

void HandClaims::EatSelectProcess(int slot) {
    if (!m_hand.TileAt(slot)) return;
    // `HandTouch` calls this for another tile as soon as it is pressed, but for the selected tile
    // only on release.
    if (slot != m_hand.GetSelectedSlot()) {
        if (ShowPairWith(slot, "EatSelectProcess")) TouchMj::PlayPickSound();
        return;
    }
    if (m_nowEatSet < 0) return Trace::WriteInfo("[ERROR] !!!?? m_nowEatSet == -1 ");
    // A copy, since `SendChow` ends by clearing `m_pairs`.
    const Pair pair = m_pairs[m_nowEatSet];
    m_hand.Table().getTouchModelMenu()->MenuClose(true);  // otherwise the player could still press 過 (pass)
    SendChow(pair);
}

void HandClaims::EatSelectMoveProcess(int slot) {
    if (ShowPairWith(slot, "EatSelectMoveProcess")) TouchMj::PlayPickSound();
}

void HandClaims::ShowChowWith(Tile tile) {
    TraceHover("E_PS_EAT_CHOICE_WHICH_ONE");
    const std::vector<int> slots = GetSelectMJIndexArray(m_hand.Record().hand, tile);
    if (!slots.empty()) ShowPairWith(slots.front(), "MeunSelectMoveProcess");
}

bool HandClaims::ShowPairWith(int slot, const char* caller) {
    // Must come before `m_nowEatSet` changes, because the raised tiles are found through it.
    LiftShownPair(0);
    // If a tile belongs to several pairs, the first one wins, in the order in which `HitEatSelect`
    // added them.
    const auto pair = std::ranges::find_if(m_pairs, [slot](const Pair& each) { return each.first == slot || each.second == slot; });
    m_nowEatSet = pair == m_pairs.end() ? -1 : static_cast<int>(pair - m_pairs.begin());
    if (m_nowEatSet < 0) return false;
    Trace::WriteInfo("[%s] nowEatSet:%d", caller, m_nowEatSet);
    Trace::WriteInfo("[%s] select 1:%d, 2:%d", caller, pair->first, pair->second);
    LiftShownPair(kChowLift);
    return true;
}

void HandClaims::LiftShownPair(int lift) {
    if (m_nowEatSet < 0) return;
    m_hand.SetMultiSelectMJY(m_pairs[m_nowEatSet].first, lift);
    m_hand.SetMultiSelectMJY(m_pairs[m_nowEatSet].second, lift);
}

bool HandClaims::CheckIsThrowEat() {
    if (m_nowEatSet < 0 && !IsChoosingChow()) return false;
    // If no pair is shown, the index -1 becomes 0, the first pair. The test above makes sure that
    // there is one.
    const Pair pair = m_pairs[std::max(m_nowEatSet, 0)];
    m_hand.Table().getTouchModelMenu()->MenuClose(true);
    m_hand.EatLock(m_eatTile);
    SendChow(pair);
    return true;
}

void HandClaims::SendChow(const Pair& pair) {
    m_hand.Record().chowOptions = static_cast<std::uint8_t>(pair.type);
    m_hand.OpenTouch(false, false);
    m_hand.SendEat(m_eatTile, pair.type);
    ClearChow();
}

// Ends the choice without sending anything.
void HandClaims::EatClose() {
    m_hand.ResetMjXY();
    ClearChow();
}

void HandClaims::ClearChow() {
    m_pairs.clear();
    m_typeCount = 0;
    m_nowEatSet = -1;
}

// --- A kong

bool HandClaims::HitOnGunSelect(int seat) {
    if (!IsSeat(seat)) return false;
    m_hand.UseRecord(Player[seat]);
    m_kongs = YesNoOnGUN(Player[seat], *gp);
    m_kongCount = static_cast<int>(m_kongs.size());
    // A single kong needs no choice, but it stays in `m_kongs` for `KongOptions`.
    if (!IsChoosingKong()) return false;

    // The suit is the index and the value its place, so the suits come in the order 0, 2, 1, 3.
    // `m_kongOption` and the argument of `SendKong` are indices in the sorted list.
    constexpr int kPlaceOfSuit[] = {0, 2, 1, 3};
    std::ranges::stable_sort(m_kongs, {}, [&](Tile tile) { return kPlaceOfSuit[tile.Suit()]; });
    for (int slot = 0; slot < TouchMj::kSlots; ++slot)
        m_hand.SetOpacityAt(slot, std::ranges::count(m_kongs, m_hand.TileAt(slot)) ? kOpaque : kTranslucent);
    ForgetShownKong();
    return true;
}

// `IsKongShown()` must be tested first, since `m_kongOption` is -1 if no kong is shown.
bool HandClaims::IsKongShown(int slot) const { return IsKongShown() && m_hand.TileAt(slot) == m_kongs[m_kongOption]; }

// The second touch may hit another copy of the tile, because tiles are compared here and not
// slots.
void HandClaims::GunSelectProcess(int slot) { IsKongShown(slot) ? SendShownKong() : GunSelectMoveProcess(slot); }

void HandClaims::GunSelectMoveProcess(int slot) {
    // Lowers the tiles of the previous touch while `m_kongSlot` still points to them.
    LiftAll(m_hand.TileAt(m_kongSlot), 0);
    const auto option = std::ranges::find(m_kongs, m_hand.TileAt(slot));
    m_kongSlot = slot;
    // A tile without a kong gives -1: nothing is raised, and the next touch can't send.
    m_kongOption = option == m_kongs.end() ? -1 : static_cast<int>(option - m_kongs.begin());
    if (IsKongShown()) LiftAll(*option, TouchMj::kPickLift);
    TouchMj::PlayPickSound();
}

// Only raises the tiles. `m_kongOption` stays as it is, so pointing at a button doesn't count as
// the first touch.
void HandClaims::ShowKongOf(Tile tile) {
    TraceHover("E_PS_GON_CHOICE_WHICH_ONE");
    m_hand.ResetMjXY();
    LiftAll(tile, TouchMj::kPickLift);
}

void HandClaims::LiftAll(Tile tile, int lift) {
    for (const int slot : GetSelectMJIndexArray(m_hand.Record().hand, tile)) m_hand.SetMultiSelectMJY(slot, lift);
}

void HandClaims::SendShownKong() {
    // Read before the calls below, so that a reset during them can't change what is sent.
    const int option = m_kongOption;
    m_hand.Table().getAlarmControl()->SetIsGetMj(false);
    m_hand.Table().getTouchModelMenu()->MenuClose(true);
    SendKong(option);
}

bool HandClaims::CheckIsThrowGun() {
    if (!IsChoosingKong()) return false;
    m_hand.Table().getTouchModelMenu()->MenuClose(true);
    // Takes the first kong in the sorted list, even if another one is raised.
    SendKong(0);
    return true;
}

void HandClaims::SendKong(int option) {
    m_hand.OpenTouch(false, false);
    m_hand.SendOnGon(m_kongs[option]);
    ForgetShownKong();
}

void HandClaims::GonClose() {
    // Must come before `ForgetShownKong`, which loses the slot.
    LiftAll(m_hand.TileAt(m_kongSlot), 0);
    EndKongChoice();
    ForgetShownKong();
}

// --- A ready hand

void HandClaims::HitTinSelect(int seat) {
    if (!IsSeat(seat)) return;
    const tagPLAYER_ori& player = Player[seat];
    m_hand.UseRecord(Player[seat]);
    for (int slot = 0; slot < TouchMj::kSlots; ++slot) {
        Hand rest = player.hand;
        // Plays the discard on a copy: the drawn tile fills the gap. For the drawn tile's own
        // slot, this changes nothing.
        rest[slot] = rest[kDrawnSlot];
        // Empty slots and locked tiles stay translucent, whatever the rest of the hand would be.
        const bool mayGo = player.hand[slot] && !m_hand.IsLocked(player.hand[slot]);
        m_hand.SetOpacityAt(slot, mayGo && !CanTin(rest, player, *gp, false).empty() ? kOpaque : kTranslucent);
    }
}

}
