#pragma once
#include <memory>
#include <string>

#include "app/gateway/GameClientId.h"
#include "net/IGameClient.h"

namespace PvMobile {

/// Callbacks for what happens in the games that the player joins. They may be called on the user client's threads and on the main thread.
class GameClientConnectorCallbacks {
public:
    virtual ~GameClientConnectorCallbacks() = default;

    virtual void OnJoined(GameClientId /*gameClientId*/) {}
    virtual void OnJoinFailed(GameClientId /*gameClientId*/) {}
    virtual void OnLeft(GameClientId /*gameClientId*/) {}
    virtual void OnCommand(GameClientId /*gameClientId*/, const Pv2::Command&) {}
};

/// One game that the player joins: the game client, which talks to the game's room, together with the app's own id of the game.
class GameClientConnector final : public Pv2::IGameClientCallbacks {
public:
    /// `callbacks` must outlive this object.
    GameClientConnector(std::shared_ptr<Pv2::IUserClient> userClient, GameClientId gameClientId, GameClientConnectorCallbacks* callbacks);
    /// No callback runs after this. Waits for a callback that is running, so the caller must not hold a lock that callbacks need.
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
