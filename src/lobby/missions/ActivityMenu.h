#pragma once
#include "ui/buttons/MxMenuTag.h"

namespace PvMobile {

/// The tabs of a `MissionLayer`, with a light that moves to the selected one.
class ActivityMenu : public MxMenuTag {
public:
    static ActivityMenu* create(const std::vector<MxMenuItemImageTag*>& items) { return engine::Make<ActivityMenu>(items); }
    using MxMenuTag::Init;
    bool Init(const std::vector<MxMenuItemImageTag*>& items);

    void SelectFirstMenu();  // selects the first visible tab and calls its `onClick`

protected:
    void SelectEffect(MxMenuItemImageTag* item) override;

private:
    engine::Strong<engine::MenuItem> m_highlight;
};

}
