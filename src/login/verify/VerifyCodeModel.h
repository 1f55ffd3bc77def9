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
    std::string host;  // empty: none that can connect
    std::uint16_t port = 0;
};

class VerifyCodeModelCallbacks {
public:
    virtual void ConnectFailedWithHSServer() = 0;  // with neither of them; attempts go on

protected:
    ~VerifyCodeModelCallbacks() = default;
};

/// Gets code pictures from one of two verification servers and has the typed codes checked there.
class VerifyCodeModel {
public:
    enum State : std::int32_t {
        Idle = -1,
        Begin = 0,
        Connect = 1,
        WaitPicture = 2,
        StartOver = 3,
        HasPicture = 4,  // until the server has judged the code
        Accepted = 5,
        Rejected = 6,
    };

    VerifyCodeModel(VerifyCodeModelCallbacks* callbacks, const std::array<VerifyConnectEntry, 2>& servers);
    ~VerifyCodeModel();

    void Reset();         // the next step asks for a new picture
    void RenewPicture();  // the same after a pause, since nobody waits for it
    void MainProcess();
    /// False: the link is lost, and a new picture on its way.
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
    Server* m_server = &m_servers[0];  // that the link belongs to
    std::uint64_t m_pauseEnd = 0;
    Velkor::AwakeLimit m_pictureTimeout;
    HS_ENCODE_PIC m_picture;
    tagHSEncodeResult m_result;
    LinkOpener m_opener;
};

}
