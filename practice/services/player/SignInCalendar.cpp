/*
 * Runs a monthly calendar on which players sign for prizes, buy missed days with diamonds and
 * claim extras. A request goes from OnSign to Sign, which checks and updates the player's record
 * and returns the prize; OnSign then gives it and sends the new table. The record counts signed
 * days but not which ones they were. All dates come from Today, whose days begin at kDayBegins,
 * and RecordOf starts a new record when the month changes.
 */
#include "models/wire/player/SignInRecords.h"
#include "practice/services/player/Avatars.h"

namespace practice {
namespace {

using namespace Pv2;
using namespace std::chrono;

constexpr hours kDayBegins{6};
// The price in diamonds of the first, second and later make-ups in a month. The length of the list
// is also the limit: five make-ups, for 38 diamonds together.
constexpr std::uint32_t kMakeUpPrices[] = {1, 2, 5, 10, 20};
constexpr std::uint32_t kWeek = 7;

struct Settings {
    std::vector<Prize> days;    // prizes of the days; the list is repeated to fill the month
    std::vector<Prize> extras;  // prizes for each of four weeks, and for the whole month

    void Fields(Velkor::FieldVisitor& v) {
        v.List16("days", days);
        v.List16("extras", extras);
    }
};

/// How a prize is shown on the calendar, and in the notice that the player has got it.
struct Look {
    std::uint8_t rewardType;
    std::uint32_t prizeKind;
    std::uint32_t detail;
};

// The special codes are compared first, and what is left is divided into money, diamonds and other
// items. The detail is the number of days for a star, but the amount for an emote.
Look LookOf(const Prize& prize) {
    constexpr Look kCoins{1, 2, 2}, kDiamonds{2, 2, 10}, kItem{4, 2, 0};
    if (prize.code == Prize::kStar) return {5, 4, prize.days};
    if (prize.code == Prize::kEmote) return {3, 5, prize.amount};
    if (prize.code == Prize::kProp) return {6, 3, 0};
    return prize.Code().IsMoney() ? kCoins : prize.Code().IsDiamond() ? kDiamonds : kItem;
}

/// The month's calendar, on which players sign each day for a prize, and can make up for missed days. Its settings are "signIn" in
/// practice/world. Without `days`, there is no calendar.
class SignInCalendar : public ServicePart {
public:
    explicit SignInCalendar(Hub& hub) : ServicePart(hub, {ServiceType::ZynRefill, 71}) {
        hub.world.Read("signIn", m_settings);
        // This has to be the same hour that Today subtracts, or the table would go out before or
        // after its date changes.
        hub.calendar.Daily(kDayBegins, [this] {
            m_hub.Find<Avatars>()->TellTime();  // before the new table, because the client needs the new time to find today in it
            m_newTable.Make();
        });
    }

private:
    struct Record {
        year_month month{};
        // Days signed this month, including those made up for. It is also the index of the next
        // prize.
        std::uint32_t signs = 0;
        std::uint32_t makeUps = 0;
        // Only signing for today sets this, not a make-up. Day 0 equals no real date, so a new
        // record counts as not signed.
        day lastSigned{0};
        std::uint8_t extras = 0;  // one bit for each extra prize that is claimed
    };

    static const CommandTable<SignInCalendar, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void OnListening(Player& player) override { SendTable(player); }

    void SendTable(Player& player) {
        // PrizeOfDay divides by the number of days, so no table may be built without any. OnSign
        // checks the same before it goes on.
        if (!m_settings.days.empty()) Send(player, Message::Of(SIGN_IN_S2U_TABLE, TableOf(player)));
    }

    void OnSign(Player& player, const tagMjClientCoinSpend& request) {
        const bool mayPay = !Refusal(player, SIGN_IN_S2U_SPENT) && request.spendType == kSpendTypeSignIn && !m_settings.days.empty();
        const Prize* const prize = mayPay ? Sign(player, request.signKind) : nullptr;
        // The client gets a result in either case. The prize notice and the new table follow only
        // on success.
        const std::uint8_t result = prize ? 0 : tagMjServerCoinSpendDetail::kFailed;
        Send(player, Message::Of(SIGN_IN_S2U_SPENT, tagMjServerCoinSpendDetail{result, request.spendType, request.signKind}));
        if (!prize) return;
        const Look look = LookOf(*prize);
        m_hub.Give(player, *prize);
        Send(player, Message::Of(SIGN_IN_S2U_PRIZE, MJ_EXTRA_MESSAGE{0, look.prizeKind, prize->amount, look.detail, prize->name}));
        Send(player, Message::Of(SIGN_IN_S2U_NEW_TABLE, TableOf(player)));
    }

    /// Returns the prize, or null if the request is refused.
    const Prize* Sign(Player& player, std::uint32_t kind) {
        Record& record = RecordOf(player);
        // Kinds from SIGN_KIND_WEEK on are extras, and their distance from it is the index in
        // `extras` and the bit in the record.
        if (kind >= SIGN_KIND_WEEK) return ClaimExtra(record, kind - SIGN_KIND_WEEK);
        const day today = Today().day();
        if (kind == SIGN_KIND_TODAY) {
            // If the player has already signed today, the exchange writes the same day again, so a
            // refusal changes nothing.
            if (std::exchange(record.lastSigned, today) == today) return nullptr;
        } else {
            // On the 10th with 6 signs, 4 days are missed if today is signed, and 3 if it isn't,
            // because today can still be signed normally. Make-ups stop at 0, so the signs never
            // exceed the days so far and the subtraction doesn't wrap.
            const std::uint32_t missed = unsigned{today} - record.signs - (record.lastSigned == today ? 0 : 1);
            if (missed == 0 || record.makeUps >= std::size(kMakeUpPrices)) return nullptr;
            const std::int64_t price = kMakeUpPrices[record.makeUps];
            if (player.Money(CurrencyType::Diamond) < price) return nullptr;
            player.Pay(-price, CurrencyType::Diamond);
            ++record.makeUps;
        }
        // The prize follows the number of signs, not the date: the third sign gets the prize at
        // index 2, even if it is made on the 20th.
        return &PrizeOfDay(record.signs++);
    }

    const Prize* ClaimExtra(Record& record, std::uint32_t week) const {
        // Index 0 needs 7 signs and index 3 needs 28; the month's extra needs as many as the month
        // has days. An index outside `extras` is refused before its bit is looked at.
        const std::uint32_t needed = week + SIGN_KIND_WEEK == SIGN_KIND_MONTH ? DaysOfMonth() : kWeek * (week + 1);
        if (week >= m_settings.extras.size() || record.signs < needed || record.extras >> week & 1) return nullptr;
        record.extras |= 1 << week;
        return &m_settings.extras[week];
    }

    ATTENDANCE_TABLE_INFO TableOf(const Player& player) {
        const Record& record = RecordOf(player);
        ATTENDANCE_TABLE_INFO table;
        // A short month leaves the entries after its last day at zero.
        table.days.fill({0, 0, 0});
        for (std::uint32_t i = 0; i < DaysOfMonth(); ++i) table.days[i] = {PrizeOfDay(i).amount, LookOf(PrizeOfDay(i)).rewardType, 0};
        table.signedCount = static_cast<std::uint8_t>(record.signs);
        table.makeUpCount = static_cast<std::uint8_t>(record.makeUps);
        table.signedToday = record.lastSigned == Today().day();
        table.extraRewardMask = record.extras;
        return table;
    }

    Record& RecordOf(const Player& player) {
        const year_month month = Today().year() / Today().month();
        Record& record = m_records[&player];
        // The new record also clears the signs, make-ups and claimed extras. This happens on first
        // use in a month, so no timer is needed.
        if (record.month != month) record = {month};
        return record;
    }

    const Prize& PrizeOfDay(std::uint32_t index) const { return m_settings.days[index % m_settings.days.size()]; }
    year_month_day Today() const {
        // At 05:59 on May 1 the result is still April 30, so April's record and length apply until
        // 6:00.
        const Velkor::DateTime date = m_hub.calendar.Now() - kDayBegins;
        return year(static_cast<int>(date.Year())) / static_cast<int>(date.Month()) / static_cast<int>(date.Day());
    }
    std::uint32_t DaysOfMonth() const { return unsigned{(Today().year() / Today().month() / last).day()}; }

    Settings m_settings;
    ByPlayer<Record> m_records;
    Announcement m_newTable{m_hub, [this](Player& player) { SendTable(player); }};
};

const CommandTable<SignInCalendar, Player&> SignInCalendar::kCommands = {
    {SIGN_IN_U2S_TABLE, &SignInCalendar::SendTable},
    {SIGN_IN_U2S_SIGN, &SignInCalendar::OnSign},
};

const Module::Kind s_kind = Module::Kind::Of<SignInCalendar>("signIn");

}
}
