#include "ui/layout/BasePanel.h"

#include "engine/tree/Layer.h"

namespace PvMobile {

using engine::Node;

void BasePanel::SetMenuPriority(int) {
    if (auto* layer = dynamic_cast<engine::Layer*>(m_menu.Get())) layer->SetTakesTouches(true);
}

bool BasePanel::IsTouched(const Node* node, engine::Vec2 world) {
    return node && node->IsVisible() && engine::Rect({}, node->ContentSize()).Contains(node->WorldToNode(world));
}

void BasePanelManager::SetContainer(Node* container, int z) {
    if (!container) return;
    m_menus = Node::Create();
    m_panels = Node::Create();
    container->AddChild(m_menus, z);
    container->AddChild(m_panels, z);
}

void BasePanelManager::AddPanel(BasePanel* panel, int z) {
    if (!panel || !m_panels) return;
    if (Node* picture = panel->GetPanel()) m_panels->AddChild(picture, z);
    if (Node* menu = panel->GetMenu()) m_menus->AddChild(menu, z);
}

void BasePanelManager::SetPanelZOrder(int z) {
    if (m_panels) m_panels->SetLocalZ(z);
}

void BasePanelManager::SetMenuZOrder(int z) {
    if (m_menus) m_menus->SetLocalZ(z);
}

}
