#pragma once
#include "ui/View.h"

namespace Table {

/// Places are fractions: of the board for the bars, of a bar for its texts.
struct OddsLayout {
    int rows = 0;  // of each of the two columns
    engine::Vec2 first;
    engine::Vec2 step;  // to the second column, and to the next row
    engine::Vec2 anchor = PvMobile::ui::kCentre;

    float nameX = 0.05f, figureX = 0.95f;
    float nameSize = 32, figureSize = 30;
    engine::Rgb nameColour{243, 243, 243}, figureColour{78, 249, 155};
};

/// Two columns of bars, each with a hand's name and what it pays; down the left one first. A member of whoever shows them.
class OddsBoard {
public:
    void Build(engine::Node& board, const OddsLayout& layout);

    engine::Label& Name(int bar) const { return *m_bars.at(bar).name; }
    engine::Label& Figure(int bar) const { return *m_bars.at(bar).figure; }

private:
    struct Bar {
        engine::Strong<engine::Label> name, figure;
    };
    std::vector<Bar> m_bars;
};

}
