#pragma once
#include <algorithm>
#include <optional>

#include "practice/Player.h"

namespace practice {

/// One place at a table.
struct Chair {
    /// The money of a player who has left, as long as they can still win or lose.
    struct LastHand {
        // The chair's `total` and `staked` when the player left. Later, what the house pays for them is subtracted from this `total`.
        std::int64_t total = 0, staked = 0;
        std::optional<std::uint32_t> limit = {};  // most that the player can still lose; empty if that is all their money
        bool isHeld = false;                      // the player has paid `limit` in advance, and gets back what is left of it
    };

    bool IsTaken() const { return player; }
    bool IsPlayedByBot() const { return player && !seat; }
    std::uint32_t Money() const { return purse.value_or(OwnMoney()); }
    /// Returns what the player can still lose. If they have left, the house pays for losses beyond that.
    std::uint32_t OwnMoney() const {
        const std::uint32_t all = player ? player->Money() : 0;
        if (!lastHand || !lastHand->limit) return all;
        return lastHand->isHeld ? *lastHand->limit : std::min(*lastHand->limit, all);
    }
    void Send(const Message& command) const {
        if (seat) seat->Send(command);
    }

    int index = 0;
    // The player or bot whose money is at stake; null if the chair is free. It can also be a player who has left.
    Player* player = nullptr;
    Seat* seat = nullptr;  // null if a bot plays here, or if the player has left
    // Number of the player in this room, not the account id. It is always above 100, because lower numbers mean a free chair to clients.
    std::uint32_t id = 0;
    bool hasLeft = false;                     // the player has left during this game, which goes on without them
    bool isAway = false;                      // the client has reported that it is in the background, where it doesn't answer
    bool isAutomatic = false;                 // automatic play is on, so the table waits only briefly for a decision
    std::int64_t total = 0;                   // coins won or lost in this game
    std::int64_t staked = 0;                  // what the player has paid in this round, before its result
    std::optional<std::uint32_t> purse = {};  // what the others can still win from this chair after its player has left
    std::optional<LastHand> lastHand = {};
    std::uint32_t accountId = 0;  // account of the player who sat down here, also after a bot has replaced them
};

/// A set of chairs at one table, with a bit for each.
using Chairs = unsigned;
constexpr Chairs kAllChairs = ~0u;
constexpr Chairs Only(int index) { return 1u << index; }
inline Chairs Only(const Chair& chair) { return Only(chair.index); }
inline Chairs AllBut(const Chair& chair) { return ~Only(chair); }

}
