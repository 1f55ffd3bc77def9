#include "games/table/views/Sounds.h"

#include "app/SoundController.h"
#include "engine/motion/Action.h"

namespace Table {

void PlaySound(const std::string& file) { SoundController::Instance()->PlaySoundWithNormalVolume(file, false); }

engine::Action* Sound(const std::string& file) {
    return engine::Call([file] { PlaySound(file); });
}

void PlayMusic(const std::string& file) { SoundController::Instance()->PlayBackGroundMusic(file, 0.5f, 0, 0.01f, true); }

}
