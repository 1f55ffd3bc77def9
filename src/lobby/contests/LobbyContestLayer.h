#pragma once
#include <memory>

#include "engine/tree/Layer.h"

namespace Pv2 {
class IUserClient;
}
namespace PvMobile {
class GameOptionCell;
}

/// The row of contest cards beside a game's room list.
class LobbyContestLayer : public engine::Layer {
public:
    static LobbyContestLayer* create(std::shared_ptr<Pv2::IUserClient>, PvMobile::GameOptionCell*) {
        return engine::Make<LobbyContestLayer>();
    }
};
