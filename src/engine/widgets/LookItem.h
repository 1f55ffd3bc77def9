#pragma once
#include "engine/widgets/MenuItem.h"

namespace engine {

/// A menu item with a node for each state. If there is none for the pressed or disabled state, the normal one is shown.
class LookItem : public MenuItem {
public:
    static LookItem* Create(Node* normal, Node* pressed = nullptr, Node* disabled = nullptr, Slot onClick = {});
    static LookItem* CreateFromFiles(const std::string& normal, const std::string& pressed = {}, const std::string& disabled = {},
                                     Slot onClick = {});
    using MenuItem::Init;
    bool Init(Node* normal, Node* pressed, Node* disabled, Slot onClick);

    Node* Normal() const { return m_normal; }
    Node* Pressed() const { return m_pressed; }
    Node* Disabled() const { return m_disabled; }
    void SetNormal(Node* look);  // the item gets the size of this node
    void SetPressed(Node* look);
    void SetDisabled(Node* look);
    void Selected() override;
    void Unselected() override;
    void SetEnabled(bool on) override;

private:
    void Exchange(Strong<Node>& held, Node* look);
    void ShowLook();
    Strong<Node> m_normal, m_pressed, m_disabled;
};

}
