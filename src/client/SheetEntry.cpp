// Entry points for `host/com/orvel/host/Sheet.java`. A phone can show pages and dialogs over the app. The desktop host can't, so the engine
// draws them.
#include <com_orvel_host_Sheet.h>

#include "engine/Loop.h"
#include "engine/system/JavaHost.h"
#include "engine/system/JavaText.h"
#include "engine/system/Sheet.h"

using engine::Loop;
using engine::Rect;
using engine::Screen;
using engine::Sheet;
using engine::TextFromJava;

namespace {

constexpr engine::HostMethod kChosen{"com/orvel/host/Sheet", "chosen", "(II)V"};

/// Converts a rectangle from device pixels, whose origin is the upper left corner, to the design area. If its width is
/// 0, returns the whole area.
Rect InDesign(const Rect& pixels) {
    const engine::Size design = Screen::DesignSize(), frame = Screen::FramePixels();
    if (pixels.size.width <= 0) return {{}, design};
    const float scale = Screen::ViewScaleX();
    const float left = (pixels.MinX() - frame.width / 2) / scale + design.width / 2;
    const float top = design.height / 2 - (pixels.MinY() - frame.height / 2) / scale;
    const float x = std::clamp(left, 0.0f, design.width), y = std::clamp(top - pixels.size.height / scale, 0.0f, design.height);
    return {x, y, std::min(left + pixels.size.width / scale, design.width) - x, std::min(top, design.height) - y};
}

}

JNIEXPORT void JNICALL Java_com_orvel_host_Sheet_draw(JNIEnv* java, jclass, jint number, jint x, jint y, jint width, jint height,
                                                      jstring title, jstring words, jobjectArray choices) {
    Sheet::Content content{.title = TextFromJava(java, title), .words = TextFromJava(java, words)};
    for (jsize i = 0; i < java->GetArrayLength(choices); ++i) {
        const auto choice = static_cast<jstring>(java->GetObjectArrayElement(choices, i));
        content.choices.push_back(TextFromJava(java, choice));
        java->DeleteLocalRef(choice);
    }
    const Rect pixels(static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height));
    Loop::Post([number, pixels, content = std::move(content)]() mutable {
        content.frame = InDesign(pixels);
        Sheet::Show(content, [number](int choice) { engine::JavaHost::Call(kChosen, {number, choice}, {}); });
    });
}

JNIEXPORT void JNICALL Java_com_orvel_host_Sheet_erase(JNIEnv*, jclass) { Loop::Post(&Sheet::Hide); }
