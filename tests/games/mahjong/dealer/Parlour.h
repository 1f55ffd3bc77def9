#pragma once
#include <deque>
#include <list>

#include "practice/Platform.h"
#include "tests/games/mahjong/dealer/ScreenlessPlayer.h"

namespace test {

/// A mahjong room of the practice platform, with players who are connected to it without a network. No time passes: when there is nothing
/// more to deliver, the table's next timer runs at once.
class Parlour {
public:
    explicit Parlour(const std::string& theme, std::uint32_t seed = 1, const std::string& changes = {});
    ~Parlour();

    ScreenlessPlayer& Enter(const std::string& user, ScreenlessPlayer::Manner manner = ScreenlessPlayer::Plans);
    void Leave(ScreenlessPlayer& player);  // imitates the loss of the player's connection
    /// Presets a round and starts a game for the player "ana", whose moves the test makes. Returns that player after their first draw or
    /// offer, or when the round is over.
    ScreenlessPlayer& Begin(const std::string& laid);

    /// Delivers all commands without running a timer.
    void Settle() {
        RunUntil([] { return true; });
    }
    /// Runs the table until the condition is true. Returns false if the table has nothing more to do.
    bool RunUntil(const std::function<bool()>& isDone);
    bool RunUntilHeard(const ScreenlessPlayer& player, std::uint8_t code);  // runs the table until the player gets this command (again)

    practice::Platform platform;
    Mj::MobileGameServerInfo server;  // the first choice of stakes in the room
    /// Called for each command of a player before it is delivered. The command is the last one in `outbox`. The function may replace it and
    /// add others.
    std::function<void(std::deque<practice::Message>& outbox)> meddle;

private:
    struct Guest {
        practice::Seat* seat = nullptr;
        std::optional<ScreenlessPlayer> player = {};
        std::deque<practice::Message> inbox = {}, outbox = {};
    };

    bool Deliver();

    practice::mahjong::MahjongRoom* m_room = nullptr;
    std::list<Guest> m_guests;
};

}
