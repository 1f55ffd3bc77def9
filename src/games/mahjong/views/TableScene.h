#pragma once
#include "engine/pictures/Sprite.h"
#include "games/mahjong/data/Game.h"
#include "ui/motion/SheetLoan.h"

namespace LumoMJ {

class AlarmControl;
class BackCard;
class ChangeThreeCard;
class Clock;
class Effect;
class EmotionIconGameLayer;
class FinalResultLayer;
class GameItem;
class Lichi;
class MjNotify;
class OpenCard;
class ResultLayer;
class SeaCard;
class SquatCard;
class StandCard;
class TableInfoView;
class TableProperty;
class TouchMj;
class TouchModeMenu;
class UserNotifiedMessage;
class WindRound;

/// The sprites of one player's tiles. They are children of the table. Some may be null, such as those of empty slots.
struct TileSprites {
    static constexpr int kFirstKongTile = 16;  // `melds[16 + k]` is the fourth tile of meld k

    std::array<engine::Strong<engine::Node>, 17> hPlayMJ;
    std::array<engine::Strong<engine::Node>, 20> flowers;
    std::array<engine::Strong<engine::Node>, 21> melds;
};

/// Shows a player's discard in a large frame before it flies to the other discards.
struct DiscardDisplay {
    engine::Strong<engine::Node> frame;
    engine::Strong<engine::Node> glow;
    engine::Strong<engine::Sprite> tile;
    engine::Vec2 position;

    /// `caller` is only for the log.
    void Show(int view, Tile discard, float scale, const char* caller) const;
    void Hide() const;
};

/// What kind of message the message line (`UserNotifiedMessage`) shows.
enum MJCueLabelState { CUE_LATE_ACTION = 0, CUE_UNTIL_DISCARD = 1, CUE_DISCARDED = 2, CUE_RULE_NOTICE = 3, CUE_NONE = 4 };

/// The views of a table. `BaseMJ` derives from it and adds the play. The getters of views return null until the view is built.
class TableScene : public engine::Node {
public:
    TableScene();
    ~TableScene() override;

    // Functions that build the views. Each may be called once. `BuildHud`, `BuildClock` and `BuildStandCard` must be called before
    // `BuildHand`, and that before `BuildExchange`. `BuildHud` must also be called before `RaiseHudParts`.
    void BuildCloth();
    void BuildHud();  // also builds the view of the table's stakes and rules, and the wind banner
    void BuildClock();
    void BuildStandCard();
    void BuildHand();  // also builds the hand's menu and tips
    void BuildEmotes();
    void RaiseHudParts();  // moves the opponents' panels, the cover behind them and the lag notice in front of tiles, menus and results
    void BuildWall();
    void BuildExchange();
    void BuildBackCard();
    void BuildSea();
    void BuildOpenCard();
    void BuildEffects();  // also builds the message line and the discard displays
    void BuildResult();
    void BuildFinalResult();
    void BuildProperty();

    AlarmControl* getAlarmControl() const { return m_alarm; }
    Clock* getClock() const { return m_clock; }
    Effect* getPlayEffect() const { return m_playEffect; }
    GameItem* getGameItem() const { return m_gameItem; }
    TouchMj* getTouchMj() const { return m_touchMj; }
    TouchModeMenu* getTouchModelMenu() const { return m_touchMenu; }
    Lichi* getLichi() const { return m_lichi; }
    MjNotify* getMjNotify() const { return m_mjNotify; }
    OpenCard* getOpenCard() const { return m_openCard; }
    BackCard* getBackCard() const { return m_backCard; }
    SeaCard* getSeaCard() const { return m_seaCard; }
    StandCard* getStandCard() const { return m_standCard; }
    SquatCard* getSquatCard() const { return m_squatCard; }
    TableInfoView* getTableInfoView() const { return m_tableInfo; }
    UserNotifiedMessage* getUserNotifiedMessage() const { return m_notifyMessage; }
    ChangeThreeCard* getChangeThreeCard() const { return m_changeThreeCard; }
    TableProperty* getTableProperty() const { return m_tableProperty; }
    EmotionIconGameLayer* getEmoteLayer() const { return m_emotes; }
    WindRound* getWindRound() const { return m_windRound; }
    ResultLayer* getResultLayer() const { return m_result; }
    FinalResultLayer* getFinalResultLayer() const { return m_finalResult; }

    TileSprites& SpritesOf(const tagPLAYER_ori& player) { return m_sprites[&player - Player.data()]; }  // `player` must be in `Player`
    const DiscardDisplay& Discard(int view) const { return m_discards[view]; }  // the display's nodes are never null

    int getGameType() const { return m_gameType; }  // 0 sixteen tiles, 1 bloody mode
    void setGameType(int type) { m_gameType = type; }
    MJCueLabelState getCueLabelState() const { return m_cue; }
    void setCueLabelState(MJCueLabelState state) { m_cue = state; }

    // Functions for the players' panels, the clock and the emotes. They, and the functions below, skip views that aren't built yet.
    void PlayerInfoUpdate();
    void PlayerInfoWindUpdate();
    void hidePlayerInfo(bool delayed);
    void PlayerArrowShow(bool show, int seat);
    void ToggleEmotePanel();

    // Functions that show or tint the open tiles, or count tiles for the tips.
    void RefreshSeaMJ();
    /// Tints all open tiles that equal this one.
    void CheckSeaCardTheSameHandCrad(Tile tile);
    void ResetSeaCard();
    /// Counts the tiles that the local player has seen, for the tips. `RefreshCheckAllCard` also counts the opponents' hands.
    void RefreshTinCard() { CountSeenTiles(false); }
    void RefreshCheckAllCard() { CountSeenTiles(true); }
    void setMarkPai(int number, int suit);

    /// Removes what a round has left on the table: tiles, discards, wall, gold cards, tips, message line, countdowns.
    void ClearViews();
    void reAddChild(engine::Node* node, int z) { AddChild(node, z); }

protected:
    void OnExit() override;

private:
    void BuildDiscardDisplays();
    void CountSeenTiles(bool all);
    void TintOpenTiles(Tile tile);

    PvMobile::SheetLoan m_tileSheet;
    engine::Strong<AlarmControl> m_alarm;
    engine::Strong<Clock> m_clock;
    engine::Strong<Effect> m_playEffect;
    engine::Strong<GameItem> m_gameItem;
    engine::Strong<TouchMj> m_touchMj;
    engine::Strong<TouchModeMenu> m_touchMenu;
    engine::Strong<Lichi> m_lichi;
    engine::Strong<MjNotify> m_mjNotify;
    engine::Strong<OpenCard> m_openCard;
    engine::Strong<BackCard> m_backCard;
    engine::Strong<SeaCard> m_seaCard;
    engine::Strong<StandCard> m_standCard;
    engine::Strong<SquatCard> m_squatCard;
    engine::Strong<TableInfoView> m_tableInfo;
    engine::Strong<UserNotifiedMessage> m_notifyMessage;
    engine::Strong<ChangeThreeCard> m_changeThreeCard;
    engine::Strong<TableProperty> m_tableProperty;
    engine::Strong<EmotionIconGameLayer> m_emotes;
    engine::Strong<WindRound> m_windRound;
    engine::Strong<ResultLayer> m_result;
    engine::Strong<FinalResultLayer> m_finalResult;

    std::array<TileSprites, kSeats> m_sprites;      // by server seat
    std::array<DiscardDisplay, kSeats> m_discards;  // by screen seat
    int m_gameType = 0;
    MJCueLabelState m_cue = CUE_NONE;
    int m_arrowDirection = 0;
};

}
