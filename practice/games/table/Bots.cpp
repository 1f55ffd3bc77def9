/*
 * Lends bot players to tables from a shared pool. `Hire` takes a bot out of `m_free`, and
 * `Release` puts it back in its place by account id. New bots are added in batches when no free
 * one suits.
 */
#include "practice/games/table/Bots.h"

#include "practice/Hub.h"
#include "practice/services/player/Avatars.h"

namespace practice {
namespace {

// Women's and men's names alternate. All characters exist in Big5, in which some commands send nicknames.
constexpr const wchar_t* kNicknames[] = {L"小美", L"阿明", L"春嬌", L"志豪", L"雅婷", L"大雄", L"淑芬", L"老張",
                                         L"佳佳", L"阿龍", L"麗珠", L"建宏", L"美玲", L"阿德", L"月娥", L"俊傑"};
constexpr std::uint32_t kAtOnce = std::size(kNicknames);

const Module::Kind s_kind = Module::Kind::Of<Bots>("bots");

}

Player& Bots::Hire(std::uint32_t pick, std::uint32_t leastMoney, std::span<Player* const> company) {
    const Avatars& avatars = *m_hub.Find<Avatars>();
    std::set<std::uint32_t> faces;
    for (const Player* player : company) {
        if (player) faces.insert(avatars.FaceOf(player->account.id));
    }
    const auto find = [&] {
        // Starts at a random place and goes round the list once. With 5 free bots and a `pick` of
        // 13, it tries the indexes 3, 4, 0, 1, 2. An empty list returns `end()`.
        for (std::size_t i = 0; i < m_free.size(); ++i) {
            const auto bot = m_free.begin() + (pick + i) % m_free.size();
            if (!faces.contains(avatars.FaceOf((*bot)->account.id))) return bot;
        }
        return m_free.end();
    };
    auto chosen = find();
    // More bots can only help while the table shows fewer faces than there are avatars. Otherwise,
    // a repeated face is accepted below.
    if (m_free.empty() || (chosen == m_free.end() && faces.size() < avatars.Count())) {
        for (std::uint32_t i = 0; i < kAtOnce; ++i) AddBot();
        chosen = find();
    }
    if (chosen == m_free.end()) chosen = m_free.begin() + pick % m_free.size();  // there are fewer avatars than players at the table
    Player& bot = **chosen;
    m_free.erase(chosen);
    if (bot.Money() < leastMoney) bot.Pay(leastMoney - bot.Money());
    return bot;
}

void Bots::Release(Player& bot) {
    m_free.insert(std::ranges::upper_bound(m_free, bot.account.id, {}, [](const Player* other) { return other->account.id; }), &bot);
}

bool Bots::IsBot(const Player& player) { return player.account.id >= kFirstAccountId && player.account.name.starts_with("bot#"); }

void Bots::AddBot() {
    const std::uint32_t number = m_count++;
    Account account;
    account.name = "bot#" + std::to_string(number + 1);
    account.password = std::to_string(Hub::NewKey()) + std::to_string(Hub::NewKey());
    // Bot 0 is 小美, and bot 16 is 小美2. The number of names is even, so a name always goes with the
    // same `isWoman`.
    account.nickname = kNicknames[number % kAtOnce] + (number < kAtOnce ? L"" : std::to_wstring(number / kAtOnce + 1));
    account.id = kFirstAccountId + number;
    account.isWoman = number % 2 == 0;
    account.money = 30000 + number * 7919 % 90000;
    m_free.push_back(&m_hub.AddPlayer(std::move(account)));
}

}
