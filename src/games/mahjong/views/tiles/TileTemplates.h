#pragma once
#include <span>

#include "engine/tree/Node.h"

namespace LumoMJ {

/// A scene with hidden tiles, which are copied to show a player's tiles. Their positions are relative to the player's `SeatAnchor`.
class TileTemplates : public engine::Node {
public:
    /// Finds a template by name. `pattern`, such as "Player%dStandMj%02d", gets the screen seat and the number. Null if there is none.
    engine::Node* Template(const char* pattern, int view, int number) const;

protected:
    bool Load(const char* file, const char* container);

private:
    engine::Strong<engine::Node> m_container;
};

class StandCard : public TileTemplates {
public:
    static constexpr char kPattern[] = "Player%dStandMj%02d";

    bool Init() override;
    /// Fills in the positions of thirteen tiles for each screen seat. Stops at the first tile that has no template.
    void SaveTotalMjCardPosition(std::span<engine::Vec2> positions) const;
};

/// Tiles that lie face up: melds, flowers, and the hands at the end.
class OpenCard : public TileTemplates {
public:
    bool Init() override;
};

class BackCard : public TileTemplates {
public:
    bool Init() override;
};

class StandCard16 : public StandCard {};
class OpenCard16 : public OpenCard {};
class BackCard16 : public BackCard {};

}
