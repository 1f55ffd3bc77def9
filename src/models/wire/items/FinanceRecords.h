/*
 * Defines the messages for collecting waiting prizes and for reporting credited money. The
 * player's side asks for the waiting type and the prize list, then names up to seven prizes by
 * their ids, and gets a result with a prize id for each place. Automatic collection is a separate
 * request, and `AttainMoney` reports what it brought.
 */
#pragma once
#include <array>

#include "core/records/Fields.h"

namespace Pv2 {

enum FinanceRequest : std::uint8_t {
    FINANCE_U2S_WAITING_TYPE = 11,
    FINANCE_U2S_PRIZE_LIST = 12,
    FINANCE_U2S_GET_PRIZES = 13,
    FINANCE_U2S_AUTO_GET = 17,
};

// Requests and answers are numbered separately: 13 asks for prizes as a request but reports coins
// as an answer, and the results of that request come as 14.
enum FinanceAnswer : std::uint8_t {
    FINANCE_S2U_WAITING_TYPE = 11,
    FINANCE_S2U_PRIZE_LIST = 12,
    FINANCE_S2U_ICOIN_ATTAINED = 13,
    FINANCE_S2U_GET_RESULTS = 14,
    FINANCE_S2U_MONEY_SYNCHRONISED = 18,
    FINANCE_S2U_MONEY_ATTAINED = 19,
};

enum GetPrizeItemResult : std::uint8_t {
    GET_PRIZE_ITEM_SUCCESS = 0,
    GET_PRIZE_ITEM_CHEST_IS_FULL = 1,
    GET_PRIZE_ITEM_MAIL_DB_FAILED = 2,
    GET_PRIZE_ITEM_INVALID_INDEX = 3,
    GET_PRIZE_ITEM_BILL_DB_FAILED = 4,
    GET_PRIZE_ITEM_ITEM_DB_FAILED = 5,
    GET_PRIZE_ITEM_ALREADY_GOTTEN = 6,
};

// Sizes both the request and its results, so a change alters both layouts. Ten prizes take two
// requests, with 7 and 3 ids.
inline constexpr std::size_t kPrizesAtOnce = 7;

struct HAS_NOT_GOTTON_PRIZEITEM_TYPE {
    static constexpr std::uint8_t kLastWithList = 4;  // a higher `type` means that no prizes are waiting

    // The limit itself still has a list: 4 means that prizes are waiting, 5 that there are none.
    // The default 0 also counts as waiting.
    std::uint8_t type = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ReqPrizeIds {
    std::array<std::uint32_t, kPrizesAtOnce> ids = {};  // 0 for an unused place

    void Fields(Velkor::FieldVisitor& v);
};

struct PrizeResult {
    // The default is success, so an unused place looks like a collected prize until `prizeId` is
    // checked.
    std::uint8_t result = GET_PRIZE_ITEM_SUCCESS;
    std::uint32_t prizeId = 0;  // 0 for an unused place

    void Fields(Velkor::FieldVisitor& v);
};

struct PrizeResults {
    std::array<PrizeResult, kPrizesAtOnce> results = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct AttainIcoin {
    std::uint32_t amount = 0;
    std::uint32_t flag = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct AttainCurrency {
    std::array<std::uint32_t, 3> values = {};

    void Fields(Velkor::FieldVisitor& v);
};

/// The money that the service has credited after `FINANCE_U2S_AUTO_GET`.
struct AttainMoney {
    std::uint32_t coins = 0;
    std::uint32_t coinFlag = 0;
    std::array<std::uint32_t, 2> values = {};
    std::vector<AttainCurrency> currencies;
    std::uint32_t diamonds = 0;
    std::uint32_t diamondFlag = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
