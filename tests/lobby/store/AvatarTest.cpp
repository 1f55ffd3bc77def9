/*
 * Tests how players' pictures are downloaded, cached, picked and uploaded, with a practice server
 * in place of the real one. The fixture serves pictures for accounts 1 to 20, each with a shade of
 * red equal to the account's number, so the shade of a received file tells whose picture it is.
 * Requests go to the shared loader, its answers come back as events, and the tests compare the
 * shades heard and the downloads counted. Some tests edit or damage the loader's index file
 * between two starts. The last ones turn to the catalogue, the controller and the settings parser.
 */
#include <filesystem>
#include <fstream>

#include "app/settings/ConfigReader.h"
#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "engine/pictures/Image.h"
#include "engine/pictures/Texture.h"
#include "engine/script/ScriptEngine.h"
#include "lobby/avatar/AvatarChangerController.h"
#include "lobby/avatar/AvatarController.h"
#include "lobby/avatar/AvatarLoader.h"
#include "lobby/avatar/PictureCross.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/services/player/Avatars.h"
#include "practice/web/Picture.h"
#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::Files;
using testing::ElementsAre, testing::HasSubstr;

namespace {

const std::string kProfiles = "/rd2/kesto/chatservice/profilepictures/";
constexpr AvatarLoadedEvent kLoaded{"TEST_AVATAR_LOADED"};
// Lies outside the range of a colour byte, so it can't be confused with a shade.
constexpr int kDefault = -1;
constexpr int kAna = 1001;

/// Returns a picture whose shade of red says whose it is.
std::string PictureOf(int shade, std::uint32_t width = 150) {
    // The shade goes into the highest byte and full opacity into the lowest: shade 5 gives
    // 0x050000ff.
    return practice::web::Png(width, 150, [=](auto, auto) { return static_cast<std::uint32_t>(shade) << 24 | 0xff; });
}

// The default picture is known by its file name; for others the first byte of the first pixel is
// the red that PictureOf has set.
int ShadeOf(const std::string& file) { return file.ends_with("DEFAULT_NEW.png") ? kDefault : *engine::Image::Load(file).value().At(0, 0); }

struct Avatars : testing::Test {
    Avatars() {
        for (int account = 1; account <= 20; ++account) Serve(account, {200, PictureOf(account)});
    }

    // Serving an account again replaces its earlier answer, which is how tests override the
    // pictures from the constructor.
    void Serve(int account, const practice::web::Answer& answer) {
        player.platform.Page(kProfiles + std::to_string(account) + ".png", [answer](const auto&) { return answer; });
    }
    // The account is also passed as the tag, so the answers in `heard` can be looked up by
    // account.
    void Ask(int account) { loader.LoadAvatar(account, account, std::string(kLoaded.name)); }
    // Forgets what was heard for the account, so that the wait ends with a new answer. If none
    // comes, `at` throws instead of reading from an empty list.
    int Load(int account) {
        heard.erase(account);
        Ask(account);
        player.Await([&] { return heard.contains(account); });
        return heard[account].at(0);
    }
    // Taking the record also empties it, so this counts the downloads since the previous call,
    // whichever account that call was for.
    int Downloads(int account) { return player.web.TakeAsked()[kProfiles + std::to_string(account) + ".png"]; }
    // Changes the index behind the loader's back, then starts the loader again so that it takes
    // notice of the change.
    void ChangeIndex(const std::string& sql) {
        Database index;
        index.Open(Files::WritablePath() + "AvatarLoader.orvel", Database::Access::ReadWrite);
        index.Query(sql);
        loader.OnStart();
    }
    // The first call begins the choice as the app would, and OnClipped then plays the part of the
    // picker that returns a file.
    void Pick(const std::string& picture) {
        loader.LoadCostomerAvatarFromLua({}, 0);
        Files::Write(Files::WritablePath() + "picked.png", picture);
        PictureCross::OnClipped(true, Files::WritablePath() + "picked.png");
    }
    std::size_t Uploads() {
        std::size_t count = 0;
        player.platform.Run([&](practice::Hub& hub) { count = hub.Find<practice::Avatars>()->uploads.size(); });
        return count;
    }

    InLobby player;
    AvatarLoader& loader = *AvatarLoader::GetInstance();
    std::map<int, std::vector<int>> heard;  // the shades of the received pictures, by tag
    // Declared after `heard`, so that listening ends before the map that the handler writes to is
    // destroyed.
    engine::Subscription onLoaded =
        engine::Events::Listen(kLoaded, [this](int tag, bool, const std::string& file) { heard[tag].push_back(ShadeOf(file)); });
};

}

TEST_F(Avatars, EachOfManyRequestsEndsOnceWithItsOwnPictureOrTheDefault) {
    Serve(3, {404, "not found"});
    // One pixel too narrow, so this must count as unusable and lead to the default picture.
    Serve(4, {200, PictureOf(4, 149)});
    Serve(5, {200, PictureOf(5) + std::string(1'000'000, 'x')});
    // Account 2 shows that a slow answer still arrives. Account 6 is slow so that the restart
    // below meets its download under way, with 7 to 10 still waiting behind it.
    for (const int slow : {2, 6})
        player.platform.Fault({practice::Fault::Delay, 700, "web", -1, kProfiles + std::to_string(slow) + ".png"});
    for (int account = 1; account <= 10; ++account) Ask(account);
    ASSERT_TRUE(player.Await([&] { return heard.contains(5); }));
    loader.OnStart();  // as when the top bar is created again
    for (int account = 11; account <= 20; ++account) Ask(account);
    ASSERT_TRUE(player.Await([&] { return heard.contains(20); }));
    // Leaves time for a late second answer, which would break the rule that each request ends
    // once.
    player.Run(1s);
    for (int account = 1; account <= 20; ++account) {
        // Accounts 3 and 4 have no usable picture, and 6 to 10 were cut off by the restart. They
        // must still be answered, with the default.
        const bool hasNone = account == 3 || account == 4 || (account >= 6 && account <= 10);
        EXPECT_THAT(heard[account], ElementsAre(hasNone ? kDefault : account)) << account;
    }
    EXPECT_LT(std::filesystem::file_size("avatar/5.png"), 100'000u) << "the file must contain only the picture, not the data behind it";
}

TEST_F(Avatars, PictureOfAStoppedDownloadGoesToNoOtherPlayer) {
    Load(1);
    // Account 3 is slow so that its request is still open when a late answer for account 2 could
    // arrive.
    player.platform.Fault({practice::Fault::Delay, 500, "web", -1, kProfiles + "3.png"});
    Ask(2);
    loader.OnLoadAvatarStop();
    // A result of 2 would mean that the stopped download had been handed to the next request.
    EXPECT_EQ(Load(3), 3);
    EXPECT_EQ(Load(2), 2);
    EXPECT_THAT(heard[3], ElementsAre(3));
}

TEST_F(Avatars, AFailingScriptDoesNotStopTheQueue) {
    engine::ScriptEngine::RunText(R"(PvMobile.AvatarLoader.GetInstance():LoadAvatarFromLua(1, 0, function() error("on purpose") end, 0))",
                                  "test");
    EXPECT_EQ(Load(2), 2);
    // Shows that the script's request was really carried out, so its failing callback did run
    // before account 2 was served.
    EXPECT_EQ(Downloads(1), 1);
}

TEST_F(Avatars, AreFetchedOnceADayAndPurgedAt250) {
    Serve(2, {404, ""});
    // A missing picture is remembered as well: the second request must not ask the server again.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Load(2), kDefault);
    EXPECT_EQ(Downloads(2), 1);
    Load(1);
    loader.OnStart();
    EXPECT_EQ(Load(1), 1);
    EXPECT_EQ(Downloads(1), 1);

    const Velkor::DateTime now = Velkor::DateTime::Now();
    // The time of day is subtracted to reach midnight, and one second more leads into yesterday.
    // At 15:30 this gives 23:59:59 of the day before, so the day counts and not an age of 24
    // hours.
    ChangeIndex(Velkor::Sprintf("UPDATE AvatarRecoreTable SET CreateTime = %d", (now - now.TimeOfDay()).ToTimeT() - 1));
    Load(1);
    EXPECT_EQ(Downloads(1), 1);

    ChangeIndex("UPDATE AvatarRecoreTable SET CreateTime = 4102444800");  // in 2100
    // A time that lies ahead must not make the picture count as outdated.
    Load(1);
    EXPECT_EQ(Downloads(1), 0);

    // With the rows of ana and of account 1, this makes 249. With the 250th row, the cache is emptied.
    ChangeIndex(
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION SELECT i + 1 FROM n LIMIT 247) INSERT INTO AvatarRecoreTable SELECT 5000 + i, 1 FROM n");
    // The added rows have accounts 5001 to 5247, and with 249 rows in all nothing may be deleted
    // yet.
    EXPECT_TRUE(Files::Exists("avatar/1.png"));
    // Account 4000 lies outside the added range, so this is a new row and brings the total to 250.
    ChangeIndex("INSERT INTO AvatarRecoreTable VALUES (4000, 1)");
    EXPECT_FALSE(Files::Exists("avatar/1.png"));
    // Ana's own picture is kept outside the avatar directory and must survive the purge.
    EXPECT_TRUE(Files::Exists("1001.png"));
}

TEST_F(Avatars, DamagedIndexIsCreatedAgainAndItsPicturesAreDeleted) {
    using Harm = std::pair<const char*, std::function<void(std::string&)>>;
    const Harm harms[] = {{"empty", [](std::string& bytes) { bytes.clear(); }},
                          {"truncated", [](std::string& bytes) { bytes.resize(bytes.size() / 2); }},
                          {"without its last page", [](std::string& bytes) { bytes.resize(bytes.size() - 4096); }},
                          {"without its last page's content", [](std::string& bytes) { std::fill(bytes.end() - 4096, bytes.end(), 0); }},
                          {"zeroed", [](std::string& bytes) { std::ranges::fill(bytes, 0); }},
                          {"garbage", [](std::string& bytes) { std::ranges::fill(bytes, 'x'); }}};
    for (const auto& [name, harm] : harms) {
        SCOPED_TRACE(name);
        for (int account = 1; account <= 3; ++account) Load(account);
        // The loader has to let go of the index before the test reads it and writes it back
        // damaged.
        loader.OnStop();
        const std::string index = Files::WritablePath() + "AvatarLoader.orvel";
        std::string bytes = Files::Read(index).value();
        harm(bytes);
        Files::Write(index, bytes);
        loader.OnStart();
        EXPECT_FALSE(Files::Exists("avatar/3.png")) << "without a row in the index, this picture would never be deleted";

        Load(1);
        // Called only to reset the count, so that the check below sees just the downloads after
        // the restart.
        Downloads(1);
        loader.OnStop();
        loader.OnStart();
        // The new index must also last: after another stop and start, the picture has to come from
        // the cache.
        EXPECT_EQ(Load(1), 1);
        EXPECT_EQ(Downloads(1), 0);
    }
}

TEST_F(Avatars, APickedPictureReachesTheTopBarAndOtherPlayers) {
    std::vector<int> topBar;
    Load(kAna);
    Load(1);  // the last request is for somebody else
    const auto listening =
        engine::Events::Listen(kAvatarLoadedForTopBar, [&](int, bool, const std::string& file) { topBar.push_back(ShadeOf(file)); });
    Pick(PictureOf(200));
    // The picture must reach ana although the loader's last request was for account 1, whose own
    // list must stay unchanged.
    EXPECT_THAT(topBar, ElementsAre(200));
    EXPECT_EQ(heard[kAna].back(), 200);
    EXPECT_THAT(heard[1], ElementsAre(1));
    ASSERT_TRUE(player.Await([&] { return Uploads() == 1; }));

    player.SignOut();
    player.SignIn("bob");
    EXPECT_EQ(Load(kAna), 200);
}

TEST_F(Avatars, AnUploadThatWaitsIsNotSentForTheNextAccount) {
    player.platform.Fault({.value = 1, .command = Pv2::B2U_REPLY_LC_ENCODE});
    Pick(PictureOf(200));
    player.SignOut();
    player.SignIn("bob");
    // Asking for a code as bob could set a left-over upload going, so the count is checked only
    // after this.
    const LoginCode another = LoginCode::Ask({});
    player.Run(2s);
    EXPECT_EQ(Uploads(), 0);
}

TEST_F(Avatars, UnusablePictureIsReportedAndAMissingPickerCancels) {
    const int before = Load(kAna);
    Pick("no picture");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("更換頭像失敗。"));
    EXPECT_THAT(player.AnswerBox(), HasSubstr("上傳失敗"));
    // Without a prepared answer from the Java side there is no picker, and the attempt must leave
    // ana's picture as it was.
    engine::JavaHost::ForgetAnswers();
    loader.LoadCostomerAvatarFromLua({}, 0);
    EXPECT_EQ(Load(kAna), before);
}

TEST_F(Avatars, ThePlatformsCatalogueAndSocialPicturesArrive) {
    const AvatarChangerController& catalogue = *AvatarChangerController::Instance();
    AvatarChangerSetting setting;
    ThemeGroupSetting theme;
    ASSERT_TRUE(catalogue.GetAvatarChangerSettiing(12, setting) && catalogue.GetThemeGroupSetting(12, theme));
    EXPECT_EQ(setting.avatarSmallFileName, "Avatar12_Small.png");
    EXPECT_EQ(theme.description, "牌桌夥伴");

    WebSprite& picture = player.app.Add(WebSprite::Create());
    catalogue.LoadFbAvatar(&picture, "100200300");
    // The sprite has no width until its picture has arrived.
    EXPECT_TRUE(player.Await([&] { return picture.ContentSize().width > 0; }));
}

TEST_F(Avatars, TheControllerOpensTheHostsMenuAndGivesUpOnASilentServer) {
    const auto controller = engine::Strong<AvatarController>::Adopt(new AvatarController);
    std::vector<std::string> told;
    controller->SetMessageListener([&](int, const std::string& text) { told.push_back(text); });
    // The request for the menu is made only once the controller is free.
    ASSERT_TRUE(player.Await([&] { return controller->GetState() == AvatarController::FREE; }));
    controller->RequestAction(AvatarController::ACTION_OPEN_MENU, "");
    EXPECT_THAT(player.host.TakeCalls(), testing::Contains("UserPictureChanger.CreateContextMenu"));
    engine::Events::Send(kAvatarSendImage);
    // The two waits enclose the limit: after 29 seconds the controller must still be patient, and
    // after 31 it must have given up.
    player.Run(29s);
    EXPECT_THAT(told, ElementsAre("正在更換頭像。"));
    player.Run(2s);
    EXPECT_THAT(told, ElementsAre("正在更換頭像。", "伺服器無回應，請稍候再試。"));
    EXPECT_EQ(controller->GetState(), AvatarController::FREE);
}

TEST(AvatarChangerParser, KeepsGroupsApartAndDropsWhatIsUnusable) {
    HostAnswers host;
    // The parser is given "settings" and reads the file with the prefix "cache-". The stream is a
    // temporary, so the file is complete before the parser opens it.
    std::ofstream("cache-settings") << R"(<root>
        <avatarSetting><avatarId> 12 </avatarId><avatarGroup>3</avatarGroup><avatarFileName>../a.png</avatarFileName></avatarSetting>
        <avatarSetting><avatarId>abc</avatarId></avatarSetting>
        <avatarGroupSetting><avatarGroup>3</avatarGroup><avatarGroupDesc>a</avatarGroupDesc><groupType>1</groupType></avatarGroupSetting>
        <groupType>9</groupType>
        <avatarGroupSetting><avatarGroup>4</avatarGroup></avatarGroupSetting>
        <themeGroupSetting><themeGroup>5</themeGroup><avatarGroup>6</avatarGroup><themeGroupDesc>b</themeGroupDesc></themeGroupSetting>
    </root>)";
    const AvatarChangerParser parser("settings");
    std::vector<AvatarChangerSetting> avatars;
    std::vector<AvatarGroupSetting> groups, themes;
    ASSERT_TRUE(parser.GetSettingList(avatars) && parser.GetAvatarGroupSettingList(groups) && parser.GetThemeGroupSettingList(themes));
    // The spaces around 12 are trimmed, the file name that leads out of its directory is emptied,
    // and the entry whose id is no number is dropped.
    EXPECT_THAT(avatars, ElementsAre(testing::FieldsAre(3, 0, 12, "", "", "", 0, true)));
    // The stray type 9 stands outside any group, so it must change neither group 3 nor fill in
    // group 4, which is dropped as incomplete.
    EXPECT_THAT(groups, ElementsAre(testing::FieldsAre(3, "a", 1, 0)));
    // The avatar group 6 inside the theme must not be taken for the theme's own number.
    EXPECT_THAT(themes, ElementsAre(testing::FieldsAre(5, "b", 0, 0)));
}
