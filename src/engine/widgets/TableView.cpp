#include "engine/widgets/TableView.h"

#include "engine/widgets/Menu.h"

namespace engine {

namespace {

class Busy {
public:
    explicit Busy(bool& flag) : m_flag(flag) { m_flag = true; }
    ~Busy() { m_flag = false; }
    Busy(const Busy&) = delete;

private:
    bool& m_flag;
};

}

TableCell* TableCell::Create() { return Make<TableCell>(); }

TableView* TableView::Create(TableSource* source, Size view) { return Make<TableView>(source, view); }

TableView::TableView() { SetDirection(ScrollDirection::Down); }
TableView::~TableView() = default;

bool TableView::Init(TableSource* source, Size view) {
    if (!ScrollView::Init(view, nullptr)) return false;
    m_source = source;
    ReloadData();
    return true;
}

void TableView::SetTableDelegate(TableDelegate* delegate) {
    m_tableDelegate = delegate;
    SetDelegate(delegate);
}

void TableView::SetViewSize(Size view) {
    // The rows at the top of the view stay there.
    const float fromTop = Container() ? Offset().y - MinOffset().y : 0;
    ScrollView::SetViewSize(view);
    SetInnerSize(IsAcross() ? Size{m_positions.back(), view.height} : Size{view.width, m_positions.back()});
    if (!IsAcross() && m_positions.size() > 1) SetOffset({Offset().x, MinOffset().y + fromTop});
    FillView();
}

// --- Rows

void TableView::UpdatePositions() {
    const std::size_t count = m_source ? m_source->CellCount(this) : 0;
    m_positions.assign(1, 0);
    m_positions.reserve(count + 1);
    for (std::size_t i = 0; i < count; ++i) {
        const Size size = m_source ? m_source->CellSizeAt(this, i) : Size();
        m_positions.push_back(m_positions.back() + (IsAcross() ? size.width : size.height));
    }
    SetViewSize(ViewSize());
}

void TableView::ReloadData() {
    Unhighlight();
    while (!m_used.empty()) Free(m_used.size() - 1);
    UpdatePositions();
    SetOffset({0, IsAcross() ? 0 : MinOffset().y});
}

std::size_t TableView::RowAt(float distance) const {
    if (distance < 0 || distance > m_positions.back() || m_positions.size() < 2) return TableCell::kNoIndex;
    const auto next = std::upper_bound(m_positions.begin(), m_positions.end() - 1, distance);
    return static_cast<std::size_t>(next - m_positions.begin()) - 1;
}

std::size_t TableView::IndexAt(Vec2 offset) const { return RowAt(IsAcross() ? offset.x : m_positions.back() - offset.y); }

Vec2 TableView::OffsetOf(std::size_t index) const {
    if (index + 1 >= m_positions.size()) return {};
    if (IsAcross()) return {m_positions[index], 0};
    return {0, m_positions.back() - m_positions[index + 1]};
}

void TableView::ContentMoved() {
    FillView();
    ScrollView::ContentMoved();
}

void TableView::FillView() {
    if (m_filling || !m_source || !Container()) return;
    const Busy busy(m_filling);  // creating a row may scroll the table, which calls this function again
    const float zoom = Zoom(), length = m_positions.back();
    const Vec2 corner = -Offset() / zoom;
    const Size view = ViewSize() / zoom;
    float begin = IsAcross() ? corner.x : corner.y, end = begin + (IsAcross() ? view.width : view.height);
    if (!IsAcross()) std::tie(begin, end) = std::pair(length - end, length - begin);

    const bool any = m_positions.size() > 1 && end > 0 && begin < length;
    const std::size_t first = any ? RowAt(std::max(begin, 0.0f)) : 0;
    std::size_t last = first;  // index after the last visible row
    if (any) {
        while (last + 1 < m_positions.size() && (last == first || m_positions[last] < end)) ++last;
    }

    for (std::size_t i = m_used.size(); i-- > 0;) {
        if (m_used[i]->Index() < first || m_used[i]->Index() >= last) Free(i);
    }
    for (std::size_t index = first; index < last; ++index) {
        if (CellInView(index)) continue;
        const Strong<TableCell> cell(m_source ? m_source->CellAt(this, index) : nullptr);
        if (!cell) continue;
        std::erase(m_free, cell);  // a source that keeps its cells may return a free one without `FreeCell`
        cell->SetIndex(index);
        cell->SetAnchor(0, 0);
        cell->SetPosition(OffsetOf(index));
        Container()->AddChild(cell);
        const auto place = std::find_if(m_used.begin(), m_used.end(), [=](const Strong<TableCell>& used) { return used->Index() > index; });
        m_used.insert(place, cell);
    }
}

void TableView::Free(std::size_t place) {
    const Strong<TableCell> cell = m_used[place];
    m_used.erase(m_used.begin() + static_cast<std::ptrdiff_t>(place));
    cell->Reset();
    if (cell->Parent() == Container()) Container()->RemoveChild(cell);
    m_free.push_back(cell);
}

void TableView::UpdateCell(std::size_t index) {
    for (std::size_t i = 0; i < m_used.size(); ++i) {
        if (m_used[i]->Index() != index) continue;
        Free(i);
        return FillView();
    }
}

TableCell* TableView::CellInView(std::size_t index) const {
    for (const auto& cell : m_used) {
        if (cell->Index() == index) return cell;
    }
    return nullptr;
}

TableCell* TableView::FreeCell() {
    if (m_free.empty()) return nullptr;
    const Strong<TableCell> cell = std::move(m_free.back());
    m_free.pop_back();
    cell->Retain();
    cell->ReleaseLater();
    return cell;
}

void TableView::ClearFreeCells() { const auto gone = std::exchange(m_free, {}); }

// --- Taps

bool TableView::OnTouchBegan(Touch& touch) {
    const bool onlyStops = IsFlying(this);
    if (!ScrollView::OnTouchBegan(touch)) return false;
    if (m_touches.size() != 1) {
        Unhighlight();
        return true;
    }
    if (onlyStops) return true;
    // A tap on a menu item is also a tap on the row. Taps on other nodes that swallow touches aren't.
    if (touch.swallower && !dynamic_cast<Menu*>(touch.swallower)) return true;
    m_touchedIndex = IndexAt(touch.LocationIn(*Container()));
    m_touched = CellInView(m_touchedIndex);
    if (m_touched && m_tableDelegate) m_tableDelegate->OnCellHighlighted(this, m_touched);
    return true;
}

void TableView::OnTouchMoved(Touch& touch) {
    ScrollView::OnTouchMoved(touch);
    if (HasMoved()) Unhighlight();
}

void TableView::OnTouchEnded(Touch& touch) {
    const Strong<TableCell> cell(m_touched.Get());
    const std::size_t index = m_touchedIndex;
    Unhighlight();
    ScrollView::OnTouchEnded(touch);
    // The callback of a menu item may have reloaded the table meanwhile.
    const bool same = cell && cell->Index() == index;
    if (same && IsWholeChainVisible() && Rect({}, ViewSize()).Contains(touch.LocationIn(*this)) && m_tableDelegate)
        m_tableDelegate->OnCellTouched(this, cell);
}

void TableView::OnTouchCancelled(Touch& touch) {
    ScrollView::OnTouchCancelled(touch);
    Unhighlight();
}

void TableView::Unhighlight() {
    const Strong<TableCell> cell(m_touched.Get());
    m_touched = nullptr;
    m_touchedIndex = TableCell::kNoIndex;
    if (cell && m_tableDelegate) m_tableDelegate->OnCellUnhighlighted(this, cell);
}

}
