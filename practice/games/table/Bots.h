#pragma once
#include "practice/Module.h"

namespace practice {

/// The platform's bots. They are players with accounts to which nobody can sign in. Each one sits at one table at a time.
class Bots : public Module {
public:
    static constexpr std::uint32_t kFirstAccountId = 900001;

    using Module::Module;

    /// Returns a free bot for a table where `company` sits; null entries mean free seats. `pick` is a random number that chooses the bot.
    /// If there are enough avatars, the bot's differs from those of the others. If the bot has less than `leastMoney`, the platform gives
    /// it the rest.
    Player& Hire(std::uint32_t pick, std::uint32_t leastMoney, std::span<Player* const> company);
    void Release(Player& bot);

    static bool IsBot(const Player& player);

private:
    void AddBot();

    std::vector<Player*> m_free;  // sorted by account id
    std::uint32_t m_count = 0;
};

}
