/*
 * Follows one user through a whole stay: sign in, look for themes, enter a room, exchange a
 * command, leave and disconnect. The answers arrive later, so each step waits for its entry in a
 * journal before the next one builds on it.
 */
#include <gmock/gmock.h>

#include "Caller.h"

using namespace Pv2;
using testing::ElementsAre;

TEST(UserClient, SpendsAWholeStayOnThePlatform) {
    practice::Platform platform;
    Caller ana(platform);
    ASSERT_TRUE(ana.IsIn());
    EXPECT_EQ(ana.client->GetNickname(), L"安娜");
    EXPECT_EQ(ana.client->GetMoney(CurrencyType::Coin), 100000);

    ana.client->FindThemes("Echo");
    EXPECT_TRUE(ana.journal.Wait("Echo: 5 themes"));

    GameCaller room(ana);
    ASSERT_TRUE(room.IsIn());
    // 2048 bytes is the largest content that a room takes. Multiplying by 7 runs through all 256
    // byte values before repeating, so lost or shifted bytes show up.
    std::vector<std::uint8_t> bytes(2048);
    for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<std::uint8_t>(i * 7);
    room.game->SendCommand(Command(9, bytes.data(), bytes.size()));
    ASSERT_TRUE(room.journal.Wait("command"));
    Command answer;
    ASSERT_TRUE(room.commands.TryPopFront(answer));
    EXPECT_EQ(answer.Type(), 9);
    EXPECT_TRUE(std::ranges::equal(answer.Content(), bytes));

    room.game->Leave();
    EXPECT_TRUE(room.journal.Wait("left"));
    ana.client->Disconnect();
    EXPECT_TRUE(ana.journal.Wait("disconnected"));
    EXPECT_EQ(ana.client->GetDisconnectReason(), UserDisconnectReason::ClosedByApplication);
    // The room writes to its own journal, so its events don't appear here.
    EXPECT_THAT(ana.journal.Get(), ElementsAre("connected", "Echo: 5 themes", "disconnected"));
}
