/*
 * Plays for the local player while gp->autoPlay is set. Start makes the move that is due, closes
 * the hand and tells the server; later draws are discarded by the draw step, because timeOutCount
 * is left at 2. Cancel ends this through AutoPlayNoBtnCallBack, which gives the hand back if a
 * discard is still due. Attach lets a touch on the figure switch auto-play off, too.
 */
#include "games/mahjong/stage/table/AutoPlay.h"

#include "games/mahjong/rules/Moves.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "ui/buttons/AnimButton.h"

namespace LumoMJ {

void AutoPlay::Attach() {
    engine::Sprite* figure = m_table.getGameItem()->GetRoleSprite();
    if (!figure) return;
    const auto press = [figure](float scale) { figure->Parent()->SetScale(scale); };
    engine::TouchListener* touches = engine::TouchListener::Create();
    touches->began = {&m_table, [this, press](engine::Touch& touch) {
                          if (IsOnFigure(touch)) press(0.95f);
                          return IsOnFigure(touch);
                      }};
    touches->cancelled = {&m_table, [press] { press(1); }};
    touches->ended = {&m_table, [this, press](engine::Touch& touch) {
                          press(1);
                          // Sliding off the figure before letting go keeps auto-play on.
                          if (IsOnFigure(touch)) GameItem::SetAutoPlay(false);
                      }};
    engine::Input::Add(touches, figure);
}

bool AutoPlay::IsOnFigure(const engine::Touch& touch) const {
    const engine::Sprite& figure = *m_table.getGameItem()->GetRoleSprite();
    // The bounding box is in the parent's coordinates, so the touch is converted to those.
    return gp->autoPlay && figure.IsWholeChainVisible() && figure.BoundingBox().Contains(touch.LocationIn(*figure.Parent()));
}

void AutoPlay::Start() {
    TouchMj* hand = m_table.getTouchMj();
    if (!hand) return;
    m_table.getGameItem()->SetAutoPlayUI(true);
    CheckSelfMJCard(m_table, OwnPlayer());
    gp->autoPlay = true;
    // Comes before the hand is closed and reset, because the move may use the tile that the player
    // has selected.
    MakeDueMove();
    hand->OpenTouch(false, false);
    // 2 is above the limit of 1 up to which OpenTurn lets the player choose.
    hand->timeOutCount = 2;
    if (ChangeThreeCard* exchange = m_table.getChangeThreeCard(); exchange && exchange->isTouchEnable())
        exchange->AutoSendSelectMjCard();
    else
        hand->ResetMjXY();
    ShowCover(true);
    m_table.SendAutoPlay(true);
}

void AutoPlay::MakeDueMove() {
    TouchMj& hand = *m_table.getTouchMj();
    TouchModeMenu& menu = *m_table.getTouchModelMenu();
    // A win goes first, then any other open menu is passed, and only then is a discard considered;
    // each call makes at most one of these moves.
    if (menu.HasHuMenu()) return menu.MenuOutput(MENU_HU);
    if (menu.MenuIsActive()) return menu.MenuOutput(MENU_PASS);
    if (!m_table.getAlarmControl()->GetIsGetMj() || !OwnPlayer().hand[kDrawnSlot]) return;
    if (AwaitsWinOffer()) return;  // the menu will choose the win when it is offered
    const int slot = hand.IsBloody() && hand.hasLackCard() ? hand.GetLackSlot() : hand.GetSelectedSlot();
    // Not simply the last tile: after a chow or a pung, it may be one that can't be discarded.
    hand.slotToThrow = slot == TouchMj::kNone ? hand.FindCanThrowCard() : slot;
    hand.Send_MJCard(hand.slotToThrow, false);
}

// The offer may arrive after the draw has been shown. If it never does, the server decides for the player.
bool AutoPlay::AwaitsWinOffer() const {
    const tagPLAYER_ori& own = OwnPlayer();
    // Once an offer has come since the draw, the waiting is over, and MakeDueMove may discard even
    // a winning tile.
    return !m_table.getTouchModelMenu()->HasOfferedSinceDraw() &&
           YesNoWHO2(own.hand, own.hand[kDrawnSlot], own, *gp, m_table.getTouchMj()->IsBloody());
}

void AutoPlay::Cancel() {
    GameItem& hud = *m_table.getGameItem();
    hud.SetAutoPlayUI(false);
    // ShowCover shows the button only for auto-play, so cancelling while it is hidden sends
    // nothing to the server.
    if (hud.getBtnCancelAutoPlay()->IsVisible() && m_table.getTouchMj()) AutoPlayNoBtnCallBack();
}

void AutoPlay::AutoPlayNoBtnCallBack() {
    TouchMj& hand = *m_table.getTouchMj();
    m_table.SendAutoPlay(false);
    gp->autoPlay = false;
    hand.timeOutCount = 0;
    ShowCover(false);

    AlarmControl& alarm = *m_table.getAlarmControl();
    // Touch is reopened only if the player still has a discard to make; a ready hand stays closed.
    if (gp->currentSeat != GetSelfIndex() || !alarm.GetIsGetMj() || OwnPlayer().declaredReady) return;
    hand.OpenTouch(true, true);
    // The clock starts again with the full turnSeconds at view 0, the local player's.
    alarm.ResetAlarm(gp->turnSeconds, 0);
}

void AutoPlay::ShowCover(bool on) {
    GameItem& hud = *m_table.getGameItem();
    hud.getBtnCancelAutoPlay()->SetEnabled(on);
    hud.getBtnCancelAutoPlay()->SetVisible(on);
    hud.getAutoPlayMask()->SetVisible(on);
    SetAutoPlayRoleVisibleAndTouchEvent(on);
}

// The figure's touch listener stays, but ignores touches while the figure is hidden.
void AutoPlay::SetAutoPlayRoleVisibleAndTouchEvent(bool on) {
    engine::Sprite* figure = m_table.getGameItem()->GetRoleSprite();
    if (!figure) return;
    figure->SetVisible(on);
    if (on) figure->Parent()->SetScale(1);
}

}
