#include "app/settings/ConfigReader.h"

#include <json/value.h>

#include <algorithm>

#include "app/AppHooks.h"
#include "app/device/AppCross.h"
#include "app/device/DeviceCross.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/text/MultiLanguage.h"
#include "app/text/XmlParserHandler.h"
#include "core/Version.h"
#include "core/files/Json.h"
#include "core/files/Xml.h"
#include "core/text/Format.h"
#include "core/trace/Exception.h"
#include "engine/Loop.h"
#include "engine/system/Http.h"

namespace PvMobile {
namespace {

constexpr std::size_t kLongestMaintainAnswer = 512000;

struct Default {
    const char* key;
    const char* value;
};
constexpr Default kDefaults[] = {
    {"ConfigVersion", "20120401"},
    {"FbAuth", PV_FB_AUTH_URL},
    {"LoginIPAddress", SORVANTA_LOGIN_SERVER ":2593"},
    {"VerifyIPAddress", SORVANTA_VERIFY_SERVER_1 ":2588"},
    {"VerifyIPAddress2", SORVANTA_VERIFY_SERVER_2 ":2588"},
    {"APNS", PV_APNS_SERVICE},
    {"APNSV2", PV_APNS_SERVICE_V2},
    {"APNSLogUserOpen", PV_APNS_LOG_USER_OPEN},
    {"AccountCheck", ACCOUNT_CHECK_URL},
    {"Referer", REFERER_URL},
    {"RegisterCounter", REGISTER_COUNTER_URL},
    {"Register", REGISTER_URL},
    {"NicknameReferer", NICKNAME_REFERER_URL},
    {"NicknameRegister", NICKNAME_REGISTER_URL},
    {"FbRegister", FB_REGISTER_URL},
    {"ActionLog", ACTION_LOG_URL},
    {"ReceiptLog", RECEIPT_LOG_URL},
    {"QueryPlatformStatus", QUERY_PLATFORM_STATUS_URL},
    {"IsQueryPlatformStatusEnabled", "true"},
    {"PvBoardContent", PV_BOARD_CONTENT_URL},
    {"PvBoardAd", PV_BOARD_AD_URL},
    {"LobbyGameAdConfig", LOBBY_GAME_AD_CONFIG_URL},
    {"CommonLobbyConfig", LOBBY_GAME_CONFIG_URL},
    {"LobbyGameTransferCounter", LOBBY_GAME_TRANSFER_COUNTER_URL},
    {"LobbyGameTransferAcdCounter", LOBBY_GAME_TRANSFER_ACD_COUNTER_URL},
    {"ContestEnabled", "0"},
    {"ContestDescription", "競賽廳館尚未開啟"},
    {"Broadcast", "維修,維護"},
    {"AddCounter", ADD_COUNTER_URL},
    {"FbPublishEnabled", "0"},
    {"FbPublishName", "歡迎光臨 - Pavona"},
    {"FbPublishDesc", "Pavona 有許多好玩的遊戲，等您來發現~"},
    {"FbPublishPicture", SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/TitleInfo/Title.png"},
    {"FbShowCount", "5"},
    {"UserAvatarChangerURL", "5"},
    {"UserAvatarChangerEnabled", "0"},
    {"News", SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/News/%s"},
    {"DiamondEnabled", DIAMOND_ENABLED},
    {"GameAdURL", GAME_AD_URL},
    {"VitemImgLinkUrl", GAME_VITEM_LINK},
    {"VitemEnabled", VITEM_ENABLED},
    {"TitleInfoIcon", TITLE_URL},
    {"AvatarChangerSettingUrl", AVATAR_CHANGER_URL},
    {"AvatarIconUrl", AVATAR_ICON_URL},
    {"BugReport", BUG_REPORT_LINK},
    {"ExplainRuv2Url", EXPLAIN_RUV2_LINK},
    {"ExplainMJUrl", EXPLAIN_MJ_LINK},
    {"QuestionnaireEnabled", QUESTIONNAIRE_ENABLED},
    {"QuestionnaireID", QUESTIONNAIRE_ID},
    {"QuestionnaireReqURL", QUESTIONNAIRE_REQ_URL},
    {"QuestionnaireShowURL", QUESTIONNAIRE_SHOW_URL},
    {"VersionUpToDate", "1"},
    {"LobbyGBtnRate", LOBBY_G_BTN},
    {"AvatarUrl", AVATAR_URL},
    {"AvatarUpload", AVATAR_UPLOAD},
    {"AvatarDataTotal", AVATAR_DATA_TOTAL},
    {"AvatarExpireTimeSelf", AVATAR_EXPIRE_TIME_SELF},
    {"AvatarExpireTime", AVATAR_EXPIRE_TIME},
    {"MissionRedShowEnabled", MISSION_REDSHOW_ENABLED},
    {"CDNUrl", CDN_URL},
    {"PresentUrl", PRESENT_URL},
    {"AndroidPayUrl", ANDROID_PAY_URL},
    {"AndroidProductUrl", ANDROID_PRODUCT_URL},
    {"DeviceIdUrl", DEVICE_ID_URL},
    {"VerifyBonusUrl", VERIFY_BONUS_URL},
    {"QueryCurrentVersion", QUERY_CURRENT_VERSION_URL_V2},
    {"VerifyUrl", SORVANTA_MEMBER_TEST_SITE "/common/receive/VerifyCode.aspx?width=200&height=64"},
};

template <class... Args>
void Log(std::string_view format, const Args&... args) {
    engine::Log(Velkor::Sprintf(format, args...));
}

ConfigTag GetConfigTag(const std::string& tag) {
    const auto found = std::find(std::begin(CONFIG_TAG_STR), std::end(CONFIG_TAG_STR), tag);
    return found == std::end(CONFIG_TAG_STR) ? CONFIG_TAG_GAME_CONFIG : ConfigTag(found - std::begin(CONFIG_TAG_STR));
}

void ShowMessage(const std::string& text) {
    if (const auto& request = GetAppHooks().requestMsgBox) request(1, text, {});
}

}

void ConfigReader::initWithUserClientInfo(const std::string& bannerAdIdentifier, const std::string& bannerAdNewsIdentifier) {
    m_bannerAdIdentifier = bannerAdIdentifier;
    m_bannerAdNewsIdentifier = bannerAdNewsIdentifier;
    m_main.clear();
    for (const auto& [key, value] : kDefaults) m_main[key] = value;
    m_test = m_main;
}

void ConfigReader::RequestConfigResource(const std::string& url, ConfigTag tag) {
    const CONFIG_DATA data{CONFIG_TAG_STR[tag], url};
    if (std::find(m_waiting.begin(), m_waiting.end(), data) == m_waiting.end()) m_waiting.push_back(data);
    Log("[read xml]%s", url);
    engine::HttpRequest* request = engine::HttpRequest::Create(url);
    request->tag = data.tag;
    request->onAnswer = {m_alive, [this](const engine::HttpAnswer& answer) { OnHttpRequestCompleted(answer); }};
    engine::Http::Send(request);
}

void ConfigReader::CheckWaitConfig() {
    for (const CONFIG_DATA& data : std::vector(m_waiting)) RequestConfigResource(data.url, GetConfigTag(data.tag));
}

bool ConfigReader::CheckCompleted(ConfigTag tag) const {
    return std::none_of(m_waiting.begin(), m_waiting.end(), [tag](const CONFIG_DATA& data) { return data.tag == CONFIG_TAG_STR[tag]; });
}

std::string ConfigReader::GetConfigData(const std::string& key, bool test) const {
    const Table& table = test ? m_test : m_main;
    const auto found = table.find(key);
    if (found == table.end()) {
        Log("No Data?? KEY[%s]", key);
        return {};
    }
    std::string value = found->second;
    if (key == "PvBoardContent") value += m_bannerAdNewsIdentifier;
    if (key == "PvBoardAd") value += m_bannerAdIdentifier;
    const char* english = key == "AccountCheck" || key == "NicknameReferer" ? "?lang=EN" : key == "NicknameRegister" ? "&lang=EN" : nullptr;
    if (english && !MultiLanguage::IsChineseLanguage()) value += english;
    return value;
}

void ConfigReader::ShowMaintainMessage() const {
    if (m_maintainState == 1)
        ShowMessage(MultiLanguage::SystemInfoString("STRING_SERVER_MAINTAIN_CONTENT"));
    else if (m_maintainState == 2)
        ShowMessage(MultiLanguage::SystemInfoString("STRING_SERVER_MAINTAIN_CONTENT_WARNING"));
    else
        Log("Wrong maintain state in ShowMaintainMessage: %d", m_maintainState);
}

void ConfigReader::SendCountReq(const std::string& url) const {
    Log("AddCounter url[%s]", url);
    engine::Http::Send(engine::HttpRequest::Create(url));
}

void ConfigReader::OnHttpRequestCompleted(const engine::HttpAnswer& answer) {
    const std::string& tag = answer.request->tag;
    if (!answer.succeeded || answer.status != 200) {
        Log("error [%s]", tag);
        Log("error code [%ld]", answer.status);
        Log("error message [%s]", answer.error);
        if (tag == CONFIG_TAG_STR[CONFIG_TAG_VERSION]) m_versionComplete = true;  // so that the loading stage stops waiting for it
        return CheckCompleted(tag, false);
    }
    switch (GetConfigTag(tag)) {
        case CONFIG_TAG_GAME_CONFIG:
            return HandleConfigDataJson(answer);
        case CONFIG_TAG_MAINTAIN:
            return HandleMaintainData(answer);
        case CONFIG_TAG_VERSION:
            return HandleVersionData(answer);
    }
}

void ConfigReader::HandleConfigDataJson(const engine::HttpAnswer& answer) {
    const std::string& tag = answer.request->tag;
    if (answer.body.empty()) {
        Log("RequestConfig error : %s", answer.error);
        return CheckCompleted(tag, false);
    }
    Json::Value document;
    std::string errors;
    if (!Velkor::ParseJson(answer.body, document, &errors)) {
        Log("LoadingConfig Parse Error: %s", errors);
        return CheckCompleted(tag, false);
    }
    const auto take = [&document](const char* name, Table& table) {
        const Json::Value& section = document.isObject() ? document[name] : document;
        if (!section.isObject()) return;
        for (const std::string& key : section.getMemberNames()) {
            if (section[key].isString()) InsertConfigKeyValue(table, key, section[key].asString());
        }
    };
    take(CONFIG_DOMAIN, m_main);
    take("ExternalTest", m_test);
    CheckCompleted(tag, true);
}

void ConfigReader::HandleMaintainData(const engine::HttpAnswer& answer) {
    const std::string& tag = answer.request->tag;
    if (answer.body.size() > kLongestMaintainAnswer) return CheckCompleted(tag, false);
    const auto root = Velkor::XmlNode::Parse(answer.body);
    if (!root) {
        // The request stays open. It is repeated when the host next reports the state of the network.
        return Log("Config parse error : %s", "not well-formed");
    }
    for (const Velkor::XmlNode& element : root->children) {
        if (element.name == "PlatformStatus") {
            Log("Check PlatformStatus : %s", element.text);
            if (element.text == "0" || element.text == "1" || element.text == "2") m_maintainState = element.text[0] - '0';
        } else if (element.name == "PlatformStatusMessage") {
            Log("Check PlatformStatusMessage : %s", element.text);
            if (!element.text.empty()) ShowMessage(element.text);
        }
    }
    CheckCompleted(tag, true);
}

void ConfigReader::HandleVersionData(const engine::HttpAnswer& answer) {
    UserPreferences& preferences = *UserPreferences::Instance();
    preferences.SetKeyAndValue("IsAppleTest", IS_APPLE_TEST == '1');
    std::string storeVersion = answer.body;
    if (XmlParserHandler::Instance()->ParseSpecificData("IosAppCurrentVersion", storeVersion)) {
        preferences.SetKeyAndValue(EventTag("APP_VERSION_TAG"), storeVersion.c_str());
        try {
            using Velkor::Lexical::Version;
            if (Version(storeVersion) > Version(DeviceCross::Instance()->GetVersion()))
                InsertConfigKeyValue(m_main, "VersionUpToDate", "0");
        } catch (const Velkor::Exception& error) {
            Log("Velkor::Exception %s %s", error.GetFunction(), error.GetText());
        }
    }
    m_versionComplete = true;
    CheckCompleted(answer.request->tag, true);
}

void ConfigReader::CheckCompleted(const std::string& tag, bool succeeded) {
    if (tag == CONFIG_TAG_STR[CONFIG_TAG_GAME_CONFIG]) {
        RequestCurrentVersion();
        if (const std::string enabled = GetConfigData("IsQueryPlatformStatusEnabled"); enabled == "true" || enabled == "1") {
            Log("檢查平台維修狀態");
            RequestConfigResource(GetConfigData("QueryPlatformStatus"), CONFIG_TAG_MAINTAIN);
        }
        AppCross::Instance()->OnLoadConfigCompleted(succeeded);
    }
    const auto done = std::find_if(m_waiting.begin(), m_waiting.end(), [&tag](const CONFIG_DATA& data) { return data.tag == tag; });
    if (done != m_waiting.end()) m_waiting.erase(done);
}

void ConfigReader::RequestCurrentVersion() {
    // 257 isn't a misprint: it is the number of the Windows client, which the service doesn't know. Such a build asks for the version of
    // the Android client, whose number is 1057.
    constexpr std::uint32_t kUnknownToService = 257, kKnown = 1057;
    std::uint32_t clientType = DeviceCross::Instance()->GetUniversalClientType();
    if (clientType == kUnknownToService) clientType = kKnown;
    const std::string pattern = GetConfigData("QueryCurrentVersion");
    RequestConfigResource(Velkor::FillText(pattern, ConfigCross::GAME_KIND, clientType, ConfigCross::GAME_VARIATION), CONFIG_TAG_VERSION);
}

void ConfigReader::InsertConfigKeyValue(Table& table, const std::string& key, const std::string& value) {
    Log("[%s]-[%s]", key, value);
    table[key] = value;
}

}
