#pragma once
#include <set>

#include "net/PlatformEnums.h"
#include "net/chat/ThemeChat.h"
#include "net/client/ServiceEvent.h"
#include "practice/Career.h"
#include "practice/World.h"
#include "practice/wire/Link.h"

namespace practice {

class Player;
class Room;

/// A player's membership of a room. The place at a table is a `Chair`. A room can keep the seat of a player who has lost the connection, so
/// that they can come back.
struct Seat {
    static constexpr std::uint32_t kAway = ~0u;

    void Send(const Message& command);         // sends a command of the game; does nothing while the player is away
    void SendPass(const Message& command);     // sends a command that isn't the game's own, such as one of the chat
    void Expel(Pv2::LeaveGameReason reason);   // asks the client to leave
    void Remove(Pv2::LeaveGameReason reason);  // tells the client that the player has been removed, and destroys the seat
    bool IsHere() const { return index != kAway; }

    Room& room;
    Player& player;
    std::uint32_t index = kAway;             // number by which the client knows this game
    std::set<Pv2::ChannelId> channels = {};  // chat channels that the player has subscribed to in this room
    // If set, it gets the game's commands instead of the client. Tests use this to play without a client.
    std::function<void(const Message&)> listener = {};
    std::int64_t unshown = 0;               // coins won or lost in this room that the client hasn't shown to the player yet
    std::vector<Message> overtaken = {};    // commands that a `GameFault::Behind` holds back
    std::uint64_t paidAt = 0, spokeAt = 0;  // tick clock: time of the last result, and of the player's last command to the game
};

/// Somebody with an account, online or not.
class Player {
public:
    static constexpr std::uint32_t kMostGames = 8;

    Player(Hub& hub, Account account);

    bool IsOnline() const { return base; }
    void Send(const Message& message);  // sends a command of the base server; does nothing while the player is offline
    void SendFromService(Pv2::ServiceType service, const Message& command);
    void SendFromGame(Seat& seat, Message command);
    void SendEvent(const Pv2::ServiceEventPtr& event);

    std::uint32_t Money(Pv2::CurrencyType type = Pv2::CurrencyType::Coin) const;
    void Pay(std::int64_t amount, Pv2::CurrencyType type = Pv2::CurrencyType::Coin);  // a negative amount is taken away
    bool Exchange(Pv2::CurrencyType source, Pv2::CurrencyType target, std::int32_t amount);

    Career CareerIn(std::uint32_t gameId) const;

    void SignIn(Link& link);  // also ends an earlier session of the player
    void SignOut(const Link& link);
    void CheckPhone();  // marks the phone number as verified; a web page of web/Members.cpp calls this
    void Join(Room* room, const std::string& name);
    void Leave(std::uint32_t index);
    void LeaveAll();

    Seat* FindSeat(std::uint32_t index) const;
    Seat* FindSeat(const Room& room) const;
    const std::vector<std::unique_ptr<Seat>>& Seats() const { return m_seats; }
    void Drop(Seat& seat);

    /// The login code, by which web pages and the account server recognise the player: two digits for its kind, then `code` in hexadecimal.
    std::string LoginCode() const;
    /// 67 bytes that a verification server sends together with `proof`. The client has to show them to the account server.
    static Bytes ProofData(std::uint32_t proof);

    Account account;
    std::map<std::uint32_t, Career> careers;  // by game id
    std::string code;
    std::uint32_t entryKey = 0;  // check key, from the account server; replaces the password at the next login
    std::uint32_t baseKey = 0;   // key from the login server, for signing in to the base server
    std::uint32_t proof = 0;     // number from a verification server for a correct verification code; 0 if the player has typed none
    Link* login = nullptr;       // connection to the login server, until the player has reached the base server
    Link* base = nullptr;        // connection to the base server; null while the player is offline

private:
    void SendOvertaken(Seat& seat);
    void SendUserInfo();
    void LoseGames();  // called when the player's session ends; each room decides whether it keeps the seat
    std::uint32_t FreeIndex() const;
    std::vector<Pv2::Currency> Currencies() const;

    Hub& m_hub;
    std::vector<std::unique_ptr<Seat>> m_seats;
};

}
