#pragma once
#include <memory>

#include "games/table/room/RoomListManager.h"
#include "lobby/rooms/GameCommonLayer.h"

namespace Pv2 {
class IUserClient;
}

namespace Table {

/// What a game's room list differs in. Pictures are those of the room lists' folder.
struct RoomLayerRow {
    const char* name = "";
    PvMobile::LOBBY_LAYER_TYPE type = PvMobile::LOBBY_LAYER_NONE;
    const char* logo = "";
    const char* icon = "";  // on each room's cell
    const char* scorePicture = "IMG_GAME_COMMON_SCORE_POKER.png";
    bool marksExchange = false;                            // rooms where three cards are exchanged get an icon
    const char* clickSound = nullptr;                      // of the options, with its folder
    const char* downloadFailure = "下載資料發生錯誤(%s)";  // null: no box of its own
};

/// A game's page in the lobby: its rooms, its contests and the automatic seat, kept up to date with the platform and the player's money.
class RoomLayer : public PvMobile::GameCommonLayer {
public:
    RoomLayer(const RoomLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<RoomListManager> manager);

    void SwitchGameOption(bool showRooms);  // or the contests
    bool CheckIsNeedUpdataTheme();

protected:
    // In the order in which they are called.
    void Create() override;
    virtual void InitGameData();  // a game with a score table gives it to the catalogue first
    bool IsReady(float dt) override;
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;
    void OnReady() override;
    void LayerProcess(float dt) override;
    virtual void Process() { RefreshRooms(); }  // the game's commands and states, within `LayerProcess`

    virtual std::string GetOptionText(const PvMobile::BasicThemeData& automaticRoom) const;  // "張值 : 10"
    virtual bool IsListShown() const { return true; }                                        // false: a table covers it
    virtual bool WantsCareer() const { return !m_manager->CheckRecordDetail(); }
    virtual void HideLayer(engine::Object* /*sender*/) {}  // the download has failed, and the player knows

    void OnClickGameOptionCell(engine::Object* sender) override;
    void OnClickCommonThemeCell(engine::Object* sender) override;
    void OpenDeposit(engine::Object* sender);  // leaves for the store

    void InitView();        // the options, once
    void InitRooms();       // the cells
    void ShowList() const;  // unless he has asked for a room already: then the loading view stays until that has answered
    void RefreshRooms();    // asks the platform again when that is due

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

    // What the cells were built from
    std::vector<PvMobile::BasicThemeData> m_optionalThemes;
    std::int32_t m_money = 0;
};

}
