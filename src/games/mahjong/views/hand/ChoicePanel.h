#pragma once
#include <span>

#include "games/mahjong/wire/Tile.h"
#include "ui/buttons/AnimButton.h"

namespace LumoMJ {

/// The buttons with which the player chooses one of several chows or kongs. While the mouse is over a button, its tiles are raised in the
/// hand.
class ChoicePanel {
public:
    /// What a button chooses. The number is also the button's name. The button's tag says which kong, as an index of `kongs`, or which
    /// chow, as an `Mj::ChowType`.
    enum MenuIndex { Kong = 0, Chow = 1 };

    void Build(engine::Node& parent, int z, const engine::Slot& onClick);
    void ShowChows(std::uint8_t options, Mj::Tile discard);
    void ShowKongs(std::span<const Mj::Tile> kongs);
    void Hide();

private:
    struct Choice {
        engine::Strong<PvMobile::AnimButton> button;
        Mj::Tile hovered;  // sent to the hand while the mouse is over the button
    };

    void BuildChoice(Choice& choice, engine::Node& root, const std::string& name, MenuIndex kind, const engine::Slot& onClick);
    static void OnBtnStateChange(const Choice& choice, MenuIndex kind, PvMobile::MouseObj::State state);
    static void ShowTile(const Choice& choice, int place, Mj::Tile tile, float scale);

    engine::Strong<engine::Node> m_eatNode, m_gonNode;
    std::array<Choice, 3> m_chows;
    std::array<Choice, 4> m_kongs;  // no hand allows more than four kongs
    Velkor::Alive m_alive;
};

}
