#pragma once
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
    static Renderer* BeginFrame();  // null: nobody sees this frame
    /// Shows it. While large pictures of it are still being decoded, the frame before stays on the screen, and the loop goes on.
    static void EndFrame();
    static bool SavePicture(const std::string& path, const std::function<void(Renderer&)>& draw);
    static void StartText(const Rect& where);
    static void EndText();
    static void Close();
};

}
