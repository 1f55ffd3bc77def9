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

namespace PvMobile {

/// An entry in the list of the player's last mahjong games.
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

/// The last ten games of an account, newest last. This device keeps them.
struct AllGameRecord {
    std::vector<GameRecord> gameRecords;

    void operator>>(const lumomj::JsonValue& to) const;
    void operator<<(const lumomj::JsonValue& from);
};

AllGameRecord StoredGameRecords(std::uint32_t accountId);
/// Adds the game that has just ended. `licensing` has the table's rules, and `money` is what the player has won or lost.
void UpdateUserGameRecord(std::uint32_t accountId, const std::string& licensing, int money);

}
