/*
 * Plays at a mahjong table by touch alone. A test calls Move again and again: each call reads the
 * table afresh, does at most one thing that is due, and returns true once the final result shows.
 * Planner picks the tiles, and IsOffered and MayDiscard hold a move back while the table is still
 * working through a step.
 */
#include "tests/support/MahjongFinger.h"

#include "games/mahjong/rules/planner/Planner.h"
#include "games/mahjong/stage/PlayStage.h"
#include "games/mahjong/stage/steps/StateProcessObj.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "ui/buttons/AnimButton.h"

using namespace LumoMJ;

namespace {

// Needs a running table with a hand, as neither is checked for null.
engine::Vec2 PlaceOf(int slot) { return MahjongFinger::Table()->getTouchMj()->getCardInitPos(slot); }

}

Tw16MJ* MahjongFinger::Table() {
    const auto* stage = dynamic_cast<PlayStage*>(engine::Loop::RunningScene());
    return stage ? stage->GetTable() : nullptr;
}

bool MahjongFinger::IsOffered(MenuAction action) {
    const TouchModeMenu* menu = Table() ? Table()->getTouchModelMenu() : nullptr;
    return menu && menu->MenuIsActive() && menu->IsOffered(action) && Table()->Child("PROCESS_NOTIFY_MJ") == nullptr &&
           Table()->Child("PROCESS_THROW_MJ") == nullptr;  // while either of these steps runs, the buttons aren't in place yet
}

// Idle means that no packet is waiting and no step is running, so what the screen shows is up to
// date.
bool MahjongFinger::IsTableIdle() {
    const Tw16MJ* table = Table();
    return table && table->IsAtIntake() && table->WaitingPackets() == 0 && table->Child(StateProcessObj::kTag) == nullptr;
}

// IsTableIdle has to come first, since it also makes sure that there is a table.
bool MahjongFinger::MayDiscard() {
    return IsTableIdle() && Table()->getTouchMj()->isTouchEnabled() && Table()->getAlarmControl()->GetIsGetMj();
}

void MahjongFinger::Press(MenuAction action) { TapButton(Table()->Child("m_TouchMenu"), action); }

bool MahjongFinger::TapButton(const engine::Node* view, int number, std::size_t nth) {
    if (!view || !view->IsVisible()) return false;
    for (const PvMobile::AnimButton* button : m_player.All<PvMobile::AnimButton>(view)) {
        // `nth` counts from 0 and goes down only on a button with the right name. With 1, the
        // first match is passed over and the second is tapped.
        if (button->Name() != std::to_string(number) || nth-- > 0) continue;
        m_player.Tap(*button);
        return true;
    }
    return false;
}

void MahjongFinger::TapSlot(int slot) { m_player.app.Tap(PlaceOf(slot)); }

void MahjongFinger::TapOut(int slot) {
    TapSlot(slot);
    if (MayDiscard()) TapSlot(slot);  // the first tap has only raised the tile
}

void MahjongFinger::DragOut(int slot) {
    // 70 ms makes four moves of 37.5 units each. As a flick, the finger lifts without resting
    // first.
    m_player.app.Drag(PlaceOf(slot), PlaceOf(slot) + engine::Vec2{0, 150}, std::chrono::milliseconds(70), true);
}

bool MahjongFinger::Move() {
    Tw16MJ* table = Table();
    if (!table || !table->getTouchMj()) return false;
    if (table->getFinalResultLayer() && table->getFinalResultLayer()->IsVisible()) return true;

    if (table->getTouchMj()->Exchange().IsActive() && table->getTouchMj()->isTouchEnabled()) {
        TapSlot(Planner(Player, GetSelfIndex()).SearchDesertMJ());
        // Does nothing while the button isn't shown, so a later call of Move can press it.
        TapButton(table->getChangeThreeCard(), ChangeThreeCard::Choose);
    } else if (IsOffered(MENU_PASS) && !table->getTouchModelMenu()->MenuTinCheck()) {
        Answer();
    } else if (MayDiscard()) {
        Discard();
    } else if (const engine::Node* ok = m_player.Find("ok")) {
        // Comes last, so that a button named "ok" is pressed only when no move is due.
        m_player.Tap(*ok);
    }
    return false;
}

// Accepts the best offer.
void MahjongFinger::Answer() {
    // The order is the ranking: the first action on offer wins, and passing is left for when none
    // of them is.
    for (const MenuAction action : {MENU_HU, MENU_GON, MENU_TIN, MENU_PON, MENU_EAT}) {
        if (!IsOffered(action)) continue;
        Press(action);
        if (action == MENU_EAT) TapButton(Table()->Find("EatNode"), ChoicePanel::Chow);
        if (action == MENU_GON) TapButton(Table()->Find("GonNode"), ChoicePanel::Kong);
        return;
    }
    Press(MENU_PASS);
}

void MahjongFinger::Discard() {
    const TouchMj& hand = *Table()->getTouchMj();
    // If this slot doesn't take the touch, the loop below tries kDrawnSlot, then the slots before
    // it, and ends at slot 0 at the latest.
    int slot = Planner(Player, GetSelfIndex()).SearchDesertMJ();
    // If the tile is greyed out and takes no touches, choose another one.
    for (int next = kDrawnSlot; next >= 0 && hand.SlotAt(PlaceOf(slot)) != slot; --next) slot = next;
    // Alternates between both ways to discard, so that a game uses taps as well as drags.
    gp->drawCount % 2 == 0 ? TapOut(slot) : DragOut(slot);
}
