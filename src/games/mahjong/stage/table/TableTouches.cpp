/*
 * Passes touches and right clicks on to the table's HUD, hand and menu. A touch is offered to
 * three areas of the HUD first, then to the areas of the other players, which open the player info
 * for as long as the touch lasts. The end of a touch is matched to its beginning through state in
 * the HUD: the visible mask, or the kind of touch.
 */
#include "games/mahjong/stage/table/TableTouches.h"

#include "core/text/Format.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/views/TableScene.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableInfoView.h"

namespace LumoMJ {

bool TableTouches::Init(TableScene* table) {
    m_table = table;
    Node& areas = AddScreenScene(*this, GameFile("Csd/Play/Role/PlayerLayer.csb"));
    // View 0 has no area, so view 1 is stored at index 0.
    for (int view = 1; view < kSeats; ++view) m_others[view - 1] = NodeIn(areas, Velkor::Sprintf("Touch_%d", view));

    engine::TouchListener* touches = engine::TouchListener::Create();
    touches->began = {this, &TableTouches::onTouchBegan};
    // A cancelled touch ends like a released one, otherwise the player info would stay open.
    touches->ended = touches->cancelled = {this, &TableTouches::onTouchEnded};
    engine::Input::Add(touches, this);
    engine::MouseListener* mouse = engine::MouseListener::Create();
    mouse->down = {this, &TableTouches::onMouseDown};
    engine::Input::Add(mouse, this);
    return true;
}

bool TableTouches::onTouchBegan(engine::Touch& touch) {
    if (!m_table->getGameItem()) return false;  // the table is still being built
    GameItem& hud = *m_table->getGameItem();
    // The touch is converted to the area's own coordinates, so the rectangle starts at zero.
    const auto isHit = [&](const Node* area) { return engine::Rect{{}, area->ContentSize()}.Contains(touch.LocationIn(*area)); };
    if (hud.TouchBeganGold(touch) || hud.TouchBeganDice(touch) || hud.TouchBeganTin(touch)) return true;
    if (std::ranges::none_of(m_others, isHit)) return false;
    hud.PlayerInfoShow();
    m_table->getTableInfoView()->switchTableInfo();
    hud.getTouchRoleMask()->SetVisible(true);
    return true;
}

void TableTouches::onTouchEnded(engine::Touch& touch) {
    GameItem& hud = *m_table->getGameItem();
    // onTouchBegan shows the mask only for a touch on another player, so a visible mask means that
    // the info has to be closed.
    if (hud.getTouchRoleMask()->IsVisible()) {
        hud.PlayerInfoHide(0.2f);
        m_table->getTableInfoView()->closeTableInfo();
        return hud.getTouchRoleMask()->SetVisible(false);
    }
    const GameItem::TouchKind kind = hud.GetTouchKind();
    if (kind == GameItem::TOUCH_GOLD) hud.TouchEndedGold(touch);
    if (kind == GameItem::TOUCH_DICE) hud.TouchEndedDice(touch);
    if (kind == GameItem::TOUCH_TIPS) hud.TouchEndedTin(touch);
}

void TableTouches::onMouseDown(engine::MouseEvent& event) {
    constexpr int kRightButton = 1;
    TouchModeMenu* menu = m_table->getTouchModelMenu();
    if (event.button != kRightButton || !menu) return;
    if (!menu->MenuTinCheck()) m_table->getTouchMj()->onMouseDown(event);
    // With an open menu, a right click also answers it with a pass.
    if (menu->MenuIsActive()) menu->MenuOutput(MENU_PASS);
}

}
