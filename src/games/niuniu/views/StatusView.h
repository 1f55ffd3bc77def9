#pragma once
#include "engine/tree/Layer.h"
#include "games/table/views/WaitingText.h"

namespace NiuNiu {

/// The middle of the table: what the player must do or is waiting for, and the opening of a round.
class StatusView : public engine::Layer {
public:
    static StatusView* Create() { return engine::Make<StatusView>(); }
    bool Init() override;

    // Each of these functions replaces what the view shows.
    void Matching();
    void ShowBanner(const std::string& text);
    void ShowReady();
    void ClearState();

    // `ShowFighting` and `ShowLimiting` add to what the view shows.
    void ShowFighting();  // the second part of the animation that opens a round; call it after `ShowReady`
    void ShowLimiting();  // says how much money the chosen bet needs

private:
    void OnCancelAllocate();

    PvMobile::ui::View m_view;
    engine::Strong<Table::WaitingText> m_text;
};

}
