/*
 * Tests texts that are made of several layers, and the mask that keeps touches from what lies
 * behind it. An outline or a shadow is a second text, so a change of text or place has to reach
 * each layer, while the colour of an outline stays its own. LabelOutline and LabelShadow hold
 * their layers as children; ExText puts its copies next to itself in its parent.
 */
#include <gtest/gtest.h>

#include "engine/motion/Action.h"
#include "engine/widgets/TextWidget.h"
#include "support/Headless.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/SceneNodes.h"
#include "ui/texts/ExText.h"
#include "ui/texts/LabelOutline.h"
#include "ui/texts/LabelShadow.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::Label;
using engine::Vec2;

TEST(LabelOutline, NewOutlineReplacesTheOldOne) {
    Headless app;
    // The size of the font is cut to a whole number, 20.7 to 20.
    LabelOutline& text = app.Add(LabelOutline::create("麻將", "", 20.7f));
    text.enableOutline({255, 0, 0}, 2);
    text.enableOutline({0, 255, 0}, 6);
    // One edge and the text: the second call must not leave the first edge behind. The edge is
    // child 0, so it is drawn under the text, and it is lowered by half of the outline's 6.
    ASSERT_EQ(text.ChildCount(), 2u);
    const auto& edge = dynamic_cast<Label&>(*text.Children()[0]);
    EXPECT_EQ(edge.FontSize(), 20);
    EXPECT_EQ(edge.Position(), (Vec2{0, -3}));
    text.setString("之夜");
    text.SetColour(engine::kBlue);
    EXPECT_EQ(edge.Text(), "之夜");
    EXPECT_EQ(edge.TextColour(), engine::Rgba(0, 255, 0));
}

TEST(LabelShadow, MovesBothTexts) {
    Headless app;
    LabelShadow& text = app.Add(LabelShadow::Create("a", {}, engine::AlignX::Left, "", 20, engine::kWhite, engine::kBlack, {0, -2}));
    text.RunAction(engine::MoveBy(0.1f, {50, 0}));
    app.Run(std::chrono::milliseconds(200));
    // The movement is passed on to the children and the node itself stays at its origin. The
    // shadow keeps its distance of -2.
    EXPECT_EQ(text.Children()[0]->Position(), (Vec2{50, -2}));
    EXPECT_EQ(text.Children()[1]->Position(), (Vec2{50, 0}));
    EXPECT_EQ(text.Position(), Vec2());
}

TEST(ExText, CopiesForTheOutlineMoveAndChangeWithTheText) {
    Headless app;
    auto* found = engine::TextWidget::Create("a", "", 20);
    found->SetName("title");
    app.Add(found, 3);
    app.Add(engine::Node::Create()).SetName("picture");
    // A node with the right name that isn't a text gives null.
    EXPECT_EQ(ExText::GetView(&app.Scene(), "picture"), nullptr);
    // The plain text widget can't become an ExText, so a new one takes its place, with its order
    // of 3. Pointers to the old widget, such as found, must not be used after this.
    ExText* text = ExText::GetView(&app.Scene(), "title");
    ASSERT_TRUE(text);
    text->createWin32Outline({0, 0, 0}, 2);
    const auto children = app.Scene().Children();
    ASSERT_EQ(children.size(), 10u);  // the picture, eight copies, the text on top
    EXPECT_EQ(children.back(), text);
    text->SetPosition(30, 40);
    text->setString("b");
    EXPECT_EQ(children[1]->Position(), (Vec2{30, 40}));
    EXPECT_EQ(dynamic_cast<engine::TextWidget&>(*children[1]).Text(), "b");
    // A width of 0 removes the eight copies, which leaves the picture and the text.
    text->createWin32Outline({0, 0, 0}, 0);
    EXPECT_EQ(app.Scene().ChildCount(), 2u);
}

TEST(MaskLayer, BlocksTouchesOnWhatItCovers) {
    Headless app;
    int behind = 0;
    // The button is as large as the screen, so it counts each tap that the mask lets through.
    auto* button = engine::Widget::Create();
    button->SetAnchor(0, 0);
    button->SetContentSize({1136, 640});
    button->SetTouchEnabled(true);
    button->OnClick([&] { ++behind; });
    app.Add(button);
    engine::Node& page = app.Add(engine::Node::Create());
    auto* mask = MaskLayer::CreateMaskLayer({0, 0, 0, 150}, {200, 100});
    // With its anchor in the middle, the mask covers x from 400 to 600 and y from 250 to 350.
    // Until onlyColourArea is set, it blocks touches outside of that too.
    mask->SetAnchor(0.5f, 0.5f);
    mask->SetPosition(500, 300);
    page.AddChild(mask);

    const auto passes = [&](Vec2 at) {
        const int before = behind;
        app.Run(500ms);  // or it would be a double tap
        app.Tap(at);
        return behind > before;
    };
    EXPECT_FALSE(passes({10, 10}));
    mask->onlyColourArea = true;
    EXPECT_TRUE(passes({10, 10}));
    EXPECT_FALSE(passes({400, 250}));  // a corner of the mask
    // The gap is given in the coordinates of the page and reaches from 450 to 500. Its right edge
    // belongs to it, so 500 passes and 510 doesn't.
    mask->AddNotBlockArea({450, 280, 50, 50});
    EXPECT_TRUE(passes({500, 300}));
    EXPECT_FALSE(passes({510, 300}));
    mask->CleanNotBlockArea();
    mask->ShowMaskLayer(false);
    EXPECT_TRUE(passes({500, 300}));
    mask->ShowMaskLayer(true);
    // This also shows that the gap is gone, since the same point passed through it before.
    EXPECT_FALSE(passes({500, 300}));
    // A mask in a hidden parent doesn't block, though it is visible by itself.
    page.SetVisible(false);
    EXPECT_TRUE(passes({500, 300}));
}

TEST(WriteText, ReachesEveryLayerOfAText) {
    Headless app;
    app.Add(LabelOutline::create("0", "", 20)).enableOutline({0, 0, 0}, 2);
    app.Add(LabelShadow::Create("0", {}, engine::AlignX::Left, "", 20, {}, {}, {}));
    ExText& loaded = app.Add(ExText::Create());
    loaded.createWin32Outline({0, 0, 0}, 1);
    for (engine::Node* text : {app.Scene().Children()[0].Get(), app.Scene().Children()[1].Get(), static_cast<engine::Node*>(&loaded)})
        EXPECT_TRUE(WriteText(text, "7"));
    // The copies of the ExText are children of the scene, so the outer loop meets them, while the
    // inner one reads the layers of the two labels.
    for (const auto& node : app.Scene().Children()) {
        if (const auto* widget = dynamic_cast<engine::TextWidget*>(node.Get())) EXPECT_EQ(widget->Text(), "7");
        for (const auto& part : node->Children()) EXPECT_EQ(static_cast<Label&>(*part).Text(), "7");
    }
}
