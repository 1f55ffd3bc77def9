#pragma once
#include <cstdint>
#include <string>

#include "app/social/SocialCenter.h"

/// Signing in with Yahoo: the host shows Yahoo's page, and its answer arrives as a state and a token. Main thread only.
class Yahoo final : public SocialCenter {
public:
    enum State : std::int32_t { Idle = 0, InProgress = 1, Failed = 2, SignedIn = 3 };

    static Yahoo* Instance();

    void Login() override;
    void Logout() override;
    std::int32_t getConnectionState() const { return m_state; }
    void SetConnectionState(std::int32_t state) { m_state = state; }
    const std::string& GetToken() const { return m_token; }

    /// The player is signed in if the token has at least 10 bytes. A shorter one means that the sign-in has failed.
    void LoginFinish(const std::string& token);

private:
    std::int32_t m_state = Idle;
    std::string m_token;
};
