#include <gtest/gtest.h>

#include "app/SoundController.h"
#include "tests/support/Headless.h"

namespace {

/// Lets the fade end, and returns after how many of its steps the volume reached `target`. Each step but the first must raise the volume.
int FadeIn(SoundController& sound, float target) {
    int frames = 0;
    for (float before = -1; sound.GetBackGroundMusicVolume() < target && frames < 1000; ++frames) {
        before = sound.GetBackGroundMusicVolume();
        sound.SoundControlerProcess();
        EXPECT_TRUE(frames == 0 || sound.GetBackGroundMusicVolume() > before);
    }
    for (int i = 0; i < 3; ++i) sound.SoundControlerProcess();
    return frames;
}

}

TEST(SoundController, MusicFadesToThePlayersVolume) {
    Headless app;
    SoundController sound;
    sound.SetBackGroundMusicVolume(0.3f);
    sound.PlayBackGroundMusic("table.mp4", 0.5f, 1, 0.01f, true);
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0.3f);
    sound.SoundControlerProcess();
    EXPECT_NEAR(FadeIn(sound, 0.3f), 30, 1);
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0.3f);

    sound.PlayBackGroundMusic("next.mp3", 0.5f, 2, 0.1f, true);
    sound.SoundControlerProcess();
    EXPECT_NEAR(sound.GetBackGroundMusicVolume(), 0.2f, 0.01f);

    // Music that starts without a fade has its full volume, even if it interrupts a fade.
    sound.PlayBackGroundMusic("lobby.mp3", 0.5f, 0, 0.01f, true);
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0.3f);

    // If the music is stopped during a fade, the piece that was to follow doesn't start.
    sound.PlayBackGroundMusic("table.mp3", 0.5f, 2, 0.1f, true);
    sound.SoundControlerProcess();
    sound.StopBackGroundMusic();
    for (int i = 0; i < 3; ++i) sound.SoundControlerProcess();
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0.3f);
}

TEST(SoundController, TheSwitchSilencesMusic) {
    Headless app;
    SoundController sound;
    sound.SetBackGroundMusicVolume(0.3f);
    sound.SetBackGroundMusicONOFF(false);
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0);
    sound.SetBackGroundMusicONOFF(true);
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0);  // no music has been started yet

    sound.PlayBackGroundMusic("lobby.mp3", 0.5f, 0, 0.01f, true);
    sound.SetBackGroundMusicONOFF(false);
    sound.PlayBackGroundMusic("table.mp3", 0.5f, 1, 0.01f, true);
    for (int i = 0; i < 100; ++i) sound.SoundControlerProcess();
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0);
    sound.SetBackGroundMusicONOFF(true);
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0.5f);
}
