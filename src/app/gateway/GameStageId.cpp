#include "app/gateway/GameStageId.h"

#include <iterator>

#include "core/text/Format.h"

namespace PvMobile {

std::string Translate(GAME_STAGE stage) {
    static constexpr const char* kNames[] = {"STAGE_INIT", "STAGE_LOADING", "STAGE_LOGIN", "STAGE_LOBBY", "STAGE_STORE", "STAGE_PLAY"};
    if (stage < std::size(kNames)) return kNames[stage];
    return Velkor::Sprintf("%u (unknown value)", static_cast<std::uint32_t>(stage));
}

}
