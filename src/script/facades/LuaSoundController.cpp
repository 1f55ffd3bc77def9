/*
 * Registers the music and sound functions for scripts, which forward to the one SoundController.
 * Music has separate functions to stop, pause and resume it, and sounds have their own switch.
 */
#include "script/facades/LuaSoundController.h"

#include "app/SoundController.h"

namespace PvMobile {
namespace {

SoundController& Sounds() { return *SoundController::Instance(); }

}

void LuaSoundController::RegisterLua() {
    // Scripts choose only the music file; the other playback arguments are fixed here.
    // PlaySoundWithNormalVolume hands the controller's result back to the script, and StopSound
    // takes an id.
    OpenLuaController<LuaSoundController>("LuaSoundController")
        .Has({
            {"SetBackGroundMusicONOFF", [](bool on) { Sounds().SetBackGroundMusicONOFF(on); }},
            {"PlayBackGroundMusic", [](GivenText file) { Sounds().PlayBackGroundMusic(file, 0.5f, 0, 0.01f, true); }},
            {"StopBackGroundMusic", [] { Sounds().StopBackGroundMusic(); }},
            {"PauseBackGroundMusic", [] { Sounds().PauseBackGroundMusic(); }},
            {"ResumeBackGroundMusic", [] { Sounds().ResumeBackGroundMusic(); }},
            {"PlaySoundWithNormalVolume", [](GivenText file, bool loop) { return Sounds().PlaySoundWithNormalVolume(file, loop); }},
            {"StopSound", [](unsigned id) { Sounds().StopSound(id); }},
            {"StopAllSound", [] { Sounds().StopAllSound(); }},
            {"ResumeAllSound", [] { Sounds().ResumeAllSound(); }},
            {"SetSoundONOFF", [](bool on) { Sounds().SetSoundONOFF(on); }},
            {"SoundControlerSingleLoad", [](GivenText file) { Sounds().SoundControlerSingleLoad(file); }},
        });
}

}
