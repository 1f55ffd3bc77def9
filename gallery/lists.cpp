/*
 * Two pages show tables, scroll views and list views at rest in different positions. Thousand is
 * both the source and the delegate of the table it holds: the table asks it for sizes and cells,
 * and reports touches and highlights back to it. Framed puts a view on the page with a dark
 * border, and hands it back so that the caller can still move or scale it.
 */
#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/TableView.h"
#include "gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

constexpr Size kRow{300, 64};

/// A table with a thousand rows, each with a button. Every tenth row is twice as high.
class Thousand : public Node, public TableSource, public TableDelegate {
public:
    static Thousand* Create(Size view, ScrollDirection direction) {
        auto* made = Make<Thousand>();
        made->SetContentSize(view);
        made->m_table = TableView::Create(made, view);
        made->m_table->SetTableDelegate(made);
        made->m_table->SetDirection(direction);
        // Loads the cells after the source, the delegate and the direction are set, because the
        // layout depends on them.
        made->m_table->ReloadData();
        made->AddChild(made->m_table);
        return made;
    }
    TableView& Table() { return *m_table; }

    std::size_t CellCount(TableView*) override { return 1000; }
    Size CellSize(TableView*) override { return kRow; }
    // Indexes 2, 12, 22 and so on, which are labelled 3, 13 and 23. The whole Size is doubled, so
    // such a row is 600 by 128 and also takes twice the width in a table that runs across.
    Size CellSizeAt(TableView*, std::size_t index) override { return index % 10 == 2 ? kRow * 2 : kRow; }
    TableCell* CellAt(TableView* table, std::size_t index) override {
        // A cell that has scrolled out of view is used again, so a thousand rows need only a few
        // cells. Parts that are the same in every row are made once below; what depends on the
        // index must be set after that block, for new and reused cells alike.
        TableCell* cell = table->FreeCell();
        if (!cell) {
            cell = TableCell::Create();
            auto* ground = NineSlice::Create("Gallery/Frame.png");
            ground->SetAnchor(0, 0);
            cell->AddChild(ground, 0, "ground");
            auto* label = Label::Create("", "", 22);
            label->SetAnchor(0, 0.5f);
            label->SetPosition(20, 32);
            cell->AddChild(label, 0, "text");
            auto* button = LookItem::CreateFromFiles("Gallery/Plate.png", "Gallery/PlateDown.png");
            button->SetScale(0.6f);
            button->SetPosition(235, 32);
            cell->AddChild(Menu::Create({button}));
        }
        // A reused cell may come from a row of the other height, so its background is sized again
        // each time. Setting the text likewise removes a "touched" left by an earlier row.
        cell->ChildOf<NineSlice>("ground")->SetContentSize(CellSizeAt(table, index));
        cell->ChildOf<Label>("text")->SetText("第 " + std::to_string(index + 1) + " 列");
        return cell;
    }
    void OnCellTouched(TableView*, TableCell* cell) override { cell->ChildOf<Label>("text")->SetText("touched"); }
    void OnCellHighlighted(TableView*, TableCell* cell) override { cell->ChildOf<NineSlice>("ground")->SetColour({255, 200, 120}); }
    void OnCellUnhighlighted(TableView*, TableCell* cell) override { cell->ChildOf<NineSlice>("ground")->SetColour(kWhite); }

private:
    Strong<TableView> m_table;
};

/// Shows a view on a dark background that is slightly larger, so that its edges are visible.
template <class T>
T* Framed(Node& page, T* view, Vec2 lowerLeft, const std::string& caption) {
    // Four units show on each side: the frame is 8 larger and starts 4 further down and left. The
    // qualified call takes the size from Node itself, even if T has a ContentSize of its own.
    auto* frame = ColourLayer::Create({20, 24, 30}, {view->Node::ContentSize().width + 8, view->Node::ContentSize().height + 8});
    frame->SetPosition(lowerLeft - Vec2{4, 4});
    page.AddChild(frame);
    view->SetAnchor(0, 0);
    return Show(page, view, lowerLeft, caption);
}

}

static const Page tables("Tables", [](Node& page) {
    Framed(page, Thousand::Create({300, 480}, ScrollDirection::Down), {30, 80}, "the start");
    auto* moved = Framed(page, Thousand::Create({300, 480}, ScrollDirection::Down), {370, 80}, "somewhere inside");
    // The rows take 900 * 64 + 100 * 128 = 70400 units in all, so a shift of 20000 from the
    // minimum lies well inside.
    moved->Table().SetOffset(moved->Table().MinOffset() + Vec2{0, 20000});
    auto* across = Framed(page, Thousand::Create({400, 64}, ScrollDirection::Across), {710, 480}, "across");
    // The first cells span 0 to 300, 300 to 600 and 600 to 1200, so the view from 500 to 900 cuts
    // through the second and the double third.
    across->Table().SetOffset({-500, 0});
    auto* turned = Framed(page, Thousand::Create({300, 200}, ScrollDirection::Down), {760, 160}, "scaled");
    // Scales the table but not its frame, so the view shrinks to 210 by 140 towards the lower left
    // corner and more of the dark background shows.
    turned->SetScale(0.7f);
});

static const Page lists("Scroll and list views", [](Node& page) {
    auto* view = ScrollView::Create({300, 200});
    auto* picture = Sprite::Create("Gallery/Picture.png");
    picture->SetAnchor(0, 0);
    picture->SetScale(4);
    view->AddChild(picture);
    view->SetInnerSize({640, 400});
    // Half of what does not fit: (640 - 300) / 2 = 170 and (400 - 200) / 2 = 100.
    view->SetOffset({-170, -100});
    Framed(page, view, {30, 380}, "the middle of a larger picture");
    auto* zoomed = ScrollView::Create({300, 200});
    auto* small = Sprite::Create("Gallery/Picture.png");
    small->SetAnchor(0, 0);
    zoomed->AddChild(small);
    zoomed->SetContentSize(small->ContentSize());
    zoomed->SetZoomRange(1, 5);
    zoomed->SetZoom(3);
    Framed(page, zoomed, {30, 90}, "zoomed by 3; two fingers change it");

    // Every third button, from the first on, has another picture. The list is returned filled, so
    // a caller can jump to a percentage of its full length.
    const auto list = [&](ListView::Direction direction, Size size, Vec2 at, const std::string& caption) {
        auto* made = ListView::Create();
        made->SetContentSize(size);
        made->SetDirection(direction);
        made->SetItemsMargin(6);
        for (int i = 0; i < 20; ++i) {
            auto* button = Button::Create(i % 3 ? "Gallery/Plate.png" : "Gallery/Clock.png", "Gallery/PlateDown.png");
            button->SetTitle(std::to_string(i + 1));
            made->PushItem(button);
        }
        return Framed(page, made, at, caption);
    };
    list(ListView::Down, {180, 480}, {380, 90}, "a list");
    list(ListView::Down, {180, 480}, {600, 90}, "60 %")->JumpToPercent(60);
    list(ListView::Across, {300, 90}, {810, 480}, "across")->JumpToPercent(50);
});

}
