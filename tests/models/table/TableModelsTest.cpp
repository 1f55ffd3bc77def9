#include "models/contests/PassMessageModel.h"
#include "models/table/BroadcastModel.h"
#include "models/table/EmotionModel.h"
#include "models/table/JackPotModel.h"
#include "models/table/RouletteModel.h"
#include "net/IGameClient.h"
#include "practice/Hub.h"
#include "tests/support/SignedIn.h"

using namespace Pv2;
using testing::ElementsAre;

namespace {

struct AtATable : testing::Test {
    SignedIn player{{.changes = R"({"roulette": {"roundsPerSpin": 2}})"}};
    std::shared_ptr<IGameClient> game = player.Join("EchoRich");
    IUserClient* user = player.user.GetUserClient().get();
};

}

TEST_F(AtATable, EmoteOfABoughtSetReachesTheOtherPlayers) {
    struct Faces : EmotionModelCallbacks {
        void OnEmotionInfo(EmotionInfo info) override { seen.push_back({info.accountId, info.roleId, info.facialId}); }
        void OnEmotionRefuse(EmotionRefuse) override { ++refused; }
        std::vector<std::array<unsigned, 3>> seen;
        int refused = 0;
    } own;
    EmotionModel emotes(user, game.get());
    emotes.SetCallBackDelegate(&own);
    emotes.Init();
    player.EachFrame([&] { emotes.ProcessCommand(); });
    player.Settle();
    constexpr std::uint8_t kFree = 1, kForSale = 2, kLimited = 3;
    EXPECT_TRUE(emotes.CanUseTheRole(kFree));
    EXPECT_FALSE(emotes.CanUseTheRole(kForSale));
    emotes.SendEmotionCommand(Command(EmotionCode::ToAll, EmotionRequest{kForSale, 1}));

    const std::uint32_t before = player.Money();
    for (const std::uint8_t role : {kForSale, kForSale, kLimited})
        emotes.SendEmotionCommand(Command(EmotionCode::Purchase, PurchaseRequest{1, role}));
    player.Settle();
    EXPECT_EQ(own.refused, 1);
    EXPECT_EQ(before - player.Money(), emotes.GetRoleData(kForSale).cost);
    EXPECT_EQ(emotes.GetRolePaidInfoList().size(), 1u);

    // Adds another member to the room. What the room sends to it arrives at ana's client.
    std::optional<practice::Seat> other;
    player.platform.Run([&](practice::Hub& hub) {
        practice::Seat& seat = *hub.GetPlayer("ana").Seats().front();
        seat.room.Add(other.emplace(seat));
    });
    emotes.SendEmotiomToGroup(kForSale, 2);
    emotes.SendEmotiomToSomeone(kFree, 3, 1001);
    emotes.SendEmotiomToSomeone(kFree, 4, 1001 + 256);
    player.Settle();
    player.platform.Run([&](practice::Hub&) { other->room.Remove(*other); });
    EXPECT_THAT(own.seen, ElementsAre(std::array{1001u, 2u, 2u}, std::array{1001u, 1u, 3u}));
    EXPECT_EQ(own.refused, 2);
}

TEST_F(AtATable, AJackPotGrowsWithTheStakesAndIsWonByItsHand) {
    JackPotModel pot(user, game.get());
    pot.Init();
    player.EachFrame([&] { pot.ProcessCommand(); });
    const auto lobby = player.manager.GetPassMessageModel();
    player.Settle();
    EXPECT_EQ(pot.m_values.at(0).jpValue, 100000u);

    player.platform.ReportRound("bob", "EchoRich", 5000000, -1);
    player.platform.ReportRound("ana", "Echo1", 1000, 1, "jackpot");
    player.Settle();
    JackPotInfo info;
    ASSERT_TRUE(lobby->GetJackPotInfo("EchoRich", info));
    EXPECT_EQ(std::pair(pot.m_renewedValue.jpValue, info.values.at(0).value), std::pair(200000u, 200000u));
    EXPECT_TRUE(lobby->GetJackPotBracast("EchoRich"));

    const std::uint32_t before = player.Money();
    player.platform.ReportRound("ana", "EchoRich", 1000, 1, "jackpot");
    player.Settle();
    EXPECT_EQ(std::tuple(pot.m_reward.playerNo, pot.m_reward.jpValue, player.Money() - before), std::tuple(1001u, 200020u, 200020u));
    EXPECT_EQ(pot.m_renewedValue.jpValue, 100000u);
    EXPECT_FALSE(lobby->GetJackPotBracast("EchoRich"));

    pot.End();
    player.platform.WinJackPot("bob", "EchoRich");
    player.Settle();
    EXPECT_EQ(pot.m_reward.playerNo, 1001u);
}

TEST_F(AtATable, EachKindOfMarqueeGetsABroadcastOnce) {
    struct Marquees : BroadcastModelCallbacks {
        void OnRecvBroadcastInfo(const BroadcastMessage& message) override {
            for (const BroadcastShowType kind : {kShowInLobby, kShowAtTables}) {
                if (message.show & kind) colours[kind].push_back(message.units.back().color);
            }
        }
        std::map<BroadcastShowType, std::vector<MsgColor>> colours;
    } marquees;
    player.manager.GetBroadcastModel()->SetCallback(&marquees);
    player.manager.GetBroadcastModel()->SetPassCommandHandler(game.get());
    player.platform.Broadcast(L"Hello", 0x10F020);
    player.Settle();
    player.platform.ReportRound("bob", "Echo2", 100, 49999);
    player.platform.ReportRound("bob", "Echo2", 100, 50000);
    player.Settle();
    EXPECT_THAT(marquees.colours[kShowInLobby], ElementsAre(MsgColor::Green, MsgColor::Orange));
    EXPECT_THAT(marquees.colours[kShowAtTables], ElementsAre(MsgColor::Green, MsgColor::Orange));
}

TEST_F(AtATable, RoundsEarnOneSpinOfTheRoulette) {
    const auto roulette = game->RequireRouletteModel();
    for (int i = 0; i < 3; ++i) player.platform.ReportRound("ana", "EchoRich", 100, -100);
    roulette->RequestRouletteInfo();
    player.Settle();
    EXPECT_TRUE(roulette->IsRouletteScoreValid());

    const std::uint32_t before = player.Money();
    roulette->RequestRoulettePlate();
    roulette->SendRoulettePlateAck();
    roulette->RequestDouble();
    roulette->RequestDouble();
    roulette->SendGotICoinsAck();
    roulette->RequestRoulettePlate();
    roulette->RequestRouletteInfo();
    player.Settle();
    const RouletteModel::Data data = roulette->GetData();
    EXPECT_EQ(data.result.second, data.plate.prize.value2);
    EXPECT_EQ(data.coinValue, data.result.second * data.doubleValue);
    EXPECT_FALSE(roulette->IsRouletteScoreValid());
    roulette->RequestLeave();
    player.Settle();
    EXPECT_EQ(player.Money() - before, data.coinValue);
}
