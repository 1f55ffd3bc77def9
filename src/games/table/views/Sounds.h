#pragma once
#include <string>

#include "ui/Sounds.h"

namespace engine {
class Action;
}

// Sounds that games share. For its own sounds, a game usually has `PlayOwnSound` in its `views/Assets.h`.
namespace Table {

inline constexpr char kStampSound[] = "CommonResource/CommonGameUI/Sound/SoundGun.mp3";

engine::Action* Sound(const std::string& file);  // `PlaySound` as a step of a sequence

/// Returns the path of a sound that games share, such as that of a deal, a turned card or a chip.
inline std::string CommonSound(const std::string& name) { return "CommonResource/Sound/Common/" + name; }
inline void PlayCommonSound(const std::string& name) { PvMobile::PlaySound(CommonSound(name)); }

}
