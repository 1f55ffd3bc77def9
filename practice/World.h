#pragma once
#include <json/forwards.h>

#include "core/time/DateTime.h"
#include "net/records/Currency.h"
#include "net/records/PokerThemes.h"
#include "net/records/UserRecords.h"

// What exists on a practice platform, as its file tells it. Everything but the names may be left out there.
namespace practice {

struct Balance {
    Pv2::CurrencyType type = Pv2::CurrencyType::None;
    std::uint32_t amount = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct Account {
    std::string name;
    std::string password;
    std::string email;           // where a forgotten password goes
    std::wstring nickname;       // empty: the name
    bool needsNickname = false;  // has to register one first
    std::uint32_t id = 0;        // 0: the next free one
    bool isWoman = true;
    std::uint32_t kind = 0;
    std::string picture;
    std::uint32_t money = 100000;
    std::vector<Balance> balances;  // in the world's other currencies
    bool verified = true;
    std::uint32_t vipLevel = 0;
    std::uint32_t refill = 0;   // coins that the next sign-in brings
    std::uint32_t deposit = 0;  // what has been paid in so far
    std::uint32_t logins = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct Theme {
    std::string name;
    std::wstring title;
    std::wstring description;
    std::uint32_t id = 0;  // the game's id * 10000 + a number; 0: the next free one of its game
    std::uint32_t maxPlayers = 1000;
    std::uint32_t maxRooms = 250;
    std::uint8_t serverType = 0;
    Pv2::Poker::ServerSetting setting;       // sent when it has a lobby
    std::string custom;                      // otherwise this, in hexadecimal
    std::shared_ptr<const Json::Value> own;  // the member "own": settings that only its game knows

    void Fields(Velkor::FieldVisitor& v);
    void ReadOwn(Velkor::RecordRef record) const;  // what is missing keeps its default
    Velkor::SharedBuffer CustomStatus() const;
};

struct Game {
    std::string name;
    std::uint32_t id = 0;
    std::string room = "Echo";  // the kind of room that its themes are
    std::uint32_t themesPerPart = 3;
    std::vector<Theme> themes;

    void Fields(Velkor::FieldVisitor& v);
};

struct Setting {
    std::string key;
    std::string value;

    void Fields(Velkor::FieldVisitor& v);
};

/// What the platform's web services tell an app that starts.
struct Site {
    std::uint32_t status = 0;            // 1: under maintenance, 2: soon to be
    std::string message;                 // for players; empty: none
    std::string appVersion = "1.0.0";    // the newest one
    std::string telecomNumber;           // of whoever asks the telecom; empty: he is no member
    std::vector<Setting> configuration;  // replaces what the app has built in

    void Fields(Velkor::FieldVisitor& v);
};

/// Somebody who stands in rankings and at tables, and has no account.
struct Rival {
    std::uint32_t id = 0;
    std::wstring nickname;

    void Fields(Velkor::FieldVisitor& v);
};

/// The shipped one is world.json and every file of the folder `world`, merged: objects member by member, lists end to end, where an entry
/// with the "name" of an earlier one is merged into that. A member "key!" replaces "key".
struct World {
    std::vector<Pv2::CurrencyDetail> currencies;
    std::vector<Account> accounts;
    std::vector<Game> games;
    std::vector<Rival> rivals;
    Site site;
    Velkor::DateTime start;                   // of the calendar; none: now
    std::uint32_t seed = 0;                   // of chance; 0: another each time
    std::shared_ptr<const Json::Value> json;  // all of it
    std::string verifyCode;                   // that every code picture shows, four digits; empty: a new one each time

    void Fields(Velkor::FieldVisitor& v);
    /// A module's own member of the world, which is an object. What is missing keeps its default.
    void Read(const std::string& key, Velkor::RecordRef record) const;

    static World FromText(const std::string& json, const std::string& changes = {});
    static std::string Shipped();
};

}
