/*
 * Keeps an item's callback and calculates the area in which it responds to touches.
 */
#include "engine/widgets/MenuItem.h"

namespace engine {

MenuItem* MenuItem::Create(Slot onClick) { return Make<MenuItem>(std::move(onClick)); }

MenuItem::MenuItem() {
    SetAnchor(0.5f, 0.5f);
    SetPassesOpacity(true);
    SetPassesColour(true);
}

bool MenuItem::Init(Slot onClick) {
    m_onClick = std::move(onClick);
    return true;
}

Rect MenuItem::TouchArea() const {
    const auto [width, height] = ContentSize();
    // Area {-0.5, 0, 2, 1} on a 40 x 20 item gives {-20, 0, 80, 20}.
    return {m_touchArea.MinX() * width, m_touchArea.MinY() * height, m_touchArea.size.width * width, m_touchArea.size.height * height};
}

void MenuItem::Activate() {
    if (!m_enabled) return;
    // Keeps the item alive if its callback removes it.
    const Strong<MenuItem> keep(this);
    m_onClick(this);
}

}
