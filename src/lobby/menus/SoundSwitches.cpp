/*
 * Reads and stores the settings for music, effects and vibration, and passes changes on to the
 * sound controller or the device. The on/off states live in `UserPreferences`, the percentages in
 * the key-value store. `Set` and `SetVolume` store the new value before they call `ApplyVolume`,
 * because that function reads the stored values back.
 */
#include "lobby/menus/SoundSwitches.h"

#include "app/SoundController.h"
#include "app/device/DeviceCross.h"
#include "app/settings/UserPreferences.h"
#include "engine/system/Files.h"

namespace PvMobile::SoundSwitches {

using engine::KeyValueStore;

namespace {

// Indexed by `Kind`, so the rows must stay in the order Music, Sound. There is no row for Shock,
// so the volume functions take only the other two.
constexpr struct {
    const char* key;
    const char* wasSetKey;
    int atFirst;
} kVolumes[] = {{"MusicSlider", "MusicFirstOpen", 30}, {"SoundSlider", "SoundFirstOpen", 50}};

}

bool IsOn(Kind kind) {
    const UserPreferences& preferences = *UserPreferences::Instance();
    return kind == Music ? preferences.IsMusicOn() : kind == Sound ? preferences.IsSoundOn() : preferences.IsShockOn();
}

void Set(Kind kind, bool on) {
    UserPreferences& preferences = *UserPreferences::Instance();
    switch (kind) {
        case Music:
            preferences.SetMusic(on);
            SoundController::Instance()->SetBackGroundMusicONOFF(on);
            return ApplyVolume(kind);
        case Sound:
            preferences.SetSound(on);
            SoundController::Instance()->SetSoundONOFF(on);
            return ApplyVolume(kind);
        case Shock:
            preferences.SetShock(on);
            if (on) DeviceCross::Instance()->VibrateMobile();
    }
}

int GetVolume(Kind kind) {
    const auto& volume = kVolumes[kind];
    // Until `SetVolume` has set the flag, the default counts. This way a stored 0 isn't mistaken
    // for a missing value.
    return KeyValueStore::GetBool(volume.wasSetKey) ? static_cast<int>(KeyValueStore::GetFloat(volume.key)) : volume.atFirst;
}

void SetVolume(Kind kind, int percent) {
    const auto& volume = kVolumes[kind];
    // A slider calls this function for every small movement of the finger, often with the same percentage.
    if (KeyValueStore::GetBool(volume.wasSetKey) && percent == GetVolume(kind)) return;
    KeyValueStore::SetFloat(volume.key, static_cast<float>(percent));
    UserPreferences::Instance()->SetKeyAndValue(volume.wasSetKey, true);
    ApplyVolume(kind);
}

void ApplyVolume(Kind kind) {
    // A stored 30 becomes 0.3. A switched-off kind plays at 0, but its stored percentage stays and
    // counts again later.
    const float volume = IsOn(kind) ? static_cast<float>(GetVolume(kind)) / 100 : 0;
    SoundController& sounds = *SoundController::Instance();
    kind == Music ? sounds.SetBackGroundMusicVolume(volume) : sounds.SetSoundVolume(volume);
}

bool OffersShock() {
    if (DeviceCross::Instance()->CheckDeviceIsPhone()) return true;
    Set(Shock, false);
    return false;
}

}
