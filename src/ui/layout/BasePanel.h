#pragma once
#include "engine/tree/Node.h"

namespace PvMobile {

/// A panel of a screen: its picture, and the menu or layer that takes its touches. `BasePanelManager` puts both in their places.
class BasePanel {
public:
    virtual ~BasePanel() = default;
    engine::Node* GetPanel() const { return m_panel; }
    engine::Node* GetMenu() const { return m_menu; }
    void SetMenuPriority(int);  // lets a layer take touches; the order is that of drawing
    static bool IsTouched(const engine::Node* node, engine::Vec2 world);

protected:
    engine::Weak<engine::Node> m_panel, m_menu;  // set by the panel; may be the panel itself
};

/// Keeps a screen's panels apart from their menus, so that all menus lie above or below all panels. A second base of screens.
class BasePanelManager {
public:
    BasePanelManager() = default;
    virtual ~BasePanelManager() = default;

    void SetContainer(engine::Node* container, int z);
    void AddPanel(BasePanel* panel, int z);
    void SetPanelZOrder(int z);
    void SetMenuZOrder(int z);

private:
    engine::Strong<engine::Node> m_menus, m_panels;
};

}
