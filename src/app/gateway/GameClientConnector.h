#pragma once
#include <memory>
#include <string>

#include "app/gateway/GameClientId.h"
#include "net/IGameClient.h"

namespace PvMobile {

/// What happens in the joined games, by the app's id of each. The user client's threads call it.
class GameClientConnectorCallbacks {
public:
    virtual ~GameClientConnectorCallbacks() = default;

    virtual void OnJoined(GameClientId /*gameClientId*/) {}
    virtual void OnJoinFailed(GameClientId /*gameClientId*/) {}
    virtual void OnLeft(GameClientId /*gameClientId*/) {}
    virtual void OnCommand(GameClientId /*gameClientId*/, const Pv2::Command&) {}
};

/// Ties the platform's client of one game room to one of the app's game ids.
class GameClientConnector final : public Pv2::IGameClientCallbacks {
public:
    /// The callbacks must outlive it.
    GameClientConnector(std::shared_ptr<Pv2::IUserClient> userClient, GameClientId gameClientId, GameClientConnectorCallbacks* callbacks);
    /// None of the callbacks runs afterwards: it waits for one in progress, so the caller holds no lock that those want.
    ~GameClientConnector() override;
    GameClientConnector(const GameClientConnector&) = delete;
    GameClientConnector& operator=(const GameClientConnector&) = delete;

    void Join(const std::string& themeName, const Pv2::ReleaseVersion& version) { m_gameClient->Join(themeName, version); }
    void Leave() { m_gameClient->Leave(); }
    void SendCommand(const Pv2::Command& command) { m_gameClient->SendCommand(command); }

    std::uint16_t GetGameId() const { return m_gameClient->GetGameId(); }
    Pv2::UserJoinGameResult GetJoinResult() const { return m_gameClient->GetJoinResult(); }
    Pv2::LeaveGameReason GetLeaveReason() const { return m_gameClient->GetLeaveReason(); }
    std::uint32_t GetThemeId() const { return m_gameClient->GetThemeId(); }
    std::string GetThemeName() const { return m_gameClient->GetThemeName(); }
    std::wstring GetThemeTitle() const { return m_gameClient->GetThemeTitle(); }
    bool IsJoined() const { return m_gameClient->IsJoined(); }
    bool IsLeft() const { return m_gameClient->IsLeft(); }
    const std::shared_ptr<Pv2::IGameClient>& GetGameClient() const { return m_gameClient; }

private:
    void OnJoined() override { m_callbacks->OnJoined(m_gameClientId); }
    void OnJoinFailed() override { m_callbacks->OnJoinFailed(m_gameClientId); }
    void OnLeft() override { m_callbacks->OnLeft(m_gameClientId); }
    void OnCurrencyExchanged(const Pv2::ExchangeReply&) override {}
    void OnCommand(const Pv2::Command& command) override { m_callbacks->OnCommand(m_gameClientId, command); }

    GameClientId m_gameClientId;
    std::shared_ptr<Pv2::IGameClient> m_gameClient;
    GameClientConnectorCallbacks* m_callbacks;
};

}
