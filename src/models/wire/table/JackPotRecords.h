#pragma once
#include "core/records/Fields.h"

namespace Pv2 {

// The commands about a room's jackpots, which a `PassChannel` carries.
namespace JackPotCode {
enum Request : std::uint8_t { AskSettings = 1 };
enum Answer : std::uint8_t { Settings = 1, Values, Won, Message, Renewed, WonElsewhere, ValueNotice };
}

struct JackPotSetting {
    std::uint32_t id = 0;
    std::wstring text;         // the jackpot's name
    std::uint32_t value1 = 0;  // least bet
    std::uint32_t value2 = 0;  // highest bet
    std::uint32_t value3 = 0;  // a CurrencyType

    void Fields(Velkor::FieldVisitor& v);
};

struct JackPotValue {
    std::uint32_t jpId = 0;
    std::uint32_t jpValue = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct JackPotReward {
    std::uint32_t jpId = 0;
    std::uint32_t jpValue = 0;
    std::uint32_t playerNo = 0;  // an account id
    std::wstring nickname;

    void Fields(Velkor::FieldVisitor& v);
};

struct JackPotMsg {
    std::uint32_t jpId = 0;
    std::wstring text;

    void Fields(Velkor::FieldVisitor& v);
};

// Jackpots as the contest service sends them

struct JackPotPair {
    std::uint32_t key = 0;
    std::uint32_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct JackPotInfo {
    std::uint32_t id = 0;
    std::string name;
    std::vector<JackPotSetting> settings;
    std::vector<JackPotPair> values;

    void Fields(Velkor::FieldVisitor& v);
};

struct JPValueInfo {
    std::uint32_t id = ~0u;
    std::string name;
    std::uint32_t key = 0;
    std::uint32_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct JPRewardInfo {
    std::uint32_t id = ~0u;
    std::string name;
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::uint32_t value3 = 0;
    std::wstring text;

    void Fields(Velkor::FieldVisitor& v);
};

}
