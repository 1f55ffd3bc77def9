#pragma once
#include "engine/tree/Node.h"

namespace PvMobile {

/// A panel of a screen: its picture, and the menu or layer that takes its touches. `BasePanelManager` puts both in their places.
class BasePanel {
public:
    virtual ~BasePanel() = default;
    engine::Node* GetPanel() const { return m_panel; }
    engine::Node* GetMenu() const { return m_menu; }
    void SetMenuPriority(int);  // makes the menu take touches; the number is ignored
    static bool IsTouched(const engine::Node* node, engine::Vec2 world);

protected:
    engine::Weak<engine::Node> m_panel, m_menu;  // set by derived classes; either can be this object itself
};

/// A base class that screens have in addition to their node class. It keeps the menus of all panels in one node and the panels in another,
/// so that the menus are all in front of the panels or all behind them.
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
