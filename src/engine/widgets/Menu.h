#pragma once
#include <optional>
#include <vector>

#include "engine/input/Input.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/MenuItem.h"

namespace engine {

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
