/*
 * Sets up the lobby page for thirteen-card poker. A constant row gives the shared SeatingLayer its
 * images, sounds, texts and events, and two factory methods supply the game's own play stage and
 * table list. Both get the same command manager, so they work on the same room state.
 */
#include "games/zavir13/room/Zavir13Layer.h"

#include "app/names/SharedNames.h"
#include "games/zavir13/room/Events.h"
#include "games/zavir13/room/TableMgr.h"
#include "games/zavir13/stage/PlayStage.h"
#include "lobby/pages/LayerFacade.h"

namespace Zavir13 {
namespace {

constexpr Table::SeatingLayerRow kRow{
    .staged = {.list = {.name = "Zavir13Layer",
                        .type = PvMobile::LOBBY_LAYER_POKER_13,
                        .logo = "IMG_GAME_COMMON_LOGO_POKER_13.png",
                        .icon = "IMG_GAME_COMMON_SELECT_ICON_POKER_13.png",
                        .marksExchange = true,
                        .clickSound = "Lua/StarAgentResource/sound_06.mp3",
                        .downloadFailure = "下載資料發生錯誤 ( %s)"},
               .leftPlay = RoomEvent::kLeftPlay,
               .hideLayer = RoomEvent::kHideLayer,
               .music = "Lua/Zavir13Resource/Music/MusicPlay.mp3",
               .musicMode = 1},
    .statePrefix = "POKER_13",
    .commandPrefix = "PK13",
    .textTable = PvMobile::LocaleTable("Lua/Zavir13Resource/Locale/Localizable"),
};

}

Zavir13Layer* Zavir13Layer::create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr) {
    return PvMobile::MakePage<Zavir13Layer>(std::move(userClient), std::move(commandMgr));
}

// The manager is copied rather than moved into the base class, because the member is initialised
// from the same parameter afterwards. The member isn't set until the base constructor has
// finished, so the factory methods below can't be used before then.
Zavir13Layer::Zavir13Layer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr)
    : SeatingLayer(kRow, std::move(userClient), commandMgr), m_commandMgr(commandMgr) {}

Table::PlayStageBase* Zavir13Layer::MakePlayStage() { return PlayStage::Create(m_commandMgr); }
Table::TableList* Zavir13Layer::MakeTableList() { return TableMgr::Create(m_commandMgr); }

}
