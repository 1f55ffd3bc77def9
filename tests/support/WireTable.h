#pragma once
#include <deque>
#include <list>

#include "core/time/TickClock.h"
#include "practice/Hub.h"
#include "practice/games/table/TableRoom.h"
#include "tests/net/Caller.h"

/// A practice platform on which the test plays for the players, command by command, over real sockets. The clock moves only while the test
/// waits for something that hasn't happened yet, or calls `Pass`, so that no player is late because the machine is slow.
class WireTable {
public:
    static constexpr std::uint64_t kStep = 500;

    class Guest {
    public:
        Guest(WireTable& table, const std::string& name) : name(name), m_table(table), m_caller(table.platform, name) {
            if (!m_caller.IsIn()) throw std::runtime_error(name + " isn't signed in");
        }
        ~Guest() { Disconnect(); }

        bool Join(const std::string& theme) {
            m_game.emplace(m_caller);
            m_inbox.clear();
            m_game->game->Join(theme, {1, 0, 0});
            Becomes([this] { return !m_game->journal.Get().empty(); });
            return m_game->journal.Get().at(0) == "joined";
        }
        Pv2::IGameClient& Game() { return *m_game->game; }
        bool IsOut() { return std::ranges::count(m_game->journal.Get(), "left") > 0; }
        void Disconnect() {
            if (std::exchange(m_isOnline, false)) m_caller.client->Disconnect();
        }

        template <class... Values>
        void Send(std::uint8_t type, const Values&... values) {
            const practice::Bytes content = practice::Message::Of(type, values...).content;
            Game().SendCommand({type, content.data(), content.size()});
        }

        /// Waits for a command of this type, and returns and removes the oldest one. Throws if there is none after `patience`, in ms.
        practice::Message Take(std::uint8_t type, std::uint64_t patience = 120000) {
            if (!m_table.Await([&] { return Count(type) > 0; }, patience))
                throw std::runtime_error(name + " waits in vain for command " + std::to_string(type));
            const auto found = std::ranges::find(m_inbox, type, &practice::Message::type);
            practice::Message command = *found;
            m_inbox.erase(found);
            return command;
        }
        template <Velkor::HasFields Record>
        Record Take(std::uint8_t type, Record blank = {}) {
            const practice::Message command = Take(type);
            Velkor::MemoryReader reader = command.Read();
            Velkor::ReadFields(reader, blank);
            return blank;
        }
        int Count(std::uint8_t type) const { return static_cast<int>(std::ranges::count(m_inbox, type, &practice::Message::type)); }
        std::deque<practice::Message> TakeAll() { return std::exchange(m_inbox, {}); }
        void Forget() { m_inbox.clear(); }

        const std::string name;

    private:
        friend class WireTable;

        /// Waits until the platform has handled all commands that this player has sent. Then moves all commands of the game that have
        /// arrived for the player into the inbox.
        void Echo() {
            if (!m_isOnline) return;
            m_caller.client->QueryCareerStats("Echo");  // the answer takes the same way as the game's commands
            if (!m_caller.journal.Take("career 0")) throw std::runtime_error(name + " gets no echo");
            for (Pv2::Command command; m_game && m_game->commands.TryPopFront(command);)
                m_inbox.emplace_back(command.Type(), practice::Bytes(command.Content().begin(), command.Content().end()));
        }

        WireTable& m_table;
        Caller m_caller;
        std::optional<GameCaller> m_game;
        std::deque<practice::Message> m_inbox;
        bool m_isOnline = true;
    };

    explicit WireTable(const std::string& changes = {}, std::uint32_t seed = 7)
        : platform((Velkor::TickClock::DriveByHand(), practice::Options{.changes = changes, .seed = seed})) {}

    Guest& SignIn(const std::string& name) { return m_guests.emplace_back(*this, name); }

    /// Exchanges all commands that can arrive without the clock moving. A second round is needed if one player's command leads to commands
    /// for others.
    void Settle() {
        for (std::size_t round = 0; round < std::min<std::size_t>(m_guests.size(), 2); ++round) {
            for (Guest& guest : m_guests) guest.Echo();
        }
    }
    bool Await(const std::function<bool()>& condition, std::uint64_t patience = 120000) {
        if (condition()) return true;
        for (std::uint64_t waited = 0; Settle(), !condition(); waited += kStep) {
            if (waited >= patience) return false;
            Velkor::TickClock::Advance(kStep);
            platform.Run([](practice::Hub&) {});  // wakes the platform's thread, which then runs the timers that are due
        }
        return true;
    }
    void Pass(std::uint64_t time) {
        Await([] { return false; }, time);
    }

    std::size_t NumTables(const std::string& theme) {
        std::size_t tables = 0;
        platform.Run([&](practice::Hub& hub) { tables = practice::TableRoom::Of(hub, theme).Dealers().size(); });
        return tables;
    }

    practice::Platform platform;

private:
    std::list<Guest> m_guests;
};
