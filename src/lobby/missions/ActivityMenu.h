#pragma once
#include "ui/buttons/MxMenuTag.h"

namespace PvMobile {

/// The tabs of a table's mission layer, with a light that glides to the selected one.
class ActivityMenu : public MxMenuTag {
public:
    static ActivityMenu* create(const std::vector<MxMenuItemImageTag*>& items) { return engine::Make<ActivityMenu>(items); }
    using MxMenuTag::Init;
    bool Init(const std::vector<MxMenuItemImageTag*>& items);

    void SelectFirstMenu();  // of those that show, and calls its handler

protected:
    void SelectEffect(MxMenuItemImageTag* item) override;

private:
    engine::Strong<engine::MenuItem> m_highlight;
};

}
