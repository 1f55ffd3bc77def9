#pragma once
#include <iterator>
#include <type_traits>

#include "engine/system/JavaHost.h"

namespace PvMobile {

/// A method of the Java host, and the number that a call returns if the host lacks the method. If the method returns a text, such
/// a call returns an empty one.
struct HostMethodRow : engine::HostMethod {
    std::int32_t otherwise = 0;
};

namespace HostClass {
inline constexpr std::string_view kUrl = "com/orvel/utility/UrlConnect";
inline constexpr std::string_view kWeb = "com/orvel/utility/WebviewMgr";
inline constexpr std::string_view kFacebook = "com/orvel/utility/FacebookAdapter";
inline constexpr std::string_view kAnalytics = "com/orvel/utility/GaManager";
inline constexpr std::string_view kTracking = "com/orvel/utility/AppsFlyerManager";
inline constexpr std::string_view kYahoo = "com/orvel/SocialCenter/Yahoo";
inline constexpr std::string_view kIds = "com/orvel/utility/UniqueIdManager";
inline constexpr std::string_view kCache = "com/orvel/utility/CacheFile";
inline constexpr std::string_view kPush = "com/orvel/utility/PushNotifications";
inline constexpr std::string_view kPicture = "com/orvel/utility/UserPictureChanger";
inline constexpr std::string_view kPicker = "com/orvel/utility/GameAppBase";
inline constexpr std::string_view kLanguage = "com/orvel/utility/MultiLanguage";
inline constexpr std::string_view kLayout = "com/orvel/utility/LayoutMgr";
inline constexpr std::string_view kSecrets = "com/orvel/utility/SecretStore";
inline constexpr std::string_view kEngine = "com/orvel/engine/Engine";
inline constexpr std::string_view kConfig = "com/orvel/utility/GameConfig";
inline constexpr std::string_view kNickname = "com/orvel/utility/NicknameRegister";
inline constexpr std::string_view kKeyboard = "com/orvel/utility/KeyboardMgr";
inline constexpr std::string_view kLoading = "com/orvel/utility/LoadingView";
}

/// The methods that every host must have.
inline constexpr HostMethodRow HOST_METHODS[] = {
    {HostClass::kUrl, "connectUrl", "(Ljava/lang/String;)V"},
    {HostClass::kUrl, "isNetworkConnected", "()Z"},
    {HostClass::kUrl, "setUserLC", "(Ljava/lang/String;)V"},
    {HostClass::kUrl, "getVersion", "()Ljava/lang/String;"},
    {HostClass::kUrl, "getPackageName", "()Ljava/lang/String;"},
    {HostClass::kUrl, "GetModel", "()Ljava/lang/String;"},
    {HostClass::kUrl, "GetSystemVersion", "()Ljava/lang/String;"},
    {HostClass::kUrl, "GetAndroidSDKVersionWithJava", "()I"},
    {HostClass::kUrl, "VibrateMobile", "()V"},
    {HostClass::kUrl, "HasVibrate", "()Z"},
    {HostClass::kUrl, "getDeviceID", "()J"},
    {HostClass::kUrl, "getAndOpenMacAddress", "()Ljava/lang/String;"},
    {HostClass::kUrl, "getADID", "()Ljava/lang/String;"},
    {HostClass::kUrl, "openGooglePlay", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"},
    {HostClass::kUrl, "openStore", "(Ljava/lang/String;)V"},
    {HostClass::kUrl, "sendRequestPurchase", "(Ljava/lang/String;)Z"},

    // Only this library shows and hides the web view, and it never asks whether the view is visible. So the host must not hide the view by
    // itself. While the view is visible, the host reports the back key through `CPlusConnect.ClickBackBtn`.
    // `LoadWebWithJavaFullScreen` opens a second view, which only the player closes.
    {HostClass::kWeb, "LoadWebWithJava", "(Ljava/lang/String;Z)V"},
    {HostClass::kWeb, "LoadWebWithJavaFullScreen", "(Ljava/lang/String;)V"},
    {HostClass::kWeb, "ShowWebViewWithJava", "(IIII)V"},
    {HostClass::kWeb, "HideWebViewWithJava", "()V"},
    {HostClass::kWeb, "LoadUrlAndPostDataWithJava", "(Ljava/lang/String;Ljava/lang/String;)V"},

    {HostClass::kFacebook, "LoginToFB", "()V"},
    {HostClass::kFacebook, "LogoutFromFB", "()V"},
    {HostClass::kFacebook, "GetFBConnectState", "()I"},
    {HostClass::kFacebook, "GetFacebookLc", "()Ljava/lang/String;"},
    {HostClass::kFacebook, "SendFBPurchaseEvent", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;F)V"},

    {HostClass::kAnalytics, "SetScreenName", "(Ljava/lang/String;)V"},
    {HostClass::kAnalytics, "SetProperty", "(Ljava/lang/String;Ljava/lang/String;)V"},
    {HostClass::kAnalytics, "SetUserId", "(Ljava/lang/String;)V"},
    {HostClass::kAnalytics, "SetDimension", "(Ljava/lang/String;)V"},
    {HostClass::kAnalytics, "SendSession", "(Ljava/lang/String;)V"},
    {HostClass::kAnalytics, "SendEvent", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V"},
    {HostClass::kTracking, "SetCurrencyCode", "(Ljava/lang/String;)V"},
    {HostClass::kTracking, "SendEvent", "(Ljava/lang/String;Ljava/lang/String;)V"},
    {HostClass::kTracking, "SendUserId", "(Ljava/lang/String;)V"},

    {HostClass::kYahoo, "OpenWeb", "()V"},
    {HostClass::kYahoo, "Logout", "()V"},
    {HostClass::kIds, "GetDevicePath", "()Ljava/lang/String;"},
    {HostClass::kIds, "GetAppPath", "()Ljava/lang/String;"},
    {HostClass::kCache, "getImagePath", "(Ljava/lang/String;)Ljava/lang/String;"},
    {HostClass::kPush, "Register", "(ILjava/lang/String;J)V"},
    {HostClass::kPicture, "CreateContextMenu", "()V"},
    {HostClass::kPicker, "PickImageFromGallery", "()V"},
    {HostClass::kPicker, "PickAndClipImage", "(II)V"},
    {HostClass::kLanguage, "GetLanguageWithJava", "()I", -1},
    {HostClass::kLayout, "closeKeyBoard", "()V"},

    {HostClass::kSecrets, "save", "(Ljava/lang/String;Ljava/lang/String;)V"},
    {HostClass::kSecrets, "load", "(Ljava/lang/String;)Ljava/lang/String;"},
    {HostClass::kSecrets, "remove", "(Ljava/lang/String;)V"},
    {HostClass::kEngine, "getDeviceModel", "()Ljava/lang/String;"},
    {HostClass::kEngine, "getIMEI", "()Ljava/lang/String;"},
};

/// Methods that a host may lack, because no screen of this product calls them.
inline constexpr HostMethodRow SPARE_HOST_METHODS[] = {
    {HostClass::kUrl, "setToast", "(Ljava/lang/String;)V"},
    {HostClass::kUrl, "getMacAddr", "()Ljava/lang/String;"},
    {HostClass::kUrl, "getMacAddress", "()Ljava/lang/String;"},
    {HostClass::kUrl, "getLoginAddress", "()Ljava/lang/String;"},
    {HostClass::kUrl, "getUTF8FromBig5", "([B)Ljava/lang/String;"},
    {HostClass::kUrl, "getByteLength", "(Ljava/lang/String;Ljava/lang/String;)I", -1},
    {HostClass::kUrl, "SetGameStage", "(I)V"},
    {HostClass::kUrl, "CheckAppIsInstalled", "(Ljava/lang/String;)Z"},
    {HostClass::kUrl, "requestDeviceID", "(Ljava/lang/String;)V"},
    {HostClass::kUrl, "orvelCallBackPurchaseStateChanged", "(ILjava/lang/String;)Z"},

    {HostClass::kLayout, "CallRegister", "()V"},
    {HostClass::kLayout, "ShowNeedItem", "()V"},
    {HostClass::kLayout, "getAccount", "()Ljava/lang/String;"},
    {HostClass::kLayout, "getPassword", "()Ljava/lang/String;"},
    {HostClass::kLayout, "getNickname", "()Ljava/lang/String;"},
    {HostClass::kLayout, "getVerifycode", "()Ljava/lang/String;"},
    {HostClass::kLayout, "setAccount", "(Ljava/lang/String;)V"},
    {HostClass::kLayout, "setPassword", "(Ljava/lang/String;)V"},
    {HostClass::kLayout, "setAcPwVisible", "(I)V"},
    {HostClass::kLayout, "setVfVisible", "(I)V"},
    {HostClass::kLayout, "setNickVisible", "(I)V"},
    {HostClass::kLayout, "setWebViewVisible", "(I)V"},
    {HostClass::kLayout, "setPayWebViewVisible", "(I)V"},
    {HostClass::kLayout, "setPvBoardWebViewVisible", "(I)V"},
    {HostClass::kLayout, "setJavaUnitViewBeVisible", "()V"},
    {HostClass::kLayout, "setBankruptcy", "()V"},
    {HostClass::kLayout, "loadPayWebView", "()V"},
    {HostClass::kLayout, "stopLoadPayWebView", "()V"},
    {HostClass::kLayout, "LoadNewsWebView", "()V"},
    {HostClass::kLayout, "clearupInput", "()V"},
    {HostClass::kLayout, "clearupNickname", "()V"},

    {HostClass::kFacebook, "isLoginFB", "()I"},
    {HostClass::kFacebook, "GetSelfFacebookID", "()Ljava/lang/String;"},
    {HostClass::kFacebook, "LoadNextFBData", "()V"},
    {HostClass::kFacebook, "PublishToFacebook", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"},
    {HostClass::kConfig, "GetBundleIdentifierWithJava", "()Ljava/lang/String;"},
    {HostClass::kConfig, "GetGameKindWithJava", "()I"},
    {HostClass::kConfig, "GetClientTypeWithJava", "()I"},
    {HostClass::kNickname, "InitNicknameRegister", "()V"},
    {HostClass::kNickname, "SendNicknameForRegisterByJava", "(Ljava/lang/String;Ljava/lang/String;I)V"},
    {HostClass::kNickname, "GetIsRegisterSuccess", "()Z"},
    {HostClass::kNickname, "GetSuggestNickNameByJava", "()Ljava/lang/String;"},

    {HostClass::kKeyboard, "CreateJavaKeyboard", "(IIIIII)V"},
    {HostClass::kKeyboard, "RemoveJavaKeyboard", "(I)V"},
    {HostClass::kKeyboard, "SetStringWithJavaKeyboard", "(ILjava/lang/String;)V"},
    {HostClass::kKeyboard, "GetTextWithJavaKeyboard", "(I)Ljava/lang/String;"},
    {HostClass::kKeyboard, "SetTextColorWithJavaKeyboard", "(IIII)V"},
    {HostClass::kKeyboard, "SetTextStyleWithJavaKeyboard", "(ILjava/lang/String;FI)V"},
    {HostClass::kKeyboard, "SetTextIsSecureWithJavaKeyboard", "(I)V"},
    {HostClass::kKeyboard, "ChangeTextAreaWithJavaKeyboard", "(IIIII)V"},
    {HostClass::kKeyboard, "CloseKeyboardWithJavaKeyboard", "(I)V"},
    {HostClass::kKeyboard, "SetFocusWithJavaKeyboard", "(I)V"},
    {HostClass::kKeyboard, "SetIsVisibleWithJavaKeyboard", "(IZ)V"},
    {HostClass::kKeyboard, "UseNumberTypeWithJavaKeyboard", "(I)V"},
    {HostClass::kKeyboard, "SetPlaceHolderWithJavaKeyboard", "(ILjava/lang/String;III)V"},

    {HostClass::kLoading, "Loading", "()V"},
    {HostClass::kLoading, "Unloading", "()V"},
    {HostClass::kWeb, "IsShowWebWithJava", "()Z"},
    {HostClass::kWeb, "LoadUrlWithJava", "(ILjava/lang/String;)V"},
    {HostClass::kWeb, "OpenSclaeFitWithJava", "(I)V"},
    {HostClass::kWeb, "SetJavaScript", "(Ljava/lang/String;)V"},
    {HostClass::kWeb, "clearCookieWithJava", "()V"},
};

/// Finds the row of a method by a name such as "UrlConnect.getVersion". The call doesn't compile if the tables lack the name, or if its
/// types differ from the row's signature.
template <class R, class... Args>
class HostMethodName {
public:
    consteval HostMethodName(const char* name) : m_row(Find(name)) {}
    const HostMethodRow& Row() const { return *m_row; }

private:
    template <class T>
    static consteval std::string_view JavaType() {
        if constexpr (std::is_void_v<T>) return "V";
        if constexpr (std::is_same_v<T, bool>) return "Z";
        if constexpr (std::is_same_v<T, std::int32_t>) return "I";
        if constexpr (std::is_same_v<T, std::int64_t>) return "J";
        if constexpr (std::is_same_v<T, float>) return "F";
        if constexpr (std::is_same_v<T, std::string>) return "Ljava/lang/String;";
        if constexpr (std::is_same_v<T, std::vector<std::uint8_t>>) return "[B";
    }

    static consteval bool Fits(std::string_view signature) {
        const auto take = [&signature](std::string_view type) {
            const bool fits = signature.starts_with(type);
            if (fits) signature.remove_prefix(type.size());
            return fits;
        };
        return take("(") && (take(JavaType<Args>()) && ...) && take(")") && signature == JavaType<R>();
    }

    static consteval const HostMethodRow* Find(std::string_view name) {
        const std::size_t dot = name.find('.');
        const auto isIt = [&](const HostMethodRow& row) {
            return row.name == name.substr(dot + 1) && row.className.substr(row.className.rfind('/') + 1) == name.substr(0, dot);
        };
        for (const HostMethodRow& row : HOST_METHODS) {
            if (isIt(row)) return Fits(row.signature) ? &row : throw "its signature is another";
        }
        for (const HostMethodRow& row : SPARE_HOST_METHODS) {
            if (isIt(row)) return Fits(row.signature) ? &row : throw "its signature is another";
        }
        throw "no such host method";
    }

    const HostMethodRow* m_row;
};

/// Calls a method of the Java host: `CallHost<std::string>("UrlConnect.getVersion")`.
template <class R = void, class... Args>
R CallHost(std::type_identity_t<HostMethodName<R, Args...>> name, const Args&... arguments) {
    const HostMethodRow& row = name.Row();
    if constexpr (std::is_void_v<R>) {
        engine::JavaHost::Call(row, {engine::HostValue(arguments)...}, {});
    } else {
        R otherwise = R();
        if constexpr (std::is_integral_v<R>) otherwise = static_cast<R>(row.otherwise);
        engine::HostValue result = engine::JavaHost::Call(row, {engine::HostValue(arguments)...}, otherwise);
        R* value = std::get_if<R>(&result);
        return value ? std::move(*value) : otherwise;
    }
}

}
