#pragma once
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

namespace engine {

/// A scrolling list that arranges widgets in a column or a row.
class ListView : public Widget, private ScrollDelegate {
public:
    enum Direction { Down = 1, Across = 2 };
    static ListView* Create();
    ListView();
    ~ListView() override;
    bool Init() override;

    void SetDirection(Direction direction);
    Direction GetDirection() const { return m_direction; }
    bool Bounces() const { return m_window->Bounces(); }
    void SetBounces(bool on) { m_window->SetBounces(on); }
    void SetItemsMargin(float margin);
    void PushItem(Widget* item);  // adds the item at the end, as `AddChild` with a widget does
    void InsertItem(Widget* item, std::size_t index);
    void SetItemModel(Widget* model) { m_model = model; }
    Widget* PushModelItem();  // adds a clone of the model and returns it; returns null if there is no model
    /// Replaces an item with another widget, in the list that contains the item. Returns false if no list contains it.
    static bool ReplaceItem(Node* item, Widget* fresh);
    void RemoveAllItems();
    const std::vector<Strong<Widget>>& Items() const { return m_items; }
    Widget* Item(std::size_t index) const;
    void LayOut();  // must be called after items have changed their sizes

    Node* Inner() const { return m_window->Container(); }
    Size InnerSize() const { return m_window->InnerSize(); }
    void SetInnerSize(Size size);       // enlarges `size` if need be: the inner area is never smaller than the list
    void JumpToPercent(float percent);  // 0 is the start, 100 the end
    void ScrollToPercent(float percent, float seconds = 0.5f);
    void ScrollBy(Vec2 distance);
    float Percent() const { return m_window->Percent(); }

    void SetTouchEnabled(bool on) override;
    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    void OnTouchEnded(Touch& touch) override;
    void OnTouchCancelled(Touch& touch) override;
    void CopyFrom(Widget* other) override;

    // The list's children are in its inner container.
    const std::vector<Strong<Node>>& Children() const override { return Inner()->Children(); }
    void RemoveChild(Node* child, bool cleanUp = true) override { Inner()->RemoveChild(child, cleanUp); }
    void RemoveAllChildren(bool cleanUp = true) override { Inner()->RemoveAllChildren(cleanUp); }
    bool ShowsChildrenAt(Vec2 world) const override { return m_window->ShowsChildrenAt(world); }

protected:
    Widget* NewOfKind() const override;
    void Insert(Node* child, int z, int tag, std::string name) override;
    void OnSizeChanged() override;
    virtual void OnContentMoved() {}  // called after each movement of the content

private:
    class Content;
    void OnScrolled(ScrollView&) override { OnContentMoved(); }
    void Forget(const Node* item);

    Strong<ScrollView> m_window;
    std::vector<Strong<Widget>> m_items;
    Strong<Widget> m_model;
    Direction m_direction = Down;
    float m_margin = 0;
};

}
