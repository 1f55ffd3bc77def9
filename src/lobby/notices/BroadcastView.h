#pragma once
#include "engine/tree/Node.h"

namespace PvMobile {

/// The marquee that shows the platform's broadcasts, one at a time when its owner asks.
class BroadcastView : public engine::Node {
public:
    static BroadcastView* Create(int /*showType*/, std::uint16_t /*gameId*/) { return engine::Make<BroadcastView>(); }

    void ShowBroadcastView() {}  // when one waits and none shows
    bool IsShowing() const { return false; }
    void ResetBroadcastView() {}
};

}
