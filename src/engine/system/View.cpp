#include "engine/system/View.h"

#include <SDL_log.h>

#include "engine/Loop.h"
#include "engine/system/Backend.h"
#include "engine/system/NoticeBox.h"

namespace engine {
namespace {

struct State {
    std::unique_ptr<Backend> window, offscreen;  // the second for headless pictures, made when the first one is taken
    Size headless{1136, 640}, design{1136, 640};
    bool isHeadless = false;  // which counts as a view
    float contentScale = 1;
};

State& All() {
    static auto& state = *new State;
    return state;
}

/// Where the design area lies in the frame, as large as fits; the rest stays black.
Rect Viewport() {
    const Size frame = Screen::FramePixels(), design = All().design;
    const float scale = std::min(frame.width / design.width, frame.height / design.height);
    // Whole pixels, or texts would stand beside them.
    const Size size{std::round(design.width * scale), std::round(design.height * scale)};
    return {{std::floor((frame.width - size.width) / 2), std::floor((frame.height - size.height) / 2)}, size};
}

}

void View::SetHeadless(Size pixels) {
    All().headless = pixels;
    All().isHeadless = true;
    All().offscreen = nullptr;
}

void View::PumpEvents() {
    if (All().window) All().window->PumpEvents();
}

Renderer* View::BeginFrame() { return All().window ? All().window->BeginFrame(Viewport(), All().design) : nullptr; }

void View::EndFrame() { All().window->EndFrame(); }

bool View::SavePicture(const std::string& path, const std::function<void(Renderer&)>& draw) {
    auto& all = All();
    if (!all.window && !all.offscreen) all.offscreen = MakeOffscreen(all.headless);
    Backend* backend = all.window ? all.window.get() : all.offscreen.get();
    Renderer* renderer = backend ? backend->BeginFrame(Viewport(), all.design) : nullptr;
    if (!renderer) return false;
    draw(*renderer);
    const bool saved = backend->SavePicture(path);
    backend->EndFrame();
    return saved;
}

void View::StartText(const Rect& where) {
    if (All().window) All().window->StartText(where);
}

void View::EndText() {
    if (All().window) All().window->EndText();
}

void View::Close() {
    All().offscreen = nullptr;
    All().window = nullptr;
    All().isHeadless = false;
}

bool Screen::HasView() { return All().window || All().isHeadless; }

bool Screen::MakeView(const std::string& title) {
    if (!HasView()) All().window = MakeWindow(title, All().design);
    return HasView();
}

void Screen::SetDesignSize(Size size) { All().design = size; }
Size Screen::DesignSize() { return All().design; }
Size Screen::WindowSize() { return All().design; }
Size Screen::WindowPixels() { return All().design * All().contentScale; }
Size Screen::FramePixels() { return All().window ? All().window->FramePixels() : All().headless; }
Vec2 Screen::VisibleOrigin() { return {}; }
Size Screen::VisibleSize() { return All().design; }
float Screen::ViewScaleX() { return Viewport().size.width / All().design.width; }
float Screen::ViewScaleY() { return Viewport().size.height / All().design.height; }

int Screen::DotsPerInch() {
    constexpr int kUsual = 160;
    return All().window ? All().window->DotsPerInch() : kUsual;
}

Vec2 Screen::ToView(Vec2 world) { return {world.x, All().design.height - world.y}; }
Vec2 Screen::ToWorld(Vec2 view) { return {view.x, All().design.height - view.y}; }

float Screen::ContentScale() { return All().contentScale; }
void Screen::SetContentScale(float scale) { All().contentScale = scale; }
float Screen::Points(float pixels) { return std::floor(pixels / All().contentScale); }
float Screen::ExactPoints(float pixels) { return pixels / All().contentScale; }

void Screen::MessageBox(const std::string& message, const std::string& title) {
    Log(title + ": " + message);
    NoticeBox::Show(message, title);
}

}
