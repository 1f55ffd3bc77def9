#pragma once
#include <chrono>
#include <functional>
#include <thread>

#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/tree/Scene.h"

/// The engine without a window, with an empty scene. The caller runs each frame.
///     Headless app;
///     app.Add(MyPanel::Create());
///     app.Run(4.9s);
///     app.Tap({100, 200});
class Headless {
public:
    enum Clock {
        Driven,   // the clock stands still between frames
        Running,  // the clock runs by itself
    };

    explicit Headless(Clock clock = Driven) : m_clock(clock) {
        engine::Loop::StartHeadless({1136, 640}, clock == Driven);
        engine::Loop::RunScene(engine::Scene::Create());
    }
    ~Headless() { engine::Loop::ShutDown(); }
    Headless(const Headless&) = delete;
    Headless& operator=(const Headless&) = delete;

    engine::Scene& Scene() { return *engine::Loop::RunningScene(); }

    /// Adds the node to the scene and returns it.
    template <class T>
    T& Add(T* node, int z = 0) {
        Scene().AddChild(node, z);
        return *node;
    }

    /// Runs one frame.
    void Step(float seconds = kFrame) {
        engine::Loop::Step(seconds);
        if (afterFrame) afterFrame();
        if (m_clock == Running) std::this_thread::sleep_for(Velkor::TickClock::RealTime(static_cast<std::uint64_t>(seconds * 1000)));
    }

    /// Runs frames for that time.
    void Run(std::chrono::duration<double> time) {
        const int frames = static_cast<int>(time.count() * 60 + 0.01);
        for (int i = 0; i < frames; ++i) Step();
        if (const double rest = time.count() - frames / 60.0; rest > 1e-3) Step(static_cast<float>(rest));
    }

    /// Runs frames until the condition is true. Returns false if it still isn't after `longest`.
    template <class Condition>
    bool RunUntil(Condition condition, std::chrono::duration<float> longest = std::chrono::seconds(10)) {
        for (float passed = 0; !condition(); passed += kFrame) {
            if (passed > longest.count()) return false;
            Step();
        }
        return true;
    }

    // Each touch event runs one frame.
    void Press(engine::Vec2 at, int finger = 0) { Touch(engine::Input::Phase::Began, at, finger); }
    void Move(engine::Vec2 to, int finger = 0) { Touch(engine::Input::Phase::Moved, to, finger); }
    void Release(engine::Vec2 at, int finger = 0) { Touch(engine::Input::Phase::Ended, at, finger); }
    /// A swipe that the phone's system takes over, for example to show the home screen. The app's touch is cancelled.
    void SwipeHome(engine::Vec2 from, engine::Vec2 way = {0, 150}) {
        Press(from);
        Move(from + way);
        Touch(engine::Input::Phase::Cancelled, from + way, 0);
    }
    void Tap(engine::Vec2 at) {
        Press(at);
        Release(at);
    }
    void Tap(const engine::Node& node) { Tap(node.NodeToWorld(node.ContentSize().At(0.5f, 0.5f))); }
    /// Moves a finger at a steady speed. It stops before the release, unless `flick` is true.
    void Drag(engine::Vec2 from, engine::Vec2 to, std::chrono::duration<float> time = std::chrono::milliseconds(200), bool flick = false) {
        const int steps = std::max(1, static_cast<int>(time.count() / kFrame));
        Press(from);
        for (int i = 1; i <= steps; ++i) Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
        if (!flick) Run(std::chrono::milliseconds(200));
        Release(to);
    }

    /// Saves what a player would see as a PNG file.
    bool Snapshot(const std::string& path) { return engine::Loop::Snapshot(path); }

    std::function<void()> afterFrame;

private:
    static constexpr float kFrame = 1.0f / 60;

    void Touch(engine::Input::Phase phase, engine::Vec2 at, int finger) {
        engine::Input::InjectTouch(phase, at, finger);
        Step();
    }

    Clock m_clock;
};
