#pragma once
#include <optional>
#include <vector>

#include "engine/Input.h"
#include "engine/Layer.h"
#include "engine/Sprite.h"

namespace engine {

/// Something in a menu that can be pressed. Its handler is called with the item.
class MenuItem : public Node {
public:
    static MenuItem* Create(Slot onClick = {});
    MenuItem();
    using Node::Init;
    bool Init(Slot onClick);

    void OnClick(Slot onClick) { m_onClick = std::move(onClick); }
    // The menu calls these; code may call them too, also for items outside a menu.
    virtual void Selected() { m_selected = true; }
    virtual void Unselected() { m_selected = false; }
    virtual void Activate();  // calls the handler while the item is enabled
    bool IsSelected() const { return m_selected; }
    bool IsEnabled() const { return m_enabled; }
    virtual void SetEnabled(bool on) { m_enabled = on; }

protected:
    Slot m_onClick;

private:
    bool m_selected = false, m_enabled = true;
};

/// An item with a look for each state. Without a pressed or disabled one the normal one stays.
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
    void SetNormal(Node* look);  // the size follows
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

/// Several items in one place; a tap shows the next and then calls the handler with the toggle.
class ToggleItem : public MenuItem {
public:
    static ToggleItem* Create(const std::vector<MenuItem*>& items, Slot onClick = {});
    std::size_t Index() const { return m_index; }
    void SetIndex(std::size_t index);  // calls nothing
    MenuItem* Shown() const;
    void Selected() override;
    void Unselected() override;
    void Activate() override;
    void SetEnabled(bool on) override;

private:
    std::vector<Strong<MenuItem>> m_items;
    std::size_t m_index = 0;
};

/// Gives the touches of its area to its items. Stands at (0, 0) unless it is placed.
class Menu : public Layer {
public:
    static Menu* Create(const std::vector<MenuItem*>& items = {});
    Menu();
    ~Menu() override;
    bool Init() override;
    bool Init(const std::vector<MenuItem*>& items);
    void SetAnchor(Vec2 anchor) override;  // only chooses where a row begins
    using Node::SetAnchor;

    bool IsEnabled() const { return m_enabled; }
    void SetEnabled(bool on) { m_enabled = on; }
    /// A row or a column about the menu's place; hidden items keep their room. With an anchor x other than 0.5 a row begins there.
    void AlignInRow(float padding = 5);
    void AlignInColumn(float padding = 5);
    /// In place of the scene's order, whenever the menu is in the scene. 0 goes back to it.
    void SetTouchPriority(int priority);
    MenuItem* ItemAt(Vec2 world) const;  // that would answer a touch there

    // The four steps, open to code that binds them to a listener of its own.
    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    void OnTouchEnded(Touch& touch) override;
    void OnTouchCancelled(Touch& touch) override;

protected:
    void OnEnter() override;
    void OnExit() override;

private:
    void Press(MenuItem* item);

    Weak<MenuItem> m_pressed;
    std::optional<int> m_finger;    // that presses it
    Strong<TouchListener> m_first;  // with the fixed priority
    int m_priority = 0;
    bool m_enabled = true;
};

}
