#include <gtest/gtest.h>

#include "app/AppHooks.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "app/text/XmlParserHandler.h"
#include "tests/support/Alerts.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/PracticeWeb.h"

using namespace PvMobile;
using practice::web::Answer;

namespace {

const std::string kConfiguration = "/rd2/Apple/com.orvel.Zyn/Config/Config.json";
const std::string kStatus = "/Apple/Service.asmx/QueryPlatformStatus";
const std::string kVersion = "/Apple/Service.asmx/QueryCurrentVersion";

class ConfigReaderTest : public testing::Test {
protected:
    ConfigReaderTest() {
        reader.initWithUserClientInfo("NOTICE", "NEWS");
        GetAppHooks().requestMsgBox = [this](int, const std::string& text, engine::Slot) { boxes.push_back(text); };
    }
    ~ConfigReaderTest() override { GetAppHooks() = {}; }

    void Tell(const std::string& path, const std::string& body) {
        web.platform.Page(path, [body](const auto&) { return Answer{200, body}; });
    }
    /// Requests the configuration as the app does when it starts, and waits for all answers.
    bool Start() {
        reader.RequestConfigResource(CONFIG_URL, CONFIG_TAG_GAME_CONFIG);
        return app.RunUntil([this] {
            return reader.CheckCompleted(CONFIG_TAG_GAME_CONFIG) && reader.CheckCompleted(CONFIG_TAG_MAINTAIN) &&
                   reader.CheckCompleted(CONFIG_TAG_VERSION);
        });
    }

    HostAnswers host;
    Headless app{Headless::Running};
    PracticeWeb web;
    ConfigReader reader;
    std::vector<std::string> boxes;
};

}

TEST_F(ConfigReaderTest, DownloadedValuesReplaceTheBuiltInOnes) {
    Tell(kConfiguration,
         R"({"External": {"FbShowCount": "7", "New": "新", "Number": 5}, "ExternalTest": {"FbShowCount": "8"}, "Other": []})");
    Tell(kVersion, "<a><IosAppCurrentVersion>1.10.0</IosAppCurrentVersion></a>");
    EXPECT_EQ(reader.GetConfigData("FbShowCount"), "5");
    ASSERT_TRUE(Start());
    EXPECT_EQ(reader.GetConfigData("FbShowCount") + reader.GetConfigData("FbShowCount", true), "78");
    EXPECT_EQ(reader.GetConfigData("New") + reader.GetConfigData("Number") + reader.GetConfigData("LobbyGBtnRate"), "新0.0033");
    EXPECT_EQ(reader.GetConfigData("VersionUpToDate"), "0");
    EXPECT_TRUE(reader.CheckVersionComplete());
    EXPECT_EQ(UserPreferences::Instance()->GetKeyAndValue("APP_VERSION_TAG"), "1.10.0");

    EXPECT_TRUE(reader.GetConfigData("PvBoardContent").ends_with("index.aspx?game=NEWS"));
    EXPECT_TRUE(reader.GetConfigData("AccountCheck").ends_with("Check.aspx"));
    host["MultiLanguage.GetLanguageWithJava"] = 8;
    EXPECT_TRUE(reader.GetConfigData("AccountCheck").ends_with("Check.aspx?lang=EN"));
}

TEST_F(ConfigReaderTest, BadAnswersLeaveTheDefaults) {
    UserPreferences::Instance()->SetKeyAndValue("APP_VERSION_TAG", "1.0.0");
    const std::string kAnswers[] = {"", "half {", "[1]", R"({"External": 4})", std::string(100000, '[')};
    for (const std::string& body : kAnswers) {
        Tell(kConfiguration, body);
        Tell(kVersion, "<html>" + body.substr(0, 9));
        ASSERT_TRUE(Start()) << body.substr(0, 20);
        EXPECT_EQ(reader.GetConfigData("FbShowCount"), "5");
        EXPECT_EQ(reader.GetConfigData("VersionUpToDate"), "1");
        EXPECT_EQ(UserPreferences::Instance()->GetKeyAndValue("APP_VERSION_TAG"), "1.0.0");
    }
    web.platform.Shut("web");
    EXPECT_TRUE(Start());
}

TEST_F(ConfigReaderTest, MaintenanceIsAnnouncedAndAnUnreadableStatusIsRequestedAgain) {
    Tell(kStatus, "<a><PlatformStatus>2</PlatformStatus><PlatformStatusMessage>今晚 &lt;維護&gt;</PlatformStatusMessage></a>");
    ASSERT_TRUE(Start());
    EXPECT_EQ(reader.getMaintainState(), 2);
    EXPECT_EQ(boxes, std::vector<std::string>{"今晚 <維護>"});
    Tell(kStatus, "<a><PlatformStatus>3</PlatformStatus><PlatformStatusMessage>\n</PlatformStatusMessage></a>");
    ASSERT_TRUE(Start());
    EXPECT_EQ(reader.getMaintainState(), 2);
    reader.ShowMaintainMessage();
    EXPECT_EQ(boxes.size(), 2u);
    Tell(kStatus, "<a><PlatformStatus>0</PlatformStatus>" + std::string(512000, ' ') + "</a>");  // so long that it is ignored
    ASSERT_TRUE(Start());
    EXPECT_EQ(reader.getMaintainState(), 2);

    // If an answer can't be parsed, the status is requested again when the phone next reports its network. Such an answer may be the
    // sign-in page of a hotel's network.
    GetAppState().hasNetwork = true;
    Alerts log;
    web.TakeAsked();
    for (const char* page : {"", "<a><PlatformStatus>0</a>"}) {
        Tell(kStatus, page);
        reader.RequestConfigResource(CONFIG_URL, CONFIG_TAG_GAME_CONFIG);
        ASSERT_TRUE(app.RunUntil([&] { return std::ranges::count(log.Take(), "Config parse error : not well-formed") > 0; }));
        EXPECT_TRUE(GetAppIsHaveNetWork()) << "the app must not think that it has no network, or guests couldn't sign in";
        EXPECT_FALSE(reader.CheckCompleted(CONFIG_TAG_MAINTAIN));
    }
    Tell(kStatus, "<a><PlatformStatus>1</PlatformStatus></a>");
    reader.CheckWaitConfig();
    ASSERT_TRUE(app.RunUntil([this] { return reader.CheckCompleted(CONFIG_TAG_MAINTAIN); }));
    EXPECT_EQ(reader.getMaintainState(), 1);
    EXPECT_EQ(web.TakeAsked()[kStatus], 3);
}

TEST_F(ConfigReaderTest, PracticePlatformAnswersInTheFormatsThatTheAppReads) {
    ASSERT_TRUE(Start());
    EXPECT_EQ(reader.getMaintainState(), 0);
    EXPECT_TRUE(reader.CheckVersionComplete());
    EXPECT_EQ(UserPreferences::Instance()->GetKeyAndValue("APP_VERSION_TAG"), "1.0.0");
    std::string address;
    XmlParserHandler::Instance()->ParseLobbyGameAdConfig(web.platform.Url("/Games/Mobile/Brisk/i_Hall_AD.aspx"), address);
    EXPECT_TRUE(address.starts_with(web.platform.Url("/"))) << address;
}

TEST_F(ConfigReaderTest, LobbyGamesAreReadByTheirAttributes) {
    XmlParserHandler& handler = *XmlParserHandler::Instance();
    const std::string list = R"(<a><LobbyGameData><x/><y AppName="Big Two" GameKind="10" Download="yes" EnablePrize="1"
        Description="two words" PrizeCode="7"/></LobbyGameData></a>)";
    const auto& games = UserPreferences::Instance()->GetLobbyGameData();
    for (const std::string& answer : {list, std::string("Bad Request"), std::string("<a><LobbyGameData>"), std::string("<a><Else/></a>")}) {
        handler.ParseLobbyGameConfig(answer);
        ASSERT_EQ(games.size(), 2u) << answer;
    }
    EXPECT_EQ(std::tuple(games[0].gameKind, games[0].prizeCode, games[0].download), std::tuple(-1, "000020001", false));
    EXPECT_EQ(
        std::tuple(games[1].appName, games[1].gameKind, games[1].download, games[1].prizeEnabled, games[1].description, games[1].prizeCode),
        std::tuple("Big", 10, false, true, "two words", "7"));
    handler.ParseLobbyGameConfig("<a><LobbyGameData/></a>");
    EXPECT_TRUE(games.empty());

    EXPECT_TRUE(VersionChecker::CompareLocalAndRemoteVersion("1.10.0", "1.9.9"));
    for (const char* version : {"", "1.9.9", "new"}) EXPECT_FALSE(VersionChecker::CompareLocalAndRemoteVersion(version, "1.9.9"));
}
