#pragma once
#include "engine/tree/Node.h"
#include "ui/View.h"

namespace Table {

/// One player's line of a `FinalSheet`. It has the size of the page, and its content lies at half that height.
class FinalLine : public engine::Node {
public:
    static FinalLine* Create() { return engine::Make<FinalLine>(); }

    void Fill(engine::Size page, bool isOwn, const std::string& nickname, const std::string& total, const std::string& third);
    engine::Vec2 GetAvatarPosition();  // in the world, once it is on its page; zero before it is filled

private:
    PvMobile::ui::View m_view;
};

}
