#pragma once

/// The settings for music, sound effects and vibration. Changes take effect at once, and are stored.
namespace PvMobile::SoundSwitches {

enum Kind { Music = 0, Sound = 1, Shock = 2 };

bool IsOn(Kind kind);
void Set(Kind kind, bool on);  // when vibration is switched on, the device vibrates once
inline void Flip(Kind kind) { Set(kind, !IsOn(kind)); }

// The volume of music or effects, in percent. It doesn't change when they are switched off.
int GetVolume(Kind kind);
void SetVolume(Kind kind, int percent);
void ApplyVolume(Kind kind);

/// True if the device can vibrate. Otherwise switches the setting off.
bool OffersShock();

}
