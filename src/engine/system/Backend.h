#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Geometry.h"

namespace engine {

class DrawList;

/// A window, or an invisible surface for snapshots, with its input. Only `View` uses it, on the main thread.
class Backend {
public:
    virtual ~Backend() = default;

    /// Reports what has happened since the last frame, through `Input::Inject…`, `Loop::EnterBackground`, `Loop::EnterForeground` and
    /// `Loop::End`.
    virtual void PumpEvents() = 0;

    virtual Size WindowSize() const = 0;   // in the units of mouse positions, which can differ from device pixels
    virtual Size FramePixels() const = 0;  // device pixels
    virtual int DotsPerInch() const = 0;

    /// Starts a black frame. The design area fills `viewport`, which is in device pixels with the origin at the lower left. Returns null if
    /// nothing can be drawn now.
    virtual DrawList* BeginFrame(const Rect& viewport, Size design) = 0;
    /// Writes the viewport's content since `BeginFrame` as a PNG. Must be called before `EndFrame`.
    virtual bool SavePicture(const std::string& path) = 0;
    /// Shows the frame if it differs from the one in the window, and then waits for the display.
    virtual void EndFrame() = 0;

    /// Starts text input. `where` is the text's place in the design area, so that the keyboard or input method doesn't cover it. Call it
    /// again if the text moves.
    virtual void StartText(const Rect& where) = 0;
    virtual void EndText() = 0;
    virtual bool HasScreenKeyboard() const = 0;
    /// Shows the on-screen keyboard again during text input. The player may have closed it, which isn't reported.
    virtual void ShowKeyboard() = 0;
};

/// Opens a window with 8 bits each for red, green, blue and alpha, 24 bits of depth and 8 bits of stencil. Returns null if that
/// fails, for example because there is no display.
std::unique_ptr<Backend> MakeWindow(const std::string& title, Size design);
/// Makes an invisible surface of the same format as a window, for snapshots of headless frames.
std::unique_ptr<Backend> MakeOffscreen(Size pixels);

/// Adds a function that the next `Loop::ShutDown` calls once, after it has freed the scenes and before it closes the window. The function
/// that was added last is called first. Caches add one whenever they stop being empty.
void AtShutDown(std::function<void()> release);

/// Initialises the libraries for HTTP and TLS. Otherwise the first request does it. May be called on any thread.
void PrepareHttp();

}
