#pragma once
#include "engine/tree/Layer.h"
#include "games/table/views/WaitingText.h"

namespace NiuNiu {

/// The middle of the table: what the player is waiting for, and the opening of a round.
class StatusView : public engine::Layer {
public:
    static StatusView* Create() { return engine::Make<StatusView>(); }
    bool Init() override;

    // Each of these replaces what shows.
    void Matching();
    void ShowBanner(const std::string& text);
    void ShowReady();
    void ClearState();

    void ShowFighting();  // after `ShowReady`
    void ShowLimiting();

private:
    void OnCancelAllocate();

    PvMobile::ui::View m_view;
    engine::Strong<Table::WaitingText> m_text;
};

}
