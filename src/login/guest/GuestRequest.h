#pragma once
#include <cstdint>
#include <string>

#include "app/web/WebObject.h"
#include "core/FiniteState.h"
#include "login/WebCall.h"

namespace PvMobile {

/// Makes this device known to the platform, and gets what its guest signs in with. Its owner calls `Process` every frame.
/// A device may have had a guest in each of two products; the player then chooses one.
class GuestRequest : public engine::Object {
public:
    enum State : std::int32_t {
        STATE_INIT = 0,
        STATE_WAIT_OLD_DEVICE_ID = 1,
        STATE_WAIT_OLD_DEVICE_ID_RUV2 = 2,
        STATE_WAIT_SESSION_TOKEN = 3,
        STATE_WAIT_USER_LC = 4,  // also once it is there
        STATE_FAILED = 5,
        STATE_SUCCESS = 6,
        STATE_WAIT_SELECT = 7,  // `LoginMjGuest` or `LoginRuv2Guest` lead on
    };

    static GuestRequest* Create();
    GuestRequest();  // throws in a product without guests
    ~GuestRequest() override;

    virtual bool getAutoLogin() const { return m_autoLogin; }
    virtual void setAutoLogin(bool on) { m_autoLogin = on; }    // the choice of the last time holds
    void SetGuestLogin(bool login) { m_isGuestLogin = login; }  // or only make the device known; also during a run
    void RequestUserLC();                                       // a run; after the present one when that has no credential yet
    void Process();

    State GetState() const { return m_state.Current(); }
    bool GetUserLC(std::string& out) const;  // false: it isn't there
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
    bool m_isDeferred = false;  // another run was asked for during this one
    std::string m_userLC;
    std::uint32_t m_oldDeviceId = 0, m_oldDeviceIdRuv2 = 0;  // 0: this device had no guest there
    std::string m_sessionToken, m_sessionTokenRuv2;          // that came with them
    std::string m_newSessionToken;
    std::string m_askedUrl;
    WebObject m_web;
};

}
