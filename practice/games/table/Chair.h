#pragma once
#include <algorithm>
#include <optional>

#include "practice/Player.h"

namespace practice {

/// One place at a table.
struct Chair {
    /// The hand of who has left, while it is played on for him.
    struct LastHand {
        std::int64_t total = 0, staked = 0;       // the chair's, as he left
        std::optional<std::uint32_t> limit = {};  // what he can still lose, where that isn't all his money
        bool isHeld = false;                      // it was taken from him, and he gets back what is left
    };

    bool IsTaken() const { return player; }
    bool IsPlayedByBot() const { return player && !seat; }
    std::uint32_t Money() const { return purse.value_or(OwnMoney()); }
    /// What he can still lose himself. For who has left, the house pays the rest.
    std::uint32_t OwnMoney() const {
        const std::uint32_t all = player ? player->Money() : 0;
        if (!lastHand || !lastHand->limit) return all;
        return lastHand->isHeld ? *lastHand->limit : std::min(*lastHand->limit, all);
    }
    void Send(const Message& command) const {
        if (seat) seat->Send(command);
    }

    int index = 0;
    Player* player = nullptr;  // whose money is at stake, a bot's or a player's, also after he has left; null: the chair is free
    Seat* seat = nullptr;      // the client that plays here
    std::uint32_t id = 0;      // in this room: above 100, and not the account's
    bool hasLeft = false;      // in this game; a bot plays on
    bool isAway = false;       // in another app, as far as his client tells: there it says nothing
    bool isAutomatic = false;  // his client plays by itself, so the table waits only briefly for a decision
    std::int64_t total = 0;    // won or lost in this game
    std::int64_t staked = 0;   // taken in this round, before its result
    std::optional<std::uint32_t> purse = {};  // what the others can still win here, once he has left
    std::optional<LastHand> lastHand = {};
    std::uint32_t accountId = 0;  // of who sat down here, also when a bot has taken over from him
};

/// Some chairs of a table, a bit for each.
using Chairs = unsigned;
constexpr Chairs kAllChairs = ~0u;
constexpr Chairs Only(int index) { return 1u << index; }
inline Chairs Only(const Chair& chair) { return Only(chair.index); }
inline Chairs AllBut(const Chair& chair) { return ~Only(chair); }

}
