/*
 * Tests notices, panels, rows of sprites, money, jackpot and free games by what is visible after
 * some simulated time. TextsOf gathers the visible texts of a branch, and small lambdas turn
 * digits or icons into a string that is easy to compare. Some tests reach nodes by their place
 * among the children, so they depend on the order in which the panels add them. The two game
 * panels put their big effect into the scene that Create receives, not into themselves.
 */
#include <gtest/gtest.h>

#include "engine/pictures/Particles.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/BitmapText.h"
#include "support/Headless.h"
#include "support/Resources.h"
#include "ui/effects/FlushFeverPanel.h"
#include "ui/effects/JackPotPanel.h"
#include "ui/effects/MoneyEffect.h"
#include "ui/layers/FadeoutLayer.h"
#include "ui/layout/BasePanel.h"
#include "ui/layout/OrderObjectNode.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::Node;
using engine::Vec2;

namespace {

struct Effects : testing::Test {
    Resources resources;
    Headless app;
};

/// The texts that a player sees, in the order in which they are drawn.
std::string TextsOf(const Node& node) {
    // A hidden node hides its whole branch, even children that are visible by themselves.
    if (!node.IsVisible()) return "";
    std::string texts;
    if (const auto* label = dynamic_cast<const engine::Label*>(&node)) texts = label->Text() + " ";
    if (const auto* text = dynamic_cast<const engine::BitmapText*>(&node)) texts = text->Text() + " ";
    for (const auto& child : node.Children()) texts += TextsOf(*child);
    return texts;
}

}

TEST_F(Effects, NoticesComeOneAfterAnother) {
    auto& notices = app.Add(FadeoutLayer::Create(600, 50));
    for (const char* text : {"one", "two", "three"}) notices.AddMessage(text);
    // A notice stays for about 4 seconds: after 3.9 it is still there, and after 4.2 the next one
    // has come.
    app.Run(3.9s);
    EXPECT_EQ(TextsOf(notices), "one ");
    app.Run(0.3s);
    EXPECT_EQ(TextsOf(notices), "two ");
    // Stop also drops the notices that wait. Otherwise "three" would follow "four" at the end of
    // this test.
    notices.Stop();
    notices.AddMessage("four");  // is shown for its full time: the end of "two" doesn't hide it
    app.Run(3.9s);
    EXPECT_EQ(TextsOf(notices), "four ");
    app.Run(0.3s);
    EXPECT_EQ(TextsOf(notices), "");
}

TEST_F(Effects, MenusAndPanelsAreDrawnSeparately) {
    struct Panel : BasePanel {
        engine::Strong<Node> panel = Node::Create(), menu = Node::Create();
        // The strong members own the nodes. Both panels are declared before the manager, so they
        // outlive it.
        Panel() { m_panel = panel, m_menu = menu; }
    } back, front;
    auto& screen = app.Add(Node::Create());
    BasePanelManager panels;
    panels.SetContainer(&screen, 5);
    panels.AddPanel(&front, 2);
    panels.AddPanel(&back, 1);
    EXPECT_GT(front.panel->DrawPlace(), back.panel->DrawPlace());
    // At first the menus lie below the panels, even the menu of the front panel below the back
    // panel. With an order of 6, above the container's 5, it is the other way round.
    EXPECT_GT(back.panel->DrawPlace(), front.menu->DrawPlace());
    panels.SetMenuZOrder(6);
    EXPECT_GT(back.menu->DrawPlace(), front.panel->DrawPlace());
}

TEST_F(Effects, SpritesInARowAreAligned) {
    auto& row = app.Add(OrderObjectNode::Create());
    const auto add = [&](engine::Size size) {
        auto* sprite = engine::Sprite::Create();
        sprite->SetContentSize(size);
        row.AddSprite(sprite);
        return sprite;
    };
    auto *low = add({30, 20}), *high = add({10, 40});
    // The row is 40 high because of the second sprite, so the first one has moved up to (40 - 20)
    // / 2 = 10. At the top, it stands at 40 - 20 = 20.
    EXPECT_EQ(low->BoundingBox(), engine::Rect(0, 10, 30, 20));
    EXPECT_EQ(high->BoundingBox(), engine::Rect(30, 0, 10, 40));
    row.SetAlign(OrderObjectNode::ALIGN_TOP);
    EXPECT_EQ(low->BoundingBox(), engine::Rect(0, 20, 30, 20));
    EXPECT_EQ(row.ContentSize(), (engine::Size{40, 40}));
}

TEST_F(Effects, MoneyKeepsItsDigitsInEqualSlots) {
    auto& money = app.Add(MoneyEffect::Create(5, "Gallery/Number.fnt", 4, 3));
    const auto read = [&] {  // from left to right
        std::map<float, std::string> digits;
        // The place as a share of the width is the key, so the map sorts the digits from left to
        // right, in whatever order the children were made. With three digits, the first one is in
        // the middle of its slot at 0.5 / 3.
        for (const auto& child : money.Children())
            if (child->IsVisible())
                digits[child->Position().x / money.ContentSize().width] = dynamic_cast<engine::BitmapText&>(*child).Text();
        std::string text;
        for (const auto& [place, digit] : digits) text += digit;
        EXPECT_NEAR(digits.begin()->first, 0.5 / static_cast<double>(text.size()), 1e-3);
        return text;
    };
    EXPECT_EQ(read(), "005");
    const float height = money.ContentSize().height;
    // 4000000000 doesn't fit into a signed number of 32 bits. Short values are filled up with
    // zeros to three digits.
    for (const auto& [value, text] : {std::pair(4000000000, "4000000000"), {7, "007"}, {0, "000"}}) {
        money.SetValue(value);
        EXPECT_EQ(read(), text);
        money.JumpMoney();
        // After 0.1 seconds the next value may come in the middle of a jump. The digits must still
        // get back to their places, and the height must not change.
        app.Run(0.1s);
    }
    app.Run(1s);
    EXPECT_EQ(read(), "000");
    EXPECT_EQ(money.ContentSize().height, height);
}

TEST_F(Effects, JackpotRollsUpBlinksAndIsWon) {
    auto& panel = app.Add(JackPotPanel::Create(&app.Scene(), 100, 1.5f));
    panel.SetJPReNewValue(600);  // rises from 0 to this in a minute
    // 600 * 30.05 / 60 is 300.5, of which 300 is shown.
    app.Run(30.05s);
    EXPECT_EQ(TextsOf(panel), "0000300 ");
    // A value below the last goal is shown at once, without rolling.
    panel.SetJPReNewValue(500);
    EXPECT_EQ(TextsOf(panel), "0000500 ");

    // The lowest bet counts itself: 1000 lights the panel and 999 doesn't. With 0 as the second
    // number, 5000 is not too much.
    panel.SetJPMin(1000, 0);
    const Node& light = *panel.Children().front()->Children().front();
    for (const unsigned bet : {1000u, 999u, 5000u}) {
        panel.CheckJackPotEffect(bet);
        EXPECT_EQ(light.IsVisible(), bet >= 1000) << bet;
    }

    const Node& effect = *app.Scene().Children().back();
    panel.ShowJackPotEffect(123);
    // The effect lasts for the 1.5 seconds given to Create: it is there after 1 second and gone
    // after 1.6.
    app.Run(1s);
    EXPECT_EQ(TextsOf(effect), "0000123 ");
    app.Run(0.6s);
    EXPECT_FALSE(effect.IsVisible());
}

TEST_F(Effects, FreeGamesLightTheirSuits) {
    auto& panel = app.Add(FlushFeverPanel::Create(&app.Scene(), 100, FEVER_DRAGON_GATE, "Gallery/Panel_1.png"));
    const Node& logo = *panel.Children().back();
    const auto lit = [&] {  // one letter for each icon: gray, normal or lit, or a dot if it is hidden
        std::string looks;
        // The icons begin at child 2, in groups of four: children 2 to 5 are gray, 6 to 9 normal
        // and 10 to 13 lit. Child 10, for example, gives (10 - 2) / 4 = 2, an L.
        for (std::size_t i = 2; i < logo.ChildCount(); ++i) looks += logo.Children()[i]->IsVisible() ? "GNL"[(i - 2) / 4] : '.';
        return looks;
    };
    // Both limits belong to the range: 100 and 500 show the normal icons, 99 and 501 the gray
    // ones.
    panel.SetFeverMin(100, 500);
    for (const auto& [bet, looks] :
         {std::pair(99u, "GGGG........"), {100u, "....NNNN...."}, {500u, "....NNNN...."}, {501u, "GGGG........"}}) {
        panel.CheckFlushFeverLogo(bet);
        EXPECT_EQ(lit(), looks) << bet;
    }

    const Node& effect = *app.Scene().Children().back();
    panel.ShowEffect();  // no suit yet
    EXPECT_TRUE(effect.IsVisible());
    panel.SetFlushFever(SUIT_SPADE);
    panel.ShowEffect();
    app.Run(1s);
    panel.ResetEffect();
    EXPECT_FALSE(effect.IsVisible());

    const bool suits[] = {true, false, true, false};
    panel.OnFlushFeverGame(5, suits);
    EXPECT_EQ(TextsOf(panel), "免費      局 5 ");
    // During free games the four gray icons stay visible, and the first and third suit are lit as
    // well. The end brings back the normal icons, though the last bet that was checked, 501, had
    // left them gray.
    EXPECT_EQ(lit(), "GGGG....L.L.");
    panel.FlushFeverEnd();
    EXPECT_EQ(lit(), "....NNNN....");
    EXPECT_EQ(TextsOf(panel), "");
}
