/*
 * Feeds a signed-in client single commands from the practice platform and checks what its getters,
 * journal and chat rooms show afterwards. SetUp signs ana in before each test, Send packs values
 * into a message for her, and Settle sends a marker and waits for it to come out of the journal.
 * Commands are handled asynchronously, so each test settles before it reads results. The journal
 * also records the sign-in and the markers, so expected lists start with "connected" and end with
 * a career line.
 */
#include <gmock/gmock.h>

#include "net/Caller.h"
#include "net/IChatClient.h"
#include "net/chat/ThemeChat.h"
#include "net/link/LinkCommands.h"
#include "net/records/Currency.h"
#include "net/records/UserRecords.h"

using namespace Pv2;
using practice::Message;
using practice::Platform;
using testing::ElementsAre;

namespace {

class UserClientCommands : public testing::Test {
protected:
    // A fatal failure here makes the test framework skip the test body, so the tests can rely on a
    // connected client.
    void SetUp() override { ASSERT_TRUE(ana.IsIn()); }

    // The argument types are passed on unchanged, so callers cast to the exact width they want to
    // send.
    template <class... Values>
    void Send(std::uint8_t command, const Values&... values) {
        platform.Send("ana", Message::Of(command, values...));
    }
    /// Waits until the client has handled everything that was sent, on both of its threads.
    void Settle() {
        // The text cycles through three values, so neighbouring marks differ. The first call sends
        // 2 and waits for "career 3", the second sends 3 and waits for "career 4", the third sends
        // 1 and waits for "career 2".
        const std::string mark = "career " + std::to_string(2 + ++m_marks % 3);
        const auto seen = [&] { return std::ranges::count(ana.journal.Get(), mark); };
        // Must be counted before sending, or a fast answer would already be included. A count is
        // needed because the fourth mark has the same text as the first.
        const auto before = seen();
        Send(B2U_REPLY_CAREER_STATS, std::string("mark"), static_cast<std::int8_t>(1 + m_marks % 3), std::string());
        ASSERT_TRUE(Becomes([&] { return seen() > before; }));
    }

    Platform platform;
    Caller ana{platform};

private:
    int m_marks = 0;
};

ThemeInfo Theme(const std::string& name) {
    ThemeInfo theme;
    theme.themeName = name;
    return theme;
}

}

TEST_F(UserClientCommands, ThemeListsThatArriveInPartsAreCollected) {
    // Sends the list as its length followed by one element, so it works for lists of exactly one
    // theme. A non-empty `last` marks the final part and names the whole list.
    const auto part = [this](std::uint32_t serial, const std::vector<ThemeInfo>& themes, const std::string& last = "") {
        const auto count = static_cast<std::uint16_t>(themes.size());
        if (last.empty())
            Send(B2U_FOUND_THEMES, serial, false, count, themes[0]);
        else
            Send(B2U_FOUND_THEMES, serial, true, count, themes[0], last);
    };
    part(7, {Theme("a")});
    part(7, {Theme("b")});
    part(7, {Theme("c")}, "Three");
    // Serial 7 is already complete, so this list with a lower serial must not be reported.
    part(6, {Theme("old")}, "Older");
    // Serial 8 never gets its final part. The list with serial 9 must come out with one theme, not
    // two.
    part(8, {Theme("d")});
    part(9, {Theme("e")}, "One");
    // Makes the client report the two complete lists a second time, here with "One" before
    // "Three".
    Send(B2U_RESEND_THEMES);
    Settle();
    EXPECT_THAT(ana.journal.Get(),
                ElementsAre("connected", "Three: 3 themes", "One: 1 themes", "One: 1 themes", "Three: 3 themes", testing::_));
}

TEST_F(UserClientCommands, UnexpectedCurrenciesAreKept) {
    Currency known, unknown;
    known.type = CurrencyType::Diamond;
    known.amount = 7;
    unknown.type = CurrencyType::Dragon;
    unknown.amount = 9;
    // The Dragon amount arrives before the setting that describes this currency and must survive
    // until then. The coin amount is above the range of a signed 32-bit integer.
    Send(B2U_MONEY, 4'000'000'000u, std::vector{unknown, known});
    CurrencyDetail detail;
    detail.type = CurrencyType::Dragon;
    Send(B2U_CURRENCY_SETTING, std::vector{detail});
    Settle();
    // 4,000,000,000 is capped at the largest signed 32-bit value instead of wrapping to a negative
    // amount.
    EXPECT_EQ(ana.client->GetMoney(CurrencyType::Coin), 2147483647);
    EXPECT_EQ(ana.client->GetDiamond(), 7);
    EXPECT_EQ(ana.client->GetMoney(CurrencyType::Dragon), 9) << "the player's first money in this currency";
    EXPECT_TRUE(ana.client->IsConnected());
}

TEST_F(UserClientCommands, EachRefillIsReturnedOnce) {
    const auto send = [this](std::int32_t amount) {
        DailyRefillResult refill;
        refill.amount = amount;
        Send(B2U_PERMIT_LEAVE_GAME, PermitLeaveGameContent(), refill);
        Settle();
    };
    DailyRefillResult taken;
    send(500);
    EXPECT_TRUE(ana.client->TakeDailyRefillResult(taken));
    EXPECT_EQ(taken.amount, 500);
    EXPECT_FALSE(ana.client->TakeDailyRefillResult(taken));
    send(600);
    // Replaces the 600 that nobody has taken yet. A negative amount makes the take return false,
    // but the result is still written to `taken`.
    send(-1);
    EXPECT_FALSE(ana.client->TakeDailyRefillResult(taken));
    EXPECT_EQ(taken.amount, -1);
}

TEST_F(UserClientCommands, UnknownAndIncompleteCommandsAreIgnored) {
    Send(B2U_IGNORED);
    Send(44, std::uint32_t{1});
    Send(B2U_GAME_COMMAND, std::uint32_t{8}, Message(1));                                     // not a valid game index
    Send(B2U_SERVICE_COMMAND, std::uint32_t{1}, Message(129));                                // a chat command without its line
    Send(B2U_PASS_COMMAND_FROM_SERVICE, std::uint32_t{1}, Message::Of(0, std::uint16_t{1}));  // a list of one event, without the event
    // Has the same form as Settle's marker but carries 5, which must not produce a career line of
    // its own.
    Send(B2U_REPLY_CAREER_STATS, std::string("game"), std::int8_t{5}, std::string());
    Send(B2U_PERMIT_JOIN_GAME, PermitJoinGameContent());
    Settle();
    EXPECT_TRUE(ana.client->IsConnected());
    EXPECT_THAT(ana.journal.Get(), ElementsAre("connected", testing::StartsWith("career")));
}

TEST_F(UserClientCommands, AnnouncementsAppearInTheRoomsTheyAreFor) {
    GameCaller one(ana), two(ana);
    ASSERT_TRUE(one.IsIn("Echo1") && two.IsIn("Echo2"));
    const auto chats = std::array{one.game->RequireChatClient(), two.game->RequireChatClient()};
    for (const auto& chat : chats) chat->EnableChatroom();

    const auto announce = [&](ServiceType service, std::uint32_t scope, std::uint32_t parameter) {
        Send(B2U_SERVICE_ANNOUNCE, static_cast<std::uint8_t>(service), AnnounceContent{L"GM", scope, parameter, L"text", 5, 0});
    };
    announce(ServiceType::Admin, 1, 0);
    announce(ServiceType::Message, 2, one.game->GetGameId());
    announce(ServiceType::Message, 3, one.game->GetThemeId());
    announce(ServiceType::Message, 4, 0);
    Send(B2U_GAME_PROCLAIM, Proclaim{L"text", 5, 0, two.game->GetThemeId(), 0});
    Settle();
    // The first announcement reaches both rooms, and so does the one for the game they share. The
    // theme announcement adds a line to the first room and the proclamation one to the second,
    // which makes three each. Scope 4 adds none.
    EXPECT_EQ(chats[0]->GetChatSize(), 3u);
    EXPECT_EQ(chats[1]->GetChatSize(), 3u);
    ThemeChat line;
    chats[0]->GetChatMessage(line);
    EXPECT_EQ(line.type, ChatType::AdminAnnounce);
    EXPECT_EQ(line.name, L"GM");
}
