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

/// Lets the player pick the tiles for the exchange.
class HandExchange {
public:
    explicit HandExchange(TouchMj& hand) : m_hand(hand) {}

    void StartBloodyChangeThreeCard();
    void setIsBloodyChangeThreeCard(bool on);
    bool IsActive() const { return m_active; }

    // Picking a tile a second time takes it back. If the player picks too many, the oldest one is taken back.
    void PickOfAnySuit(int slot);
    void PickOfOneSuit(int slot, bool automatic);  // for the thirteen-tile game, where players give away three tiles of one suit

    /// The picked tiles, oldest first. `HandIn` doesn't clear this list.
    const std::vector<BloodyCTC>& Selection() const { return m_selection; }
    void ClearSelection() { m_selection.clear(); }
    /// Removes the picked tiles from the hand and returns them.
    Mj::MjChangeCardData HandIn(const char* caller);

private:
    void Toggle(const BloodyCTC& pick, std::size_t most);
    int CountOfSuit(int suit) const;

    TouchMj& m_hand;
    bool m_active = false;
    std::vector<BloodyCTC> m_selection;
};

}
