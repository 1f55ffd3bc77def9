/*
 * Gathers a player's play controls in one layer, with buttons that are reached by name. The inline
 * setters forward to `Set` with a fixed name such as "pass" or "keep", so those names must match
 * the ones the buttons were added under. Callers choose what is on show through
 * `ChangeDisplayType`, adjust single buttons with the setters, and read the keep and automatic
 * play flags back. The `PlayerIntents` passed to `Create` is held through a `WatchedPtr`.
 */
#pragma once
#include "engine/tree/Layer.h"
#include "engine/widgets/MenuItem.h"
#include "games/ruv2/views/Assets.h"

namespace Ruv2 {

// Six hand types are listed, without two pairs or a flush. `inline` gives all files that include
// this header the same array.
inline constexpr PokerHandType kButtonTypes[] = {HAND_PAIR,       HAND_THREE_OF_A_KIND, HAND_STRAIGHT,
                                                 HAND_FULL_HOUSE, HAND_FOUR_OF_A_KIND,  HAND_STRAIGHT_FLUSH};

/// The player's buttons. During automatic play, a tap on the table ends it.
class UserPlayPanel : public engine::Layer {
public:
    enum DisplayType { DISPLAY_NONE, DISPLAY_MY_TURN, DISPLAY_CHANGE_CARD, DISPLAY_WAITING, DISPLAY_AUTO_PLAY };

    static UserPlayPanel* Create(PlayerIntents* stage) { return engine::Make<UserPlayPanel>(stage); }
    using Layer::Init;
    bool Init(PlayerIntents* stage);

    void ChangeDisplayType(DisplayType type);
    void RestoreDisplayType() { ChangeDisplayType(m_displayType); }  // goes back to the last type that wasn't `DISPLAY_AUTO_PLAY`

    void SetBtnDiscardEnabled(bool enabled, bool visible);
    void SetBtnPassEnabled(bool enabled, bool visible) { Set("pass", enabled, visible); }
    void SetBtnResetEnabled(bool enabled, bool visible) { Set("reset", enabled, visible); }
    void SetBtnKeepEnabled(bool enabled, bool visible) { Set("keep", enabled, visible); }
    void SetBtnCancelKeepEnabled(bool enabled, bool visible) { Set("cancelKeep", enabled, visible); }
    void SetBtnPauseEnabled(bool enabled, bool visible) { Set("pause", enabled, visible); }
    // Passes true for visible, so even a call that disables this button asks for it to be shown.
    void SetBtnChangeEnabled(bool enabled) { Set("changeYes", enabled, true); }
    void SetAllPlayButtonsEnabled(bool enabled, bool visible);
    void SetAllHandTypeButtonsEnabled(bool enabled, bool visible);
    void SetBtnHandTypeEnabled(PokerHandType type, bool enabled);
    void SetHandType(bool shown);
    bool IsDiscardEnabled() { return Button("discard").IsEnabled(); }

    // Call `OnBtnKeepClick` when cards have been set aside, and `OnBtnCancelKeepClick` when they have been moved back.
    void OnBtnKeepClick();
    void OnBtnCancelKeepClick();
    bool IsKeep() const { return m_isKeep; }

    void SetAutoPlay(bool on);
    bool IsAutoPlay() const { return m_isAutoPlay; }
    // Clears the record of a press on pause; the owner calls this when pausing may be chosen
    // again.
    void AllowPause() { m_isPausePressed = false; }

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;

private:
    void AddButton(const char* menu, const std::string& name, engine::MenuItem* button, engine::Vec2 place);
    engine::MenuItem& Button(std::string_view name);
    void Set(std::string_view name, bool enabled, bool visible);
    engine::Slot Tell(void (PlayerIntents::*intent)());
    void OnBtnResetClick();
    void OnBtnPauseClick();
    void SetAutoPlayAnimation();
    void DelAutoPlayAnimation();

    Velkor::WatchedPtr<PlayerIntents> m_stage;
    ui::View m_view;
    engine::Strong<engine::Node> m_autoPlayNode;
    // The type that `RestoreDisplayType` applies again, so it must not be overwritten with
    // `DISPLAY_AUTO_PLAY`.
    DisplayType m_displayType = DISPLAY_NONE;
    bool m_isAutoPlay = false, m_isHandTypeShown = true, m_isPausePressed = false, m_isKeep = false;
};

}
