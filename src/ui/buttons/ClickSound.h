#pragma once

namespace PvMobile {

void PlayClick();              // "Sound_Click.mp3"
void PlayButtonSound();        // "SoundButton.mp3"
void PlaySystemButtonSound();  // "SoundSystemBtn.mp3"
void PlayTabSound();           // "sound_06.mp3"
void PlayLobbyMusic();         // of login and lobby

}
