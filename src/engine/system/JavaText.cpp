/*
 * Copies Java strings out as UTF-16 and converts them to UTF-8, and the reverse, with one
 * converter per thread and direction.
 */
#include "engine/system/JavaText.h"

#include "core/text/Unicode.h"

namespace engine {

std::string TextFromJava(JNIEnv* java, jstring text) {
    if (!text) return {};
    const jsize units = java->GetStringLength(text);
    std::string utf16(static_cast<std::size_t>(units) * sizeof(jchar), '\0');
    java->GetStringRegion(text, 0, units, reinterpret_cast<jchar*>(utf16.data()));
    thread_local Velkor::TextConverter converter("utf-8//ignore", "utf-16le");
    return converter.Apply(utf16);
}

jstring TextToJava(JNIEnv* java, std::string_view text) {
    thread_local Velkor::TextConverter converter("utf-16le//ignore", "utf-8");
    const std::string utf16 = converter.Apply(text);
    // NewString counts UTF-16 units, not bytes: 6 bytes are 3 units.
    return java->NewString(reinterpret_cast<const jchar*>(utf16.data()), static_cast<jsize>(utf16.size() / sizeof(jchar)));
}

}
