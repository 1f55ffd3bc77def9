#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

class Node;
class Renderer;
class Scene;

/// What the program tells the loop about itself.
class Application {
public:
    virtual ~Application() = default;
    virtual bool OnLaunch() = 0;  // false ends the app
    virtual void OnBackground() {}
    virtual void OnForeground() {}
};

/// The frame loop of the main thread. One frame: queued functions, input, actions, timers, `OnFrame`, a pending scene,
/// drawing, objects that nobody kept.
class Loop {
public:
    /// With a window: runs until the app ends, at the display's pace. False when no window can be had or the launch fails.
    static bool Run(Application& app, const std::string& title);

    /// Without a window. The steps drive `Velkor::TickClock`, unless it shall go on by itself.
    static void StartHeadless(Size window = {1136, 640}, bool drivesClock = true);
    static void Step(float seconds = 1.0f / 60);
    /// Writes what a player would see as a PNG.
    static bool Snapshot(const std::string& path);
    static void ShutDown();  // frees scenes, caches and the window; tests and the end of the app

    /// Calls it on the main thread, in the next frame. From any thread.
    static void Post(std::function<void()> function);
    static bool IsMainThread();

    static void RunScene(Scene* scene);  // the first one, or in place of the present one at the end of this frame
    static Scene* RunningScene();
    /// One node over all scenes, and one over that. Entering and leaving them is the caller's business.
    enum class Over { Scenes, Everything };
    static void SetOverlay(Node* node, Over place = Over::Scenes);
    static Node* Overlay(Over place = Over::Scenes);

    static void Pause();  // actions, timers and frames rest; drawing goes on
    static void Resume();
    static void StopFrames();  // in the background: nothing runs but the queue
    static void StartFrames();
    static void End();              // closes the app after this frame
    static void EnterBackground();  // what the window or the host reports
    static void EnterForeground();

    static std::uint64_t FrameNumber();
    /// Milliseconds in which a player could see what changes: of a frame that stood, the first 100 count.
    static std::uint64_t SeenTime();

private:
    static void Frame(float seconds);
    static void ChangeScene();
    static void Draw(Renderer& renderer);
};

/// Sizes of window and design area.
class Screen {
public:
    static bool HasView();
    /// Makes the window; `Loop::Run` does it when the launch handler has not.
    static bool MakeView(const std::string& title);
    static void SetDesignSize(Size size);  // letter-boxed
    static Size DesignSize();
    static Size WindowSize();   // points
    static Size FramePixels();  // the device's frame
    static Vec2 VisibleOrigin();
    static Size VisibleSize();
    static float ViewScaleX();  // pixels a point
    static float ViewScaleY();
    static int DotsPerInch();
    static Vec2 ToWorld(Vec2 view);  // from points, origin top left

    /// Pixels a point of the program's own pictures; 1 unless set.
    static float ContentScale();
    static void SetContentScale(float scale);
    /// A length or font size given in pixels, in whole points.
    static float Points(float pixels);
    static float ExactPoints(float pixels);

    /// A message that stays over everything until it is read, apart from the program's own boxes. It is logged, too.
    static void MessageBox(const std::string& message, const std::string& title);
};

/// Sets the content scale for as long as it lives; loaders run at 1.
class ContentScaleScope {
public:
    explicit ContentScaleScope(float scale) : m_before(Screen::ContentScale()) { Screen::SetContentScale(scale); }
    ~ContentScaleScope() { Screen::SetContentScale(m_before); }
    ContentScaleScope(const ContentScaleScope&) = delete;

private:
    float m_before;
};

/// One line to the phone's log. From any thread.
void Log(const std::string& line, bool isError = false);
/// From now on the lines go to this file, which begins anew; the phone's log gets the errors alone.
void LogToFile(const std::string& path);

}
