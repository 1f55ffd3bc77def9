#pragma once
#include "core/EmptyType.h"
#include "net/CommandTable.h"
#include "practice/Address.h"
#include "practice/Player.h"
#include "practice/wire/Parts.h"

namespace practice {

/// What a room reports of one player's finished round. The room has paid him itself.
struct Round {
    Player& player;
    std::uint32_t themeId;
    std::uint32_t stake;
    std::int64_t money;     // won; lost when negative
    std::string hand = {};  // a word for the kind of hand, which the world's missions and jackpots may ask for
    int extraPoints = 0;    // in a contest, on top of what the money gives

    std::uint32_t GameId() const { return themeId / 10000; }
};

/// What a player has lost by a table that he left: a fine, a bet, or the hand that was played on for him.
struct Forfeit {
    const Player& player;
    const Room& room;
    std::int64_t coins;
    std::int64_t staked = 0;                      // that lay on the table when he paid to leave it
    std::optional<std::uint32_t> leastFine = {};  // of the room; none: it has no fines
};

/// What a module keeps for each account. Players live as long as the platform.
template <class T>
using ByPlayer = std::map<const Player*, T>;

/// Something of the platform that keeps state and hears what happens. A new one is one file: a class like this, and its entry
/// `const Module::Kind s_kind = Module::Kind::Of<Titles>("titles");`. Everything runs on the loop's thread.
class Module {
public:
    using Kind = Registry<std::string, Module, Hub&>;

    explicit Module(Hub& hub) : m_hub(hub) {}
    virtual ~Module() = default;

    virtual void OnOpened() {}            // every other module exists now: Hub::Find
    virtual void OnArrived(Player&) {}    // signed in; no model listens yet
    virtual void OnListening(Player&) {}  // once a stay, a second after the first request of the lobby's models
    virtual void OnGone(Player&) {}
    virtual void OnLoginCodeGiven(Player&) {}
    virtual void OnPhoneChecked(Player&) {}  // on the member pages
    virtual void OnContestWon(Player&) {}    // any of its prizes
    virtual void OnRound(const Round&) {}
    virtual void OnForfeit(const Forfeit&) {}
    virtual void OnNewDay() {}  // midnight; other hours: Calendar::Daily
    virtual void OnBroadcast(const std::wstring& /*text*/, std::uint32_t /*colour: 0xRRGGBB*/) {}
    virtual void OnPutForward() {}  // the calendar

protected:
    Hub& m_hub;
};

/// The module behind one model of the client: `Titles(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::PokerOperation, 59}) {}`.
/// The commands here are the inner ones.
class ServicePart : public Module {
public:
    ServicePart(Hub& hub, Address address);

    virtual void OnCommand(Player& player, const Message& command) = 0;

protected:
    void Send(Player& player, const Message& command) const;
    /// In parts, under a new serial.
    template <class T, class Trailer = Velkor::EmptyType>
    void SendList(Player& player, std::uint8_t type, const std::vector<T>& items, std::size_t perPart, const Trailer& trailer = {}) const {
        SendParts(type, NextSerial(), items, perPart, trailer, [&](const Message& part) { Send(player, part); });
    }
    /// The result that a fault wants in this answer.
    std::optional<std::uint32_t> Refusal(const Player& player, int answer) const;

    /// The whole of most parts' OnCommand. The handlers: `void OnClaim(Player& player, const Claim& claim)`.
    template <class Part>
    void Dispatch(const Pv2::CommandTable<Part, Player&>& table, Player& player, const Message& command) {
        table.TryDispatch(static_cast<Part&>(*this), command.type, command.content, player);
    }

    const Address m_address;

private:
    std::uint32_t NextSerial() const;
};

/// The same for a model that talks in pass commands at a table.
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
