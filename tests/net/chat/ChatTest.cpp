/*
 * Tests the rules of both kinds of chat without a connection: which lines may go out, which
 * arriving lines are kept, and which notices the user gets instead. Chat and Chatroom override
 * what would need a user client and collect outgoing commands in sent. Hear plays the platform by
 * passing in a command, and Take removes the next line, which may be a notice. The clock moves
 * only through Advance, so time limits are checked to the millisecond.
 */
#include <gtest/gtest.h>

#include "core/time/DateTime.h"
#include "core/time/TickClock.h"
#include "net/chat/ChatClient.h"
#include "net/chat/ChatroomModel.h"
#include "net/client/FriendModel.h"

using namespace Pv2;
using Velkor::TickClock;

namespace {

/// `Chat` and `Chatroom` are the two kinds of chat, without a user client. They record what they send.
struct Chat : ChatClient {
    Chat() : ChatClient(nullptr, nullptr) {
        TickClock::DriveByHand();
        // The members are set up before this body runs, so the overrides can already be used here.
        EnableChatroom();
    }
    bool IsServiceEnabled() const override { return open; }
    std::wstring Nickname() const override { return L"me"; }
    std::uint32_t ThemeId() const override { return 9; }
    void Send(const Command& command) override { sent.push_back(command); }

    // Returns an empty text if no line is waiting.
    std::wstring Take() {
        ThemeChat line;
        GetChatMessage(line);
        return line.text;
    }
    // Writes the values into the command one after another, so their order must be the one in
    // which the client reads them.
    void Hear(std::uint8_t type, auto... values) {
        Command command(type);
        (command.WriteContent(values), ...);
        OnServiceCommand(ServiceType::Message, command);
    }

    bool open = true;
    std::vector<Command> sent;
};

struct Chatroom : ChatroomModel {
    Chatroom() : ChatroomModel(nullptr, nullptr) {
        TickClock::DriveByHand();
        EnableChatroom();
    }
    std::wstring GetNickname() const override { return L"me"; }
    UserStatus Status() const override { return status; }
    std::uint32_t ThemeId() const override { return 9; }
    void SendToGame(const Command& command) override { sent.push_back(command); }

    std::wstring Take() {
        ThemeChat line;
        GetIfHasMessage(line, channel);
        return line.text;
    }
    void Hear(std::uint8_t type, auto... values) {
        Command command(type);
        (command.WriteContent(values), ...);
        OnCommand(command);
    }

    // A test changes this directly to mute the user, since Status returns it.
    UserStatus status;
    ChannelId channel;
    std::vector<Command> sent;
};

ThemeChat Line(const std::wstring& name, const std::wstring& text, ChatType type = ChatType::Room) { return {name, 0, 0, type, text, 9}; }

}

TEST(ChatClient, SendsALineOnceInHalfAMinute) {
    Chat chat;
    chat.SendChatMessage(1, 2, L"hello");
    ASSERT_EQ(chat.sent.size(), 1u);
    EXPECT_EQ(chat.sent[0].Type(), 6);
    EXPECT_EQ(Velkor::PrintFields(chat.sent[0].ReadContent<ThemeChat>()),
              R"({value=0, name="me", color=1, kind=2, type=0, text="hello", themeId=9, last=2})");

    TickClock::Advance(29999);
    chat.SendChatMessage(1, 2, L"hello");
    // The limit is 30000 ms: at 29999 the same text is refused, and one millisecond later it goes
    // out.
    EXPECT_EQ(chat.Take(), L"請勿重覆發言。");
    TickClock::Advance(1);
    chat.SendChatMessage(1, 2, L"hello");
    // A whisper with the same text goes out at once, so here the public line doesn't count as its
    // repetition. That makes three commands.
    chat.SendChatWhisper(2, L"hello", L"you");
    EXPECT_EQ(chat.sent.size(), 3u);

    // Text too long, name too long, invalid character: each is dropped without a notice, as the
    // next Take below returns the one about the closed service.
    chat.SendChatMessage(1, 2, std::wstring(255, L'x'));
    chat.SendChatWhisper(2, L"hello", std::wstring(16, L'x'));
    chat.SendChatMessage(1, 2, std::wstring(1, wchar_t(0x110000)));  // not a valid character
    EXPECT_EQ(chat.sent.size(), 3u);
    chat.open = false;
    chat.SendChatMessage(1, 2, L"bye");
    EXPECT_EQ(chat.Take(), L"目前訊息伺服器未開啟，請稍後嘗試。");
}

TEST(ChatClient, AMuteHoldsUntilItsEnd) {
    Chat chat;
    chat.Hear(1, std::uint32_t{60});
    const std::wstring told = chat.Take();
    // The end is a date of the real calendar, so only the first digit of its year is compared.
    EXPECT_TRUE(told.starts_with(L"您已經被禁言，解除時間為 2")) << told.size();
    // The mute of 60 seconds lasts 60000 ms. The refused line gets the same notice again, with an
    // unchanged end.
    TickClock::Advance(59999);
    chat.SendChatMessage(0, 0, L"hello");
    EXPECT_EQ(chat.Take(), told);
    EXPECT_TRUE(chat.sent.empty());
    TickClock::Advance(1);
    // The same text as the refused line goes out, since only lines that were sent count as
    // repeated.
    chat.SendChatMessage(0, 0, L"hello");
    EXPECT_EQ(chat.sent.size(), 1u);

    chat.Hear(131, std::uint32_t{9}, std::uint32_t{0xFFFFFFFF});
    chat.Hear(0);
    // The clock hasn't moved since the last line. A different text is used so that the rule
    // against repetition doesn't interfere.
    chat.SendChatMessage(0, 0, L"again");
    EXPECT_EQ(chat.sent.size(), 2u);
}

TEST(ChatClient, KeepsTheLastThirtyLines) {
    Chat chat;
    for (int i = 0; i < 31; ++i) chat.Hear(129, Line(L"you", std::to_wstring(i)));
    chat.Hear(129, Line(L"you", L"wrong kind", ChatType::Whisper));
    chat.Hear(132, ChatForbidData{9, 77, L"you"});
    EXPECT_EQ(chat.GetChatSize(), 30u);
    EXPECT_EQ(chat.Take(), L"1");
    chat.ClearChatMessage();
    // With 2 in place of 77 the command does produce a notice, which contains the name.
    chat.Hear(132, ChatForbidData{9, 2, L"you"});
    EXPECT_EQ(chat.Take(), L"與使用者you不在同廳館，無法傳送訊息。");
    chat.DisableChatroom();
    chat.Hear(129, Line(L"you", L"unheard"));
    EXPECT_EQ(chat.GetChatSize(), 0u);
}

TEST(ChatroomModel, RefusesLinesThatAreTooLongTooFastOrRepeated) {
    Chatroom room;
    room.SendChatMessage(1, 2, std::wstring(63, L'x'));
    EXPECT_EQ(room.sent.size(), 1u);
    room.SendChatMessage(1, 2, std::wstring(64, L'x'));
    EXPECT_EQ(room.Take(), L"您的發言過長，請減少發言字數。");
    TickClock::Advance(4999);
    // Unlike in ChatClient, a whisper counts as a repetition of a public line. The limit here is
    // 5000 ms from the line that was sent; refused attempts don't extend it.
    room.SendWhisperMessage(2, std::wstring(63, L'x'), L"you");
    EXPECT_EQ(room.Take(), L"請勿重複發言。");
    TickClock::Advance(1);
    room.SendWhisperMessage(2, std::wstring(63, L'x'), L"you");
    ASSERT_EQ(room.sent.size(), 2u);
    EXPECT_EQ(room.sent[1].Type(), 1);

    // The 3 is a pause in seconds: after 2999 ms a line is still refused, after 3000 ms it goes
    // out.
    room.Hear(2, ChatTooFast{0, 3});
    EXPECT_EQ(room.Take(), L"請勿快速發言。");
    TickClock::Advance(2999);
    room.SendChatMessage(1, 2, L"a");
    EXPECT_EQ(room.Take(), L"請勿快速發言。");
    TickClock::Advance(1);
    room.SendChatMessage(1, 2, L"a");
    EXPECT_EQ(room.sent.size(), 3u);

    // This mute comes from the user's status and not from a command, and the notice shows muteEnd
    // as it is.
    room.status.muted = true;
    room.status.muteEnd = Velkor::DateTime::FromDate(2030, 1, 2);
    room.SendChatMessage(1, 2, L"b");
    EXPECT_EQ(room.Take(), L"您目前為被禁言狀態，解除時間為 2030-01-02 00:00:00");
}

TEST(ChatroomModel, SpeaksOnlyInItsChannels) {
    Chatroom room;
    const ChannelId guild{1, 7};
    room.PublishChannel(guild, 1, 2, L"nobody listens");
    EXPECT_TRUE(room.sent.empty());
    room.SubscribeChannel(guild);
    // Subscribing twice sends a single command, as the types below show: 3 to subscribe, 2 to
    // publish, 4 to unsubscribe.
    room.SubscribeChannel(guild);
    room.PublishChannel(guild, 1, 2, L"hello");
    room.UnsubscribeChannel(guild);
    std::string types;
    for (const Command& command : room.sent) types += std::to_string(command.Type());
    EXPECT_EQ(types, "324");
    // Reading the content moves on in the command, so the channel must be read before the line
    // that follows it.
    EXPECT_EQ(room.sent[1].ReadContent<ChannelId>(), guild);
    EXPECT_EQ(room.sent[1].ReadContent<ThemeChat>().type, ChatType::Channel);

    // An arriving line is taken even though the channel has been left: the model doesn't check its
    // subscriptions here. As an arriving command, type 4 carries a channel line.
    room.Hear(4, guild, Line(L"you", L"hi", ChatType::Channel));
    EXPECT_EQ(room.Take(), L"hi");
    EXPECT_EQ(room.channel, guild);
}

TEST(ChatroomModel, DropsItsOwnLinesAndThoseOfRejectors) {
    struct Friends : FriendModel {
        bool IsFriend(const std::wstring&) const override { return false; }
        bool IsRejector(const std::wstring& name) const override { return name == L"troll"; }
    };
    Chatroom room;
    room.SetFriendModel(std::make_shared<Friends>());
    // The text equals the name, so Take tells whose line got through. The line with 76 characters
    // is dropped as well.
    for (const std::wstring& name : {std::wstring(L"me"), std::wstring(L"troll"), std::wstring(76, L'x'), std::wstring(L"you")})
        room.Hear(0, Line(name, name));
    EXPECT_EQ(room.Take(), L"you");
    EXPECT_EQ(room.Take(), L"");
}
