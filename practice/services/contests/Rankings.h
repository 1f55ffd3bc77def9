/*
 * Keeps clients informed of the rankings: it answers their commands and, as a ContestWatcher,
 * passes on events. Both ways share the functions that take a channel and a contest, so what
 * answers a request can also be pushed to the open channels.
 */
#pragma once
#include "models/wire/contests/RankingRecords.h"
#include "practice/services/contests/Contests.h"

namespace practice {

/// Sends clients the rankings of the contests. The rooms, the lobby and the slot machine each have a channel for them, with the same
/// commands.
class Rankings : public Module, private ContestWatcher {
public:
    explicit Rankings(Hub& hub);

    // The slot machine's commands have to be handed over here, because the constructor serves only
    // rooms and the lobby.
    void OnSlotCommand(Player& player, const Message& command) { OnCommand({Channel::OfSlot, &player}, command); }

    void OnOpened() override;
    void OnGone(Player& player) override;

private:
    // Says who asked and where. One player can have several channels at once, for example in a
    // room and in the lobby.
    struct Channel {
        enum Kind { OfRoom, OfLobby, OfSlot };

        Kind kind;
        Player* player;
        // Set only for OfRoom. RefreshRooms relies on that to tell rooms from the other kinds.
        const Room* room = nullptr;

        bool Lists(const Contest& contest) const;
        Seat* FindSeat() const { return room ? player->FindSeat(*room) : nullptr; }
        // Compares all three members, which lets SendList recognise a repeated request.
        bool operator==(const Channel&) const = default;
    };
    using Answer = void (Rankings::*)(const Channel&, const Contest&) const;

    void OnCommand(const Channel& channel, const Message& command);
    void SendList(const Channel& channel);

    void SendStart(const Channel& channel, const Contest& contest) const;
    void SendScore(const Channel& channel, const Contest& contest) const;
    void SendRanks(const Channel& channel, const Contest& contest) const;
    void SendPlayerRank(const Channel& channel, const Contest& contest) const;
    void SendRoundScore(const Channel& channel, const Contest& contest) const;
    void SendDescriptions(const Channel& channel, const Contest& contest) const;
    void SendAwards(const Channel& channel, const Contest& contest) const;
    void SendMultiple(const Channel& channel, const Contest& contest) const;
    // Reads the result from the player's lastRound, so it must be called after the round has been
    // counted and before the next one.
    void SendWin(const Channel& channel, const Contest& contest) const;
    void SendAttack(const Channel& channel, const Contest& contest) const;
    void SendTickets(const Channel& channel, const Contest& contest) const;
    void SendResult(const Channel& channel, const Contest& contest) const;

    void OnScored(const Contest& contest, Player& player) override;
    void OnBegun(const Contest& contest) override { Push(contest, &Rankings::SendStart); }
    // Runs at both the start and the end of the multiplied time.
    void OnMultipleChanged(const Contest& contest) override { Push(contest, &Rankings::SendMultiple); }
    void OnEnded(const Contest& contest) override { Push(contest, &Rankings::SendResult); }
    void RefreshRooms();

    void Push(const Contest& contest, Answer answer) const;
    void Deliver(const Channel& channel, const Message& command) const;
    template <class... Values>
    void Send(const Channel& channel, Pv2::RankingCode::Answer code, const Values&... values) const {
        Deliver(channel, Message::Of(code, values...));
    }
    template <class T, class Trailer>
    void SendLines(const Channel& channel, Pv2::RankingCode::Answer code, const std::vector<T>& lines, const Trailer& trailer) const;

    // Null until OnOpened.
    Contests* m_contests = nullptr;
    std::vector<Channel> m_open;  // channels on which a client has requested the list of rankings
};

}
