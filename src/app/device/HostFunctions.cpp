/*
 * Gives each of these Java methods a plain C++ function, so that callers need neither the method's
 * name nor CallHost. Nothing is stored here: each call goes to the host, and its answer is
 * returned unchanged. The texts such as "LayoutMgr.closeKeyBoard" have to match the host's
 * spelling, including upper and lower case, and the argument and result types have to fit the Java
 * method.
 */
#include "app/device/HostFunctions.h"

#include "app/device/HostMethods.h"

using PvMobile::CallHost;

bool isNetworkConnected() { return CallHost<bool>("UrlConnect.isNetworkConnected"); }
std::string getPackageNameJNI() { return CallHost<std::string>("UrlConnect.getPackageName"); }
void closeJavaKeyboard() { CallHost("LayoutMgr.closeKeyBoard"); }

// This and the next function call two different host methods, and
// DeviceCross::GetMacAddressFromDevice calls a third, so the three answers need not agree.
std::string getAndroidMacAddr() { return CallHost<std::string>("UrlConnect.getMacAddr"); }
std::string GetMacAddressFromJAVA() { return CallHost<std::string>("UrlConnect.getMacAddress"); }
std::string getLoginAddress() { return CallHost<std::string>("UrlConnect.getLoginAddress"); }
std::string getUTF8FromBig5(const std::string& big5) {
    // Sent as raw bytes because Big5 isn't valid UTF-8; passed as a text, its characters could be
    // damaged before the host converts them.
    return CallHost<std::string>("UrlConnect.getUTF8FromBig5", std::vector<std::uint8_t>(big5.begin(), big5.end()));
}
std::int32_t getByteLength(const std::string& text, const std::string& encoding) {
    // The length depends on the encoding: two Chinese characters take four bytes in Big5 but
    // usually six in UTF-8.
    return CallHost<std::int32_t>("UrlConnect.getByteLength", text, encoding);
}
void SetGameStage(std::int32_t stage) { CallHost("UrlConnect.SetGameStage", stage); }
void orvelCallBackPurchaseStateChanged(std::int32_t state, const std::string& text) {
    // The result type is named although the answer is dropped, since a Java method's JNI signature
    // includes what it returns.
    CallHost<bool>("UrlConnect.orvelCallBackPurchaseStateChanged", state, text);
}
std::int32_t isLoginFB() { return CallHost<std::int32_t>("FacebookAdapter.isLoginFB"); }
// The host's method has a longer name than this function. DeviceCross::GetBundleId doesn't use it
// and returns an empty text.
std::string GetBundleIDFromJAVA() { return CallHost<std::string>("GameConfig.GetBundleIdentifierWithJava"); }
std::int32_t GetGameKindWithJava() { return CallHost<std::int32_t>("GameConfig.GetGameKindWithJava"); }
std::int32_t GetClientTypeWithJava() { return CallHost<std::int32_t>("GameConfig.GetClientTypeWithJava"); }

void CallRegister() { CallHost("LayoutMgr.CallRegister"); }
void ShowNeedItem() { CallHost("LayoutMgr.ShowNeedItem"); }
std::string getAccountByJava() { return CallHost<std::string>("LayoutMgr.getAccount"); }
std::string getPasswordByJava() { return CallHost<std::string>("LayoutMgr.getPassword"); }
std::string getNicknameByJava() { return CallHost<std::string>("LayoutMgr.getNickname"); }
std::string getVerifycodeByJava() { return CallHost<std::string>("LayoutMgr.getVerifycode"); }
void setAccountByJava(const std::string& account) { CallHost("LayoutMgr.setAccount", account); }
void setPasswordByJava(const std::string& password) { CallHost("LayoutMgr.setPassword", password); }
// This and the other visibility functions hand the number on unchanged, so its meaning is up to
// the host.
void setAcPwVisible(std::int32_t visible) { CallHost("LayoutMgr.setAcPwVisible", visible); }
void setVfVisible(std::int32_t visible) { CallHost("LayoutMgr.setVfVisible", visible); }
void setNickVisible(std::int32_t visible) { CallHost("LayoutMgr.setNickVisible", visible); }
// The host's name for this view lacks "Register"; the payment and board views have methods of
// their own.
void setRegisterWebViewVisible(std::int32_t visible) { CallHost("LayoutMgr.setWebViewVisible", visible); }
void setPayWebViewVisible(std::int32_t visible) { CallHost("LayoutMgr.setPayWebViewVisible", visible); }
void setPvBoardWebViewVisible(std::int32_t visible) { CallHost("LayoutMgr.setPvBoardWebViewVisible", visible); }
void setJavaUnitViewBeVisible() { CallHost("LayoutMgr.setJavaUnitViewBeVisible"); }
void setBankruptcy() { CallHost("LayoutMgr.setBankruptcy"); }
void loadPayWebView() { CallHost("LayoutMgr.loadPayWebView"); }
void stopLoadPayWebView() { CallHost("LayoutMgr.stopLoadPayWebView"); }
// Unlike its neighbours, this host method begins with a capital letter.
void loadNewsWebView() { CallHost("LayoutMgr.LoadNewsWebView"); }
void clearupInput() { CallHost("LayoutMgr.clearupInput"); }
void clearupNickname() { CallHost("LayoutMgr.clearupNickname"); }

void LoadingView_c::Loading() { CallHost("LoadingView.Loading"); }
void LoadingView_c::Unloading() { CallHost("LoadingView.Unloading"); }

void InitNicknameRegister() { CallHost("NicknameRegister.InitNicknameRegister"); }
// Returns nothing about the outcome; GetIsRegisterSuccess asks the host for that in a separate
// call.
void SendNicknameForRegisterByJava(const std::string& nickname, const std::string& loginCode, std::int32_t kind) {
    CallHost("NicknameRegister.SendNicknameForRegisterByJava", nickname, loginCode, kind);
}
bool GetIsRegisterSuccess() { return CallHost<bool>("NicknameRegister.GetIsRegisterSuccess"); }
std::string GetSuggestNickNameByJava() { return CallHost<std::string>("NicknameRegister.GetSuggestNickNameByJava"); }
