#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

namespace practice {

/// The one thread on which everything of a platform runs: sockets, timers, and what other threads ask of it.
/// Times are milliseconds of Velkor::TickClock, so that the platform keeps step with a clock that runs faster or is driven by hand.
class Loop {
public:
    using Work = std::function<void()>;
    using Ready = std::function<void(short events)>;

    Loop();
    ~Loop();

    void Run(const Work& work);  // any thread may call this; returns when the work is done
    void Later(Work work);       // any thread may call this; runs the work later, and doesn't wait for it

    // The functions below are for the loop's own thread.
    using Timer = std::uint64_t;  // 0: none
    Timer After(std::uint64_t delay, Work work);
    void Cancel(Timer& timer);
    void CancelAll();
    void RunDue();  // runs all timers that are due, without waiting for the loop to do it

    void Watch(int socket, short events, Ready ready);  // `events` as for poll(); replaces an earlier call for this socket
    void Forget(int socket);

private:
    struct Watched {
        short events;
        std::shared_ptr<Ready> ready;
    };

    void Main();
    void RunQueued();
    void Poll();
    int Pause() const;
    void Wake();

    std::mutex m_mutex;
    std::vector<Work> m_queue;
    bool m_ending = false;

    std::map<std::pair<std::uint64_t, Timer>, Work> m_timers;  // by due time
    std::map<Timer, std::uint64_t> m_due;
    Timer m_lastTimer = 0;
    std::map<int, Watched> m_watched;
    int m_wake = -1;
    std::thread m_thread;
};

}
