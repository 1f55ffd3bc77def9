#pragma once
#include <deque>

#include "lobby/pages/PopoverLayer.h"

namespace PvMobile {

/// Pop-overs show one at a time; the others wait, as hidden children of the host.
class PopoverQueue {
public:
    explicit PopoverQueue(engine::Node& host) : m_host(host) {}

    bool Show(PopoverLayer* layer);  // false: another one shows or waits
    void Add(PopoverLayer* layer);   // to wait; the rating prize goes first
    void ShowNext();                 // unless one shows
    void OnHidden(const PopoverLayer* layer);

    bool Has(LOBBY_LAYER_TYPE type) const;
    PopoverLayer* Shown() const;  // null: none

private:
    void Adopt(PopoverLayer& layer) const;
    void Run(const engine::Strong<PopoverLayer>& layer);

    engine::Node& m_host;
    std::deque<engine::Strong<PopoverLayer>> m_waiting;
    engine::Weak<PopoverLayer> m_shown;
};

}
