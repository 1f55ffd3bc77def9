#pragma once
#include <functional>
#include <ostream>
#include <string>
#include <vector>

#include "practice/Hub.h"
#include "tests/support/InLobby.h"

/// Something that a player buys, sells, claims, sends or chooses in the lobby, and the service that does it for him.
struct DeedRow {
    static const std::vector<DeedRow>& All();  // Deeds.cpp

    std::string name;  // of its tests: letters and digits
    PvMobile::LOBBY_LAYER_TYPE page;
    std::function<void(InLobby&)> reach = {};  // from there to the button
    std::string button;
    bool asks = false;  // before it is done

    practice::Address service;
    std::optional<practice::Address> keeper = {};  // tells then what he has; empty: the same service
    int answer;                                    // the service's command that says how it went
    std::uint32_t refusal = 1;                     // a usual one

    std::string changes = {};                               // to the world: so much to do that no try runs out of it
    std::function<void(practice::Platform&)> prepare = {};  // before each try, where that can't be

    std::int64_t worth;                                    // what it changes …
    std::function<std::int64_t(practice::Hub&)> sum = {};  // … this by; empty: the player's coins
};

inline void PrintTo(const DeedRow& row, std::ostream* out) { *out << row.name; }
