/*
 * Keeps a player's hand, flowers, melds and discards in order. Except for the hand, these lists
 * are filled from the front without gaps, because the first empty entry marks their end and the
 * next free place.
 */
#include "games/mahjong/data/PlayerRecord.h"

#include <utility>

namespace LumoMJ {
namespace {

void SortHeld(std::span<Tile> slots) {
    for (auto low = slots.begin(); low != slots.end(); ++low) {
        // Swaps among occupied slots: 5, empty, 3 becomes 3, empty, 5.
        if (*low) std::iter_swap(low, std::min_element(low, slots.end()));  // an empty slot has the greatest value, so it stays
    }
}

}

void PlayerSortMJ(Hand* hand, FlowerList* flowers) {
    if (hand) SortHeld(std::span(*hand).first(kDrawnSlot));
    if (flowers) SortHeld(*flowers);
}

void PlayerResortMJ(Hand& hand) {
    // At least one slot is empty here, so at most 16 tiles are placed and `slot` can't drop below
    // 0.
    if (Filled(hand).size() < hand.size()) {
        const Hand before = std::exchange(hand, {});
        int slot = kDrawnSlot;
        for (const Tile tile : before) {
            if (tile) hand[--slot] = tile;
        }
    }
    PlayerSortMJ(&hand, nullptr);
}

void PlayerShiftMJ(Hand& hand) {
    // Copies from the top down because the ranges overlap; whatever was in slot 16 is lost.
    std::move_backward(hand.begin(), hand.end() - 1, hand.end());
    hand.front() = {};
}

int PlayerAddFlowerMJ(FlowerList& flowers, Tile flower) {
    const std::size_t place = Filled(flowers).size();
    if (place < flowers.size()) flowers[place] = flower;
    return static_cast<int>(place);
}

void PlayerSaveEatPonGun(tagPLAYER_ori& player, Meld::Kind kind, Tile tile, int place) {
    const std::size_t free = Filled(player.melds).size();
    // A sixth meld is dropped, and `lastPon` stays unchanged too.
    if (free == player.melds.size()) return;
    player.melds[free] = Meld::Of(kind, tile, place);
    if (kind == Meld::Pon) player.lastPon = player.melds[free];
}

bool PlayerRaisePon(tagPLAYER_ori& player, Tile tile) {
    const auto pon = std::ranges::find(player.melds, Meld::Of(Meld::Pon, tile));
    if (pon == player.melds.end()) return false;
    *pon = Meld::Of(Meld::ExposedKong, tile);
    return true;
}

void PlayerAddSeaMJ(tagPLAYER_ori& player, Tile tile) {
    if (player.seaCount < std::ssize(player.sea)) player.sea[player.seaCount++] = tile;
}

}
