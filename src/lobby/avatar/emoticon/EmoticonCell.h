#pragma once
#include "lobby/avatar/emoticon/EmoticonObjectEntry.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

/// The cell of one emote, with its icon. Cells are made so wide that a whole number of them fills the screen.
class EmoticonCell : public BaseCell {
public:
    static constexpr float kSide = 200;  // width and height of the icon, in pixels

    static EmoticonCell* create(const EmoticonObjectEntry& entry, const Pv2::FacialData& face) {
        return engine::Make<EmoticonCell>(entry, face);
    }
    using BaseCell::Init;
    bool Init(const EmoticonObjectEntry& entry, const Pv2::FacialData& face);

    engine::Size GetCellSize() override { return ContentSize(); }

    std::uint8_t roleId = 0, facialId = 0;
};

}
