/*
 * Carries one type of pass command to and from games. Each way of listening ends in `Hear`, which
 * registers a handler with the game and notes it in `m_heard`; `StopListening` works through these
 * notes. Sending goes through the user client that is the game's parent, with the command wrapped
 * in one that bears the pass type.
 */
#include "models/base/PassChannel.h"

#include "net/client/GameClientImpl.h"
#include "net/client/UserClientImpl.h"

namespace Pv2 {

PassChannel::PassChannel(PassType type, std::size_t capacity, IGameClient* game)
    : m_type(type), m_queue(std::make_shared<Queue>(capacity)) {
    if (auto* const client = dynamic_cast<GameClient*>(game)) m_game = client->weak_from_this();
}

PassChannel::~PassChannel() { StopListening(); }

void PassChannel::Listen() { Listen(m_game.lock().get()); }

void PassChannel::Listen(IGameClient* game) {
    if (auto* const client = dynamic_cast<GameClient*>(game)) {
        // The handler holds the queue weakly, so a command that arrives after the channel is gone
        // is dropped.
        Hear(*client, [queue = std::weak_ptr(m_queue)](const Command& command) {
            if (const auto alive = queue.lock()) alive->PushBack(command);
        });
    }
}

void PassChannel::Listen(std::function<void(const Command&)> handler) {
    if (const auto game = m_game.lock()) Hear(*game, std::move(handler));
}

void PassChannel::Hear(GameClient& game, std::function<void(const Command&)> handler) {
    StopListening(&game);
    // Only the game owns the handler, so `m_heard` notices when another channel's handler replaces it.
    const auto held = std::make_shared<decltype(handler)>(std::move(handler));
    game.CreatePassCommandHandlers(static_cast<std::uint32_t>(m_type), [held](const Command& command) { (*held)(command); });
    m_heard.push_back({game.weak_from_this(), held});
}

// Each round erases at least the last entry, because a game that is gone gives null and its entry
// goes too. The temporary shared pointer keeps the game alive during the call.
void PassChannel::StopListening() {
    while (!m_heard.empty()) StopListening(m_heard.back().game.lock().get());
}

void PassChannel::StopListening(const IGameClient* game) {
    std::erase_if(m_heard, [&](const Heard& heard) {
        const auto client = heard.game.lock();
        // If another channel's handler has taken over, the entry is only forgotten: removing by
        // type would take away that handler.
        if (!client || heard.handler.expired()) return true;
        if (client.get() != game) return false;
        client->RemovePassCommandHandlers(static_cast<std::uint32_t>(m_type));
        return true;
    });
}

std::shared_ptr<IGameClient> PassChannel::GetGame() const { return m_game.lock(); }

bool PassChannel::Send(const Command& command) const {
    const auto game = m_game.lock();
    if (!game || game->IsLeft()) return false;
    const auto user = std::dynamic_pointer_cast<UserClient>(game->GetParent());
    if (user) user->SendPassCommandToGame(game->GetGameIndex(), Command(static_cast<std::uint8_t>(m_type), command));
    return user != nullptr;
}

}
