#pragma once
#include <functional>
#include <string>

#include "core/Singleton.h"
#include "core/threads/ThreadGroup.h"
#include "net/IUserClient.h"

namespace Pv2 {

/// Outlives every user client, and has the threads on which those are stopped that can't be stopped where they were let go.
class UserClientManager {
public:
    static constexpr std::uint32_t kLongevity = 102;
    static UserClientManager* Instance() { return Velkor::Singleton<UserClientManager, kLongevity>::Instance(); }

    UserClientManager();
    ~UserClientManager();

    bool IsLobbyInstalled() const { return !m_installation.empty(); }
    Installation GetInstallation() const;  // throws when there is none

    void AddOnceThread(const std::string& name, std::function<void()> function);

private:
    std::string m_installation;
    Velkor::ThreadGroup m_threads;
};

}
