#pragma once
#include <map>
#include <optional>
#include <set>

#include "engine/widgets/MenuItem.h"
#include "tests/support/InLobby.h"

/// Compares after every frame what the platform knows of the player with what he sees. It complains when
/// - he sits at a table or stands in a room, sees neither that nor a wait for it, and hasn't asked to leave;
/// - leaving has cost him more coins than the question named that he had confirmed; or where he had confirmed none, more than the room's
///   least fine, or what no letter tells him.
/// What is still under way to the app is no reason to complain.
class Witness {
public:
    explicit Witness(const InLobby& player) : m_player(player) {}

    void Hear(const practice::Heard& message);  // whatever passes the link
    void Look();                                // after every frame
    std::string TakeComplaint();                // the first one, with what the screen said then; empty: none

    /// The seat's number is the one that the client has for it. An answer may be lost, so he may still have it.
    bool HasAskedToLeave(std::uint32_t seat) const { return m_wantedToLeave.contains(seat); }

private:
    struct Place {
        std::string room;
        std::uint32_t gameId, seat;
        bool hasTable;
    };
    struct Loss {
        std::string room;
        std::int64_t coins, staked;
        std::optional<std::uint32_t> leastFine;
        bool isInLetter;
    };
    class Losses;

    void LookAtBox();
    void LookAtPlace(const Place& place, std::uint64_t timeToArrive);
    void Judge(const Loss& loss);
    bool Sees(const Place& place) const;
    void Complain(const std::string& what);

    const InLobby& m_player;
    std::string m_complaint;
    std::uint64_t m_tick = 0, m_time = 0;  // the second stands still while he is in another app, or signed out

    std::set<std::uint32_t> m_wantedToLeave;          // seats
    std::set<std::string> m_deafRooms;                // that kept him all the same: what comes of it is their doing
    std::map<std::uint32_t, std::uint64_t> m_unseen;  // until when each of these seats may stay so
    std::set<std::uint32_t> m_tables;                 // seats that have a table

    const engine::MenuItem* m_pressed = nullptr;  // the OK button under his finger; it may be gone
    std::string m_question;                       // of the box that he sees
    std::string m_confirmed;                      // at this table, the last one that names a price for leaving it
};
