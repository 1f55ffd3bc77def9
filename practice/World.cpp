#include "practice/World.h"

#include <json/value.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/files/Json.h"
#include "core/records/JsonFields.h"
#include "core/records/Serialization.h"
#include "core/records/SharedBuffer.h"

namespace practice {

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

Velkor::SharedBuffer Theme::CustomStatus() const {
    std::uint8_t bytes[256];
    Velkor::MemoryWriter writer(bytes);
    if (setting.lobbyId) Velkor::Serialize(writer, setting);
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
    v.List16("configuration", configuration);
}

void World::Fields(Velkor::FieldVisitor& v) {
    v.List16("currencies", currencies);
    v.List16("accounts", accounts);
    v.List16("games", games);
    v.Record("site", site);
    v.Text("verifyCode", verifyCode);
}

World World::FromText(const std::string& json) {
    Json::Value value;
    std::string errors;
    if (!Velkor::ParseJson(json, value, &errors)) throw std::runtime_error("the world can't be read: " + errors);
    World world;
    Velkor::TryParseJson(value, world);  // whatever is missing keeps its default
    for (Game& game : world.games) {
        std::uint32_t number = 0;
        for (Theme& theme : game.themes) {
            ++number;
            if (!theme.id) theme.id = game.id * 10000 + number;
            if (theme.title.empty()) theme.title = Velkor::WidenString(theme.name);
        }
    }
    return world;
}

std::string World::Shipped() {
    std::ifstream file(SHIPPED_WORLD);
    std::stringstream text;
    text << file.rdbuf();
    if (text.str().empty()) throw std::runtime_error("practice/world.json can't be read");
    return text.str();
}

}
