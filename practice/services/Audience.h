#pragma once
#include "practice/Player.h"

namespace practice {

/// The accounts to which a setting in practice/world applies. "users" lists their names; "*" means all accounts.
struct Audience {
    std::vector<std::string> users;

    bool Has(const Player& player) const {
        return std::ranges::any_of(users, [&](const std::string& user) { return user == "*" || user == player.account.name; });
    }
    void Fields(Velkor::FieldVisitor& v) { v.List16("users", users); }
};

}
