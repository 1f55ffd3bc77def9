#pragma once
#include "models/wire/table/JackPotRecords.h"
#include "practice/Module.h"
#include "practice/Room.h"

namespace practice {

/// The jackpots of rooms. A room has at most one. It grows with the stakes of the rounds that the room reports.
class JackPots : public PassPart {
public:
    explicit JackPots(Hub& hub);

    /// Pays the room's jackpot to the player, and announces it. Returns the amount; 0 if the room has no jackpot.
    std::uint32_t Win(Player& player, const Room& room);
    /// Announces that the player has won the room's jackpot. Returns the amount, which the room must pay; 0 if the room has no jackpot.
    std::uint32_t Claim(Player& player, const Room& room);
    std::uint32_t ValueIn(const Room& room) const;
    std::uint32_t LeastStakeIn(const Room& room) const;
    std::vector<Pv2::JackPotInfo> Describe() const;  // returns all jackpots, for the lobby

    void OnCommand(Seat& seat, const Message& command) override;
    void OnRound(const Round& round) override;

private:
    struct Plan {
        std::wstring name;
        std::string theme, game;  // name of one room, or of a game for all of its rooms
        std::string hand;         // the kind of hand that wins the jackpot (`Round::hand`); if empty, the room calls Win or Claim
        std::uint32_t start = 100000;
        std::uint32_t share = 2;                   // percent of each stake that go to the jackpot, at least one coin
        std::uint32_t minStake = 0, maxStake = 0;  // only stakes between these count; 0 means no limit

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Pot {
        Plan plan;
        const Room* room;
        std::uint32_t id;
        std::uint32_t value;

        Pv2::JackPotSetting Setting() const;
        Pv2::JackPotValue Value() const { return {id, value}; }
        Pv2::JPValueInfo LobbyValue() const { return {id, room->GetTheme().name, id, value}; }
    };

    void SendValue(const Pot& pot) const;
    void SendRoom(const Pot& pot, const Message& command) const;
    void SendLobby(const Message& command) const;

    std::map<std::uint32_t, Pot> m_pots;  // by theme id
};

}
