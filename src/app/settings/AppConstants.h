#pragma once
#include <cstdint>
#include <string_view>

#include "app/Deployment.h"

namespace PvMobile {

/// Which product this build is.
namespace ConfigCross {

inline constexpr std::uint16_t GAME_KIND = 10;
inline constexpr std::uint16_t GAME_ID = 1503;  // the platform's id of thirteen-card poker, which also stands for this product
inline constexpr std::uint32_t GAME_CLIENT_TYPE = 1057;
inline constexpr std::uint32_t GAME_VARIATION = 0;

inline constexpr char kTitle[] = "Ruv2";
inline constexpr char kTrackingId[] = SORVANTA_ANALYTICS_ID;
inline constexpr char GAME_NAME[] = "Ruv2";
inline constexpr char MJ_GAME_NAME[] = "Zavir13";  // the name that the lobby signs in with
inline constexpr wchar_t GAME_TITLE[] = L"Sorvanta";

inline constexpr char BUNDLE_IDENTIFIER_BIG_2[] = SORVANTA_PACKAGE;
inline constexpr char BUNDLE_IDENTIFIER_LUMO_MJ[] = SORVANTA_MAHJONG_PACKAGE;
inline constexpr char BUNDLE_IDENTIFIER_PK13[] = SORVANTA_PK13_PACKAGE;
inline constexpr char BUNDLE_IDENTIFIER[] = SORVANTA_PACKAGE;
/// True in a build of the mahjong product. Among other things, it stores the account in `UserDefault`, and its login screen has another
/// background and a button for Yahoo.
constexpr bool IsMahjongProduct() { return std::string_view(BUNDLE_IDENTIFIER) == BUNDLE_IDENTIFIER_LUMO_MJ; }

inline constexpr char ANDROID_IDENTIFIER[] = "market://details?id=" SORVANTA_PACKAGE;
inline constexpr char APPLE_IDENTIFIER[] = SORVANTA_APPLE_STORE_PAGE;
inline constexpr char FACEBOOK_APP_ID[] = SORVANTA_FACEBOOK_APP_ID;
inline constexpr char NEWS_FILE_NAME[] = "Ruv2MobileNewsSetting.xml";

}

inline constexpr std::int32_t SYSTEM_ENVIRONMENT = 2;  // 0 internal test, 1 external test, 2 production
inline constexpr char CONFIG_DOMAIN[] = "External";    // the section of the downloaded configuration
inline constexpr char URL_SCHEME[] = SORVANTA_PACKAGE;
inline constexpr char BANNER_AD_NEWS_IDENTIFIER[] = SORVANTA_PRODUCT_CODE;
inline constexpr char BANNER_AD_NEWS_IDENTIFIER_EN[] = SORVANTA_PRODUCT_CODE;
inline constexpr char BANNER_AD_IDENTIFIER[] = "MOBILE_" SORVANTA_PRODUCT_CODE "_ANDROID_NOTICE";
inline constexpr char BANNER_AD_IDENTIFIER_EN[] = "MOBILE_" SORVANTA_PRODUCT_CODE "_ANDROID_NOTICE";

/// False in a build for one of the test platforms.
constexpr bool IsReleased() { return std::string_view(CONFIG_DOMAIN) == "External"; }

// The host sets `LUA_DYNAMIC_LOADING` at start. `IS_APPLE_TEST` and `IS_OFFICIAL_WEBSITE_DOWNLOADED` belong to the build, and
// the app doesn't change them.
inline std::int32_t IS_APPLE_TEST = 0;               // '1' (49) in a build that a store reviews
inline bool IS_OFFICIAL_WEBSITE_DOWNLOADED = false;  // true in a build that players install from the web site, not from a store
inline std::int32_t LUA_DYNAMIC_LOADING = 0;         // 1: script packages are downloaded

inline constexpr char LOGIN_IPADDRESS[] = SORVANTA_LOGIN_SERVER;
inline constexpr char VERIFY_IPADDRESS_1[] = SORVANTA_VERIFY_SERVER_1;
inline constexpr char VERIFY_IPADDRESS_2[] = SORVANTA_VERIFY_SERVER_2;

// Web addresses. The downloaded configuration may replace most of them, so get them from `ConfigReader`.
// Those with "%s" or "%d" are patterns: fill them in with `Velkor::FillText`. This doesn't work if a pattern contains an
// encoded address ("%2F"): there, replace "%s" yourself.
inline constexpr char QUERY_CURRENT_VERSION_URL_V2[] =
    SORVANTA_WEB_SERVICE "/Apple/Service.asmx/QueryCurrentVersion?gameKind=%s&userClientType=%s&variation=%s";
inline constexpr char QUERY_CURRENT_VERSION_URL[] =
    SORVANTA_WEB_SERVICE "/Apple/Service.asmx/QueryCurrentVersion?gameKind=%s&userClientType=%s&variation=%s";
inline constexpr char CONFIG_URL[] = SORVANTA_CDN "/rd2/Apple/com.orvel.Zyn/Config/Config.json";
inline constexpr char LOBBY_GAME_CONFIG_URL[] = SORVANTA_WEB_SERVICE
    "/Apple/Service.asmx/CommonLobbySetting?protocolVersion=%d&accountId=%d&gameKind=%d&userClientType=%d&variation=%d&macAddress=%s";
inline constexpr char LOBBY_GAME_URL[] = SORVANTA_CDN "/rd2/Apple/AllGameIcon/Image/%s.png";
inline constexpr char LOBBY_GAME_AD_CONFIG_URL[] = SORVANTA_EVENT_SITE "/Games/Mobile/Brisk/i_Hall_AD.aspx";
inline constexpr char LOBBY_GAME_TRANSFER_COUNTER_URL[] =
    SORVANTA_WEB_SERVICE "/Apple/Service.asmx/CommonLobbyGameCounter?accountId=%d&userClientType=%d&fromGK=%d&fromVar=%d&toGK=%d&toVar=%d";
inline constexpr char LOBBY_GAME_TRANSFER_ACD_COUNTER_URL[] = SORVANTA_WEB_SERVICE
    "/Apple/Service.asmx/CountArcadeAppClicks?accountId=%d&macAddress=%s&gameKind=%d&variation=%d&userClientType=%d&isInstall=%d&appid=%d";
inline constexpr char ADD_COUNTER_URL[] = SORVANTA_WEB_SERVICE "/Counter/Service.asmx/AddCount?gameName=%s&counterName=%s";
inline constexpr char REGISTER_WEB_DOMAIN[] = SORVANTA_MAIN_SITE "/";
inline constexpr char PV_FB_AUTH_URL[] =
    SORVANTA_AUTH_SITE "/Webs/Facebook2/Member/receive_login.aspx?mode=1&app_id=%s&uid=%s&access_token=%s";
inline constexpr char PV_APNS_SERVICE[] = SORVANTA_WEB_SERVICE "/Apple/Service.asmx/AddToken?bundleId=%s&tokenString=%s";
inline constexpr char PV_APNS_SERVICE_V2[] =
    SORVANTA_WEB_SERVICE "/Apple/Service.asmx/AddTokenV2?bundleId=%s&tokenString=%s&accountId=%d&nickname=%s";
inline constexpr char PV_APNS_LOG_USER_OPEN[] = SORVANTA_WEB_SERVICE "/Apple/Service.asmx/OpenPushNotification?bundleId=%s";
inline constexpr char ACCOUNT_CHECK_URL[] = SORVANTA_MAIN_SITE "/Member/Include/x_RegisterCheck.aspx";
inline constexpr char REFERER_URL[] = SORVANTA_MAIN_SITE;
inline constexpr char REGISTER_COUNTER_URL[] =
    SORVANTA_MAIN_SITE "/common/ad.aspx?c=MEMBER_REGISTER&s=MEMBER_REGISTER_PV_20120222_1X1_001&t=HIT";
inline constexpr char REGISTER_URL[] =
    SORVANTA_MAIN_SITE "/Games/Mobile/Member/GameRegister.aspx?mode=1&forreg=MEMBER_REGISTER_PV_20120222_1X1_001_R";
inline constexpr char NICKNAME_REFERER_URL[] = SORVANTA_EVENT_SITE;
inline constexpr char NICKNAME_REGISTER_URL[] = SORVANTA_EVENT_SITE "/Games/client/Apply/index.aspx?mode=2&lc=%s";
inline constexpr char FB_REGISTER_URL[] =
    SORVANTA_AUTH_SITE "/Webs/Facebook2/Member/InGameRegister.aspx?mode=1&f_strExtend=forreg%3dMEMBER_REGISTER_PV_20120222_1X1_001_R";
inline constexpr char ACTION_LOG_URL[] = SORVANTA_WEB_SERVICE "/Apple/Service.asmx/AppleUserActionLog";
inline constexpr char RECEIPT_LOG_URL[] = SORVANTA_WEB_SERVICE "/Apple/Service.asmx/AppPurchaseBackup";
inline constexpr char QUERY_PLATFORM_STATUS_URL[] = SORVANTA_WEB_SERVICE "/Apple/Service.asmx/QueryPlatformStatus";
inline constexpr char PV_BOARD_CONTENT_URL[] = SORVANTA_MAIN_SITE "/Games/Mobile/Brisk/InGame/news/index.aspx?game=";
inline constexpr char PV_BOARD_AD_URL[] = SORVANTA_MAIN_SITE "/Games/Mobile/Brisk/InGame/AD/index.aspx?areaid=";
inline constexpr char SCRATCHCARD_URL[] = SORVANTA_CDN "/rd2/Apple/%s/ScratchCard.png";
inline constexpr char ADVERTISEMENT_URL[] =
    SORVANTA_WEB_SERVICE "/Apple/Service.asmx/MobileAdvertisement?gamekind=%d&accountId=%d&macAddress=%s&account=%s";
inline constexpr char ADVERTISEMENT_SETTING_URL[] =
    SORVANTA_WEB_SERVICE "/Apple/Service.asmx/GetMobileAdvInfo?gamekind=%d&accountId=%d&macAddress=%s";
inline constexpr char GAME_AD_URL[] = SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/GameAD/%s";
inline constexpr char TITLE_URL[] = SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/TitleInfo/%s.png";
inline constexpr char AVATAR_CHANGER_URL[] = SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/AvatarChanger/AvatarChangerSettings.xml";
inline constexpr char AVATAR_ICON_URL[] = SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/AvatarChanger/%s";
inline constexpr char GAME_VITEM_LINK[] = SORVANTA_CDN "/rd2/Common/VItem/ItemPic/%d.png?d=%ld";
inline constexpr char LUA_DYNAMIC_LOADING_URL[] = SORVANTA_CDN "/rd2/LuaUpdateZyn/Zyn_VER_%s/";
inline constexpr char WHITE_LISTING_JSON_URL[] = SORVANTA_CDN "/rd2/Common/ZynWhitelisting/ZynWhitelistingJson.orvel?d=%ld";
inline constexpr char QUESTIONNAIRE_REQ_URL[] = SORVANTA_MAIN_SITE "/Services/register/Satis.aspx";
inline constexpr char QUESTIONNAIRE_SHOW_URL[] =
    SORVANTA_MEMBER_SITE "/common/al.aspx?lc=%s&re=%2FServices%2Fregister%2FSatisfaction.aspx%3Fgid%3D";
inline constexpr char AVATAR_URL[] = SORVANTA_CDN "/rd2/kesto/chatservice/profilepictures/%s";
inline constexpr char AVATAR_UPLOAD[] = SORVANTA_WEB_SERVICE "/KESTO/Chat/Service.asmx/UploadProfilePicture";
inline constexpr char BUG_REPORT_LINK[] =
    "/Games/Mobile/Brisk/InGame/BugReport/index.aspx?CID=" SORVANTA_PRODUCT_CODE "&MNO=%d&NICKNAME=%s&VL=%d&MEMO=%s_%s_%s";
inline constexpr char GAME_CONTEST_INFO_LINK[] = SORVANTA_MAIN_SITE "/InGame/Games/Brisk/Rank/index.aspx?rankid=%s";
inline constexpr char GAME_CONTEST_RANK_LINK[] = SORVANTA_MAIN_SITE "/Games/Mobile/Brisk/InGame/Contest/Content.aspx?gno=%d&pg=1";
inline constexpr char EXPLAIN_RUV2_LINK[] = SORVANTA_MAIN_SITE "/Games/Mobile/" SORVANTA_PRODUCT_CODE "/ingame/menu.aspx";
inline constexpr char EXPLAIN_MJ_LINK[] = SORVANTA_MAIN_SITE "/Games/Mobile/iLumora/InGame/menu.aspx";
inline constexpr char PRESENT_URL[] = SORVANTA_MAIN_SITE "/";
inline constexpr char CDN_URL[] = SORVANTA_DOWNLOAD_SITE "/";
inline constexpr char ANDROID_PAY_URL[] = SORVANTA_MEMBER_SITE "/";
inline constexpr char ANDROID_PRODUCT_URL[] = SORVANTA_MAIN_SITE "/";
inline constexpr char DEVICE_ID_URL[] = SORVANTA_ACCOUNT_SITE "/";
inline constexpr char VERIFY_BONUS_URL[] = SORVANTA_MEMBER_SITE "/";
inline constexpr char YAHOO_URL[] =
    SORVANTA_AUTH_SITE "/Webs/Yahoo/Member/receive_login.aspx?comefrom=MOBILE&gametype=" SORVANTA_MAHJONG_PRODUCT_CODE
                       "&re=" SORVANTA_PACKAGE "%3A%2F%2Fyahoo";

// Defaults that the downloaded configuration may replace.
inline constexpr char DIAMOND_ENABLED[] = "1";
inline constexpr char VITEM_ENABLED[] = "0";
inline constexpr char QUESTIONNAIRE_ENABLED[] = "0";
inline constexpr char QUESTIONNAIRE_ID[] = "BRISK_SATISFACTION_2017";
inline constexpr char LOBBY_G_BTN[] = "0.0033";
inline constexpr char AVATAR_DATA_TOTAL[] = "250";
inline constexpr char AVATAR_EXPIRE_TIME_SELF[] = "1";
inline constexpr char AVATAR_EXPIRE_TIME[] = "1";
inline constexpr char MISSION_REDSHOW_ENABLED[] = "0";

}
