/*
 * Sets up the shared SeatingLayer for Fantan. The row holds the names, pictures, music and events
 * that the base class is given, and the two Make methods supply the play stage and the room list.
 * Both are built with the command manager that the layer keeps.
 */
#include "games/fantan/room/FantanLayer.h"

#include "games/fantan/room/Events.h"
#include "games/fantan/stage/PlayStage.h"
#include "games/fantan/views/Assets.h"
#include "lobby/pages/LayerFacade.h"

namespace Fantan {
namespace {

// The leftPlay event is the one PlayStage sends when the player declines another game.
constexpr Table::SeatingLayerRow kRow{
    .staged = {.list = {.name = "FanTanLayer",
                        .type = PvMobile::LOBBY_LAYER_FAN_TAN,
                        .logo = "IMG_GAME_COMMON_LOGO_FANTAN.png",
                        .icon = "IMG_GAME_COMMON_SELECT_ICON_FANTAN.png",
                        .clickSound = "Lua/StarAgentResource/sound_06.mp3"},
               .leftPlay = RoomEvent::kLeftPlay,
               .hideLayer = RoomEvent::kHideLayer,
               .hideSwitchesLayer = false,
               .music = kPlayMusic,
               .reJoinsRoom = false,
               .traceName = "FantanLayer"},
    .statePrefix = "FT",
    .commandPrefix = "FT",
    .textTable = PvMobile::LocaleTable("Lua/FantanResource/Locale/Localizable"),
};

}

FantanLayer* FantanLayer::create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr) {
    return PvMobile::MakePage<FantanLayer>(std::move(userClient), std::move(commandMgr));
}

// The command manager is copied, not moved, because the base class and the member both need it.
FantanLayer::FantanLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr)
    : SeatingLayer(kRow, std::move(userClient), commandMgr), m_commandMgr(commandMgr) {}

Table::PlayStageBase* FantanLayer::MakePlayStage() { return PlayStage::Create(m_commandMgr); }
TableMgr* FantanLayer::MakeTableList() { return PvMobile::MakePage<TableMgr>(m_commandMgr); }

}
