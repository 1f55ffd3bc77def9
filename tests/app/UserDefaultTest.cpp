/*
 * Pins down when a settings store writes its file, what it reads from a damaged one, and how typed
 * values convert to and from JSON. The store tests work with two views of the same data: a store
 * that the test keeps and changes, and a fresh one that shows what has reached the disk. Frames
 * run by the headless app let the delay before a write pass. The kill test adds a second process
 * that writes until it is killed, while the parent checks both settings files.
 */
#include <gtest/gtest.h>
#include <json/value.h>
#include <sys/wait.h>
#include <csignal>
#include <thread>

#include "app/settings/UserDefault.h"
#include "app/text/JsonValue.h"
#include "core/time/DateTime.h"
#include "core/trace/Exception.h"
#include "engine/system/Files.h"
#include "engine/system/LateWrites.h"
#include "tests/support/Headless.h"

using namespace std::chrono_literals;
using PvMobile::UserDefault;

namespace {

std::string File() { return engine::Files::WritablePath() + "UserDefault"; }

// Creates a new store per call, so the answer comes from the file and not from changes that the
// test's own store still holds back. "none" marks a key that the file lacks.
std::string Stored(const std::string& key) { return UserDefault().get<std::string>(key, "none"); }

}

TEST(UserDefault, WritesChangesASecondLater) {
    Headless app;
    UserDefault store;
    store.set<std::string>("name", "安娜");
    store.set<std::string>("kind", "1");
    EXPECT_FALSE(engine::Files::Exists(File()));
    app.Run(1.1s);
    // The fallback is only returned, not stored: the next check still finds no "other" in the
    // file.
    EXPECT_EQ(store.get<std::string>("other", "fallback"), "fallback");
    EXPECT_EQ(Stored("name") + Stored("kind") + Stored("other"), "安娜1none");

    // Two changes within the delay: the file keeps the old name until the second has passed, and
    // then contains only the later one.
    store.set<std::string>("name", "bob");
    store.set<std::string>("name", "小博");
    EXPECT_EQ(Stored("name"), "安娜");
    app.Run(1.1s);
    // No frames run after this change, yet the file must contain it together with the name, whose
    // change is more than a second old by now.
    store.set<std::string>("kind", "2");
    EXPECT_EQ(Stored("name") + Stored("kind"), "小博2");

    store.set<std::string>("name", "ana");
    store.SaveUnsaved();  // as when the app goes to the background
    EXPECT_EQ(Stored("name"), "ana");
}

TEST(UserDefault, ReadsTheValidEntriesOfADamagedFile) {
    Headless app;
    // From an empty file through a cut-off one to wrong types at the top, in the section and in
    // single entries. The last row shows that a bad entry is skipped without losing the valid one
    // after it.
    const std::pair<const char*, const char*> kFiles[] = {
        {"", "none"},
        {"half a fi", "none"},
        {"[]", "none"},
        {R"({"UserDefault": 3})", "none"},
        {R"({"UserDefault": {"m_values": [{"Value": {"key": "name", "value": "ana"}}]}})", "ana"},
        {R"({"UserDefault": {"m_values": [7, {"Value": {"key": [], "value": "x"}}, {"Value": {"key": "name", "value": "ana"}}]}})", "ana"},
    };
    for (const auto& [text, name] : kFiles) {
        engine::Files::Write(File(), text);
        EXPECT_EQ(Stored("name"), name) << text;
    }
    // 100000 open brackets would exhaust the stack of a parser that recurses without a limit. The
    // store must treat the file as unreadable instead.
    std::string deep = R"({"UserDefault": )" + std::string(100000, '[');
    engine::Files::Write(File(), deep);
    EXPECT_EQ(Stored("name"), "none");
}

TEST(UserDefault, SurvivesAKillAtAnyMoment) {
    Headless app;
    const std::string value(100000, 'x');
    const auto write = [&value] {
        UserDefault store;
        store.set<std::string>("long", value);
        store.save();
        engine::KeyValueStore::SetText("long", value);
        // Without a change, there would be nothing to write.
        engine::KeyValueStore::SetInt("round", engine::KeyValueStore::GetInt("round") + 1);
        engine::KeyValueStore::Flush();
        engine::LateWrites::FinishAll();  // a forked process lacks the thread that writes
    };
    // Completes one write before the first kill, so both files exist even if a child dies before
    // it finishes anything.
    write();
    for (int i = 0; i < 10; ++i) {
        // The child never leaves its loop, so it can't run the checks below or the rest of the
        // test program.
        const pid_t child = fork();
        while (child == 0) write();
        // The waits grow from 20 to 83 ms, so the kills hit different moments of the write.
        std::this_thread::sleep_for(std::chrono::milliseconds(20 + 7 * i));
        kill(child, SIGKILL);
        // Waits until the child is really gone; otherwise the parent could read while it still
        // writes.
        waitpid(child, nullptr, 0);
        // All rounds write the same text, so a difference can only mean a lost or incomplete file.
        ASSERT_EQ(Stored("long"), value);
        const auto preferences = engine::Files::Read(engine::Files::WritablePath() + "Preferences.json");
        ASSERT_TRUE(preferences && preferences->size() > value.size());
    }
}

TEST(JsonRecords, MemberOfTheWrongTypeThrows) {
    Json::Value document;
    document["text"] = "words";
    document["date"] = "2016-01-31 08:00";
    document["big"] = 70000;
    const lumomj::JsonValue root(document, L"");

    // A missing member leaves the variable as it was, so callers can set a default first.
    int number = 5;
    number << root["missing"];
    EXPECT_EQ(number, 5);
    number << root["big"];
    EXPECT_EQ(number, 70000);
    try {
        // Must throw. Without an exception, the next line fails the test.
        number << root["text"];
        FAIL();
    } catch (const Velkor::Exception& error) {
        EXPECT_EQ(error.GetText(), "Check failed \"value->isConvertibleTo(Json::intValue)\"");
    }
    Velkor::DateTime date;
    date << root["date"];
    // Writes through the wrapper into `document` itself, which the comparison then reads.
    date >> root["copy"];
    EXPECT_EQ(document["copy"], document["date"]);
}
