#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace lumomj {
class JsonValue;
}
namespace Velkor {
class FieldVisitor;
}

namespace LumoMJ {

struct PLAYDATA;

/// A finished game, as the player's information lists it.
struct GameRecord {
    enum Result { Win, Loss, Draw };

    std::string date;
    std::string licensing;  // the table's rules
    int results = Win;
    int money = 0;

    void operator>>(const lumomj::JsonValue& to) const;
    void operator<<(const lumomj::JsonValue& from);
    void Fields(Velkor::FieldVisitor& v);  // for scripts
};

/// The last ten games of an account, newest last.
struct AllGameRecord {
    std::vector<GameRecord> gameRecords;

    void operator>>(const lumomj::JsonValue& to) const;
    void operator<<(const lumomj::JsonValue& from);
    void Fields(Velkor::FieldVisitor& v);  // for scripts
};

AllGameRecord StoredGameRecords(std::uint32_t accountId);
/// Adds the game that has just ended with this result for the player.
void UpdateUserGameRecord(std::uint32_t accountId, const PLAYDATA& play, int money);

}
