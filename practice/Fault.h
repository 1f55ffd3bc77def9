#pragma once
#include <cstdint>
#include <string>

#include "practice/Address.h"

namespace practice {

/// Something that goes wrong on purpose, once or as often as asked, for one user or whoever comes.
struct Fault {
    enum Kind {
        Refuse,       // says no: a login's denial (command 1), a transfer's result (17 of "login"), a join's (18 of "base"), a web status
        Delay,        // milliseconds before the frame leaves; those behind it wait too
        Cut,          // the link is closed after so many more bytes, counted from the frame's first
        Reset,        // the same, as a connection that broke
        Slow,         // bytes a second, from the frame on
        LyingLength,  // the length that the frame's header tells
        ShortRecord,  // bytes that are left of the payload; the header tells the truth
        Silence,      // instead of the frame, and from then on, nothing is sent or heard; the connection stands
        Ignore,       // the request is never dealt with: `command` is its own, as 18 (join) and 19 (leave) of "base"
        Vanish,       // as Reset for the client, who has left his network; the server of a link only notices the silence, later
    };
    static constexpr int kAnyCommand = -1;

    Kind kind = Refuse;
    std::uint32_t value = 0;
    std::string server = "base";  // "login", "base", "account", "web", ...
    int command = kAnyCommand;    // of the frame that is about to leave; the first one is the answer to the login, 1
    std::string user = {};        // an account, or a path of "web"; empty: any
    int times = 1;                // 0: until the faults are cleared
};

/// The same for one answer of a service or of a pass command.
struct ServiceFault {
    enum Kind {
        Lose,      // it isn't sent; what it reports has happened
        Refuse,    // the request fails with this result, where the answer has one
        CutShort,  // bytes that are left of its content
        Delay,     // milliseconds; what is behind it waits too
    };

    Kind kind = Lose;
    Address address = {};
    int command = Fault::kAnyCommand;  // of the answer, inside its wrapping
    std::uint32_t value = 0;
    std::string user = {};
    int times = 1;
};

/// The same for one command of a game's server.
struct GameFault {
    enum Kind {
        Lose,
        Delay,   // milliseconds; what is behind it waits too
        Behind,  // the next command that the same player gets from the game goes before it; after a second it goes in any case
        Repeat,
        CutShort,  // bytes that are left of its content
        SetByte,   // the one at `offset`
        Refuse,    // a seat: `command` is the client's request for one, `value` the reason, where the answer has one
    };

    Kind kind = Lose;
    std::string game = {};  // its name in the world
    int command = Fault::kAnyCommand;
    std::uint32_t value = 0;
    std::uint32_t offset = 0;
    std::string user = {};
    int times = 1;
};

}
