/*
 * Plays single sounds and background music through SoundController, with named functions for the
 * common ones.
 */
#include "ui/Sounds.h"

#include "app/SoundController.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"

namespace PvMobile {

void PlaySound(const std::string& file) { SoundController::Instance()->PlaySoundWithNormalVolume(file, false); }
// LuaSoundController passes the same fixed arguments, so music started by scripts is requested in
// the same way.
void PlayMusic(const std::string& file) { SoundController::Instance()->PlayBackGroundMusic(file, 0.5f, 0, 0.01f, true); }

void PlayClick() { PlaySound(SoundFile("CommonResource/Sound/Common/Sound_Click.mp3")); }
void PlayButtonSound() { PlaySound(SoundFile("CommonResource/Sound/System/SoundButton.mp3")); }
void PlaySystemButtonSound() { PlaySound(SoundFile("CommonResource/Sound/System/SoundSystemBtn.mp3")); }
// Unlike the three sounds above, this path goes to the controller without SoundFile.
void PlayTabSound() { PlaySound("Lua/StarAgentResource/sound_06.mp3"); }

void PlayLobbyMusic() {
    PlayMusic(ConfigCross::IsMahjongProduct() ? "CommonResource/Music/MusicLoginMj.mp3" : "CommonResource/Music/MusicLogin.mp3");
}

}
