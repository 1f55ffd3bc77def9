#include <SDL.h>

#include "engine/Loop.h"
#include "engine/draw/GlDevice.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "engine/input/TiltSensor.h"
#include "engine/system/Backend.h"
#include "engine/system/Developer.h"

namespace engine {

namespace {

int KeyCode(SDL_Keycode key) {
    switch (key) {
        case SDLK_BACKSPACE:
            return Key::Backspace;
        case SDLK_DELETE:
            return Key::Delete;
        case SDLK_RETURN:
            return Key::Return;
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:  // a phone's back key and its gesture
            return Key::Escape;
        case SDLK_TAB:
            return Key::Tab;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_UP:
            return Key::Up;
        case SDLK_DOWN:
            return Key::Down;
        case SDLK_KP_ENTER:
            return Key::PadEnter;
        default:
            return 0;
    }
}

class SdlBackend final : public Backend {
public:
    ~SdlBackend() override {
        m_device.reset();
        if (m_context) SDL_GL_DeleteContext(m_context);
        if (m_window) SDL_DestroyWindow(m_window);
    }

    bool Open(const std::string& title, Size size, bool offscreen) {
        m_offscreen = offscreen;
        if (offscreen)
            SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        else
            SDL_ResetHint(SDL_HINT_VIDEODRIVER);
        SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");                      // some displays offer OpenGL ES only this way
        SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");  // otherwise a resizable window may turn to portrait
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");                       // otherwise a touch would also be reported as a click
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");                       // otherwise phones would report a click as a touch, too
        // SDL's video system stays on after a window is closed: loading the driver again takes time, and each unloading leaks memory.
        const char* driver = SDL_GetCurrentVideoDriver();
        if (driver && (std::string_view(driver) == "offscreen") != offscreen) SDL_QuitSubSystem(SDL_INIT_VIDEO);
        const bool isOn = SDL_WasInit(SDL_INIT_VIDEO) != 0;
        if (!isOn && SDL_InitSubSystem(SDL_INIT_VIDEO)) return Fail();
        // Some versions of SDL choose the offscreen driver if no display can be opened. The app would then run invisibly, with no way to
        // close it.
        driver = SDL_GetCurrentVideoDriver();
        if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && driver && std::string_view(driver) == "offscreen") {
            SDL_SetError("no display can be opened");
            return Fail();
        }
        for (auto [attribute, value] : {std::pair(SDL_GL_CONTEXT_PROFILE_MASK, int(SDL_GL_CONTEXT_PROFILE_ES)),
                                        {SDL_GL_CONTEXT_MAJOR_VERSION, 2},
                                        {SDL_GL_CONTEXT_MINOR_VERSION, 0},
                                        {SDL_GL_RED_SIZE, 8},
                                        {SDL_GL_GREEN_SIZE, 8},
                                        {SDL_GL_BLUE_SIZE, 8},
                                        {SDL_GL_ALPHA_SIZE, 8},
                                        {SDL_GL_DEPTH_SIZE, 24},
                                        {SDL_GL_STENCIL_SIZE, 8}})
            SDL_GL_SetAttribute(attribute, value);
        if (!isOn && SDL_GL_LoadLibrary(nullptr)) return Fail();
        const auto flags = SDL_WINDOW_OPENGL | (offscreen ? 0 : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI) |
                           (IsDesktop() ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);  // otherwise the phone's bars would cover the app
        m_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.width),
                                    static_cast<int>(size.height), flags);
        if (!m_window) return Fail();
        m_context = SDL_GL_CreateContext(m_window);
        if (!m_context) return Fail();
        SDL_GL_SetSwapInterval(offscreen ? 0 : 1);
        SDL_StopTextInput();  // until a text field needs it, because an input method would intercept the keys
        m_device.emplace();
        m_viewport = {{}, FramePixels()};
        m_design = size;
        return true;
    }

    void PumpEvents() override {
        // A mouse can report several moves in one frame. Of moves that follow each other, only the last one is needed.
        std::optional<SDL_Event> moved;
        SDL_Event event;
        while (SDL_PollEvent(&event)) {
            if (moved && event.type != SDL_MOUSEMOTION) Handle(*std::exchange(moved, std::nullopt));
            if (event.type == SDL_MOUSEMOTION)
                moved = event;
            else
                Handle(event);
        }
        if (moved) Handle(*moved);
        m_tilt.Report();
    }

    Size WindowSize() const override {
        int width = 0, height = 0;
        SDL_GetWindowSize(m_window, &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }

    Size FramePixels() const override {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(m_window, &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }

    int DotsPerInch() const override {
        float dots = 0;
        return !m_offscreen && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(m_window), &dots, nullptr, nullptr) == 0 && dots > 0
                   ? static_cast<int>(dots)
                   : 160;
    }

    DrawList* BeginFrame(const Rect& viewport, Size design) override {
        if (viewport.size.width < 1 || viewport.size.height < 1) return nullptr;
        if (!(viewport == m_viewport)) ShowAnew();
        m_viewport = viewport;
        m_design = design;
        m_list.Reset({{}, design});
        m_shown = false;
        return &m_list;
    }

    bool SavePicture(const std::string& path) override {
        Show();
        return m_device->Read(m_viewport).SavePng(path);
    }

    void EndFrame() override {
        if (m_shown || m_stale > 0 || m_list != m_inWindow || GlDevice::HasNewPixels(m_list)) {
            Show();
            SDL_GL_SwapWindow(m_window);
        }
        m_stale = std::max(m_stale - 1, 0);
        if (!m_offscreen) std::swap(m_inWindow, m_list);
        m_list.Reset({});  // releases textures that are no longer needed
    }

    void StartText(const Rect& where) override {
        const Size window = WindowSize(), frame = FramePixels();
        const float across = m_viewport.size.width / m_design.width * window.width / frame.width;
        const float down = m_viewport.size.height / m_design.height * window.height / frame.height;
        const float left = m_viewport.MinX() * window.width / frame.width + where.MinX() * across;
        const float bottom = m_viewport.MinY() * window.height / frame.height + where.MinY() * down;
        const Size size{where.size.width * across, where.size.height * down};
        const SDL_Rect place{static_cast<int>(left), static_cast<int>(window.height - bottom - size.height), static_cast<int>(size.width),
                             static_cast<int>(size.height)};
        SDL_SetTextInputRect(&place);
        if (!SDL_IsTextInputActive()) SDL_StartTextInput();
    }

    void EndText() override { SDL_StopTextInput(); }
    void ShowKeyboard() override { SDL_StartTextInput(); }
    bool HasScreenKeyboard() const override { return SDL_HasScreenKeyboardSupport(); }

private:
    bool Fail() {
        Log(std::string("SdlBackend: ") + SDL_GetError(), /*isError*/ true);
        return false;
    }

    void Show() {
        if (!m_shown) m_device->Show(m_list, m_viewport);
        m_shown = true;
    }

    /// Converts a position in the window, as SDL reports it, to world coordinates.
    Vec2 ToWorld(float x, float y) const {
        const Size window = WindowSize(), frame = FramePixels();
        const float px = x * frame.width / window.width, py = frame.height - y * frame.height / window.height;
        return {(px - m_viewport.MinX()) / m_viewport.size.width * m_design.width,
                (py - m_viewport.MinY()) / m_viewport.size.height * m_design.height};
    }
    Vec2 ToWorld(int x, int y) const { return ToWorld(static_cast<float>(x), static_cast<float>(y)); }

    void Handle(const SDL_Event& event) {
        switch (event.type) {
            case SDL_QUIT:
                Loop::End();
                break;
            case SDL_APP_WILLENTERBACKGROUND:
                Loop::EnterBackground();
                break;
            case SDL_APP_DIDENTERFOREGROUND:
                ShowAnew();
                Loop::EnterForeground();
                break;
            case SDL_RENDER_DEVICE_RESET:
                RenewDevice();
                break;
            case SDL_WINDOWEVENT:
                ShowAnew();
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Loop::EnterBackground();
                if (event.window.event == SDL_WINDOWEVENT_RESTORED) Loop::EnterForeground();
                break;
            case SDL_MOUSEMOTION: {
                const Vec2 at = ToWorld(event.motion.x, event.motion.y);
                if (event.motion.state & SDL_BUTTON_LMASK) Input::InjectTouch(Input::Phase::Moved, at);
                Mouse(MouseEvent::Move, at);
                break;
            }
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: {
                const bool down = event.type == SDL_MOUSEBUTTONDOWN, left = event.button.button == SDL_BUTTON_LEFT;
                if (!left && event.button.button != SDL_BUTTON_RIGHT) break;
                const Vec2 at = ToWorld(event.button.x, event.button.y);
                if (left) {
                    SDL_CaptureMouse(down ? SDL_TRUE : SDL_FALSE);  // a drag may leave the window
                    Input::InjectTouch(down ? Input::Phase::Began : Input::Phase::Ended, at);
                }
                Mouse(down ? MouseEvent::Down : MouseEvent::Up, at, left ? 0 : 1);
                break;
            }
            case SDL_MOUSEWHEEL: {
                int x = 0, y = 0;
                SDL_GetMouseState(&x, &y);
                // `event.wheel` counts whole steps. A touchpad reports fractions of a step: SDL adds them up, and reports 0 meanwhile.
                const Vec2 steps{static_cast<float>(event.wheel.x), static_cast<float>(-event.wheel.y)};
                if (steps != Vec2()) Mouse(MouseEvent::Wheel, ToWorld(x, y), 0, steps);
                break;
            }
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                Finger(event.tfinger);
                break;
            case SDL_TEXTINPUT:
                Input::InjectText(event.text.text);
                break;
            case SDL_TEXTEDITING:
                Input::InjectComposition(event.edit.text);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                Keyboard(event.key);
                break;
            default:
                break;
        }
    }

    /// Creates the graphics device again. A phone may destroy the graphics context with all textures; SDL has then already made a new one.
    void RenewDevice() {
        m_context = SDL_GL_GetCurrentContext();
        m_device.reset();
        m_device.emplace();
        ShowAnew();
    }

    void ShowAnew() { m_stale = kShownAnew; }

    void Keyboard(const SDL_KeyboardEvent& key) {
        const int code = KeyCode(key.keysym.sym);
        const bool down = key.type == SDL_KEYDOWN;
        if (key.keysym.sym == SDLK_ESCAPE) {
            // Releasing Escape works like the phone's back key, unless pressing it has ended text input. A phone's real back key needs no
            // such check: during text input, it only closes the keyboard.
            if (down && !key.repeat) m_escapeEndsTyping = SDL_IsTextInputActive();
            if (!down && m_escapeEndsTyping) return;
        }
        if (code) Input::InjectKey(code, down);
    }

    void Mouse(MouseEvent::Kind kind, Vec2 at, int button = 0, Vec2 wheel = {}) {
        MouseEvent event;
        event.kind = kind;
        event.location = at;
        event.button = button;
        event.wheel = wheel;
        Input::InjectMouse(event);
    }

    void Finger(const SDL_TouchFingerEvent& finger) {
        // A finger gets the lowest free number while it touches the screen.
        auto known = std::find(m_fingers.begin(), m_fingers.end(), finger.fingerId);
        if (known == m_fingers.end()) {
            if (finger.type != SDL_FINGERDOWN) return;
            known = std::find(m_fingers.begin(), m_fingers.end(), kNoFinger);
            if (known == m_fingers.end()) return;
            *known = finger.fingerId;
        }
        const int id = static_cast<int>(known - m_fingers.begin());
        const Size window = WindowSize();
        const Vec2 at = ToWorld(finger.x * window.width, finger.y * window.height);
        if (finger.type == SDL_FINGERUP) *known = kNoFinger;
        // A phone can take over a touch, for example for a system gesture. The host app reports this with a negative pressure.
        const bool isTakenOver = finger.pressure < 0;
        Input::InjectTouch(finger.type == SDL_FINGERDOWN ? Input::Phase::Began
                           : finger.type != SDL_FINGERUP ? Input::Phase::Moved
                           : isTakenOver                 ? Input::Phase::Cancelled
                                                         : Input::Phase::Ended,
                           at, id);
    }

    static constexpr SDL_FingerID kNoFinger = -1;
    static constexpr int kShownAnew = 3;  // number of frames; a phone may drop the first one after a change of the window's size

    SDL_Window* m_window = nullptr;
    SDL_GLContext m_context = nullptr;
    std::optional<GlDevice> m_device;
    DrawList m_list, m_inWindow;  // new frame, and the one in the window; the new one isn't drawn if they are equal
    TiltSensor m_tilt;
    Rect m_viewport;
    Size m_design;
    std::array<SDL_FingerID, 10> m_fingers = [] {
        std::array<SDL_FingerID, 10> none;
        none.fill(kNoFinger);
        return none;
    }();
    bool m_offscreen = false, m_shown = false;
    int m_stale = kShownAnew;  // number of next frames to draw even if they equal the last one
    bool m_escapeEndsTyping = false;
};

std::unique_ptr<Backend> Open(const std::string& title, Size size, bool offscreen) {
    auto backend = std::make_unique<SdlBackend>();
    if (!backend->Open(title, size, offscreen)) return nullptr;
    return backend;
}

}

std::unique_ptr<Backend> MakeWindow(const std::string& title, Size design) { return Open(title, design, false); }
std::unique_ptr<Backend> MakeOffscreen(Size pixels) { return Open("", pixels, true); }

}
