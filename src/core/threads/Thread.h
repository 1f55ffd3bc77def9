#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "core/ReferenceCounted.h"
#include "core/guarded/InterlockedPtr.h"

namespace Velkor {

class ThreadImpl;

/// What a thread runs: `Execute` again and again until it returns 1.
class Executable {
public:
    virtual ~Executable() = default;
    virtual std::string GetName() = 0;
    virtual int Execute() = 0;
};

/// A named thread that calls one function, either once or over and over with a pause between the calls.
class Thread {
public:
    enum RunStatus : std::uint32_t { Created, Running, Ended, Aborted, Interrupted, Failed };

    static constexpr int kAgain = 0;
    static constexpr int kFinished = 1;

    Thread();
    Thread(const Thread&) = delete;
    Thread& operator=(const Thread&) = delete;
    /// A thread that still runs is aborted. If it hasn't ended after a second, it is interrupted.
    ~Thread();

    // Each of the next four functions returns once the new thread runs.
    void Start(const std::string& name, std::function<int()> function, std::uint32_t interval);
    void Start(Executable* executable, std::uint32_t interval);
    void StartOnce(const std::string& name, std::function<void()> function);
    void StartLoop(const std::string& name, std::function<void()> function, std::uint32_t interval);

    void SetInterval(std::uint32_t milliseconds);
    std::uint32_t GetInterval() const;
    void SetStatusText(const std::string& text);
    /// Ends the thread's current pause between two calls, or else its next one.
    void Wake();

    /// The thread ends after its current call.
    void Abort();
    /// The thread ends at its next pause, `Sleep` or `PutInterruptionPoint`.
    void Interrupt();
    /// Throws std::system_error when a thread joins itself.
    void Join();
    bool TimedJoin(std::uint32_t milliseconds);

    bool IsStarted() const;
    bool IsAlive() const;
    bool IsAborted() const;
    bool IsJoinable() const;
    RunStatus GetRunStatus() const;
    std::uint32_t GetThreadId() const;
    std::string GetName() const;

    /// Pauses the calling thread; an interruption point.
    static void Sleep(std::uint32_t milliseconds);

private:
    void Run(const std::string& name, std::function<int()> function, std::uint32_t interval, bool once);

    InterlockedSmartPtr<IntrusivePtr<ThreadImpl>> m_impl;  // a new one for each start
};

/// Wraps a function without a result, so that it can be passed to `Thread::Start`.
struct VoidExecuteWrapper {
    std::function<void()> function;
    int result;

    int operator()() const {
        function();
        return result;
    }
};

/// Functions for the calling thread.
namespace ThisThread {

void Sleep(std::uint32_t milliseconds);
void Yield();
/// Ends the calling thread if someone interrupted it.
void PutInterruptionPoint();

std::uint32_t GetCurrentThreadId();
std::uint32_t GetCurrentProcessId();
std::uint32_t GetHardwareConcurrency();

// The next four functions use the text in the calling thread's status (ThreadStatus.h). They do nothing on threads that `Thread` and
// `ThreadGroup` didn't start.
std::string GetStatusText();
void SetStatusText(const std::string& text);
void BeginBusyRegion(const std::string& text);
void EndBusyRegion(const std::string& text);

}

}
