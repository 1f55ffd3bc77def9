#pragma once
#include "engine/widgets/MenuItem.h"
#include "games/blackjack/wire/Codes.h"

namespace BlackJack {

/// The empty seats. A local player who watches can tap one to sit down.
class SitMenu {
public:
    void Build(engine::Node& table, engine::Callback<void(int seat)> onSit);

    void Enable(bool enable);
    void SetEmptySeats(std::vector<int> seats);

private:
    void Update();

    std::array<engine::Strong<engine::MenuItem>, kSeats> m_items;
    std::vector<int> m_empty;
    bool m_isEnabled = false;
};

}
