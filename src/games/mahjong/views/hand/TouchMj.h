#pragma once
#include "engine/Events.h"
#include "engine/tree/Layer.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/views/hand/HandClaims.h"
#include "games/mahjong/views/hand/HandExchange.h"
#include "games/mahjong/views/hand/HandTips.h"
#include "games/mahjong/views/hand/HandTouch.h"

namespace LumoMJ {

class AlarmControl;
class TableScene;
class TouchModeMenu;

/// The local player's hand. It moves and discards tiles, and acts when the player's time is up. Touches, claims, tips and the exchange have
/// classes of their own. This class is for the thirteen-tile game.
class TouchMj : public engine::Layer {
public:
    static constexpr int kSlots = 17;
    static constexpr int kNone = -1;  // no slot
    static constexpr int kPickLift = 30;

    TouchMj() : TouchMj(Mj::kMoveCodes13) {}
    using Layer::Init;
    bool Init(TableScene* table);
    void InitData(engine::Node* parent, AlarmControl* alarm);
    void InitTouchModeMenu(TouchModeMenu* menu);
    void InitPlayerMjInfo(tagPLAYER_ori* player);

    /// Makes the hand take touches, or not. A hand that takes none is dimmed if `grey` is true, unless the player has declared a ready hand
    /// or automatic play is on.
    void OpenTouch(bool open, bool grey);
    void setTouchEnabled(bool on) { m_touchEnabled = on; }
    bool isTouchEnabled() const { return m_touchEnabled; }
    void onMouseDown(const engine::MouseEvent& event);  // the right mouse button discards the drawn tile

    // Finding and moving the tiles on the screen
    int switchIndex(int slot) const;  // returns the index of the slot's place on the screen
    engine::Vec2 getCardInitPos(int slot) const;
    engine::Vec2 GetHandXY(int slot) const { return getCardInitPos(slot); }
    engine::Rect getCardInitRect(int slot) const;
    int GetSelectedMjIndex(const engine::Touch& touch) const { return SlotAt(touch.location); }
    int GetSelectedMjIndexByPoint(engine::Vec2 point) const;
    void SetMJXY(int slot, int lift, int shift = 0, bool keepOthers = false, float seconds = 0.02f);
    void SetMJXY2(int slot, engine::Vec2 point);  // moves the tile to this point, in front of the other tiles
    void SetMultiSelectMJY(int slot, int lift) { SetMJXY(slot, lift, 0, true); }
    void ResetMjXY();

    // The countdown and the discard in the local player's turn
    void ClockOpen(int seconds, int seat);
    void ClockResume(int seat);
    void TimeOutFun();
    /// Discards a tile, and declares a ready hand if `asReady` is true. Returns false if the player may not discard now.
    bool Send_MJCard(int slot, bool asReady);
    void playTouchThrowCard(int slot);
    void playCardEffect(int slot);
    bool CheckIsThrowCard();  // discards the tile if the player has raised one with a single tap; otherwise returns false
    int FindCanThrowCard();
    void RunFakeSea(float delay, tagPLAYER_ori* player, Tile tile);
    int GetSelectedSlot() const { return m_touch.Selected(); }

    int slotToThrow = kNone;
    int timeOutCount = 0;  // counts turns that timed out without a touch; from 2 on, automatic play starts

    // After a chow or pung, the player may not discard a tile that equals the claimed one.
    void EatLock(Tile tile) { m_eatLock = tile.Plain(); }
    void EatFree() { m_eatLock = {}; }
    bool EatLockConflict(Tile tile) const { return m_eatLock && tile == m_eatLock; }
    void PonLock(Tile tile) { m_ponLock = tile.Plain(); }
    bool PonLockConflict(Tile tile) const { return m_ponLock && tile == m_ponLock; }
    void EatPonLockClear() { m_eatLock = m_ponLock = {}; }
    bool IsLocked(Tile tile) const { return EatLockConflict(tile) || PonLockConflict(tile); }
    void SetMjHyaline();        // makes tiles translucent if `IsLocked` is true for them, and all others opaque
    void HitBloodHU(bool won);  // for bloody mode: makes the hand translucent after the player has won; not used

    void SendThrow(Tile tile) const { m_send.Throw(tile); }
    void SendTin(Tile tile) const { m_send.Tin(tile); }
    void SendEat(Tile tile, int type) const { m_send.Eat(tile, type); }
    void SendOnGon(Tile tile) const { m_send.OnGon(tile); }

    // The parts of the hand, and shortcuts to some of their functions.
    HandTouch& Touches() { return m_touch; }
    HandClaims& Claims() { return m_claims; }
    HandTips& Tips() { return m_tips; }
    HandExchange& Exchange() { return m_exchange; }

    void EatMjResume() { m_claims.EatClose(); }

    /// Returns true if the hand is ready after the discard from this slot, and prepares the tips for it. With `keepHand`, checks the
    /// first 16 tiles without a discard. If the slot is empty, the result has no meaning.
    bool setTinCard(int slot, bool show = false, bool keepHand = false);
    virtual bool checkNotifyTinCard(bool show);
    void ShowCornerMarks();  // marks the tiles whose discard makes the hand ready
    int getNotifyHuNum() const { return m_tips.getNotifyHuNum(); }
    bool showTinCard() { return m_tips.showTinCard(); }
    void setTinCancel() { m_tips.setTinCancel(); }
    void TinClear() { m_tips.TinClear(); }
    void CheckCard() const { m_tips.CheckCard(); }
    Tw16MjFanTypes& TaiCounter() { return m_tips.taiCounter; }  // `settings` of the counter has the gold cards

    void StartBloodyChangeThreeCard(int = kNone) { m_exchange.StartBloodyChangeThreeCard(); }
    void setIsBloodyChangeThreeCard(bool on) { m_exchange.setIsBloodyChangeThreeCard(on); }
    virtual void ChangeCardControl(int slot, bool automatic) { m_exchange.PickOfOneSuit(slot, automatic); }

    bool hasLackCard();
    int GetLackSlot() const { return m_lackSlot; }

    // Functions that are called by the table, and by the parts of the hand, such as `HandClaims`.
    TableScene& Table() const;
    tagPLAYER_ori& Record() const { return *m_player; }
    void UseRecord(tagPLAYER_ori& player) { m_player = &player; }
    bool IsBloody() const { return m_gameMode == 1; }
    engine::Node* SpriteAt(int slot) const;  // null if the slot has no sprite or doesn't exist
    Tile TileAt(int slot) const;
    void SetOpacityAt(int slot, int opacity);
    int SlotAt(engine::Vec2 point) const;
    static void PlayPickSound();

protected:
    explicit TouchMj(const Mj::MoveCodes& codes) : m_send(codes) {}

    bool OnTouchBegan(engine::Touch& touch) override { return m_touch.Began(touch.location); }
    void OnTouchMoved(engine::Touch& touch) override { m_touch.Moved(touch.location); }
    void OnTouchEnded(engine::Touch& touch) override { m_touch.Ended(touch.location); }
    void OnTouchCancelled(engine::Touch&) override { m_touch.Cancelled(); }
    void OnEnter() override;
    void OnExit() override;

private:
    void ReadLayout();
    void MoveTile(int slot, engine::Vec2 to, float seconds);
    void ShowFakeDiscard(int slot, Tile tile);

    engine::Weak<TableScene> m_table;
    engine::Weak<TouchModeMenu> m_menu;
    engine::Weak<AlarmControl> m_alarm;
    tagPLAYER_ori* m_player = Player.data();
    MoveSender m_send;
    int m_gameMode = 0;
    bool m_touchEnabled = false;
    Tile m_eatLock, m_ponLock;
    int m_lackSlot = kNone;
    std::array<engine::Vec2, kSlots> m_restPlaces;
    std::array<engine::Rect, kSlots> m_hitAreas;
    Animated m_cardEffect;

    HandTouch m_touch{*this};
    HandClaims m_claims{*this};
    HandTips m_tips{*this};
    HandExchange m_exchange{*this};
    std::vector<engine::Subscription> m_events;
};

class TouchMj16 : public TouchMj {
public:
    TouchMj16() : TouchMj(Mj::kMoveCodes16) {}

    bool checkNotifyTinCard(bool show) override;
    void ChangeCardControl(int slot, bool) override { Exchange().PickOfAnySuit(slot); }
};

}
