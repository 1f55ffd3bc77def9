#pragma once
#include "practice/Player.h"

namespace practice {

/// Whom an offer of the world is for: the accounts of the list "users", where "*" is everybody.
struct Audience {
    std::vector<std::string> users;

    bool Has(const Player& player) const {
        return std::ranges::any_of(users, [&](const std::string& user) { return user == "*" || user == player.account.name; });
    }
    void Fields(Velkor::FieldVisitor& v) { v.List16("users", users); }
};

}
