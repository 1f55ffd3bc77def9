/*
 * Keeps a book of prizes for each player and lets clients list and claim them. Prizes come from
 * the settings, added when a player's book is first opened, or arrive later through
 * hub.putOnWaitingList. Books are reached through BookOf, so the waiting prizes are there before
 * the first request is answered. A claimed prize is only marked, not removed, and Listed decides
 * what a client still sees.
 */
#include "models/base/Lookup.h"
#include "models/wire/items/FinanceRecords.h"
#include "net/records/PrizeItemContent.h"
#include "practice/services/Announcement.h"
#include "practice/services/items/Inventory.h"

namespace practice {
namespace {

using namespace Pv2;

constexpr std::chrono::days kListedFor{7};
constexpr std::size_t kPerPart = 8;

/// A prize that waits for players when the platform starts.
struct WaitingPrize {
    Audience audience;
    Prize prize;
    std::int32_t ends = 0;  // minutes from the platform's start; 0 means never

    void Fields(Velkor::FieldVisitor& v) {
        audience.Fields(v);
        v.Record("prize", prize);
        v.I32("ends", ends);
    }
};

struct Settings {
    std::vector<WaitingPrize> waiting;

    void Fields(Velkor::FieldVisitor& v) { v.List16("waiting", waiting); }
};

/// Stores prizes that players can claim. Its settings are "finance" in practice/world.
class Finance : public Service {
public:
    Finance(Hub& hub, ServiceType type) : Service(hub, type) {
        hub.world.Read("finance", m_settings);
        hub.putOnWaitingList = [this](Player& player, const Prize& prize) {
            Book& book = BookOf(player);
            // Keeps the id rather than a pointer, because the vector of prizes may move its
            // elements when it grows.
            book.untold.push_back(Add(book, prize).id);
            m_news.Make();
        };
    }

private:
    struct Book {
        std::vector<PrizeItemContent> prizes;
        std::vector<std::uint32_t> untold;
        bool isListening = false;  // the client has asked in this session whether prizes wait
    };

    static const CommandTable<Finance, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    // The client must ask again in its next session before it is sent news.
    void OnGone(Player& player) override { BookOf(player).isListening = false; }

    void OnAutoGet(Player& player) {
        AttainMoney paid;
        for (PrizeItemContent& prize : BookOf(player).prizes) {
            const PrizeCode code = Prize{prize.code}.Code();
            // Items are left for the player to claim. Only successful claims are summed: prizes of
            // 500 and 200 coins give 700, and one that was claimed before adds nothing.
            if (!(code.IsMoney() || code.IsDiamond()) || Claim(player, prize) != GET_PRIZE_ITEM_SUCCESS) continue;
            (code.IsMoney() ? paid.coins : paid.diamonds) += prize.amount;
        }
        paid.coinFlag = paid.coins > 0;
        paid.diamondFlag = paid.diamonds > 0;
        Send(player, Message::Of(FINANCE_S2U_MONEY_ATTAINED, paid));
        Send(player, Message(FINANCE_S2U_MONEY_SYNCHRONISED));
        OnWaitingType(player);
    }

    void OnWaitingType(Player& player) {
        constexpr std::uint8_t kSome = 0, kNone = HAS_NOT_GOTTON_PRIZEITEM_TYPE::kLastWithList + 1;
        BookOf(player).isListening = true;
        // Recently claimed prizes count as well, since Listed still returns them.
        Send(player, Message::Of(FINANCE_S2U_WAITING_TYPE, Listed(player).empty() ? kNone : kSome));
    }

    void OnList(Player& player) { SendList(player, FINANCE_S2U_PRIZE_LIST, Listed(player), kPerPart); }

    void OnClaim(Player& player, const ReqPrizeIds& request) {
        const auto refusal = Refusal(player, FINANCE_S2U_GET_RESULTS);
        PrizeResults answer;
        for (std::size_t i = 0; i < kPrizesAtOnce; ++i) {
            // An id of 0 is an unused place; its result keeps the default.
            if (request.ids[i] == 0) continue;
            PrizeItemContent* const prize = FindBy(BookOf(player).prizes, &PrizeItemContent::id, request.ids[i]);
            // A refusal applies to all ids of the request, and then nothing is claimed. An unknown
            // id is answered as invalid.
            const std::uint32_t result = refusal ? *refusal : prize ? Claim(player, *prize) : GET_PRIZE_ITEM_INVALID_INDEX;
            answer.results[i] = {static_cast<std::uint8_t>(result), request.ids[i]};
        }
        Send(player, Message::Of(FINANCE_S2U_GET_RESULTS, answer));
    }

    // Gives the prize first and marks it last, so a claim that fails, for example because the
    // depot is full, can be repeated later.
    GetPrizeItemResult Claim(Player& player, PrizeItemContent& prize) {
        if (prize.gotten) return GET_PRIZE_ITEM_ALREADY_GOTTEN;
        if (HasExpired(prize)) return GET_PRIZE_ITEM_INVALID_INDEX;
        const PrizeCode code = Prize{prize.code}.Code();
        if (code.IsVitem()) {
            Inventory& inventory = *m_hub.Find<Inventory>();
            if (!inventory.IsItem(code.GetVitemId())) return GET_PRIZE_ITEM_ITEM_DB_FAILED;
            if (!inventory.DepotOf(player).Put(code.GetVitemId(), prize.amount)) return GET_PRIZE_ITEM_CHEST_IS_FULL;
        } else if (code.IsMoney() || code.IsDiamond()) {
            m_hub.Give(player, {prize.code, prize.amount});
        } else {
            return GET_PRIZE_ITEM_INVALID_INDEX;  // only items, coins and diamonds can be claimed here
        }
        prize.gotten = true;
        prize.gotTime = m_hub.calendar.Now();
        return GET_PRIZE_ITEM_SUCCESS;
    }

    // Sends new prizes. A client that hasn't made a request yet gets them later, with its first list.
    void TellNews(Player& player) {
        Book& book = BookOf(player);
        std::vector<PrizeItemContent> news;
        // Emptying untold here means that a prize is announced at most once. The search succeeds
        // for each id, because prizes are never removed from a book.
        for (const std::uint32_t id : std::exchange(book.untold, {})) news.push_back(*FindBy(book.prizes, &PrizeItemContent::id, id));
        if (book.isListening && !news.empty()) SendList(player, FINANCE_S2U_PRIZE_LIST, news, kPerPart);
    }

    std::vector<PrizeItemContent> Listed(const Player& player) {
        std::vector<PrizeItemContent> listed = BookOf(player).prizes;
        std::erase_if(listed, [&](const PrizeItemContent& prize) {
            // A claimed prize stays for 7 days from its claim, even if it has expired since; an
            // unclaimed one disappears when it expires.
            return prize.gotten ? prize.gotTime + kListedFor <= m_hub.calendar.Now() : HasExpired(prize);
        });
        return listed;
    }

    bool HasExpired(const PrizeItemContent& prize) const { return prize.expires && prize.expireTime < m_hub.calendar.Now(); }

    PrizeItemContent& Add(Book& book, const Prize& prize) {
        // All books share one counter, so an id is unique among all players. The first is 1, which
        // leaves 0 free for the unused places in a request.
        return book.prizes.emplace_back(PrizeItemContent{++m_lastId, prize.code, prize.amount, false, prize.name, m_hub.calendar.Now()});
    }

    Book& BookOf(const Player& player) {
        const auto [book, isNew] = m_books.try_emplace(&player);
        for (const WaitingPrize& waiting : m_settings.waiting) {
            // Only a new book receives the waiting prizes. Without this check, each call would add
            // them again.
            if (!isNew || !waiting.audience.Has(player)) continue;
            PrizeItemContent& prize = Add(book->second, waiting.prize);
            prize.expires = waiting.ends != 0;
            // Counted from the platform's start and not from the player's arrival: with ends 90, a
            // player who comes after 60 minutes has 30 left.
            if (prize.expires) prize.expireTime = m_hub.calendar.Start() + std::chrono::minutes(waiting.ends);
        }
        return book->second;
    }

    Settings m_settings;
    ByPlayer<Book> m_books;
    std::uint32_t m_lastId = 0;
    Announcement m_news{m_hub, [this](Player& player) { TellNews(player); }};
};

const CommandTable<Finance, Player&> Finance::kCommands = {
    {FINANCE_U2S_AUTO_GET, &Finance::OnAutoGet},
    {FINANCE_U2S_WAITING_TYPE, &Finance::OnWaitingType},
    {FINANCE_U2S_PRIZE_LIST, &Finance::OnList},
    {FINANCE_U2S_GET_PRIZES, &Finance::OnClaim},
};

const Service::Kind s_kind = Service::Kind::Of<Finance>(ServiceType::Finance);

}
}
