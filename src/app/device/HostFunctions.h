#pragma once
#include <cstdint>
#include <string>

// Functions of the Java host that don't belong to a bridge class such as `DeviceCross`. If the host lacks one, the result is an empty text,
// 0 or false.

bool isNetworkConnected();
std::string getPackageNameJNI();
void closeJavaKeyboard();

/// The host's own busy indicator.
namespace LoadingView_c {
void Loading();
void Unloading();
}

// No screen of this product calls the functions below, so a host may lack them.

std::string getAndroidMacAddr();
std::string GetMacAddressFromJAVA();
std::string getLoginAddress();
std::string getUTF8FromBig5(const std::string& big5);
std::int32_t getByteLength(const std::string& text, const std::string& encoding);  // -1 if the host lacks this function
void SetGameStage(std::int32_t stage);
void orvelCallBackPurchaseStateChanged(std::int32_t state, const std::string& text);
std::int32_t isLoginFB();
std::string GetBundleIDFromJAVA();
std::int32_t GetGameKindWithJava();
std::int32_t GetClientTypeWithJava();

void CallRegister();
void ShowNeedItem();
std::string getAccountByJava();
std::string getPasswordByJava();
std::string getNicknameByJava();
std::string getVerifycodeByJava();
void setAccountByJava(const std::string& account);
void setPasswordByJava(const std::string& password);
void setAcPwVisible(std::int32_t visible);
void setVfVisible(std::int32_t visible);
void setNickVisible(std::int32_t visible);
void setRegisterWebViewVisible(std::int32_t visible);
void setPayWebViewVisible(std::int32_t visible);
void setPvBoardWebViewVisible(std::int32_t visible);
void setJavaUnitViewBeVisible();
void setBankruptcy();
void loadPayWebView();
void stopLoadPayWebView();
void loadNewsWebView();
void clearupInput();
void clearupNickname();

void InitNicknameRegister();
void SendNicknameForRegisterByJava(const std::string& nickname, const std::string& loginCode, std::int32_t kind);
bool GetIsRegisterSuccess();
std::string GetSuggestNickNameByJava();
