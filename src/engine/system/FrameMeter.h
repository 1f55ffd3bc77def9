#pragma once
#include <string>

namespace engine {

/// Measures what frames cost the main thread, and writes it to the log in lines that `tools/speed` reads. Off unless turned on.
/// A frame costs the time in which the thread works or is blocked, and not the time in which it waits for a processor.
class FrameMeter {
public:
    /// Before the loop runs. Frames without a window are then drawn as far as the graphics card, as those with one are.
    static void TurnOn();
    static bool IsOn();

    static void BeginFrame();
    static void Lap(const char* phase);  // that has just ended
    static void HoldFrame();             // it isn't shown, since a picture or glyph isn't ready
    static void EndFrame();

    /// A line with the clocks and the cost of all frames so far.
    static void Mark(const std::string& what);
    static void MarkWhenShown(const std::string& what);  // as soon as the screen doesn't lag behind the nodes
    static void MarkMemory(const std::string& when);

    /// While it lives, the thread's time isn't the program's: it waits for the display, or answers a road's questions.
    class Aside {
    public:
        Aside();
        ~Aside();
        Aside(const Aside&) = delete;
    };
};

}
