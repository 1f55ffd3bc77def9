/*
 * Shows the views of the Thirteen game without a running game, from one fixed hand and fixed kinds
 * of effect. Large effects get a page each, while ShowSmall shrinks or places many of them in a
 * grid of sixteen cells. Where a table is drawn, it is added before its effect, so that the effect
 * lies on top.
 */
#include "gallery/Page.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/CountdownBar.h"
#include "games/zavir13/views/CountdownNumber.h"
#include "games/zavir13/views/arrangement/SortCardManager.h"
#include "games/zavir13/views/showdown/EffectManager.h"
#include "games/zavir13/views/showdown/GunManager.h"

using namespace engine;
using namespace Zavir13;

namespace gallery {

namespace {

// Thirteen different card numbers. Special hands are all shown with these cards, whether or not
// the cards form that hand.
constexpr Hand kHand = {48, 49, 50, 28, 29, 30, 31, 10, 35, 39, 43, 47, 51};

/// Shows a screen or an effect at its place in a grid with four columns.
void ShowSmall(Node& page, int index, Node* content, float scale = 0.25f) {
    const Size cell = page.ContentSize() * 0.25f;
    auto* screen = Node::Create();
    // The scale is set on a node around the content, so a scale of the content's own stays as it
    // is.
    screen->SetScale(scale);
    screen->AddChild(content);
    // Index 5 is column 1 and row 1, so At(1.5, 2.4). On a page of 1136 x 640 with cells of 284 x
    // 160 that is (426, 384). Indices above 15 would land below the page.
    Show(page, screen, cell.At(index % 4 + 0.5f, 3.4f - index / 4));
}

// The Page constructor adds the page to the gallery, so a call is enough to register it. The
// lambda keeps its own copy of the type.
Page Celebration(const std::string& name, ShowCardType type) {
    const auto build = [type](Node& page) {
        AddTable(page);
        Show(page, EffectManager::GetSpecialEffect(type, PilesOf(kHand)), DisplayFix::Center());
    };
    return Page("Thirteen: " + name, build, 1.5f);
}

}

static const Page countDowns(
    "Thirteen: count-downs",
    [](Node& page) {
        float x = 0;
        // All the times are longer than the page's one second, the last by only 150 ms, so a
        // picture catches the count-downs at different stages.
        for (const std::uint32_t milliseconds : {9000, 2500, 1600, 1150}) {
            x += 220;
            Show(page, CountdownBar::Create(DISPLAY_LIGHT), {x, 480})->Start(0, milliseconds);
            Show(page, CountdownBar::Create(DISPLAY_CIRCLE), {x, 320})->Start(0, milliseconds);
            // The division drops the rest: the numbers start at 9, 2, 1 and 1.
            Show(page, CountdownNumber::Create(), {x, 150})->Start(static_cast<int>(milliseconds / 1000));
        }
    },
    1);

static const Page board("Thirteen: board", [](Node& page) { page.AddChild(SortCardManager::Create(kHand, 40, {})); });

static const Page piles(
    "Thirteen: pile effects",
    [](Node& page) {
        AddTable(page);
        int index = 0;
        // Eleven kinds fill three rows of the grid. They are passed with scale 1, so they keep
        // their full size.
        for (const ShowCardType type : {0, 1, 2, 3, 4, 5, 6, 7, 8, 23, 24})
            ShowSmall(page, index++, EffectManager::GetEffectByType(type), 1);
    },
    1);

static const Page specials(
    "Thirteen: special hands",
    [](Node& page) {
        // Includes both ends. Subtracting the first value makes the grid start at 0, and the range
        // may hold at most 16 kinds.
        for (ShowCardType type = PACK_THREE_SAME_FLOWER; type <= ShowCardType{PACK_TWELVE_KING}; ++type) {
            Node* effect = EffectManager::GetSpecialEffect(type, PilesOf(kHand));
            // Relies on the background being the first child of each effect.
            effect->Children().front()->SetVisible(false);  // the dark background, which would cover the neighbours
            ShowSmall(page, type - PACK_THREE_SAME_FLOWER, effect);
        }
    },
    1.5f);

static const Page celebrations[] = {
    Celebration("greatest special hands", PACK_TWELVE_KING),
    Celebration("double monster", SHOW_DOUBLE_MONSTER),
    Celebration("home run", SHOW_HOME_RUN),
};

static const Page guns(
    "Thirteen: guns",
    [](Node& page) {
        // One manager makes the guns of all the tables.
        GunManager* manager = Show(page, GunManager::Create(), {});
        for (int index = 0; index < 16; ++index) {
            auto* table = Node::Create();
            AddTable(*table);
            // Row and column are the two seats: index 6 is PlayGun(1, 2). Where they are equal, at
            // 0, 5, 10 and 15, there is a table without a gun.
            if (index / 4 != index % 4) table->AddChild(manager->PlayGun(index / 4, index % 4));
            // Moves the middle of the table to the origin of its small screen, the point that
            // ShowSmall places in the cell and scales around.
            table->SetPosition(-DisplayFix::Center());
            ShowSmall(page, index, table, 0.22f);
        }
    },
    1.4f);

}
