/*
 * Builds the description of a platform from JSON. Shipped merges several files into one text,
 * while FromText parses a text, merges the caller's changes into it, fills the records through
 * their Fields methods and then completes the rooms. Two things stay raw JSON, because only the
 * code that uses them knows their members: a room's `own`, and the whole world, from which Read
 * takes the settings of a module.
 */
#include "practice/World.h"

#include <json/value.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "core/files/Json.h"
#include "core/records/JsonFields.h"
#include "core/records/Serialization.h"
#include "core/records/SharedBuffer.h"
#include "practice/Prize.h"

namespace practice {
namespace {

Json::Value Parse(const std::string& text, const std::string& what) {
    Json::Value value;
    std::string errors;
    // Each further error starts on a new line with an asterisk. If there is just one, find returns
    // npos and substr keeps the whole text.
    if (!Velkor::ParseJson(text, value, &errors, /*strict*/ true))
        throw std::runtime_error(what + " can't be read: " + errors.substr(0, errors.find("\n*")));  // only the first error
    return value;
}

Json::Value ParseFile(const std::filesystem::path& path) {
    std::stringstream text;
    // A file that can't be opened leaves the text empty, and Parse has to deal with that.
    text << std::ifstream(path).rdbuf();
    return Parse(text.str(), path.filename());
}

// Changes `into` in place. For example, {"seed": 5, "games": [{"name": "A"}]} merged with {"seed":
// 7, "games": [{"name": "A", "id": 2}, {"name": "B"}]} gives the seed 7 and two games: A, now with
// the id 2, and B. With "games!" instead, only the second list would remain.
void Merge(Json::Value& into, const Json::Value& more) {
    if (more.isObject()) {
        if (!into.isObject()) into = Json::objectValue;
        for (const std::string& key : more.getMemberNames()) {
            if (key.ends_with('!'))
                into[key.substr(0, key.size() - 1)] = more[key];
            else
                Merge(into[key], more[key]);
        }
    } else if (more.isArray() && into.isArray()) {
        for (const Json::Value& entry : more) {
            // The search is repeated for each entry, so two entries of `more` with the same name
            // are merged with each other too. Entries without a name are appended: [1, 2] and [2]
            // give [1, 2, 2].
            const auto same = std::find_if(into.begin(), into.end(), [&](const Json::Value& old) {
                return entry.isObject() && old.isObject() && entry.isMember("name") && old["name"] == entry["name"];
            });
            Merge(same != into.end() ? *same : into.append({}), entry);
        }
    } else {
        into = more;
    }
}

}

Pv2::PrizeCode Prize::Code() const {
    Pv2::PrizeCode parsed;
    parsed.TryParse(code);
    return parsed;
}

void Prize::Fields(Velkor::FieldVisitor& v) {
    v.Text("code", code);
    v.U32("amount", amount);
    v.WideText("name", name);
    v.U32("days", days);
}

void Balance::Fields(Velkor::FieldVisitor& v) {
    v.U32("type", type);
    v.U32("amount", amount);
}

void Account::Fields(Velkor::FieldVisitor& v) {
    v.Text("name", name);
    v.Text("password", password);
    v.Text("email", email);
    v.WideText("nickname", nickname);
    v.Bool("needsNickname", needsNickname);
    v.U32("id", id);
    v.Bool("isWoman", isWoman);
    v.U32("kind", kind);
    v.Text("picture", picture);
    v.U32("money", money);
    v.List16("balances", balances);
    v.Bool("verified", verified);
    v.U32("vipLevel", vipLevel);
    v.U32("refill", refill);
    v.U32("deposit", deposit);
    v.U32("logins", logins);
}

// Leaves out `own`, which has no fixed members; FromText fills it in.
void Theme::Fields(Velkor::FieldVisitor& v) {
    v.Text("name", name);
    v.WideText("title", title);
    v.WideText("description", description);
    v.U32("id", id);
    v.U32("maxPlayers", maxPlayers);
    v.U32("maxRooms", maxRooms);
    v.U8("serverType", serverType);
    v.Record("setting", setting);
    v.Text("custom", custom);
}

// `own` is a null pointer until FromText has set it, and then a JSON null if the room has no such
// member. Both leave the record as it is.
void Theme::ReadOwn(Velkor::RecordRef record) const {
    if (own && own->isObject()) Velkor::TryParseJson(*own, record);
}

Velkor::SharedBuffer Theme::CustomStatus() const {
    std::uint8_t bytes[256];
    Velkor::MemoryWriter writer(bytes);
    if (setting.lobbyId) Velkor::Serialize(writer, setting);
    // Comparing i + 1 with the size skips an odd last digit and also works for an empty text:
    // "0aff7" gives the bytes 10 and 255.
    for (std::size_t i = 0; i + 1 < custom.size() && !setting.lobbyId; i += 2)
        writer.WriteUint8(static_cast<std::uint8_t>(std::stoul(custom.substr(i, 2), nullptr, 16)));
    return {bytes, writer.Written()};
}

void Game::Fields(Velkor::FieldVisitor& v) {
    v.Text("name", name);
    v.U32("id", id);
    v.Text("room", room);
    v.U32("themesPerPart", themesPerPart);
    v.List16("themes", themes);
}

void Setting::Fields(Velkor::FieldVisitor& v) {
    v.Text("key", key);
    v.Text("value", value);
}

void Site::Fields(Velkor::FieldVisitor& v) {
    v.U32("status", status);
    v.Text("message", message);
    v.Text("appVersion", appVersion);
    v.Text("telecomNumber", telecomNumber);
    v.List16("configuration", configuration);
}

void Rival::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.WideText("nickname", nickname);
}

void World::Fields(Velkor::FieldVisitor& v) {
    v.List16("currencies", currencies);
    v.List16("accounts", accounts);
    v.List16("games", games);
    v.List16("rivals", rivals);
    v.Record("site", site);
    v.Date("start", start);
    v.U32("seed", seed);
    v.Text("verifyCode", verifyCode);
}

void World::Read(const std::string& key, Velkor::RecordRef record) const {
    if (json && json->isMember(key)) Velkor::TryParseJson((*json)[key], record);
}

World World::FromText(const std::string& json, const std::string& changes) {
    Json::Value value = Parse(json, "the world");
    if (!changes.empty()) Merge(value, Parse(changes, "the world's changes"));
    World world;
    // The copy has to be made before the loop below, because looking up a missing "own" there adds
    // a null member to `value`.
    world.json = std::make_shared<Json::Value>(value);
    Velkor::TryParseJson(value, world);  // whatever is missing keeps its default
    for (Game& game : world.games) {
        std::uint32_t number = 0;
        for (Theme& theme : game.themes) {
            // The records are in the same order as the JSON lists, so a game's distance from the
            // first one is its index there.
            theme.own = std::make_shared<Json::Value>(value["games"][int(&game - world.games.data())]["themes"][number]["own"]);
            ++number;
            // `number` has already been raised, so the second room of game 12 gets the id 120002.
            // Rooms with an id of their own are counted too.
            if (!theme.id) theme.id = game.id * 10000 + number;
            if (theme.title.empty()) theme.title = Velkor::WidenString(theme.name);
        }
    }
    return world;
}

std::string World::Shipped() {
    namespace fs = std::filesystem;
    const fs::path first = SHIPPED_WORLD;
    // A directory_iterator has no fixed order, but the set sorts the paths. The order matters,
    // because a later file overrides the plain values of an earlier one.
    const std::set<fs::path> others(fs::directory_iterator(first.parent_path() / "world"), fs::directory_iterator());
    Json::Value world = ParseFile(first);
    for (const fs::path& file : others) {
        if (file.extension() == ".json") Merge(world, ParseFile(file));
    }
    return Velkor::JsonText(world);
}

}
