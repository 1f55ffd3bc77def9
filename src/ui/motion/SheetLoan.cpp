#include "ui/motion/SheetLoan.h"

#include "engine/pictures/SpriteFrame.h"

namespace PvMobile {

bool SheetLoan::Add(const std::string& list, const std::string& picture) {
    if (engine::SpriteFrames::HasSheet(list)) return true;
    if (!engine::SpriteFrames::AddSheet(list, picture)) return false;
    m_lists.push_back(list);
    return true;
}

void SheetLoan::Return() {
    for (const std::string& list : std::exchange(m_lists, {})) engine::SpriteFrames::RemoveSheet(list);
}

}
