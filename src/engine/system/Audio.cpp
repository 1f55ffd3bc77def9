#include "engine/system/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <map>
#include <vector>

#include "core/trace/Trace.h"
#include "engine/system/Backend.h"
#include "engine/system/Files.h"
#include "engine/system/Missing.h"

namespace engine {
namespace {

constexpr int kChannels = 32;

struct Device {
    bool isOpen = false;
    float musicVolume = 1, effectsVolume = 1;
    Mix_Music* music = nullptr;
    std::string musicFile;
    std::map<std::string, Mix_Chunk*> effects;
    unsigned lastId = 0;
    unsigned playing[kChannels] = {};  // the id on each channel
};
Device& TheDevice() {
    static Device& device = *new Device;
    return device;
}

int Volume(float share) { return static_cast<int>(std::clamp(share, 0.0f, 1.0f) * MIX_MAX_VOLUME); }

/// Without a sound card everything runs the same, unheard.
bool Open() {
    Device& d = TheDevice();
    if (d.isOpen) return true;
    const auto open = [] { return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0; };
    if (!open()) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
        if (!open()) return false;
    }
    Mix_AllocateChannels(kChannels);
    d.isOpen = true;
    Audio::SetMusicVolume(d.musicVolume);
    Audio::SetEffectsVolume(d.effectsVolume);
    AtShutDown(&Audio::ShutDown);
    return true;
}

std::string Find(const std::string& file) {
    std::string path = Files::FullPath(file);
    if (path.empty()) ReportMissing("sound", file);
    return path;
}

Mix_Chunk* Effect(const std::string& file) {
    auto& effects = TheDevice().effects;
    if (const auto found = effects.find(file); found != effects.end()) return found->second;
    const std::string path = Open() ? Find(file) : std::string();
    if (path.empty()) return nullptr;
    Mix_Chunk* chunk = Mix_LoadWAV(path.c_str());
    if (!chunk) {
        Velkor::Trace::WriteWarning("Audio - %s: %s", file, Mix_GetError());
        return nullptr;
    }
    return effects[file] = chunk;
}

}

void Audio::PlayMusic(const std::string& file, bool loop) {
    Device& d = TheDevice();
    if (!Open()) return;
    Mix_HaltMusic();
    if (d.musicFile != file || !d.music) {
        Mix_FreeMusic(d.music);
        const std::string path = Find(file);
        // Through a stream, so that the bytes tell the format and not the ending.
        d.music = path.empty() ? nullptr : Mix_LoadMUS_RW(SDL_RWFromFile(path.c_str(), "rb"), 1);
        d.musicFile = file;
    }
    if (d.music) Mix_PlayMusic(d.music, loop ? -1 : 0);
}

void Audio::StopMusic() {
    if (TheDevice().isOpen) Mix_HaltMusic();
}
void Audio::PauseMusic() {
    if (TheDevice().isOpen) Mix_PauseMusic();
}
void Audio::ResumeMusic() {
    if (TheDevice().isOpen) Mix_ResumeMusic();
}
bool Audio::IsMusicPlaying() { return TheDevice().isOpen && Mix_PlayingMusic() && !Mix_PausedMusic(); }

void Audio::SetMusicVolume(float volume) {
    TheDevice().musicVolume = volume;
    if (TheDevice().isOpen) Mix_VolumeMusic(Volume(volume));
}
float Audio::MusicVolume() { return TheDevice().musicVolume; }

void Audio::Preload(const std::string& file) { Effect(file); }

void Audio::Unload(const std::string& file) {
    const auto found = TheDevice().effects.extract(file);
    if (!found.empty()) Mix_FreeChunk(found.mapped());  // ends what plays it
}

unsigned Audio::PlayEffect(const std::string& file, bool loop) {
    Mix_Chunk* chunk = Effect(file);
    const int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
    if (channel < 0) return 0;
    Device& d = TheDevice();
    if (++d.lastId == 0) ++d.lastId;
    return d.playing[channel] = d.lastId;
}

void Audio::StopEffect(unsigned id) {
    Device& d = TheDevice();
    for (int channel = 0; d.isOpen && id && channel < kChannels; ++channel) {
        if (d.playing[channel] == id) Mix_HaltChannel(channel);
    }
}

void Audio::StopAllEffects() {
    if (TheDevice().isOpen) Mix_HaltChannel(-1);
}
void Audio::PauseAllEffects() {
    if (TheDevice().isOpen) Mix_Pause(-1);
}
void Audio::ResumeAllEffects() {
    if (TheDevice().isOpen) Mix_Resume(-1);
}

void Audio::SetEffectsVolume(float volume) {
    TheDevice().effectsVolume = volume;
    if (TheDevice().isOpen) Mix_Volume(-1, Volume(volume));
}
float Audio::EffectsVolume() { return TheDevice().effectsVolume; }

void Audio::ShutDown() {
    Device& d = TheDevice();
    if (!d.isOpen) return;
    Mix_HaltMusic();
    Mix_HaltChannel(-1);
    Mix_FreeMusic(d.music);
    for (auto& [file, chunk] : d.effects) Mix_FreeChunk(chunk);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    const float music = d.musicVolume, effects = d.effectsVolume;
    d = Device();
    d.musicVolume = music;
    d.effectsVolume = effects;
}

}
