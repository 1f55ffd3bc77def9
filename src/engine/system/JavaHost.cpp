/*
 * Calls static Java methods by class, name and signature, or registered C++ functions while no
 * Java machine is attached. `Attach` stores the machine and a class loader. A call copies them,
 * gets the thread's JNI environment, opens a frame for local references, looks the method up,
 * converts the arguments by the letters of the signature, and converts the result back. The lock
 * isn't held while Java or a registered function runs, so these may call back into this class.
 */
#include "engine/system/JavaHost.h"

#include <jni.h>

#include <algorithm>
#include <map>
#include <mutex>
#include <set>

#include "engine/Loop.h"
#include "engine/system/JavaText.h"

namespace engine {
namespace {

// Handed around as a copy, so that a `Detach` on another thread doesn't change it during a call.
// `loader` is a global reference and thus valid on all threads.
struct Machine {
    JavaVM* machine = nullptr;
    jobject loader = nullptr;  // class loader of the app; null to use the default one
    jmethodID loadClass = nullptr;
};

// `mutex` guards all the other members.
struct Host {
    std::mutex mutex;
    Machine machine;
    std::map<std::string, JavaHost::Answerer, std::less<>> answers;  // "class.method"
    std::set<std::string, std::less<>> missing;                      // methods that have been logged as missing
};
Host& TheHost() {
    static Host& host = *new Host;  // worker threads may still call while the process ends
    return host;
}

Machine TheMachine() {
    std::lock_guard lock(TheHost().mutex);
    return TheHost().machine;
}

// "a/B" and "run" give "a/B.run". The signature isn't part of it, so overloads share one answer.
std::string FullName(std::string_view className, std::string_view name) { return std::string(className).append(".").append(name); }

// Calls `attach`, a method of JavaVM. This is a template because the method's first parameter is a void** in the desktop's JNI header, and
// a JNIEnv** in the phone's.
template <class Java>
bool Join(JavaVM* machine, jint (JavaVM::*attach)(Java**, void*), void*& java) {
    return (machine->*attach)(reinterpret_cast<Java**>(&java), nullptr) == JNI_OK;
}

// Returns the JNI environment of the calling thread, or null if there is none. A native thread is attached to the Java machine at its first
// call, and detached when it ends.
JNIEnv* Environment(JavaVM* machine) {
    void* java = nullptr;
    // Succeeds on Java's own threads and on those attached before. They return here, so only a
    // thread that this function has attached gets a `Stay`.
    if (machine->GetEnv(&java, JNI_VERSION_1_6) == JNI_OK) return static_cast<JNIEnv*>(java);
    // Attached as a daemon, the thread doesn't keep the Java machine from ending.
    if (!Join(machine, &JavaVM::AttachCurrentThreadAsDaemon, java)) return nullptr;
    struct Stay {
        JavaVM* machine;
        ~Stay() { machine->DetachCurrentThread(); }
    };
    // Its destructor runs when the thread ends, not when this function returns.
    thread_local Stay stay{machine};
    return static_cast<JNIEnv*>(java);
}

// When it is destroyed, frees all local JNI references that were made since it was created.
class LocalFrame {
public:
    // 16 is the number of references that JNI guarantees room for, not a limit. On failure, an
    // OutOfMemoryError is pending.
    explicit LocalFrame(JNIEnv* java) : m_java(java), m_open(java->PushLocalFrame(16) == 0) {}
    ~LocalFrame() {
        // Null means that no reference is carried out of the frame, so results must be converted
        // to C++ values before it closes.
        if (m_open) m_java->PopLocalFrame(nullptr);
    }
    LocalFrame(const LocalFrame&) = delete;
    LocalFrame& operator=(const LocalFrame&) = delete;
    explicit operator bool() const { return m_open; }

private:
    JNIEnv* m_java;
    bool m_open;
};

// Returns true if there was a Java exception. It must be cleared, because the next JNI call could otherwise end the process.
bool ClearException(JNIEnv* java) {
    if (!java->ExceptionCheck()) return false;
    java->ExceptionClear();
    return true;
}

// `id` is null if the method wasn't found. `type` is a local reference, valid until the caller's
// LocalFrame closes.
struct Found {
    jclass type = nullptr;
    jmethodID id = nullptr;
};

// Uses the app's loader if there is one, because FindClass on a native thread doesn't see the
// app's classes. The loader wants "a.b.C", FindClass "a/b/C".
Found Find(JNIEnv* java, const Machine& machine, const HostMethod& method) {
    Found found;
    std::string className(method.className);
    if (machine.loader) {
        std::replace(className.begin(), className.end(), '/', '.');
        const jstring name = TextToJava(java, className);
        found.type = static_cast<jclass>(java->CallObjectMethod(machine.loader, machine.loadClass, name));
    } else {
        found.type = java->FindClass(className.c_str());
    }
    // An unknown class raises an exception, which must be cleared before the next lookup.
    if (ClearException(java) || !found.type) return {};
    // Copied into strings, because JNI needs a closing zero, which a string_view doesn't promise.
    found.id = java->GetStaticMethodID(found.type, std::string(method.name).c_str(), std::string(method.signature).c_str());
    if (ClearException(java)) return {};
    return found;
}

// Logs each name and signature once, until `Detach` clears the list.
void LogMissing(const HostMethod& method) {
    std::string name = FullName(method.className, method.name).append(method.signature);
    {
        std::lock_guard lock(TheHost().mutex);
        if (!TheHost().missing.insert(name).second) return;
    }
    Log("JavaHost: the host has no " + name);
}

// Returns false if the value doesn't have the type that the signature says.
bool Convert(JNIEnv* java, char kind, const HostValue& value, jvalue& out) {
    // `type` only passes the expected type; its value is unused. The match is exact: an int32 for
    // the letter 'J' is refused, not widened.
    const auto take = [&value](auto& member, auto type) {
        const auto* held = std::get_if<decltype(type)>(&value);
        if (held) member = static_cast<std::remove_reference_t<decltype(member)>>(*held);
        return held != nullptr;
    };
    switch (kind) {
        case 'Z':
            return take(out.z, bool());
        case 'I':
            return take(out.i, std::int32_t());
        case 'J':
            return take(out.j, std::int64_t());
        case 'F':
            return take(out.f, float());
        // Each class has this letter, but only a text is accepted, so the parameter must take a
        // String.
        case 'L':
            if (const auto* text = std::get_if<std::string>(&value)) return (out.l = TextToJava(java, *text)) != nullptr;
            return false;
        // Likewise for arrays: only bytes are accepted, so the signature must say "[B".
        case '[':
            if (const auto* bytes = std::get_if<std::vector<std::uint8_t>>(&value)) {
                const auto size = static_cast<jsize>(bytes->size());
                const jbyteArray array = java->NewByteArray(size);
                if (array) java->SetByteArrayRegion(array, 0, size, reinterpret_cast<const jbyte*>(bytes->data()));
                out.l = array;
                return array != nullptr;
            }
            return false;
        default:
            return false;
    }
}

// Returns one letter for each parameter of the signature: the first letter of its type.
std::string ParameterKinds(std::string_view signature) {
    std::string kinds;
    for (std::size_t i = 1; i < signature.size() && signature[i] != ')'; ++i) {
        kinds += signature[i];
        while (i < signature.size() && signature[i] == '[') ++i;
        if (i < signature.size() && signature[i] == 'L') i = signature.find(';', i);
    }
    return kinds;
}

// `result` is the first letter of the return type. The casts choose the alternative of HostValue
// that the caller will find.
HostValue CallFound(JNIEnv* java, const Found& found, char result, const jvalue* arguments) {
    switch (result) {
        case 'Z':
            return java->CallStaticBooleanMethodA(found.type, found.id, arguments) != JNI_FALSE;
        case 'I':
            return std::int32_t(java->CallStaticIntMethodA(found.type, found.id, arguments));
        case 'J':
            return std::int64_t(java->CallStaticLongMethodA(found.type, found.id, arguments));
        case 'F':
            return float(java->CallStaticFloatMethodA(found.type, found.id, arguments));
        case 'L': {
            const jobject text = java->CallStaticObjectMethodA(found.type, found.id, arguments);
            // Reading the text would call JNI with an exception pending. It is left for `Call` to
            // clear.
            if (java->ExceptionCheck()) return {};
            return TextFromJava(java, static_cast<jstring>(text));
        }
        default:
            // For 'V'; the result holds no value.
            java->CallStaticVoidMethodA(found.type, found.id, arguments);
            return {};
    }
}

}

// Fills a local Machine and publishes it at the end under the lock, so other threads never see
// half of it. If the thread can't join, the previous state stays.
void JavaHost::Attach(void* machine, void* anyClass) {
    Machine made{static_cast<JavaVM*>(machine)};
    JNIEnv* java = Environment(made.machine);
    if (!java) return Log("JavaHost: this thread can't join the Java machine");
    const LocalFrame frame(java);
    const jclass loaderType = java->FindClass("java/lang/ClassLoader");
    made.loadClass = java->GetMethodID(loaderType, "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;");
    const jmethodID getLoader = java->GetMethodID(java->FindClass("java/lang/Class"), "getClassLoader", "()Ljava/lang/ClassLoader;");
    const jobject loader = anyClass ? java->CallObjectMethod(static_cast<jclass>(anyClass), getLoader) : nullptr;
    // The local reference ends with the frame, so a global one is kept. Without a loader, `Find`
    // uses FindClass.
    if (!ClearException(java) && loader) made.loader = java->NewGlobalRef(loader);

    std::lock_guard lock(TheHost().mutex);
    TheHost().machine = made;
}

void JavaHost::Detach() {
    std::lock_guard lock(TheHost().mutex);
    TheHost().machine = {};  // doesn't free the global reference to the loader, which another thread may be using
    TheHost().missing.clear();
}

HostValue JavaHost::Call(const HostMethod& method, const std::vector<HostValue>& arguments, HostValue otherwise) {
    const Machine machine = TheMachine();
    if (!machine.machine) {
        Answerer answerer;
        {
            std::lock_guard lock(TheHost().mutex);
            const auto found = TheHost().answers.find(FullName(method.className, method.name));
            if (found == TheHost().answers.end()) return otherwise;
            // Copied, so that it runs without the lock and may itself use JavaHost.
            answerer = found->second;
        }
        return answerer(arguments);
    }

    JNIEnv* java = Environment(machine.machine);
    if (!java) return otherwise;
    const LocalFrame frame(java);
    if (!frame) {
        ClearException(java);
        return otherwise;
    }
    const Found found = Find(java, machine, method);
    if (!found.id) {
        LogMissing(method);
        return otherwise;
    }
    const std::string kinds = ParameterKinds(method.signature);
    std::vector<jvalue> values(arguments.size());
    // The counts are compared first, which keeps `kinds[i]` in range.
    bool fits = kinds.size() == arguments.size();
    for (std::size_t i = 0; fits && i < values.size(); ++i) fits = Convert(java, kinds[i], arguments[i], values[i]);
    if (!fits) {
        // A failed conversion may have left an OutOfMemoryError.
        ClearException(java);
        Log("JavaHost: arguments don't fit " + FullName(method.className, method.name).append(method.signature));
        return otherwise;
    }
    // In "(I)V", the ')' is at index 2, so the letter is 'V' at index 3.
    HostValue result = CallFound(java, found, method.signature[method.signature.find(')') + 1], values.data());
    // After an exception, the returned value means nothing, so it is dropped.
    if (ClearException(java)) {
        Log("JavaHost: exception in " + FullName(method.className, method.name));
        return otherwise;
    }
    return result;
}

// Makes the same lookup as `Call`, but logs nothing. Without a Java machine, the signature is
// ignored.
bool JavaHost::Has(const HostMethod& method) {
    const Machine machine = TheMachine();
    if (!machine.machine) {
        std::lock_guard lock(TheHost().mutex);
        return TheHost().answers.contains(FullName(method.className, method.name));
    }
    JNIEnv* java = Environment(machine.machine);
    if (!java) return false;
    const LocalFrame frame(java);
    return frame && Find(java, machine, method).id;
}

// Replaces an earlier answer for the same name. It has no effect on calls while a Java machine is
// attached.
void JavaHost::Answer(std::string_view className, std::string_view name, Answerer answerer) {
    std::lock_guard lock(TheHost().mutex);
    TheHost().answers[FullName(className, name)] = std::move(answerer);
}

void JavaHost::ForgetAnswers() {
    std::lock_guard lock(TheHost().mutex);
    TheHost().answers.clear();
}

}
