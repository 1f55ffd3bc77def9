#pragma once
#include "engine/tree/Node.h"
#include "ui/View.h"

class MaskLayer;

namespace Table {

/// A game's help: a frame with pages to swipe, in front of the darkened table. It covers the screen, and is hidden at first.
class HelpBook : public engine::Node {
public:
    static constexpr engine::Size kPageSize{850, 546};

    /// Creates a page from the rows. They are added to the scene file, if it is given, or else to an empty page.
    static engine::Node* MakePage(const PvMobile::ui::Rows& rows, const std::string& sceneFile = {});
    static HelpBook* Create(const std::vector<engine::Node*>& pages, engine::Vec2 framePlace = PvMobile::ui::kCentre);
    HelpBook();
    ~HelpBook() override;
    using Node::Init;
    bool Init(const std::vector<engine::Node*>& pages, engine::Vec2 framePlace);

    void ShowHelp() { Show(true); }
    void HideHelp() { Show(false); }
    void OnClickShowHelp(engine::Object* sender);  // shows the help, with a click sound
    void OnClickHideHelp(engine::Object* sender);

private:
    void Show(bool on);

    PvMobile::ui::View m_view;
    engine::Strong<MaskLayer> m_mask;
};

}
