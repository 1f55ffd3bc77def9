#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

class Node;
class Renderer;
class Scene;

/// The program's callbacks for the start of the app and its changes to and from the background.
class Application {
public:
    virtual ~Application() = default;
    virtual bool OnLaunch() = 0;  // returns false to end the app
    virtual void OnBackground() {}
    virtual void OnForeground() {}
};

/// The frame loop of the main thread. Each frame runs these steps: queued functions, input, actions, timers, `OnFrame` of nodes, a pending
/// scene change, drawing, and the release of objects that nothing references any more.
class Loop {
public:
    /// Opens a window, unless `StartHeadless` was called, and runs until the app ends, at no more than about 60 frames per second. Returns
    /// false if `OnLaunch` fails or no window can be opened.
    static bool Run(Application& app, const std::string& title);

    /// Prepares to run without a window, either with `Run` or frame by frame with `Step`. If `drivesClock` is true, `Velkor::TickClock`
    /// stands still between the steps. Pass false for `Run`, which wouldn't move it at all.
    static void StartHeadless(Size window = {1136, 640}, bool drivesClock = true);
    static void Step(float seconds = 1.0f / 60);
    /// Writes what a player would see as a PNG.
    static bool Snapshot(const std::string& path);
    static void ShutDown();  // frees scenes, caches and the window; `Run` calls it at the end

    /// Calls the function on the main thread, at the start of the next frame. May be called on any thread.
    static void Post(std::function<void()> function);
    static bool IsMainThread();

    /// Replaces the running scene just before the next drawing. The very first scene starts immediately.
    static void RunScene(Scene* scene);
    static Scene* RunningScene();
    /// `SetOverlay` sets a node that stays in front of all scenes. There can be two, with `Everything` in front of `Scenes`. The caller
    /// must call the node's `Enter` and `Exit`.
    enum class Over { Scenes, Everything };
    static void SetOverlay(Node* node, Over place = Over::Scenes);
    static Node* Overlay(Over place = Over::Scenes);

    static void Pause();  // stops actions, timers and `OnFrame`; input and drawing continue
    static void Resume();
    static void StopFrames();  // used while the app is in the background; only queued functions still run
    static void StartFrames();
    static void End();              // closes the app after this frame
    static void EnterBackground();  // called when the window or the host app reports it
    static void EnterForeground();

    static std::uint64_t FrameNumber();
    /// How long frames have been running, in milliseconds. A frame that took longer than 100 ms counts as 100 ms. Use this to tell whether
    /// the player has had enough time to notice a change on the screen.
    static std::uint64_t SeenTime();

private:
    static void Frame(float seconds);
    static void ChangeScene();
    static void Draw(Renderer& renderer);
};

/// Sizes and scales of the window and the design area, which is the area that nodes are positioned in.
class Screen {
public:
    static bool HasView();
    /// Opens the window. `Loop::Run` does so if `OnLaunch` hasn't.
    static bool MakeView(const std::string& title);
    static void SetDesignSize(Size size);  // the area is letter-boxed into the window
    static Size DesignSize();
    static Size WindowSize();   // despite its name, the same as `DesignSize`
    static Size FramePixels();  // window size in device pixels
    static Vec2 VisibleOrigin();
    static Size VisibleSize();
    static float ViewScaleX();  // device pixels per point
    static float ViewScaleY();
    static int DotsPerInch();

    /// Pixels per point in the program's pictures; 1 by default.
    static float ContentScale();
    static void SetContentScale(float scale);
    /// Converts a length or font size from pixels of pictures to points. `Points` rounds down.
    static float Points(float pixels);
    static float ExactPoints(float pixels);

    /// Shows a message on top of everything until the player closes it. It is independent of the program's own message boxes, and also
    /// logged.
    static void MessageBox(const std::string& message, const std::string& title);
};

/// Changes the content scale while this object exists, for pictures that were made for another scale.
class ContentScaleScope {
public:
    explicit ContentScaleScope(float scale) : m_before(Screen::ContentScale()) { Screen::SetContentScale(scale); }
    ~ContentScaleScope() { Screen::SetContentScale(m_before); }
    ContentScaleScope(const ContentScaleScope&) = delete;

private:
    float m_before;
};

/// Writes one line to the phone's log (on a desktop: the terminal), or to the file of `LogToFile`. May be called on any thread.
void Log(const std::string& line, bool isError = false);
/// Makes `Log` write to this file from now on. The file is emptied first, and whenever it has grown beyond 32 MB. Errors are also written
/// to the phone's log.
void LogToFile(const std::string& path);

}
