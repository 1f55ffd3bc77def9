#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include "engine/system/Audio.h"
#include "engine/system/Files.h"
#include "tests/support/Headless.h"

using engine::Audio;

// Real files: what the build draws holds plain samples, whatever its ending.
TEST(Audio, PlaysRealFilesAndOpensTheirDecodersAhead) {
    Headless app;
    engine::Files::AddSearchPath(TEST_SOUNDS);
    Audio::OpenDevice();
    constexpr int kBoth = MIX_INIT_MP3 | MIX_INIT_OGG;
    EXPECT_EQ(Mix_Init(0) & kBoth, kBoth) << "the workers would open them all at once";
    for (const char* file : {"Chime.mp3", "Chime.ogg"}) {
        Audio::Preload(file);
        EXPECT_NE(Audio::PlayEffect(file), 0u) << file;
        Audio::PlayMusic(file, true);
        EXPECT_TRUE(Audio::IsMusicPlaying()) << file;
    }
}
