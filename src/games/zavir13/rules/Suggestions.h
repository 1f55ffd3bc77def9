#pragma once
#include "games/zavir13/rules/CardGen.h"

namespace Zavir13 {

/// The arrangements that the app suggests to the player for their hand. Arrangements whose piles have the same three types form a group.
/// The best group comes first.
class Suggestions {
public:
    explicit Suggestions(const Hand& hand);

    const std::vector<Arrangements>& Groups() const { return m_arrangementGroups; }
    const DEALLPUTCARD& FirstCandidate() const { return m_firstCandidate; }

    /// The highest `CardGen::GetUnLaunderPower` of all arrangements that were found for the hand.
    int UnlaunderMax() const { return m_unlaunderMax; }
    /// False if the arrangement looks like dumping: its rating is below a third of `UnlaunderMax`, or `UnlaunderMax` is 0.
    bool CheckUnlaunderPower(const DEALLPUTCARD& arrangement) const;

    static int GetPower(const DEALLPUTCARD& arrangement);  // weight by which the suggestions are sorted

private:
    Arrangements AutoSortCardAtFirstTime(const CardGen& hand);
    DEALLPUTCARD ArrangeByPile(CardGen hand);
    void Group(const DEALLPUTCARD& candidate);

    std::vector<Arrangements> m_arrangementGroups;
    DEALLPUTCARD m_firstCandidate;
    int m_unlaunderMax = 0;
};

}
