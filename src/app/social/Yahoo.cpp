/*
 * Tracks a Yahoo sign-in that the host carries out: `Login` and `Logout` set `InProgress` and call
 * the host, and `LoginFinish` takes the token.
 */
#include "app/social/Yahoo.h"

#include "app/device/HostMethods.h"
#include "core/Singleton.h"

using PvMobile::CallHost;

Yahoo* Yahoo::Instance() { return Velkor::Singleton<Yahoo>::Instance(); }

void Yahoo::Login() {
    // Set before the call, so that a state reported during it isn't overwritten.
    m_state = InProgress;
    CallHost("Yahoo.OpenWeb");
}

void Yahoo::Logout() {
    m_state = InProgress;
    CallHost("Yahoo.Logout");
}

void Yahoo::LoginFinish(const std::string& token) {
    constexpr std::size_t kShortest = 10;
    // A token of 9 bytes fails and leaves the earlier `m_token` in place.
    if (token.size() < kShortest) {
        m_state = Failed;
        return;
    }
    m_token = token;
    m_state = SignedIn;
}
