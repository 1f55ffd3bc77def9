#pragma once
#include "engine/input/Input.h"
#include "games/mahjong/views/hud/DiceAndGoldTips.h"
#include "games/mahjong/views/hud/SeatPanels.h"
#include "ui/View.h"
#include "ui/buttons/AnimButton.h"

namespace PvMobile {
class SystemMenu;
}

namespace LumoMJ {

/// The table's HUD: the seats' panels, the dice and gold cards of the round, and the buttons and notices around the table.
class GameItem : public engine::Node, public SeatPanels, public DiceAndGoldTips {
public:
    enum MenuIndex { Leave, SystemPanel, CancelAutoPlay, StartAutoPlay, HuTips, Emoticon };
    enum BTN_STATE { BTN_INIT = 0, BTN_EXCHANGE = 2, BTN_PLAYING = 3, BTN_RESULT = 5 };
    enum TouchKind { TOUCH_NONE, TOUCH_PLAYERS, TOUCH_GOLD, TOUCH_DICE, TOUCH_TIPS };

    bool Init() override;

    PvMobile::AnimButton* getBtnCancelAutoPlay() const { return m_cancelAutoPlay; }
    PvMobile::AnimButton* getBtnEmoticon() const { return m_emoticon; }
    engine::Node* getBtnHuTips() const { return m_huTips; }
    engine::Node* getAutoPlayMask() const { return m_autoPlayMask; }
    engine::Node* getTouchRoleMask() const { return m_touchRoleMask; }
    engine::Node* getLagErrorNode() const { return &*m_lag; }
    /// The local player's figure, on the button that cancels automatic play. Each of its poses has an offset from `GetRolePoint`.
    engine::Sprite* GetRoleSprite() const { return m_role; }
    engine::Vec2 GetRolePoint() const { return m_rolePoint; }

    void setBTNState(int state);
    static void SetAutoPlay(bool on);  // asks the table to start or end automatic play
    void SetAutoPlayUI(bool on);
    void SetAutoBtnEnable(bool enabled);

    void MJNotifyBtnUsedStatus() { m_huTips->SetVisible(true); }
    void MJNotifyBtnCloseStatus() { m_huTips->SetVisible(false); }
    void btnHuTipGoldStatus();
    void btnHuTipNomalStatus();
    void PlayTinHand(Tile tile);  // shows what the local player has drawn after declaring a ready hand

    void PlayerInfoShow();
    void PlayerInfoHide(float = 0);

    // Touches, passed on by `TableTouches`.
    TouchKind GetTouchKind() const { return m_touchKind; }
    bool TouchBeganGold(const engine::Touch& touch);
    void TouchEndedGold(const engine::Touch& touch);
    bool TouchBeganDice(const engine::Touch& touch);
    void TouchEndedDice(const engine::Touch& touch);
    bool TouchBeganTin(const engine::Touch& touch);
    void TouchEndedTin(const engine::Touch&) { m_touchKind = TOUCH_NONE; }

protected:
    void OnEnter() override;
    void OnExit() override;
    void OnFrame(float dt) override;

private:
    void BuildMenus();
    void BuildButtons();
    void OnClickMenu(engine::Object* sender);
    static void OnClickSystem(PvMobile::SystemMenu& menu);
    void OnBtnLeaveClick();
    void OnBtnAutoEnabledClick();
    void OnBtnAutoDisabledClick();
    void ReceiveData(engine::Event<> event, std::function<void()> handle);

    engine::Strong<engine::Node> m_root, m_huTips, m_autoPlayMask, m_touchRoleMask, m_wifi;
    engine::Strong<PvMobile::AnimButton> m_cancelAutoPlay, m_emoticon;
    engine::Strong<engine::Sprite> m_role;
    engine::Vec2 m_rolePoint;
    PvMobile::ui::View m_menus;
    Animated m_lag, m_tinHand, m_gameStart;
    PvMobile::ClickGate m_clicks{200};
    TouchKind m_touchKind = TOUCH_NONE;
    std::vector<engine::Subscription> m_events;
};

class GameItem16 : public GameItem {};

}
