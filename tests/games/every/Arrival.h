#pragma once
#include <random>

#include "tests/games/every/Visits.h"

namespace PvMobile {
class LoginStage;
}

/// Random acts around signing in, with several accounts, other apps and a bad network. Each function returns a description of what it has
/// done, or an empty text if the act isn't possible at the moment. They throw if
/// - the login button does nothing,
/// - another account is signed in than the one that was typed or handed over, or that was there before the app restarted or lost its link,
/// - a password is visible.
class Arrival {
public:
    Arrival(Visits& visits, std::mt19937& chance);

    static PvMobile::LoginStage* Stage();  // null unless the login stage is running

    std::string TypeLogin();    // types the right password or a wrong one; sometimes waits for the result
    std::string FillForm();     // types into all visible text fields
    std::string HandOver();     // another app signs a player in, with a valid check key or an invalid one
    std::string UseFacebook();  // Facebook answers in any way, or not at all
    std::string SpoilServer();
    std::string LoseNetwork();  // the network stays lost until `FindNetwork`
    std::string FindNetwork();

    // These acts end the session. Except after `SignOut`, the app usually signs the same player in again.
    std::string StartAnew();  // imitates a restart of the app
    std::string LoseLink();   // the platform may not notice
    std::string SignOut();

    void Look() const;  // call it after every act; throws if a password is visible

private:
    int Below(std::size_t count) { return static_cast<int>(m_chance() % count); }
    template <class List>
    auto OneOf(const List& list) {
        return list[Below(std::size(list))];
    }
    bool IsFree() const;  // true if the login stage accepts taps
    // True if the player has joined any game. Signing in as somebody else could then cost them money without a message.
    bool HasSeat() const;
    void AwaitOutcome(const std::string& user, const std::string& why);

    Visits& m_visits;
    InLobby& m_player = m_visits.player;
    std::mt19937& m_chance;
    // True if another app may have signed the current player in. When the app restarts, it may sign in somebody else.
    bool m_isHandedOver = false;
};
