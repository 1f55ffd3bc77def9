// Entry points for `host/com/orvel/host/Check.java`, which checks that the host's classes and this library fit each other.
#include <com_orvel_host_Check.h>
#include <dlfcn.h>

#include "app/device/HostMethods.h"
#include "engine/system/JavaText.h"

using engine::TextFromJava;
using engine::TextToJava;

// A row with class `A`, name `b` and signature `()V` becomes `A.b()V`. Spare rows come last and
// begin with `?`, so that the caller can tell them apart.
JNIEXPORT jobjectArray JNICALL Java_com_orvel_host_Check_hostMethods(JNIEnv* java, jclass) {
    std::vector<std::string> names;
    const auto add = [&names](const PvMobile::HostMethodRow& row, const char* mark) {
        names.push_back(std::string(mark).append(row.className).append(".").append(row.name).append(row.signature));
    };
    for (const auto& row : PvMobile::HOST_METHODS) add(row, "");
    for (const auto& row : PvMobile::SPARE_HOST_METHODS) add(row, "?");

    const jobjectArray array = java->NewObjectArray(static_cast<jsize>(names.size()), java->FindClass("java/lang/String"), nullptr);
    for (std::size_t i = 0; array && i < names.size(); ++i) {
        const jstring text = TextToJava(java, names[i]);
        java->SetObjectArrayElement(array, static_cast<jsize>(i), text);
        // The array keeps the string alive. Without this, a long list could fill the table of
        // local references.
        java->DeleteLocalRef(text);
    }
    return array;
}

JNIEXPORT jboolean JNICALL Java_com_orvel_host_Check_exports(JNIEnv* java, jclass, jstring function) {
    Dl_info self{};
    dladdr(reinterpret_cast<void*>(&Java_com_orvel_host_Check_exports), &self);
    // The path is that of the library which contains this function. RTLD_NOLOAD only finds a
    // loaded library, but still counts the handle, hence the dlclose.
    void* library = dlopen(self.dli_fname, RTLD_NOW | RTLD_NOLOAD);
    const bool found = library && dlsym(library, TextFromJava(java, function).c_str());
    if (library) dlclose(library);
    return found;
}
