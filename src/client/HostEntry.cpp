// Entry points through which the host informs the app, and asks it for texts. The host calls them on any thread, but what they do happens
// on the main thread.
#include <com_orvel_SocialCenter_Yahoo.h>
#include <com_orvel_utility_BillingManager.h>
#include <com_orvel_utility_CPlusConnect.h>
#include <com_orvel_utility_CacheFile.h>
#include <com_orvel_utility_FacebookAdapter.h>
#include <com_orvel_utility_MultiLanguage.h>
#include <com_orvel_utility_UrlConnect.h>
#include <com_orvel_utility_UserPictureChanger.h>
#include <com_orvel_utility_UserPictureChangerAvatar.h>

#include "app/AppHooks.h"
#include "app/device/AppCross.h"
#include "app/device/HostFunctions.h"
#include "app/device/WebCorss.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "app/social/FacebookCross.h"
#include "app/social/Yahoo.h"
#include "app/text/MultiLanguage.h"
#include "app/web/RegisterWeb.h"
#include "client/MainThread.h"
#include "engine/Loop.h"
#include "engine/system/JavaText.h"
#include "lobby/avatar/PictureCross.h"

using namespace PvMobile;
using engine::Loop;
using engine::Screen;
using engine::TextFromJava;
using engine::TextToJava;

// The app as a whole

JNIEXPORT jstring JNICALL Java_com_orvel_utility_UrlConnect_GetEnvironmentStr(JNIEnv* java, jclass) {
    // Answers directly on the calling thread, because a constant needs no state of the main
    // thread.
    return TextToJava(java, CONFIG_DOMAIN);
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UrlConnect_ForceLogout(JNIEnv*, jclass) {
    Loop::Post([] { AppCross::Instance()->ForceLogout(); });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UrlConnect_SetIsAutoLoginFromLobby(JNIEnv* java, jclass, jstring account, jstring checkKey) {
    // The Java strings are local references, valid only during this call and on this thread, so
    // they are converted before the post. `hasAccount` must be taken here too: a std::string can't
    // hold the difference between null and an empty text.
    Loop::Post([hasAccount = account != nullptr, account = TextFromJava(java, account), checkKey = TextFromJava(java, checkKey)] {
        // A missing account is passed on as null, not as "". Both pointers are valid only while
        // this function runs, since the strings belong to it.
        UserPreferences::Instance()->SetTransState(hasAccount ? account.c_str() : nullptr, checkKey.c_str());
    });
}

// The account is ignored. The function must still exist, because Java throws UnsatisfiedLinkError
// when it calls a native method that has none.
JNIEXPORT void JNICALL Java_com_orvel_utility_UrlConnect_SetLoginAccount(JNIEnv*, jclass, jstring) {}

JNIEXPORT void JNICALL Java_com_orvel_utility_UrlConnect_ShowAlert(JNIEnv* java, jclass, jstring message, jstring title) {
    Loop::Post([message = TextFromJava(java, message), title = TextFromJava(java, title)] { Screen::MessageBox(message, title); });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UrlConnect_ShowMessage(JNIEnv* java, jclass, jstring text) {
    Loop::Post([text = TextFromJava(java, text)] {
        constexpr int kOneButton = 1;
        // The hook is looked up when the posted function runs, not when the host calls. If it is
        // empty, the message is dropped.
        if (const auto& request = GetAppHooks().requestMsgBox) request(kOneButton, text, {});
    });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UrlConnect_CallExitGame(JNIEnv*, jclass) { Loop::Post(&Loop::End); }

JNIEXPORT void JNICALL Java_com_orvel_utility_CPlusConnect_ClickBackBtn(JNIEnv*, jclass) { AppCross::Instance()->ClickBackBtn(); }

JNIEXPORT void JNICALL Java_com_orvel_utility_CPlusConnect_SetNetWorkState(JNIEnv*, jclass, jboolean online) {
    // The order matters: the new network state is stored first, so that the check of the waiting
    // configuration already runs with it.
    Loop::Post([online] {
        AppCross::Instance()->SetIsHaveNetwork(online);
        ConfigReader::Instance()->CheckWaitConfig();
    });
}

// Texts that the host shows or needs

JNIEXPORT jstring JNICALL Java_com_orvel_utility_CPlusConnect_GetConfigValue(JNIEnv* java, jclass, jstring key) {
    // Blocks the host's thread until the main thread has answered, or for two seconds at most by
    // default. After a timeout the host gets an empty text, which it can't tell from an empty
    // value. Both conversions stay on the calling thread, because a JNIEnv belongs to one thread.
    return TextToJava(java, AskMainThread([key = TextFromJava(java, key)] { return ConfigReader::Instance()->GetConfigData(key); }));
}

JNIEXPORT jstring JNICALL Java_com_orvel_utility_MultiLanguage_GetLocalizedStringWithCPlus(JNIEnv* java, jclass, jstring key,
                                                                                           jstring table) {
    // The question owns copies of both texts, because it may still run after the wait has timed
    // out and this function has returned. Such a late answer is discarded.
    return TextToJava(java, AskMainThread([key = TextFromJava(java, key), table = TextFromJava(java, table)] {
                          return MultiLanguage::LocalizedStringFromTable(key, table);
                      }));
}

// Web pages

JNIEXPORT void JNICALL Java_com_orvel_utility_CPlusConnect_PostPayWebData(JNIEnv* java, jclass, jstring url, jstring body) {
    Loop::Post([url = TextFromJava(java, url), body = TextFromJava(java, body)] { WebCorss::Instance()->LoadUrlAndPostData(url, body); });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_CPlusConnect_LoadPayWebWithUrl(JNIEnv* java, jclass, jstring url) {
    Loop::Post([url = TextFromJava(java, url)] { WebCorss::Instance()->LoadWeb(url, true); });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_CPlusConnect_RegisterSuccess(JNIEnv*, jclass, jstring) {
    // The host's text isn't used. Success shows a message before the page is removed, whereas a
    // cancelled registration is removed without one.
    Loop::Post([] {
        Screen::MessageBox(MultiLanguage::SystemInfoString("STRING_REGISTER_SUCCESS"),
                           MultiLanguage::SystemInfoString("STRING_SYSTEM_INFO"));
        RegisterWeb::RemoveRegisterWeb();
    });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_CPlusConnect_RegisterCancel(JNIEnv*, jclass) {
    Loop::Post([] {
        closeJavaKeyboard();
        RegisterWeb::RemoveRegisterWeb();
    });
}

// Friends, pictures, purchases, and logins with other accounts

JNIEXPORT void JNICALL Java_com_orvel_utility_FacebookAdapter_AddFbFriend(JNIEnv* java, jclass, jstring id, jint first, jint second,
                                                                          jstring name, jint third) {
    // The captures `id` and `name` hide the Java parameters of the same names, and `=` copies just
    // the three numbers. Don't use `java` in the body: `=` would silently copy that pointer too,
    // and it is valid only on the host's thread.
    Loop::Post([=, id = TextFromJava(java, id), name = TextFromJava(java, name)] {
        FacebookCross::Instance()->AddFacebookFriend(id, first, second, name, "", third);
    });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UserPictureChanger_PictoTexture(JNIEnv* java, jclass, jbyteArray picture, jint size) {
    // A null array counts as an empty picture, because GetArrayLength must not be called on null.
    const jsize length = picture ? java->GetArrayLength(picture) : 0;
    // `size` is the number of bytes in use, which may differ from the length of the array. With
    // 300 bytes in the array, a size of 500 gives 300, a size of 120 gives 120, and -1 gives 0.
    // Without the upper limit, GetByteArrayRegion would throw a Java exception.
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(std::clamp(size, 0, length)));
    if (!bytes.empty()) java->GetByteArrayRegion(picture, 0, static_cast<jsize>(bytes.size()), reinterpret_cast<jbyte*>(bytes.data()));
    // An empty picture is posted as well, so the hook must cope with a vector of no bytes.
    Loop::Post([bytes = std::move(bytes)] {
        if (const auto& chosen = GetAppHooks().pictureChosen) chosen(bytes);
    });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UserPictureChangerAvatar_picSavedCallBack(JNIEnv* java, jclass, jstring file) {
    Loop::Post([file = TextFromJava(java, file)] { PictureCross::OnClipped(true, file); });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UserPictureChangerAvatar_cancelCapturePic(JNIEnv*, jclass) {
    // Cancelling ends in the same function as a saved picture, with false and no file name, so
    // `PictureCross` hears of both outcomes in one place.
    Loop::Post([] { PictureCross::OnClipped(false, ""); });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UserPictureChangerAvatar_onImagePick(JNIEnv* java, jclass, jstring file, jint width,
                                                                                   jint height) {
    Loop::Post([=, file = TextFromJava(java, file)] { PictureCross::OnPicked(true, file, width, height); });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_UserPictureChangerAvatar_onCancelPickImage(JNIEnv*, jclass) {
    // The counterpart of `onImagePick`: false marks the cancelled choice, and the empty name and
    // the zero sizes are mere placeholders.
    Loop::Post([] { PictureCross::OnPicked(false, "", 0, 0); });
}

JNIEXPORT void JNICALL Java_com_orvel_utility_CacheFile_nativeCallGetImageLocation(JNIEnv*, jclass, jstring, jstring) {}

JNIEXPORT void JNICALL Java_com_orvel_utility_BillingManager_CallPurchaseResponse(JNIEnv* java, jclass, jint code, jstring text,
                                                                                  jstring product, jstring second, jstring third) {
    // The texts fill the fields by position, so their order must match the declaration of
    // `GoogleRequestPurchase`. The struct is completed here, while the Java references are valid,
    // and the posted function takes a copy.
    const Pv2::GoogleRequestPurchase purchase{TextFromJava(java, product), TextFromJava(java, second), TextFromJava(java, third)};
    Loop::Post([code, text = TextFromJava(java, text), purchase] {
        // `FillHooks` connects this hook with `DepositFavorModel`. With an empty hook, the store's
        // answer would go nowhere.
        if (const auto& answered = GetAppHooks().storeAnswered) answered(code, text, purchase);
    });
}

JNIEXPORT void JNICALL Java_com_orvel_SocialCenter_Yahoo_LoginFinish(JNIEnv* java, jclass, jstring token) {
    Loop::Post([token = TextFromJava(java, token)] { Yahoo::Instance()->LoginFinish(token); });
}

JNIEXPORT void JNICALL Java_com_orvel_SocialCenter_Yahoo_SetConnectionState(JNIEnv*, jclass, jint state) {
    // The state is a plain number, so it can be captured as it is, and it reaches `Yahoo`
    // unchanged.
    Loop::Post([state] { Yahoo::Instance()->SetConnectionState(state); });
}
