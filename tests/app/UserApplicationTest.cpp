#include "app/gateway/UserApplication.h"

#include <gmock/gmock.h>

#include "app/gateway/NetNotify.h"
#include "net/settings/ReleaseVersion.h"
#include "practice/Platform.h"
#include "tests/support/Headless.h"

using namespace PvMobile;
using testing::ElementsAre;

namespace {

constexpr GameClientId kFirst{5}, kSecond{9};

using Notices = std::vector<std::pair<int, GameClientId>>;  // type, game

/// A player who has signed in to a practice platform. The rooms of its game "Echo" send every command back.
class UserApplicationTest : public testing::Test {
protected:
    void SetUp() override {
        gate.ResetUserClient();  // as the login stage does when it begins
        ASSERT_TRUE(SignIn("ana"));
    }

    bool SignIn(const std::string& user) {
        Pv2::ConnectParameters parameters;
        parameters.userName = parameters.password = user;
        parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), platform.Port());
        gate.SetConnectParams(parameters);
        gate.Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
        return Hears(NET_NOTIFY_CONNECTED);
    }

    /// Takes one notification per frame until this one comes. Returns false if it doesn't come in time.
    bool Hears(NetNotifyType type, GameClientId id = {}) {
        return app.RunUntil([&] {
            if (!gate.NetNotifyProcess(last)) return false;
            heard.emplace_back(last->type, last->gameClientId);
            return heard.back() == Notices::value_type(type, id);
        });
    }
    bool Joins(GameClientId id, const std::string& theme) {
        gate.Join(id, theme, {1, 0, 0});
        return Hears(NET_NOTIFY_JOINED, id);
    }
    std::string Receive(GameClientId id) {
        Pv2::Command command;
        app.RunUntil([&] { return gate.CommandProcess(id, command); });
        return command.ContentLength() ? command.ReadContent<std::string>() : "";
    }

    Headless app{Headless::Running};
    practice::Platform platform;
    UserApplication& gate = *UserApplication::sharedUserApplication();
    std::shared_ptr<NetNotify> last;
    Notices heard;
};

}

TEST_F(UserApplicationTest, KeepsTwoGamesApart) {
    ASSERT_TRUE(Joins(kFirst, "Echo1") && Joins(kSecond, "Echo2"));
    heard.clear();
    for (const char* text : {"first", "second"}) {
        gate.SendCommand(kFirst, Pv2::Command(1, "five " + std::string(text)));
        gate.SendCommand(kSecond, Pv2::Command(1, "nine " + std::string(text)));
    }
    EXPECT_EQ(Receive(kSecond), "nine first");
    EXPECT_EQ(Receive(kSecond), "nine second");
    EXPECT_EQ(Receive(kFirst), "five first");
    EXPECT_EQ(gate.GetThemeName(kSecond), "Echo2");

    // Commands of a game that the player has left never reach their next table.
    gate.Leave(kFirst);
    ASSERT_TRUE(Hears(NET_NOTIFY_LEFT, kFirst));
    EXPECT_EQ(static_cast<NetOnLeftNotify&>(*last).reason, Pv2::LeaveGameReason::UserRequest);
    Pv2::Command command;
    EXPECT_FALSE(gate.CommandProcess(kFirst, command));
    EXPECT_TRUE(gate.IsLeft(kFirst) && gate.IsJoined(kSecond));
}

TEST_F(UserApplicationTest, NotificationsArriveInOrder) {
    gate.FindThemes("Echo");
    ASSERT_TRUE(Hears(NET_NOTIFY_FOUND_THEMES));
    EXPECT_EQ(static_cast<NetOnFoundThemeNotify&>(*last).themes.size(), 5u);
    heard.clear();

    gate.Join(kFirst, "Nowhere", {});
    // The result of `Join` comes from another thread, so the answers to later requests could overtake it.
    ASSERT_TRUE(Hears(NET_NOTIFY_JOIN_FAILED, kFirst));
    gate.QueryLcEncode(10, true);
    gate.QueryLoginCount();
    ASSERT_TRUE(Hears(NET_NOTIFY_LOGIN_COUNT));
    EXPECT_THAT(heard, ElementsAre(std::pair(NET_NOTIFY_JOIN_FAILED, kFirst), std::pair(NET_NOTIFY_LC_ENCODE, GameClientId()),
                                   std::pair(NET_NOTIFY_LOGIN_COUNT, GameClientId())));
    EXPECT_EQ(gate.GetJoinResult(kFirst), Pv2::USER_JOIN_GAME_INVALID_THEME_NAME);
    Pv2::LcEncodeResult code;
    gate.GetLcEncodeResult(code);
    EXPECT_TRUE(code.kind == 10 && code.isWebFrame && !code.text.empty());
}

TEST_F(UserApplicationTest, GameThatJoinsAnotherRoomLeavesTheFirst) {
    ASSERT_TRUE(Joins(kFirst, "EchoSmall"));  // a room with one seat
    gate.Join(kFirst, "Echo1", {});           // the next join doesn't wait for the result of this one
    ASSERT_TRUE(Joins(kFirst, "EchoSmall"));
    gate.SendCommand(kFirst, Pv2::Command(1, std::string("here")));
    gate.SendCommand(kFirst, Pv2::Command(2, std::vector<std::uint8_t>(2049).data(), 2049));
    EXPECT_EQ(Receive(kFirst), "here");
}

TEST_F(UserApplicationTest, NextSignInGetsNothingOfTheLastSession) {
    ASSERT_TRUE(Joins(kFirst, "Echo1"));
    gate.SendCommand(kFirst, Pv2::Command(1, std::string("old")));
    const auto held = gate.GetUserClient();  // stands for a model that learns of the sign-out later
    gate.ResetUserClient();
    heard.clear();
    ASSERT_TRUE(SignIn("bob"));
    EXPECT_TRUE(app.RunUntil([&] { return held->CanDelete(); }));
    EXPECT_FALSE(gate.NetNotifyProcess(last));
    EXPECT_EQ(heard.size(), 1u);
    EXPECT_EQ(gate.GetNickname(), L"小博");
    EXPECT_EQ(gate.GetMoney(), 5000u);
    EXPECT_FALSE(gate.IsJoined(kFirst));
    EXPECT_EQ(gate.GetThemeId(kFirst), -1);
    ASSERT_TRUE(Joins(kFirst, "Echo1"));
    Pv2::Command command;
    EXPECT_FALSE(gate.CommandProcess(kFirst, command));
}
