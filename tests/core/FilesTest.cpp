/*
 * Works with real files in the current folder and checks what is on disk and in memory after
 * success and after failure. The configuration tests write a text, load it and query it, or save
 * values and load them again. The remaining tests probe paths, percent encoding and the nesting of
 * JSON and XML, mostly with input just inside a limit and just beyond it. Several tests reuse the
 * same file names, so they write a file before they read it.
 */
#include <gtest/gtest.h>
#include <json/value.h>

#include <filesystem>

#include "core/files/ConfigFile.h"
#include "core/files/File.h"
#include "core/files/Json.h"
#include "core/files/SafePath.h"
#include "core/files/Xml.h"
#include "core/text/PercentEncode.h"
#include "core/trace/Exception.h"

using namespace Velkor;
using Mode = File::Mode;

namespace {

// The preset text remains if reading fails, which keeps a folder or a missing file distinct from
// an empty file.
std::string Content(const std::string& path) {
    std::string bytes = "(unreadable)";
    ReadWholeFile(path, bytes);
    return bytes;
}

// Overwrites the same file on each call and then loads it by its name without the extension, which
// ConfigFile adds.
ConfigFile Load(const std::string& text) {
    EXPECT_TRUE(ReplaceFile("test.ini", text));
    return ConfigFile("test");
}

}

TEST(File, WritesAppendsAndReadsLines) {
    OutputFile out("a", Mode::WriteText);
    out.WriteLine("one");
    out.WriteText("two");
    // Closed before the file is opened again for appending. That second file is a temporary and
    // ends with its statement, ahead of the reading below.
    out.Close();
    OutputFile(L"a", Mode::AppendText).WriteText(" more");

    InputFile in("a", Mode::ReadText);
    EXPECT_EQ(in.ReadLine(), "one");
    EXPECT_FALSE(in.IsAtEnd());
    EXPECT_EQ(in.ReadLine(), "two more");
    // Past the end, a line reads as empty, just like a blank line; only IsAtEnd tells the two
    // apart.
    EXPECT_EQ(in.ReadLine(), "");
    EXPECT_TRUE(in.IsAtEnd());
}

TEST(File, FailuresAreThrown) {
    EXPECT_THROW(OutputFile("unopened", Mode::ReadText), Exception);
    EXPECT_FALSE(std::filesystem::exists("unopened"));
    EXPECT_THROW(InputFile("missing", Mode::ReadBinary), Exception);
    ReplaceFile("a", "abc");
    char bytes[4];
    // The file has three bytes. Asking for four throws instead of returning a short read.
    EXPECT_THROW(InputFile("a", Mode::ReadBinary).Read(bytes, 4), Exception);
}

TEST(File, ReplacingLeavesTheOldFileOrTheNewOne) {
    std::filesystem::create_directories("place/folder/inside");
    EXPECT_TRUE(ReplaceFile("place/a", "old"));
    EXPECT_TRUE(ReplaceFile("place/a", std::string("n\0w", 3)));
    EXPECT_EQ(Content("place/a"), std::string("n\0w", 3));
    EXPECT_FALSE(ReplaceFile("place/folder", "x"));
    EXPECT_FALSE(ReplaceFile("missing/a", "x"));
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator("place"), {}), 2);  // no temporary file stays
    EXPECT_TRUE(ReplaceFile("place/a", ""));
    EXPECT_EQ(Content("place/a"), "");
    EXPECT_EQ(Content("place/folder"), "(unreadable)");
}

TEST(ConfigFile, ReadsSectionsAndValues) {
    // Values ahead of the first heading belong to the section with the empty name. Names ignore
    // case, so [main] continues [ Main ], and the list of names keeps the first spelling. `a=b=c`
    // is split at its first equals sign.
    const ConfigFile file = Load(
        "top = 1\n# note\n; note\n\n[ Main ]\r\n a=b=c\r\nquoted = \"x;y\" ; note\nhex = 0X1f\nyes = ok\n[Other]\nf = 1.5\n[main]\nno = "
        "OK");
    EXPECT_EQ(file.GetFileName(), "test.ini");
    EXPECT_EQ(file.GetUintValue("", "TOP"), 1u);
    EXPECT_EQ(file.GetStringValue("MAIN", "a"), "b=c");
    EXPECT_EQ(file.GetStringValue("main", "quoted"), "x;y");
    EXPECT_EQ(file.GetUintValue("main", "hex"), 31u);
    EXPECT_TRUE(file.GetBoolValue("main", "yes"));
    // Unlike names, this value depends on case: `ok` is true, but `OK` throws.
    EXPECT_THROW(file.GetBoolValue("main", "no"), Exception);
    EXPECT_EQ(file.GetFloatValue("other", "f"), 1.5f);
    EXPECT_THROW(file.GetSintValue("other", "missing"), Exception);
    EXPECT_THROW(file.GetSintValue("missing", "f"), Exception);
    std::vector<std::string> names;
    file.GetAllSectionNames(names);
    EXPECT_EQ(names, (std::vector<std::string>{"", "Main", "Other"}));

    EXPECT_THROW(Load("just text"), Exception);
    // A section may be continued, but a value may not be repeated within it, not even in another
    // case.
    EXPECT_THROW(Load("a = 1\nA = 2"), Exception);
}

TEST(ConfigFile, FailedLoadKeepsTheValuesReadSoFarAndTheOldName) {
    ConfigFile file = Load("a = 1");
    ReplaceFile("other.ini", "b = 2\njust text");
    // A failed load isn't undone: `a` is gone and `b` from before the bad line stays. A caller who
    // must keep the old values has to load into another object.
    EXPECT_THROW(file.LoadFromFile("other"), Exception);
    EXPECT_EQ(file.GetFileName(), "test.ini");
    EXPECT_FALSE(file.GetSection("").ContainsValue("a"));
    EXPECT_EQ(file.GetUintValue("", "b"), 2u);
}

TEST(ConfigFile, SavedValuesAreReadUnchanged) {
    ConfigFile file;
    // The section is a handle into `file`. Whatever is set through it, even after the first save,
    // takes part in the next SaveToFile.
    const ConfigFileSection section = file.InsertSection("S");
    const std::vector<std::string> values = {"", "plain", "x y", " x ", "a;b", "a#b", "say \"hi\"", "x\"y;z", "\"", "\t", "\"whole\""};
    for (std::size_t i = 0; i < values.size(); ++i) section.SetStringValue("v" + std::to_string(i), values[i]);
    file.SetWstringValue("s", "wide", L"中");
    file.SaveToFile("a.ini");
    // These 41 characters reach into v3. They show that a value with a space is quoted, while an
    // empty or plain one isn't.
    EXPECT_EQ(Content("a.ini").substr(0, 41), "\n[S]\nv0 = \nv1 = plain\nv2 = \"x y\"\nv3 = \" x");

    const ConfigFile loaded("a.ini");
    for (std::size_t i = 0; i < values.size(); ++i) EXPECT_EQ(loaded.GetStringValue("S", "v" + std::to_string(i)), values[i]);
    EXPECT_EQ(loaded.GetWstringValue("S", "wide"), L"中");

    section.SetStringValue("bad", "line\nother = 1");  // a value with a line break couldn't be read back, so nothing is written
    EXPECT_THROW(file.SaveToFile("a.ini"), Exception);
    EXPECT_EQ(ConfigFile("a.ini").GetStringValue("S", "v1"), "plain");
}

TEST(Guards, APathFromOutsideStaysInItsFolder) {
    // An empty result means that the name is refused. `..a` merely begins with dots and passes,
    // while `a/../../b` climbs out of the folder. The empty name and `.` would denote the folder
    // itself and are refused too.
    for (const auto& [name, path] : {std::pair("a/b.png", "root/a/b.png"),
                                     {"./a//b", "root/a/b"},
                                     {"..a", "root/..a"},
                                     {"../a", ""},
                                     {"a/../../b", ""},
                                     {"/etc", ""},
                                     {"a\\..\\b", ""},
                                     {"", ""},
                                     {".", ""}})
        EXPECT_EQ(SafePath("root", name), path) << name;
    EXPECT_EQ(SafePath("", "a"), "a");
    EXPECT_EQ(SafePath("/", "a"), "/a");
    EXPECT_EQ(SafePath("root", std::string_view("a\0b", 3)), "");
}

TEST(Guards, TextIsPercentEncoded) {
    EXPECT_EQ(PercentEncode("aZ09-_.~ &=+/中"), "aZ09-_.~%20%26%3D%2B%2F%E4%B8%AD");
    // Only the digits of escapes become small: the leading A stays, and so does a percent sign
    // with no digits behind it.
    EXPECT_EQ(SmallEscapes(PercentEncode("A/=") + "%"), "A%2f%3d%");
}

TEST(Guards, JsonMayHaveAHundredLevels) {
    Json::Value value;
    const auto nested = [](int levels) { return std::string(levels, '[') + '1' + std::string(levels, ']'); };
    EXPECT_TRUE(ParseJson(nested(100), value));
    EXPECT_EQ(JsonText(value), nested(100));
    std::string errors;
    EXPECT_FALSE(ParseJson(nested(101), value, &errors));
    // A million levels must end at the depth limit, not by exhausting the stack.
    EXPECT_FALSE(ParseJson(std::string(1000000, '['), value, &errors));
    EXPECT_FALSE(errors.empty());
    EXPECT_FALSE(ParseJson("{\"a\":", value));
    EXPECT_EQ(JsonText(value), nested(100));  // unchanged
}

TEST(Xml, TooManyLevelsAreRefusedWhateverComesBeforeThem) {
    const auto times = [](const char* text, int count) {
        std::string all;
        while (count-- > 0) all += text;
        return all;
    };
    // The limit applies to depth and not to the number of elements: the 5,000 siblings all lie on
    // level 100.
    EXPECT_TRUE(XmlNode::Parse(times("<a>", 99) + times("<b/>", 5000) + times("</a>", 99)));
    EXPECT_FALSE(XmlNode::Parse(times("<a>", 101) + times("</a>", 101)));
    // The closing marks inside the DOCTYPE aren't tags. A count that took them for such would
    // cancel out the 100,000 real openings and miss the depth.
    EXPECT_FALSE(XmlNode::Parse("<!DOCTYPE a " + times("</", 100000) + ">" + times("<a>", 100000)));
}
