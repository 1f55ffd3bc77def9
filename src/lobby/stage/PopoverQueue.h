#pragma once
#include <deque>

#include "lobby/pages/PopoverLayer.h"

namespace PvMobile {

/// Shows pop-overs one at a time. The others wait as hidden children of `host`.
class PopoverQueue {
public:
    explicit PopoverQueue(engine::Node& host) : m_host(host) {}

    bool Show(PopoverLayer* layer);  // does nothing and returns false if another one is shown or waits
    void Add(PopoverLayer* layer);   // adds it to the end of the queue, or to the front if it is a `RatingPrizeLayer`
    void ShowNext();                 // does nothing while a pop-over is shown
    void OnHidden(const PopoverLayer* layer);

    bool Has(LOBBY_LAYER_TYPE type) const;
    PopoverLayer* Shown() const;  // null if none is shown

private:
    void Adopt(PopoverLayer& layer) const;
    void Run(const engine::Strong<PopoverLayer>& layer);

    engine::Node& m_host;
    std::deque<engine::Strong<PopoverLayer>> m_waiting;
    engine::Weak<PopoverLayer> m_shown;
};

}
