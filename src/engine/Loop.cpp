/*
 * Runs the program frame by frame and holds the running scene, the overlays and the queue of
 * posted functions in one shared state. `Run` measures the time that has passed and `Step` is
 * given it; both hand it to `Frame`, which does the work of one frame in a fixed order. Requests
 * made in between, such as a new scene, a pause or the end of the app, only set fields here that
 * the next suitable step reads. `ShutDown` takes everything apart again and clears the flags, so
 * that the loop can be started once more.
 */
#include "engine/Loop.h"

#include <cmath>
#include <thread>

#include "core/time/TickClock.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "engine/draw/NullRenderer.h"
#include "engine/input/Input.h"
#include "engine/motion/ActionRunner.h"
#include "engine/motion/FrameCalls.h"
#include "engine/motion/Scheduler.h"
#include "engine/pictures/Texture.h"
#include "engine/system/Backend.h"
#include "engine/system/FrameMeter.h"
#include "engine/system/LateWrites.h"
#include "engine/system/Sheet.h"
#include "engine/system/View.h"
#include "engine/tree/Scene.h"

namespace engine {
namespace {

constexpr std::uint64_t kFramesBetweenTrims = 30;
constexpr double kFrameInterval = 1.0 / 60;

// Only `posted` is guarded by the mutex, and `mainThread` is atomic. The other fields have no
// protection and belong to the main thread.
struct State {
    std::atomic<std::thread::id> mainThread{std::this_thread::get_id()};
    std::mutex mutex;
    std::vector<std::function<void()>> posted;

    std::vector<std::function<void()>> atShutDown;
    Application* app = nullptr;
    Strong<Scene> scene, nextScene;
    Strong<Node> overlays[2];  // by `Over`

    /// From back to front; some may be null.
    std::array<Strong<Node>, 4> Roots() const {
        // Returns owning copies, so a root that gets replaced while the caller goes through them
        // stays alive until the caller is done.
        return {Strong<Node>(scene.Get()), overlays[0], Strong<Node>(Sheet::Present()), overlays[1]};
    }
    std::uint64_t frame = 0;
    double seen = 0;       // sum of the frames' lengths in seconds, for `SeenTime`
    double clockRest = 0;  // fraction of a millisecond that the clock hasn't been advanced by yet
    bool inFrame = false, paused = false, stopped = false, ending = false, drivesClock = false, background = false;
};

// Never destroyed, since nodes and threads may use it while the process ends.
State& All() {
    static auto& state = *new State;
    return state;
}

void RunPosted() {
    std::vector<std::function<void()>> posted;
    {
        // The lock is held only for the swap. A posted function may therefore call `Post` itself
        // without a deadlock, and what it posts waits for the next frame.
        std::lock_guard lock(All().mutex);
        posted.swap(All().posted);
    }
    for (const auto& function : posted) Velkor::ExceptionCatcher{function};
}

}

void Loop::Frame(float seconds) {
    auto& all = All();
    if (all.inFrame) {
        Velkor::Trace::WriteError("Loop::Step: called inside a frame");
        return;
    }
    all.inFrame = true;
    const auto begun = std::chrono::steady_clock::now();
    FrameMeter::BeginFrame();
    // Optional, so that it can be emptied by hand further down, before the "freeing" lap is taken.
    std::optional<FramePool> pool(std::in_place);
    if (++all.frame % kFramesBetweenTrims == 0) Textures::Trim();
    RunPosted();
    FrameMeter::Lap("queue");
    if (!all.stopped) {
        constexpr float kLongest = 0.1f;
        // After a hitch of 0.25 s, actions and timers advance by 0.1 s only. A negative length
        // counts as 0.
        const float dt = std::clamp(seconds, 0.0f, kLongest);
        all.seen += dt;
        Input::Dispatch();
        FrameMeter::Lap("input");
        // The flag is tested anew before each step, since input, actions or timers may call
        // `Pause` or `Resume`, which then takes effect within this frame.
        if (!all.paused) ActionRunner::Step(dt);
        FrameMeter::Lap("actions");
        if (!all.paused) Scheduler::Step(dt);
        if (!all.paused) FrameCalls::Step(dt);
        FrameMeter::Lap("timers");
        Velkor::ExceptionCatcher{&Loop::ChangeScene};
        if (!all.paused) ActionRunner::StartFresh();
        FrameMeter::Lap("scene");
        Renderer* renderer = View::BeginFrame(begun);
        NullRenderer none;
        // Without a renderer the nodes are still visited, just with nothing drawn.
        Draw(renderer ? *renderer : none);
        if (renderer) View::EndFrame();
        FrameMeter::Lap("drawing");
    } else {
        Input::ForgetReported();  // otherwise all events would be handled at once when frames continue
    }
    all.inFrame = false;
    pool.reset();
    FrameMeter::Lap("freeing");
    FrameMeter::EndFrame();
}

void Loop::ChangeScene() {
    auto& all = All();
    if (!all.nextScene) return;
    // Keeps the old scene alive until the new one has entered, although `all.scene` lets go of it
    // below.
    const Strong<Scene> old = all.scene;
    if (old) {
        old->Exit();
        old->CleanUp();
    }
    // The request is cleared before `Enter`, so a call of `RunScene` from there is kept as a new
    // request for a later change.
    all.scene = std::exchange(all.nextScene, nullptr);
    all.scene->Enter();
}

void Loop::Draw(Renderer& renderer) {
    for (const auto& root : All().Roots()) {
        if (root) Velkor::ExceptionCatcher([&] { root->Visit(renderer, {}); });
    }
}

bool Loop::Run(Application& app, const std::string& title) {
    using Clock = std::chrono::steady_clock;
    auto& all = All();
    // `All` noted the thread that used it first, which needn't be this one.
    all.mainThread = std::this_thread::get_id();
    all.app = &app;
    all.ending = all.drivesClock = false;

    bool launched = false;
    {
        const FramePool pool;
        const Velkor::ExceptionCatcher launch([&] { launched = app.OnLaunch() && (Screen::HasView() || Screen::MakeView(title)); });
    }
    // Taken after the launch, so that loading time doesn't count towards the first frame.
    auto last = Clock::now();
    while (launched && !all.ending) {
        // In tests, the program's clock can run faster than real time. Its seconds are then shorter.
        const std::chrono::duration<double> second = Velkor::TickClock::RealTime(1000);
        const auto begun = Clock::now();
        // If a program second lasts 0.25 real seconds, 4 ms between two frames count as 0.016 s,
        // and the pause below shrinks from about 16 ms to 4 ms.
        const double passed = std::chrono::duration<double>(begun - last) / second;
        last = begun;
        View::PumpEvents();
        Frame(static_cast<float>(passed));
        // Sleep a little less than a frame, since drawing also waits for the display. In the background, only check the queue now and then.
        const double pause = all.stopped ? 0.05 : kFrameInterval * 0.95;
        // Counted from the start of the frame, so the work is included: after 10 ms of it, about 6
        // ms of sleep remain, and after 20 ms none.
        std::this_thread::sleep_until(begun + std::chrono::duration_cast<Clock::duration>(second * pause));
    }
    ShutDown();
    all.app = nullptr;
    return launched;
}

void Loop::StartHeadless(Size window, bool drivesClock) {
    auto& all = All();
    all.mainThread = std::this_thread::get_id();
    all.ending = false;
    all.drivesClock = drivesClock;
    if (drivesClock) Velkor::TickClock::DriveByHand();
    View::SetHeadless(window);
}

void Loop::Step(float seconds) {
    auto& all = All();
    if (all.drivesClock) {
        all.clockRest += static_cast<double>(seconds) * 1000;
        // The clock takes whole milliseconds, so steps of 1/60 s advance it by 16, 17 and 17. The
        // small addition makes up for rounding: 0.01f gives slightly less than 10 ms but must
        // count as 10, which leaves a tiny negative rest.
        const double whole = std::floor(all.clockRest + 1e-3);
        all.clockRest -= whole;
        Velkor::TickClock::Advance(static_cast<std::uint64_t>(whole));
    }
    Frame(seconds);
}

bool Loop::Snapshot(const std::string& path) {
    const FramePool pool;
    return View::SavePicture(path, [](Renderer& renderer) { Draw(renderer); });
}

void Loop::ShutDown() {
    auto& all = All();
    {
        // Ends with this block, so that the counts left to it are released before the functions of
        // `AtShutDown` run.
        const FramePool pool;
        Sheet::Hide();
        for (const auto& root : all.Roots()) {
            if (!root) continue;
            root->Exit();
            root->CleanUp();
        }
        all.nextScene = nullptr;
        all.scene = nullptr;
        for (auto& overlay : all.overlays) overlay = nullptr;
        Input::Reset();
        Scheduler::EndEverything();
    }
    {
        std::vector<std::function<void()>> dropped;  // destroyed after unlocking, since their destructors may post new functions
        std::lock_guard lock(all.mutex);
        dropped.swap(all.posted);
    }
    // Last registered, first called. Each function is taken off the list before its call, so it
    // may register another one, which this loop then reaches too.
    while (!all.atShutDown.empty()) {
        const auto release = std::move(all.atShutDown.back());
        all.atShutDown.pop_back();
        Velkor::ExceptionCatcher{release};
    }
    View::Close();
    all.paused = all.stopped = all.background = false;
}

// Unlike `Post`, this takes no lock, so it must be called on the main thread.
void AtShutDown(std::function<void()> release) { All().atShutDown.push_back(std::move(release)); }

void Loop::Post(std::function<void()> function) {
    std::lock_guard lock(All().mutex);
    All().posted.push_back(std::move(function));
}

bool Loop::IsMainThread() { return All().mainThread.load() == std::this_thread::get_id(); }

void Loop::RunScene(Scene* scene) {
    auto& all = All();
    if (!scene) return;
    // A later request replaces an earlier one, and asking for the scene that is already running
    // withdraws a pending change.
    all.nextScene = scene == all.scene ? nullptr : scene;
    if (!all.scene) ChangeScene();
}

Scene* Loop::RunningScene() { return All().scene; }

void Loop::SetOverlay(Node* node, Over place) { All().overlays[static_cast<int>(place)] = node; }
Node* Loop::Overlay(Over place) { return All().overlays[static_cast<int>(place)]; }

void Loop::Pause() { All().paused = true; }
void Loop::Resume() { All().paused = false; }
void Loop::StopFrames() { All().stopped = true; }
void Loop::StartFrames() { All().stopped = false; }
void Loop::End() { All().ending = true; }

void Loop::EnterBackground() {
    auto& all = All();
    // A repeated report does nothing.
    if (std::exchange(all.background, true)) return;
    Input::CancelTouches();
    if (all.app) Velkor::ExceptionCatcher(&Application::OnBackground, all.app);
    // Comes after `OnBackground`, so that writes the app starts there are included.
    LateWrites::FinishAll();  // the system may kill the app in the background
}

void Loop::EnterForeground() {
    auto& all = All();
    if (!std::exchange(all.background, false)) return;
    if (all.app) Velkor::ExceptionCatcher(&Application::OnForeground, all.app);
}

std::uint64_t Loop::FrameNumber() { return All().frame; }
std::uint64_t Loop::SeenTime() { return static_cast<std::uint64_t>(All().seen * 1000); }

}
