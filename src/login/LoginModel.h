#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "core/time/AwakeLimit.h"
#include "login/LinkOpener.h"
#include "login/verify/VerifyRecords.h"
#include "net/link/ConnectParameters.h"
#include "net/records/TransferRecords.h"

namespace Pv2 {
class PvLoginTransceiver;
}

namespace PvMobile {

class LoginModelCallbacks {
public:
    virtual void OnAuthenticated() = 0;
    virtual void OnAccessDenied(Pv2::AccessDenyReason reason) = 0;

protected:
    ~LoginModelCallbacks() = default;
};

/// One login at the platform's account server, in one of five ways. Its owner calls `MainProcess` about every 10 ms.
class LoginModel {
public:
    LoginModel(std::uint16_t gameKind, const std::string& version, std::uint16_t clientType, const std::string& clientText,
               std::uint8_t variation);
    ~LoginModel();
    void SetCallbacks(LoginModelCallbacks* callbacks) { m_callbacks = callbacks; }

    void SetUserInfo(const std::string& account, const std::string& password);
    void SetCheckKey(std::uint32_t key) { m_checkKey = key; }  // in place of a password, for one login

    // One of these begins a login; each gives up on the one before.
    void DoLogin();
    void DoLoginWithVerifyCode(const tagHSEncodeResult& result);
    void DoFbLogin();
    void DoYahooLogin();
    void DoGuestLogin(const std::string& credential);
    void DoDisconnect();  // ends the login, and nobody is told
    void MainProcess();

    const Pv2::ConnectParameters& GetConnectParameters() const { return m_parameters; }  // once authenticated: for the base server
    std::string GetTransferContextWhenNoNickname() const;                                // empty unless that was the refusal
    std::string GetTicketText() const;                                                   // that the server sent with its permission

    static std::string GetLoginIpAddress();
    static inline std::uint16_t s_port = 2594;  // tests have servers of their own

private:
    enum State : std::int32_t {
        Idle = -1,
        Account = 0,
        Connect = 1,
        Facebook = 2,
        Guest = 3,
        Linked = 4,
        Permitted = 5,
        Refused = 6,
        WaitRetry = 9,
        Finished = 10,
        Yahoo = 11,
    };
    using Way = void (Pv2::PvLoginTransceiver::*)(const Pv2::ConnectParameters&);

    static constexpr int kMostRetries = 3;

    void Begin(State way);
    void PrepareAccountLogin();
    void ConnectWithAccount();
    void ConnectWithWebCode(Way way);
    void MakeLink(const char* reviewHost);
    void Open(Way way);
    void FollowLink();
    void TakeOverPermission();
    void Deny(Pv2::AccessDenyReason reason);

    State m_state = Idle;
    State m_way = Idle;  // that the present login began with, and is tried again
    LoginModelCallbacks* m_callbacks = nullptr;
    std::shared_ptr<Pv2::PvLoginTransceiver> m_link;
    Pv2::ConnectParameters m_parameters;
    bool m_verifies = false;  // the login carries a verification result
    tagHSEncodeResult m_verifyResult;
    std::string m_account, m_password;
    Pv2::AccessDenyReason m_denyReason = Pv2::AccessDenyReason::None;
    LOGIN_TRANSFER_REQUEST m_request;
    std::string m_webCode;
    std::uint32_t m_checkKey = 0;
    Velkor::AwakeLimit m_patience;
    std::uint64_t m_steppedAt = 0;
    bool m_hasSlept = false;  // since the link was opened
    std::uint64_t m_retryTime = 0;
    int m_retries = kMostRetries;  // an account's login without a code renews them
    LinkOpener m_opener;
};

}
