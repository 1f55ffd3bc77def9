/*
 * Checks menus, widgets, sliders, lists and edit boxes by what they report when fingers, keys and
 * text are played into the headless app. Callbacks append to a string, so one comparison covers
 * both which of them ran and in what order. The typing tests share a fixture that hands in text or
 * a key and then runs a frame. A few checks, such as those of the toggle and of cloning, call the
 * objects directly without any input.
 */
#include <gtest/gtest.h>

#include "engine/input/Keys.h"
#include "engine/pictures/Image.h"
#include "engine/text/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextWidget.h"
#include "engine/widgets/ToggleItem.h"
#include "tests/support/Headless.h"

using namespace engine;
using namespace std::chrono_literals;

namespace {

/// Records "s1 u1 a1" when it is selected, unselected and activated.
class Item : public MenuItem {
public:
    // The item is centred on `at`: at (50, 50) it covers 30 to 70 in both directions, on which the
    // expected hits rely. Each entry ends with a blank, and so do the expected strings.
    Item(std::string& seen, std::string name, Vec2 at) : m_seen(seen), m_own(std::move(name)) {
        SetContentSize({40, 40});
        SetPosition(at);
        OnClick([this] { m_seen += "a" + m_own + " "; });
    }
    void Selected() override { m_seen += "s" + m_own + " "; }
    void Unselected() override { m_seen += "u" + m_own + " "; }

private:
    std::string& m_seen;
    std::string m_own;
};

}

TEST(Menu, PressesTheItemUnderTheFinger) {
    Headless app;
    std::string seen;
    const auto one = Strong<Item>::Adopt(new Item(seen, "1", {50, 50})), two = Strong<Item>::Adopt(new Item(seen, "2", {150, 50}));
    app.Add(Menu::Create({one, two}));
    const auto slide = [&](std::vector<Vec2> way) {
        app.Press(way.front());
        for (const Vec2 at : way) app.Move(at);
        app.Release(way.back());
        return std::exchange(seen, "");
    };
    EXPECT_EQ(slide({{50, 50}}), "s1 u1 a1 ");
    // At x 100 the finger is between the items, which end at 70 and begin at 130, so item 1 is
    // unselected without being activated.
    EXPECT_EQ(slide({{50, 50}, {100, 50}}), "s1 u1 ");
    EXPECT_EQ(slide({{50, 50}, {100, 50}, {150, 50}}), "s1 u1 s2 u2 a2 ");
    EXPECT_EQ(slide({{100, 50}, {50, 50}}), "");  // the touch began beside the items

    one->SetRotation(45);
    // Turned by 45 degrees, the item reaches 20 * 1.41 = 28.3 from its centre along the axes, to
    // about x 78, but only 20 along the diagonal, where (68, 68) is 25.5 away.
    EXPECT_EQ(slide({{68, 68}}), "");           // the corner has turned away …
    EXPECT_EQ(slide({{76, 50}}), "s1 u1 a1 ");  // … to here
    two->SetPosition({50, 50});
    EXPECT_EQ(slide({{50, 50}}), "s2 u2 a2 ");  // item 2 is in front
    two->SetVisible(false);
    one->SetEnabled(false);
    EXPECT_EQ(slide({{50, 50}}), "");
    one->SetEnabled(true);
    // Item 1 is enabled again and its menu is visible; hiding the node above the menu must be
    // enough.
    one->Parent()->Parent()->SetVisible(false);
    EXPECT_EQ(slide({{50, 50}}), "");
}

TEST(Menu, TapNearAnItemPressesItUnlessItIsOnAnotherOne) {
    Headless app;
    std::string seen;
    const auto one = Strong<Item>::Adopt(new Item(seen, "1", {50, 50})), two = Strong<Item>::Adopt(new Item(seen, "2", {100, 50}));
    app.Add(Menu::Create({one, two}));
    // The area is in multiples of the item's size, counted from its lower left corner. Item 2 thus
    // also takes touches from x 40 to 120 and y 30 to 110, which includes (75, 105) but not (75,
    // 115).
    two->SetTouchArea({-1, 0, 2, 2});
    const auto tap = [&](Vec2 at) {
        app.Tap(at);
        return std::exchange(seen, "");
    };
    EXPECT_EQ(tap({75, 105}), "s2 u2 a2 ");
    EXPECT_EQ(tap({75, 115}), "");
    // This point is in the enlarged area of item 2 but on item 1 itself, which wins.
    EXPECT_EQ(tap({65, 50}), "s1 u1 a1 ");
    two->SetEnabled(false);
    EXPECT_EQ(tap({75, 105}), "");
}

TEST(Menu, LeavesOtherMenusToOtherFingers) {
    Headless app;
    std::string seen;
    const auto item = [&](const char* name, Vec2 at) { return Strong<Item>::Adopt(new Item(seen, name, at)); };
    app.Add(Menu::Create({item("1", {50, 50})}));
    app.Add(Menu::Create({item("2", {300, 50}), item("3", {500, 50})}));
    app.Press({300, 50}, 0);
    // Finger 0 already holds the menu of item 3, so this press and its release leave no entry.
    app.Press({500, 50}, 1);
    app.Press({50, 50}, 2);
    app.Release({500, 50}, 1);
    app.Release({50, 50}, 2);
    app.Release({300, 50}, 0);
    EXPECT_EQ(seen, "s2 s1 u1 a1 u2 a2 ");
}

TEST(Menu, AlignsItsItemsInARowOrColumn) {
    Headless app;
    std::string seen;
    std::vector<Strong<Item>> items;
    for (int i = 0; i < 3; ++i) items.push_back(Strong<Item>::Adopt(new Item(seen, "", {})));
    auto* menu = Menu::Create({items[0], items[1], items[2]});
    // A hidden item keeps its place. The centres are 40 + 10 = 50 apart; if it were skipped, the
    // other two would move to -25 and 25.
    items[1]->SetVisible(false);
    const auto places = [&] { return std::vector{items[0]->Position(), items[1]->Position(), items[2]->Position()}; };
    menu->AlignInRow(10);
    EXPECT_EQ(places(), (std::vector<Vec2>{{-50, 0}, {0, 0}, {50, 0}}));
    menu->AlignInColumn(10);
    EXPECT_EQ(places(), (std::vector<Vec2>{{0, 50}, {0, 0}, {0, -50}}));
    // With this anchor the row starts at the menu's origin instead of being centred on it, so the
    // first centre is at 20, half an item. The origin itself must not move.
    menu->SetAnchor(0, 0);
    menu->AlignInRow(10);
    EXPECT_EQ(places(), (std::vector<Vec2>{{20, 0}, {70, 0}, {120, 0}}));
    EXPECT_EQ(menu->NodeToWorld({}), Vec2());
}

TEST(Menu, KeepsItsPriorityWhenItComesBack) {
    Headless app;
    std::string seen;
    const Strong<Menu> menu(Menu::Create({Strong<Item>::Adopt(new Item(seen, "1", {50, 50}))}));
    menu->SetTouchPriority(-5);
    app.Add(menu.Get());
    auto& cover = app.Add(Layer::Create());
    cover.SetTakesTouches(true);
    for (int i = 0; i < 2; ++i) {
        app.Tap({50, 50});
        EXPECT_EQ(std::exchange(seen, ""), "s1 u1 a1 ");
        menu->RemoveFromParent();
        app.Tap({50, 50});
        EXPECT_EQ(std::exchange(seen, ""), "");
        // With z -1 the menu comes back behind the cover. At 0 it would be the last one added,
        // thus in front, and would get the tap even without its priority.
        app.Add(menu.Get(), -1);
    }
    menu->SetTouchPriority(0);
    app.Tap({50, 50});
    EXPECT_EQ(seen, "");
}

TEST(LookItem, KeepsItsNormalPictureIfAnotherOneIsMissing) {
    Headless app;
    ASSERT_TRUE((Image{2, 1, std::vector<std::uint8_t>(8, 255)}).SavePng("Plate.png"));
    auto* item = LookItem::CreateFromFiles("Plate.png", "gone.png", "gone.png");
    item->Selected();
    EXPECT_TRUE(item->Normal()->IsVisible());
    item->SetEnabled(false);
    EXPECT_TRUE(item->Normal()->IsVisible());
}

TEST(Toggle, ChangesBeforeItCallsItsListener) {
    std::string seen;
    auto* toggle = ToggleItem::Create({MenuItem::Create(), MenuItem::Create()},
                                      [&](Object* sender) { seen += std::to_string(static_cast<ToggleItem*>(sender)->Index()); });
    toggle->Activate();
    toggle->Activate();
    // `SetIndex` is silent: the record holds just the two activations, from 0 to 1 and round to 0
    // again.
    toggle->SetIndex(1);
    EXPECT_EQ(seen, "10");
}

namespace {

/// Records each event of the widget as one character: 0 began, 1 moved, 2 ended inside, 3 cancelled, c clicked.
void Write(Widget& widget, std::string& seen) {
    widget.OnTouch([&](Object*, WidgetTouch what) { seen += std::to_string(static_cast<int>(what)); });
    widget.OnClick([&] { seen += "c"; });
}

}

TEST(Widget, ReportsWhetherATouchEndsInsideOrOutside) {
    Headless app;
    std::string seen;
    auto& parent = app.Add(Widget::Create());
    const Strong<Widget> widget(Widget::Create());
    parent.AddChild(widget);
    // Centred on the origin, the widget reaches from -50 to 50: the press at 40 hits it, a release
    // at 20 is inside, one at x 60 is outside.
    widget->SetContentSize({100, 100});
    widget->SetTouchEnabled(true);
    Write(*widget, seen);
    const auto touch = [&](Vec2 to) {
        app.Press({40, 40});
        app.Move(to);
        app.Release(to);
        return std::exchange(seen, "");
    };
    EXPECT_EQ(touch({20, 20}), "012c");
    EXPECT_EQ(touch({60, 20}), "013");
    parent.SetEnabled(false);
    EXPECT_EQ(touch({20, 20}), "");
    parent.SetEnabled(true);
    parent.SetVisible(false);
    EXPECT_EQ(touch({20, 20}), "");
    parent.SetVisible(true);
    app.Press({40, 40});
    // Removal cancels the touch at once, and the later release must add nothing. The `Strong`
    // keeps the widget alive until then.
    widget->RemoveFromParent();
    app.Release({40, 40});
    EXPECT_EQ(seen, "03");
}

TEST(Widget, ReleaseThatASubclassIgnoresCountsAsCancelled) {
    class Deaf : public Widget {
        // With the base version replaced, the end isn't reported from here. The widget must still
        // close the touch, with 3 instead of 2 and without a click.
        void Released() override {}
    };
    Headless app;
    std::string seen;
    auto widget = Strong<Deaf>::Adopt(new Deaf);
    widget->SetContentSize({100, 100});
    widget->SetTouchEnabled(true);
    Write(*widget, seen);
    app.Add(widget.Get());
    app.Tap({20, 20});
    EXPECT_EQ(seen, "03");
}

TEST(Widget, ClonesWithItsChildren) {
    Headless app;
    auto* list = ListView::Create();
    list->SetContentSize({100, 100});
    list->SetName("list");
    auto* button = Button::Create();
    button->SetTitle("Play");
    button->SetContentSize({80, 30});
    auto* text = TextWidget::Create("text", "", 20);
    text->SetTag(7);
    button->AddChild(text);
    list->PushItem(button);

    auto* copy = dynamic_cast<ListView*>(list->Clone());
    ASSERT_TRUE(copy && copy->Items().size() == 1);
    EXPECT_EQ(copy->Name(), "list");
    auto* twin = dynamic_cast<Button*>(copy->Item(0));
    // The clone needs a button of its own; a shared one would pass the comparisons that follow.
    ASSERT_TRUE(twin && twin != button);
    EXPECT_EQ(twin->Title(), "Play");
    EXPECT_EQ(twin->ContentSize(), button->ContentSize());
    EXPECT_EQ(twin->Position(), button->Position());
    ASSERT_TRUE(twin->ChildOf<TextWidget>(7));
    EXPECT_EQ(twin->ChildOf<TextWidget>(7)->Text(), "text");
}

TEST(Slider, FollowsTheFingerAlsoInsideAList) {
    Headless app;
    std::vector<int> heard;
    auto& list = app.Add(ListView::Create());
    list.SetAnchor(0, 0);
    list.SetContentSize({200, 100});
    // The content is taller than the view, so the list could scroll. Otherwise its staying at 0
    // would prove nothing.
    list.SetInnerSize({200, 400});
    auto* slider = Slider::Create();
    slider->SetContentSize({200, 20});
    slider->OnChange([&](Object* sender, int event) {
        EXPECT_EQ(event, 0);
        heard.push_back(static_cast<Slider*>(sender)->Percent());
    });
    for (int i = 0; i < 3; ++i) {
        auto* room = Widget::Create();
        room->SetContentSize({200, 100});
        list.PushItem(room);
    }
    list.Item(0)->AddChild(slider);
    slider->SetPosition(100, 50);
    app.Press({50, 50});
    app.Move({100, 80});  // the finger leaves the slider: the list still doesn't scroll
    app.Move({250, 80});
    app.Release({250, 80});
    // The slider spans x 0 to 200, so 50 gives 25 and 100 gives 50, while 250 is beyond its end
    // and is cut to 100. The release at the same place reports nothing more.
    EXPECT_EQ(heard, (std::vector<int>{25, 50, 100}));
    EXPECT_EQ(list.Percent(), 0);
    slider->SetPercent(-5);
    EXPECT_EQ(slider->Percent(), 0);
    EXPECT_EQ(heard.size(), 3u);
}

namespace {

/// Records what edit boxes report: "b" for began, "e" for ended, "r" for return, and each changed text in brackets.
struct Edits : EditListener {
    std::string seen;
    std::function<void(EditBox*)> began;
    void OnEditBegan(EditBox* box) override {
        seen += "b ";
        if (began) began(box);
    }
    void OnEditEnded(EditBox*) override { seen += "e "; }
    void OnEditChanged(EditBox*, const std::string& text) override { seen += "[" + text + "] "; }
    void OnEditReturn(EditBox*) override { seen += "r "; }
};

struct Typing : testing::Test {
    Edits edits;
    Headless app;
    // Members are made in this order and destroyed in reverse: `Add` needs `edits` and `app`, and
    // the boxes in `app` are given a pointer to `edits`, which has to outlive them.
    EditBox& box = Add({0, 0});

    EditBox& Add(Vec2 at) {
        auto& added = app.Add(EditBox::Create({200, 40}));
        added.SetAnchor(0, 0);
        added.SetPosition(at);
        added.SetListener(&edits);
        return added;
    }
    void Type(const std::string& text) {
        Input::InjectText(text);
        app.Step();
    }
    void Press(int key) {
        Input::InjectKey(key, true);
        Input::InjectKey(key, false);
        app.Step();
    }
    std::string Seen() { return std::exchange(edits.seen, ""); }
};

}

TEST_F(Typing, GoesToTheFieldThatWasTapped) {
    EditBox& other = Add({0, 100});
    Type("x");
    EXPECT_EQ(Seen(), "");
    app.Tap(box);
    Type("ab");
    // The first field ends before the second one begins, hence "e b".
    app.Tap(other);
    Type("c");
    Press(Key::Return);
    EXPECT_EQ(Seen(), "b [ab] e b [c] e r ");
    app.Tap(box);
    app.Tap({500, 500});
    Type("x");
    EXPECT_EQ(Seen(), "b e ");
    EXPECT_EQ(box.Text() + other.Text(), "abc");

    // A text set by the program isn't reported, even from inside the callback, so no brackets
    // appear. Hiding the field then ends the editing.
    edits.began = [](EditBox* field) { field->SetText(""); };
    app.Tap(box);
    box.SetVisible(false);
    Type("x");
    EXPECT_EQ(Seen(), "b e ");
    EXPECT_EQ(box.Text(), "");
}

TEST_F(Typing, WorksByWholeCharacters) {
    box.SetText("遊戲");
    app.Tap(box);
    Press(Key::Backspace);
    EXPECT_EQ(box.Text(), "遊");
    box.SetMaxLength(4);
    Type("樂a😀場所");
    EXPECT_EQ(box.Text(), "遊樂a😀");
    // The caret moves before the emoji, so Backspace takes the "a". Home and Delete then take the
    // first character, and the new one is put in its place.
    Press(Key::Left);
    Press(Key::Backspace);
    Press(Key::Home);
    Press(Key::Delete);
    Type("場");
    EXPECT_EQ(box.Text(), "場樂😀");
    box.SetMaxLength(2);
    EXPECT_EQ(box.Text(), "場樂");
}

TEST_F(Typing, TextOfAnInputMethodIsAddedWhenItIsFinished) {
    app.Tap(box);
    Type("a");
    Input::InjectComposition("ㄧㄡˊ");
    app.Step();
    Press(Key::Backspace);  // this key press belongs to the input method
    EXPECT_EQ(box.Text(), "a");
    Type("遊");
    Press(Key::Backspace);
    EXPECT_EQ(Seen(), "b [a] [a遊] [a] ");
}

TEST_F(Typing, DecimalFieldAcceptsOnlyDigitsAndAPoint) {
    box.SetKind(EditBox::Kind::Decimal);
    app.Tap(box);
    // The letter, the full-width digit and the line break are dropped singly; the rest of the text
    // is kept.
    Type("1a2.５3\n");
    EXPECT_EQ(box.Text(), "12.3");
}

TEST(EditBox, TabGoesRoundTheFieldsOfItsOwnForm) {
    Headless app;
    const auto field = [](Node& parent, float y) {
        EditBox* box = EditBox::Create({200, 40});
        box->SetPosition(300, y);
        parent.AddChild(box);
        return box;
    };
    // It stands between the two fields of the form, so an order by height alone would lead Tab to
    // it.
    const EditBox* behind = field(app.Scene(), 250);
    Node& form = app.Add(Node::Create());
    EditBox *password = field(form, 200), *name = field(form, 300);
    name->BeginEditing();
    for (const char* text : {"ana", "secret", "!"}) {
        Input::InjectText(text);
        // Text and Tab arrive in one frame and must be handled in this order, or the text would
        // land in the next field. The third pass is back in the first field, where "ana" becomes
        // "ana!".
        Input::InjectKey(Key::Tab, true);
        app.Step();
    }
    EXPECT_EQ(name->Text() + " " + password->Text() + " " + behind->Text(), "ana! secret ");
}
