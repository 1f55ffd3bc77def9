/*
 * Collects named pages in one sorted map and shows them in a window, as single pictures, or as a
 * sheet of twelve moments. Page objects at namespace scope put themselves into the map while
 * globals are initialised, before main picks a mode. Each mode turns a page into a scene through
 * MakeScene. The window mode then leaves control to Loop::Run and reacts to input. The two picture
 * modes start the loop headless and step it themselves, counting each step as a sixtieth of a
 * second, until a snapshot is due.
 */
#include <cstdio>
#include <filesystem>

#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "engine/pictures/Image.h"
#include "engine/system/Files.h"
#include "engine/tree/Layer.h"
#include "engine/tree/Scene.h"
#include "gallery/Page.h"
#include "gallery/SignIn.h"
#include "support/Sanitizers.h"

// gallery [PAGE]              a window; the arrow keys, or clicks at the left and right of its lower edge, change the page
// gallery --shots DIR [PAGE…] a picture of each page, without a display
// gallery --strip DIR PAGE SECONDS
//                             one picture that shows a page at twelve moments

namespace gallery {

namespace {

// The map is a static inside the function, so it exists as soon as the first Page constructor asks
// for it, whatever the order in which source files initialise their globals.
std::map<std::string, Page>& Pages() {
    static std::map<std::string, Page> pages;
    return pages;
}

}

// The members are set before the body runs, so the map gets a complete copy. If the name is
// already taken, emplace keeps the earlier page.
Page::Page(std::string n, Build b, float s) : name(std::move(n)), build(std::move(b)), seconds(s) { Pages().emplace(name, *this); }

namespace {

using namespace engine;

Scene* MakeScene(const Page& page) {
    auto* scene = Scene::Create();
    scene->AddChild(ColourLayer::Create({50, 56, 66}));
    auto* title = Label::Create(page.name, "", 20);
    title->SetAnchor(0, 1);
    title->SetPosition(12, Screen::DesignSize().height - 8);
    scene->AddChild(title, 1000);
    auto* content = Node::Create();
    content->SetContentSize(Screen::DesignSize());
    scene->AddChild(content);
    page.build(*content);
    return scene;
}

class Gallery : public Application {
public:
    // An unknown name falls back to the first page in the order of names. With no pages at all the
    // iterator stays at the end, and OnLaunch refuses to start.
    explicit Gallery(const std::string& first) : m_page(Pages().find(first)) {
        if (m_page == Pages().end()) m_page = Pages().begin();
    }

    bool OnLaunch() override {
        if (m_page == Pages().end()) return false;
        m_keys = KeyListener::Create();
        m_keys->pressed = [this](int key) {
            if (key == Key::Left) Turn(false);
            if (key == Key::Right) Turn(true);
            if (key == Key::Escape) Loop::End();
        };
        m_touches = TouchListener::Create();
        m_touches->began = [this](Touch& touch) {
            const float width = Screen::DesignSize().width;
            // Only the lowest 40 units count, and there only the outer quarters. At a width of
            // 1136, x below 284 turns back and x above 852 turns forward.
            if (touch.location.y < 40 && std::abs(touch.location.x - width / 2) > width / 4) Turn(touch.location.x > width / 2);
            return false;
        };
        Input::Add(m_touches, 1);
        Show();
        return true;
    }

private:
    // Both directions wrap around: going back from the first page steps from end() to the last
    // one.
    void Turn(bool forward) {
        if (forward)
            m_page = std::next(m_page) == Pages().end() ? Pages().begin() : std::next(m_page);
        else
            m_page = std::prev(m_page == Pages().begin() ? Pages().end() : m_page);
        Show();
    }

    // The scene is built anew on each call, so a page starts from its beginning. The key listener
    // is added again for each scene, whereas OnLaunch adds the touch listener once.
    void Show() {
        auto* scene = MakeScene(m_page->second);
        Input::Add(m_keys, scene);
        Loop::RunScene(scene);
    }

    std::map<std::string, Page>::iterator m_page;
    Strong<KeyListener> m_keys;
    Strong<TouchListener> m_touches;
};

/// Copies the picture, scaled down to a third, to its place in the sheet.
void AddToSheet(Image& sheet, const Image& shot, int column, int row) {
    // The division drops up to two columns and rows at the edge: a width of 1136 gives 378, which
    // uses 1134.
    const int width = shot.width / 3, height = shot.height / 3;
    // One index runs over all channel bytes. With a width of 378, i = 1517 is pixel 379, so x = 1,
    // y = 1 and channel 1.
    for (int i = 0; i < width * height * 4; ++i) {
        const int x = i / 4 % width, y = i / 4 / width, channel = i % 4;
        int sum = 0;
        // Averages a block of 3 x 3 pixels. The sum is at most 9 * 255, so the result fits in a
        // byte.
        for (int part = 0; part < 9; ++part) sum += shot.At(x * 3 + part % 3, y * 3 + part / 3)[channel];
        sheet.At(column * (width + 2) + x, row * (height + 2) + y)[channel] = static_cast<std::uint8_t>(sum / 9);
    }
}

int TakeStrip(const std::filesystem::path& folder, const std::string& name, float seconds) {
    constexpr int kColumns = 3, kRows = 4, kCount = kColumns * kRows;
    const auto page = Pages().find(name);
    if (page == Pages().end()) return std::fprintf(stderr, "No page %s\n", name.c_str()), 2;
    Loop::StartHeadless();
    std::filesystem::create_directories(folder);
    // Each single snapshot is written to this path and read back, and the finished sheet replaces
    // the last of them.
    const std::string path = std::filesystem::absolute(folder / (name + " strip.png")).string();
    {
        const FramePool pool;
        Loop::RunScene(MakeScene(page->second));
    }
    Image sheet;
    float passed = 0;
    for (int i = 0; i < kCount; ++i) {
        // The moments lie at i/11 of the time, so the last is at its end. The first gets one step,
        // because 0 <= 0 holds. For 3 seconds the second is due at 0.27, after 16 more steps.
        for (; passed <= seconds * static_cast<float>(i) / (kCount - 1); passed += 1.0f / 60) Loop::Step();
        const auto shot = Loop::Snapshot(path) ? Image::Load(path) : std::nullopt;
        if (!shot) return std::fprintf(stderr, "No picture of %s\n", name.c_str()), 1;
        // The size is known only from the first picture; the later ones must have the same size.
        // For 1136 x 640 the sheet is 1140 x 860, with gaps of two pixels that stay zero.
        if (sheet.pixels.empty()) {
            sheet.width = (shot->width / 3 + 2) * kColumns;
            sheet.height = (shot->height / 3 + 2) * kRows;
            sheet.pixels.resize(static_cast<std::size_t>(sheet.width) * sheet.height * 4);
        }
        AddToSheet(sheet, *shot, i % kColumns, i / kColumns);
    }
    Loop::ShutDown();
    return sheet.SavePng(path) ? 0 : 1;
}

// An empty list of names means every page. A failed snapshot doesn't stop the others, but makes
// the exit code 1.
int TakeShots(const std::filesystem::path& folder, const std::vector<std::string>& names) {
    Loop::StartHeadless();
    std::filesystem::create_directories(folder);
    int failed = 0;
    for (const auto& [name, page] : Pages()) {
        if (!names.empty() && std::find(names.begin(), names.end(), name) == names.end()) continue;
        {
            const FramePool pool;
            Loop::RunScene(MakeScene(page));
        }
        // Even a page with zero seconds gets this one step before its picture.
        Loop::Step();
        for (float time = 0; time < page.seconds; time += 1.0f / 60) Loop::Step();
        const std::string path = std::filesystem::absolute(folder / (name + ".png")).string();
        if (Loop::Snapshot(path)) continue;
        std::fprintf(stderr, "No picture of %s\n", name.c_str());
        ++failed;
    }
    Loop::ShutDown();
    return failed ? 1 : 0;
}

}

}

int main(int argc, char** argv) {
    // Declared first and therefore destroyed last: SignOut runs on each return from main, after
    // the Gallery object is gone.
    const struct AtEnd {
        ~AtEnd() { gallery::SignOut(); }
    } atEnd;
    std::vector<std::string> words(argv + 1, argv + argc);
    // Goes from the program's own path to the folder above its own, so /x/build/gallery/gallery
    // gives /x/build. The resources are thus found from any current folder.
    const std::filesystem::path build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    engine::Files::AddSearchPath((build / "resources").string());
    // By default, pages would write their files to the current folder.
    std::filesystem::create_directories(build / "gallery/writable");
    engine::Files::SetWritablePath((build / "gallery/writable").string());
    if (!words.empty() && words[0] == "--shots") {
        if (words.size() < 2) return std::fputs("gallery --shots DIR [PAGE…]\n", stderr), 2;
        return gallery::TakeShots(words[1], {words.begin() + 2, words.end()});
    }
    if (!words.empty() && words[0] == "--strip") {
        if (words.size() < 4) return std::fputs("gallery --strip DIR PAGE SECONDS\n", stderr), 2;
        // Text that is no number gives 0 seconds, and so twelve pictures of the same moment.
        return gallery::TakeStrip(words[1], words[2], std::strtof(words[3].c_str(), nullptr));
    }
    gallery::Gallery app(words.empty() ? "" : words[0]);
    return engine::Loop::Run(app, "Gallery") ? 0 : 1;
}
