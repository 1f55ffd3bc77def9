#include <gtest/gtest.h>

#include "engine/pictures/Sprite.h"
#include "support/Headless.h"
#include "ui/buttons/MxMenuTag.h"

namespace {

engine::Node* Look() {
    auto* look = engine::Node::Create();
    look->SetContentSize({100, 40});
    return look;
}

class Tabs : public MxMenuTag {
public:
    std::string seen;  // "+1" means that tab 1 was selected, "-0" that tab 0 isn't selected

protected:
    void SelectEffect(MxMenuItemImageTag* item) override { seen += "+" + std::to_string(item->Tag()); }
    void UnSelectEffect(MxMenuItemImageTag* item) override { seen += "-" + std::to_string(item->Tag()); }
};

struct Row {
    explicit Row(Headless& app) {
        for (int i = 0; i < 3; ++i) tabs.push_back(MxMenuItemImageTag::Create(Look(), Look(), i, [this] { ++clicks; }));
        menu = engine::Make<Tabs>(tabs);
        app.Add(menu);
    }
    std::vector<MxMenuItemImageTag*> tabs;
    Tabs* menu;
    int clicks = 0;
};

}

TEST(Tabs, OneStaysSelected) {
    Headless app;
    Row row(app);
    row.menu->SetAnchor(0, 0);
    row.menu->alignItemsHorizontallyWithPadding(10);
    app.Tap({110, 0});
    EXPECT_TRUE(row.tabs[1]->IsSelected());
    EXPECT_EQ(row.clicks, 2);  // one for the touch, one for the release
    row.menu->seen.clear();
    app.Tap({220, 0});
    EXPECT_EQ(row.menu->seen, "-0-1+2");
    EXPECT_FALSE(row.tabs[1]->IsSelected());
    EXPECT_EQ(row.menu->getTagIndex(), 2);

    row.tabs[1]->SetVisible(false);  // the gap closes
    EXPECT_EQ(row.tabs[2]->Position().x, 110);
    EXPECT_EQ(row.menu->PrevItem(), row.tabs[0]);
}

TEST(Tabs, StepsStopAtTheEndsOrGoRound) {
    Headless app;
    Row row(app);
    EXPECT_EQ(row.menu->PrevItem(), nullptr);
    EXPECT_EQ(row.menu->NextItem(), row.tabs[1]);
    EXPECT_EQ(row.menu->NextItem(), row.tabs[2]);
    EXPECT_EQ(row.menu->NextItem(), nullptr);
    row.menu->setIsLoopMenu(true);
    EXPECT_EQ(row.menu->NextItem(), row.tabs[0]);
    // A menu that goes round is expected to have one more child, the highlight behind the selected tab. This menu has none, so the step
    // back skips the last tab.
    EXPECT_EQ(row.menu->PrevItem(), row.tabs[1]);

    for (auto* tab : row.tabs) tab->SetVisible(false);
    EXPECT_EQ(row.menu->NextItem(), nullptr);
    EXPECT_EQ(row.menu->PrevItem(), nullptr);
    EXPECT_EQ(row.menu->getTagIndex(), 1);
    EXPECT_EQ(row.menu->GetFirstIndex(), 0);
}
