#pragma once
#include <chrono>
#include <functional>
#include <string>

#include "engine/Geometry.h"

namespace engine {

class Renderer;

/// The place where the loop draws: a window or, in headless runs, only a size.
class View {
public:
    static void SetHeadless(Size pixels);
    static void PumpEvents();
    static bool DrawsFrames();
    static Renderer* BeginFrame(std::chrono::steady_clock::time_point begun);  // returns null if the frame needn't be drawn
    /// True if this frame has time left to render a new glyph. Otherwise the text is completed in one of the next frames.
    static bool HasTimeForGlyph(const Renderer& renderer);
    /// Shows the frame. If some of its pictures or glyphs aren't ready, the previous frame stays on the screen.
    static void EndFrame();
    static bool SavePicture(const std::string& path, const std::function<void(Renderer&)>& draw);
    static void StartText(const Rect& where);
    static void EndText();
    static bool HasScreenKeyboard();
    static void ShowKeyboard();
    static void Close();
};

}
