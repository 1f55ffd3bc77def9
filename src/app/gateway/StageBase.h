#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "app/gateway/GameClientId.h"
#include "engine/tree/Scene.h"

namespace Pv2 {
class Command;
struct CareerStats;
struct ThemeInfo;
}

namespace PvMobile {

struct GameEvent;

/// Base class of all stages: a scene with callbacks for the platform's notifications. Only the current stage gets them, on the main thread.
class StageBase : public engine::Scene {
public:
    // Callbacks for the platform's notifications. The application object calls at most one of them per step of the game loop.
    // `UserApplication` has the details, such as the reason for a refusal.
    virtual void OnConnectFailed(bool& /*reconnect*/, std::uint32_t& /*delayMs*/) {}  // changes to the arguments have no effect
    virtual void OnAccessDenied() {}
    virtual void OnConnected() {}
    virtual void OnDisconnected() {}
    virtual void OnServiceEvent() {}
    virtual void OnReplyLcEncode() {}
    virtual void OnMoneyChange() {}
    virtual void OnReceiveLoginCount(std::uint32_t) {}
    virtual void OnReceiveDepositValue(std::uint32_t) {}
    virtual void OnJoined(GameClientId /*gameClientId*/) {}
    virtual void OnJoinFailed(GameClientId /*gameClientId*/) {}
    virtual void OnLeft(GameClientId /*gameClientId*/) {}

    // Callbacks that the application object never calls. Rooms, statistics and commands of games go to the games' command managers instead.
    virtual void OnFoundThemes(const std::string&, const std::vector<Pv2::ThemeInfo>&) {}
    virtual void OnReplyCareerStats(const Pv2::CareerStats&) {}
    virtual void OnCommand(GameClientId /*gameClientId*/, const Pv2::Command&) {}
    virtual void OnCentralConnected() {}
    virtual void OnCentralReady() {}
    virtual void OnCentralCommand(const Pv2::Command&) {}
    virtual void OnCentralDisconnected() {}
    virtual void OnGameConnected() {}
    virtual void OnGameReady() {}
    virtual void OnGameCommand(const Pv2::Command&) {}
    virtual void OnGameDisconnected() {}
    virtual void ParseEvent(const GameEvent&) {}
};

}
