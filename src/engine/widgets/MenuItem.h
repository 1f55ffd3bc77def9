#pragma once
#include "engine/Callback.h"
#include "engine/tree/Node.h"

namespace engine {

/// An item of a `Menu`, which can be pressed. Its callback is called with the item.
class MenuItem : public Node {
public:
    static MenuItem* Create(Slot onClick = {});
    MenuItem();
    using Node::Init;
    bool Init(Slot onClick);

    void OnClick(Slot onClick) { m_onClick = std::move(onClick); }
    /// Sets an area that responds to touches in addition to the item itself, as fractions of the item's size: {0, 0, 1, 1} is the item.
    /// This helps fingers that land beside a small item. Where the area covers a part of another enabled item of the same menu, the other
    /// item gets the touch.
    void SetTouchArea(Rect area) { m_touchArea = area; }
    Rect TouchArea() const;
    // Functions that press, release and click the item. The menu calls them. Other code may call them too, also for items outside a menu.
    virtual void Selected() { m_selected = true; }
    virtual void Unselected() { m_selected = false; }
    virtual void Activate();  // calls the callback if the item is enabled

    bool IsSelected() const { return m_selected; }
    bool IsEnabled() const { return m_enabled; }
    virtual void SetEnabled(bool on) { m_enabled = on; }

protected:
    Slot m_onClick;

private:
    Rect m_touchArea{0, 0, 1, 1};
    bool m_selected = false, m_enabled = true;
};

}
