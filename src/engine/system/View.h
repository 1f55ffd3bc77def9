#pragma once
#include <chrono>
#include <functional>
#include <string>

#include "engine/Geometry.h"

namespace engine {

class Renderer;

/// The one surface of the loop: a window, or nothing but a size.
class View {
public:
    static void SetHeadless(Size pixels);
    static void PumpEvents();
    static bool DrawsFrames();
    static Renderer* BeginFrame(std::chrono::steady_clock::time_point begun);  // null: nobody sees this frame
    /// Asked before a new glyph is drawn. No: the frame is long already, and the text is finished in one of the next.
    static bool HasTimeForGlyph(const Renderer& renderer);
    /// Shows it. While pictures or glyphs of it are lacking, the frame before stays on the screen, and the loop goes on.
    static void EndFrame();
    static bool SavePicture(const std::string& path, const std::function<void(Renderer&)>& draw);
    static void StartText(const Rect& where);
    static void EndText();
    static bool HasScreenKeyboard();
    static void ShowKeyboard();
    static void Close();
};

}
