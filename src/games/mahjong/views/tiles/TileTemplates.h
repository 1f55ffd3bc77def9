#pragma once
#include <span>

#include "engine/tree/Node.h"

namespace LumoMJ {

/// A scene of hidden tiles that are copied to be shown. Their places count from their seat's anchor.
class TileTemplates : public engine::Node {
public:
    /// By a pattern for the view and the number, such as "Player%dStandMj%02d". Null: there is none.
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
    /// Thirteen places a seat; it ends at the first that is missing.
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
