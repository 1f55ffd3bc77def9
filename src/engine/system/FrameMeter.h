#pragma once
#include <string>

namespace engine {

/// Measures how much time of the main thread frames take, and writes it to the log for `tools/speed`. Off by default.
/// The measured time includes the time in which the thread is blocked, but not the time in which it waits for a free processor.
class FrameMeter {
public:
    /// Must be called before the loop runs. Without a window, frames are then drawn as well, up to the point where they would go to the
    /// graphics card.
    static void TurnOn();
    static bool IsOn();

    static void BeginFrame();
    static void Lap(const char* phase);  // ends a phase of the frame
    static void HoldFrame();             // notes that the frame isn't shown, because a picture or glyph isn't ready
    static void EndFrame();

    /// Logs a line with the label `what`, the time, and the time that all frames have taken so far.
    static void Mark(const std::string& what);
    /// Like `Mark`. But if the last frame wasn't shown because it wasn't ready, the line is only logged when a frame is shown.
    static void MarkWhenShown(const std::string& what);
    static void MarkMemory(const std::string& when);

    /// While this object exists, the main thread's time isn't counted. Used for what isn't the app's work, such as waiting for the display,
    /// taking snapshots, and telling a road what is on the screen.
    class Aside {
    public:
        Aside();
        ~Aside();
        Aside(const Aside&) = delete;
    };
};

}
