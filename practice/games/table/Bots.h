#pragma once
#include "practice/Module.h"

namespace practice {

/// The platform's opponents. They are players with accounts that nobody can sign in to, and each sits at one table at a time.
class Bots : public Module {
public:
    static constexpr std::uint32_t kFirstAccountId = 900001;

    using Module::Module;

    /// One that is free, `pick` saying which, with a face that none of the company has. The house tops up his purse to `leastMoney`.
    Player& Hire(std::uint32_t pick, std::uint32_t leastMoney, std::span<Player* const> company);
    void Release(Player& bot);

    static bool IsBot(const Player& player);

private:
    void AddBot();

    std::vector<Player*> m_free;  // by account
    std::uint32_t m_count = 0;
};

}
