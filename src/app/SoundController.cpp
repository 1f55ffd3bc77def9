/*
 * Plays music and effects through engine::Audio and keeps the state that the engine doesn't: the
 * current piece, a running fade and the order in which effects were played. PlayBackGroundMusic
 * only records a fade; repeated calls of SoundControlerProcess then carry it out step by step.
 * File names pass through ChangeToOggFile first, so comparisons and the list of loaded effects use
 * the converted name.
 */
#include "app/SoundController.h"

#include <algorithm>

#include "app/device/DeviceCross.h"
#include "engine/system/Audio.h"

using engine::Audio;

namespace {

constexpr char kNoSound[] = "SOUNDNULL";
constexpr float kUsualVolume = 0.5f;
constexpr std::size_t kMostEffects = 8;  // on devices that keep only a few

}

SoundController::SoundController() : m_musicVolume(Audio::MusicVolume()), m_holdsFewEffects(PvMobile::GetIsOpenSLESModeFromJAVA()) {
    Audio::SetEffectsVolume(kUsualVolume);
}

void SoundController::PlayBackGroundMusic(const std::string& name, float, int mode, float step, bool loop) {
    const std::string file = ChangeToOggFile(name);
    if (file == kNoSound || file == m_currentPiece) return;
    m_currentPiece = file;
    m_musicStarted = true;
    // The old piece plays on for now. MusicFadeEffectProcess starts the new one, and a second
    // request before that simply replaces the pending piece.
    if (mode == 1 || mode == 2) {
        m_fadeActive = true;
        m_fade = mode == 1 ? Fade::SwitchDue : Fade::Out;
        m_fadeLoop = loop;
        m_fadeStep = step;
        m_pendingPiece = file;
    } else if (mode == 0) {
        EndFade();
        Audio::PlayMusic(file, loop);
    } else if (Audio::IsMusicPlaying()) {
        Audio::PauseMusic();
    } else {
        Audio::PlayMusic(file, loop);
    }
}

void SoundController::StopBackGroundMusic() {
    // The music stops before EndFade, which may raise the volume again; in the other order, the
    // old piece could be heard at full volume for a moment.
    Audio::StopMusic();
    EndFade();
    // Without this, PlayBackGroundMusic would take a new request for the same piece as a repeat
    // and ignore it.
    m_currentPiece.clear();
    m_musicStarted = false;
}

// Cancels a fade. In SwitchDue the fade hasn't touched the volume yet, and while the music is off
// the volume isn't raised.
void SoundController::EndFade() {
    // Restore the volume. Otherwise the next piece would play as softly as the fade has made the music.
    if (m_fadeActive && m_musicOn && (m_fade == Fade::In || m_fade == Fade::Out)) Audio::SetMusicVolume(m_musicVolume);
    m_fadeActive = false;
}

void SoundController::PauseBackGroundMusic() { Audio::PauseMusic(); }
void SoundController::ResumeBackGroundMusic() { Audio::ResumeMusic(); }
bool SoundController::IsBackGroundMusicPlaying() const { return Audio::IsMusicPlaying(); }
// Also becomes the level at which a fade-in ends.
void SoundController::SetBackGroundMusicVolume(float volume) { Audio::SetMusicVolume(m_musicVolume = volume); }
// During a fade this is the momentary volume, not the one in `m_musicVolume`.
float SoundController::GetBackGroundMusicVolume() const { return Audio::MusicVolume(); }

void SoundController::SetBackGroundMusicONOFF(bool on) {
    if (on == m_musicOn) return;
    m_musicOn = on;
    // Goes straight to the engine, so `m_musicVolume` isn't overwritten with 0. A fade rests while
    // the music is off, because SoundControlerProcess skips it.
    if (!on)
        Audio::SetMusicVolume(0);
    else if (m_musicStarted)
        SetBackGroundMusicVolume(kUsualVolume);
}

void SoundController::SoundControlerProcess() {
    if (m_fadeActive && m_musicOn) MusicFadeEffectProcess();
}

// Takes one step of the fade: Out, then the change of piece, then In, Done and inactive. From
// volume 0.5 with step 0.25, two calls bring the old piece to 0 and the third starts the new one
// silently. Two more raise it to 0.5, the next one sets Done, and the last one ends the fade.
void SoundController::MusicFadeEffectProcess() {
    const float volume = Audio::MusicVolume();
    switch (m_fade) {
        case Fade::Out:
            if (volume > 0) {
                Audio::SetMusicVolume(std::max(volume - m_fadeStep, 0.0f));
                break;
            }
            [[fallthrough]];
        case Fade::SwitchDue:
            Audio::StopMusic();
            Audio::SetMusicVolume(0);
            Audio::PlayMusic(m_pendingPiece, m_fadeLoop);
            m_fade = Fade::In;
            break;
        case Fade::In:
            Audio::SetMusicVolume(std::min(volume + m_fadeStep, m_musicVolume));
            // `volume` was read before this step, so the call after the one that reaches the
            // target sets Done.
            if (volume >= m_musicVolume) m_fade = Fade::Done;
            break;
        case Fade::Done:
            m_fadeActive = false;
    }
}

unsigned SoundController::PlaySound(const char* name, float, bool loop) {
    const std::string file = ChangeToOggFile(name);
    if (!m_soundOn || file == kNoSound) return 0;
    // Makes room before the new file is listed. With nine files in the list, the oldest goes and a
    // new one makes it nine again.
    if (m_holdsFewEffects && m_loadOrder.Size() > kMostEffects) SoundControlerUnlaodOldestOne();
    InsertLoaderMap(file.c_str(), 1);
    return Audio::PlayEffect(file, loop);
}

unsigned SoundController::PlaySoundWithNormalVolume(const std::string& name, bool loop) {
    return PlaySound(name.c_str(), GetSoundVolume(), loop);
}

void SoundController::StopSound(unsigned id) { Audio::StopEffect(id); }
void SoundController::StopAllSound() { Audio::StopAllEffects(); }
void SoundController::ResumeAllSound() { Audio::ResumeAllEffects(); }
void SoundController::SetSoundVolume(float volume) { Audio::SetEffectsVolume(volume); }
float SoundController::GetSoundVolume() const { return Audio::EffectsVolume(); }

// A preloaded file enters `m_loadOrder` only when it is played.
void SoundController::SoundControlerSingleLoad(const std::string& name) { Audio::Preload(ChangeToOggFile(name)); }

void SoundController::SoundControlerSingleFree(const std::string& name) {
    Audio::Unload(ChangeToOggFile(name));
    EraseLoaderMap(name.c_str());
}

void SoundController::SoundControlerUnloadAllSound() {
    // The names are copied first, since clearing the list would lose what has to be unloaded.
    const auto files = m_loadOrder.GetSnapshot();
    m_loaded.Clear();
    m_loadOrder.Clear();
    for (const std::string& file : files) Audio::Unload(file);
}

void SoundController::SoundControlerUnlaodOldestOne() {
    std::string file;
    if (!m_loadOrder.TryPopFront(file)) return;
    m_loaded.Erase(file);
    Audio::Unload(file);
}

void SoundController::InsertLoaderMap(const char* name, std::uint32_t count) {
    const std::string file = ChangeToOggFile(name);
    // If the file is already known, its old place in the order is removed. It then stands in the
    // list once, at the end, as the effect played last.
    if (!m_loaded.Insert(file, count)) m_loadOrder.EraseFirst(file);
    m_loadOrder.PushBack(file);
}

void SoundController::EraseLoaderMap(const char* name) {
    const std::string file = ChangeToOggFile(name);
    m_loaded.Erase(file);
    m_loadOrder.EraseFirst(file);
}

std::string SoundController::ChangeToOggFile(std::string name) {
    // Replaces the first ".mp4" wherever it stands: "hit.mp4" becomes "hit.ogg". A name without it
    // stays as it is, so converting "hit.ogg" again does no harm.
    if (const auto at = name.find(".mp4"); at != std::string::npos) name.replace(at, 4, ".ogg");
    return name;
}
