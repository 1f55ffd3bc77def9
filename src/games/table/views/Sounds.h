#pragma once
#include <string>

namespace engine {
class Action;
}

// A game's own sounds go through the `PlayOwnSound` of its `views/Assets.h`.
namespace Table {

void PlaySound(const std::string& file);
engine::Action* Sound(const std::string& file);  // the same as a step of a sequence

/// The file of a sound that all games have: the deal, a turned card, a chip.
inline std::string CommonSound(const std::string& name) { return "CommonResource/Sound/Common/" + name; }
inline void PlayCommonSound(const std::string& name) { PlaySound(CommonSound(name)); }

/// Over and over, in place of what plays now.
void PlayMusic(const std::string& file);

}
