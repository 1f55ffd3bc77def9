#pragma once
#include "games/zavir13/rules/CardGen.h"

namespace Zavir13 {

/// The arrangements that a hand is offered, in groups of the same three pile types, the heaviest group first.
class Suggestions {
public:
    explicit Suggestions(const Hand& hand);

    const std::vector<Arrangements>& Groups() const { return m_arrangementGroups; }
    const DEALLPUTCARD& FirstCandidate() const { return m_firstCandidate; }

    /// The best that the hand can do, by `CardGen::GetUnLaunderPower`. Who offers less than a third of it dumps his hand.
    int UnlaunderMax() const { return m_unlaunderMax; }
    bool CheckUnlaunderPower(const DEALLPUTCARD& arrangement) const;

    static int GetPower(const DEALLPUTCARD& arrangement);  // its weight

private:
    Arrangements AutoSortCardAtFirstTime(const CardGen& hand);
    DEALLPUTCARD ArrangeByPile(CardGen hand);
    void Group(const DEALLPUTCARD& candidate);

    std::vector<Arrangements> m_arrangementGroups;
    DEALLPUTCARD m_firstCandidate;
    int m_unlaunderMax = 0;
};

}
