#pragma once
#include <string>

/// Notices of the platform's own look. On this platform only `ShowAlert` shows anything.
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
