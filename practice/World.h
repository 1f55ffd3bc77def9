#pragma once
#include <json/forwards.h>

#include "core/time/DateTime.h"
#include "net/records/Currency.h"
#include "net/records/PokerThemes.h"
#include "net/records/UserRecords.h"

// The records that describe a practice platform. They are read from JSON files. Members that are missing there keep their defaults.
namespace practice {

struct Balance {
    Pv2::CurrencyType type = Pv2::CurrencyType::None;
    std::uint32_t amount = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct Account {
    std::string name;
    std::string password;
    std::string email;           // receives a forgotten password
    std::wstring nickname;       // empty means the account's name
    bool needsNickname = false;  // the player must register one before they can sign in
    std::uint32_t id = 0;        // 0: the platform chooses one
    bool isWoman = true;
    std::uint32_t kind = 0;
    std::string picture;
    std::uint32_t money = 100000;
    std::vector<Balance> balances;  // amounts in the world's other currencies
    bool verified = true;
    std::uint32_t vipLevel = 0;
    std::uint32_t refill = 0;   // coins that the player gets at the next login
    std::uint32_t deposit = 0;  // real money spent so far
    std::uint32_t logins = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct Theme {
    std::string name;
    std::wstring title;
    std::wstring description;
    std::uint32_t id = 0;  // the game's id * 10000 + a number; without an id (0), the number is the room's place in `themes`, from 1
    std::uint32_t maxPlayers = 1000;
    std::uint32_t maxRooms = 250;
    std::uint8_t serverType = 0;
    // The room list contains `setting` if it has a `lobbyId`, and otherwise `custom`. Some games send a record of their own instead.
    Pv2::Poker::ServerSetting setting;
    std::string custom;                      // bytes in hexadecimal
    std::shared_ptr<const Json::Value> own;  // from the JSON member "own": settings that only the room's game knows

    void Fields(Velkor::FieldVisitor& v);
    void ReadOwn(Velkor::RecordRef record) const;  // reads `own` into the record; missing members keep their defaults
    Velkor::SharedBuffer CustomStatus() const;
};

struct Game {
    std::string name;
    std::uint32_t id = 0;
    std::string room = "Echo";  // name under which the class of the game's rooms is registered
    std::uint32_t themesPerPart = 3;
    std::vector<Theme> themes;

    void Fields(Velkor::FieldVisitor& v);
};

struct Setting {
    std::string key;
    std::string value;

    void Fields(Velkor::FieldVisitor& v);
};

/// Some answers of the platform's web services.
struct Site {
    std::uint32_t status = 0;            // 1: the platform is under maintenance, 2: it soon will be
    std::string message;                 // shown to players; empty means no message
    std::string appVersion = "1.0.0";    // the app's newest version
    std::string telecomNumber;           // the player's number at the phone company; empty if they aren't its customer
    std::vector<Setting> configuration;  // replaces settings that are built into the app

    void Fields(Velkor::FieldVisitor& v);
};

/// An invented player without an account, who appears in rankings and at dice tables.
struct Rival {
    std::uint32_t id = 0;
    std::wstring nickname;

    void Fields(Velkor::FieldVisitor& v);
};

/// Everything that exists on a practice platform. The shipped world is merged from world.json and all files in the folder `world`: objects
/// member by member, and lists one behind the other. If a list already has an entry with the same "name", the new entry is merged into it.
/// A member "key!" replaces "key" instead of merging.
struct World {
    std::vector<Pv2::CurrencyDetail> currencies;
    std::vector<Account> accounts;
    std::vector<Game> games;
    std::vector<Rival> rivals;
    Site site;
    Velkor::DateTime start;                   // start of the calendar; if there is none, SORVANTA_START or the present time
    std::uint32_t seed = 0;                   // seed of all cards, dice and prizes; 0 means SORVANTA_SEED, or another one each time
    std::shared_ptr<const Json::Value> json;  // the whole world, including the settings of modules
    std::string verifyCode;                   // four digits that all pictures of verification codes show; empty means new ones each time

    void Fields(Velkor::FieldVisitor& v);
    /// Reads a module's settings, which are the object `key` of the world. Missing members keep their defaults.
    void Read(const std::string& key, Velkor::RecordRef record) const;

    static World FromText(const std::string& json, const std::string& changes = {});
    static std::string Shipped();
};

}
