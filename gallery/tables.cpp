/*
 * Shows scrolling tables and panels while simulated fingers move them. MakeTable fills a table
 * with numbered Plate cells, and Swipe schedules touches on the page's timers, which go through
 * Input like real ones. The start times keep the gestures of a page apart, so a new one must not
 * overlap those already there.
 */
#include "engine/input/Input.h"
#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Sprite.h"
#include "gallery/Page.h"
#include "ui/buttons/ExSlider.h"
#include "ui/lists/BaseTableView.h"
#include "ui/lists/ScrollPanel.h"

using namespace engine;

namespace gallery {

namespace {

// A cell that shows its selection by tinting its frame. Create is the way to make one, since it
// sets m_ground, which both selection methods use.
class Plate : public BaseCell {
public:
    static Plate* Create(int number, Size size) {
        auto* cell = Make<Plate>();
        cell->SetContentSize(size);
        cell->m_ground = NineSlice::Create("Gallery/Frame.png");
        // Six less than the cell and centred, which leaves 3 units free on each side.
        cell->m_ground->SetContentSize({size.width - 6, size.height - 6});
        cell->m_ground->SetPosition(size.At(0.5f, 0.5f));
        cell->AddChild(cell->m_ground);
        auto* label = Label::Create("第 " + std::to_string(number) + " 頁", "", 26);
        label->SetPosition(size.At(0.5f, 0.5f));
        label->SetAnchor(0.5f, 0.5f);
        cell->AddChild(label);
        return cell;
    }
    Size GetCellSize() override { return ContentSize(); }
    void Selected() override { m_ground->SetColour({255, 200, 120}); }
    void UnSelected() override { m_ground->SetColour(kWhite); }

private:
    Strong<NineSlice> m_ground;
};

BaseTableView* MakeTable(Node& page, Size view, ScrollDirection direction, Vec2 corner, int count, Size cell) {
    auto* table = BaseTableView::Create(view, direction);
    table->SetTableAnchorPoint({0, 0});
    table->SetTablePosition(corner);
    for (int i = 0; i < count; ++i) table->AddCell(Plate::Create(i + 1, cell));
    page.AddChild(table);
    // Refreshes once, after all cells have been added. Callers that change the table's settings
    // later refresh it again.
    table->Refresh();
    return table;
}

/// Simulates a finger that moves by `step` in each frame.
void Swipe(Node& page, float start, Vec2 from, Vec2 step, int steps) {
    // Sends steps + 1 touches. `steps` must be at least 1, because with 0 the only touch is Began
    // and the finger is never lifted.
    for (int i = 0; i <= steps; ++i) {
        const Vec2 at = from + step * static_cast<float>(i);
        const auto phase = i == 0 ? Input::Phase::Began : i == steps ? Input::Phase::Ended : Input::Phase::Moved;
        // The name joins the start time and the index, so each touch has a timer name of its own
        // as long as no two swipes on a page share a start.
        page.Once("swipe" + std::to_string(start) + std::to_string(i), start + static_cast<float>(i) / 60,
                  [=] { Input::InjectTouch(phase, at); });
    }
}

}

/// A finger swipes the pages, and then the rows.
static const Page paged(
    "Paged tables",
    [](Node& page) {
        // A cell is as large as the view, so each cell is one page.
        auto* pages = MakeTable(page, {500, 260}, ScrollDirection::Across, {40, 300}, 4, {500, 260});
        pages->EnablePaged(true);
        pages->SetDotMenuImg("Gallery/DotOff.png", "Gallery/DotOn.png");
        pages->SetDotMenuPosition(nullptr, {290, 280});
        pages->Refresh(15);
        // Moves 120 units to the left, from x = 400 to 280, and ends at about 0.23 seconds, before
        // the rows are swiped at 0.4.
        Swipe(page, 0.1f, {400, 400}, {-15, 0}, 8);

        // 1000 rows of 60 are 60000 units high, while the view shows little more than seven rows.
        auto* rows = MakeTable(page, {300, 440}, ScrollDirection::Down, {600, 120}, 1000, {300, 60});
        rows->AddSelectedCellBg("Gallery/PlateHover.png");
        auto* slider = PvMobile::ExSlider::Create();
        slider->SetBar("Gallery/SliderBar.png");
        slider->SetProgress("Gallery/SliderFill.png");
        slider->SetBall("Gallery/SliderBall.png");
        // Turned upright, to stand beside the rows at the middle of their height: 120 + 440 / 2 =
        // 340.
        slider->SetRotation(90);
        slider->SetPosition(930, 340);
        page.AddChild(slider);
        rows->Table().SetSlider(slider);
        Swipe(page, 0.4f, {700, 200}, {0, 20}, 10);
        // Later than the page's one second, so a single picture is taken before it. The window
        // shows it, and so does a strip that is long enough.
        page.Once("slide in", 1.4f, [rows] { rows->AsyncBackInAction(0); });
    },
    1.0f);

static const Page panels(
    "Scroll panel",
    [](Node& page) {
        auto* text = ScrollPanel::CreateTextPanelWithFile("CommonResource/Register/Txts/contract.txt", "Helvetica", 28, kBlack, {500, 420},
                                                          {255, 255, 255});
        // Without the text file the page still shows the picture panel.
        if (text) Show(page, text, {40, 120});
        auto* picture = ScrollPanel::CreateScrollPanel(400, 300);
        auto* large = Sprite::Create("Gallery/Picture.png");
        large->SetScale(5);
        // The picture of 160 x 100, scaled by 5, fills 800 x 500. That is more than the panel's
        // 400 x 300, so it can scroll both ways.
        picture->AddNodeOnPanel(large, {0, 0, 800, 500});
        Show(page, picture, {640, 200});
        Swipe(page, 0.1f, {300, 200}, {0, 20}, 8);
        page.Once("flick", 0.4f, [=] { picture->OnGestureFlick(GESTURE_LEFT, 1); });
    },
    0.6f);

}
