/*
 * Plays the sounds of clicks, buttons and tabs through one helper, and starts the lobby music. The
 * files for clicks and buttons are looked up with `SoundFile`; the tab sound and the music pass
 * their paths directly.
 */
#include "ui/buttons/ClickSound.h"

#include "app/SoundController.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"

namespace PvMobile {
namespace {

void Play(const char* file) { SoundController::Instance()->PlaySoundWithNormalVolume(file, false); }

}

void PlayClick() { Play(SoundFile("CommonResource/Sound/Common/Sound_Click.mp3")); }
void PlayButtonSound() { Play(SoundFile("CommonResource/Sound/System/SoundButton.mp3")); }
void PlaySystemButtonSound() { Play(SoundFile("CommonResource/Sound/System/SoundSystemBtn.mp3")); }
void PlayTabSound() { Play("Lua/StarAgentResource/sound_06.mp3"); }

void PlayLobbyMusic() {
    // Mahjong products have their own login music.
    const char* file = ConfigCross::IsMahjongProduct() ? "CommonResource/Music/MusicLoginMj.mp3" : "CommonResource/Music/MusicLogin.mp3";
    SoundController::Instance()->PlayBackGroundMusic(file, 0.5f, 0, 0.01f, true);
}

}
