/*
 * Shows and hides a panel, with `m_moving` as a latch that the first `RunShow` or `RunHide` sets
 * and `Hide` releases.
 */
#include "lobby/pages/PopoverLayer.h"

#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "engine/Events.h"

namespace PvMobile {

PopoverLayer* PopoverLayer::create(LOBBY_LAYER_TYPE type) {
    auto* layer = new PopoverLayer(type);
    layer->ReleaseLater();
    return layer;
}

PopoverLayer::PopoverLayer(LOBBY_LAYER_TYPE type) : m_type(type) { SetTag(0); }

void PopoverLayer::Show() {
    SetVisible(true);
    SetTag(1);
}

void PopoverLayer::Hide() {
    m_moving = false;
    SetVisible(false);
    // Sent last, so that listeners find the panel already hidden and the latch released.
    engine::Events::Send(LobbyEvent::kHidePopover, this);
}

void PopoverLayer::RunShow() {
    if (!std::exchange(m_moving, true)) Show();
}

void PopoverLayer::RunHide() {
    if (!std::exchange(m_moving, true)) Hide();
}

}
