/*
 * Arranges widgets in a column or a row inside the container of a scroll view. `m_items` holds
 * them in list order, beside the container's own children, and `Content` keeps the two in step
 * when a child is removed. Changes of items or size lead to `LayOut`, which sets the scrolled area
 * and then the positions. The list receives the touches itself and passes them on to the scroll
 * view.
 */
#include "engine/widgets/ListView.h"

namespace engine {

/// The inner container. It tells the list when an item has been removed, for example by the item itself.
class ListView::Content : public Node {
public:
    explicit Content(ListView* list) : m_list(list) {}
    void RemoveChild(Node* child, bool cleanUp) override {
        // Keeps the child alive until the list has forgotten it, even if the container held the
        // last reference.
        const Strong<Node> keep(child);
        Node::RemoveChild(child, cleanUp);
        if (m_list) m_list->Forget(child);
    }

private:
    friend class ListView;
    ListView* m_list;
};

ListView* ListView::Create() { return Make<ListView>(); }

ListView::ListView() {
    // The container must be a `Content`, because the destructor casts `Inner()` to it without a
    // check.
    m_window = ScrollView::Create({}, Strong<Content>::Adopt(new Content(this)));
    m_window->SetTakesTouches(false);  // the list passes its own touches on to it
    m_window->SetDirection(ScrollDirection::Down);
    m_window->SetBounces(false);
    m_window->SetDelegate(this);
    AddInner(m_window, 0);
}

ListView::~ListView() {
    // Others may still hold the container, so its pointer back to the list is cleared. Later
    // removals then skip `Forget`.
    static_cast<Content*>(Inner())->m_list = nullptr;
    m_window->SetDelegate(nullptr);
}

bool ListView::Init() {
    SetIgnoresContentSize(false);
    SetTouchEnabled(true);
    return Widget::Init();
}

// --- Items

void ListView::SetDirection(Direction direction) {
    m_direction = direction;
    m_window->SetDirection(direction == Across ? ScrollDirection::Across : ScrollDirection::Down);
    LayOut();
    JumpToPercent(0);
}

void ListView::SetItemsMargin(float margin) {
    m_margin = margin;
    LayOut();
}

void ListView::PushItem(Widget* item) { InsertItem(item, m_items.size()); }

void ListView::InsertItem(Widget* item, std::size_t index) {
    if (!item) return;
    const Strong<Widget> keep(item);
    // Must come before the insertion: if the item is already in this list, its removal calls
    // `Forget`, which would erase the new entry as well. The index therefore counts without the
    // item: moving A to 2 in A, B, C gives B, C, A.
    item->RemoveFromParent(false);
    m_items.insert(m_items.begin() + static_cast<std::ptrdiff_t>(std::min(index, m_items.size())), keep);
    Inner()->AddChild(item);
    LayOut();
}

void ListView::Insert(Node* child, int z, int tag, std::string name) {
    child->SetTag(tag);
    child->SetName(name);
    if (auto* item = dynamic_cast<Widget*>(child)) {
        PushItem(item);
        // Set afterwards, because `PushItem` adds the item without a z order.
        item->SetLocalZ(z);
    } else {
        // Other nodes scroll with the content, but aren't items, so `LayOut` doesn't place them.
        Inner()->AddChild(child, z);
    }
}

Widget* ListView::PushModelItem() {
    Widget* item = m_model ? m_model->Clone() : nullptr;
    // Without a model the item is null, which `InsertItem` ignores.
    PushItem(item);
    return item;
}

bool ListView::ReplaceItem(Node* item, Widget* fresh) {
    auto* content = item && fresh ? dynamic_cast<Content*>(item->Parent()) : nullptr;
    ListView* list = content ? content->m_list : nullptr;
    if (!list) return false;
    const auto place = std::find(list->m_items.begin(), list->m_items.end(), item);
    if (place == list->m_items.end()) return false;
    // The entry changes before the old item is removed, so `Forget` finds nothing to erase and
    // `place` stays the right position. `old` keeps the item alive until the end.
    const Strong<Widget> old = std::exchange(*place, fresh);
    content->AddChild(fresh, old->LocalZ());
    content->RemoveChild(old, false);
    list->LayOut();
    return true;
}

Widget* ListView::Item(std::size_t index) const { return index < m_items.size() ? m_items[index].Get() : nullptr; }

void ListView::RemoveAllItems() {
    // With `m_items` already empty, `Forget` doesn't lay out the list again for each item.
    const auto items = std::exchange(m_items, {});
    for (const auto& item : items) Inner()->RemoveChild(item);
    LayOut();
}

void ListView::Forget(const Node* item) {
    if (std::erase_if(m_items, [=](const Strong<Widget>& one) { return one == item; }) > 0) LayOut();
}

void ListView::LayOut() {
    const bool across = m_direction == Across;
    const Size list = ContentSize();
    const auto length = [=](const Node& item) {
        return across ? item.ContentSize().width * item.ScaleX() : item.ContentSize().height * item.ScaleY();
    };
    // Starts one margin below zero, because n items have n - 1 gaps. Three items of 50 with a
    // margin of 10 give -10 + 180 = 170.
    float whole = m_items.empty() ? 0 : -m_margin;
    for (const auto& item : m_items) whole += length(*item) + m_margin;
    SetInnerSize(across ? Size{whole, list.height} : Size{list.width, whole});

    // A column is aligned at its left edge, a row at its middle.
    float at = across ? 0 : InnerSize().height;
    // A column starts at the top of the inner area, which can be higher than all items together,
    // so a short column stays at the top. With an inner height of 200, an item 50 high with its
    // anchor at 0.5 gets y 175, and with a margin of 10 the next top edge is 140.
    for (const auto& item : m_items) {
        const Vec2 anchor = item->IsPlacedByAnchor() ? item->Anchor() : Vec2{};
        const Size size{item->ContentSize().width * item->ScaleX(), item->ContentSize().height * item->ScaleY()};
        if (across) {
            item->SetPosition(at + size.width * anchor.x, (list.height - size.height) / 2 + size.height * anchor.y);
            at += size.width + m_margin;
        } else {
            item->SetPosition(size.width * anchor.x, at - size.height * (1 - anchor.y));
            at -= size.height + m_margin;
        }
    }
}

// --- Places

void ListView::SetInnerSize(Size size) {
    // Keep the distance that the list has been scrolled down, if possible.
    const float fromTop = m_window->Offset().y - m_window->MinOffset().y;
    const Size list = ContentSize();
    m_window->SetInnerSize({std::max(size.width, list.width), std::max(size.height, list.height)});
    const Vec2 least = m_window->MinOffset(), most = m_window->MaxOffset();
    // If the least y was -200 and the offset -150, `fromTop` is 50. When the least y becomes -300,
    // the new offset is -250, so the same items stay in view.
    const Vec2 kept{std::clamp(m_window->Offset().x, least.x, most.x), std::clamp(least.y + fromTop, least.y, most.y)};
    if (kept != m_window->Offset()) m_window->SetOffset(kept);
}

void ListView::OnSizeChanged() {
    // The view size comes first, because `LayOut` reads the offset limits of the window.
    m_window->SetViewSize(ContentSize());
    LayOut();
}

void ListView::JumpToPercent(float percent) { m_window->SetOffset(m_window->OffsetAt(percent)); }

void ListView::ScrollToPercent(float percent, float seconds) { m_window->SetOffsetAnimated(m_window->OffsetAt(percent), seconds); }

void ListView::ScrollBy(Vec2 distance) { m_window->SetOffset(m_window->Offset() + distance); }

// --- Touches

void ListView::SetTouchEnabled(bool on) {
    Widget::SetTouchEnabled(on);
    ListenAsScroller();
}

bool ListView::OnTouchBegan(Touch& touch) {
    if (!Widget::OnTouchBegan(touch)) return false;
    // The window gets the touch only if the list has accepted it.
    m_window->OnTouchBegan(touch);
    return true;
}

void ListView::OnTouchMoved(Touch& touch) {
    m_window->OnTouchMoved(touch);
    Widget::OnTouchMoved(touch);
}

void ListView::OnTouchEnded(Touch& touch) {
    // Read before the window handles the end of the touch, which may reset it.
    const bool scrolled = m_window->HasMoved();
    m_window->OnTouchEnded(touch);
    if (scrolled) return Widget::OnTouchCancelled(touch);  // a drag doesn't count as a click
    Widget::OnTouchEnded(touch);
}

void ListView::OnTouchCancelled(Touch& touch) {
    m_window->OnTouchCancelled(touch);
    Widget::OnTouchCancelled(touch);
}

// --- Copies

Widget* ListView::NewOfKind() const { return ListView::Create(); }

void ListView::CopyFrom(Widget* other) {
    if (auto* list = dynamic_cast<ListView*>(other)) {
        m_margin = list->m_margin;
        // The copy shares the model instead of cloning it. The items aren't copied here.
        m_model = list->m_model;
        SetBounces(list->Bounces());
        SetDirection(list->m_direction);
    }
    Widget::CopyFrom(other);
}

}
