#pragma once
#include "app/names/LobbyLayerType.h"
#include "core/time/TimedBool.h"
#include "lobby/rooms/CommonThemeCell.h"
#include "lobby/rooms/GameOptionCell.h"
#include "ui/layers/SwitchLayerLua.h"

class BaseTableView;

namespace PvMobile {

/// A message of a game's server that isn't part of a round, for example that the player has too little money for the table. The app doesn't
/// receive such messages: only a test calls `OnSystemMessage`.
struct tagServerSystemMessage {
    std::int32_t code = 0;
};

/// Base of a game's room list. A panel on the left has three buttons: the rooms, the contests, and "choose a room for me", which shows the
/// player's figure. Beside the panel are the cells of the rooms. The derived class fills the cells and handles taps.
class GameCommonLayer : public SwitchLayerLua {
public:
    GameCommonLayer(std::string name, LOBBY_LAYER_TYPE type);
    ~GameCommonLayer() override;
    bool Init() override;

    virtual void OnSystemMessage(const tagServerSystemMessage&) {}

protected:
    // The handlers are called with the tapped `GameOptionCell` or `CommonThemeCell`.
    void InitGameOptionView(const GameOptionEntry& entry);
    void UpdateGameOptionView(const GameOptionEntry& entry);  // replaces the cells
    void InitCommonThemeView(const std::vector<CommonThemeCellEntry>& entries, const engine::Slot& handler);
    void UpdateCommonThemeView(const std::vector<CommonThemeCellEntry>& entries, const engine::Slot& handler);
    virtual void OnClickGameOptionCell(engine::Object* cell) = 0;
    virtual void OnClickCommonThemeCell(engine::Object* cell) = 0;

    const std::vector<engine::Strong<GameOptionCell>>& GetOptionCells() const { return m_optionCells; }
    void ShowThemeView(bool show);  // the rooms are hidden while the contests are shown
    bool IsThemeViewShown() const;
    bool IsFingerOnCells() const;  // don't replace the cells while this is true, or the player's tap is lost

    void StarSoundTimeStart();  // the player's figure speaks a second later; nothing calls this
    void PlayStarSound();       // call this every frame; the figure speaks a second after `StarSoundTimeStart`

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
