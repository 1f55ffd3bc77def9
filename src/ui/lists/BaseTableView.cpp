#include "ui/lists/BaseTableView.h"

#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "ui/layout/DisplayFix.h"

using engine::Size;
using engine::Vec2;

BaseTableView::BaseTableView() = default;
BaseTableView::~BaseTableView() = default;

bool BaseTableView::Init(Size view, engine::ScrollDirection direction) {
    if (!CellTable::Init(view, direction)) return false;
    const bool down = direction == engine::ScrollDirection::Down;
    SetTableAnchorPoint({0.5f, down ? 0 : 0.5f});
    SetTablePosition(PvMobile::DisplayFix::Percent({0.5f, down ? 0 : 0.5f}));
    return true;
}

// --- Rows

void BaseTableView::AddCell(BaseCell* cell) {
    if (!cell) return;
    cell->setIndex(static_cast<int>(m_cells.size()));
    m_cells.emplace_back(cell);
}

void BaseTableView::ClearCell() {
    m_cells.clear();
    ReloadData();
    Table().ClearFreeCells();
}

BaseCell* BaseTableView::UpdateCell(std::size_t index) {
    if (index >= m_cells.size()) return nullptr;
    m_cells[index]->UpdateData();
    return m_cells[index];
}

void BaseTableView::Refresh(float spacing) {
    ReloadData();
    UpdateDotMenu(spacing);
}

Size BaseTableView::CellSizeAt(engine::TableView*, std::size_t index) {
    return index < m_cells.size() ? m_cells[index]->GetCellSize() : Size{};
}

engine::TableCell* BaseTableView::CellAt(engine::TableView*, std::size_t index) {
    return index < m_cells.size() ? m_cells[index].Get() : nullptr;
}

// --- Places

Vec2 BaseTableView::GetCellContentOffset(std::size_t index) const {
    if (index >= m_cells.size()) return Table().Offset();
    const Vec2 least = Table().MinOffset(), most = Table().MaxOffset();
    const bool across = Table().Direction() == engine::ScrollDirection::Across;
    Vec2 offset{0, across ? 0 : least.y};
    for (std::size_t i = 0; i < index; ++i) {
        const Size size = m_cells[i]->GetCellSize();
        offset += across ? Vec2{-size.width, 0} : Vec2{0, size.height};
    }
    return {std::clamp(offset.x, least.x, most.x), std::clamp(offset.y, least.y, most.y)};
}

void BaseTableView::ScrollToIndex(std::size_t index, bool animated) {
    if (animated) {
        Table().SetOffsetAnimated(GetCellContentOffset(index), 0.15f);
    } else {
        Table().SetOffset(GetCellContentOffset(index));
    }
}

void BaseTableView::AsyncBackInAction(float delay) {
    for (const auto& cell : Table().CellsInView()) {
        const Vec2 place = cell->Position();
        if (place.y < 0 || place.y > engine::Screen::VisibleSize().height) continue;
        const auto order = static_cast<float>(cell->Index());
        const float width = CellSizeAt(nullptr, cell->Index()).width;
        cell->StopAllActions();
        cell->SetPosition(place - Vec2{width * 0.5f + width * 0.05f * order, 0});
        cell->RunAction(engine::Sequence({engine::Delay(delay + 0.05f * order), engine::MoveTo(0.1f, place)}));
    }
}

// --- The selected row

void BaseTableView::AddSelectedCellBg(const std::string& image) {
    m_selected = engine::Sprite::Create(image);
    m_selected->SetAnchor(0.5f, 0.5f);
    m_selected->SetPosition(PvMobile::DisplayFix::Percent({2, 0}));  // out of sight
    Table().Container()->AddChild(m_selected, -1);
}

void BaseTableView::MoveSelectedCellBg(float duration, Vec2 cellPosition) {
    if (!m_selected) return;
    m_selected->StopAllActions();
    m_selected->RunAction(engine::MoveTo(duration, cellPosition + CellSize(nullptr).At(0.5f, 0.5f)));
}
