#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "core/time/AwakeLimit.h"
#include "login/LinkOpener.h"
#include "login/verify/VerifyRecords.h"

namespace PvMobile {

class VerifyTransceiver;

struct VerifyConnectEntry {
    std::string host;  // empty if there is no valid address
    std::uint16_t port = 0;
};

class VerifyCodeModelCallbacks {
public:
    virtual void ConnectFailedWithHSServer() = 0;  // neither verification server can be reached; the model keeps trying

protected:
    ~VerifyCodeModelCallbacks() = default;
};

/// Gets pictures with a code from one of two verification servers, and lets that server check the typed codes.
class VerifyCodeModel {
public:
    enum State : std::int32_t {
        Idle = -1,
        Begin = 0,
        Connect = 1,
        WaitPicture = 2,
        StartOver = 3,
        HasPicture = 4,  // a picture has come, and the server hasn't checked the code yet
        Accepted = 5,
        Rejected = 6,
    };

    VerifyCodeModel(VerifyCodeModelCallbacks* callbacks, const std::array<VerifyConnectEntry, 2>& servers);
    ~VerifyCodeModel();

    void Reset();         // makes MainProcess request a new picture
    void RenewPicture();  // like Reset, but after a pause of a second
    void MainProcess();
    /// Sends a code to be checked. If the link is lost, requests a new picture and returns false.
    bool RequestToVerifyPic(const std::string& account, std::uint32_t code);

    State GetState() const { return m_state; }
    bool IsLinkLost() const;
    const HS_ENCODE_PIC& GetPicture() const { return m_picture; }
    const tagHSEncodeResult& GetResult() const { return m_result; }

private:
    struct Server : VerifyConnectEntry {
        bool failed = false;
    };

    void ConnectToOne();
    void AwaitPicture();
    void AwaitJudgement();

    State m_state = Idle;
    std::shared_ptr<VerifyTransceiver> m_link;
    VerifyCodeModelCallbacks* m_callbacks;
    std::array<Server, 2> m_servers;
    Server* m_server = &m_servers[0];  // the server that the link is connected to
    std::uint64_t m_pauseEnd = 0;
    Velkor::AwakeLimit m_pictureTimeout;
    HS_ENCODE_PIC m_picture;
    tagHSEncodeResult m_result;
    LinkOpener m_opener;
};

}
