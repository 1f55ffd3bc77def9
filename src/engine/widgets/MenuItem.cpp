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

void MenuItem::Activate() {
    if (!m_enabled) return;
    const Strong<MenuItem> keep(this);
    m_onClick(this);
}

}
