#pragma once
#include <vector>

#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

class TouchMj;

/// A tile that was picked to be given away.
struct BloodyCTC {
    Mj::Tile tile;
    int slot = 0;

    bool operator==(const BloodyCTC&) const = default;
};

/// Picking the tiles of the exchange before play.
class HandExchange {
public:
    explicit HandExchange(TouchMj& hand) : m_hand(hand) {}

    void StartBloodyChangeThreeCard();
    void setIsBloodyChangeThreeCard(bool on);
    bool IsActive() const { return m_active; }

    // A picked tile goes back; one too many takes the place of the oldest.
    void PickOfAnySuit(int slot);
    void PickOfOneSuit(int slot, bool automatic);  // three, in the thirteen-tile game

    /// Oldest first. It stays until the next start.
    const std::vector<BloodyCTC>& Selection() const { return m_selection; }
    void ClearSelection() { m_selection.clear(); }
    /// The picked tiles leave the hand.
    Mj::MjChangeCardData HandIn(const char* caller);

private:
    void Toggle(const BloodyCTC& pick, std::size_t most);
    int CountOfSuit(int suit) const;

    TouchMj& m_hand;
    bool m_active = false;
    std::vector<BloodyCTC> m_selection;
};

}
