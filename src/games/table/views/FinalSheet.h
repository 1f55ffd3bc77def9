#pragma once
#include "games/table/views/FinalLine.h"

namespace Table {

struct FinalSheetLook {
    const char* titleParent;  // node to which the title is added: "page", or "" for the screen
    float titleY;
    const char* thirdHeading = "經驗值";
};

/// The page with the final result of a game: three headings, a line for each player, and the buttons "continue" and "leaveGame".
/// The game's panel for the final result has it as a member.
class FinalSheet {
public:
    void Build(engine::Node& root, const FinalSheetLook& look, bool mayContinue, engine::Slot onContinue, engine::Slot onLeave);
    engine::Node& Page() { return m_view.Node("page"); }

    /// `index` 0 is the line at the top.
    void AddLine(FinalLine& line, int index);
    /// Returns the vertical position of a line, as a fraction of the page's height.
    static float HeightOf(int index) { return 0.678f - 0.141f * static_cast<float>(index); }

    void ShowChoice(bool on);  // shows or hides the buttons and the headings

private:
    PvMobile::ui::View m_view;
    bool m_mayContinue = false;
};

}
