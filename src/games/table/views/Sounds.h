#pragma once
#include <string>

#include "ui/Sounds.h"

namespace engine {
class Action;
}

// A game's own sounds go through the `PlayOwnSound` of its `views/Assets.h`.
namespace Table {

inline constexpr char kStampSound[] = "CommonResource/CommonGameUI/Sound/SoundGun.mp3";

engine::Action* Sound(const std::string& file);  // `PlaySound` as a step of a sequence

/// The file of a sound that all games have: the deal, a turned card, a chip.
inline std::string CommonSound(const std::string& name) { return "CommonResource/Sound/Common/" + name; }
inline void PlayCommonSound(const std::string& name) { PvMobile::PlaySound(CommonSound(name)); }

}
