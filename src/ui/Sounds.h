#pragma once
#include <string>

namespace PvMobile {

void PlaySound(const std::string& file);
void PlayMusic(const std::string& file);  // over and over, in place of what plays now

void PlayClick();              // "Sound_Click.mp3"
void PlayButtonSound();        // "SoundButton.mp3"
void PlaySystemButtonSound();  // "SoundSystemBtn.mp3"
void PlayTabSound();           // "sound_06.mp3"
void PlayLobbyMusic();         // of login and lobby

}
