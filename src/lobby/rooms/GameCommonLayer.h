#pragma once
#include "app/names/LobbyLayerType.h"
#include "core/time/TimedBool.h"
#include "lobby/rooms/CommonThemeCell.h"
#include "lobby/rooms/GameOptionCell.h"
#include "ui/layers/SwitchLayerLua.h"

class BaseTableView;

namespace PvMobile {

/// What a game's server tells its players outside the play.
struct tagServerSystemMessage {
    std::int32_t code = 0;
};

/// Base of a card game's room list: a panel with three choices (rooms, contests, the automatic seat with the player's star) and,
/// beside it, a cell for each room. The game's layer says what the cells hold and what a tap does.
class GameCommonLayer : public SwitchLayerLua {
public:
    GameCommonLayer(std::string name, LOBBY_LAYER_TYPE type);
    ~GameCommonLayer() override;
    bool Init() override;

    virtual void OnSystemMessage(const tagServerSystemMessage&) {}

protected:
    // The handlers get the tapped `GameOptionCell` or `CommonThemeCell`.
    void InitGameOptionView(const GameOptionEntry& entry);
    void UpdateGameOptionView(const GameOptionEntry& entry);  // with new cells
    void InitCommonThemeView(const std::vector<CommonThemeCellEntry>& entries, const engine::Slot& handler);
    void UpdateCommonThemeView(const std::vector<CommonThemeCellEntry>& entries, const engine::Slot& handler);
    virtual void OnClickGameOptionCell(engine::Object* cell) = 0;
    virtual void OnClickCommonThemeCell(engine::Object* cell) = 0;

    const std::vector<engine::Strong<GameOptionCell>>& GetOptionCells() const { return m_optionCells; }
    void ShowThemeView(bool show);  // off: the contests take its place
    bool IsThemeViewShown() const;
    bool IsFingerOnCells() const;  // new cells would cost the player his tap

    void StarSoundTimeStart();  // the star speaks in a second
    void PlayStarSound();       // every frame

private:
    std::vector<GameOptionCellEntry> CreateGameOptionList(const std::string& autoCaption);
    engine::Node* MakeAutoSeat(const std::string& caption, bool pressed);
    void UpdateAvatar(int avatarId);
    void ShowAvatar(engine::Sprite& picture) const;

    ui::View m_view;
    engine::Strong<BaseTableView> m_themeTable, m_optionTable;
    std::vector<engine::Strong<GameOptionCell>> m_optionCells;
    engine::Strong<engine::Sprite> m_avatarNormal, m_avatarSelected;
    int m_avatarId = 0;
    Velkor::TimedBool m_starSoundTime;
    unsigned m_starSoundId = 0;
    engine::Subscription m_onAvatar;
};

}
