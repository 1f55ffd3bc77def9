/*
 * Checks how files are found, unpacked and written in the background, and what the key-value store
 * leaves on disk when its process ends. The tests work on real files below the writable path and
 * tell by a file's content which folder or which write it came from. The writable and search paths
 * are shared by the whole process, so the test that changes them puts them back. LateWrites::Start
 * returns before the file is there, so Finish has to come before the file is read.
 */
#include <gtest/gtest.h>

#include "engine/Loop.h"
#include "engine/system/Chore.h"
#include "engine/system/Files.h"
#include "engine/system/LateWrites.h"
#include "practice/web/Packages.h"
#include "tests/support/Headless.h"

using engine::Files;
using engine::KeyValueStore;
using engine::LateWrites;
using practice::web::ZipArchive;

TEST(Files, FileInTheWritableFolderHidesThePackagedOne) {
    for (const char* folder : {"writable", "front", "back"}) {
        Files::MakeFolder(folder);
        for (const char* name : {"writable", "front", "back"}) {
            Files::Write(folder + std::string("/") + name, folder);
            // Each folder gets the files up to the one with its own name: "writable" has one,
            // "front" two and "back" all three. A name that exists several times thus shows which
            // folder is searched first.
            if (std::string(name) == folder) break;
        }
    }
    const std::string here = Files::WritablePath();
    Files::SetWritablePath(here + "writable");
    Files::AddSearchPath(here + "back");
    // With true, the folder goes before those added earlier, so "front" is found here and not in
    // "back".
    Files::AddSearchPath(here + "front", true);
    EXPECT_EQ(Files::Read("writable"), "writable");
    EXPECT_EQ(Files::Read("front"), "front");
    EXPECT_EQ(Files::Read("back"), "back");
    EXPECT_EQ(Files::FullPath(here + "back/writable"), here + "back/writable");
    EXPECT_FALSE(Files::Read("nowhere"));
    EXPECT_FALSE(Files::Exists(""));
    Files::SetWritablePath(here);
    Files::SetSearchPaths({});
}

TEST(Files, UnpacksOnlyIntoTheArchivesFolder) {
    Files::MakeFolder("in");
    const std::string good = ZipArchive({{"./", ""}, {"a.txt", "first"}, {"sub/b.txt", "second"}});
    std::string changed = good;
    // The changed letter no longer fits the checksum stored in the archive.
    changed[changed.find("second")] = 'S';
    std::string huge = ZipArchive({{"a.txt", "bad"}, {"b.txt", "bad"}});
    // In an entry of a ZIP directory, bytes 24 to 27 hold the unpacked size with the lowest byte
    // first, so 0x40 in byte 27 means 0x40000000 bytes.
    huge[huge.rfind("PK\1\2") + 27] = 0x40;  // the last entry says that it has a gigabyte
    const std::pair<const char*, std::string> bad[] = {
        {"up", ZipArchive({{"a.txt", "bad"}, {"../out.txt", "bad"}})},
        {"up from inside", ZipArchive({{"a.txt", "bad"}, {"sub/../../out.txt", "bad"}})},
        {"absolute", ZipArchive({{"a.txt", "bad"}, {Files::WritablePath() + "out.txt", "bad"}})},
        {"other slashes", ZipArchive({{"a.txt", "bad"}, {"..\\out.txt", "bad"}})},
        {"too large", huge},
        {"half", good.substr(0, good.size() / 2)},
        {"no archive", "<html></html>"},
        {"another checksum", changed},
    };
    for (const auto& [what, bytes] : bad) {
        Files::Write("in/bad.zip", bytes);
        EXPECT_EQ(Files::Unzip("in/bad.zip"), Files::Unzipped::Broken) << what;
        // Several of these archives start with a harmless a.txt that contains "bad". It must not
        // be left behind when a later entry is refused.
        EXPECT_FALSE(Files::Exists("out.txt") || Files::Read("in/a.txt") == "bad") << what;
    }
    Files::Write("in/good.zip", good);
    EXPECT_EQ(Files::Unzip("in/good.zip"), Files::Unzipped::Whole);
    EXPECT_EQ(Files::Read("in/a.txt"), "first");
    EXPECT_EQ(Files::Read("in/sub/b.txt"), "second");
}

TEST(LateWrites, FileThatChangesOftenOccupiesOnlyOneThread) {
    struct Other : engine::Chore {
        void Work() override {}
    };
    Headless app;
    // The text is so large that its write is still going on while the next ones are requested.
    LateWrites::Start("large", std::string(50'000'000, 'x'));
    while (std::filesystem::is_empty(".")) std::this_thread::yield();  // until the first write has begun
    for (const char* text : {"second", "third", "last"}) LateWrites::Start("large", text);
    // If each of the waiting writes held a thread, this chore might not get one until they were
    // done.
    const auto other = std::make_shared<Other>();
    other->Start();
    while (!other->IsDone()) std::this_thread::yield();
    // The folder isn't empty any more, yet the file doesn't exist under its own name, so
    // unfinished data isn't visible there.
    EXPECT_FALSE(Files::Exists("large"));
    EXPECT_TRUE(LateWrites::Finish("large"));
    EXPECT_EQ(Files::Read("large"), "last");

    Files::MakeFolder("folder/inside");
    // A folder of the same name is in the way of the file. The failure is reported by Finish and
    // must not spoil the next write to that name.
    LateWrites::Start("folder", "can't be written");
    EXPECT_FALSE(LateWrites::Finish("folder"));
    Files::RemoveFolder("folder");
    LateWrites::Start("folder", "can");
    EXPECT_TRUE(LateWrites::Finish("folder"));
}

TEST(KeyValueStore, SurvivesTheEndOfTheApp) {
    // The block runs in a child process, and the lines after it read what that process left on
    // disk. _Exit skips destructors and exit handlers, so the flushed writes must be complete when
    // EnterBackground returns.
    EXPECT_EXIT(
        {
            KeyValueStore::SetText("name", "玩家");
            // These writes may be requested faster than the disk can do them. An older one must never replace a later one.
            for (int times = 1; times <= 30; ++times) {
                KeyValueStore::SetInt("times", times);
                KeyValueStore::Flush();
            }
            KeyValueStore::SetText("name", "not flushed");
            engine::Loop::EnterBackground();
            std::_Exit(0);
        },
        testing::ExitedWithCode(0), "");
    // The last SetText had no Flush after it, so the earlier name is the one that survives.
    EXPECT_EQ(KeyValueStore::GetText("name"), "玩家");
    EXPECT_EQ(KeyValueStore::GetInt("times"), 30);
    // A value that isn't a number gives the default, like one that is missing.
    EXPECT_EQ(KeyValueStore::GetInt("name", 7), 7);
    EXPECT_TRUE(KeyValueStore::GetBool("unknown", true));
}
