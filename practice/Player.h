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

/// A player's place in a room. It may outlast the link: a room can keep it for a player who comes back.
struct Seat {
    static constexpr std::uint32_t kAway = ~0u;

    void Send(const Message& command);         // to the game's client; nothing while the player is away
    void SendPass(const Message& command);     // to what stands beside the game: chat, roulette, services' models
    void Expel(Pv2::LeaveGameReason reason);   // asks the client to leave
    void Remove(Pv2::LeaveGameReason reason);  // tells it that it is out; the seat is gone
    bool IsHere() const { return index != kAway; }

    Room& room;
    Player& player;
    std::uint32_t index = kAway;                        // how the client names this game
    std::set<Pv2::ChannelId> channels = {};             // of chat, that the player listens to here
    std::function<void(const Message&)> listener = {};  // takes the client's place where a test plays games by the thousand
    std::int64_t unshown = 0;                           // coins that results have moved here, until his client has shown them
    std::vector<Message> overtaken = {};                // commands that the next one goes before
    std::uint64_t paidAt = 0, spokeAt = 0;              // by the clock's ticks: the last result, and his last command to the game
};

/// Somebody with an account, online or not.
class Player {
public:
    static constexpr std::uint32_t kMostGames = 8;

    Player(Hub& hub, Account account);

    bool IsOnline() const { return base; }
    void Send(const Message& message);  // a command of the base server; nothing while offline
    void SendFromService(Pv2::ServiceType service, const Message& command);
    void SendFromGame(Seat& seat, Message command);
    void SendEvent(const Pv2::ServiceEventPtr& event);

    std::uint32_t Money(Pv2::CurrencyType type = Pv2::CurrencyType::Coin) const;
    void Pay(std::int64_t amount, Pv2::CurrencyType type = Pv2::CurrencyType::Coin);  // a negative amount is taken
    bool Exchange(Pv2::CurrencyType source, Pv2::CurrencyType target, std::int32_t amount);

    Career CareerIn(std::uint32_t gameId) const;

    void SignIn(Link& link);  // ends an earlier stay
    void SignOut(const Link& link);
    void CheckPhone();  // he has done it on the member site
    void Join(Room* room, const std::string& name);
    void Leave(std::uint32_t index);
    void LeaveAll();

    Seat* FindSeat(std::uint32_t index) const;
    Seat* FindSeat(const Room& room) const;
    const std::vector<std::unique_ptr<Seat>>& Seats() const { return m_seats; }
    void Drop(Seat& seat);

    /// What web pages and the account server take in place of name and password: a kind in two digits, and the code's 32 bytes.
    std::string LoginCode() const;
    /// The 67 bytes that come with a proof, and that the account server wants to see again.
    static Bytes ProofData(std::uint32_t proof);

    Account account;
    std::map<std::uint32_t, Career> careers;  // by game id
    std::string code;
    std::uint32_t entryKey = 0;  // from the account server: opens the login server without the password
    std::uint32_t baseKey = 0;   // from the login server: opens the base server
    std::uint32_t proof = 0;     // from a verification server: the last code was right; 0: none was
    Link* login = nullptr;       // the link that waits for the arrival at the base server
    Link* base = nullptr;        // the link that the player is online with

private:
    void SendOvertaken(Seat& seat);
    void SendUserInfo();
    void LoseGames();  // rooms that keep seats keep them
    std::uint32_t FreeIndex() const;
    std::vector<Pv2::Currency> Currencies() const;

    Hub& m_hub;
    std::vector<std::unique_ptr<Seat>> m_seats;
};

}
