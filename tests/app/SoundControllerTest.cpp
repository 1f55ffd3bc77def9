#include <gtest/gtest.h>

#include "app/SoundController.h"
#include "tests/support/Headless.h"

namespace {

/// Frames until the fade rests; the volume must only rise.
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

    // A piece that starts at once is heard, however far the fade had come.
    sound.PlayBackGroundMusic("lobby.mp3", 0.5f, 0, 0.01f, true);
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0.3f);

    // Music that is stopped isn't followed by the piece that the fade was for.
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
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0);  // nothing to hear yet

    sound.PlayBackGroundMusic("lobby.mp3", 0.5f, 0, 0.01f, true);
    sound.SetBackGroundMusicONOFF(false);
    sound.PlayBackGroundMusic("table.mp3", 0.5f, 1, 0.01f, true);
    for (int i = 0; i < 100; ++i) sound.SoundControlerProcess();
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0);
    sound.SetBackGroundMusicONOFF(true);
    EXPECT_EQ(sound.GetBackGroundMusicVolume(), 0.5f);
}
