#pragma once
#include <atomic>
#include <memory>
#include <mutex>

namespace engine {

/// Work that would make a frame long. It is done at most once: by a worker thread after `Start` or `Hurry`, or by the first caller of
/// `Finish`. Create it with `std::make_shared`. The worker threads drop a chore that nothing else references any more.
class Chore : public std::enable_shared_from_this<Chore> {
public:
    virtual ~Chore() = default;

    void Start();  // puts the chore at the end of the worker threads' queue
    bool Hurry();  // puts the chore at the front of the worker threads' queue; returns false if it has been put there before
    bool IsDone() const { return m_done; }
    /// Does the work now, or waits for the thread that is doing it.
    void Finish();
    /// Prevents the work if it hasn't begun, or waits for the thread that is doing it. `IsDone` then returns true.
    void Cancel();

private:
    virtual void Work() = 0;  // runs on any thread, so it mustn't use nodes or anything else that belongs to the main thread

    bool m_hurried = false;
    std::mutex m_working;
    std::atomic<bool> m_done{false};
};

}
