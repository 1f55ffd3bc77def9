#pragma once
#include "engine/tree/Node.h"

namespace PvMobile {

/// The strip near the top of the screen that shows the waiting notices, one at a time.
class ActivityMessageView : public engine::Node {
public:
    static ActivityMessageView* Create() { return engine::Make<ActivityMessageView>(); }
};

}
