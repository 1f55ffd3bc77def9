#pragma once
#include <deque>
#include <list>

#include "practice/Platform.h"
#include "tests/games/mahjong/dealer/ScreenlessPlayer.h"

namespace test {

/// A mahjong room with players who need no link. No time passes: when nobody has anything to say, the table's next timer is run.
class Parlour {
public:
    explicit Parlour(const std::string& theme, std::uint32_t seed = 1, const std::string& changes = {});
    ~Parlour();

    ScreenlessPlayer& Enter(const std::string& user, ScreenlessPlayer::Manner manner = ScreenlessPlayer::Plans);
    void Leave(ScreenlessPlayer& player);  // as when his link is lost
    /// Lays a hand, and runs until "ana", who only watches, has drawn for the first time.
    ScreenlessPlayer& Begin(const std::string& laid);

    /// Delivers what was said, without running a timer.
    void Settle() {
        RunUntil([] { return true; });
    }
    /// False: the table has nothing more to do.
    bool RunUntil(const std::function<bool()>& isDone);
    bool RunUntilHeard(const ScreenlessPlayer& player, std::uint8_t code);  // once more

    practice::Platform platform;
    Mj::MobileGameServerInfo server;  // the room's first
    /// Sees each command of a player first, and may add others.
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
