// Tests how the engine reacts to what SDL reports on a phone, what it requests from SDL there, and which of the phone's fonts it uses.
#include <SDL.h>
#include <dlfcn.h>
#include <gtest/gtest.h>

#include "engine/input/Keys.h"
#include "engine/system/Files.h"
#include "engine/system/View.h"
#include "engine/text/SystemFont.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/EditBox.h"
#include "tests/support/Headless.h"

using namespace engine;

namespace {

bool s_isPhone = false;
// Nothing resets `s_keyboards`, so the exact counts in the tap test need a process in which no
// keyboard was requested before.
int s_shown = 0, s_keyboards = 0;

// Finds the next definition of a name after the one in this program, which is SDL's own if SDL is
// a shared library. Calling the function by its name would lead back to the replacement.
template <class R>
R Real(const char* name) {
    return reinterpret_cast<R>(dlsym(RTLD_NEXT, name));
}

}

// These functions replace SDL's own.
extern "C" {
const char* SDL_GetPlatform() { return s_isPhone ? "Android" : Real<const char* (*)()>("SDL_GetPlatform")(); }
SDL_bool SDL_HasScreenKeyboardSupport() { return s_isPhone ? SDL_TRUE : SDL_FALSE; }
void SDL_StartTextInput() {
    ++s_keyboards;
    Real<void (*)()>("SDL_StartTextInput")();
}
void SDL_GL_SwapWindow(SDL_Window* window) {
    ++s_shown;
    Real<void (*)(SDL_Window*)>("SDL_GL_SwapWindow")(window);
}
}

namespace {

struct Phone : testing::Test {
    Phone() {
        // Must come before `MakeView`, so that the view is made as on a phone. `app` was already
        // built as a member, so its loop is shut down before a scene runs with the new view.
        s_isPhone = true;
        Loop::ShutDown();
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        EXPECT_TRUE(Screen::MakeView("a window that nobody sees"));
        Loop::RunScene(Scene::Create());
        app.Step();
    }

    void Tell(SDL_Event event) {
        SDL_PushEvent(&event);
        View::PumpEvents();
        app.Step();
    }
    void Finger(Uint32 type, Vec2 at, float pressure = 1) {
        SDL_Event event{.tfinger = {}};
        event.tfinger.type = type;
        // `at` counts from the lower left of a screen of 1136 x 640, while SDL wants fractions of
        // the window from the upper left, so y changes its sign. The middle {568, 320} becomes
        // {0.5, 0.5}.
        const Vec2 fromMiddle = (at - Vec2{568, 320}) * Screen::ViewScaleX();
        event.tfinger.x = 0.5f + fromMiddle.x / Screen::FramePixels().width;
        event.tfinger.y = 0.5f - fromMiddle.y / Screen::FramePixels().height;
        event.tfinger.pressure = pressure;
        Tell(event);
    }
    void Tap(const Node& node) {
        const Vec2 at = node.NodeToWorld(node.ContentSize().At(0.5f, 0.5f));
        Finger(SDL_FINGERDOWN, at);
        Finger(SDL_FINGERUP, at);
    }
    void Press(SDL_Keycode key) {
        SDL_Event event{.key = {}};
        event.key.keysym.sym = key;
        for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
            event.type = type;
            Tell(event);
        }
    }

    Headless app;
};

}

TEST_F(Phone, TouchThatASystemGestureTakesOverIsCancelled) {
    std::string seen;
    auto* listener = TouchListener::Create();
    listener->began = [&] {
        seen += "began ";
        return true;
    };
    listener->ended = [&] { seen += "ended "; };
    listener->cancelled = [&] { seen += "cancelled "; };
    Input::Add(listener, 1);
    // A negative pressure marks a touch that was taken away; 0 is an ordinary release.
    for (const float pressure : {-1.0f, 0.0f}) {
        Finger(SDL_FINGERDOWN, {500, 5});
        Finger(SDL_FINGERUP, {500, 40}, pressure);
    }
    EXPECT_EQ(seen, "began cancelled began ended ");
}

TEST_F(Phone, BackKeyReachesTheAppWhileATextFieldHasNoKeyboard) {
    auto& box = app.Add(EditBox::Create({200, 40}));
    int backs = 0;
    auto* keys = KeyListener::Create();
    keys->released = [&](int code) { backs += code == Key::Escape; };
    Input::Add(keys, 1);
    Press(SDLK_AC_BACK);
    box.BeginEditing();
    Press(SDLK_AC_BACK);
    // The second press does two things: it ends the editing and still reaches the app, where it
    // arrives as Escape.
    EXPECT_EQ(backs, 2);
    EXPECT_FALSE(box.IsEditing());
}

TEST_F(Phone, AppFillsTheScreenAndIsDrawnAgainWhenTheSizeChanges) {
    EXPECT_TRUE(SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & SDL_WINDOW_FULLSCREEN);
    const auto framesShown = [&] {
        s_shown = 0;
        for (int i = 0; i < 10; ++i) app.Step();
        return s_shown;
    };
    framesShown();
    EXPECT_EQ(framesShown(), 0);
    SDL_Event event{.window = {}};
    event.window.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_SIZE_CHANGED;
    // Doesn't use `Tell`, whose step could show a frame before `framesShown` sets its count to 0.
    SDL_PushEvent(&event);
    View::PumpEvents();
    EXPECT_GT(framesShown(), 1) << "phones may drop the first frame, so one isn't enough";
}

TEST_F(Phone, TapBringsBackAKeyboardThatWasClosedWithItsOwnKey) {
    auto& box = app.Add(EditBox::Create({200, 40}));
    box.SetPosition(300, 300);
    // Nothing ends the editing between the taps, so the second one must request a keyboard for a
    // box that is already being edited.
    for (const int asked : {1, 2}) {
        Tap(box);
        EXPECT_EQ(s_keyboards, asked);
    }
}

TEST_F(Phone, KeyboardReplacesOnlyCharactersThatItHasTyped) {
    auto& box = app.Add(EditBox::Create({200, 40}));
    box.SetMaxLength(4);
    box.SetText("今天晚");
    // Acts like a phone's keyboard that corrects its own text: deletes `taken` characters with
    // Backspace, then types.
    const auto compose = [&](int taken, const char* typed) {
        for (int i = 0; i < taken; ++i) Press(SDLK_BACKSPACE);
        Input::InjectText(typed);
        app.Step();
    };
    const auto writeOne = [&] {
        compose(0, "ㄕ");
        compose(0, "ㄤ");
        compose(0, "ˋ");
        compose(3, "上");
    };
    box.BeginEditing();
    // The box holds 3 of 4 characters, so just one of the three symbols fits. The 3 Backspaces
    // must be counted against all three symbols, including the two refused ones, and leave the old
    // text alone. The second time, the box is full and ends up unchanged.
    writeOne();
    EXPECT_EQ(box.Text(), "今天晚上");
    writeOne();
    EXPECT_EQ(box.Text(), "今天晚上");
    box.EndEditing();
    // Editing that starts anew no longer counts what was typed before, so Backspace deletes an old
    // character.
    box.BeginEditing();
    Press(SDLK_BACKSPACE);
    EXPECT_EQ(box.Text(), "今天晚");

    box.SetKind(EditBox::Kind::Decimal);
    box.SetText("");
    // The decimal box refuses the symbol. Then `50` loses its 0 to one Backspace and gets a 1,
    // which makes `51`.
    compose(0, "ㄅ");
    compose(0, "50");
    compose(1, "1");
    EXPECT_EQ(box.Text(), "51");
    box.SetKind(EditBox::Kind::Any);
    box.SetText("今天晚");

    s_isPhone = false;
    // Just the first character fits. The two refused ones must not use up the Backspace here, so
    // it deletes the one that fitted.
    compose(0, "上吃飯");
    Press(SDLK_BACKSPACE);
    EXPECT_EQ(box.Text(), "今天晚") << "on a desktop, Backspace must always delete a character";
}

TEST(PhoneFont, MakersFontWithoutSerifsIsPreferred) {
    const std::filesystem::path installed = "/usr/share/fonts/opentype/noto", folder = Files::WritablePath() + "fonts";
    // The folder must be new, because `create_symlink` throws if a link already exists.
    std::filesystem::create_directory(folder);
    Files::Write((folder / "Broken.ttf").string(), "no font");
    std::filesystem::create_symlink("/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf", folder / "Emoji.ttf");
    std::filesystem::create_symlink(installed / "NotoSerifCJK-Bold.ttc", folder / "MakerSerif.ttc");
    std::filesystem::create_symlink(installed / "NotoSansCJK-Bold.ttc", folder / "MakerText.ttc");
    setenv("SORVANTA_FONT", folder.c_str(), 1);
    EXPECT_EQ(SystemFont::Advance(U'麼'), 1);
    EXPECT_LT(SystemFont::Advance('i'), 0.32f) << "this letter is wider in a font with serifs";
}
