#pragma once
#include <cstdint>
#include <string>

#include "core/Singleton.h"
#include "core/guarded/ConcurrentMap.h"
#include "core/guarded/ConcurrentSequence.h"

/// All sounds of the program: one piece of music at a time, and effects. Main thread only.
/// For a name with ".mp4", the ".ogg" file is played. A request to play "SOUNDNULL" is ignored.
class SoundController {
public:
    static SoundController* Instance() { return Velkor::Singleton<SoundController>::Instance(); }
    SoundController();

    /// Starts a piece of music. Does nothing if the same piece was started last, and not stopped since. Mode 0 starts it at once. Mode 1
    /// fades it in: each `SoundControlerProcess` raises the volume by `step`, up to the one that was set. Mode 2 fades the old piece out
    /// first. In any other mode the new piece only starts if no music is playing; otherwise that music pauses.
    void PlayBackGroundMusic(const std::string& name, float /*unused*/, int mode, float step, bool loop);
    void StopBackGroundMusic();
    void PauseBackGroundMusic();
    void ResumeBackGroundMusic();
    bool IsBackGroundMusicPlaying() const;
    const std::string& GetBackGroundMusic() const { return m_currentPiece; }
    void SetBackGroundMusicVolume(float volume);  // 0 to 1
    float GetBackGroundMusicVolume() const;
    void SetBackGroundMusicONOFF(bool on);
    void SoundControlerProcess();  // continues a fade; the application object calls it about 30 times a second

    /// Returns the sound's id, or 0 if nothing is played. `volume` is ignored: all effects share one volume.
    unsigned PlaySound(const char* name, float volume, bool loop);
    unsigned PlaySoundWithNormalVolume(const std::string& name, bool loop);
    void StopSound(unsigned id);
    void StopAllSound();
    void ResumeAllSound();
    void SetSoundVolume(float volume);
    float GetSoundVolume() const;
    void SetSoundONOFF(bool on) { m_soundOn = on; }

    // Functions for the effects in memory. On devices that keep only a few (`GetIsOpenSLESModeFromJAVA`), a new effect replaces the one
    // that was played longest ago.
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
    float m_musicVolume;  // the volume that was set last; a fade doesn't change it
    std::string m_pendingPiece;
    std::string m_currentPiece;
    bool m_musicStarted = false;  // true from the start of a piece until the music is stopped
    bool m_musicOn = true;
    bool m_soundOn = true;
    const bool m_holdsFewEffects;
    Velkor::ConcurrentMap<std::string, std::uint32_t> m_loaded;
    Velkor::ConcurrentDeque<std::string> m_loadOrder;  // begins with the effect that was played longest ago
};
