#pragma once
#include <optional>
#include <vector>

#include "engine/input/Input.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/MenuItem.h"

namespace engine {

/// A layer with menu items, to which it passes touches. Its position is (0, 0) by default.
class Menu : public Layer {
public:
    static Menu* Create(const std::vector<MenuItem*>& items = {});
    Menu();
    ~Menu() override;
    bool Init() override;
    bool Init(const std::vector<MenuItem*>& items);
    void SetAnchor(Vec2 anchor) override;  // doesn't move the menu, unlike other layers; see `AlignInRow`
    using Node::SetAnchor;

    bool IsEnabled() const { return m_enabled; }
    void SetEnabled(bool on) { m_enabled = on; }
    /// Arranges the items in a row or a column whose middle is the menu's position. Hidden items keep their place. If the anchor's x isn't
    /// 0.5, a row begins at the menu's position.
    void AlignInRow(float padding = 5);
    void AlignInColumn(float padding = 5);
    /// Sets a fixed priority for touches (see `Input`), which replaces the menu's place in the scene. 0 removes it.
    void SetTouchPriority(int priority);
    MenuItem* ItemAt(Vec2 world) const;  // returns the visible and enabled item at this point, or null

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
    std::optional<int> m_finger;    // id of the touch that presses an item
    Strong<TouchListener> m_first;  // listener with the fixed priority; null if there is none
    int m_priority = 0;
    bool m_enabled = true;
};

}
