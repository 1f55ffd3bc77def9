#pragma once
#include <string_view>

#include "engine/Callback.h"

namespace engine {

/// Timers, each identified by its target and a key. A target can be any object. Timers start immediately, unless `paused` is true. Using a
/// key again changes its timer, and doesn't add a second one. The first call comes after one interval. If several calls are due in one
/// frame, each gets the interval as dt.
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

/// The timers of an owner that isn't a node. Make this object a member of the owner, so that the timers end when the owner is destroyed.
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
};

}
