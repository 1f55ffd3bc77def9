/*
 * Runs the local player's hand: it maps slots to places on the screen, moves the tiles, and turns
 * a tap, a right click or an expired clock into a discard. These routes meet in Send_MJCard, which
 * asks the alarm whether a discard is due, sends the tile, closes the touches and shows the
 * discard ahead of the server's answer. The table, the alarm and the menu must have been handed
 * over before that. Opacity is state here as well as looks: a tile that isn't fully opaque can't
 * be picked by touch, and the automatic choice of a discard passes over it.
 */
#include "games/mahjong/views/hand/TouchMj.h"

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/Clock.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "games/mahjong/views/tiles/TileTemplates.h"

namespace LumoMJ {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

constexpr int kCardEffectZ = 32000, kDraggedZ = 100000;
constexpr int kBloodyShift = 3;  // a hand of thirteen leaves the lowest slots empty

bool IsSlot(int slot) { return slot >= 0 && slot < TouchMj::kSlots; }

}

bool TouchMj::Init(TableScene* table) {
    if (!Layer::Init()) return false;
    m_table = table;
    m_gameMode = table->getGameType();
    // Needs m_table, and must run before the layer's height is set from the hit area of the drawn
    // tile.
    ReadLayout();
    // With steady touches, a new finger on this layer replaces one that rests on a tile. A finger on the table above the hand mustn't do
    // that, so the layer is only as high as the hand.
    SetContentSize({ContentSize().width, m_hitAreas[kDrawnSlot].MaxY()});
    SetSwallowsTouches(false);
    SetSteadyTouches(true);
    SetTakesTouches(true);
    return true;
}

// Takes the places from the tile templates of seat 0. A slot without a template or an icon keeps a
// zero place and an empty hit area.
void TouchMj::ReadLayout() {
    const StandCard* templates = m_table->getStandCard();
    for (int place = 0; templates && place < kSlots; ++place) {
        const Node* tile = templates->Template(StandCard::kPattern, 0, place);
        const Node* icon = tile ? tile->Child("Icon") : nullptr;
        if (!icon) continue;
        m_restPlaces[place] = SeatAnchor(0) + tile->Position();
        // A touch may miss the tile's face a little. Above the face and beside the drawn tile there is more room.
        const Rect face = tile->ToParent().Apply(icon->BoundingBox());
        const bool isDrawn = place == kDrawnSlot;
        // A face of 60 by 90 gets an area of 75 by 170, from 20 below the face to 60 above it. For
        // the drawn tile the area is 100 wide and starts 30 further to the left.
        m_hitAreas[place] = {SeatAnchor(0) + face.origin + Vec2{isDrawn ? -30.0f : 0, -20},
                             {face.size.width + (isDrawn ? 40 : 15), face.size.height + 80}};
    }
}

void TouchMj::InitData(Node* parent, AlarmControl* alarm) {
    const std::string file = GameFile("Csd/Play/Out/CardEffect.csb");
    m_cardEffect = Animated(LoadScene(file), file);
    m_cardEffect->SetAnchor(0.5f, 0.5f);
    m_cardEffect.Rest(30);
    parent->AddChild(&*m_cardEffect, kCardEffectZ, "m_hCardEffect");
    m_alarm = alarm;
}

void TouchMj::InitTouchModeMenu(TouchModeMenu* menu) { m_menu = menu; }

void TouchMj::InitPlayerMjInfo(tagPLAYER_ori* player) {
    m_player = player;
    Trace::WriteInfo("[%s] %d", "InitPlayerMjInfo", player->view);
}

// The subscriptions are kept in m_events until OnExit clears them, so a hand that enters again
// doesn't listen twice.
void TouchMj::OnEnter() {
    using namespace PlayEvent;
    m_events.push_back(Events::Listen(kHuTips, {this, [this] { m_tips.OpenTinCardTips(); }}));
    m_events.push_back(Events::Listen(kCloseHuTips, {this, [this] { m_tips.CloseTinCardTips(); }}));
    m_events.push_back(Events::Listen(kChowHovered, {this, [this](Mj::MJWORD tile) { m_claims.ShowChowWith({tile}); }}));
    m_events.push_back(Events::Listen(kKongHovered, {this, [this](Mj::MJWORD tile) { m_claims.ShowKongOf({tile}); }}));
    m_events.push_back(Events::Listen(kChoiceCancel, {this, &TouchMj::ResetMjXY}));
}

void TouchMj::OnExit() {
    m_events.clear();
    m_touchEnabled = false;
    m_exchange.setIsBloodyChangeThreeCard(false);
    Trace::WriteInfo("TouchMj::onExit()~");
}

// Closing without `grey` leaves the shade as it is. The reset drops the selected slot, so a caller
// that still needs the slot must read it first. If there is no player at view 0, nothing changes,
// not even the touch flag.
void TouchMj::OpenTouch(bool open, bool grey) {
    Trace::WriteInfo("[%s] %d", "OpenTouch", open);
    const tagPLAYER_ori* own = GetPlayerByView(0);
    if (!own) return;
    if (open)
        PlayerShowMjGray(Table(), *own, kFullShade);
    else if (grey && !own->declaredReady && !gp->autoPlay)
        PlayerShowMjGray(Table(), *own, kDimShade);
    m_touchEnabled = open;
    PlayDataMgr::Instance()->setIsTouchMjOpen(open);
    m_touch.Reset();
    if (!open) m_claims.EndKongChoice();
}

void TouchMj::onMouseDown(const MouseEvent& event) {
    Trace::WriteInfo("getMouseButton = %d ", event.button);
    if (!m_touchEnabled || event.button != 1) return;
    Trace::WriteInfo("onMouseDown 执行出牌");
    // With this off, ShowFakeDiscard shows the discard at once instead of first moving the tile to
    // it.
    PlayDataMgr::Instance()->setIsMoveShowCard(false);
    playTouchThrowCard(kDrawnSlot);
}

// --- Tiles and their places

TableScene& TouchMj::Table() const { return *m_table.Get(); }
// Here and in TileAt, a slot out of range such as kNone gives an empty result, so callers can pass
// a selection unchecked.
Node* TouchMj::SpriteAt(int slot) const { return IsSlot(slot) ? Table().SpritesOf(*m_player).hPlayMJ[slot].Get() : nullptr; }
Tile TouchMj::TileAt(int slot) const { return IsSlot(slot) ? m_player->hand[slot] : Tile{}; }
void TouchMj::PlayPickSound() { PlaySound(Res::Sound("sound_27.mp3")); }

void TouchMj::SetOpacityAt(int slot, int opacity) {
    if (Node* sprite = SpriteAt(slot)) sprite->SetOpacity(opacity);
}

// In bloody mode slot 3 is at place 0 and slot 16 at place 13. Slots 0 to 2 become negative, for
// which the two functions below return an empty value.
int TouchMj::switchIndex(int slot) const { return IsBloody() ? slot - kBloodyShift : slot; }
Vec2 TouchMj::getCardInitPos(int slot) const { return IsSlot(switchIndex(slot)) ? m_restPlaces[switchIndex(slot)] : Vec2{}; }
Rect TouchMj::getCardInitRect(int slot) const { return IsSlot(switchIndex(slot)) ? m_hitAreas[switchIndex(slot)] : Rect{}; }

int TouchMj::SlotAt(Vec2 point) const {
    for (int slot = 0; slot < kSlots; ++slot) {
        const Node* sprite = SpriteAt(slot);
        // The lowest slot wins where areas overlap. If its tile isn't opaque, the search ends with
        // kNone and doesn't go on to a neighbour under the same point.
        if (sprite && TileAt(slot) && getCardInitRect(slot).Contains(point)) return sprite->Opacity() == kOpaque ? slot : kNone;
    }
    return kNone;
}

int TouchMj::GetSelectedMjIndexByPoint(Vec2 point) const {
    const int slot = SlotAt(point);
    Trace::WriteInfo("[%s] %d (%f, %f)", "GetSelectedMjIndexByPoint", slot, point.x, point.y);
    return slot;
}

// The usual drawing order returns only when the tile arrives, so a tile that was dragged stays in
// front on its way back. The slot must have a sprite.
void TouchMj::MoveTile(int slot, Vec2 to, float seconds) {
    Node* sprite = SpriteAt(slot);
    sprite->StopAllActions();
    sprite->RunAction(Sequence({MoveTo(seconds, to), Call([slot](Node* tile) { tile->SetLocalZ(GetHandPriority(0, slot)); })}));
}

// Raises or shifts one tile from its rest place and, unless `keepOthers` is set, sends the others
// home: SetMJXY(5, 30) lifts slot 5 and lowers a tile that was raised before. If the current
// record isn't the local player's, the tile is placed at once and the others are left alone.
void TouchMj::SetMJXY(int slot, int lift, int shift, bool keepOthers, float seconds) {
    Node* sprite = SpriteAt(slot);
    if (!sprite) return;
    const Vec2 to = getCardInitPos(slot) + Vec2{static_cast<float>(shift), static_cast<float>(lift)};
    if (m_player->userId != GameID) return sprite->SetPosition(to);
    MoveTile(slot, to, seconds);
    for (int other = 0; other < kSlots && !keepOthers; ++other) {
        const Node* tile = other == slot || !TileAt(other) ? nullptr : SpriteAt(other);
        if (tile && tile->Position() != getCardInitPos(other)) MoveTile(other, getCardInitPos(other), seconds);
    }
}

void TouchMj::SetMJXY2(int slot, Vec2 point) {
    Node* sprite = SpriteAt(slot);
    if (!sprite) return;
    sprite->StopAllActions();  // otherwise its animation would move it away from the finger
    sprite->SetPosition(point);
    sprite->SetLocalZ(kDraggedZ);
}

void TouchMj::ResetMjXY() {
    for (int slot = 0; slot < kSlots; ++slot) {
        if (TileAt(slot)) SetMultiSelectMJY(slot, 0);  // skips tiles that were given away: they must keep fading out
    }
}

// Besides the look, this decides what can be picked: SlotAt and FindCanThrowCard accept only
// opaque tiles.
void TouchMj::SetMjHyaline() {
    for (int slot = 0; slot < kSlots; ++slot) {
        if (TileAt(slot)) SetOpacityAt(slot, IsLocked(TileAt(slot)) ? kTranslucent : kOpaque);
    }
}

void TouchMj::HitBloodHU(bool won) {
    for (int slot = 0; slot < kDrawnSlot; ++slot) SetOpacityAt(slot, won ? 175 : kOpaque);
}

// --- The turn

void TouchMj::ClockOpen(int seconds, int seat) {
    // Another player's turn leaves this clock and alarm alone.
    if (seat > 0) return;
    Table().getClock()->SetClockPos(1);
    m_alarm->SetTurnAlarm(AlarmControl::OwnTurn, seconds, seat);
}

void TouchMj::ClockResume(int seat) { m_alarm->SetTurnAlarm(AlarmControl::OwnTurn, -1, seat); }

// Discards for a player whose time is up. In bloody mode a tile of the lacking suit goes first,
// even if another tile is selected; then comes the selected tile, then the one from
// FindCanThrowCard. A tile that is raised under a touch counts as the player's own choice and may
// declare a ready hand; otherwise the discard is a plain one.
void TouchMj::TimeOutFun() {
    if (m_alarm && !m_alarm->GetIsGetMj()) return;
    // Clears the locks but not the opacity, so FindCanThrowCard still passes over tiles that
    // SetMjHyaline made translucent.
    EatPonLockClear();
    Table().getMjNotify()->End();
    slotToThrow = IsBloody() && hasLackCard() ? m_lackSlot : GetSelectedSlot();
    if (GetSelectedSlot() == kNone) slotToThrow = FindCanThrowCard();
    if (m_touch.GetState() == HandTouch::State::Down && m_touch.IsLifted()) {
        Send_MJCard(slotToThrow, m_menu->MenuTinCheck());
        return;
    }
    // Must come before the discard, because Send_MJCard reads the count: the second untouched turn
    // makes it 2 and starts automatic play.
    if (m_touch.IsUntouched()) ++timeOutCount;
    Send_MJCard(slotToThrow, false);
    Trace::WriteInfo("[%s] AutoPlay Send:%d", "TimeOutFun", slotToThrow);
}

// Searches from the drawn tile downwards for an opaque sprite. Slot 0 is the fallback and is
// returned without a check.
int TouchMj::FindCanThrowCard() {
    if (IsBloody() && hasLackCard()) return m_lackSlot;
    int slot = kDrawnSlot;
    while (slot > 0 && !(SpriteAt(slot) && SpriteAt(slot)->Opacity() == kOpaque)) --slot;
    return slot;
}

bool TouchMj::CheckIsThrowCard() {
    if (m_touch.GetState() != HandTouch::State::Down || GetSelectedSlot() == kNone) return false;
    slotToThrow = GetSelectedSlot();
    Send_MJCard(slotToThrow, m_menu->MenuTinCheck());
    return true;
}

void TouchMj::playTouchThrowCard(int slot) {
    if (!TileAt(slot) || !SpriteAt(slot) || IsLocked(TileAt(slot))) return;
    // Must come before Send_MJCard, which resets the touch through OpenTouch. The effect would
    // then no longer know that the tile was dragged, nor where to.
    playCardEffect(slot);
    EatPonLockClear();
    Send_MJCard(slot, m_menu->MenuTinCheck());
    slotToThrow = slot;
    // Has to follow Send_MJCard, which refuses to act once this flag is off. During the exchange
    // that function returns before it clears the flag itself, so it's cleared here too.
    m_alarm->SetIsGetMj(false);
    m_alarm->CloseAll();
}

void TouchMj::playCardEffect(int slot) {
    PlayPickSound();
    const bool isDragged = m_touch.GetState() == HandTouch::State::Dragged;
    m_cardEffect->SetPosition(isDragged ? m_touch.LastDragPoint() + Vec2{0, Screen::Points(44)} : getCardInitPos(slot));
    m_cardEffect.Play();
}

// False means only that no discard is due. The result is also true during the exchange and for an
// empty slot, although nothing is sent then.
bool TouchMj::Send_MJCard(int slot, bool asReady) {
    if (!m_alarm->GetIsGetMj()) return false;
    if (m_exchange.IsActive()) return true;
    // Dropped before anything is sent, so a second call in the same turn returns at the top.
    m_alarm->SetIsGetMj(false);
    m_alarm->CloseAll();
    // UseRecord may have pointed m_player at another record, so it's set back before the tile is
    // read.
    m_player = &OwnPlayer();
    const Tile tile = TileAt(slot);
    if (!tile) return true;

    asReady ? SendTin(tile) : SendThrow(tile);
    m_menu->MenuClose(true);
    OpenTouch(false, false);
    if (timeOutCount > 1) Events::Send(PlayEvent::kAutoPlay);
    if (!(IsBloody() && m_player->bloodWin) && !m_player->declaredReady && !gp->autoPlay) ShowFakeDiscard(slot, tile);
    return true;
}

/// Shows the discard at once, without waiting for the server to confirm it.
void TouchMj::ShowFakeDiscard(int slot, Tile tile) {
    constexpr float kMove = 0.15f;
    PlayDataMgr& data = *PlayDataMgr::Instance();
    data.setIsShowFakeCard(true);
    if (Table().getMjNotify()->isReadyToTin()) setTinCancel();

    // The wait before the tile flies off is 0.35 or 0.5 seconds. If the tile first moves to the
    // display, the 0.15 seconds of that are added, which gives 0.5 or 0.65.
    float delay = IsAnybodyReady() ? 0.35f : 0.5f;
    if (Node* sprite = SpriteAt(slot)) {
        const DiscardDisplay& display = Table().Discard(0);
        // Holds the sprite weakly, as it may be gone when this runs after the move; the discard is
        // shown in either case.
        const auto show = [&display, tile, held = Weak<Node>(sprite)] {
            if (held) held->SetVisible(false);
            display.Show(0, tile, 1.1f, "operator()");
        };
        if (data.getIsMoveShowCard()) {
            sprite->StopAllActions();
            sprite->RunAction(MoveTo(kMove, display.position));
            RunLater(*display.frame, kMove, {&Table(), show});  // not on `sprite`: the table may remove it before it arrives
            delay += kMove;
        } else {
            show();
        }
    }
    RunFakeSea(delay, m_player, tile);
}

void TouchMj::RunFakeSea(float delay, tagPLAYER_ori* player, Tile tile) {
    if (!player) return;
    // Remember the slot now: when the tile flies, `seaCount` may already include it.
    const auto fly = [this, player, tile, seaSlot = player->seaCount] { ShowCardRunSea(Table(), *player, tile, seaSlot); };
    RunLater(*Table().Discard(player->view).frame, delay, {this, fly});
}

// --- Tips

bool TouchMj::setTinCard(int slot, bool show, bool keepHand) { return m_tips.TryDiscard(slot, show, keepHand); }
bool TouchMj::checkNotifyTinCard(bool) { return m_tips.CountFan(); }

bool TouchMj16::checkNotifyTinCard(bool) {
    // The count has to be for the local player's hand, whichever record was in use before.
    UseRecord(OwnPlayer());
    return Tips().CountTai();
}

void TouchMj::ShowCornerMarks() {
    for (int slot = 0; slot < kSlots; ++slot) {
        // Must be a step of its own before the next line: it prepares the number that
        // getNotifyHuNum returns, and the order in which arguments are evaluated isn't fixed.
        const bool leavesReady = setTinCard(slot);
        PlayerShowMjCardConerMark(Table(), *m_player, slot, leavesReady, getNotifyHuNum());
    }
}

// Also stores the slot it finds, so m_lackSlot is only up to date after a call. With tiles of the
// lacking suit in slots 4 and 9 it stores 4; with none it stores kNone. Empty slots are skipped
// before their suit is compared.
bool TouchMj::hasLackCard() {
    const Hand& hand = m_player->hand;
    const auto found = std::ranges::find_if(hand, [this](Tile tile) { return tile && tile.Suit() == m_player->lackSuit; });
    m_lackSlot = found == hand.end() ? kNone : static_cast<int>(found - hand.begin());
    return m_lackSlot != kNone;
}

}
