#pragma once
#include "core/EmptyType.h"
#include "net/CommandTable.h"
#include "practice/Address.h"
#include "practice/Player.h"
#include "practice/wire/Parts.h"

namespace practice {

/// One player's result of a round, as a room or the slot machine reports it. The player has already been paid.
struct Round {
    Player& player;
    std::uint32_t themeId;
    std::uint32_t stake;
    std::int64_t money;     // coins won; negative if the player has lost
    std::string hand = {};  // a word for the kind of hand, which missions and jackpots in practice/world can require
    int extraPoints = 0;    // added to the points that `money` gives in a contest

    std::uint32_t GameId() const { return themeId / 10000; }
};

/// What a player has lost at a table by leaving it: a penalty, a stake, or a hand that was played to its end for them.
struct Forfeit {
    const Player& player;
    const Room& room;
    std::int64_t coins;
    std::int64_t staked = 0;                      // what the player had already staked when they left
    std::optional<std::uint32_t> leastFine = {};  // the room's least penalty; empty if it has no penalties
};

/// A module's data for each player. The pointers to players stay valid as long as the platform exists.
template <class T>
using ByPlayer = std::map<const Player*, T>;

/// A part of the platform with a state of its own, such as the mailboxes or the contests. It is notified of what happens on the platform.
/// All functions run on the loop's thread. To add a module, derive a class from this one and register it in the same file:
///     const Module::Kind s_kind = Module::Kind::Of<Titles>("titles");
class Module {
public:
    using Kind = Registry<std::string, Module, Hub&>;

    explicit Module(Hub& hub) : m_hub(hub) {}
    virtual ~Module() = default;

    virtual void OnOpened() {}            // all modules exist now, so Hub::Find can find them
    virtual void OnArrived(Player&) {}    // the player has signed in, but the client's models aren't ready yet
    virtual void OnListening(Player&) {}  // called once per session, a second after the first request of the lobby's models
    virtual void OnGone(Player&) {}
    virtual void OnLoginCodeGiven(Player&) {}
    virtual void OnPhoneChecked(Player&) {}  // the player has verified their phone number
    virtual void OnContestWon(Player&) {}    // the player has won any prize of a contest
    virtual void OnRound(const Round&) {}
    virtual void OnForfeit(const Forfeit&) {}
    virtual void OnNewDay() {}  // called at midnight; use Calendar::Daily for other times
    virtual void OnBroadcast(const std::wstring& /*text*/, std::uint32_t /*colour: 0xRRGGBB*/) {}
    virtual void OnPutForward() {}  // the calendar has been moved forward

protected:
    Hub& m_hub;
};

/// The platform's side of one model of the client. The constructor names the address of the model's commands:
///     explicit Titles(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::PokerOperation, 59}) {}
/// `OnCommand` gets the model's own commands, without the one that wraps them. `Send` and `SendList` add it.
class ServicePart : public Module {
public:
    ServicePart(Hub& hub, Address address);

    virtual void OnCommand(Player& player, const Message& command) = 0;

protected:
    void Send(Player& player, const Message& command) const;
    /// Sends a list in parts of at most `perPart` items.
    template <class T, class Trailer = Velkor::EmptyType>
    void SendList(Player& player, std::uint8_t type, const std::vector<T>& items, std::size_t perPart, const Trailer& trailer = {}) const {
        SendParts(type, NextSerial(), items, perPart, trailer, [&](const Message& part) { Send(player, part); });
    }
    /// Returns the result with which a fault refuses the request; empty if there is no such fault. `answer` is the number of the answer.
    std::optional<std::uint32_t> Refusal(const Player& player, int answer) const;

    /// Calls the handler of a command, such as `void OnClaim(Player& player, const Claim& claim)`. Most modules do nothing else in
    /// OnCommand.
    template <class Part>
    void Dispatch(const Pv2::CommandTable<Part, Player&>& table, Player& player, const Message& command) {
        table.TryDispatch(static_cast<Part&>(*this), command.type, command.content, player);
    }

    const Address m_address;

private:
    std::uint32_t NextSerial() const;
};

/// The platform's side of a model at a table, whose commands are pass commands. Otherwise like `ServicePart`.
class PassPart : public Module {
public:
    PassPart(Hub& hub, int passType);

    virtual void OnCommand(Seat& seat, const Message& command) = 0;

protected:
    void Send(Seat& seat, const Message& command) const;
    std::optional<std::uint32_t> Refusal(const Player& player, int answer) const;

    template <class Part>
    void Dispatch(const Pv2::CommandTable<Part, Seat&>& table, Seat& seat, const Message& command) {
        table.TryDispatch(static_cast<Part&>(*this), command.type, command.content, seat);
    }

    const int m_passType;
};

}
