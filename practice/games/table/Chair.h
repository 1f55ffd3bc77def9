#pragma once
#include <optional>

#include "practice/Player.h"

namespace practice {

/// One place at a table.
struct Chair {
    bool IsTaken() const { return player; }
    bool IsPlayedByBot() const { return player && !seat; }
    std::uint32_t Money() const { return held ? *held : player ? player->Money() : 0; }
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
    std::optional<std::uint32_t> held = {};  // all that the chair can still lose, where some was held back
    std::uint32_t accountId = 0;             // of who sat down here, also when a bot has taken over from him
};

/// Some chairs of a table, a bit for each.
using Chairs = unsigned;
constexpr Chairs kAllChairs = ~0u;
constexpr Chairs Only(int index) { return 1u << index; }
inline Chairs Only(const Chair& chair) { return Only(chair.index); }
inline Chairs AllBut(const Chair& chair) { return ~Only(chair); }

}
