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

/// Carries a model's commands through a joined game, separately from the game's own commands. By default, received commands wait in a
/// queue, so that no other thread calls the model. The channel doesn't keep the game alive. Main thread only, except where a
/// comment says otherwise.
class PassChannel {
public:
    using Queue = BoundedQueue<Command>;

    /// The channel sends its commands through `game`, which may be null.
    explicit PassChannel(PassType type, std::size_t capacity = Queue::kUnbounded, IGameClient* game = nullptr);
    ~PassChannel();
    PassChannel(const PassChannel&) = delete;
    PassChannel& operator=(const PassChannel&) = delete;

    // A game has only one handler for each type of pass command. `Listen` replaces that of another channel; `StopListening` only removes
    // this channel's.
    void Listen();
    void Listen(IGameClient* game);                            // listens to `game` in addition to other games
    void Listen(std::function<void(const Command&)> handler);  // `handler` runs on the user client's worker thread; the queue isn't used
    void StopListening();                                      // waits for a handler that is running
    void StopListening(const IGameClient* game);

    // Any thread
    std::shared_ptr<IGameClient> GetGame() const;
    bool Send(const Command& command) const;  // returns false if there is no game or the player has left it

    void Push(const Command& command) { m_queue->PushBack(command); }  // any thread

    bool TryPop(Command& command) { return m_queue->TryPopFront(command); }
    void Clear() { m_queue->Clear(); }

private:
    struct Heard {
        std::weak_ptr<GameClient> game;
        std::weak_ptr<void> handler;  // expired if another channel's handler has replaced it
    };

    void Hear(GameClient& game, std::function<void(const Command&)> handler);

    const PassType m_type;
    const std::shared_ptr<Queue> m_queue;
    std::weak_ptr<GameClient> m_game;
    std::vector<Heard> m_heard;
};

}
