/*
 * Runs the tool that draws the game's resources and checks its messages, its pictures and its
 * choice of what to draw again. A test writes lists of rows, starts the tool as a process of its
 * own, and then reads its output and the files it made. Pictures are compared as bytes where they
 * must be identical and decoded where sizes or single pixels matter. The last test loads one file
 * of each kind into the engine itself.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/pictures/Png.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/scenes/SceneFile.h"
#include "engine/system/Audio.h"
#include "engine/system/Files.h"
#include "engine/text/BitmapText.h"
#include "engine/widgets/Button.h"
#include "support/Headless.h"
#include "support/NothingMissing.h"

namespace {

namespace fs = std::filesystem;
using engine::Files;
using engine::Image;
using testing::HasSubstr;

/// Runs the tool that draws the resources, with lists and a build folder of the test's own.
struct Art : testing::Test {
    Art() { fs::create_directories(folder + "real/art"); }

    void List(const std::string& name, const std::string& rows) { ASSERT_TRUE(Files::Write(folder + "real/art/" + name + ".list", rows)); }

    // Returns whether the tool succeeded. Its output and errors end up in `said`, which is
    // replaced on each call. A second build folder makes the tool draw everything independently of
    // the first.
    bool Make(const std::string& build = "build") {
        const int status = std::system(("\"" ART_TOOL "\" make art/real art/" + build + " >art/said 2>&1").c_str());
        said = Files::Read(folder + "said").value_or("");
        return status == 0;
    }

    std::string Path(const std::string& name, const std::string& build = "build") const { return folder + build + "/resources/" + name; }
    // Throws if the file is missing, which fails the test that asked for it.
    std::string Bytes(const std::string& name, const std::string& build = "build") const { return Files::Read(Path(name, build)).value(); }
    // Decodes the picture with the engine's fast decoder, which must be able to read everything that the build draws.
    Image Picture(const std::string& name) const {
        const std::string bytes = Bytes(name);
        return engine::png::DecodeOurs({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()}).value();
    }

    const std::string folder = fs::absolute("art/");
    std::string said;
};

TEST_F(Art, AWrongRowStopsTheBuildWithFileAndLine) {
    // Each row comes with a part of the message it must cause. For example, "A{1-3}.png" names
    // three pictures but gives two words, so the message has to mention "2 items".
    const std::pair<const char*, const char*> cases[] = {
        {"A.png 40x40", "needs a role"},
        {"A.png panel", "needs a size"},
        {"A.png 40x40 panel shiny", "shiny"},
        {"A.png 40x40 panel button", "two roles"},
        {"A.png 40x40 card=h15", "h15"},
        {"A.png 40x40 panel inside=4,4,32", "left,top,width,height"},
        {"A.png 40x40 tile=42", "42"},
        {"A{1-3}.png 40x40 title says={一,二}", "2 items"},
        {"A.mp3 0.5", "needs a role"},
        {"A.gif 40x40 panel", "kind of file"},
        {"../A.png 40x40 panel", "leaves the folder"},
        {"Good.flick 40x40 coin", "Good.png"},  // its picture would replace the other row's
    };
    for (const auto& [row, complaint] : cases) {
        SCOPED_TRACE(row);
        List("some", std::string("Good.png 8x8 coin\n") + row + "\n");
        EXPECT_FALSE(Make());
        EXPECT_THAT(said, testing::AllOf(HasSubstr("some.list:2"), HasSubstr(complaint)));
        EXPECT_FALSE(Make()) << "the error is reported again until the row is corrected";
    }
}

TEST_F(Art, EachOfASeriesGetsItsOwnWordsAndState) {
    // A list in braces follows the series of the name: "Card_2_09.png" takes item 2 of {c,d,h,s},
    // counted from 0, and {2} inserts its second number, which makes it h9. The endings "Push" and
    // "Disable" select the states that the last two rows write out.
    List("some",
         "Card_{0-3}_{09-10}.png 56x76 card={c,d,h,s}{2}\n"
         "Btn_{Hit,Stand}_{Normal,Push,Disable}.png 90x40 button {go,stop} says={要牌,停牌}\n"
         "NineOfHearts.png 56x76 card=h9\n"
         "Pressed.png 90x40 button stop pressed says=停牌\n"
         "Grey.png 90x40 button go disabled says=要牌\n");
    ASSERT_TRUE(Make()) << said;
    EXPECT_TRUE(Bytes("Card_2_09.png") == Bytes("NineOfHearts.png"));
    EXPECT_TRUE(Bytes("Btn_Stand_Push.png") == Bytes("Pressed.png"));
    EXPECT_TRUE(Bytes("Btn_Hit_Disable.png") == Bytes("Grey.png"));
    // The state must be visible; otherwise the comparisons above would prove little.
    EXPECT_FALSE(Bytes("Btn_Stand_Push.png") == Bytes("Btn_Stand_Normal.png"));
}

TEST_F(Art, NoTwoCardsOrTilesAreAlikeAndEachIsTheSameEveryTime) {
    // Four suits with 13 ranks give 52 cards, and 0 to 41 gives 42 tiles.
    List("some", "{c,d,h,s}{2-14}.png 56x76 card={1}{2}\nTile{0-41}.png 40x58 tile={1}\n");
    ASSERT_TRUE(Make() && Make("again")) << said;
    // Holds the contents, not the names, so two pictures that are alike would make it too small.
    std::set<std::string> different;
    for (const auto& entry : fs::directory_iterator(Path(""))) {
        const std::string name = entry.path().filename();
        different.insert(Bytes(name));
        EXPECT_TRUE(Bytes(name) == Bytes(name, "again")) << name;
    }
    EXPECT_EQ(different.size(), 52u + 42u);
}

TEST_F(Art, OnlyChangedRowsAreDrawnAndARealFileReplacesItsRow) {
    List("one", "A.png 8x8 coin\nB.png 8x8 coin\n");
    List("two", "C.png 8x8 coin\n");
    ASSERT_TRUE(Make()) << said;

    // Changes one row and removes another. Only A is drawn, C from the untouched list isn't, and
    // the picture of the removed row disappears.
    List("one", "A.png 9x9 coin\n");
    ASSERT_TRUE(Make());
    EXPECT_EQ(said, "art: 1 made\n");
    EXPECT_EQ(Picture("A.png").width, 9);
    EXPECT_FALSE(fs::exists(Path("B.png")));

    // A file in the folder of real resources takes the place of the row with its name. Once it is
    // removed, the row is drawn again.
    Files::Write(folder + "real/C.png", "by an artist");
    ASSERT_TRUE(Make());
    EXPECT_EQ(Bytes("C.png"), "by an artist");
    fs::remove(folder + "real/C.png");
    ASSERT_TRUE(Make());
    EXPECT_EQ(Picture("C.png").width, 8);
}

TEST_F(Art, HalvesAndStripsHaveNoSeamAndLightsNoEdge) {
    List("some", "Half.png 60x80 panel half\nStrip.png 20x80 panel strip\nLight.png 64x64 light\n");
    ASSERT_TRUE(Make()) << said;
    const Image half = Picture("Half.png"), strip = Picture("Strip.png"), light = Picture("Light.png");
    // The last column of the half continues in the first of the strip, with a tolerance of 2. The
    // strip's own outer columns are equal, so copies of it can stand side by side.
    for (int y = 0; y < 80; ++y) {
        for (int channel = 0; channel < 4; ++channel) {
            ASSERT_NEAR(half.At(59, y)[channel], strip.At(0, y)[channel], 2) << y;
            ASSERT_EQ(strip.At(19, y)[channel], strip.At(0, y)[channel]) << y;
        }
    }
    // Channel 3 is the opacity: strong in the middle and almost nothing at the edge, where a
    // remainder would show as a line.
    EXPECT_GT(light.At(32, 32)[3], 200);
    EXPECT_LT(light.At(0, 32)[3], 4);
}

TEST_F(Art, TheEngineReadsEveryKind) {
    // Indented rows belong to the file above them: pictures of a sheet, or nodes of a scene.
    List("some",
         "Icons.plist\n"
         "    Star.png 30x20 icon=⭐\n"
         "Gold.fnt 36 title chars=分\n"
         "Click.mp3 click\n"
         "Win.flick 120x60 title says=贏 sequences=Start:0-9,Out:10-19\n"
         "Panel.csb 600x400\n"
         "    Board 600x400 panel at=300,200\n"
         "    Board/Seat{0-2} 120x80 plate at=90,200 step=140,0\n"
         "    Board/Close 60x60 button stop sign=close at=570,370\n");
    ASSERT_TRUE(Make()) << said;
    // Lets the engine find the drawn files by their bare names, as the calls below use them.
    Files::AddSearchPath(Path(""));
    const NothingMissing nothingMissing;
    Headless app;

    ASSERT_TRUE(engine::SpriteFrames::AddSheet("Icons.plist"));
    EXPECT_EQ(engine::Sprite::Create("Star.png")->ContentSize(), (engine::Size{30, 20}));
    EXPECT_GT(engine::BitmapText::Create("1分", "Gold.fnt")->ContentSize().width, 40);
    engine::Audio::Preload("Click.mp3");
    EXPECT_NE(engine::Audio::PlayEffect("Click.mp3"), 0u);

    engine::Node& panel = app.Add(engine::SceneFile::Load("Panel.csb"));
    // The seats start at 90 and are 140 apart, so Seat2 is at 90 + 2 * 140 = 370.
    EXPECT_EQ(panel.Need("Seat2")->Position(), (engine::Vec2{370, 200}));
    EXPECT_NE(panel.FindOf<engine::Button>("Close"), nullptr);

    auto& win = app.Add(engine::FlickAnimation::Create("Win.flick"));
    const auto seen = [&] { return app.Snapshot(folder + "seen.png") ? Files::Read(folder + "seen.png") : std::nullopt; };
    // Hidden so that the two snapshots can differ only by the animation.
    panel.SetVisible(false);
    win.SetPosition(200, 200);
    // Plays frames 0 to 9 once. If it were repeated, the wait below for its end would fail.
    ASSERT_TRUE(win.PlaySequence("Start", false));
    const auto atFirst = seen();
    ASSERT_TRUE(app.RunUntil([&] { return !win.IsRunning(); }));
    EXPECT_TRUE(seen() != atFirst) << "the sequence must change the picture";
}

}
