/*
 * Checks the path of a trace message from its formatting to the listeners, and the reports built
 * on it. A message goes to each registered listener whose level admits it, one call at a time.
 * Problems of the tracing itself go to standard output, which the tests capture. Listeners are
 * registered by address, so a test must remove its local ones before they are destroyed, unless a
 * `ListenerHolder` does it.
 */
#include "core/trace/Trace.h"

#include <gtest/gtest.h>

#include <fstream>
#include <future>
#include <sstream>
#include <stdexcept>

#include "core/files/TextFile.h"
#include "core/threads/Thread.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/TraceListeners.h"

using namespace Velkor;
using testing::internal::CaptureStdout;
using testing::internal::GetCapturedStdout;

namespace {

// Returns an empty text for a missing file as well as for an empty one.
std::string Read(const std::string& path) {
    std::ostringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
}

// Reading also empties the listener, so a second call returns just what has been written since the
// first.
std::vector<std::string> Messages(Trace::BufferQueueListener& listener) {
    const auto messages = listener.ReadMessages();
    return {messages.begin(), messages.end()};
}

}

TEST(Trace, ReachesListenersByLevelAndSilencesOneThatFails) {
    struct Failing : Trace::Listener {
        int heard = 0;
        void Write(Trace::Level, const std::string&) override {
            // Counted before the throw, so `heard` shows that the listener was called once and
            // then left out for the later messages.
            ++heard;
            throw std::runtime_error("disk full");
        }
    } failing;
    Trace::BufferQueueListener warnings, errors;
    Trace::AddListener(&failing, Trace::Verbose);
    Trace::AddListener(&warnings, Trace::Warning);
    Trace::AddListener(&errors, Trace::Error);

    CaptureStdout();
    Trace::Write(Trace::None, "nothing");
    // Without arguments, the text isn't treated as a format, so a single "%" is harmless.
    Trace::WriteWarning("100%");
    // Two placeholders but one argument: the formatting fails. The error is printed instead of
    // thrown, and no listener gets a message.
    Trace::WriteError("%s %s", 1);
    Trace::WriteError("%s.", 2);
    EXPECT_EQ(GetCapturedStdout(),
              "[FATAL ERROR] A trace listener failed when writing and disabled\n"
              "Trace::WriteError( ... ) throws\n");

    EXPECT_EQ(failing.heard, 1);
    EXPECT_EQ(Messages(warnings), (std::vector<std::string>{"100%", "2."}));
    EXPECT_EQ(Messages(warnings).size(), 0u);
    EXPECT_EQ(Messages(errors), std::vector<std::string>{"2."});

    Trace::RemoveListener(&failing);
    Trace::RemoveListener(&warnings);
    Trace::RemoveListener(&errors);
    CaptureStdout();
    // This listener has already been removed, so the second attempt must do nothing but print a
    // line.
    Trace::RemoveListener(&errors);
    EXPECT_EQ(GetCapturedStdout(), "[FATAL ERROR] Want to remove a trace listener but not found\n");
}

TEST(Trace, ListenerIsCalledByOneThreadAtATime) {
    struct Slow : Trace::Listener {
        // A plain int without a lock: the count is right only because the trace calls its listener
        // from one thread at a time. The sleep makes an overlap likely if it didn't.
        int heard = 0;
        void Write(Trace::Level, const std::string&) override {
            ThisThread::Sleep(1);
            ++heard;
        }
    } slow;
    Trace::AddListener(&slow, Trace::Warning);
    const auto write = [] {
        for (int i = 0; i < 20; ++i) Trace::WriteWarning("%d", i);
    };
    {
        // The future waits for its thread when it is destroyed at the end of the block. Both
        // threads have then written their 20 messages, which makes 40.
        const auto other = std::async(std::launch::async, write);
        write();
    }
    EXPECT_EQ(slow.heard, 40);
    Trace::RemoveListener(&slow);
}

TEST(Trace, TestOnceIsTrueOncePerPlaceInTheSource) {
    EXPECT_TRUE(Trace::TestOnce("a", 10));
    EXPECT_FALSE(Trace::TestOnce("a", 10));
    EXPECT_TRUE(Trace::TestOnce("b", 10));
}

TEST(Trace, AFileOpensWithTheMessagesFromBefore) {
    // The listener hears everything from `Verbose` up, but the first error opens the file. Until
    // then, it keeps the latest 16 messages.
    Trace::ListenerHolder holder(new Trace::TextFileListener("trace.txt", 0, Trace::Error), Trace::Verbose);
    std::string expected = std::string(79, '=') + "\n\n\n(messages more than 16 are ignored)\n\n";
    for (int i = 1; i <= 20; ++i) {
        Trace::WriteInfo("message %d", i);
        // Of 20 messages, 16 are kept, so numbers 1 to 4 are lost and the file starts with number
        // 5.
        if (i > 4) expected += Sprintf("message %d\n", i);
    }
    EXPECT_EQ(Read("trace.txt"), "");
    Trace::WriteError("the reason");
    EXPECT_EQ(Read("trace.txt"), expected + "the reason\n");
}

TEST(Trace, ListenerThatItsHolderHasRemovedCanStillBeRead) {
    CaptureStdout();
    {
        auto* listener = new Trace::BufferQueueListener;
        Trace::ListenerHolder holder(listener, Trace::Info);
        Trace::WriteInfo("heard");
        // Removes the listener from the trace but doesn't destroy it, so it can be read until the
        // holder goes.
        holder.Fin();
        Trace::WriteInfo("missed");
        EXPECT_EQ(Messages(*listener), std::vector<std::string>{"heard"});
    }
    // A second removal by the holder's destructor would print the "not found" line.
    EXPECT_EQ(GetCapturedStdout(), "") << "the listener must be removed only once";
}

TEST(Trace, EachLineGetsATimestamp) {
    // The expected hours are in UTC, so the result must not depend on the time zone of the
    // machine.
    setenv("TZ", "UTC", 1);
    tzset();
    Trace::TextFile file("stamped.txt", Trace::TextFile::kWithTimestamps, Trace::Verbose);
    file.Open();
    // 3600 + 120 + 3 seconds after midnight is 01:02:03.
    const auto time = std::chrono::system_clock::from_time_t(3600 + 2 * 60 + 3);
    file.WriteWithTimestamp("a\nb", time);
    // The fraction is written only if it isn't zero, as the 45 microseconds here show.
    file.WriteWithTimestamp("c", time + std::chrono::microseconds(45));
    file.Write("\n");
    // Skips the opening line of 79 signs and its two line breaks: 79 + 2 = 81.
    EXPECT_EQ(Read("stamped.txt").substr(81), "[01:02:03] a\n\n[01:02:03] b\n[01:02:03.000045] c\n\n");
}

TEST(ExceptionCatcher, ReportsWhatWasThrown) {
    Trace::BufferQueueListener listener;
    Trace::AddListener(&listener, Trace::Info);

    // The constructor calls the function with the arguments behind it, so the result or the report
    // exists as soon as the object does.
    ExceptionCatcher fine([](int a, int b) { return a + b; }, 1, 2);
    EXPECT_FALSE(fine.IsCaught());
    EXPECT_EQ(fine.GetResult(), 3);

    const ExceptionCatcher own([] { throw Exception(135, "Velkor/src/Velkor/ThreadPool", "Add", "Invalid operation"); });
    const ExceptionCatcher standard([] { throw std::runtime_error("why"); });
    const ExceptionCatcher number([]() -> int { throw 5; });
    // Calling an empty `std::function` throws `std::bad_function_call`, so this is reported as a
    // standard exception.
    const ExceptionCatcher empty{std::function<void()>()};
    EXPECT_TRUE(own.IsCaught() && standard.IsCaught() && number.IsCaught() && empty.IsCaught());

    const std::vector<std::string> expected = {"\nERROR: Catch an Velkor Exception",
                                               "  file: Velkor/src/Velkor/ThreadPool, line: 135",
                                               "  function: Add",
                                               "  what: Invalid operation",
                                               "\nERROR: Catch a std::exception",
                                               "  what: why",
                                               "\nERROR: Catch an unknown exception",
                                               "\nERROR: Catch a std::exception",
                                               "  what: bad_function_call"};
    EXPECT_EQ(Messages(listener), expected);
    Trace::RemoveListener(&listener);
}

// Two threads must not wait for each other: one that traces while it holds a lock, and one that needs this lock to collect the details of
// its report.
TEST(Trace, OtherThreadsCanTraceWhileAReportCollectsItsDetails) {
    // Tries to lock the mutex of the trace without waiting, so a mutex that is held gives false
    // instead of blocking the test. The temporary lock is released at once.
    const auto canOthersTrace = [] {
        return std::async([] { return std::unique_lock(Trace::GetMutex(), std::try_to_lock).owns_lock(); }).get();
    };
    bool free = false;
    // The argument is evaluated after `Report` has returned and before `Info` runs. If the
    // unfinished report held the mutex of the trace, `free` would be false.
    Trace::Report("WARNING", "Leave", "Not joined").Info("  %u", free = canOthersTrace());
    EXPECT_TRUE(free);
}
