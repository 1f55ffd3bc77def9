#include "engine/system/FrameMeter.h"

#include <fcntl.h>
#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <ctime>
#include <fstream>

#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "engine/script/LuaState.h"

namespace engine {
namespace {

// In milliseconds:
constexpr double kWorthALine = 4;     // a frame that takes this long gets a line in the log
constexpr double kBusy = 1;           // frames that take longer are also added up separately
constexpr double kWorthNaming = 0.5;  // a phase that takes this long is mentioned in the frame's line

double Milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

/// Returns how long this thread has been ready to run but had to wait for a free processor. Returns 0 if the system doesn't report it.
double MillisecondsInLine() {
    thread_local const int file = ::open("/proc/thread-self/schedstat", O_RDONLY | O_CLOEXEC);
    char text[96] = {};
    double nanoseconds = 0;
    if (::pread(file, text, sizeof text - 1, 0) > 0) std::sscanf(text, "%*f %lf", &nanoseconds);
    return nanoseconds / 1e6;
}

/// Returns 0 if the C library doesn't report it.
std::size_t HeapInUse() {
#ifdef __GLIBC__
    const struct mallinfo2 heap = mallinfo2();
    return heap.uordblks + heap.hblkhd;
#else
    return 0;
#endif
}

/// Time of the main thread, in milliseconds.
struct Cost {
    double working = 0;
    double whole = 0;  // working or blocked

    static Cost SoFar() {
        // The thread may have to wait for a processor between these calls. Then their results don't fit together, so call them again.
        for (;;) {
            const double inLine = MillisecondsInLine();
            const Cost cost{Milliseconds(CLOCK_THREAD_CPUTIME_ID), Milliseconds(CLOCK_MONOTONIC) - inLine};
            if (inLine == MillisecondsInLine()) return cost;
        }
    }
};

struct Meter {
    bool isOn = false, isHeld = false, wasHeld = false;
    Cost last, lap, frame;
    double begun = 0, ended = 0;
    // Totals of all frames so far. A frame is held if it isn't shown, because a picture or glyph isn't ready. `held` is the time from the
    // end of each held frame to the beginning of the next frame.
    double allFrames = 0, busyFrames = 0, held = 0;
    std::uint64_t heldFrames = 0;
    std::string phases;
    std::vector<std::string> waitingMarks;

    /// Adds the thread's time since `last` to the current lap.
    void Count() {
        const Cost now = Cost::SoFar();
        lap.working += now.working - last.working;
        lap.whole += now.whole - last.whole;
        last = now;
    }
};

Meter& TheMeter() {
    static auto& meter = *new Meter;
    return meter;
}

}

void FrameMeter::TurnOn() { TheMeter().isOn = true; }
bool FrameMeter::IsOn() { return TheMeter().isOn; }

void FrameMeter::BeginFrame() {
    Meter& meter = TheMeter();
    if (!meter.isOn) return;
    meter.wasHeld = std::exchange(meter.isHeld, false);
    meter.lap = meter.frame = {};
    meter.phases.clear();
    meter.begun = Milliseconds(CLOCK_MONOTONIC);
    if (meter.wasHeld) meter.held += meter.begun - meter.ended;
    meter.last = Cost::SoFar();
}

void FrameMeter::Lap(const char* phase) {
    Meter& meter = TheMeter();
    if (!meter.isOn) return;
    meter.Count();
    const Cost lap = std::exchange(meter.lap, {});
    meter.frame.working += lap.working;
    meter.frame.whole += lap.whole;
    if (lap.whole >= kWorthNaming) meter.phases += Velkor::Sprintf(" %s %.1f", phase, lap.whole);
}

void FrameMeter::HoldFrame() {
    TheMeter().isHeld = true;
    ++TheMeter().heldFrames;
}

void FrameMeter::EndFrame() {
    Meter& meter = TheMeter();
    if (!meter.isOn) return;
    meter.ended = Milliseconds(CLOCK_MONOTONIC);
    meter.allFrames += meter.frame.whole;
    if (meter.frame.whole > kBusy) meter.busyFrames += meter.frame.whole;
    if (meter.frame.whole >= kWorthALine) {
        Log(Velkor::Sprintf("Meter\tframe\t%.1f\t%.1f\t%.1f\t%.1f\t%s", meter.begun, meter.ended, meter.frame.whole, meter.frame.working,
                            meter.phases));
    }
    if (meter.isHeld) return;
    for (const std::string& what : std::exchange(meter.waitingMarks, {})) Mark(what);
}

void FrameMeter::Mark(const std::string& what) {
    const Meter& meter = TheMeter();
    if (!meter.isOn) return;
    Log(Velkor::Sprintf("Meter\tmark\t%.1f\t%d\t%d\t%d\t%.1f\t%s\t%.1f\t%.1f", Milliseconds(CLOCK_MONOTONIC), Velkor::TickClock::Now(),
                        Loop::FrameNumber(), meter.heldFrames, meter.allFrames, what, meter.busyFrames, meter.held));
}

void FrameMeter::MarkWhenShown(const std::string& what) {
    if (TheMeter().wasHeld)
        TheMeter().waitingMarks.push_back(what);
    else
        Mark(what);
}

void FrameMeter::MarkMemory(const std::string& when) {
    if (!IsOn()) return;
    lua_gc(lua::Current(), LUA_GCCOLLECT, 0);
    const int scripts = lua_gc(lua::Current(), LUA_GCCOUNT, 0) * 1024;  // not part of `HeapInUse`
    std::size_t pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    Log(Velkor::Sprintf("Meter\tmemory\t%d\t%d\t%d\t%s", HeapInUse(), scripts, residentPages * static_cast<std::size_t>(::getpagesize()),
                        when));
}

FrameMeter::Aside::Aside() {
    if (IsOn()) TheMeter().Count();
}

FrameMeter::Aside::~Aside() {
    if (IsOn()) TheMeter().last = Cost::SoFar();
}

}
