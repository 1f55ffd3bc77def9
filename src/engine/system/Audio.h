#pragma once
#include <string>

namespace engine {

/// One piece of music and many effects. A missing file is silence.
class Audio {
public:
    static void OpenDevice();  // takes longer than a frame; else the first sound does it

    static void PlayMusic(const std::string& file, bool loop);
    static void StopMusic();
    static void PauseMusic();
    static void ResumeMusic();
    static bool IsMusicPlaying();
    static void SetMusicVolume(float volume);  // 0 to 1
    static float MusicVolume();

    static void Preload(const std::string& file);
    static void Unload(const std::string& file);
    /// An id; 0: nothing plays. Several starts in one frame are one sound with one id, unless it's a loop.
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
