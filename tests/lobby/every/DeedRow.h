#pragma once
#include <functional>
#include <ostream>
#include <string>
#include <vector>

#include "practice/Hub.h"
#include "tests/support/InLobby.h"

/// Something that a player does in the lobby, such as buying, claiming or sending something. The tests of
/// EveryDeedTest.cpp try each row.
struct DeedRow {
    static const std::vector<DeedRow>& All();  // defined in Deeds.cpp

    std::string name;  // part of the tests' names: letters and digits only
    PvMobile::LOBBY_LAYER_TYPE page;
    std::function<void(InLobby&)> reach = {};  // goes from the page to the button; empty if nothing is needed
    std::string button;
    bool asks = false;  // true if the player must confirm the action in a message box

    practice::Address service;
    // The service that reports afterwards what the player has; empty if `service` itself does this.
    std::optional<practice::Address> keeper = {};
    int answer;                 // the service's command with the result
    std::uint32_t refusal = 1;  // the result code of a typical refusal

    // Changes to the practice platform's world. The tests repeat the action many times. Where needed, the changes provide enough money,
    // items or tasks for that.
    std::string changes = {};
    // Called before each attempt, to provide what `changes` can't.
    std::function<void(practice::Platform&)> prepare = {};

    std::int64_t worth;                                    // by how much the action changes the result of `sum`
    std::function<std::int64_t(practice::Hub&)> sum = {};  // counts what the action changes; empty for the player's coins
};

inline void PrintTo(const DeedRow& row, std::ostream* out) { *out << row.name; }
