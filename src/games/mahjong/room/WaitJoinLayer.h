#pragma once
#include <array>

#include "engine/scenes/Timeline.h"
#include "engine/tree/Layer.h"

namespace LumoMJ {

/// A waiting screen for a table, which lights up a star for each player who arrives. The app doesn't use it at present: tables show the
/// lobby's `PvMobile::WaitJoinLayer`.
class WaitJoinLayer : public engine::Layer {
public:
    static WaitJoinLayer* Create() { return engine::Make<WaitJoinLayer>(); }
    bool Init() override;

    void Show();
    void Hide();
    void UpdatePendingNumber(int players);  // 4 means that the table is full
    int GetPendingNumber() const { return m_pendingNumber; }

private:
    using Moves = engine::Strong<engine::Timeline>;
    struct Place {
        engine::Strong<engine::Node> star;
        std::array<Moves, 2> lights;
    };
    struct Opening {
        engine::Strong<engine::Node> caption;
        Moves moves;
    };

    Moves AddMoves(const std::string& nodeName, const char* file);
    Opening AddOpening(const char* nodeName, const char* caption, const char* file);
    static void Light(const Place& place, bool on);
    void ShowNumber(int index);  // hides all numbers if there is no such index
    void ShowFull();
    void Open();
    void EndOpening();

    engine::Strong<engine::Node> m_root, m_bar, m_leave;
    std::array<Place, 4> m_places;                          // the local player's is the first
    std::array<engine::Strong<engine::Node>, 3> m_numbers;  // numbers of missing players: 3, 2, 1
    Opening m_open, m_pk;
    int m_pendingNumber = 0;
};

}
