/*
 * Keeps an action's target and turns elapsed time into the shares passed to `Update`, ending with
 * exactly 1.
 */
#include "engine/motion/Action.h"

#include "engine/tree/Node.h"

namespace engine {

Action* Action::AsPart() {
    Action* part = m_running || m_isPart ? Clone() : this;
    if (part) part->m_isPart = true;
    return part;
}

void Action::Start(Node* target) { m_target = target; }

void Action::Stop() { m_target = nullptr; }

void TimedAction::Start(Node* target) {
    Action::Start(target);
    m_elapsed = 0;
}

float TimedAction::Step(float dt) {
    // The frames' lengths don't add up to the duration exactly.
    constexpr double kNearly = 1e-5;
    m_elapsed += dt;
    if (m_elapsed + kNearly < m_duration) {
        Update(static_cast<float>(m_elapsed / m_duration));
        return -1;
    }
    // Ending up to 1e-5 s early would give a negative number, which means "continues", hence the
    // lower bound. With duration 0.5, 0.45 elapsed and dt 0.1, about 0.05 is left.
    const double left = std::clamp(m_elapsed - m_duration, 0.0, static_cast<double>(dt));
    Update(1);
    return static_cast<float>(left);
}

bool TimedAction::GoTo(float share) {
    Update(share);
    return true;
}

}
