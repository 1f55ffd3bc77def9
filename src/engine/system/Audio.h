#pragma once
#include <string>

namespace engine {

/// Plays one piece of music and many sound effects at a time. A missing file is silent.
class Audio {
public:
    static void OpenDevice();  // may take longer than a frame; without this call, the first sound opens the device

    static void PlayMusic(const std::string& file, bool loop);
    static void StopMusic();
    static void PauseMusic();
    static void ResumeMusic();
    static bool IsMusicPlaying();
    static void SetMusicVolume(float volume);  // 0 to 1
    static float MusicVolume();

    static void Preload(const std::string& file);
    static void Unload(const std::string& file);
    /// Returns the id of the effect. 0 means that it can't be played. If the same effect is started several times in one frame, it plays
    /// once and all calls return the same id. This doesn't apply to loops.
    static unsigned PlayEffect(const std::string& file, bool loop = false);
    static void StopEffect(unsigned id);
    static void StopAllEffects();
    static void PauseAllEffects();
    static void ResumeAllEffects();
    static void SetEffectsVolume(float volume);
    static float EffectsVolume();
    static void ShutDown();
};

}
