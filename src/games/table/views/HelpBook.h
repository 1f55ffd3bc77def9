#pragma once
#include "engine/tree/Node.h"
#include "ui/View.h"

class MaskLayer;

namespace Table {

/// A game's rules: pages that are swiped in a frame over the darkened table. It covers the screen, and is hidden at first.
class HelpBook : public engine::Node {
public:
    static constexpr engine::Size kPageSize{850, 546};

    /// Rows on the scene file of that name, or on an empty page.
    static engine::Node* MakePage(const PvMobile::ui::Rows& rows, const std::string& sceneFile = {});
    static HelpBook* Create(const std::vector<engine::Node*>& pages, engine::Vec2 framePlace = PvMobile::ui::kCentre);
    HelpBook();
    ~HelpBook() override;
    using Node::Init;
    bool Init(const std::vector<engine::Node*>& pages, engine::Vec2 framePlace);

    void ShowHelp() { Show(true); }
    void HideHelp() { Show(false); }
    void OnClickShowHelp(engine::Object* sender);  // the same, with the click
    void OnClickHideHelp(engine::Object* sender);

private:
    void Show(bool on);

    PvMobile::ui::View m_view;
    engine::Strong<MaskLayer> m_mask;
};

}
