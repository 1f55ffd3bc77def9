#pragma once
#include "engine/tree/Node.h"
#include "ui/View.h"

namespace Table {

/// One player's line on a `FinalSheet`. The node is as large as the page, and its content is at half the height.
class FinalLine : public engine::Node {
public:
    static FinalLine* Create() { return engine::Make<FinalLine>(); }

    /// `page` is the size of the sheet's page, and `third` the text below its third heading.
    void Fill(engine::Size page, bool isOwn, const std::string& nickname, const std::string& total, const std::string& third);
    /// Returns a place in world coordinates, so this node must already be on the page. (0, 0) before `Fill`.
    engine::Vec2 GetAvatarPosition();

private:
    PvMobile::ui::View m_view;
};

}
