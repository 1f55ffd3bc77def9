/*
 * Checks that loggers linked to one name share a single file once one of them opens it. The test
 * reads everything in the current folder, so it needs a folder without other files.
 */
#include "core/trace/Logger.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>

using namespace Velkor;

TEST(Logger, LoggersOfOneNameShareTheFileOnceOneOpensIt) {
    Logger linked, other;
    linked.Link("commands.txt");
    other.Link("replies");
    // Linking opens nothing, so this line is lost and not kept for later.
    linked.Write("too early");
    Logger opener("commands.txt");
    opener.Write("one");
    linked.Write("two");
    Logger late;
    late.Link("commands.txt");
    late.Write("three");
    other.Write("nowhere");
    other.OpenFile("replies");

    std::vector<std::string> names;
    std::string text;
    for (const auto& entry : std::filesystem::directory_iterator(".")) {
        names.push_back(entry.path().filename());
        std::ifstream file(entry.path());
        text.append(std::istreambuf_iterator<char>(file), {});
    }
    using testing::MatchesRegex;
    EXPECT_THAT(names, testing::UnorderedElementsAre(MatchesRegex("commands_[0-9]{6}-[0-9]{6}[.]txt"),
                                                     MatchesRegex("replies_[0-9]{6}-[0-9]{6}[.]log")));
    const std::string stamp = "\\[[0-9]{2}:[0-9]{2}:[0-9]{2}([.][0-9]{6})?\\] ";
    // The order in which the folder is listed doesn't matter, since the replies file is empty.
    EXPECT_THAT(text, MatchesRegex(stamp + "one\n" + stamp + "two\n" + stamp + "three\n"));
}
