/*
 * Runs two signed-in users in one room and checks who hears which line, through both the chat
 * client and the chatroom model. Talker signs a user in, enters the room and enables both chats;
 * Hear then waits for the next line from either.
 */
#include <gtest/gtest.h>

#include "net/Caller.h"
#include "net/IChatClient.h"
#include "net/chat/ChatroomModel.h"

using namespace Pv2;

namespace {

struct Talker {
    Talker(const practice::Platform& platform, const std::string& name) : caller(platform, name), room(caller) {
        // ASSERT can't be used in a constructor, as it returns from the function.
        EXPECT_TRUE(caller.IsIn() && room.IsIn());
        chat = room.game->RequireChatClient();
        chatroom = room.game->RequireChatroomModel();
        chat->EnableChatroom();
        chatroom->EnableChatroom();
    }

    /// Waits for the next line of either chat, and returns it as "speaker: text".
    std::wstring Hear() {
        ThemeChat line;
        ChannelId channel;
        EXPECT_TRUE(Becomes([&] {
            chat->GetChatMessage(line);
            return !line.text.empty() || chatroom->GetIfHasMessage(line, channel);
        }));
        return line.name + L": " + line.text;
    }

    // The order matters: room is built from caller, so caller must come first, and it is destroyed
    // last.
    Caller caller;
    GameCaller room;
    std::shared_ptr<IChatClient> chat;
    std::shared_ptr<ChatroomModel> chatroom;
};

}

TEST(Chat, ReachesTheOthersInTheRoom) {
    practice::Platform platform;
    Talker ana(platform, "ana"), bob(platform, "bob");
    // The platform's nicknames differ from the sign-in names, and whispers are addressed by
    // nickname.
    const std::wstring anaName = ana.caller.client->GetNickname(), bobName = bob.caller.client->GetNickname();

    ana.chat->SendChatMessage(0xFFFFFFFF, 0, L"大家好");
    EXPECT_EQ(bob.Hear(), anaName + L": 大家好");
    EXPECT_EQ(ana.Hear(), anaName + L": 大家好");
    bob.chat->SendChatWhisper(0, L"psst", anaName);
    EXPECT_EQ(ana.Hear(), bobName + L": psst");
    bob.chat->SendChatWhisper(0, L"psst", L"nobody");
    // This is the next line that bob hears, so he got no copy of his whisper to ana.
    EXPECT_EQ(bob.Hear(), L"系統訊息: 使用者 nobody 不在線上");

    ana.chatroom->SubscribeChannel({1, 7});
    ana.chatroom->SendChatMessage(0xFFFFFFFF, 0, L"hello");
    EXPECT_EQ(bob.Hear(), anaName + L": hello");  // the platform has handled the subscription before this line
    ana.chatroom->SendWhisperMessage(0, L"between us", bobName);
    EXPECT_EQ(bob.Hear(), anaName + L": between us");
    // The model publishes only to channels that it has subscribed to itself.
    bob.chatroom->SubscribeChannel({1, 7});
    bob.chatroom->PublishChannel({1, 7}, 0, 0, L"guild");
    EXPECT_EQ(ana.Hear(), bobName + L": guild");
}
