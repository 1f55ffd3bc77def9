#include "engine/system/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <map>
#include <vector>

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/system/Backend.h"
#include "engine/system/Chore.h"
#include "engine/system/Files.h"
#include "engine/system/Missing.h"

namespace engine {
namespace {

constexpr int kChannels = 32;

/// Loads the samples of an effect and converts them to the rate of the device, which can take longer than a frame.
class Effect final : public Chore {
public:
    explicit Effect(std::string path) : m_path(std::move(path)) {}
    Mix_Chunk* Samples() const { return IsDone() ? m_samples : nullptr; }
    void Free() {
        Cancel();
        Mix_FreeChunk(std::exchange(m_samples, nullptr));  // also stops the channels that play it
    }

private:
    void Work() override {
        m_samples = Mix_LoadWAV(m_path.c_str());
        if (!m_samples) Velkor::Trace::WriteWarning("Audio - %s: %s", m_path, Mix_GetError());
    }

    const std::string m_path;
    Mix_Chunk* m_samples = nullptr;
};

/// An effect that has been started but waits for its samples.
struct Cue {
    unsigned id = 0;
    std::shared_ptr<Effect> effect;
    bool loop = false, isPaused = false;
};

struct Device {
    bool isOpen = false;
    float musicVolume = 1, effectsVolume = 1;
    Mix_Music* music = nullptr;
    std::string musicFile;
    std::map<std::string, std::shared_ptr<Effect>> effects;
    std::vector<Cue> cues;
    unsigned lastId = 0;
    unsigned playing[kChannels] = {};               // id of the effect on each channel
    std::optional<std::uint64_t> begun[kChannels];  // frame in which that effect started; empty for loops
};
Device& TheDevice() {
    static Device& device = *new Device;
    return device;
}

int Volume(float share) { return static_cast<int>(std::clamp(share, 0.0f, 1.0f) * MIX_MAX_VOLUME); }

/// Loads the decoders and makes SDL choose its functions that convert samples. Otherwise the first sounds would do this on several threads
/// at once, which isn't safe. Opening the device afterwards also opens the loaded decoders.
void PrepareDecoders() {
    Mix_Init(MIX_INIT_MP3 | MIX_INIT_OGG);
    SDL_AudioCVT any;
    SDL_BuildAudioCVT(&any, AUDIO_S16SYS, 1, 22050, AUDIO_S16SYS, 2, 44100);
}

/// Opens the sound device. If there is none, opens a dummy device, so that everything works without sound.
bool Open() {
    Device& d = TheDevice();
    if (d.isOpen) return true;
    PrepareDecoders();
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

std::shared_ptr<Effect> EffectOf(const std::string& file) {
    auto& effects = TheDevice().effects;
    if (const auto found = effects.find(file); found != effects.end()) return found->second;
    const std::string path = Open() ? Find(file) : std::string();
    if (path.empty()) return nullptr;
    const auto effect = std::make_shared<Effect>(path);
    effect->Start();
    return effects[file] = effect;
}

bool Play(const Cue& cue) {
    Mix_Chunk* samples = cue.effect->Samples();
    const int channel = samples ? Mix_PlayChannel(-1, samples, cue.loop ? -1 : 0) : -1;
    if (channel < 0) return false;
    if (cue.isPaused) Mix_Pause(channel);
    TheDevice().playing[channel] = cue.id;
    TheDevice().begun[channel] = cue.loop ? std::nullopt : std::optional(Loop::FrameNumber());
    return true;
}

/// Returns the id of the effect if it has started in this frame or is about to start, otherwise 0. Playing it twice at the same time would
/// be too loud.
unsigned JustBegun(const std::shared_ptr<Effect>& effect) {
    const Device& d = TheDevice();
    for (const Cue& cue : d.cues) {
        if (cue.effect == effect && !cue.loop) return cue.id;
    }
    for (int channel = 0; channel < kChannels; ++channel) {
        const bool isFresh = d.begun[channel] == Loop::FrameNumber() && Mix_Playing(channel);
        if (isFresh && Mix_GetChunk(channel) == effect->Samples()) return d.playing[channel];
    }
    return 0;
}

/// Plays a waiting effect when its samples are ready. Checks this in every frame, unless the effect has been stopped.
void PlayWhenReady(unsigned id) {
    auto& cues = TheDevice().cues;
    const auto cue = std::ranges::find(cues, id, &Cue::id);
    if (cue == cues.end()) return;
    if (!cue->effect->IsDone()) return Loop::Post([id] { PlayWhenReady(id); });
    Play(*cue);
    cues.erase(cue);
}

}

void Audio::OpenDevice() { Open(); }

void Audio::PlayMusic(const std::string& file, bool loop) {
    Device& d = TheDevice();
    if (!Open()) return;
    Mix_HaltMusic();
    if (d.musicFile != file || !d.music) {
        Mix_FreeMusic(d.music);
        const std::string path = Find(file);
        // Opened as a stream, so that the format is recognised by the file's content and not by its name.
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

void Audio::Preload(const std::string& file) {
    if (const auto effect = EffectOf(file)) effect->Finish();
}

void Audio::Unload(const std::string& file) {
    const auto found = TheDevice().effects.extract(file);
    if (!found.empty()) found.mapped()->Free();
}

unsigned Audio::PlayEffect(const std::string& file, bool loop) {
    const auto effect = EffectOf(file);
    if (!effect) return 0;
    if (const unsigned id = loop ? 0 : JustBegun(effect)) return id;
    Device& d = TheDevice();
    if (++d.lastId == 0) ++d.lastId;
    const Cue cue{d.lastId, effect, loop};
    if (effect->IsDone()) return Play(cue) ? cue.id : 0;
    effect->Hurry();
    d.cues.push_back(cue);
    PlayWhenReady(cue.id);
    return cue.id;
}

void Audio::StopEffect(unsigned id) {
    Device& d = TheDevice();
    std::erase_if(d.cues, [id](const Cue& cue) { return cue.id == id; });
    for (int channel = 0; d.isOpen && id && channel < kChannels; ++channel) {
        if (d.playing[channel] == id) Mix_HaltChannel(channel);
    }
}

void Audio::StopAllEffects() {
    TheDevice().cues.clear();
    if (TheDevice().isOpen) Mix_HaltChannel(-1);
}
void Audio::PauseAllEffects() {
    for (Cue& cue : TheDevice().cues) cue.isPaused = true;
    if (TheDevice().isOpen) Mix_Pause(-1);
}
void Audio::ResumeAllEffects() {
    for (Cue& cue : TheDevice().cues) cue.isPaused = false;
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
    for (auto& [file, effect] : d.effects) effect->Free();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    const float music = d.musicVolume, effects = d.effectsVolume;
    d = Device();
    d.musicVolume = music;
    d.effectsVolume = effects;
}

}
