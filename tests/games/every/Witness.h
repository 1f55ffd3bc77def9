#pragma once
#include <map>
#include <optional>
#include <set>

#include "engine/widgets/MenuItem.h"
#include "tests/support/InLobby.h"

/// Compares after every frame what the platform knows about the player with what the player sees. It complains if
/// - the player is in a room or at a table, but the screen shows neither that nor a wait for it, and the app hasn't asked to leave;
/// - leaving a table has cost more coins than the message box had said. If the player wasn't asked, a letter must report the
///   cost. In a room with penalties, the cost may then be no more than the least penalty.
/// It doesn't complain about what is still on its way to the app.
class Witness {
public:
    explicit Witness(const InLobby& player) : m_player(player) {}

    void Hear(const practice::Heard& message);  // call it for each command on the link
    void Look();                                // call it after every frame
    std::string TakeComplaint();                // returns the first complaint, with the texts on the screen; empty if there is none

    /// True if the app has asked to leave this seat. `seat` is the number by which the client knows it. If the request was lost, the player
    /// still has the seat.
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
    std::uint64_t m_tick = 0, m_time = 0;  // `m_time` stands still while the player is in another app, or signed out

    std::set<std::uint32_t> m_wantedToLeave;  // seats that the app has asked to leave
    // Rooms that have kept the player although the app has asked to leave. It isn't the app's fault what that costs.
    std::set<std::string> m_deafRooms;
    // Seats that the screen doesn't show, each with the time by which it must.
    std::map<std::uint32_t, std::uint64_t> m_unseen;
    std::set<std::uint32_t> m_tables;  // seats at tables

    const engine::MenuItem* m_pressed = nullptr;  // the OK button that the player is pressing; may be deleted
    std::string m_question;                       // text of the message box on the screen
    std::string m_confirmed;                      // last question that was confirmed at this table and names what leaving costs
};
