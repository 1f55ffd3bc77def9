/*
 * Carries commands between a room and its players through two queues for each guest: the room's
 * listener fills the inbox and the player fills the outbox. RunUntil empties these queues, checks
 * its condition, and only then lets a dealer run its next timer. Everything that touches the room
 * happens inside Platform::Run.
 */
#include "tests/games/mahjong/dealer/Parlour.h"

#include <gtest/gtest.h>

#include "core/time/TickClock.h"
#include "practice/Hub.h"

namespace test {

using namespace practice;

// The clock moves only by hand from here on, so a test never waits. The theme must belong to a
// mahjong room, or the cast throws, and the room must offer at least one choice of stakes.
Parlour::Parlour(const std::string& theme, std::uint32_t seed, const std::string& changes) : platform({.changes = changes, .seed = seed}) {
    Velkor::TickClock::DriveByHand();
    platform.Run([&](Hub& hub) { m_room = &dynamic_cast<mahjong::MahjongRoom&>(hub.GetRoom(theme)); });
    server = m_room->Own().servers.front();
}

// The listeners refer to guests, which are destroyed before the platform. They are taken off so
// that nothing sent while the platform closes can reach a destroyed guest.
Parlour::~Parlour() {
    platform.Run([this](Hub&) {
        for (Guest& guest : m_guests) {
            if (guest.seat) guest.seat->listener = nullptr;
        }
    });
}

// The callbacks keep a reference to the guest. This works because a list doesn't move its elements
// when more guests enter.
ScreenlessPlayer& Parlour::Enter(const std::string& user, ScreenlessPlayer::Manner manner) {
    Guest& guest = m_guests.emplace_back();
    platform.Run([&](Hub& hub) {
        Player& player = hub.GetPlayer(user);
        player.Join(m_room, m_room->GetTheme().name);
        guest.seat = player.FindSeat(*m_room);
        guest.seat->listener = [&guest](const Message& command) { guest.inbox.push_back(command); };
        guest.player.emplace(player.account.id, [this, &guest](const Message& command) {
            guest.outbox.push_back(command);
            if (meddle) meddle(guest.outbox);
        });
    });
    guest.player->manner = manner;
    return *guest.player;
}

void Parlour::Leave(ScreenlessPlayer& player) {
    platform.Run([&](Hub&) {
        for (Guest& guest : m_guests) {
            if (&*guest.player != &player) continue;
            // Without a seat, Deliver skips this guest and the destructor leaves it alone. The
            // player object stays, so a test can still read what it heard before.
            Seat& seat = *std::exchange(guest.seat, nullptr);
            seat.player.Drop(seat);
        }
    });
    Settle();
}

ScreenlessPlayer& Parlour::Begin(const std::string& laid) {
    platform.Lay(m_room->GetTheme().name, laid);
    ScreenlessPlayer& ana = Enter("ana", ScreenlessPlayer::Watches);
    ana.AskFor(server);
    EXPECT_TRUE(RunUntil([&] { return ana.tally["draws"] > 0 || ana.offers || ana.tally["hands"] > 0; }));
    return ana;
}

// The condition is checked only when no command is waiting, so it may come true earlier than it is
// noticed. At most one timer runs between two checks.
bool Parlour::RunUntil(const std::function<bool()>& isDone) {
    bool hasCome = false;
    platform.Run([&](Hub&) {
        for (;;) {
            while (Deliver()) continue;
            hasCome = isDone();
            // A fatal failure also ends the run, since a player whose tiles differ from the
            // dealer's could not go on sensibly.
            if (hasCome || testing::Test::HasFatalFailure()) return;
            if (std::ranges::none_of(m_room->Dealers(), [](const auto& dealer) { return dealer->RunNext(); })) return;
        }
    });
    return hasCome;
}

// Commands heard before the call don't count, because the number is taken when the run starts.
bool Parlour::RunUntilHeard(const ScreenlessPlayer& player, std::uint8_t code) {
    return RunUntil([&, before = player.Count(code)] { return player.Count(code) > before; });
}

// Delivers all commands of the room. The players then compare their tiles with the dealer's. After that, delivers one command of a player.
// Returns false if there is none.
bool Parlour::Deliver() {
    for (Guest& guest : m_guests) {
        if (guest.inbox.empty() || !guest.seat) continue;
        // The queue is emptied before it is read, so anything that arrives meanwhile goes into a
        // new one.
        for (const Message& command : std::exchange(guest.inbox, {})) guest.player->Hear(command);
        const Dealer* const dealer = m_room->FindDealer(*guest.seat);
        // Compares only after the whole batch, because between two commands the player is still
        // behind the dealer.
        if (dealer && dealer->IsPlaying()) guest.player->ExpectSameAs(static_cast<const mahjong::MahjongDealer&>(*dealer));
        guest.player->Act();
    }
    for (Guest& guest : m_guests) {
        if (guest.outbox.empty() || !guest.seat) continue;
        m_room->OnCommand(*guest.seat, guest.outbox.front());
        guest.outbox.pop_front();
        // Stops after one command so that the room's replies to it are heard before the next one
        // is delivered.
        return true;
    }
    return false;
}

}
