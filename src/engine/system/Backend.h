#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Geometry.h"

namespace engine {

class DrawList;

/// The machine's side of the loop: a window or an invisible surface, and what the player does to it.
/// Lives on the main thread. Only `Loop` and `Screen` use it.
class Backend {
public:
    virtual ~Backend() = default;

    /// Hands on what happened since the last frame: `Input::Inject…`, `Loop::EnterBackground`, `Loop::EnterForeground`, `Loop::End`.
    virtual void PumpEvents() = 0;

    virtual Size WindowSize() const = 0;   // points
    virtual Size FramePixels() const = 0;  // device pixels
    virtual int DotsPerInch() const = 0;

    /// Clears everything to black; the design area (0, 0)-(design) then fills `viewport`, which is in device pixels from the lower left.
    /// Null when nothing can be drawn now.
    virtual DrawList* BeginFrame(const Rect& viewport, Size design) = 0;
    /// What has been drawn since `BeginFrame` as a PNG, the viewport only. Between the two.
    virtual bool SavePicture(const std::string& path) = 0;
    /// Shows the frame, and waits for the display.
    virtual void EndFrame() = 0;

    /// Keyboard and input method write a text that stands in this part of the design area; call it again when that moves.
    virtual void StartText(const Rect& where) = 0;
    virtual void EndText() = 0;
    virtual bool HasScreenKeyboard() const = 0;
    /// Once more while a text is written: a screen's keyboard may have gone by a key of its own, which nobody hears.
    virtual void ShowKeyboard() = 0;
};

/// A window with 8 bits each of red, green, blue and alpha, depth 24 and stencil 8. Null when there is no display.
std::unique_ptr<Backend> MakeWindow(const std::string& title, Size design);
/// The same surface without a window, for snapshots of headless frames.
std::unique_ptr<Backend> MakeOffscreen(Size pixels);

/// Called once, by the next `Loop::ShutDown`, after the scenes are gone and before the window goes; the last one added goes first.
/// Caches add themselves whenever they stop being empty.
void AtShutDown(std::function<void()> release);

/// Sets up the web and cipher libraries, which the first request would do. Any thread.
void PrepareHttp();

}
