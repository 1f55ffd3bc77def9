#include "lobby/menus/SoundSwitches.h"

#include "app/SoundController.h"
#include "app/device/DeviceCross.h"
#include "app/settings/UserPreferences.h"

namespace PvMobile::SoundSwitches {

bool IsOn(Kind kind) {
    const UserPreferences& preferences = *UserPreferences::Instance();
    return kind == Music ? preferences.IsMusicOn() : kind == Sound ? preferences.IsSoundOn() : preferences.IsShockOn();
}

void Set(Kind kind, bool on) {
    UserPreferences& preferences = *UserPreferences::Instance();
    switch (kind) {
        case Music:
            preferences.SetMusic(on);
            return SoundController::Instance()->SetBackGroundMusicONOFF(on);
        case Sound:
            preferences.SetSound(on);
            return SoundController::Instance()->SetSoundONOFF(on);
        case Shock:
            preferences.SetShock(on);
            if (on) DeviceCross::Instance()->VibrateMobile();
    }
}

bool OffersShock() {
    if (DeviceCross::Instance()->CheckDeviceIsPhone()) return true;
    Set(Shock, false);
    return false;
}

}
