#pragma once

/// Music, effects and vibration: each is stored, and takes effect at once.
namespace PvMobile::SoundSwitches {

enum Kind { Music = 0, Sound = 1, Shock = 2 };

bool IsOn(Kind kind);
void Set(Kind kind, bool on);  // vibration that comes on is felt once
inline void Flip(Kind kind) { Set(kind, !IsOn(kind)); }

// Of music and effects, in percent. It is kept while they are off.
int GetVolume(Kind kind);
void SetVolume(Kind kind, int percent);
void ApplyVolume(Kind kind);

/// Has the device a vibrator? Without one vibration is switched off.
bool OffersShock();

}
