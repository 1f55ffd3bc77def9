#include "engine/system/View.h"

#include <SDL_log.h>

#include <algorithm>
#include <thread>

#include "engine/Loop.h"
#include "engine/draw/DrawList.h"
#include "engine/pictures/Decoding.h"
#include "engine/system/Backend.h"
#include "engine/system/FrameMeter.h"
#include "engine/system/NoticeBox.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

// At most this many frames are held back one after the other because each one needs new pictures or glyphs. The next one is always shown.
constexpr int kMostNewWaits = 10;

struct State {
    std::unique_ptr<Backend> window, offscreen;  // `offscreen` is made for the first snapshot of a headless run
    Size headless{1136, 640}, design{1136, 640};
    bool isHeadless = false;
    float contentScale = 1;
    DrawList measured;                            // for frames that `FrameMeter` measures without a window
    DrawList* frame = nullptr;                    // frame that is being drawn, or null
    Clock::time_point begun;                      // when that frame began, before input and actions
    std::optional<Clock::time_point> firstGlyph;  // when the frame rendered its first new glyph
    bool lacksGlyphs = false;
    int newWaits = 0;  // number of frames held back for new pictures or glyphs since a frame was last shown
};

State& All() {
    static auto& state = *new State;
    return state;
}

/// Returns the place of the design area in the window, in device pixels. It is as large as possible; the rest of the window stays black.
Rect Viewport() {
    const Size frame = Screen::FramePixels(), design = All().design;
    const float scale = std::min(frame.width / design.width, frame.height / design.height);
    // Round to whole pixels, otherwise texts would be blurred.
    const Size size{std::round(design.width * scale), std::round(design.height * scale)};
    return {{std::floor((frame.width - size.width) / 2), std::floor((frame.height - size.height) / 2)}, size};
}

/// True if the pictures are decoded. If they are small, waits up to a millisecond, which is better than holding back the whole frame. The
/// worker threads decode them: on this thread, it could take longer than that.
bool AreDecodedSoon(const std::vector<Decoding*>& unready) {
    constexpr int kQuickPixels = 256 * 256;  // about a millisecond
    const auto areDone = [&unready] { return std::ranges::all_of(unready, &Decoding::IsDone); };
    std::int64_t pixels = 0;
    for (const Decoding* decoding : unready) pixels += decoding->Width() * decoding->Height();
    if (pixels > kQuickPixels) return false;
    for (const auto until = Clock::now() + 1ms; !areDone() && Clock::now() < until;) std::this_thread::sleep_for(100us);
    return areDone();
}

/// True if the frame can be shown: its glyphs and pictures are ready, if need be after a wait.
bool GetsReady(const DrawList& frame) {
    auto& all = All();
    std::vector<Decoding*> unready;
    frame.FindUnready(unready);
    bool isNewWait = all.lacksGlyphs;
    for (Decoding* decoding : unready) {
        if (all.newWaits == kMostNewWaits)
            decoding->Finish();
        else
            isNewWait |= decoding->Hurry();
    }
    const bool isReady = !all.lacksGlyphs && (all.newWaits == kMostNewWaits || AreDecodedSoon(unready));
    all.newWaits = isReady ? 0 : all.newWaits + isNewWait;
    return isReady;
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

bool View::DrawsFrames() { return All().window || FrameMeter::IsOn(); }

Renderer* View::BeginFrame(Clock::time_point begun) {
    auto& all = All();
    all.begun = begun;
    all.firstGlyph.reset();
    all.lacksGlyphs = false;
    if (all.window) return all.frame = all.window->BeginFrame(Viewport(), all.design);
    if (!FrameMeter::IsOn()) return nullptr;
    all.measured.Reset({{}, all.design});
    return all.frame = &all.measured;
}

bool View::HasTimeForGlyph(const Renderer& renderer) {
    constexpr auto kLongestFrame = 4ms, kLeastForGlyphs = 1ms;
    auto& all = All();
    if (&renderer != all.frame || all.newWaits == kMostNewWaits) return true;
    const auto now = Clock::now();
    if (!all.firstGlyph) all.firstGlyph = now;
    all.lacksGlyphs = now - all.begun > kLongestFrame && now - *all.firstGlyph > kLeastForGlyphs;
    return !all.lacksGlyphs;
}

void View::EndFrame() {
    auto& all = All();
    if (!GetsReady(*std::exchange(all.frame, nullptr))) return FrameMeter::HoldFrame();
    const FrameMeter::Aside cardAndDisplay;
    if (all.window) all.window->EndFrame();
}

bool View::SavePicture(const std::string& path, const std::function<void(Renderer&)>& draw) {
    auto& all = All();
    const FrameMeter::Aside noPlayerWaits;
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

bool View::HasScreenKeyboard() { return All().window && All().window->HasScreenKeyboard(); }

void View::ShowKeyboard() {
    if (All().window) All().window->ShowKeyboard();
}

void View::Close() {
    All().measured.Reset({});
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
Size Screen::FramePixels() { return All().window ? All().window->FramePixels() : All().headless; }
Vec2 Screen::VisibleOrigin() { return {}; }
Size Screen::VisibleSize() { return All().design; }
float Screen::ViewScaleX() { return Viewport().size.width / All().design.width; }
float Screen::ViewScaleY() { return Viewport().size.height / All().design.height; }

int Screen::DotsPerInch() {
    constexpr int kUsual = 160;
    return All().window ? All().window->DotsPerInch() : kUsual;
}

float Screen::ContentScale() { return All().contentScale; }
void Screen::SetContentScale(float scale) { All().contentScale = scale; }
float Screen::Points(float pixels) { return std::floor(pixels / All().contentScale); }
float Screen::ExactPoints(float pixels) { return pixels / All().contentScale; }

void Screen::MessageBox(const std::string& message, const std::string& title) {
    Log(title + ": " + message);
    NoticeBox::Show(message, title);
}

}
