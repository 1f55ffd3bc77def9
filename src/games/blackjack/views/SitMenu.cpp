/*
 * Puts a button on each player's seat that lets the local player sit down there. Two things decide
 * how a button looks: the list of empty seats and whether sitting down is allowed. Both setters
 * store their value and call `Update`, which works out every button again, so they can be called
 * in any order, but only after `Build` has created the buttons.
 */
#include "games/blackjack/views/SitMenu.h"

#include <algorithm>

#include "engine/motion/Action.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "games/table/views/Idioms.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

namespace BlackJack {

using namespace engine;
using namespace PvMobile;

namespace {

constexpr float kHeights[kSeats] = {0.424f, 0.344f, 0.316f, 0.344f, 0.424f};  // fractions of the table
constexpr int kMenuZ = -7, kMiddleSeat = 2;

// clang-format off
const ui::Rows kInvitation{GameFile(""), {
    {"sitText",  ui::Picture, "Seat/SitText.png",   "", {0.5f, 0.62f}, {.scale = 0.7f}},
    {"sitArrow", ui::Picture, "UserInfo/Arrow.png", "", {0.5f, 0.35f}, {.scale = 0.6f}},
}};
// clang-format on

Node* EmptySeat(int seat, Rgb tint) {
    // Seats 0 to 2 are mirrored, and 3 and 4 are not.
    const ui::Look look{.anchor = ui::kLeftBottom, .colour = tint, .flipX = seat <= kMiddleSeat, .opacity = 153};
    return ui::Make({"", ui::Picture, "Lua/CrossCommonResource/GameInfo/EmptyAvatar.png", "", {}, look});
}

}

void SitMenu::Build(Node& table, Callback<void(int)> onSit) {
    Menu* menu = Menu::Create();
    table.AddChild(menu, kMenuZ);
    for (int seat = 0; seat < kSeats; ++seat) {
        // `onSit` and `seat` are captured by value, because the click comes after `Build` has
        // returned.
        LookItem* item = LookItem::Create(EmptySeat(seat, kWhite), EmptySeat(seat, kYellow), nullptr, [onSit, seat] { onSit(seat); });
        item->SetPosition(DisplayFix::Percent(&table, {kAnchors[seat].x, kHeights[seat]}));
        item->SetScale(1.3f);
        menu->AddChild(item, 0, Velkor::Sprintf("sit%d", seat));
        m_items[seat] = item;

        ui::View parts;
        parts.Build(*item, kInvitation);
        const Vec2 down = DisplayFix::Points(Vec2{0, -5});
        parts.Node("sitArrow").RunAction(Forever(Table::ToAndFro(0.5f, down)));
    }
    Update();
}

void SitMenu::Enable(bool enable) {
    m_isEnabled = enable;
    Update();
}

void SitMenu::SetEmptySeats(std::vector<int> seats) {
    m_empty = std::move(seats);
    Update();
}

void SitMenu::Update() {
    for (int seat = 0; seat < kSeats; ++seat) {
        MenuItem& item = *m_items[seat];
        item.SetVisible(std::ranges::count(m_empty, seat) > 0);
        // Reads the visibility that was set just above, so the order matters. With seats 1 and 3
        // empty, only those two can be clicked. If sitting down isn't allowed, they stay visible
        // as empty places, but without the text and the arrow, and don't react.
        item.SetEnabled(m_isEnabled && item.IsVisible());
        for (const ui::Row& part : kInvitation.rows) item.Child(part.name)->SetVisible(m_isEnabled);
    }
}

}
