#pragma once
#include <functional>
#include <ostream>
#include <string>
#include <vector>

#include "app/gateway/GameClientId.h"
#include "tests/support/InLobby.h"

/// One game, or one kind of its rooms, for the tests of this folder. A game enters itself in a file of its own:
///     const GameRow::Entry s_row({.name = "Fantan", …});
struct GameRow {
    struct Entry {
        explicit Entry(GameRow row) { All().push_back(std::move(row)); }
    };
    static std::vector<GameRow>& All() {
        static std::vector<GameRow> rows;
        return rows;
    }

    std::string name;  // of its tests: letters and digits
    std::string game;  // in the practice world
    PvMobile::GameClientId clientId = PvMobile::GameClient::None;
    std::string changes = {};  // to the world: as short a game as there can be
    int result = 0;            // the command that tells what a round has paid

    /// From the main page to the tap that asks for a room.
    std::function<void(InLobby&)> enter;
    /// Called every half second: makes a legal move by touch, if one is due, and waits for nothing.
    /// True: the game has ended; one that never does says so after a round or two.
    std::function<bool(InLobby&)> move;
    /// From there, by touch, until the room is being left.
    std::function<void(InLobby&)> leave;
    /// For a game whose table doesn't answer the back key: one step out of it by touch. False: he isn't at its table.
    std::function<bool(InLobby&)> breakOff = {};
};

inline void PrintTo(const GameRow* row, std::ostream* out) { *out << row->name; }

/// For `move`: taps the first of these nodes that shows. False: none does.
inline bool TapAny(InLobby& player, std::initializer_list<const char*> names) {
    for (const char* name : names) {
        if (const engine::Node* node = player.Find(name)) {
            player.Tap(*node);
            return true;
        }
    }
    return false;
}
