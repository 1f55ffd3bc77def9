#pragma once
#include "engine/Events.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/views/hand/ChoicePanel.h"
#include "games/mahjong/views/hand/TouchMenu.h"

namespace LumoMJ {

class AlarmControl;
class TableScene;
class TouchMj;

/// Offers the local player what they may claim or declare, and carries out their choice. It chooses by itself during automatic play. After
/// the player has declared a ready hand, it also decides about kongs, unless they could win instead: it makes those from the player's own
/// hand, and passes those with a discard. This class sends the codes of the thirteen-tile game.
class TouchModeMenu : public engine::Node {
public:
    TouchModeMenu() : TouchModeMenu(Mj::kMoveCodes13) {}
    void InitModeMenu(TableScene* table);
    void InitTouchMj(TouchMj* hand);
    void InitData(AlarmControl* alarm);
    void free() { m_events.clear(); }

    /// `declared` is true if the player has declared a ready hand.
    void MenuSetup(Mj::ClaimFlags flags, bool declared, bool hideReady);
    /// True if the server has offered the player a choice since their last draw. `NoteDraw` must be called at each of their draws.
    bool HasOfferedSinceDraw() const { return m_hasOffered; }
    void NoteDraw() { m_hasOffered = false; }
    void MenuOpen();
    void OpenTouch(bool open, bool animate);
    void MenuOutput(int action);  // `action` is a `MenuAction`
    void MenuClose(bool closeAlarms);
    void TimeOutMenuClose();

    bool MenuIsActive() const { return m_menuActive; }
    bool IsOffered(MenuAction action) const { return m_hitSelect[action]; }
    bool HasHuMenu() const { return IsOffered(MENU_HU); }
    bool MenuTinCheck() const { return m_tinMj; }  // true if the next discard declares a ready hand
    void setMenuTinCheck(bool on) { m_tinMj = on; }

    void MenuClockOpen(int extraSeconds);
    void TouchClockOpen(int extraSeconds);
    void TimeOutFun();

    void SendPass() const { m_send.Pass(); }
    void SendOnGon(Mj::Tile tile) const { m_send.OnGon(tile); }
    void SendMinGon() const { m_send.MinGon(); }
    void SendEat(Mj::Tile tile, int type) const { m_send.Eat(tile, type); }
    void SendPon(Mj::Tile tile) const;
    void SendTin(Mj::Tile tile) const { m_send.Tin(tile); }
    void SendHu() const { m_send.Hu(); }
    void SendThrow(Mj::Tile tile) const { m_send.Throw(tile); }

protected:
    explicit TouchModeMenu(const Mj::MoveCodes& codes);
    ~TouchModeMenu() override;
    void OnEnter() override;
    void OnExit() override { free(); }

private:
    bool ChooseByItself(bool declared);
    void ClickBtn(int index);
    void ClickPass();
    void ListenerEvent(MenuAction action, std::string_view event);

    void Chow();
    void Pon();
    void Kong();
    void Ready();
    void Win();
    void Pass();
    void Decline();
    void SendShownDiscardToSea();

    void EatModeChoose(std::uint8_t options, Mj::Tile discard);
    void GonModeChoose();
    void OnClickMenu(engine::Object* sender);
    void BlockAllButPass();
    void CloseHandChoices();
    void ForgetOffer();

    bool ActOnTimeOut();
    void DiscardOnTimeOut();

    engine::Weak<TableScene> m_table;
    engine::Weak<TouchMj> m_hand;
    engine::Weak<AlarmControl> m_alarm;
    engine::Strong<TouchMenu> m_bar;
    ChoicePanel m_panel;
    MoveSender m_send;
    std::vector<engine::Subscription> m_events;

    Mj::ClaimFlags m_flags = 0;
    std::array<bool, MENU_COUNT> m_hitSelect{};  // true for the buttons that are offered
    bool m_openTouch = false;                    // the buttons take clicks
    bool m_menuActive = false;
    bool m_tinMj = false;
    bool m_passSends = false;  // a pass must be sent to the server
    bool m_exposedKong = false;
    bool m_hasOffered = false, m_selfDrawOffered = false;
    bool m_chowPanel = false, m_kongPanel = false;
};

class TouchModeMenu16 : public TouchModeMenu {
public:
    TouchModeMenu16() : TouchModeMenu(Mj::kMoveCodes16) {}
};

}
