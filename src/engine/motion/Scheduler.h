#pragma once
#include <string_view>

#include "engine/Callback.h"

namespace engine {

/// Timers of any target, node or not, known by target and key. They run at once, entered or not.
/// The same key again keeps one timer, with the new interval. The first call comes after one interval; of several calls in one frame each
/// gets the interval as dt.
class Scheduler {
public:
    static void Every(const void* target, std::string_view key, float interval, Callback<void(float dt)> call, bool paused = false);
    static void Once(const void* target, std::string_view key, float delay, Callback<void(float dt)> call, bool paused = false);
    static bool Has(const void* target, std::string_view key);
    static void End(const void* target, std::string_view key);
    static void EndAll(const void* target);
    static void Pause(const void* target);
    static void Resume(const void* target);

private:
    friend class Loop;
    static void Step(float dt);
    static void EndEverything();
};

/// Member of an owner that is no node: its timers end with it.
class Timers {
public:
    Timers() = default;
    Timers(const Timers&) = delete;
    Timers& operator=(const Timers&) = delete;
    ~Timers() { Scheduler::EndAll(this); }

    void Every(std::string_view key, float interval, Callback<void(float dt)> call) {
        Scheduler::Every(this, key, interval, std::move(call));
    }
    void Once(std::string_view key, float delay, Callback<void(float dt)> call) { Scheduler::Once(this, key, delay, std::move(call)); }
    void End(std::string_view key) { Scheduler::End(this, key); }
    void EndAll() { Scheduler::EndAll(this); }
};

}
