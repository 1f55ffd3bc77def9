/*
 * Holds constant texts that have to match, letter for letter, what stands outside the C++ code,
 * such as stored keys, XML names, sound paths and download addresses. For five of the lists a
 * consteval function, such as SoundFile or EventTag, passes the list and the caller's text to
 * KnownName. That text has to be a compile-time constant, so patterns are filled in only
 * afterwards. The other lists have no such function, and Emoticon and RolePackage mostly hold
 * printf patterns.
 */
#pragma once
#include <string_view>

#include "app/Deployment.h"
#include "app/names/KnownName.h"

// Names that the app shares with the platform's operators, who keep these lists. The app doesn't use all of them.
namespace PvMobile {

/// A platform service with the name that players read.
struct ServiceName {
    const char* name;
    const wchar_t* displayName;
};
inline constexpr ServiceName SERVICE_NAMES[] = {
    {"Default", L"預設伺服器名稱"},  {"PokerService", L"撲克服務伺服器"},
    {"PokerServer", L"撲克伺服器"},  {"PokerOperation", L"撲克機制"},
    {"PokerRanking", L"撲克大亂鬥"}, {"PokerClub", L"撲克公會"},
    {"PokerAgent", L"撲克特工"},     {"ScratchTicket", L"刮刮卡"},
    {"MoneyAnalysis", L"金流驗證"},  {"Synergy", L"協力"},
    {"Refillwheel", L"時來運轉"},    {"Zyn_Ranking", L"Zyn競賽"},
    {"Zyn_Bounce", L"ZynHopLark"},
};
// Not part of SERVICE_NAMES, so a loop over that list doesn't meet this service; code that needs
// it has to name it.
inline constexpr ServiceName POKER_SLOT_SERVICE = {"PokerSlot", L"撲克拉霸機"};

// Also an entry of EVENT_TAG_NAMES, which takes this constant instead of repeating the text, so
// the two can't differ. It has to be declared before that list.
inline constexpr char LOADING_EVENT_TIME_OUT[] = "LOADING_EVENT_TIME_OUT";
inline constexpr char RESULT_SUCCESS[] = "Success";
inline constexpr char RESULT_ERROR[] = "Error";

// Keys of stored values and tags of events.
inline constexpr std::string_view EVENT_TAG_NAMES[] = {
    "LOGIN_TIMES",   "FROM_LOGIN_SCENE", "ACOUNT_NAME",      "DEVICE_TOKEN",         "DEPOSIT_TAG",
    "USERGROUP_TAG", "APP_VERSION_TAG",  "Questionnaire_%s", LOADING_EVENT_TIME_OUT,
};
// Pass "Questionnaire_%s" with its "%s": a text completed at run time can't be the argument of a
// consteval function.
consteval const char* EventTag(const char* name) { return KnownName(EVENT_TAG_NAMES, name); }

inline constexpr std::string_view INVENTORY_EXCHANGE_EVENT_NAMES[] = {"ExchangeOnlineEvent", "HaveNotYetItem", "NoNotYetItem",
                                                                      "ListenerTimeOut"};

struct ScriptPaths {
    const char* lobby;
    const char* crossGame;
};
// One index picks a whole row, so lobby and crossGame come from the same folder: index 1 gives
// both from "AppleLobby/".
inline constexpr ScriptPaths LOBBY_SCRIPT_PATHS[] = {
    {"Lua/CommonLobby/CommonLobby.lua", "Lua/CommonLobby/CrossGame.lua"},
    {"AppleLobby/CommonLobby.lua", "AppleLobby/CrossGame.lua"},  // used while a store reviews the app
};
inline constexpr char LUA_DEFINE_PATH[] = "Define/LuaDefine.lua";

inline constexpr char FONT_BOLD[] = "Helvetica-Bold";
inline constexpr char FONT_BOLD_OBLIQUE[] = "Helvetica-BoldOblique";
inline constexpr char FONT_CHINESE[] = "STHeitiTC-Medium";

// The index is the strength among these six only: 0 is a pair, 3 a full house, 5 a straight flush.
// High card, two pairs and a flush have no entry, so a rank on the full poker scale has to be
// mapped first.
inline constexpr const char* POKER_HAND_NAMES[] = {"一對", "三條", "順子", "葫蘆", "鐵支", "同花順"};  // weakest first

inline constexpr std::string_view SOUND_FILE_NAMES[] = {
    "CommonResource/Sound/Common/SoundChip.mp3",
    "CommonResource/Sound/Common/SoundRemind.mp3",
    "CommonResource/Sound/Common/SoundBurst.mp3",
    "CommonResource/Sound/Common/SoundFlyCard.mp3",
    "CommonResource/Sound/Common/StarSound_%02d_%02d.mp3",
    "CommonResource/Sound/Common/SoundHurryUp.mp3",
    "CommonResource/Sound/Common/Sound_Click.mp3",
    "CommonResource/Sound/Common/Sound_Deal.mp3",
    "CommonResource/Sound/Common/Sound_TurnCard.mp3",
    "CommonResource/Sound/Common/Sound_TurnOneCard.mp3",
    "CommonResource/Sound/Common/SoundPass.mp3",
    "CommonResource/Sound/Common/MissionReceive.mp3",
    "CommonResource/Sound/Logo/LOGO.mp3",
    "CommonResource/Sound/RefillWheel/SoundSpecial.mp3",
    "CommonResource/Sound/Slot/SlotRolling.mp3",
    "CommonResource/Sound/Slot/SlotStartRoll.mp3",
    "CommonResource/Sound/Slot/SlotStopRoll.mp3",
    "CommonResource/Sound/Slot/SlotWin.mp3",
    "CommonResource/Sound/System/SoundButton.mp3",
    "CommonResource/Sound/System/SoundSystemBtn.mp3",
};
consteval const char* SoundFile(const char* path) { return KnownName(SOUND_FILE_NAMES, path); }

// Paths of the string tables, without the language and the extension.
inline constexpr char SYSTEM_INFO_TABLE[] = "CommonResource/Locale/SystemInfo";
inline constexpr char LOCALIZABLE_TABLE[] = "CommonResource/Locale/Localizable";
inline constexpr std::string_view LOCALE_TABLE_PATHS[] = {
    SYSTEM_INFO_TABLE,
    LOCALIZABLE_TABLE,
    "Lua/Zavir13Resource/Locale/Localizable",
    "Lua/FantanResource/Locale/Localizable",
};
consteval const char* LocaleTable(const char* path) { return KnownName(LOCALE_TABLE_PATHS, path); }

// Complete paths, with language folder and extension, unlike the tables above: English, simplified
// Chinese and traditional Chinese, in this order.
inline constexpr const char* ORVEL_LIVE_STRING_FILES[] = {
    "CommonResource/OrvelLiveLocale/en.lproj/Localizable.strings",
    "CommonResource/OrvelLiveLocale/zh-Hans.lproj/Localizable.strings",
    "CommonResource/OrvelLiveLocale/zh-Hant.lproj/Localizable.strings",
};
/// Names of the coins in texts that the platform sends. `MultiLanguage::TranslateCoinUnit` could replace them, but nothing calls it.
inline constexpr std::string_view COIN_UNIT_NAMES[] = {"ｉ幣", "i幣", "ｉ币", "i币", "iCoins"};

/// Names of the login channels, such as Facebook, by their numbers. A channel without a name has an empty text.
inline constexpr const char* LOGIN_CHANNEL_NAMES[] = {
    "", "", "HiGame", "PChome", "", "", "", "", "GameBase", "Facebook", "Yahoo", "Gamer", "i-Gamer", "MoreGame", "PChomeGame", "",
};
/// Keys under which the device's identity is stored.
inline constexpr std::string_view DEVICE_ID_KEYS[] = {"deviceID", "deviceStorageInstallationID", "appStorageInstallationID"};
consteval const char* DeviceIdKey(const char* name) { return KnownName(DEVICE_ID_KEYS, name); }
// "appStorageInstallationID" is also in DEVICE_ID_KEYS, so a change to its text has to be made in
// both lists. Values already stored under an old text aren't found under a new one.
inline constexpr std::string_view GUEST_ACCOUNT_KEYS[] = {"SelectGuestAccount", "newDeviceID", "appStorageInstallationID",
                                                          "GuestAccountData"};
consteval const char* GuestAccountKey(const char* name) { return KnownName(GUEST_ACCOUNT_KEYS, name); }

struct RankTitle {
    const char* title;
    const char* picture;
};
// Take the picture from the title's row, not from a number computed from the index. Up to index 10
// the number is the index plus 1, but index 11 has "titleId100.png", and from there it is the
// index plus 89, up to 117 at index 28.
inline constexpr RankTitle RANK_TITLE_TABLE[] = {
    {"練習生", "titleId001.png"},   {"入門新手", "titleId002.png"}, {"初階雀手", "titleId003.png"}, {"中階雀手", "titleId004.png"},
    {"高階雀手", "titleId005.png"}, {"頂級雀手", "titleId006.png"}, {"打雀英雄", "titleId007.png"}, {"雀門龍首", "titleId008.png"},
    {"雀皇", "titleId009.png"},     {"雀聖", "titleId010.png"},     {"雀神", "titleId011.png"},     {"賭場霸子", "titleId100.png"},
    {"麻將使徒", "titleId101.png"}, {"麻將神使", "titleId102.png"}, {"麻將達人", "titleId103.png"}, {"麻將天王", "titleId104.png"},
    {"麻將至尊", "titleId105.png"}, {"鑽石王", "titleId106.png"},   {"百萬明星", "titleId107.png"}, {"金牌王", "titleId108.png"},
    {"麻將俠", "titleId109.png"},   {"百變全連", "titleId110.png"}, {"鍊金新手", "titleId111.png"}, {"鍊金高手", "titleId112.png"},
    {"暴擊王", "titleId113.png"},   {"衝鋒隊長", "titleId114.png"}, {"壓陣將軍", "titleId115.png"}, {"補刀王", "titleId116.png"},
    {"百戰勇者", "titleId117.png"},
};

/// Each template takes the activity's name and the prize.
inline constexpr const char* MAIL_PRIZE_TEMPLATES[] = {
    "恭喜您參加%s活動，並獲得獎項：%s，該獎項已匯入您的遊戲帳號中。\n \n( Apple Inc. 不是此活動的贊助商 )",
    "恭喜您參加%s活動，並獲得獎項：%s。\n \n( Apple Inc. 不是此活動的贊助商 )",
    "恭喜您參加%s活動，並獲得虛擬寶物%s。\n \n( Apple Inc. 不是此活動的贊助商 )",
    "恭喜您參加%s活動，並獲得獎項：%s，請速至官網「領獎中心」領取。\n \n( Apple Inc. 不是此活動的贊助商 )",
    "%s，獲得%s。\n \n( Apple Inc. 不是此活動的贊助商 )",
    "%s，獲得%s，請速至官網「領獎中心」領取。\n \n( Apple Inc. 不是此活動的贊助商 )",
};

// Names of XML elements and attributes.
inline constexpr const char* NEWS_SETTING_KEYS[] = {"title",     "ZynPage",   "LumoMJPage", "Ruv2Page", "ZynPageV2", "newsIcon",
                                                    "newsLabel", "startDate", "endDate",    "platform", "fileName",  "smallFileName",
                                                    "desc",      "expand",    "newsBtn",    "newsType", "newsData",  "showInLoading"};
inline constexpr const char* AVATAR_CHANGER_KEYS[] = {
    "themeGroup",    "avatarGroupSetting", "themeGroupSetting", "avatarGroupDesc", "themeGroupDesc", "groupType",           "groupOrder",
    "avatarSetting", "avatarId",           "avatarGroup",       "avatarTitle",     "avatarFileName", "avatarSmallFileName", "avatarBgType"};

inline constexpr char AUTO_CLAIM_LABEL[] = "自動領取";
inline constexpr const wchar_t* CONTEST_PANEL_LABELS[] = {L"名次",     L"分數",     L"玩家暱稱",     L"積分加倍時段：", L"儲值級分：",
                                                          L"最大獎項", L"可獲獎項", L"本回合分數：", L"回合："};
// Each number takes at least two digits: 1, 5 and 9 give "01 : 05 : 09". A number above 99 isn't
// cut and makes the text wider.
inline constexpr char COUNT_DOWN_FORMAT[] = "%02d : %02d : %02d";
inline constexpr char DEFAULT_PICTURE[] = "Default2_iPhone.png";

namespace Emoticon {

inline constexpr const char* PACKET_IDS[] = {"00020001", "00020002", "10020001"};
inline constexpr char ICON_KEY[] = "EmoticonIcon";
// SORVANTA_CDN has to be a macro for a string literal, as the compiler joins it with the text that
// follows; a constant wouldn't build here.
inline constexpr char ICON_URL[] = SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/Emoticon/%s/%s";
inline constexpr char PICTURE[] = "%s_%s.png";

}

/// Files of the figures that show the players at a mahjong table. In "Role%02d%02d", the numbers are those of the figure and its outfit.
namespace RolePackage {

inline constexpr char SCENE[] = "%s.csb";
inline constexpr char SCENE_PATH[] = "CDN/Csd/Role%02d%02d/%s";
// Same stem as the folder in SCENE_PATH: figure 3 with outfit 12 is "Role0312" in both. The
// numbers have to stay below 100 to be unique, since 11 with 112 and 111 with 12 both give
// "Role11112".
inline constexpr char SCENE_ZIP[] = "CDN/Csd/Role%02d%02d.zip";
inline constexpr char ROLE_ZIP[] = "CDN/RoleZip/Role%02d%02d.zip";
inline constexpr char PICTURE[] = "CDN/RoleZip/Role%02d%02d/%s_%s.png";
// Ends without a slash, while SOUND_FILE and MOTION_SOUND_FILE start with one. The first number
// isn't padded: 1 and 3 give "CDN/Sound/RolePackage/1/RoleOS03".
inline constexpr char SOUND[] = "CDN/Sound/RolePackage/%d/RoleOS%02d";
inline constexpr char CARD_SOUND[] = "CDN/Sound/RolePackage/%d/RoleCard%02d";
// Only the first two numbers are padded: 3, 7 and 1 give "/R03_MOT07_1.mp3".
inline constexpr char MOTION_SOUND_FILE[] = "/R%02d_MOT%02d_%d.mp3";
inline constexpr char SOUND_FILE[] = "/R%02d_%d_%d_%d.mp3";
inline constexpr char INTRO_SOUND[] = "CDN/Sound/RoleIntro/ROLE_INTRO_%02d.mp3";
inline constexpr char FRONT[] = "Front";
inline constexpr char SIDE[] = "Side";
inline constexpr char ZIMO[] = "Zimo";

}

}
