// Entry points of the class `Engine`, through which the host runs the app and roads control it.
#include <com_orvel_engine_Engine.h>
#include <clocale>
#include <cmath>

#include "app/settings/AppConstants.h"
#include "client/Application.h"
#include "client/MainThread.h"
#include "client/OnScreen.h"
#include "client/WarmUp.h"
#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/system/Files.h"
#include "engine/system/FrameMeter.h"
#include "engine/system/JavaHost.h"
#include "engine/system/JavaText.h"

using engine::FrameMeter;
using engine::Loop;
using engine::TextFromJava;

namespace {

/// Waits up to a minute, in case a frame is slow. After a timeout, the caller would assume that nothing was tapped, though the tap is still
/// to come.
std::string AskScreen(std::function<std::string()> question) { return AskMainThread(std::move(question), std::chrono::minutes(1)); }

}

// The JVM calls this while it loads the library, before the host can use the other entry points.
// Returning JNI_ERR makes the load fail in Java.
JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
    void* java = nullptr;
    if (machine->GetEnv(&java, JNI_VERSION_1_6) != JNI_OK) return JNI_ERR;
    // Look the class up here: during JNI_OnLoad, FindClass uses the class loader that loads this
    // library. On a thread attached by native code it would find system classes only.
    const jclass type = static_cast<JNIEnv*>(java)->FindClass("com/orvel/engine/Engine");
    if (!type) return JNI_ERR;  // FindClass has thrown a Java exception
    engine::JavaHost::Attach(machine, type);
    // Java may have set the system's locale. If that has a decimal comma, "0.5" would be read as 0.
    std::setlocale(LC_NUMERIC, "C");
    return JNI_VERSION_1_6;
}

// Runs the app on the calling thread and returns what `Loop::Run` reports. A further call returns
// false at once.
JNIEXPORT jboolean JNICALL Java_com_orvel_engine_Engine_run(JNIEnv* java, jclass, jstring folder, jstring resources, jboolean window) {
    static std::atomic_flag hasRun;
    // The test is atomic, so if two threads call at the same moment, just one goes on. The flag
    // stays set after the app has ended.
    if (hasRun.test_and_set()) {
        engine::Log("Engine.run: the app runs once in a process, and has begun to. End the process to start it anew.", /*isError*/ true);
        return false;
    }
    // Set both folders before the warm-up and the application begin, so that they can already find
    // their files.
    engine::Files::SetWritablePath(TextFromJava(java, folder));
    engine::Files::AddSearchPath(TextFromJava(java, resources));
    PvMobile::WarmUp(TextFromJava(java, resources));
    if (!window) Loop::StartHeadless({1136, 640}, false);
    // The application is a temporary that lives until the end of this statement. So its destructor
    // has disconnected the player and saved the settings before Java is detached below.
    const bool ran = Loop::Run(*MakeApplication(), kAppTitle);
    engine::JavaHost::Detach();  // so that objects which are destroyed at exit don't call Java any more
    return ran;
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_logTo(JNIEnv* java, jclass, jstring path) {
    engine::LogToFile(TextFromJava(java, path));
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_useDownloads(JNIEnv*, jclass, jboolean on) {
    PvMobile::LUA_DYNAMIC_LOADING = on ? 1 : 0;
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_runFaster(JNIEnv*, jclass, jint times) {
    // The limit is applied before the cast: 0 and -3 both become 1, whereas a cast alone would
    // turn -3 into 4294967293.
    Velkor::TickClock::RunFaster(static_cast<std::uint32_t>(std::max(times, 1)));
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_measure(JNIEnv*, jclass) {
    FrameMeter::TurnOn();
    FrameMeter::Mark("loaded");
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_mark(JNIEnv* java, jclass, jstring act) {
    // Copy the text now, because the Java string is valid only during this call and the posted
    // function runs later.
    Loop::Post([act = TextFromJava(java, act)] { FrameMeter::Mark("act " + act); });
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_markMemory(JNIEnv* java, jclass, jstring when) {
    // Unlike `mark`, this waits for the main thread, so that the memory is normally measured
    // before the caller goes on. The empty answer has no meaning.
    AskScreen([when = TextFromJava(java, when)] {
        const FrameMeter::Aside road;
        FrameMeter::MarkMemory(when);
        return std::string();
    });
}

// These three only queue the change and return, so the app may not have reached the new state when
// the host goes on.
JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_enterBackground(JNIEnv*, jclass) { Loop::Post(&Loop::EnterBackground); }
JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_enterForeground(JNIEnv*, jclass) { Loop::Post(&Loop::EnterForeground); }
JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_end(JNIEnv*, jclass) { Loop::Post(&Loop::End); }

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_savePicture(JNIEnv* java, jclass, jstring path) {
    // Wait one more frame, so that the picture shows the result of the last tap or key.
    Loop::Post([path = TextFromJava(java, path)] { Loop::Post([path] { Loop::Snapshot(path); }); });
}

JNIEXPORT jboolean JNICALL Java_com_orvel_engine_Engine_shows(JNIEnv* java, jclass, jstring words) {
    // The question has to answer with text, so an empty one stands for no and "yes" for found.
    return !AskScreen([words = TextFromJava(java, words)] {
                if (!FindOnScreen(words)) return "";
                FrameMeter::MarkWhenShown("seen " + words);
                return "yes";
            }).empty();
}

JNIEXPORT jboolean JNICALL Java_com_orvel_engine_Engine_tap(JNIEnv* java, jclass, jstring words) {
    return !AskScreen([words = TextFromJava(java, words)] {
                if (!TapOnScreen(words)) return "";
                FrameMeter::Mark("tapped");
                return "yes";
            }).empty();
}

JNIEXPORT jstring JNICALL Java_com_orvel_engine_Engine_place(JNIEnv* java, jclass, jstring words) {
    return engine::TextToJava(java, AskScreen([words = TextFromJava(java, words)] {
                                  const std::optional<engine::Vec2> at = PlaceOnScreen(words);
                                  return at ? std::to_string(std::lround(at->x)) + "," + std::to_string(std::lround(at->y)) : "";
                              }));
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_touch(JNIEnv*, jclass, jint phase, jfloat x, jfloat y) {
    using Phase = engine::Input::Phase;
    // Phase 0 begins a touch and 1 moves it. Any other number ends it, be it 2 or 7.
    Loop::Post([=] { engine::Input::InjectTouch(phase == 0 ? Phase::Began : phase == 1 ? Phase::Moved : Phase::Ended, {x, y}); });
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_type(JNIEnv* java, jclass, jstring text) {
    Loop::Post([text = TextFromJava(java, text)] { engine::Input::InjectText(text); });
}

JNIEXPORT void JNICALL Java_com_orvel_engine_Engine_press(JNIEnv*, jclass, jint key) {
    // Both halves are in one posted function, so no other posted function can come between them.
    // The release is needed: the back key in `GameAppBase` acts on that, not on the press.
    Loop::Post([key] {
        engine::Input::InjectKey(key, true);
        engine::Input::InjectKey(key, false);
    });
}
