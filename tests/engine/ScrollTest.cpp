/*
 * Drives scrolling widgets with simulated fingers and checks where they end up and which rows and
 * items react. Rows supplies a table with cells, listens to it and writes what happens into the
 * string `seen`, which the tests compare and clear. Time passes only as the tests step it through
 * Headless, so a flick, its coasting and a resting finger can be checked frame by frame.
 * Coordinates grow upwards and a table starts at its most negative offset, so in an untouched
 * table of 50-point rows, y = 275 is row 0, 225 is row 1 and 125 is row 3.
 */
#include <gtest/gtest.h>

#include "engine/motion/Action.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/TableView.h"
#include "tests/support/Headless.h"

using namespace engine;
using namespace std::chrono_literals;

namespace {

// Exactly six rows of 50 points fit into the height.
constexpr Size kView{200, 300};

/// A table at (0, 0) with rows that are 50 points high, except row `tall`. Records what happens to them: "+3" means that row 3 was
/// highlighted, "-3" that its highlight ended, "t3" that the row was touched, and "i3" that its menu item was clicked.
class Rows : public TableSource, public TableDelegate {
public:
    // The table gets `this` as source and delegate, so a Rows object has to stay where it was
    // created. `fill` runs once for each new cell, not for each row that the cell shows later.
    explicit Rows(Headless& app, std::size_t count = 1000, std::function<void(Rows&, TableCell&)> fill = {})
        : count(count), fill(std::move(fill)) {
        table = TableView::Create(this, kView);
        table->SetTableDelegate(this);
        app.Add(table.Get());
    }

    std::size_t CellCount(TableView*) override { return count; }
    Size CellSize(TableView*) override { return {200, 50}; }
    // `tall` starts as kNoIndex, so no row is different until a test sets it.
    Size CellSizeAt(TableView* t, std::size_t index) override { return index == tall ? Size{200, 150} : CellSize(t); }
    TableCell* CellAt(TableView* t, std::size_t index) override {
        ++asked;
        // A cell that scrolled out is used again before a new one is made. `asked` counts the
        // requests and `made` the new cells, which lets a test tell reuse from creation.
        TableCell* cell = t->FreeCell();
        if (!cell) {
            cell = TableCell::Create();
            ++made;
            if (fill) fill(*this, *cell);
        }
        // A reused cell still has the number of its former row, and Write reports the tag, so it
        // has to be set on each request.
        cell->SetTag(static_cast<int>(index));
        return cell;
    }
    void OnCellTouched(TableView*, TableCell* cell) override { Write('t', cell); }
    void OnCellHighlighted(TableView*, TableCell* cell) override { Write('+', cell); }
    void OnCellUnhighlighted(TableView*, TableCell* cell) override { Write('-', cell); }
    void OnScrolled(ScrollView&) override { ++scrolled; }
    void Write(char what, const Node* cell) { seen += std::string(1, what) + std::to_string(cell->Tag()) + " "; }

    /// Adds a menu with one item, 40 x 40 points large, at the left end of the row.
    void AddItem(TableCell& cell) {
        // The item's parent is the menu and the menu's parent is the cell. The row number is
        // looked up at the click, because the cell may show another row by then than when the item
        // was made.
        auto* item = MenuItem::Create([this](Object* sender) { Write('i', static_cast<Node*>(sender)->Parent()->Parent()); });
        item->SetContentSize({40, 40});
        item->SetPosition(25, 25);
        cell.AddChild(Menu::Create({item}));
    }

    // Empties the record, so the next check sees just what happened since this one.
    std::string Seen() { return std::exchange(seen, ""); }

    std::size_t count, tall = TableCell::kNoIndex, asked = 0, made = 0;
    int scrolled = 0;
    std::function<void(Rows&, TableCell&)> fill;
    std::string seen;
    // Declared last and therefore released first, while `seen` and `fill` still exist. It also
    // keeps the table alive when a test removes it from its parent.
    Strong<TableView> table;
};

}

TEST(TableView, BeginsWithTheFirstRowAndLimitsItsOffset) {
    Headless app;
    Rows rows(app, 20);
    TableView& table = *rows.table;
    // 20 rows of 50 points are 1000 high. The offset is that of the lower edge of the content, so
    // the first row is at the top with 300 - 1000 = -700, and offset 0 shows the last row at the
    // bottom.
    EXPECT_EQ(table.Offset(), Vec2(0, 300 - 1000));
    EXPECT_EQ(table.CellsInView().size(), 6u);
    EXPECT_EQ(table.CellInView(0)->NodeToWorld({}), Vec2(0, 250));
    table.SetOffset({});
    EXPECT_EQ(table.CellInView(19)->NodeToWorld({}), Vec2(0, 0));
    EXPECT_EQ(table.CellInView(0), nullptr);

    // Row 0 keeps y = 250 to 300 and row 1 now covers 100 to 250. So y = 101 is still row 1 and y
    // = 99 is row 2. The table stood at its far end before, so the reload also has to show the
    // beginning again.
    rows.tall = 1;  // rows of different sizes
    table.ReloadData();
    EXPECT_EQ(table.CellInView(1)->NodeToWorld({}), Vec2(0, 100));
    EXPECT_EQ(table.IndexAt(table.Container()->WorldToNode({10, 101})), 1u);
    EXPECT_EQ(table.IndexAt(table.Container()->WorldToNode({10, 99})), 2u);

    // The two rows are 50 + 150 = 200 high in a view of 300. Without bouncing, the offset of -500
    // must be corrected to the one that keeps row 0 at the top.
    rows.count = 2;  // too few rows to fill the table: they stay at the top
    table.ReloadData();
    table.SetBounces(false);
    table.SetOffset({0, -500});
    EXPECT_EQ(table.CellInView(0)->NodeToWorld({}), Vec2(0, 250));

    rows.count = 20;
    // Rows now lie side by side and their width of 200 counts, which is the same for the tall row.
    // Across, the beginning is at offset 0 and the far end at 200 - 4000 = -3800.
    table.SetDirection(ScrollDirection::Across);
    table.ReloadData();
    EXPECT_EQ(table.Offset(), Vec2(0, 0));
    table.SetOffset({-1e6f, 0});
    EXPECT_EQ(table.Offset(), Vec2(200 - 20 * 200, 0));
    EXPECT_EQ(table.CellInView(19)->NodeToWorld({}), Vec2(0, 0));
}

TEST(TableView, CreatesOnlyAsManyRowsAsAreVisible) {
    Headless app;
    Rows rows(app);
    std::size_t most = 0;
    // Steps of 33 points are smaller than a row, so at most one row can come into view per step.
    // 40000 stays below the end of the content at 50000 - 300.
    for (float y = 0; y < 40000; y += 33) {
        const std::size_t before = rows.asked;
        rows.table->SetOffset(rows.table->MinOffset() + Vec2{0, y});
        most = std::max(most, rows.asked - before);
    }
    // The view can touch seven rows at once, six heights plus a part at each edge, which leaves
    // one cell to spare.
    EXPECT_LE(rows.made, 8u);
    EXPECT_EQ(most, 1u);  // rows that stay in view aren't requested again
}

TEST(TableView, SourceMayKeepItsRowsAndReturnThemAgain) {
    // Ignores FreeCell and returns the cell that it owns for the row, so the table may get back a
    // cell that it has just put aside as free.
    struct Keeper : TableSource {
        std::vector<Strong<TableCell>> cells;
        std::size_t CellCount(TableView*) override { return cells.size(); }
        Size CellSize(TableView*) override { return {200, 100}; }
        TableCell* CellAt(TableView*, std::size_t index) override { return cells[index]; }
    } keeper;
    for (int i = 0; i < 9; ++i) keeper.cells.emplace_back(TableCell::Create());
    Headless app;
    auto& table = app.Add(TableView::Create(&keeper, kView));
    table.SetOffset({});
    table.SetOffset(table.MinOffset());
    // Asks for a cell that is in view at this moment, and the source returns the very same one.
    // The loop at the end checks that the table doesn't also offer such a cell as free.
    table.UpdateCell(1);
    EXPECT_EQ(table.CellInView(0), keeper.cells[0]);
    EXPECT_EQ(table.CellInView(1), keeper.cells[1]);
    while (TableCell* free = table.FreeCell()) EXPECT_EQ(free->Parent(), nullptr);
}

TEST(TableView, DistinguishesTapsFromDrags) {
    struct Case {
        const char* what;
        Vec2 from, to;
        const char* seen;
    };
    // The finger goes down at `from` and up at `to`. Moving 6 points still counts as a tap and 8
    // points as a drag, so the limit lies between them. Movement across doesn't scroll this table,
    // so it takes the highlight away but the row is still touched. In a tap on the item, the item
    // is reported before the row.
    const Case cases[] = {
        {"a tap beside the item", {100, 275}, {100, 275}, "+0 -0 t0 "},
        {"on the item: it comes first", {25, 275}, {25, 275}, "+0 i0 -0 t0 "},
        {"a finger that trembles", {25, 225}, {25, 231}, "+1 i1 -1 t1 "},
        {"a drag on the item", {25, 225}, {25, 233}, "+1 -1 "},
        {"a drag across: there is nothing to scroll", {100, 225}, {150, 225}, "+1 -1 t1 "},
        {"let go outside", {190, 225}, {210, 225}, "+1 -1 "},
        {"outside", {100, 310}, {100, 310}, ""},
    };
    for (const Case& one : cases) {
        // A new app and table for each case, so that no offset or movement is left from the case
        // before.
        Headless app;
        Rows rows(app, 1000, &Rows::AddItem);
        app.Press(one.from);
        app.Move(one.to);
        app.Release(one.to);
        EXPECT_EQ(rows.Seen(), one.seen) << one.what;
    }
}

TEST(TableView, SecondFingerCannotPressItemsOfAScrollingTable) {
    Headless app;
    Rows rows(app, 1000, &Rows::AddItem);
    app.Press({100, 100}, 0);
    app.Move({100, 120}, 0);
    rows.Seen();
    // The first finger is already dragging, so the press and release of the second on an item must
    // leave no trace.
    app.Press({25, 225}, 1);
    app.Release({25, 225}, 1);
    EXPECT_EQ(rows.Seen(), "");
    app.Release({100, 120}, 0);
    // Lets the table come to rest, since a tap on a moving one would only stop it. The check then
    // looks just for an 'i', as the row at this place depends on how far the table went.
    app.Run(2s);
    app.Tap({25, 225});
    EXPECT_NE(rows.Seen().find('i'), std::string::npos);
}

TEST(TableView, DoesNothingWhenItWasHiddenUnderTheFinger) {
    Headless app;
    Rows rows(app, 1000, &Rows::AddItem);
    Node& page = app.Add(Node::Create());
    // Puts the table into a page that can be hidden as a whole, so the table itself isn't the node
    // whose visibility changes.
    page.AddChild(rows.table);
    app.Press({25, 225});
    page.SetVisible(false);
    app.Release({25, 225});
    // The highlight must end, or the row would stay lit, but neither the item nor the row may
    // report a tap.
    EXPECT_EQ(rows.Seen(), "+1 -1 ");
}

TEST(TableView, LeavesTheTapToAWidgetThatSwallows) {
    Headless app;
    Rows rows(app, 1000, [](Rows& rows, TableCell& cell) {
        auto* widget = Widget::Create();
        widget->SetContentSize({100, 50});
        widget->SetAnchor(0, 0);
        widget->SetTouchEnabled(true);
        // Writes the bare values of WidgetTouch into the same record as the rows. Since the
        // expected texts contain no '+' or 't', they also show that the row got nothing.
        widget->OnTouch([&rows](Object*, WidgetTouch what) { rows.seen += std::to_string(static_cast<int>(what)) + " "; });
        cell.AddChild(widget);
    });
    app.Tap({50, 225});
    EXPECT_EQ(rows.Seen(), "0 2 ");
    app.Drag({50, 225}, {50, 275});
    // The touch ends with 3 here and with 2 after the tap, so the widget can tell that the table
    // took the finger over.
    EXPECT_EQ(rows.Seen(), "0 1 1 3 ");  // the drag still scrolls the table
    EXPECT_NEAR(rows.table->Offset().y - rows.table->MinOffset().y, 50, 10);
}

TEST(TableView, MayBeReloadedOrRemovedByItsRows) {
    for (const bool removes : {false, true}) {
        Headless app;
        Rows rows(app, 1000, [=](Rows& rows, TableCell& cell) {
            // The click runs in the middle of the table's own touch handling and takes the cells,
            // or the whole table, out from under it. The Strong pointer in Rows keeps the table
            // itself alive.
            auto* item = MenuItem::Create([&rows, removes] { removes ? rows.table->RemoveFromParent() : rows.table->ReloadData(); });
            // Large enough that the tap hits the item wherever it lies around the corner of its
            // row.
            item->SetContentSize({400, 400});
            cell.AddChild(Menu::Create({item}));
        });
        app.Tap({100, 225});
        app.Step();
        EXPECT_EQ(rows.Seen().find('t'), std::string::npos);  // the tap doesn't count for the row
    }
}

TEST(ScrollView, CoastsAfterAFlickAndRestsAfterAHeldDrag) {
    Headless app;
    Rows rows(app);
    TableView& table = *rows.table;
    const float start = table.Offset().y;
    // Without the last argument, the finger rests before it lets go, so the table must stay
    // exactly where it is for the second that follows.
    app.Drag({100, 50}, {100, 150});
    const float held = table.Offset().y;
    EXPECT_NEAR(held - start, 100, 20);
    app.Run(1s);
    EXPECT_EQ(table.Offset().y, held);

    app.Drag({100, 50}, {100, 150}, 100ms, true);
    // The huge first step lets the first comparison pass. After that, no frame may move the table
    // further than the one before, apart from 0.01 for rounding.
    float last = table.Offset().y, step = 1e6f;
    for (int i = 0; i < 30; ++i) {  // the table moves ever slower, without a jump
        app.Step();
        EXPECT_LT(table.Offset().y - last, step + 0.01f);
        EXPECT_GT(table.Offset().y, last);
        step = table.Offset().y - last;
        last = table.Offset().y;
    }
    app.Run(4s);
    last = table.Offset().y;
    // The finger moved about 100 points, so most of this distance comes from coasting.
    EXPECT_GT(last - held, 250);
    app.Run(1s);
    EXPECT_EQ(table.Offset().y, last);
}

TEST(ScrollView, SwingsBackFromBeyondItsEnds) {
    Headless app;
    // Ten rows are 500 high, so the offset runs from -200 at the top to 0 at the far end.
    Rows rows(app, 10);
    TableView& table = *rows.table;
    const Vec2 top = table.Offset();
    // Pulls the first row about 100 points below the top edge. The content follows the finger
    // beyond the end and then has to return to exactly -200.
    app.Drag({100, 250}, {100, 150});
    EXPECT_NEAR(top.y - table.Offset().y, 100, 20);
    app.Run(1s);
    EXPECT_EQ(table.Offset(), top);

    app.Drag({100, 50}, {100, 280}, 60ms, true);  // a flick against the far end
    float furthest = 0;
    for (int i = 0; i < 300; ++i) {
        app.Step();
        furthest = std::max(furthest, table.Offset().y);
    }
    // The flick must visibly pass the end, but by less than 250 points, and be back at exactly 0
    // after the 300 frames.
    EXPECT_GT(furthest, 5);
    EXPECT_LT(furthest, 250);
    EXPECT_EQ(table.Offset(), Vec2(0, 0));

    table.SetBounces(false);
    app.Drag({100, 50}, {100, 280}, 60ms, true);
    EXPECT_EQ(table.Offset(), Vec2(0, 0));
}

TEST(ScrollView, FingerStopsAMovingList) {
    Headless app;
    Rows rows(app);
    TableView& table = *rows.table;
    // From the beginning at 300 - 50000 to -1000 within one second, so the table is still on its
    // way when the finger comes down.
    table.SetOffsetAnimated({0, -1000}, 1);
    app.Run(500ms);
    EXPECT_GT(rows.scrolled, 25);  // the delegate is called at each step
    app.Press({100, 100});
    app.Move({100, 120});
    const float grabbed = table.Offset().y;
    // If the animation still ran under the finger, the offset would change during this second.
    app.Run(1s);
    EXPECT_EQ(table.Offset().y, grabbed);
    app.Release({100, 120});

    table.SetOffsetAnimated({0, -1000}, 1);
    app.Run(1100ms);
    EXPECT_EQ(table.Offset(), Vec2(0, -1000));
    // At offset -1000 the view begins 1000 points above the end of the content, which is 20 rows
    // of 50. Row 979 is the lowest one in view.
    EXPECT_TRUE(table.CellInView(979));
}

TEST(ScrollView, FingerThatStopsAMovingListPressesNothing) {
    const auto scroll = [](TableView& table) { table.SetOffsetAnimated({0, -20000}, 1); };
    const auto fill = [](TableView& table) { table.ReloadData(); };
    const auto delay = [](TableView&) { Loop::Step(0.3f); };
    // While the list moves, by itself or by the program, a touch only stops it and `seen` stays
    // empty. Once it hardly moves, or a reload has ended the movement, the same touch counts as a
    // tap: "+i-t". One frame of 0.3 seconds must not make a flung list pass for a resting one.
    const struct {
        const char* what;
        std::function<void(TableView&)> then;  // what happens after a flick has set the table in motion
        std::chrono::milliseconds since;
        const char* seen;
    } cases[] = {
        {"just flung", {}, 0ms, ""},
        {"it still runs", {}, 500ms, ""},
        {"after a frame that took long", delay, 0ms, ""},
        {"it hardly moves any more", {}, 1900ms, "+i-t"},
        {"moved by the program", scroll, 500ms, ""},
        {"reloaded meanwhile", fill, 0ms, "+i-t"},
    };
    for (const auto& [what, then, since, seen] : cases) {
        Headless app;
        Rows rows(app, 1000, [](Rows& rows, TableCell& cell) {
            auto* item = MenuItem::Create([&rows] { rows.seen += "i"; });
            item->SetContentSize({400, 100});  // covers the whole row
            cell.AddChild(Menu::Create({item}));
        });
        app.Drag({100, 50}, {100, 250}, 100ms, true);
        if (then) then(*rows.table);
        app.Run(since);
        // Drops what the flick itself recorded, so that only the touch below counts.
        rows.Seen();
        app.Press({100, 100});
        app.Run(100ms);
        // 4 points is still within the limit of a tap.
        app.Release({100, 104});
        // Which row lies under the finger depends on how far the list coasted, so the numbers and
        // spaces are removed before the comparison.
        std::erase_if(rows.seen, [](char one) { return one == ' ' || (one >= '0' && one <= '9'); });
        EXPECT_EQ(rows.seen, seen) << what;
    }
}

TEST(ScrollView, ListOnWhichAThumbRestsObeysTheOtherHand) {
    // The thumb rests on a row, on the item of a row, or on the item that the other hand taps.
    for (const Vec2 thumb : {Vec2{100, 225}, {25, 225}, {25, 125}}) {
        Headless app;
        Rows rows(app, 1000, &Rows::AddItem);
        const auto offset = [&] { return rows.table->Offset().y - rows.table->MinOffset().y; };
        // Finger 1 is the thumb. It stays down for a second without moving, and the other hand
        // then uses the default finger.
        app.Press(thumb, 1);
        app.Run(1s);
        rows.Seen();
        app.Tap({25, 125});
        // Searches for a part of the record, since what comes before it may differ when the thumb
        // is already on row 3.
        EXPECT_NE(rows.Seen().find("i3 -3 t3"), std::string::npos);
        app.Drag({100, 50}, {100, 150});
        EXPECT_NEAR(offset(), 100, 20);
        app.Run(1s);

        // The thumb may still scroll the list, but it taps nothing.
        const float before = offset();
        app.Move(thumb + Vec2{35, 0}, 1);
        app.Move(thumb + Vec2{35, -40}, 1);
        app.Move(thumb + Vec2{35, -80}, 1);
        // The thumb went down by 80 points, but the list follows by 40: the movement up to the
        // point where the drag begins isn't made up for.
        EXPECT_NEAR(offset(), before - 40, 1);
        app.Release(thumb + Vec2{35, -80}, 1);
        app.Run(3s);
        rows.Seen();
        app.Press(thumb, 1);
        app.Run(1s);
        // A tap that misses the list is enough for the resting thumb to lose its own tap. It then
        // moves across, which wouldn't cost a normal tap its touch, and still nothing may be
        // reported.
        app.Tap({300, 100});  // beside the list
        rows.Seen();
        app.Move(thumb + Vec2{35, 0}, 1);
        app.Release(thumb + Vec2{35, 0}, 1);
        EXPECT_EQ(rows.Seen(), "");
    }
}

TEST(ScrollView, LongFrameDoesNotTurnATapIntoARestingFinger) {
    using enum Input::Phase;
    Headless app;
    Rows rows(app);
    app.Press({100, 225}, 1);
    // No frame is stepped between these events. The long frame comes after the first finger was
    // lifted, so its duration must not count as time that the finger rested: row 1 gets its tap
    // and row 3 nothing.
    for (const auto phase : {Began, Ended}) Input::InjectTouch(phase, {100, 125});  // the other hand brushes another row
    Input::InjectTouch(Ended, {100, 225}, 1);
    app.Step(0.6f);
    app.Run(1s);
    EXPECT_EQ(rows.Seen(), "+1 -1 t1 ");
}

TEST(ScrollView, SwingsBackWheneverItIsTouchedBeyondItsEnd) {
    Headless app;
    Rows rows(app, 10, &Rows::AddItem);
    TableView& table = *rows.table;
    // Tries the touch at 60 different moments of the flick and the swing back, each with a normal
    // release and with a cancelled one. Whenever it comes, the list may not remain beyond its end
    // at offset 0.
    for (int frames = 0; frames < 60; ++frames) {
        for (const bool isCancelled : {false, true}) {
            // Starts each round from the same place, 20 points before the far end, so the flick is
            // sure to pass it.
            table.SetOffset({0, -20});
            app.Drag({100, 50}, {100, 150}, 60ms, true);
            for (int i = 0; i < frames; ++i) app.Step();
            app.Press({100, 100});
            app.Run(100ms);
            isCancelled ? Input::CancelTouches() : app.Release({100, 100});
            app.Run(400ms);
            ASSERT_LE(table.Offset().y, 0) << frames;
        }
    }
}

TEST(ScrollView, DragScrollsTheListThatMovesInItsDirection) {
    Headless app;
    Rows rows(app);
    auto* strip = ScrollView::Create({200, 50});
    strip->SetDirection(ScrollDirection::Across);
    // 600 points wide in a view of 200, so the strip can move across by up to 400 and not at all
    // up or down.
    strip->SetInnerSize({600, 50});
    auto* item = MenuItem::Create([&] { rows.seen += "strip "; });
    item->SetContentSize({600, 50});
    item->SetAnchor(0, 0);
    strip->AddChild(Menu::Create({item}));
    // Row 2 covers y = 150 to 200, so the drags at y = 175 begin on the strip.
    rows.table->CellInView(2)->AddChild(strip);
    const Vec2 top = rows.table->Offset();

    app.Drag({150, 175}, {50, 175});
    EXPECT_NEAR(strip->Offset().x, -100, 20);
    EXPECT_EQ(rows.table->Offset(), top);
    app.Drag({100, 175}, {100, 225});
    EXPECT_NEAR(rows.table->Offset().y - top.y, 50, 10);
    EXPECT_NEAR(strip->Offset().x, -100, 20);
    EXPECT_EQ(rows.Seen(), "");
    app.Tap(*strip);
    EXPECT_EQ(rows.Seen(), "strip ");

    // If a finger stops the moving list and then drags across, the strip follows the finger. The list swings back from its end afterwards.
    strip->SetOffset({});
    // Only 40 points from the beginning, so the flick of 60 points carries the list past its end.
    // The ASSERT_LT below makes sure of that before the test goes on.
    rows.table->SetOffset(top + Vec2{0, 40});
    app.Drag({100, 280}, {100, 220}, 150ms, true);
    rows.Seen();
    ASSERT_LT(rows.table->Offset().y, top.y);
    // The list has moved, so the place of the strip has to be worked out anew.
    const Vec2 middle = strip->NodeToWorld({100, 25});
    app.Drag(middle + Vec2{50, 0}, middle - Vec2{50, 0});
    EXPECT_NEAR(strip->Offset().x, -100, 20);
    app.Run(1s);
    EXPECT_EQ(rows.table->Offset(), top);
    EXPECT_EQ(rows.Seen(), "");
}

TEST(ScrollView, ZoomsWithTwoFingersAlsoInAListAndWhenTheSecondIsSlow) {
    Headless app;
    auto& list = app.Add(ScrollView::Create({400, 400}));
    auto& view = *ScrollView::Create({400, 400});
    list.SetInnerSize({400, 800});
    list.AddChild(&view);
    view.SetInnerSize({400, 400});
    view.SetZoomRange(1, 3);
    app.Press({150, 200}, 0);
    // The first finger rests for a second before the second one arrives, and that must not prevent
    // zooming.
    app.Run(1s);
    app.Press({250, 200}, 1);
    // The point of the content between the fingers. Both fingers move 50 points apart, so their
    // middle stays at x = 200 and the same point must remain under it.
    const Vec2 between = view.Container()->WorldToNode({200, 200});
    app.Move({100, 200}, 0);
    app.Move({300, 200}, 1);
    // The distance grew from 100 to 200 points, which doubles the zoom. The next moves make it
    // 400, which would be 4, but the range ends at 3.
    EXPECT_FLOAT_EQ(view.Zoom(), 2);
    EXPECT_NEAR(view.Container()->WorldToNode({200, 200}).Distance(between), 0, 0.01f);
    app.Move({0, 200}, 0);
    app.Move({400, 200}, 1);
    EXPECT_FLOAT_EQ(view.Zoom(), 3);
    app.Release({0, 200}, 0);
    // Taken after the first finger was lifted, so the check covers just the 50 points that the
    // remaining one moves.
    const Vec2 before = view.Offset();
    app.Move({400, 250}, 1);  // the remaining finger still drags
    EXPECT_EQ(view.Offset() - before, Vec2(0, 50));
    app.Release({400, 250}, 1);
    EXPECT_FALSE(view.IsDragging());
}

namespace {

// Items are pushed in order, so "c3" means a click on item 3. The clicks write to `seen` by
// reference, so the string must exist as long as items can be clicked.
ListView& AddList(Headless& app, std::string& seen, int items) {
    auto& list = app.Add(ListView::Create());
    list.SetAnchor(0, 0);
    list.SetContentSize(kView);
    for (int i = 0; i < items; ++i) {
        auto* item = Widget::Create();
        item->SetContentSize({200, 50});
        item->SetTouchEnabled(true);
        item->OnClick([&seen, i] { seen += "c" + std::to_string(i) + " "; });
        list.PushItem(item);
    }
    return list;
}

}

TEST(ListView, ScrollsToAPercentage) {
    Headless app;
    std::string seen;
    ListView& list = AddList(app, seen, 20);
    EXPECT_EQ(list.InnerSize(), Size(200, 1000));
    EXPECT_EQ(list.Percent(), 0);
    EXPECT_EQ(list.Item(0)->NodeToWorld({}), Vec2(0, 250));
    // The content is 1000 high in a view of 300, which leaves 700 to scroll. Half of it takes the
    // position from -700 to -350.
    list.JumpToPercent(50);
    EXPECT_EQ(list.Inner()->Position(), Vec2(0, -350));
    EXPECT_EQ(list.Percent(), 50);
    list.ScrollToPercent(100);
    app.Run(250ms);
    // More than three quarters done after 250 ms, with the rest still to come in the next 300 ms.
    EXPECT_GT(list.Percent(), 75);  // slows down
    app.Run(300ms);
    EXPECT_EQ(list.Percent(), 100);
    list.ScrollBy({0, 100});  // the list doesn't bounce
    EXPECT_EQ(list.Percent(), 100);

    while (list.Items().size() > 4) list.Items().back()->RemoveFromParent();
    // Four items are just 200 high. The inner size doesn't shrink below the view, and with nothing
    // left to scroll the percentage is 0.
    EXPECT_EQ(list.InnerSize(), kView);
    EXPECT_EQ(list.Percent(), 0);
    EXPECT_EQ(list.Item(0)->NodeToWorld({}), Vec2(0, 250));
}

TEST(ListView, ClicksWhatIsTappedAndScrollsWhatIsDragged) {
    Headless app;
    std::string seen;
    ListView& list = AddList(app, seen, 20);
    list.OnClick([&] { seen += "list "; });
    app.Press({100, 225}, 1);  // a thumb that rests on the same item
    app.Run(1s);
    app.Tap({100, 225});
    app.Release({100, 225}, 1);
    // The item is clicked before the list. The thumb on the same item adds no click of its own,
    // neither while it rests nor when it is lifted.
    EXPECT_EQ(std::exchange(seen, ""), "c1 list ");
    app.Drag({100, 100}, {100, 200});
    EXPECT_EQ(seen, "");
    // 100 of the 700 points that can be scrolled are 14.3 percent.
    EXPECT_NEAR(list.Percent(), 100.0 / 7, 2);
    app.Tap({100, 305});  // a part of a row that is scrolled out
    EXPECT_EQ(seen, "");
    app.Drag({100, 50}, {100, 150}, 60ms, true);
    app.Tap({100, 100});
    // Only the items count here; the list's own click may be in the record or not.
    EXPECT_EQ(seen.find('c'), seen.npos) << "a finger that stops the moving list clicks no item";
}

TEST(TableView, OutlivesItsSourceAndDelegate) {
    struct Gone : TableSource, TableDelegate {
        std::size_t CellCount(TableView*) override { return 100; }
        Size CellSize(TableView*) override { return {200, 50}; }
        TableCell* CellAt(TableView*, std::size_t) override { return TableCell::Create(); }
        void OnCellTouched(TableView*, TableCell*) override { ADD_FAILURE(); }
    };
    Headless app;
    auto rows = std::make_unique<Gone>();
    TableView& table = app.Add(TableView::Create(rows.get(), {200, 400}));
    table.SetTableDelegate(rows.get());
    // The table still shows the cells that it got before. A tap on them must not reach the
    // destroyed delegate, and dragging or reloading must not ask the destroyed source. With no
    // source left, the reload ends with an empty table.
    rows = nullptr;
    app.Tap({100, 100});
    app.Drag({100, 50}, {100, 350});
    table.ReloadData();
    EXPECT_TRUE(table.CellsInView().empty());
}
