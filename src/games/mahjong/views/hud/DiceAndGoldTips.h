#pragma once
#include <vector>

#include "games/mahjong/views/Scene.h"
#include "games/mahjong/wire/Tile.h"

namespace LumoMJ {

/// The part of the HUD that shows what makes this round worth more: three equal dice, and gold cards.
class DiceAndGoldTips {
public:
    void openDiceAndGoldTips(bool open);  // closing forgets the gold cards
    void ZoomInDice(int die, int multiple);
    void ZoomInGoldCards(const std::vector<Mj::Tile>& cards);
    /// Shows these gold cards. Without `replace`, only adds the first of them to those that are shown. There is room for five.
    void getGoldCards(const std::vector<Mj::Tile>& cards, bool replace, bool instant);
    const std::vector<Mj::Tile>& GoldCards() const { return m_cards; }

protected:
    ~DiceAndGoldTips() = default;
    void BuildTips(engine::Node& root);
    /// Shows or hides the explanation of the gold cards or dice at this point. Returns false if they aren't there, or while an explanation
    /// appears by itself.
    bool ExplainGold(engine::Vec2 point, bool show) { return Explain(*m_goldFrame, point, show); }
    bool ExplainDice(engine::Vec2 point, bool show) { return Explain(*m_diceFrame, point, show); }

private:
    void BuildGoldCards();
    void getDice(int die);
    void ReplaceGoldCards(bool instant);
    void AddGoldCard(std::size_t index);
    void ShowIcon(std::size_t index, bool turnedUp);
    void PopUp(engine::Node& words);
    bool Explain(engine::Node& frame, engine::Vec2 point, bool show);

    engine::Strong<engine::Node> m_panel, m_goldFrame, m_diceFrame;
    std::array<Animated, 5> m_slots;
    Animated m_die, m_dieEffect, m_dieZoom;
    std::vector<Mj::Tile> m_cards;
    float m_baseWidth = 0, m_cardStep = 0;
    bool m_open = false, m_diceShown = false, m_mayExplain = true;
};

}
