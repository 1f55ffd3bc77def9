#pragma once
#include <string>

/// Simple alerts for the login screens. Only `ShowAlert` shows anything; the other functions are no-ops on Android.
class AlertView {
public:
    static AlertView* sharedAlertView();

    void ShowAlert(const std::string& message, const std::string& title) const;

    void DisconnectWithTransmitter() const {}
    void ICoinNotEnoughAlert(int) const {}
    void AccountOrPasswordIsEmpty() const {}
    void HsServerOnDisconnect() const {}
    void VerifyCodeIsEmpty() const {}
    void VerifyCodeCodeError() const {}
    void ConnectFailedWithHSServer() const {}
    void ConnectFailedWithLogin() const {}
    void ServerMaintain() const {}
    void ShowLoginErrorMessage(const std::string&) const {}
    void NotifyUpdateVersion() const {}
};
