#pragma once
#include <string>

namespace PvMobile {

void PlaySound(const std::string& file);
void PlayMusic(const std::string& file);  // loops, and replaces the music that is playing

void PlayClick();              // "Sound_Click.mp3"
void PlayButtonSound();        // "SoundButton.mp3"
void PlaySystemButtonSound();  // "SoundSystemBtn.mp3"
void PlayTabSound();           // "sound_06.mp3"
void PlayLobbyMusic();         // the music of the login stage, the lobby and some tables

}
