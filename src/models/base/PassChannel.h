#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "models/base/BoundedQueue.h"
#include "net/Command.h"

namespace Pv2 {

class GameClient;
class IGameClient;

enum class PassType : std::uint8_t { Roulette = 11, Ranking = 12, Emotion = 13, Title = 16, JackPot = 17, Broadcast = 19 };

/// A model's commands beside those of a game. What arrives waits in a queue, so the model itself is never called by another thread.
/// It keeps no game alive. Main thread only.
class PassChannel {
public:
    using Queue = BoundedQueue<Command>;

    /// `game` is the one to send to; may be null.
    explicit PassChannel(PassType type, std::size_t capacity = Queue::kUnbounded, IGameClient* game = nullptr);
    ~PassChannel();
    PassChannel(const PassChannel&) = delete;
    PassChannel& operator=(const PassChannel&) = delete;

    // A game has one handler for a type, and the last one to listen has it. A channel takes back only its own.
    void Listen();
    void Listen(IGameClient* game);                            // also this one
    void Listen(std::function<void(const Command&)> handler);  // in place of the queue, on the worker thread
    void StopListening();                                      // waits for a call in progress
    void StopListening(const IGameClient* game);

    std::shared_ptr<IGameClient> GetGame() const;
    bool Send(const Command& command) const;  // false: the game is left, or there is none

    void Push(const Command& command) { m_queue->PushBack(command); }  // any thread
    bool TryPop(Command& command) { return m_queue->TryPopFront(command); }
    void Clear() { m_queue->Clear(); }

private:
    struct Heard {
        std::weak_ptr<GameClient> game;
        std::weak_ptr<void> handler;  // expired: replaced by another's
    };

    void Hear(GameClient& game, std::function<void(const Command&)> handler);

    const PassType m_type;
    const std::shared_ptr<Queue> m_queue;
    std::weak_ptr<GameClient> m_game;
    std::vector<Heard> m_heard;
};

}
