/*
 * Holds the messages about a contest that is played against a monster: its setup, life, place,
 * attacks and scores. Each carries a `rankingId`, which ties it to one contest, and the setup,
 * life and last attack also carry the monster's number. The records keep no links to each other,
 * so their user has to match them by these numbers.
 */
#pragma once
#include "models/wire/contests/ContestRecords.h"

namespace Pv2 {

struct MonsterSetting {
    std::uint32_t rankingId = 0;
    std::int32_t monsterNo = 0;
    std::uint32_t flag1 = 0;
    std::int32_t life = 0;
    std::int32_t value1 = 0;
    std::int32_t value2 = 0;
    std::uint32_t flag2 = 0;
    std::int32_t value3 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

// `life` is unsigned here but signed in `MonsterSetting`. Convert one of them before comparing, or
// a negative value would count as a very large one.
struct MonsterLife {
    std::uint32_t rankingId = 0;
    std::int32_t monsterNo = 0;
    std::uint32_t life = 0;

    void Fields(Velkor::FieldVisitor& v);
};

// With its defaults, the monster can't be attacked and its time lies as far ahead as a date can,
// so an unfilled record doesn't look like a monster that has appeared.
struct MonsterLocation {
    std::uint32_t rankingId = 0;
    std::int32_t value = 0;
    std::uint32_t state = 0;                               // 1: the monster can be attacked
    Velkor::DateTime time = Velkor::DateTime::MaxValue();  // when the monster appears

    void Fields(Velkor::FieldVisitor& v);
};

struct MonsterFinalAttack {
    std::uint32_t rankingId = 0;
    std::uint32_t value1 = 0;
    std::wstring text1;
    std::int32_t index = 0;  // the monster's number
    std::uint32_t value2 = 0;
    std::int32_t value3 = 0;
    std::wstring text2;

    void Fields(Velkor::FieldVisitor& v);
};

struct MonsterAttackOrder {
    std::uint32_t rankingId = 0;
    std::int32_t value = 0;
    std::vector<RankInfo> ranks;

    void Fields(Velkor::FieldVisitor& v);
};

struct MonsterAttackPoint {
    std::int32_t value1 = 0;
    std::uint32_t rankingId = 0;
    std::uint32_t value2 = 0;
    std::int32_t attackPoint = 0;
    std::wstring text;

    void Fields(Velkor::FieldVisitor& v);
};

struct MonsterAttackHistory {
    std::uint32_t rankingId = 0;
    std::int32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::wstring text;
    std::int32_t attackPoint = 0;
    Velkor::DateTime time = Velkor::DateTime::MaxValue();

    void Fields(Velkor::FieldVisitor& v);
};

struct NewScoreWithDescription {
    std::uint32_t rankingId = 0;
    std::uint32_t value1 = 0;
    std::int32_t score = 0;
    std::wstring text;

    void Fields(Velkor::FieldVisitor& v);
};

// The nested list has a fixed 15 places, so its size doesn't tell how many players there are.
struct MonsterTopPlayer {
    std::int32_t value1 = 0;
    std::uint32_t rankingId = 0;
    TopPlayerInfo topPlayerInfo;

    void Fields(Velkor::FieldVisitor& v);
};

}
