#pragma once
#include <cstdint>
#include <string>

#include "practice/Address.h"

namespace practice {

/// A fault of a server's connection: it happens to a frame that the server sends, or to a request that it receives. What `value` means
/// depends on the kind.
struct Fault {
    enum Kind {
        // The server refuses a request. `value` is the result in its answer, if it has one, or the HTTP status of a web page. `command` is
        // the number of the answer: 1 for a login, 17 if the server "login" refuses the transfer to the base server, 18 if "base" refuses
        // to let the player join a room.
        Refuse,
        Delay,        // the frame is sent `value` milliseconds later; frames behind it wait, too
        Cut,          // the connection is closed after `value` bytes, counted from the start of the frame
        Reset,        // as `Cut`, but with a TCP reset
        Slow,         // from this frame on, only `value` bytes are sent per second
        LyingLength,  // the frame's header names a wrong length, which is `value`
        ShortRecord,  // only the first `value` bytes of the payload are sent, and the header names this length
        Silence,      // from this frame on, nothing is sent or received, but the connection stays open for a while
        Ignore,       // the server ignores a request; `command` is the request's number, such as 18 (join) or 19 (leave) of "base"
        // The client loses its network. It sees a `Reset`, but the server only notices later that the client has become silent.
        Vanish,
    };
    static constexpr int kAnyCommand = -1;

    Kind kind = Refuse;
    std::uint32_t value = 0;
    std::string server = "base";  // "login", "base", "account", "web", ...
    int command = kAnyCommand;    // number of the command that the fault happens to; 0 for "web"
    std::string user = {};        // name of an account, or a path of "web"; empty means any
    int times = 1;                // how often the fault happens; 0 means until the faults are cleared
};

/// A fault of a command that a module sends, usually as an answer: a service's command or a pass command.
struct ServiceFault {
    enum Kind {
        Lose,      // the answer isn't sent, but the request has been carried out
        Refuse,    // the request is refused; `value` is the result in the answer, if it has one
        CutShort,  // only the first `value` bytes of the content are sent
        Delay,     // the answer is sent `value` milliseconds later; commands behind it wait, too
    };

    Kind kind = Lose;
    Address address = {};
    int command = Fault::kAnyCommand;  // number of the answer itself, not of the command that wraps it
    std::uint32_t value = 0;
    std::string user = {};
    int times = 1;
};

/// A fault of a command that a game's server sends, or of a request that it receives.
struct GameFault {
    enum Kind {
        Lose,
        Delay,   // the command is sent `value` milliseconds later; commands behind it wait, too
        Behind,  // the command is held back until the player gets the next one from the game, but for a second at most
        Repeat,
        CutShort,  // only the first `value` bytes of the content are sent
        SetByte,   // the byte at `offset` is replaced with `value`
        // The game refuses a request, such as one for a seat or a bet. `command` is the request's number, `value` the reason if the answer
        // has one.
        Refuse,
    };

    Kind kind = Lose;
    std::string game = {};  // the game's name in the practice world
    int command = Fault::kAnyCommand;
    std::uint32_t value = 0;
    std::uint32_t offset = 0;
    std::string user = {};
    int times = 1;
};

}
