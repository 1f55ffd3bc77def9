/*
 * Keeps timers and makes the calls that are due when Step is given the length of a frame. One
 * registry owns the timers in a list and also indexes them by target. A timer that ends leaves the
 * index at once but stays in the list, marked as ended, until Tidy runs outside a step. That lets
 * a call add, change or end timers while Step walks the list. Nothing here locks, so all use must
 * come from one thread.
 */
#include "engine/motion/Scheduler.h"

#include "core/trace/ExceptionCatcher.h"
#include "engine/Loop.h"

namespace engine {
namespace {

struct Timer {
    const void* target;
    std::string key;
    Callback<void(float)> call;
    double interval;
    std::uint64_t since = 0;             // the frame in which it was started or resumed; that frame's time doesn't count
    double towardsNext = 0, passed = 0;  // seconds towards the next call, and seconds since the last one
    bool once = false, paused = false, ended = false;
};

// `all` owns the timers and `byTarget` only points to them. A target has an entry only while it
// has a timer that hasn't ended.
struct Registry {
    std::vector<std::unique_ptr<Timer>> all;  // in the order of adding; timers that end during a step are removed after it
    std::unordered_map<const void*, std::vector<Timer*>> byTarget;
    bool stepping = false;
};

// Never destroyed, since timers are still ended while the process ends.
Registry& All() {
    static auto& timers = *new Registry;
    return timers;
}

Timer* Find(const void* target, std::string_view key) {
    const auto found = All().byTarget.find(target);
    if (found == All().byTarget.end()) return nullptr;
    for (Timer* timer : found->second) {
        if (timer->key == key) return timer;
    }
    return nullptr;
}

void Tidy() {
    auto& all = All().all;
    if (All().stepping) return;
    // Destroy the timers last: they may hold the last reference to an object that then ends timers of its own.
    const auto gone = std::stable_partition(all.begin(), all.end(), [](const auto& timer) { return !timer->ended; });
    const std::vector<std::unique_ptr<Timer>> keep(std::make_move_iterator(gone), std::make_move_iterator(all.end()));
    // The erased slots are already empty. The timers die with `keep` on return, when `all` is
    // consistent again and may be changed.
    all.erase(gone, all.end());
}

void Set(const void* target, std::string_view key, float interval, Callback<void(float)> call, bool paused, bool once) {
    Timer* timer = Find(target, key);
    // A repeating timer that stays repeating keeps its progress: with 1.5 of 2 seconds passed, a
    // change to an interval of 1 second makes it due in the next step that counts for it.
    const bool goesOn = timer && !timer->once && !once;
    if (!timer) {
        All().all.push_back(std::make_unique<Timer>(Timer{target, std::string(key), {}, 0}));
        timer = All().all.back().get();
        All().byTarget[target].push_back(timer);
        // Only a new timer takes `paused`. One that exists already stays paused or running as it
        // was.
        timer->paused = paused;
    }
    timer->call = std::move(call);
    timer->interval = std::max(interval, 0.0f);
    timer->once = once;
    if (goesOn) return;
    timer->since = Loop::FrameNumber();
    timer->towardsNext = timer->passed = 0;
}

void Fire(Timer& timer, double dt) {
    if (!timer.call) {  // its owner is gone
        // This runs only within a step, so the timer outlives End and StepOne can still read
        // `ended`.
        Scheduler::End(timer.target, timer.key);
        return;
    }
    const auto call = timer.call;  // a copy, since the call may replace it
    Velkor::ExceptionCatcher([&] { call(static_cast<float>(dt)); });
}

void StepOne(Timer& timer, float dt) {
    // The frames' lengths don't add up to the interval exactly.
    constexpr double kNearly = 1e-5;
    timer.towardsNext += dt;
    timer.passed += dt;
    if (timer.towardsNext + kNearly < timer.interval) return;

    const double passed = std::exchange(timer.passed, 0);
    if (timer.once) {
        const auto call = timer.call;
        Scheduler::End(timer.target, timer.key);  // before the call, which may start it again
        Velkor::ExceptionCatcher([&] { call(static_cast<float>(passed)); });
        return;
    }
    const double interval = timer.interval;
    if (interval == 0) {
        timer.towardsNext = 0;
        Fire(timer, passed);
        return;
    }
    // With an interval of 0.5 and 1.2 seconds gathered, this makes 2 calls and keeps 0.2 for
    // later.
    const int calls = static_cast<int>((timer.towardsNext + kNearly) / interval);
    timer.towardsNext = std::max(timer.towardsNext - calls * interval, 0.0);
    // A call may end or pause its timer or change its interval. The remaining calls are then
    // dropped, since their time has been subtracted already.
    for (int i = 0; i < calls && !timer.ended && !timer.paused && timer.interval == interval; ++i) {
        Fire(timer, calls == 1 ? passed : interval);
    }
}

}

void Scheduler::Every(const void* target, std::string_view key, float interval, Callback<void(float dt)> call, bool paused) {
    Set(target, key, interval, std::move(call), paused, false);
}

void Scheduler::Once(const void* target, std::string_view key, float delay, Callback<void(float dt)> call, bool paused) {
    Set(target, key, delay, std::move(call), paused, true);
}

// A paused timer counts, but one whose call has become empty doesn't, even before Fire ends it.
bool Scheduler::Has(const void* target, std::string_view key) {
    const Timer* timer = Find(target, key);
    return timer && timer->call;
}

void Scheduler::End(const void* target, std::string_view key) {
    Timer* timer = Find(target, key);
    if (!timer) return;
    auto& own = All().byTarget[target];
    std::erase(own, timer);
    if (own.empty()) All().byTarget.erase(target);
    timer->ended = true;
    Tidy();
}

void Scheduler::EndAll(const void* target) {
    if (All().byTarget.empty()) return;
    const auto found = All().byTarget.find(target);
    if (found == All().byTarget.end()) return;
    for (Timer* timer : found->second) timer->ended = true;
    All().byTarget.erase(found);
    Tidy();
}

void Scheduler::Pause(const void* target) {
    const auto found = All().byTarget.find(target);
    if (found == All().byTarget.end()) return;
    for (Timer* timer : found->second) timer->paused = true;
}

void Scheduler::Resume(const void* target) {
    const auto found = All().byTarget.find(target);
    if (found == All().byTarget.end()) return;
    for (Timer* timer : found->second) {
        // Progress towards the next call is kept. Only a timer that was really paused skips the
        // current frame's time.
        if (std::exchange(timer->paused, false)) timer->since = Loop::FrameNumber();
    }
}

void Scheduler::EndEverything() {
    for (const auto& timer : All().all) timer->ended = true;
    All().byTarget.clear();
    Tidy();
}

void Scheduler::Step(float dt) {
    auto& timers = All();
    const std::uint64_t now = Loop::FrameNumber();
    timers.stepping = true;
    // The count is fixed first, so timers added by calls wait for a later step. Indexes stay valid
    // when `all` grows, and `timer` does too because each Timer has its own allocation.
    for (std::size_t i = 0, count = timers.all.size(); i < count; ++i) {
        Timer& timer = *timers.all[i];
        if (!timer.ended && !timer.paused && timer.since < now) StepOne(timer, dt);
    }
    timers.stepping = false;
    Tidy();
}

}
