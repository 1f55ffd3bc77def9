#pragma once
#include "engine/tree/Node.h"

namespace LumoMJ {

/// Counts up the experience of a game in the final result, and down what the next level still needs.
class ExperienceCount {
public:
    void Build(engine::Node& root);

    /// Adds what he has earned to his career, unless its level is reached already.
    void Book();
    void ShowExp();  // one step, and the next by itself
    void SetVisible(bool visible);
    void Clear();

private:
    engine::Strong<engine::Node> m_earnedText, m_neededWords, m_neededText;
    int m_GetExp = 0, m_needed = 0, m_counter = 0;
};

}
