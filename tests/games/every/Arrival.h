#pragma once
#include <random>

#include "tests/games/every/Visits.h"

namespace PvMobile {
class LoginStage;
}

/// What a restless player does at the login stage, with the platform's accounts, other apps and the network. Each act gives its name.
/// It throws when
/// - the button to sign in does nothing,
/// - somebody else is signed in than he whose account was typed, or who was there before the app began anew or lost its link,
/// - a password shows.
class Arrival {
public:
    Arrival(Visits& visits, std::mt19937& chance);

    static PvMobile::LoginStage* Stage();  // null: he is elsewhere

    std::string TypeLogin();    // with a right password or a wrong one, and sometimes he waits for what comes of it
    std::string FillForm();     // whatever fields show
    std::string HandOver();     // another app signs somebody in, with a good key or a used one
    std::string UseFacebook();  // that answers in any way, or not at all
    std::string SpoilServer();
    std::string LoseNetwork();  // until `FindNetwork`
    std::string FindNetwork();

    // From the lobby. Whoever was there must be again, unless he signs out.
    std::string StartAnew();  // the whole app
    std::string LoseLink();   // the platform may not notice
    std::string SignOut();

    void Look() const;  // after every act

private:
    int Below(std::size_t count) { return static_cast<int>(m_chance() % count); }
    template <class List>
    auto OneOf(const List& list) {
        return list[Below(std::size(list))];
    }
    bool IsFree() const;   // the stage, for the next tap
    bool HasSeat() const;  // which he would pay for, and nobody could tell him
    void AwaitOutcome(const std::string& user, const std::string& why);

    Visits& m_visits;
    InLobby& m_player = m_visits.player;
    std::mt19937& m_chance;
    bool m_isHandedOver = false;  // his stay: the next start is his who typed last
};
