/*
 * Counts for each sheet how many loans hold it, and unloads it when the count falls to zero.
 */
#include "ui/motion/SheetLoan.h"

#include <map>

#include "engine/pictures/SpriteFrame.h"

namespace PvMobile {

namespace {

// Never destroyed: loans may end at process exit.
std::map<std::string, int>& Borrowers() {
    static auto& borrowers = *new std::map<std::string, int>;
    return borrowers;
}

}

bool SheetLoan::Add(const std::string& list, const std::string& picture) {
    const bool there = engine::SpriteFrames::HasSheet(list);
    if (there && !Borrowers().contains(list)) return true;  // other code has loaded it, and keeps it
    // A failed load leaves no count behind.
    if (!there && !engine::SpriteFrames::AddSheet(list, picture)) return false;
    ++Borrowers()[list];
    m_lists.push_back(list);
    return true;
}

void SheetLoan::Return() {
    // Empties the list first, so a second call, such as the destructor's, returns nothing twice.
    for (const std::string& list : std::exchange(m_lists, {})) {
        if (--Borrowers()[list] > 0) continue;
        Borrowers().erase(list);
        engine::SpriteFrames::RemoveSheet(list);
    }
}

}
