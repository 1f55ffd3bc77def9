/*
 * Wraps a paged table in a layer and acts as its source and delegate. Touches on rows are passed
 * on to the `BaseCell`, and page turns come back through `OnChangePageCallback`, which moves the
 * highlighted dot. The dots need their pictures and position first, because `UpdateDotMenu` does
 * nothing without them. It must be called again when the number of pages changes.
 */
#include "ui/lists/CellTable.h"

#include "engine/Loop.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"

CellTable::CellTable() = default;

CellTable::~CellTable() {
    if (!m_table) return;
    // The table has pointers to this object and may be held elsewhere, so they are cleared first.
    // Without a successful `Init`, there is no table.
    m_table->SetTableDelegate(nullptr);
    m_table->SetSource(nullptr);
}

bool CellTable::Init(engine::Size view, engine::ScrollDirection direction) {
    if (!Layer::Init()) return false;
    m_table = PvMobile::MxTableViewPaged::Create(nullptr, view);
    m_table->SetDirection(direction);
    m_table->SetSource(this);
    m_table->SetTableDelegate(this);
    AddChild(m_table);
    return true;
}

void CellTable::SetTableSize(engine::Size view) {
    m_table->SetViewSize(view);
    ReloadData();
}

void CellTable::SetVisible(bool visible) {
    Layer::SetVisible(visible);
    // The table is told separately because it also shows or hides its slider. The dots may hang
    // under another parent, so they wouldn't follow this layer.
    m_table->SetVisible(visible);
    ShowDots(visible);
}

// --- Rows

void CellTable::OnCellHighlighted(engine::TableView*, engine::TableCell* cell) {
    if (auto* base = dynamic_cast<BaseCell*>(cell)) base->Selected();
    m_needsRestart = true;
}

void CellTable::OnCellUnhighlighted(engine::TableView*, engine::TableCell* cell) {
    if (auto* base = dynamic_cast<BaseCell*>(cell)) base->UnSelected();
}

void CellTable::OnCellTouched(engine::TableView*, engine::TableCell* cell) {
    auto* base = dynamic_cast<BaseCell*>(cell);
    if (base && m_table->TakesTouches()) base->OnTouched();
}

void CellTable::OnScrolled(engine::ScrollView&) { m_table->UpdateSliderPercent(); }

// --- Pages

void CellTable::MoveNextPage() {
    // With paging enabled, each turn sets this flag again through the callback, so the caller must
    // reset it before the next one.
    if (m_needsRestart) return;
    const int next = m_table->CurrentPage() + 1;
    m_table->MovePage(next < m_table->GetMaxPage() ? next : 0);
}

void CellTable::OnChangePageCallback(int page) {
    m_needsRestart = true;
    ShowPage(page);
}

void CellTable::ShowPage(int page) {
    if (!m_dots) return;
    for (const auto& child : m_dots->Children()) {
        auto* dot = dynamic_cast<engine::LookItem*>(child.Get());
        if (!dot) continue;
        if (dot->Tag() == page) {
            dot->Selected();
        } else {
            dot->Unselected();
        }
    }
}

void CellTable::SetDotMenuImg(const std::string& normal, const std::string& selected) {
    m_dot = normal;
    m_currentDot = selected;
}

void CellTable::SetDotMenuPosition(engine::Node* parent, engine::Vec2 position) {
    if (!m_dots) {
        m_dots = engine::Menu::Create();
        m_dots->SetEnabled(false);  // or a tap would change the look of a dot
        AddChild(m_dots, 5);
        // `m_dotCount` is still 0 here, so the dots stay hidden until `UpdateDotMenu` has counted
        // more than one page.
        ShowDots(IsVisible());
    }
    if (parent) parent->AddChild(m_dots, 50);
    m_dots->SetPosition(position);
}

void CellTable::UpdateDotMenu(float spacing) {
    if (!m_dots || m_dot.empty() || m_currentDot.empty()) return;
    m_dotCount = m_table->GetMaxPage();
    ShowDots(IsVisible());
    // Dots are only added. If there are fewer pages than before, the additional dots stay.
    while (static_cast<int>(m_dots->ChildCount()) < m_dotCount) {
        auto* dot = engine::LookItem::CreateFromFiles(m_dot, m_currentDot);
        // The tag is the page index that `ShowPage` compares: the count before adding, so 0 for
        // the first dot.
        dot->SetTag(static_cast<int>(m_dots->ChildCount()));
        m_dots->AddChild(dot);
        m_dots->AlignInRow(spacing / engine::Screen::ContentScale());
    }
    ShowPage(m_table->CurrentPage());
}

void CellTable::ShowDots(bool visible) {
    if (m_dots) m_dots->SetVisible(visible && m_dotCount > 1);
}
