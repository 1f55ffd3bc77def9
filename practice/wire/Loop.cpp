/*
 * One thread repeats the same round: queued work, due timers, then a wait in poll() for sockets.
 * Other threads reach it only through the queue, which the mutex guards, and an eventfd that ends
 * the wait. Timers and watched sockets have no lock, so only the loop's thread may touch them.
 */
#include "practice/wire/Loop.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <cstdio>
#include <future>

#include "core/time/TickClock.h"

using Velkor::TickClock;

namespace practice {
namespace {

// Prints exceptions and goes on: a mistake in one module must not end the other players' games.
void Guarded(const Loop::Work& work) {
    try {
        work();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "practice: %s\n", error.what());
    }
}

}

Loop::Loop() : m_wake(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    if (m_wake < 0) throw std::runtime_error("no descriptor for the loop");
    m_thread = std::thread([this] { Main(); });
}

Loop::~Loop() {
    {
        std::lock_guard lock(m_mutex);
        m_ending = true;
    }
    Wake();
    // Main still empties the queue before it returns, but timers that aren't due never run. The
    // thread polls `m_wake` until it ends, so the descriptor is closed last.
    m_thread.join();
    close(m_wake);
}

void Loop::Run(const Work& work) {
    // Waiting on the loop's own thread would block the very thread that has to do the work.
    if (std::this_thread::get_id() == m_thread.get_id()) return work();
    std::promise<void> done;
    // The captured locals outlive the work, because this call waits for it. An exception goes to
    // the caller instead of being printed.
    Later([&] {
        try {
            work();
            done.set_value();
        } catch (...) {
            done.set_exception(std::current_exception());
        }
    });
    done.get_future().get();
}

void Loop::Later(Work work) {
    {
        std::lock_guard lock(m_mutex);
        m_queue.push_back(std::move(work));
    }
    Wake();
}

Loop::Timer Loop::After(std::uint64_t delay, Work work) {
    // The first number is 1, because 0 means none. In the key, the number keeps timers with equal
    // due times apart and in the order they were set.
    const Timer timer = ++m_lastTimer;
    const auto due = TickClock::Now() + delay;
    m_timers[{due, timer}] = std::move(work);
    m_due[timer] = due;
    return timer;
}

void Loop::Cancel(Timer& timer) {
    if (const auto found = m_due.find(timer); found != m_due.end()) {
        m_timers.erase({found->second, timer});
        m_due.erase(found);
    }
    timer = 0;
}

void Loop::CancelAll() {
    m_timers.clear();
    m_due.clear();
}

void Loop::Watch(int socket, short events, Ready ready) { m_watched[socket] = {events, std::make_shared<Ready>(std::move(ready))}; }

void Loop::Forget(int socket) { m_watched.erase(socket); }

void Loop::Main() {
    for (;;) {
        RunQueued();
        RunDue();
        {
            std::lock_guard lock(m_mutex);
            if (m_ending && m_queue.empty()) return;
        }
        Poll();
    }
}

void Loop::RunQueued() {
    std::vector<Work> queue;
    {
        std::lock_guard lock(m_mutex);
        // After the swap, the work runs without the lock and can call Later itself; what it adds
        // waits for the next round.
        queue.swap(m_queue);
    }
    for (const Work& work : queue) Guarded(work);
}

void Loop::RunDue() {
    const auto now = TickClock::Now();
    while (!m_timers.empty() && m_timers.begin()->first.first <= now) {
        // The timer leaves both maps before it runs, so its callback can set or cancel timers.
        auto due = m_timers.extract(m_timers.begin());
        m_due.erase(due.key().second);
        Guarded(due.mapped());
    }
}

void Loop::Poll() {
    std::vector<pollfd> sockets{{m_wake, POLLIN, 0}};
    for (const auto& [socket, watched] : m_watched) sockets.push_back({socket, watched.events, 0});
    if (poll(sockets.data(), sockets.size(), Pause()) <= 0) return;
    if (sockets[0].revents) {
        std::uint64_t count;
        [[maybe_unused]] const auto read = ::read(m_wake, &count, sizeof count);
    }
    for (std::size_t i = 1; i < sockets.size(); ++i) {
        if (!sockets[i].revents) continue;
        // A callback that ran earlier in this loop may have closed this socket.
        const auto found = m_watched.find(sockets[i].fd);
        if (found == m_watched.end()) continue;
        // This copy keeps the function alive if it forgets or rewatches its own socket while it
        // runs.
        const auto ready = found->second.ready;
        Guarded([&] { (*ready)(sockets[i].revents); });
    }
}

int Loop::Pause() const {
    // A test may move the clock forward at any time, so while there are timers, the loop looks at it every 10 ms.
    constexpr std::uint64_t kGlance = 10;
    if (m_timers.empty()) return -1;
    const auto now = TickClock::Now(), due = m_timers.begin()->first.first;
    if (due <= now) return 0;
    // Rounded up, because 0.4 ms cut to 0 would make the loop spin until the timer is due. With a
    // timer due in 250, the wait is min(250, 10) = 10, converted to real time.
    return static_cast<int>(std::chrono::ceil<std::chrono::milliseconds>(TickClock::RealTime(std::min(due - now, kGlance))).count());
}

void Loop::Wake() {
    const std::uint64_t one = 1;
    // The counter stays above 0 until Poll reads it, so a wake that comes just before poll() isn't
    // lost.
    [[maybe_unused]] const auto written = write(m_wake, &one, sizeof one);
}

}
