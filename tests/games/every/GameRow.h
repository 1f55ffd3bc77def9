#pragma once
#include <functional>
#include <ostream>
#include <string>
#include <vector>

#include "app/gateway/GameClientId.h"
#include "tests/support/InLobby.h"

/// One game, or one kind of its rooms, for the tests of this folder. Files such as Fantan.cpp register them:
///     const GameRow::Entry s_row({.name = "Fantan", …});
struct GameRow {
    struct Entry {
        explicit Entry(GameRow row) { All().push_back(std::move(row)); }
    };
    static std::vector<GameRow>& All() {
        static std::vector<GameRow> rows;
        return rows;
    }

    std::string name;  // name of the game's tests; letters and digits only
    std::string game;  // name in practice/world
    PvMobile::GameClientId clientId = PvMobile::GameClient::None;
    std::string changes = {};  // changes to the practice platform's world, for example to make the game short
    int result = 0;            // number of the command with a round's result

    /// Called on the main page: opens the game and makes all taps up to the one that asks for a room.
    std::function<void(InLobby&)> enter;
    /// Called every half second: makes a legal move by touch if the player must act now, and doesn't wait. Returns true when the game has
    /// ended. A game that never ends returns true after a round or two.
    std::function<bool(InLobby&)> move;
    /// Called when the game has ended: leaves the room by touch.
    std::function<void(InLobby&)> leave;
    /// For a game whose table doesn't react to the back key: takes one step towards leaving it, by touch. Returns false if the player isn't
    /// at its table.
    std::function<bool(InLobby&)> breakOff = {};
};

inline void PrintTo(const GameRow* row, std::ostream* out) { *out << row->name; }

/// Taps the first of these nodes that is visible. Returns false if none is.
inline bool TapAny(InLobby& player, std::initializer_list<const char*> names) {
    for (const char* name : names) {
        if (const engine::Node* node = player.Find(name)) {
            player.Tap(*node);
            return true;
        }
    }
    return false;
}
