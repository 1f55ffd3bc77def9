#pragma once
#include <jni.h>

#include <string>
#include <string_view>

namespace engine {

// The Java machine's own UTF-8 breaks whatever lies beyond the basic plane, an emoji in a name, so texts cross as UTF-16.
// What is no character in either form is left out.
std::string TextFromJava(JNIEnv* java, jstring text);  // null: empty
jstring TextToJava(JNIEnv* java, std::string_view text);

}
