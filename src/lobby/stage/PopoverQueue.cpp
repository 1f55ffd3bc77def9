#include "lobby/stage/PopoverQueue.h"

#include <algorithm>

#include "ui/layers/MsgBoxMgr.h"

namespace PvMobile {

bool PopoverQueue::Show(PopoverLayer* layer) {
    if (!layer || Shown() || !m_waiting.empty()) return false;
    Adopt(*layer);
    Run(layer);
    return true;
}

void PopoverQueue::Add(PopoverLayer* layer) {
    if (!layer || layer == Shown() || std::ranges::count(m_waiting, layer, &engine::Strong<PopoverLayer>::Get)) return;
    Adopt(*layer);
    layer->SetVisible(false);
    m_waiting.emplace(layer->getLayerType() == LOBBY_LAYER_RATING_PRIZE ? m_waiting.begin() : m_waiting.end(), layer);
}

void PopoverQueue::ShowNext() {
    if (Shown() || m_waiting.empty()) return;
    const engine::Strong<PopoverLayer> next = m_waiting.front();
    m_waiting.pop_front();
    Run(next);
}

void PopoverQueue::OnHidden(const PopoverLayer* layer) {
    if (m_waiting.empty()) MsgBoxMgr::GetInstance()->setDelayShow(false);
    if (layer && Shown() && layer->getLayerType() == Shown()->getLayerType()) m_shown = nullptr;
}

bool PopoverQueue::Has(LOBBY_LAYER_TYPE type) const {
    return (Shown() && Shown()->getLayerType() == type) ||
           std::ranges::count(m_waiting, type, [](const auto& layer) { return layer->getLayerType(); });
}

PopoverLayer* PopoverQueue::Shown() const { return m_shown && m_shown->Parent() ? m_shown.Get() : nullptr; }

void PopoverQueue::Adopt(PopoverLayer& layer) const {
    constexpr int kOverMenus = 7, kOverNotices = 12;
    if (!layer.Parent()) m_host.AddChild(&layer, layer.getLayerType() == LOBBY_LAYER_NEWS ? kOverNotices : kOverMenus);
}

void PopoverQueue::Run(const engine::Strong<PopoverLayer>& layer) {
    m_shown = layer.Get();  // set before `RunShow`, which may hide the pop-over again at once
    layer->RunShow();
}

}
