// Entry points through which the host reads this build's settings, on any thread.
#include <com_orvel_utility_DefaultConfig.h>
#include <com_orvel_utility_GameConfig.h>

#include "app/settings/AppConstants.h"
#include "engine/system/JavaText.h"

using namespace PvMobile;
using engine::TextToJava;

// The host gets the Chinese and the English identifiers through separate functions and has to
// choose between them itself, as no language is checked here. `ReadSettings` makes the same choice
// for the native side.
JNIEXPORT jstring JNICALL Java_com_orvel_utility_GameConfig_GetBannerAdNewsIdentifier(JNIEnv* java, jclass) {
    // Each call makes a new Java string. It is a local reference, which the JVM releases after the
    // host's call, so nothing has to be freed here.
    return TextToJava(java, BANNER_AD_NEWS_IDENTIFIER);
}
JNIEXPORT jstring JNICALL Java_com_orvel_utility_GameConfig_GetBannerAdNewsIdentifierEn(JNIEnv* java, jclass) {
    return TextToJava(java, BANNER_AD_NEWS_IDENTIFIER_EN);
}
JNIEXPORT jstring JNICALL Java_com_orvel_utility_GameConfig_GetBannerAdIdentifier(JNIEnv* java, jclass) {
    return TextToJava(java, BANNER_AD_IDENTIFIER);
}
JNIEXPORT jstring JNICALL Java_com_orvel_utility_GameConfig_GetBannerAdIdentifierEn(JNIEnv* java, jclass) {
    return TextToJava(java, BANNER_AD_IDENTIFIER_EN);
}
JNIEXPORT jstring JNICALL Java_com_orvel_utility_GameConfig_GetFacebookAppId(JNIEnv* java, jclass) {
    return TextToJava(java, ConfigCross::FACEBOOK_APP_ID);
}
JNIEXPORT jstring JNICALL Java_com_orvel_utility_GameConfig_GetBundleIdentifier(JNIEnv* java, jclass) {
    return TextToJava(java, ConfigCross::BUNDLE_IDENTIFIER);
}
// `GameAppBase::NetProcess` compares this same constant with the kind of a login code before it
// passes the code on, so a change affects both the host and the native side.
JNIEXPORT jint JNICALL Java_com_orvel_utility_GameConfig_GetGameKind(JNIEnv*, jclass) { return ConfigCross::GAME_KIND; }
JNIEXPORT jint JNICALL Java_com_orvel_utility_GameConfig_GetClientType(JNIEnv*, jclass) { return ConfigCross::GAME_CLIENT_TYPE; }

JNIEXPORT jint JNICALL Java_com_orvel_utility_DefaultConfig_GetSystemEnvironment(JNIEnv*, jclass) { return SYSTEM_ENVIRONMENT; }
JNIEXPORT jstring JNICALL Java_com_orvel_utility_DefaultConfig_GetFacebookLoginUrl(JNIEnv* java, jclass) {
    return TextToJava(java, PV_FB_AUTH_URL);
}
JNIEXPORT jstring JNICALL Java_com_orvel_utility_DefaultConfig_GetPvConfigUrl(JNIEnv* java, jclass) { return TextToJava(java, ""); }
// `GameAppBase::GetGameConfig` requests its configuration from this same address, so the host and
// the native code read one source.
JNIEXPORT jstring JNICALL Java_com_orvel_utility_DefaultConfig_GetGameConfigUrl(JNIEnv* java, jclass) {
    return TextToJava(java, CONFIG_URL);
}
JNIEXPORT jstring JNICALL Java_com_orvel_utility_DefaultConfig_GetCdnConfigDomain(JNIEnv* java, jclass) {
    return TextToJava(java, CONFIG_DOMAIN);
}
