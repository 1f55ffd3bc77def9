#pragma once
#include <cstdint>
#include <string>

#include "app/web/WebObject.h"
#include "core/FiniteState.h"
#include "login/WebCall.h"

namespace PvMobile {

/// Registers this device with the platform, and gets the login code of its guest account. The owner calls `Process` again and again.
/// A device may have a guest account from each of two apps of the company. The player then chooses one.
class GuestRequest : public engine::Object {
public:
    enum State : std::int32_t {
        STATE_INIT = 0,
        STATE_WAIT_OLD_DEVICE_ID = 1,
        STATE_WAIT_OLD_DEVICE_ID_RUV2 = 2,
        STATE_WAIT_SESSION_TOKEN = 3,
        STATE_WAIT_USER_LC = 4,  // doesn't change when the login code has come: see GetUserLC
        STATE_FAILED = 5,
        STATE_SUCCESS = 6,
        STATE_WAIT_SELECT = 7,  // waits until LoginMjGuest or LoginRuv2Guest is called
    };

    static GuestRequest* Create();
    GuestRequest();  // throws if this app has no guest accounts
    ~GuestRequest() override;

    virtual bool getAutoLogin() const { return m_autoLogin; }
    virtual void setAutoLogin(bool on) { m_autoLogin = on; }    // true uses the guest account chosen last, and doesn't ask the player again
    void SetGuestLogin(bool login) { m_isGuestLogin = login; }  // false only registers the device; may change while requests run
    /// Starts the requests to the platform. If they are already running, they continue, and start again only if they succeed without
    /// requesting a login code.
    void RequestUserLC();
    void Process();

    State GetState() const { return m_state.Current(); }
    bool GetUserLC(std::string& out) const;  // returns false if the login code hasn't come yet
    void LoginMjGuest();
    void LoginRuv2Guest();
    void SetStateFaild();

private:
    struct Product;
    static const Product& FindProduct();

    void Enter(State state);
    void RequestOldIdentity(bool full);
    void OnOldIdentity();
    void CheckAllIdentifiers();
    void BindIdentifiers();
    void RecoverIdentifiers(const std::string& appStorageId, const std::string& deviceStorageId, const std::string& deviceId);
    void RequestSessionToken(const std::string& deviceStorageId);
    void AskIdentifiers(WebCall call);
    void OnRequestUUIDComplete(const engine::HttpAnswer& answer);
    void RecordGuestInfo();
    void SelectToken();
    bool CheckGuestTheSame() const;
    void DoRequestUserLC(const std::string& token);
    void OnUserLC();

    void Send(const std::string& path, const char* name, int timeout, const std::string& json, void (GuestRequest::*onAnswer)());
    std::string TakeAnswer();

    const Product& m_product;
    const std::string m_baseUrl;
    bool m_autoLogin = false;
    Velkor::FiniteState<State> m_state;
    bool m_isGuestLogin = false;
    bool m_ready = false;
    bool m_isDeferred = false;  // `RequestUserLC` was called while the requests were running
    std::string m_userLC;
    // The device's numbers for the guest accounts that older versions of the two apps have created; 0 if there is no such account.
    std::uint32_t m_oldDeviceId = 0, m_oldDeviceIdRuv2 = 0;
    std::string m_sessionToken, m_sessionTokenRuv2;  // came from the platform with `m_oldDeviceId` and `m_oldDeviceIdRuv2`
    std::string m_newSessionToken;
    std::string m_askedUrl;
    WebObject m_web;
};

}
