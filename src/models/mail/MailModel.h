#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "core/Singleton.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// The player's mail box.
class MailModel {
public:
    static MailModel* Instance() { return Velkor::Singleton<MailModel>::Instance(); }

    void Init(std::shared_ptr<Pv2::IUserClient>, int /*accountId*/, const std::string& /*nickname*/) {}
    void MainProcess() {}
    void Stop() { m_unreadCount = 0; }

    std::int32_t m_unreadCount = 0;
    bool m_hasNewMail = false;  // the lobby's menu clears it
};

}
