#include "app/gateway/GameClientConnector.h"

#include "net/IUserClient.h"

namespace PvMobile {

GameClientConnector::GameClientConnector(std::shared_ptr<Pv2::IUserClient> userClient, GameClientId gameClientId,
                                         GameClientConnectorCallbacks* callbacks)
    : m_gameClientId(gameClientId), m_gameClient(userClient->CreateGameClient(this)), m_callbacks(callbacks) {}

GameClientConnector::~GameClientConnector() {
    m_gameClient->DetachCallbacks();
    // Without this, the player would stay in a room that no screen shows.
    if (!IsLeft()) m_gameClient->Leave();
}

}
