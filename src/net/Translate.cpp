/*
 * Looks up codes in constant tables that pair a value with a text. Each Translate overload hands
 * its table to TextOf, which formats the number if no row fits, and the TryParseEnum overloads
 * search by text through ValueOf. An enumerator without a row still compiles and merely reads as
 * unknown, so a new one needs its row here.
 */
#include "net/Translate.h"

#include <algorithm>

#include "core/text/CainString.h"
#include "core/text/Format.h"

namespace Pv2 {
namespace {

template <class E>
struct Name {
    E value;
    const char* text;
};

// Returns the text of the first row with this value. E and N are deduced from the table, so a
// table for another enum doesn't compile. `unknown` must be a format with one %u.
template <class E, std::size_t N>
std::string TextOf(const Name<E> (&names)[N], E value, const char* unknown = "%u (unknown value)") {
    for (const auto& name : names)
        if (name.value == value) return name.text;
    // The cast makes signed enums fit %u, too: a TransferResult of -2 becomes "4294967294 (unknown
    // value)".
    return Velkor::Sprintf(unknown, static_cast<std::uint32_t>(value));
}

// Writes `out` only on a match, so a caller can try a second table after a miss.
template <class E, std::size_t N>
bool ValueOf(const Name<E> (&names)[N], const std::string& text, E& out) {
    for (const auto& name : names) {
        // Both sides are wrapped because CainString ignores letter case: "IPAD" finds "ipad".
        if (Velkor::CainString(text) != Velkor::CainString(name.text)) continue;
        out = name.value;
        return true;
    }
    return false;
}

// ServiceType::None has no row, so it becomes "0 (unknown value)", just as the unnamed service 21
// becomes "21 (unknown value)".
constexpr Name<ServiceType> kServices[] = {
    {ServiceType::Message, "Message"},
    {ServiceType::Admin, "Admin"},
    {ServiceType::Test, "Test"},
    {ServiceType::Jackpot, "Jackpot"},
    {ServiceType::Finance, "Finance"},
    {ServiceType::Inventory, "Inventory"},
    {ServiceType::Empty, "Empty"},
    {ServiceType::Weibo, "Weibo"},
    {ServiceType::Pillar, "Pillar"},
    {ServiceType::Poker, "Poker"},
    {ServiceType::PokerOperation, "PokerOperation"},
    {ServiceType::GoldRush, "GoldRush"},
    {ServiceType::Bingo, "Bingo"},
    {ServiceType::PokerRanking, "PokerRanking"},
    {ServiceType::PokerClub, "PokerClub"},
    {ServiceType::PokerAgent, "PokerAgent"},
    {ServiceType::Chat, "Chat"},
    {ServiceType::GoldBank, "GoldBank"},
    {ServiceType::MoneyAnalysis, "MoneyAnalysis"},
    {ServiceType::ScratchTicket, "ScratchTicket"},
    {ServiceType::ZynRefill, "ZynRefill"},
    {ServiceType::ZynMission, "ZynMission"},
    {ServiceType::ZynMechanics, "ZynMechanics"},
    {ServiceType::ZynRanking, "ZynRanking"},
    {ServiceType::NewArrival, "NewArrival"},
};

// The header promises UTF-8, which for these narrow literals depends on the encoding that the
// compiler gives them.
constexpr Name<CurrencyType> kCurrencies[] = {
    {CurrencyType::Coin, "ｉ幣"},       {CurrencyType::Diamond, "鑽石"},  {CurrencyType::GoldDust, "金砂"}, {CurrencyType::GoldPig, "金豬"},
    {CurrencyType::RedDiamond, "紅鑽"}, {CurrencyType::Dragon, "龍門幣"}, {CurrencyType::Poker, "德撲幣"},
};

// Makes a row from an enumerator and its spelling: NAMED(MUTE_SUCCESS) becomes {MUTE_SUCCESS,
// "MUTE_SUCCESS"}. Renaming an enumerator therefore changes the text. With a scoped enum, the text
// would include the enum's name and "::".
#define NAMED(value) {value, #value}

constexpr Name<UserJoinGameResult> kJoinResults[] = {
    NAMED(USER_JOIN_GAME_SUCCESS),
    NAMED(USER_JOIN_GAME_INVALID_THEME_NAME),
    NAMED(USER_JOIN_GAME_THEME_NOT_ACTIVE),
    NAMED(USER_JOIN_GAME_GAME_SERVER_TIMEOUT),
    NAMED(USER_JOIN_GAME_USER_IP_NOT_ALLOWED),
    NAMED(USER_JOIN_GAME_VERSION_NOT_MATCHED),
    NAMED(USER_JOIN_GAME_USER_ALREADY_JOINED),
    NAMED(USER_JOIN_GAME_CANNOT_JOIN_MORE_GAMES),
    NAMED(USER_JOIN_GAME_TEMPORARY_NOT_ALLOW),
    NAMED(USER_JOIN_GAME_PREPARING_SHUTDOWN),
    NAMED(USER_JOIN_GAME_INVALID_THEME_IP),
    NAMED(USER_JOIN_GAME_THEME_IS_FULL),
    NAMED(USER_JOIN_GAME_USER_IS_DUPLICATE),
    NAMED(USER_JOIN_GAME_GAME_SERVER_IS_SHUTTINGDOWN),
    NAMED(USER_JOIN_GAME_GAME_SERVER_HAS_EXCEPTION),
    NAMED(USER_JOIN_GAME_GAME_SERVER_BAD_REJECTION),
    NAMED(USER_JOIN_GAME_VALIDATION_TIMEOUT),
    NAMED(USER_JOIN_GAME_REJECTED),
    NAMED(USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM),
    NAMED(USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM),
    NAMED(USER_JOIN_GAME_LEVEL_IS_BELOW_MINIMUM),
    NAMED(USER_JOIN_GAME_LEVEL_IS_ABOVE_MAXIMUM),
    NAMED(USER_JOIN_GAME_REPEATED_DISCONNECT),
    NAMED(USER_JOIN_GAME_GUILD_CONTEST_HAS_NO_GUILD),
    NAMED(USER_JOIN_GAME_GUILD_CONTEST_AUDIT),
    NAMED(USER_JOIN_GAME_UNJOINED),
    NAMED(USER_JOIN_GAME_UNDEF),
};

constexpr Name<TransferResult> kTransferResults[] = {
    NAMED(TRANSFER_RESULT_UNDEF),
    NAMED(TRANSFER_RESULT_ALLOWED),
    NAMED(TRANSFER_RESULT_DENIED_BUSY),
    NAMED(TRANSFER_RESULT_DENIED_FULL),
    NAMED(TRANSFER_RESULT_DENIED_DUPLICATE),
    NAMED(TRANSFER_RESULT_DENIED_NO_BASE),
    NAMED(TRANSFER_RESULT_DENIED_TIMEOUT),
    NAMED(TRANSFER_RESULT_ALREADY_TRANSFERING),
    NAMED(TRANSFER_RESULT_ALREADY_TRANSFERED),
};

constexpr Name<MuteResult> kMuteResults[] = {
    NAMED(MUTE_SUCCESS),           NAMED(MUTE_OFFLINE_SUCCESS),    NAMED(MUTE_USER_NOT_EXIST), NAMED(MUTE_END_TIME_INVALIED),
    NAMED(MUTE_INSERT_TABLE_FAIL), NAMED(MUTE_GET_DATABASE_ERROR), NAMED(MUTE_UNKNOWN_TYPE),
};

constexpr Name<UnmuteResult> kUnmuteResults[] = {
    NAMED(UNMUTE_SUCCESS),        NAMED(UNMUTE_USER_NOT_EXIST), NAMED(UNMUTE_NO_MUTE_DATA), NAMED(UNMUTE_DELETE_MUTE_DATA_FAIL),
    NAMED(UNMUTE_GM_NOT_EXISTED), NAMED(UNMUTE_LOG_FAIL),       NAMED(UNMUTE_UNKNOWN_TYPE),
};

#undef NAMED

// Serves both directions, while the codes in the next table are only for parsing: Translate gives
// "Taiwan", not "tw".
constexpr Name<CountryId> kCountries[] = {{CountryId::Taiwan, "Taiwan"}, {CountryId::Hongkong, "Hongkong"}, {CountryId::China, "China"}};
constexpr Name<CountryId> kCountryCodes[] = {{CountryId::Taiwan, "tw"}, {CountryId::Hongkong, "hk"}, {CountryId::China, "cn"}};

// Only whole values match; the bits for desktop, web and mobile aren't examined. 0x413 has the
// mobile bit, yet it becomes "1043 (unknown value)".
constexpr Name<UserClientType> kClientTypes[] = {
    {UserClientType::Win32, "Win32"},
    {UserClientType::Web, "Web"},
    {UserClientType::Flash, "Flash"},
    {UserClientType::Unity, "Unity"},
    {UserClientType::Mobile, "Mobile"},
    {UserClientType::Ios, "iOS"},
    {UserClientType::Ipad, "iPad"},
    {UserClientType::Iphone, "iPhone"},
    {UserClientType::Android, "Android"},
    {UserClientType::AndroidOrvel, "Android_Orvel"},
    {UserClientType::Win8, "Win8"},
    {UserClientType::Win32Robot, "Win32Robot"},
    {UserClientType::Win32Puppet, "Win32Puppet"},
    {UserClientType::Win32Master, "Win32Master"},
};

// Used only for parsing, where two texts may lead to one value, as for Win8. Win32Robot,
// Win32Puppet and Win32Master have no row, so their texts from Translate can't be parsed back.
constexpr Name<UserClientType> kReadableClientTypes[] = {
    {UserClientType::Ipad, "ipad"},
    {UserClientType::Iphone, "iphone"},
    {UserClientType::Ios, "ios"},
    {UserClientType::Android, "android"},
    {UserClientType::AndroidOrvel, "android_orvel"},
    {UserClientType::Win8, "win8"},
    {UserClientType::Win8, "winstoreapp"},
    {UserClientType::Mobile, "mobile"},
    {UserClientType::Flash, "flash"},
    {UserClientType::Unity, "unity"},
    {UserClientType::Web, "web"},
    {UserClientType::Win32, "win32"},
};

// Unlike the services and currencies, None has a row here and gets a proper text.
constexpr Name<VipLevel> kVipLevels[] = {
    {VipLevel::None, "無"},       {VipLevel::Gold, "金卡"},          {VipLevel::Platinum, "白金"},
    {VipLevel::Titanium, "鈦金"}, {VipLevel::Unlimited, "無限尊榮"},
};

// The enum names only None, so the rows cast plain numbers, which its fixed underlying type
// permits. After 3 comes 8, so 5 becomes "5 (unknown value)".
constexpr Name<WebDomainType> kWebDomains[] = {
    {WebDomainType(1), "pavona會員(未登入官網)"},
    {WebDomainType(2), "HiNet 遊戲網"},
    {WebDomainType(3), "PChome 遊戲網"},
    {WebDomainType(8), "遊戲基地"},
    {WebDomainType(9), "Facebook"},
    {WebDomainType(10), "Yahoo! 奇摩遊戲網"},
    {WebDomainType(11), "巴哈姆特"},
    {WebDomainType(12), "遊戲天堂"},
    {WebDomainType(13), "摸摸耳"},
    {WebDomainType(14), "PChome 遊戲"},
    {WebDomainType(15), "MSN"},
    {WebDomainType(16), "Beanfun!"},
    {WebDomainType(17), "Nwe World iMedia (HK)"},
    {WebDomainType(18), "113 遊戲網"},
    {WebDomainType(19), "華義"},
    {WebDomainType(20), "騰訊 QQ"},
    {WebDomainType(21), "Google"},
    {WebDomainType(22), "行動平台"},
};

constexpr Name<JsonValueType> kJsonTypes[] = {
    {JsonValueType::Null, "NULL"},     {JsonValueType::Int, "INT"},   {JsonValueType::Uint, "UINT"},   {JsonValueType::Double, "DOUBLE"},
    {JsonValueType::String, "STRING"}, {JsonValueType::Bool, "BOOL"}, {JsonValueType::Array, "ARRAY"}, {JsonValueType::Object, "OBJECT"},
};

}

std::string Translate(ServiceType value) { return TextOf(kServices, value); }
std::string Translate(CurrencyType value) { return TextOf(kCurrencies, value); }
std::string Translate(UserJoinGameResult value) { return TextOf(kJoinResults, value); }
std::string Translate(TransferResult value) { return TextOf(kTransferResults, value); }
// Larger numbers are lowered to the last row: 9 becomes 6 and gives "MUTE_UNKNOWN_TYPE". As 0 to 6
// all have rows, the text with the number can't occur here.
std::string Translate(MuteResult value) { return TextOf(kMuteResults, std::min(value, MUTE_UNKNOWN_TYPE)); }
std::string Translate(UnmuteResult value) { return TextOf(kUnmuteResults, std::min(value, UNMUTE_UNKNOWN_TYPE)); }
std::string Translate(CountryId value) { return TextOf(kCountries, value); }
std::string Translate(UserClientType value) { return TextOf(kClientTypes, value); }
std::string Translate(VipLevel value) { return TextOf(kVipLevels, value); }
std::string Translate(WebDomainType value) { return TextOf(kWebDomains, value); }
std::string Translate(JsonValueType value) { return TextOf(kJsonTypes, value, "%u (uknonwn type)"); }

// Names are tried before codes: "TW" misses in the first table, which leaves `out` alone, then
// matches "tw" in the second and gives Taiwan.
bool TryParseEnum(const std::string& text, CountryId& out) { return ValueOf(kCountries, text, out) || ValueOf(kCountryCodes, text, out); }
bool TryParseEnum(const std::string& text, UserClientType& out) { return ValueOf(kReadableClientTypes, text, out); }

}
