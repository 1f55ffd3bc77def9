#pragma once
#include <atomic>
#include <memory>
#include <mutex>

namespace engine {

/// Work that would make a frame long. It is done once: ahead on another thread, or by whoever needs it first, or never if nobody does.
/// Made with `std::make_shared`; one that nobody holds any more is dropped.
class Chore : public std::enable_shared_from_this<Chore> {
public:
    virtual ~Chore() = default;

    void Start();  // after those that wait already
    bool Hurry();  // before them; false when it has been hurried already
    bool IsDone() const { return m_done; }
    /// Does it now, or waits for the thread that is at it.
    void Finish();
    /// It isn't done any more, if it hasn't been. Waits for the thread that is at it.
    void Cancel();

private:
    virtual void Work() = 0;  // on any thread: it touches nothing but its own members

    bool m_hurried = false;
    std::mutex m_working;
    std::atomic<bool> m_done{false};
};

}
