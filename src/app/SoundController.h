#pragma once
#include <cstdint>
#include <string>

#include "core/Singleton.h"
#include "core/guarded/ConcurrentMap.h"
#include "core/guarded/ConcurrentSequence.h"

/// All sounds of the program: one piece of music at a time, and effects. Main thread only.
/// A name's ".mp4" is played as ".ogg"; "SOUNDNULL" is no sound.
class SoundController {
public:
    static SoundController* Instance() { return Velkor::Singleton<SoundController>::Instance(); }
    SoundController();

    /// The piece that was asked for last goes on. Mode 0 starts a new one at once; 1 fades it in by `step` a frame; 2 fades the old one out
    /// before; any other starts it only in silence, and else pauses the music. It gets as loud as the player wants music to be.
    void PlayBackGroundMusic(const std::string& name, float /*unused*/, int mode, float step, bool loop);
    void StopBackGroundMusic();
    void PauseBackGroundMusic();
    void ResumeBackGroundMusic();
    bool IsBackGroundMusicPlaying() const;
    const std::string& GetBackGroundMusic() const { return m_currentPiece; }
    void SetBackGroundMusicVolume(float volume);  // 0 to 1
    float GetBackGroundMusicVolume() const;
    void SetBackGroundMusicONOFF(bool on);
    void SoundControlerProcess();  // every frame: a step of the fade

    /// Gives the sound's id; 0: nothing plays. Effects have one volume for all.
    unsigned PlaySound(const char* name, float volume, bool loop);
    unsigned PlaySoundWithNormalVolume(const std::string& name, bool loop);
    void StopSound(unsigned id);
    void StopAllSound();
    void ResumeAllSound();
    void SetSoundVolume(float volume);
    float GetSoundVolume() const;
    void SetSoundONOFF(bool on) { m_soundOn = on; }

    // Effects in memory. On devices whose output holds few, a new one drives out the oldest.
    void SoundControlerSingleLoad(const std::string& name);
    void SoundControlerSingleFree(const std::string& name);
    void SoundControlerUnloadAllSound();
    void SoundControlerUnlaodOldestOne();
    void InsertLoaderMap(const char* name, std::uint32_t count);
    void EraseLoaderMap(const char* name);

    static std::string ChangeToOggFile(std::string name);

private:
    enum class Fade { In, Out, SwitchDue, Done };

    void MusicFadeEffectProcess();
    void EndFade();

    bool m_fadeActive = false;
    Fade m_fade = Fade::Done;
    float m_fadeStep = 0;
    bool m_fadeLoop = false;
    float m_musicVolume;  // as it was last set, whatever a fade makes of it
    std::string m_pendingPiece;
    std::string m_currentPiece;
    bool m_musicStarted = false;  // since the last stop
    bool m_musicOn = true;
    bool m_soundOn = true;
    const bool m_holdsFewEffects;
    Velkor::ConcurrentMap<std::string, std::uint32_t> m_loaded;
    Velkor::ConcurrentDeque<std::string> m_loadOrder;  // oldest first
};
