#pragma once
#include "engine/tree/Node.h"

namespace LumoMJ {

/// A part of the final result. Counts up the experience that the player has gained in the game, and counts down what they still need for
/// the next level.
class ExperienceCount {
public:
    void Build(engine::Node& root);

    /// Adds the experience of this game to the player's career, unless they already have more than the next level needs.
    void Book();
    void ShowExp();  // counts up, one number every 0.1 s
    void SetVisible(bool visible);
    void Clear();

private:
    engine::Strong<engine::Node> m_earnedText, m_neededWords, m_neededText;
    int m_GetExp = 0, m_needed = 0, m_counter = 0;
};

}
