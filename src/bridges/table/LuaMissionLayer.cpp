/*
 * Shows a mission layer on the current stage and reuses it while the stage, game, account and
 * theme stay the same. `ShowMission` records what the layer was created for, and two event
 * subscriptions take it off the stage when the game or its page is left. The activity functions
 * don't touch the layer: they ask or refresh the shared activity model for the game's theme.
 */
#include "bridges/table/LuaMissionLayer.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "engine/tree/Scene.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/missions/MissionLayer.h"
#include "models/PokerServiceManager.h"
#include "models/missions/PrizeActivityModel.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {
namespace {

std::uint32_t ThemeIdOf(GameClientId gameClientId) {
    return static_cast<std::uint32_t>(UserApplication::sharedUserApplication()->GetThemeId(gameClientId));
}

std::shared_ptr<Pv2::PrizeActivityModel> Model() { return Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel(); }

}

void LuaMissionLayer::RegisterLua() {
    OpenLuaController<LuaMissionLayer>("LuaMissionLayer")
        .Has({
            {"ShowMission", &LuaMissionLayer::ShowMission},
            {"GetIsHavePrizeActivity", [](GameClientId gameClientId) { return GetIsHavePrizeActivity(gameClientId); }},
            {"SendRequestPrizeActivity", [](GameClientId gameClientId) { SendRequestPrizeActivity(gameClientId); }},
        });
}

void LuaMissionLayer::ShowMission(GameClientId gameClientId) {
    engine::Scene* stage = MsgBoxMgr::GetInstance()->GetNowGameStage();
    if (!stage) return;
    const auto wanted = std::tuple(gameClientId, UserApplication::sharedUserApplication()->GetAccountId(), ThemeIdOf(gameClientId));
    // A tuple of references: comparing it reads the three members, and assigning to it writes
    // them.
    auto madeFor = std::tie(m_gameClientId, m_accountId, m_themeId);
    // One difference is enough for a new layer, such as the same game with another theme. A layer
    // that an event has removed fails the test of its parent.
    if (!m_missionLayer || m_missionLayer->Parent() != stage || madeFor != wanted) {
        if (m_missionLayer) m_missionLayer->RemoveFromParent();
        // Must come before `create`, which reads `m_themeId`.
        madeFor = wanted;
        m_missionLayer = MissionLayer::create(ACTIVITY_TYPE_GAME, m_themeId);
        AddBelowBox(*stage, *m_missionLayer);
        const auto remove = [this](int, GameClientId id) {
            // The event also comes for other games, which must leave this layer alone.
            if (id == m_gameClientId) m_missionLayer->RemoveFromParent();
        };
        m_onLeft = engine::Events::Listen(LobbyEvent::kCrossGameLeft, {m_missionLayer.Get(), remove});
        const std::string page = CrossGame::Instance()->GetLayerName(gameClientId);
        // The name is the game's page followed by the general event name, so the exit of another
        // page doesn't remove the layer.
        m_onPageOut = engine::Events::Listen(LobbyEvent::kOutScreen.Named(page + LobbyEvent::kOutScreen.name.data()),
                                             {m_missionLayer.Get(), &MissionLayer::RemoveFromParent});
    }
    m_missionLayer->ShowBoxMissionBtn(false);
    m_missionLayer->RunShow();
}

bool LuaMissionLayer::GetIsHavePrizeActivity(GameClientId gameClientId) {
    return Model() && Model()->GetIsHaveActivity(ThemeIdOf(gameClientId));
}

void LuaMissionLayer::SendRequestPrizeActivity(GameClientId gameClientId) {
    if (!Model()) return;
    // Clears first, so that the activities of an earlier theme aren't taken for this one's before
    // the answer arrives.
    Model()->Clear();
    Model()->RequestByThemeId(ThemeIdOf(gameClientId));
}

}
