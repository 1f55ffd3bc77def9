/*
 * Checks that requests for resources that don't exist are recorded, first in a file named by an
 * environment variable, then by a guard object that makes the running test fail.
 */
#include <gtest/gtest-spi.h>

#include "engine/pictures/Sprite.h"
#include "engine/scenes/SceneFile.h"
#include "engine/system/Audio.h"
#include "engine/system/Files.h"
#include "engine/text/BitmapText.h"
#include "support/Headless.h"
#include "support/NothingMissing.h"

namespace {

using namespace engine;

TEST(Missing, MissingResourcesAreListedInAFileForTheRoad) {
    Headless app;
    const std::string file = Files::WritablePath() + "missing";
    setenv("SORVANTA_MISSING", file.c_str(), 1);
    Sprite::Create("Logo.png");
    Sprite::Create();
    Audio::PlayEffect("Click.mp3");
    BitmapText::Create("1", "Gold.fnt");
    SceneFile::Load("Panel.csb");
    // `Find` may come back empty without a report, as may `Sprite::Create()` without a name:
    // neither is in the expected list.
    app.Scene().Find("Perhaps");
    app.Scene().Need("Board");
    unsetenv("SORVANTA_MISSING");
    EXPECT_EQ(Files::Read(file),
              "Missing picture: Logo.png\nMissing sound: Click.mp3\nMissing font: Gold.fnt\nMissing scene file: Panel.csb\n"
              "Missing node: Board\n");
}

TEST(Missing, MissingResourceFailsATestThatDoesNotExpectIt) {
    Headless app;
    const auto askForTwo = [] {
        const NothingMissing nothingMissing({"Gone"});
        Sprite::Create("Gone.png");
        Sprite::Create("Forgotten.png");
    };
    // The macro expects exactly one failure, so this also shows that `Gone`, which was announced,
    // is excused.
    EXPECT_NONFATAL_FAILURE(askForTwo(), "Forgotten.png");
}

}
