#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

/// Each command is a request and its answer. The platform also sends TITLE_OWN when the player reaches a new level.
enum TitleCommand : std::uint8_t { TITLE_OWN = 1, TITLE_LIST = 2 };

enum TitleGameCommand : std::uint8_t { TITLE_LEVEL_AWARD = 1 };

struct TitleInfo {
    static constexpr std::uint32_t kVip = 100;

    std::uint32_t accountId = 0;
    std::uint32_t titleId = 0;  // the player's level, or kVip
    std::uint8_t value = 0;
    bool flag = true;
    Velkor::DateTime time = Velkor::DateTime::MinValue();
    std::string text;

    void Fields(Velkor::FieldVisitor& v);
};

struct LevelAward {
    std::string kind;  // a prize code, or a word such as "title"
    std::wstring name;
    std::uint32_t value = 0;  // number of coins, items and so on; for a title, the new level

    void Fields(Velkor::FieldVisitor& v);
};

/// A new level and its awards.
struct LevelAwardInfo {
    std::uint8_t level = 0;
    std::vector<LevelAward> awards;

    void Fields(Velkor::FieldVisitor& v);
};

}
