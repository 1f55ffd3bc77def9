#pragma once
#include <jni.h>

#include <string>
#include <string_view>

namespace engine {

// These functions convert texts between UTF-8 and Java's strings. They use JNI's functions for UTF-16, because those for UTF-8 break
// emojis, for example in nicknames. Invalid characters are left out.
std::string TextFromJava(JNIEnv* java, jstring text);  // empty for null
jstring TextToJava(JNIEnv* java, std::string_view text);

}
