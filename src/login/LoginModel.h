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

/// Signs the player in at the platform's account server. The owner calls `MainProcess` about every 10 ms.
class LoginModel {
public:
    LoginModel(std::uint16_t gameKind, const std::string& version, std::uint16_t clientType, const std::string& clientText,
               std::uint8_t variation);
    ~LoginModel();
    void SetCallbacks(LoginModelCallbacks* callbacks) { m_callbacks = callbacks; }

    void SetUserInfo(const std::string& account, const std::string& password);
    void SetCheckKey(std::uint32_t key) { m_checkKey = key; }  // the key works for one login, and only without a password

    // Each `Do…Login…` function begins a login and gives up the previous one.
    void DoLogin();
    void DoLoginWithVerifyCode(const tagHSEncodeResult& result);
    void DoFbLogin();
    void DoYahooLogin();
    void DoGuestLogin(const std::string& credential);
    void DoDisconnect();  // ends the login without a callback
    void MainProcess();

    /// After OnAuthenticated, returns what the user client needs to connect.
    const Pv2::ConnectParameters& GetConnectParameters() const { return m_parameters; }
    std::string GetTransferContextWhenNoNickname() const;  // login code for the nickname form; empty unless a nickname is missing
    std::string GetTicketText() const;                     // the server's notice to the player about a successful login; may be empty

    static std::string GetLoginIpAddress();
    static inline std::uint16_t s_port = 2594;  // port of the account server; tests change it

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
    State m_way = Idle;  // the state that the present login began with; a retry begins there again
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
    bool m_hasSlept = false;  // the phone has put the app to sleep since the link was opened
    std::uint64_t m_retryTime = 0;
    int m_retries = kMostRetries;  // how many are left; only DoLogin resets them
    LinkOpener m_opener;
};

}
