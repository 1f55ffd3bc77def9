#pragma once
#include <memory>

#include "games/table/room/RoomListManager.h"
#include "lobby/rooms/GameCommonLayer.h"

namespace Pv2 {
class IUserClient;
}

namespace Table {

/// What differs between the games' room lists. Pictures are in the folder `CommonResource/CommonUI/GameCommonLayer`.
struct RoomLayerRow {
    const char* name = "";
    PvMobile::LOBBY_LAYER_TYPE type = PvMobile::LOBBY_LAYER_NONE;
    const char* logo = "";
    const char* icon = "";  // picture on each room's cell
    const char* scorePicture = "IMG_GAME_COMMON_SCORE_POKER.png";
    bool marksExchange = false;                            // rooms where three cards are exchanged get an icon
    const char* clickSound = nullptr;                      // sound file for taps on the buttons for rooms and contests; may be null
    const char* downloadFailure = "下載資料發生錯誤(%s)";  // message if the download fails; null for the general one of `SwitchLayerLua`
};

/// A game's page in the lobby. It lists the game's rooms or its contests, and has a button that chooses a room for the player. The lists
/// follow changes of the rooms and of the player's money.
class RoomLayer : public PvMobile::GameCommonLayer {
public:
    RoomLayer(const RoomLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<RoomListManager> manager);

    void SwitchGameOption(bool showRooms);  // shows the rooms, or the contests if `showRooms` is false
    bool CheckIsNeedUpdataTheme();          // true if the rooms have changed since their cells were created

protected:
    // The steps of opening and running the page, in the order of their calls
    void Create() override;
    virtual void InitGameData();  // selects this game in `ThemeInfoManager`, which provides the entries of the list
    bool IsReady(float dt) override;
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;
    void OnReady() override;
    void LayerProcess(float dt) override;
    virtual void Process() { RefreshRooms(); }  // called every frame; games handle their commands and states here

    virtual std::string GetOptionText(const PvMobile::BasicThemeData& automaticRoom) const;  // the stake, such as "張值 : 10"
    virtual bool IsListShown() const { return true; }                                        // false while a table covers the list
    virtual bool WantsCareer() const { return !m_manager->CheckRecordDetail(); }             // true to request the player's career
    /// Called after the player has closed the message about a failed download. Derived classes also call it themselves.
    virtual void HideLayer(engine::Object* /*sender*/) {}

    void OnClickGameOptionCell(engine::Object* sender) override;
    void OnClickCommonThemeCell(engine::Object* sender) override;
    void OpenDeposit(engine::Object* sender);  // leaves this page for the store

    void InitView();        // creates the buttons beside the list; only the first call counts
    void InitRooms();       // creates the cells of the room list
    void ShowList() const;  // hides the loading view, unless the player is already joining a room or has joined it
    void RefreshRooms();    // call it every frame; requests the rooms again every 8 s

    const engine::Strong<RoomListManager> m_manager;

private:
    void AskForRooms();
    PvMobile::GameOptionEntry CreateGameOptionEntry();
    std::vector<PvMobile::CommonThemeCellEntry> CreateCellEntryList();
    void Rebuild();
    void BuildContests();
    PvMobile::GameOptionCell& ContestOption() const;
    std::int32_t Money() const;

    const RoomLayerRow m_row;
    const std::shared_ptr<Pv2::IUserClient> m_userClient;
    Velkor::TimedBool m_themeRefresh;
    bool m_optionViewBuilt = false;
    engine::Strong<engine::Node> m_contestLayer;

    // The data from which the room list's cells were created
    std::vector<PvMobile::BasicThemeData> m_optionalThemes;
    std::int32_t m_money = 0;
};

}
