/*
 * Tests lists that scroll freely or page by page, a table that makes its rows when they are
 * needed, and a slider with its list. AddList puts a view into the corner of the screen, so places
 * in the world can be compared directly with places in the view. Drags, taps and wheel turns go
 * through the simulated input, and app.Run then gives the animations time to end. In a list that
 * scrolls down, the offset is negative at the top and 0 at the bottom: six rows of 100 in a view
 * of 400 begin at -200.
 */
#include <gtest/gtest.h>

#include <ctime>

#include "engine/pictures/Image.h"
#include "engine/text/Label.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "support/Headless.h"
#include "ui/buttons/ExSlider.h"
#include "ui/lists/BaseTableView.h"
#include "ui/lists/ExListView.h"
#include "ui/lists/ExtBaseTableView.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::ScrollDirection;
using engine::Size;
using engine::Vec2;

namespace {

// Takes its own content size as the size of the cell, so a test can choose any size.
class Cell : public BaseCell {
public:
    static Cell* Create(Size size) {
        auto* cell = engine::Make<Cell>();
        cell->SetContentSize(size);
        return cell;
    }
    Size GetCellSize() override { return ContentSize(); }
};

/// A view of 400 x 400 in the lower left corner.
BaseTableView& AddList(Headless& app, int count, ScrollDirection direction, Size cell = {400, 400}) {
    auto& list = app.Add(BaseTableView::Create({400, 400}, direction));
    list.SetTableAnchorPoint({0, 0});
    list.SetTablePosition({0, 0});
    for (int i = 0; i < count; ++i) list.AddCell(Cell::Create(cell));
    // The cells get their places here, so Refresh has to come after the last AddCell.
    list.Refresh();
    return list;
}

void Wheel(Headless& app, Vec2 at, Vec2 amount) {
    engine::MouseEvent event;
    event.kind = engine::MouseEvent::Wheel;
    event.location = at;
    event.wheel = amount;
    engine::Input::InjectMouse(event);
    // The event is handled by the time this step is over, so callers can check the offset right
    // away.
    app.Step();
}

}

TEST(PagedTable, TurnsByDistanceOrSpeed) {
    // A page is 400 long, so a drag must go beyond 120 points or be fast. 100 points in 2000 ms
    // are 0.05 per millisecond and the page stays; in 150 ms they are 0.67 and it turns.
    const struct {
        float way;  // the distance that the finger moves
        std::chrono::milliseconds time;
        int page;  // the page that is shown afterwards; before, it is page 1 of 0 to 2
    } kCases[] = {
        {-140, 2000ms, 2},                     // more than 30 % of the page, however slow
        {140, 2000ms, 0},  {-100, 2000ms, 1},  // the second drag is neither far nor fast
        {-100, 150ms, 2},                      // a flick: faster than 0.4 points per millisecond
        {100, 150ms, 0},
    };
    for (const ScrollDirection direction : {ScrollDirection::Across, ScrollDirection::Down}) {
        Headless app;
        auto& list = AddList(app, 3, direction);
        list.EnablePaged(true);
        const bool across = direction == ScrollDirection::Across;
        for (const auto& [way, time, page] : kCases) {
            // Each case begins on the middle page, where it can turn both ways. The turn must have
            // ended before the finger comes down.
            list.Table().MovePage(1);
            app.Run(700ms);
            // Dragging to the left shows the next page, and so does dragging up. Since y grows
            // upwards, the sign is turned round.
            const Vec2 from{200, 200}, by = across ? Vec2{way, 0} : Vec2{0, -way};
            app.Drag(from, from + by, time, true);
            app.Run(700ms);
            EXPECT_EQ(list.Table().CurrentPage(), page) << way << " in " << time.count() << (across ? " across" : " down");
            EXPECT_EQ(list.Cells()[static_cast<std::size_t>(page)]->NodeToWorld({}), (Vec2{0, 0}));
        }
    }
}

TEST(PagedTable, DragDuringATurnIsMeasuredFromItsOwnStart) {
    Headless app;
    auto& list = AddList(app, 4, ScrollDirection::Across);
    list.EnablePaged(true);
    list.Table().MovePage(1);
    // After 50 ms the page is still turning, so most of its way lies ahead when the finger comes
    // down.
    app.Run(50ms);
    app.Press({200, 200});
    app.Run(700ms);  // the turn ends under the finger
    app.Move({210, 200});
    app.Move({250, 200});
    app.Run(500ms);
    app.Release({250, 200});
    // The finger itself went 50 points, slowly, which is too little for a turn. If the rest of the
    // running turn were counted as well, the list would go on to page 2.
    EXPECT_EQ(list.Table().CurrentPage(), 1);
}

TEST(PagedTable, LockedPagesCannotBeDraggedBeyondTheEnds) {
    Headless app;
    auto& list = AddList(app, 2, ScrollDirection::Across);
    list.EnablePaged(true);
    list.SetIsLockPage(true);
    int taps = 0;
    for (const auto& cell : list.Cells()) cell->SetCallback([&] { ++taps; });

    // Moves in two equal steps and checks the offset before the finger is lifted, when nothing has
    // been pulled into place yet.
    const auto drag = [&](Vec2 to, float offset) {
        app.Press({200, 200});
        app.Move({200 + to.x / 2, 200});
        app.Move({200 + to.x, 200});
        EXPECT_NEAR(list.Table().Offset().x, offset, 0.01f);
        app.Release({200 + to.x, 200});
        app.Run(700ms);
    };
    // The first page can't be pulled to the right, not even while the finger is down.
    drag({150, 0}, 0);

    app.Press({300, 200});
    // The move to 280 only starts the drag, and 240 scrolls by 40. Going back to 260 changes
    // nothing, and it isn't counted later either: 230 is 50 away from 280, so the offset is -50
    // and not -70.
    for (const auto& [x, offset] : {std::pair{280.0f, 0.0f}, {240.0f, -40.0f}, {260.0f, -40.0f}, {230.0f, -50.0f}}) {
        app.Move({x, 200});
        EXPECT_NEAR(list.Table().Offset().x, offset, 0.01f) << "the first page never goes backwards: " << x;
    }
    // The pause keeps the release from being a flick. The finger went 70 points, less than the 120
    // for a turn, so the next drag starts from page 0 again.
    app.Run(1s);
    app.Release({230, 200});
    app.Run(700ms);

    drag({-150, 0}, -75);  // the first step of a drag doesn't scroll yet
    EXPECT_EQ(list.Table().CurrentPage(), 1);
    // This is the last page, so the offset stays at -400 while the finger pulls on.
    drag({-150, 0}, -400);
    // None of the drags counted as a tap on a cell, though each of them began on one.
    EXPECT_EQ(taps, 0);
    app.Tap(Vec2{200, 200});
    EXPECT_EQ(taps, 1);
}

TEST(PagedTable, TurnsByItselfUntilItIsTouched) {
    Headless app;
    engine::Image image{10, 10, {}};
    image.pixels.assign(400, 255);
    ASSERT_TRUE(image.SavePng("Dot.png"));
    auto& list = AddList(app, 3, ScrollDirection::Across);
    list.EnablePaged(true);
    list.SetDotMenuImg("Dot.png", "Dot.png");
    list.SetDotMenuPosition(nullptr, {200, 10});
    list.Refresh();
    // Gives the page whose dot is selected, or -1 if the dots are hidden. The menu with the dots
    // is the last child of the list, and each dot has its page as its tag.
    const auto current = [&] {
        int page = -1;
        auto& dots = dynamic_cast<engine::Menu&>(*list.Children().back());
        for (const auto& dot : dots.Children()) {
            if (dynamic_cast<engine::LookItem&>(*dot).IsSelected()) page = dot->Tag();
        }
        return dots.IsVisible() ? page : -1;
    };

    // After page 2 it goes on with page 0. The dot changes as soon as the turn begins, so no time
    // has to pass before the check.
    for (const int page : {1, 2, 0, 1}) {
        list.SetIsNeedRestartTime(false);
        list.MoveNextPage();
        EXPECT_EQ(current(), page);
    }
    list.SetIsNeedRestartTime(false);
    app.Run(1s);
    // The touch comes after the flag was cleared and holds back the next turn: the list stays on
    // page 1 instead of going to 2.
    app.Tap(Vec2{200, 200});
    list.MoveNextPage();
    EXPECT_EQ(current(), 1);

    // With a single page there is nothing to choose, so the dots disappear, and the list forgets
    // that it was on page 1.
    list.ClearCell();
    list.AddCell(Cell::Create({400, 400}));
    list.Refresh();
    EXPECT_EQ(list.Table().CurrentPage(), 0);
    EXPECT_EQ(current(), -1);
}

TEST(BaseTable, ScrollsToARowWhereverItStands) {
    Headless app;
    auto& down = AddList(app, 20, ScrollDirection::Down, {400, 100});
    auto& across = AddList(app, 20, ScrollDirection::Across, {100, 400});
    // Goes to a row, to the same one again, and then back, since the result must not depend on
    // where the list stood before.
    for (const std::size_t row : {5u, 5u, 2u}) {
        down.ScrollToIndex(row, false);
        across.ScrollToIndex(row, false);
        // The row comes to the top of the view: 400 - 100 = 300 for its lower edge. In a list that
        // goes across, it comes to the left edge.
        EXPECT_EQ(down.Cells()[row]->NodeToWorld({}), (Vec2{0, 300}));
        EXPECT_EQ(across.Cells()[row]->NodeToWorld({}), (Vec2{0, 0}));
    }
    // No rows follow the last one, so it can't reach the top. The list stops at its end, where the
    // offset is 0.
    down.ScrollToIndex(19, true);
    app.Run(1s);
    EXPECT_EQ(down.Table().Offset(), Vec2());
}

TEST(BaseTable, CellKeepsItsTimersWhileItIsOutOfView) {
    Headless app;
    auto& list = AddList(app, 20, ScrollDirection::Down, {400, 100});
    int ticks = 0;
    list.Cells()[0]->Every("tick", 0.1f, [&](float) { ++ticks; });
    list.ScrollToIndex(10, false);
    app.Run(1s);
    // The timer of a cell that is out of view rests. It isn't lost: it goes on when the cell is
    // back.
    EXPECT_EQ(ticks, 0);
    list.ScrollToIndex(0, false);
    app.Run(1s);
    EXPECT_GE(ticks, 9);
}

TEST(BaseTable, TheWheelStopsAtBothEnds) {
    Headless app;
    auto& list = AddList(app, 6, ScrollDirection::Down, {400, 100});
    Wheel(app, {10, 10}, {0, 1});  // the wheel turns towards the player
    // One step of the wheel is 640 * 0.098 = 62.72 points, so the offset goes from -200 to
    // -137.28.
    EXPECT_NEAR(list.Table().Offset().y, -200 + 640 * 0.098f, 0.01f);
    // Nine more steps would be about 564 points, far more than the 137 that are left, so the
    // offset has to stop at 0.
    for (int i = 0; i < 9; ++i) Wheel(app, {10, 10}, {0, 1});
    EXPECT_EQ(list.Table().Offset().y, 0);
    for (int i = 0; i < 9; ++i) Wheel(app, {10, 10}, {0, -1});
    EXPECT_EQ(list.Table().Offset().y, -200);
}

TEST(BaseTable, RowsOnTheScreenSlideInFromTheLeft) {
    Headless app;
    auto& list = AddList(app, 8, ScrollDirection::Down, {400, 100});
    list.AsyncBackInAction(0);
    std::vector<float> places;
    for (const auto& cell : list.Table().CellsInView()) places.push_back(cell->Position().x);
    // Row i starts at -(200 + 20 * i): row 1 at -220, row 2 at -240 and row 3 at -260. So the
    // lower rows have a longer way.
    EXPECT_EQ(places, (std::vector<float>{0, -220, -240, -260})) << "the first row is above the screen, so it doesn't move";
    app.Run(1s);
    for (const auto& cell : list.Table().CellsInView()) EXPECT_EQ(cell->Position().x, 0);
}

TEST(BaseTable, AThousandCellsScrollEvenly) {
    Headless app;
    auto& list = app.Add(BaseTableView::Create({400, 600}, ScrollDirection::Down));
    for (int i = 0; i < 1000; ++i) {
        auto* cell = Cell::Create({400, 60});
        cell->AddChild(engine::Label::Create("第 " + std::to_string(i) + " 列", "", 24));
        list.AddCell(cell);
    }
    list.Refresh();
    list.Table().SetOffsetAnimated({0, 0}, 5);
    for (int i = 0; i < 300; ++i) {
        app.Step();
        // The view of 600 holds ten cells of 60, or eleven when two of them are cut. Cells that
        // have left the view must not stay in the list of visible ones.
        ASSERT_LE(list.Table().CellsInView().size(), 12u);
    }
    EXPECT_TRUE(list.Table().CellInView(999));
}

namespace {

struct RowEntry {
    int number = 0;
    Size m_cellSize{400, 100};
};

// A row takes its number from the entry only in Create. made is static and is never set back, so
// it counts the rows of the whole process.
class Row : public BaseCell {
public:
    static Row* Create(const RowEntry& entry) {
        auto* row = engine::Make<Row>();
        row->number = entry.number;
        ++made;
        return row;
    }
    Size GetCellSize() override { return {400, 100}; }
    int number = 0;
    static inline int made = 0;
};

}

TEST(ExtBaseTable, CreatesOnlyTheVisibleRows) {
    Headless app;
    auto& table = app.Add(ExtBaseTableView<Row, RowEntry>::Create({400, 400}, ScrollDirection::Down));
    std::vector<RowEntry> entries(1000);
    for (std::size_t i = 0; i < entries.size(); ++i) entries[i].number = static_cast<int>(i);
    table.SetEntries(entries);
    // Four rows of 100 fill the view, so at most two more may be made in advance for the 1000
    // entries.
    EXPECT_LE(Row::made, 6);
    table.EntryAt(1).number = 77;
    // Changing the entry isn't enough; the table has to be told. As a row gets its number in
    // Create, 77 means that a new row was made, so a pointer to a row must be fetched again after
    // an update.
    table.UpdateCellAtIndex(1);
    auto* row = dynamic_cast<Row*>(table.Table().CellInView(1));
    ASSERT_TRUE(row);
    EXPECT_EQ(row->number, 77);
    EXPECT_EQ(row->getIndex(), 1);
}

TEST(Slider, KeepsItsBallInsideTheBar) {
    Headless app;
    engine::Image image{40, 40, {}};
    image.pixels.assign(40 * 40 * 4, 255);
    ASSERT_TRUE(image.SavePng("Ball.png"));
    auto& slider = app.Add(ExSlider::Create());
    slider.SetIgnoresContentSize(false);
    slider.SetContentSize({200, 20});
    slider.SetBall("Ball.png");
    // The ball is 40 wide and the bar 200, so its middle stays between 20 and 180. With
    // setScrollOver(true) it may go from 0 to 200, half over the ends. Values outside of 0 to 100
    // are brought to the nearest limit first.
    const struct {
        int set, percent;
        float inside, over;
    } kCases[] = {{-5, 0, 20, 0}, {50, 50, 100, 100}, {150, 100, 180, 200}};
    for (const auto& [set, percent, inside, over] : kCases) {
        slider.SetPercent(set);
        EXPECT_EQ(slider.Percent(), percent);
        EXPECT_EQ(slider.Ball()->Position().x, inside);
        slider.setScrollOver(true);
        EXPECT_EQ(slider.Ball()->Position().x, over);
        slider.setScrollOver(false);
    }

    std::vector<int> codes;
    slider.OnWheel({&slider, [&](engine::Object*, int code) { codes.push_back(code); }});
    slider.setMouseEnabled(true);
    for (const float steps : {1.0f, 0.6f, -1.0f}) Wheel(app, slider.NodeToWorld({10, 10}), {0, steps});
    EXPECT_EQ(codes, (std::vector{3, 4, 4}));
}

TEST(ExList, PagesPercentAndSliderAgree) {
    Headless app;
    auto& list = app.Add(ExListView::Create());
    list.SetContentSize({200, 100});
    list.SetAnchor(0, 0);
    list.setMouseEnabled(true);
    auto& slider = app.Add(ExSlider::Create());
    list.setSlider(&slider);
    // An empty list has nothing to scroll, so its slider is hidden. It appears once the items are
    // higher than the view.
    EXPECT_FALSE(list.IsShowSlider());
    for (int i = 0; i < 7; ++i) {
        auto* item = engine::Widget::Create();
        item->SetContentSize({200, 50});
        list.PushItem(item);
    }
    EXPECT_TRUE(list.IsShowSlider());
    int told = -1;
    list.setPercentChangeCallback([&](int percent) { told = percent; });

    // Checks after each turn that the callback and the slider have the same percent.
    const auto turn = [&](void (ExListView::*how)(), int percent) {
        (list.*how)();
        app.Run(600ms);
        EXPECT_EQ(told, percent);
        EXPECT_EQ(slider.Percent(), percent);
    };
    // Seven items of 50 are 350 high and the view is 100, so 250 can be scrolled. A page of 100 is
    // 40 % of that: 40, 80, then 100 as the end. Backwards it counts from the end: 60, 20, 0.
    turn(&ExListView::nextPage, 40);
    turn(&ExListView::nextPage, 80);
    turn(&ExListView::nextPage, 100);
    turn(&ExListView::prevPage, 60);
    turn(&ExListView::prevPage, 20);
    turn(&ExListView::prevPage, 0);

    list.SetBounces(true);
    // The wheel doesn't pull the list beyond its start, even if bouncing is on, and it leaves that
    // setting as it was.
    Wheel(app, {10, 10}, {0, -1});
    EXPECT_EQ(list.Percent(), 0);
    EXPECT_TRUE(list.Bounces());
    Wheel(app, {10, 10}, {0, 1});
    // One step of 62.72 points out of 250 is about 25.1 %.
    EXPECT_NEAR(list.Percent(), 640 * 0.098 / 250 * 100, 0.01);
}
