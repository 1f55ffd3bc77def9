#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include "engine/system/Audio.h"
#include "engine/system/Files.h"
#include "tests/support/Headless.h"

using engine::Audio;

// Plays real MP3 and Ogg files. The sound files that the build generates contain plain samples, whatever their extension.
TEST(Audio, PlaysRealFilesAndOpensTheirDecodersAhead) {
    Headless app;
    engine::Files::AddSearchPath(TEST_SOUNDS);
    Audio::OpenDevice();
    constexpr int kBoth = MIX_INIT_MP3 | MIX_INIT_OGG;
    EXPECT_EQ(Mix_Init(0) & kBoth, kBoth) << "the decoders must be open before several threads load sounds";
    for (const char* file : {"Chime.mp3", "Chime.ogg"}) {
        Audio::Preload(file);
        EXPECT_NE(Audio::PlayEffect(file), 0u) << file;
        Audio::PlayMusic(file, true);
        EXPECT_TRUE(Audio::IsMusicPlaying()) << file;
    }
}

TEST(Audio, CopiesThatWouldBeginTogetherAreOneSound) {
    constexpr char kFile[] = "Silence.ogg";  // lasts 30 s, longer than this test
    Headless app;
    engine::Files::AddSearchPath(TEST_SOUNDS);
    unsigned waiting = 0;
    do {
        Audio::Unload(kFile);
        waiting = Audio::PlayEffect(kFile);
    } while (Mix_Playing(-1) > 0);  // if the file was loaded so quickly that it already plays, try again
    app.Step();
    EXPECT_EQ(Audio::PlayEffect(kFile), waiting);
    const unsigned loop = Audio::PlayEffect(kFile, true);
    EXPECT_NE(loop, waiting);
    Audio::Preload(kFile);
    app.Step();
    EXPECT_EQ(Mix_Playing(-1), 2);
    EXPECT_EQ(Audio::PlayEffect(kFile), waiting);

    Audio::StopEffect(waiting);
    const unsigned again = Audio::PlayEffect(kFile);
    EXPECT_NE(again, waiting) << "a stopped sound isn't used again";
    EXPECT_NE(again, loop);
    app.Step();
    EXPECT_NE(Audio::PlayEffect(kFile), again) << "a sound that is requested a frame later is a new one";
    EXPECT_EQ(Mix_Playing(-1), 3);
}
