#pragma once
#include "ui/View.h"

namespace Table {

/// The layout of an `OddsBoard`. The places of the bars are fractions of its background. The places of the texts are fractions of their
/// bar.
struct OddsLayout {
    int rows = 0;  // in each of the two columns
    engine::Vec2 first;
    engine::Vec2 step;  // x leads to the second column, y to the next row
    engine::Vec2 anchor = PvMobile::ui::kCentre;

    float nameX = 0.05f, figureX = 0.95f;
    float nameSize = 32, figureSize = 30;
    engine::Rgb nameColour{243, 243, 243}, figureColour{78, 249, 155};
};

/// A pay table: two columns of bars, each with the name of a hand and what it pays. Bar 0 is at the top left, and the next one below it.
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
