/*
 * Plays the interface's click and button sounds without a loop: each path goes through SoundFile,
 * and Play hands the result to SoundController.
 */
#include "ui/ClickSound.h"

#include "app/SharedNames.h"
#include "app/SoundController.h"

namespace PvMobile {
namespace {

void Play(const char* file) { SoundController::Instance()->PlaySoundWithNormalVolume(file, false); }

}

void PlayClick() { Play(SoundFile("CommonResource/Sound/Common/Sound_Click.mp3")); }
void PlayButtonSound() { Play(SoundFile("CommonResource/Sound/System/SoundButton.mp3")); }
void PlaySystemButtonSound() { Play(SoundFile("CommonResource/Sound/System/SoundSystemBtn.mp3")); }

}
