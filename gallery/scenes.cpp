/*
 * Shows stored scenes and animations at chosen sizes and frames. Most examples go through
 * ShowFile, which loads a scene, places it with a caption and can set it to the end of a clip. The
 * timeline page also works with Timeline and FlickAnimation directly, to put copies of one
 * animation side by side at different frames.
 */
#include "engine/scenes/FlickAnimation.h"
#include "engine/scenes/SceneFile.h"
#include "engine/scenes/Timeline.h"
#include "gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

/// Shows a scene file at this scale. If there is a `size`, the scene is laid out for it. If there is a `clip`, its last frame is shown.
void ShowFile(Node& page, const std::string& file, Size size, Vec2 at, float scale, const std::string& clip = {}) {
    Node* scene = SceneFile::Load(file);
    // A file that can't be loaded leaves its place empty, and the rest of the page is still built.
    if (!scene) return;
    if (size != Size{}) scene->SetContentSize(size);
    scene->SetAnchor(0.5f, 0.5f);
    scene->SetScale(scale);
    // The caption is the part after the last slash, such as "LoadingView.csb". Without a slash,
    // rfind gives npos, npos + 1 is 0, and the whole name is used.
    Show(page, scene, at, file.substr(file.rfind('/') + 1));
    if (clip.empty()) return;
    auto* timeline = Timeline::Create(file);
    scene->RunAction(timeline);
    // The clip must exist in the file, because the result of FindClip is dereferenced at once.
    timeline->ShowFrame(timeline->FindClip(clip)->last);
}

const char kUi[] = "CommonResource/CommonUI/";

const Page scenes("Scene files", [](Node& page) {
    ShowFile(page, "CommonResource/Loading/LoadingView.csb", {}, {200, 490}, 0.32f);
    ShowFile(page, "CommonResource/SelectGuest/SelectGuest.csb", {}, {580, 490}, 0.32f);
    // The only file here that is shown at the end of a clip.
    ShowFile(page, "CommonResource/VerifyBonus/VerifyBonusPanel.csb", {}, {950, 490}, 0.45f, "money_animation");
    ShowFile(page, std::string(kUi) + "System/Setting.csb", {}, {200, 200}, 0.32f);
    ShowFile(page, std::string(kUi) + "System/Setting_NoShock.csb", {}, {580, 200}, 0.32f);
    ShowFile(page, "Lua/LobbyMenuResource/TopBar/Csd/MoreMenuLayer.csb", {}, {950, 200}, 0.32f);
});

// Shows each of two scene files twice: laid out for a wide window, and for a narrow one.
const Page layOut("Lay-out", [](Node& page) {
    const char* files[] = {"Lua/LobbyMenuResource/TopBar/Csd/TopBarLayer.csb", "CommonResource/CommonUI/Lobby/CommonTopView.csb"};
    float y = 490;
    for (const char* file : files) {
        // Both copies have the same scale, so only the lay-out differs: they are 568 and 480 units
        // wide on the page.
        ShowFile(page, file, {1136, 300}, {310, y}, 0.5f);
        ShowFile(page, file, {960, 200}, {860, y}, 0.5f);
        y -= 290;
    }
});

const Page timelines("Timelines", [](Node& page) {
    // Six copies stand at frames 0, 6, 12 and so on up to 30. Each has a timeline of its own, so
    // that one doesn't move the others.
    for (int i = 0; i < 6; ++i) {
        Node* panel = SceneFile::Load("Gallery/Panel.csb");
        panel->SetAnchor(0.5f, 0.5f);
        panel->SetScale(0.42f);
        Show(page, panel, {110.0f + 183 * static_cast<float>(i), 500}, "frame " + std::to_string(i * 6));
        auto* timeline = Timeline::Create("Gallery/Panel.csb");
        panel->RunAction(timeline);
        timeline->ShowFrame(i * 6);
    }
    float x = 180;
    for (const char* clip : {"1", "2", "3"}) {
        ShowFile(page, "Gallery/Button.csb", {}, {x, 340}, 1, clip);
        x += 240;
    }
    for (int i = 0; i < 6; ++i) {
        auto* dancer = FlickAnimation::Create("Gallery/Dancer.flick");
        dancer->SetAnchor(0.5f, 0.5f);
        dancer->SetScale(0.55f);
        dancer->SetFrame(i * 5);
        // The caption reads the frame back from the animation, so it tells which frame was really
        // taken.
        Show(page, dancer, {110.0f + 183 * static_cast<float>(i), 190}, "frame " + std::to_string(dancer->Frame()));
    }
    auto* playing = FlickAnimation::Create("Gallery/Dancer");
    playing->SetAnchor(0.5f, 0.5f);
    playing->SetScale(0.4f);
    // Looping keeps this one moving for as long as the window shows the page.
    playing->SetLooped(true);
    playing->Start();
    Show(page, playing, {950, 350});
});

}

}
