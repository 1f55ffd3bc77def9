#pragma once
#include "games/table/views/FinalLine.h"

namespace Table {

struct FinalSheetLook {
    const char* titleParent;  // "page", or "" for the screen
    float titleY;
    const char* thirdHeading = "經驗值";
};

/// The page on which a game ends: a line for each player under three headings, and the buttons "continue" and "leaveGame".
/// A member of the game's final panel.
class FinalSheet {
public:
    void Build(engine::Node& root, const FinalSheetLook& look, bool mayContinue, engine::Slot onContinue, engine::Slot onLeave);
    engine::Node& Page() { return m_view.Node("page"); }

    /// Lines count from the top.
    void AddLine(FinalLine& line, int index);
    static float HeightOf(int index) { return 0.678f - 0.141f * static_cast<float>(index); }  // of the page

    void ShowChoice(bool on);  // the buttons, and the headings with them

private:
    PvMobile::ui::View m_view;
    bool m_mayContinue = false;
};

}
