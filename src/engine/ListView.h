#pragma once
#include "engine/Widget.h"

namespace engine {

/// Widgets below or beside each other, scrolled by drags.
class ListView : public Widget {
public:
    enum Direction { Down = 1, Across = 2 };
    static ListView* Create();
    ListView();
    bool Init() override;

    void SetDirection(Direction direction);
    Direction GetDirection() const { return m_direction; }
    void SetBounces(bool on) { m_bounces = on; }
    void SetItemsMargin(float margin);
    void PushItem(Widget* item);
    void InsertItem(Widget* item, std::size_t index);
    void SetItemModel(Widget* model) { m_model = model; }
    Widget* PushModelItem();  // a clone of the model
    void RemoveItem(std::size_t index);
    void RemoveAllItems();
    const std::vector<Strong<Widget>>& Items() const { return m_items; }
    Widget* Item(std::size_t index) const;

    Node* Inner() const { return m_innerContainer; }
    Size InnerSize() const;
    void SetInnerSize(Size size);
    void JumpToPercent(float percent);  // 0 the start, 100 the end
    void ScrollToPercent(float percent, float seconds = 0.5f);
    void ScrollToStart(float seconds = 0.5f) { ScrollToPercent(0, seconds); }
    void ScrollToEnd(float seconds = 0.5f) { ScrollToPercent(100, seconds); }
    void ScrollBy(Vec2 distance);
    float Percent() const;
    /// Called with the list and the index of the item that was let go inside.
    void OnSelect(Callback<void(Object*, int index)> onSelect) { m_onSelect = std::move(onSelect); }

    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    void OnTouchEnded(Touch& touch) override;
    void OnTouchCancelled(Touch& touch) override;
    void CopyFrom(Widget* other) override;
    /// A touch that began on an item: the list scrolls with it once it has moved far enough.
    void ItemTouched(Widget* item, WidgetTouch phase, Touch& touch);

protected:
    Widget* NewOfKind() const override;
    void OnSizeChanged() override;
    void OnFrame(float dt) override;
    void Visit(Renderer& renderer, const Affine& parentToWorld) override;
    virtual void OnContentMoved() {}
    void MoveTo(Vec2 innerPosition);
    void LayOut();

private:
    std::vector<Strong<Widget>> m_items;
    Strong<Node> m_innerContainer;
    Strong<Widget> m_model;
    Callback<void(Object*, int index)> m_onSelect;
    Direction m_direction = Down;
    float m_margin = 0;
    bool m_bounces = false, m_dragging = false;
    Vec2 m_speed, m_scrollFrom, m_scrollTo;
    float m_scrollSeconds = 0, m_scrolled = 0;
};

}
