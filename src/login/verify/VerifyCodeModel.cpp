#include "login/verify/VerifyCodeModel.h"

#include "core/Random.h"
#include "core/time/TickClock.h"
#include "login/verify/VerifyTransceiver.h"

namespace PvMobile {
namespace {

constexpr std::uint64_t kPause = 1000;            // ms from `RenewPicture` to the next attempt to connect
constexpr std::uint32_t kPictureTimeout = 15000;  // ms from the attempt to connect

}

VerifyCodeModel::VerifyCodeModel(VerifyCodeModelCallbacks* callbacks, const std::array<VerifyConnectEntry, 2>& servers)
    : m_callbacks(callbacks), m_servers{Server{servers[0]}, Server{servers[1]}} {}

VerifyCodeModel::~VerifyCodeModel() = default;

void VerifyCodeModel::Reset() {
    m_opener.GiveUp();
    m_link.reset();
    for (Server& server : m_servers) server.failed = false;
    m_state = Begin;
    m_picture = {};
    m_result = {};
}

void VerifyCodeModel::RenewPicture() {
    m_pauseEnd = Velkor::TickClock::Now() + kPause;
    m_state = StartOver;
}

void VerifyCodeModel::MainProcess() {
    if (!m_opener.IsDone()) return;
    if (m_link) m_link->MainProcess();
    switch (m_state) {
        case Begin:
            m_state = Connect;
            break;
        case Connect:
            ConnectToOne();
            break;
        case WaitPicture:
            AwaitPicture();
            break;
        case HasPicture:
            AwaitJudgement();
            break;
        case StartOver:
            Reset();
            break;
        case Rejected:
            m_state = Begin;
            break;
        case Idle:
        case Accepted:
            break;
    }
}

void VerifyCodeModel::ConnectToOne() {
    if (Velkor::TickClock::Now() < m_pauseEnd) return;
    m_server = &m_servers[Velkor::GenRandomUint(0, 1)];
    if (m_server->failed) m_server = &m_servers[m_server == &m_servers[0] ? 1 : 0];
    if (m_server->failed) {
        RenewPicture();
        m_callbacks->ConnectFailedWithHSServer();
        return;
    }
    if (m_server->host.empty()) {
        m_server->failed = true;
        return;
    }
    m_link = std::make_shared<VerifyTransceiver>();
    m_state = WaitPicture;
    m_pictureTimeout.Start(kPictureTimeout);
    m_opener.Open(m_link, [link = m_link, host = m_server->host, port = m_server->port] { link->DoProceedConnect(host, port); });
}

void VerifyCodeModel::AwaitPicture() {
    const VerifyTransceiver::Status status = m_link->GetVerifyStatus();
    if (status == VerifyTransceiver::PictureReceived) {
        m_picture = m_link->GetPicture();
        m_state = HasPicture;
    } else if (status == VerifyTransceiver::ConnectFailed || status == VerifyTransceiver::Closed || m_pictureTimeout.IsOver()) {
        m_server->failed = true;
        m_state = Connect;
    }
}

void VerifyCodeModel::AwaitJudgement() {
    const VerifyTransceiver::Status status = m_link->GetVerifyStatus();
    if (status == VerifyTransceiver::Accepted) {
        m_result = m_link->GetResult();
        m_link.reset();
        m_state = Accepted;
    } else if (status == VerifyTransceiver::Rejected) {
        m_state = Rejected;
    }
}

bool VerifyCodeModel::IsLinkLost() const { return m_state == HasPicture && m_link->GetStatus() == TRANSMIT_STATUS_IDLE; }

bool VerifyCodeModel::RequestToVerifyPic(const std::string& account, std::uint32_t code) {
    if (m_link && m_link->GetStatus() == TRANSMIT_STATUS_READY) {
        m_link->RequestToVerifyPic(account, code);
        return true;
    }
    Reset();
    return false;
}

}
