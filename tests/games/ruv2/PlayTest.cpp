/*
 * Plays whole games of the app against the practice platform and checks what the screen shows,
 * what the app sends and what the player's money does. Each test seats a player through AtTable,
 * waits for a stage or a named view, acts by touch or button, and then compares. Some games are
 * left to the platform's own table, while in others the test calls TakeOver and supplies every
 * move itself with Plays and Tell. Sent hands out the commands that came since its last call, so
 * an expectation about it covers just the steps in between. Waiting for the right state before
 * acting matters throughout, since a touch that comes too early finds no button or card.
 */
#include <gmock/gmock.h>

#include "engine/pictures/Texture.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "models/PokerServiceManager.h"
#include "models/offers/RatingPrizeModel.h"
#include "models/wire/table/EmotionRecords.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/wire/Lag.h"
#include "tests/games/ruv2/AtTable.h"
#include "tests/support/Memory.h"
#include "tests/support/Runs.h"
#include "tests/support/Script.h"
#include "ui/layers/SystemMessage.h"

namespace Ruv2 {
namespace {

using practice::GameFault, practice::Message;
using PvMobile::LOBBY_LAYER_BIG_2;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

// The tests refer to these cards by index, from 0 for 3C to 12 for 2H. The hand holds both black
// and red threes for the rule about the opening lead, four nines for a bomb, and no straight
// flush.
constexpr char kHand[] = "3C 3D 4H 5S 6C 7D 9C 9D 9H 9S KC KD 2H";
// One card of each rank, so the whole hand can be played at once and a round ends with a single
// move.
constexpr char kDragon[] = "3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C";
constexpr engine::Vec2 kFelt{568, 430};

TEST(BigTwoPlay, CardsAreChosenSetAsideAndPlayed) {
    AtTable player;
    player.Enter("Ruv2_1", kHand);
    player.UntilOwnTurn();
    player.Picture("lead");

    player.Choose("4H");
    player.Tap("discard");
    // Both conditions are needed: the flag shows that the app no longer waits for an answer to its
    // play, and the button shows that the player may try again.
    EXPECT_TRUE(player.Await([&] { return !player.Manager().getIsSendDiscardOrPass() && player.Find("discard"); }, 10s));
    EXPECT_TRUE(player.Shows("第一手必須包含梅花3"));
    EXPECT_TRUE(player.Find("clock")) << "after the refused play, it must still be the player's turn";
    player.Press("reset");
    EXPECT_THAT(player.Chosen(), IsEmpty());
    player.Tap("pause");
    EXPECT_TRUE(player.AwaitText("30", 10s)) << "the extension must give the player more seconds than a turn has";
    player.Press("emoticonIcon");
    player.Run(0.3s);
    player.Press("Monkey_Shy.png");
    player.UntilShown("sticker");
    player.Picture("sticker");
    player.TakeOver();

    // The presses build on each other, so their order matters. A repeated press moves on to the
    // next combination: type3 goes through four straights and then returns to the first, {0, 2, 3,
    // 4, 5}. The hand has no straight flush, so type7 leaves the four nines and the 3C chosen by
    // type6.
    const std::pair<const char*, Indexes> presses[] = {
        {"type1", {0, 1}},           {"type1", {6, 7}},          {"type2", {6, 7, 8}},        {"type3", {0, 2, 3, 4, 5}},
        {"type3", {0, 2, 3, 4, 12}}, {"type3", {1, 2, 3, 4, 5}}, {"type3", {1, 2, 3, 4, 12}}, {"type3", {0, 2, 3, 4, 5}},
        {"type5", {0, 1, 6, 7, 8}},  {"type6", {0, 6, 7, 8, 9}}, {"type7", {0, 6, 7, 8, 9}},
    };
    for (const auto& [button, chosen] : presses) {
        player.Press(button);
        EXPECT_EQ(player.Chosen(), chosen) << button;
    }
    player.Press("reset");

    // A drag across the cards chooses all that it passes, here the four nines at indexes 6 to 9.
    player.Touch(player.Corner("9C"), player.Corner("9S"));
    EXPECT_THAT(player.Chosen(), ElementsAre(6, 7, 8, 9));
    player.Touch(kFelt, kFelt - engine::Vec2{80, 0});
    EXPECT_LT(player.Corner("9S").x, player.Corner("3C").x) << "a drag to the left must set the chosen cards aside, left of the others";
    player.Choose("3C");
    player.Picture("kept");
    player.Choose("3C");
    player.Touch(player.Corner("9C"), player.Corner("9C") + engine::Vec2{130, 0});
    EXPECT_GT(player.Corner("9C").x, player.Corner("7D").x) << "a drag to the right must put the cards back into the hand";

    // Cards that were set aside can be played, too. Setting them aside doesn't change their indexes.
    player.Choose("KC KD");
    player.Press("keep");
    // The position is taken after the cards have been set aside, since the gestures below must
    // start on a kept card.
    const engine::Vec2 kept = player.Corner("KC");
    // A swipe that belongs to the system may start on a chosen card, and must not count as the
    // upward drag that plays it.
    player.app.SwipeHome(kept);
    player.Run(0.3s);
    player.app.Press(kept);
    player.app.Move(kept + engine::Vec2{0, 100});
    // The finger goes up by 100 but is lifted where it started. The place of the release decides,
    // so nothing may be sent; the next touch ends 100 higher and plays the kings.
    player.app.Release(kept);  // the player has changed their mind
    player.Run(0.3s);
    EXPECT_THAT(player.Sent(), IsEmpty());
    player.Touch(player.Corner("KC"), player.Corner("KC") + engine::Vec2{0, 100});
    EXPECT_THAT(player.Sent(), ElementsAre("58 KC KD"));
    // Seat 0 is the player. The app has only asked to play the kings; this is the table's answer
    // that makes the move happen.
    player.Plays(0, "KC KD");
    player.Plays(1, "2C 2S");
    // Another player has the turn now, so this extension must show at that player's seat.
    player.Tell(G2U_PAUSE, std::uint32_t{10});
    player.Run(0.7s);
    EXPECT_TRUE(player.Find("pauseBg"));
    player.Picture("others");
    player.Plays(2, "");
    player.Plays(3, "");
    player.UntilOwnTurn();

    // A bomb also beats combinations of weaker types.
    player.Press("type6");
    player.Picture("answer");
    // Dragging upwards from the empty felt also plays the chosen cards, not just a drag that
    // starts on a card.
    player.Touch(kFelt, kFelt + engine::Vec2{0, 120});
    EXPECT_THAT(player.Sent(), ElementsAre("58 3C 9C 9D 9H 9S"));
    player.Plays(0, "3C 9C 9D 9H 9S");
    player.Run(0.7s);
    player.Picture("bomb");
    // A straight flush beats the four nines. The player still holds 3D 4H 5S 6C 7D 2H, which
    // contains straights but nothing that could answer, so the app must say so.
    player.Plays(1, "TH JH QH KH AH");
    player.Plays(2, "");
    player.Plays(3, "");
    player.UntilOwnTurn();
    EXPECT_TRUE(player.Shows("沒有更大的牌"));
    player.Picture("stuck");
    player.app.SwipeHome(kFelt);
    EXPECT_THAT(player.Sent(), IsEmpty());
    // With no possible answer, a plain touch on the felt passes. The swipe before it starts at the
    // same point and must not pass.
    player.Touch(kFelt);
    EXPECT_THAT(player.Sent(), ElementsAre("59"));
    player.Plays(0, "");

    const engine::Vec2 avatar = player.Find("avatar3")->Position();
    // The details of an opponent show only while the avatar is held, so the checks and the picture
    // come before the release.
    player.app.Press(avatar);
    ASSERT_TRUE(player.Find("counter"));
    EXPECT_TRUE(player.Find("Card_2_02") && !player.Find("Card_3_02") && !player.Find("Card_2_14"));
    player.Picture("info");
    player.app.Release(avatar);
    player.Run(0.7s);
    EXPECT_FALSE(player.Find("counter"));
}

TEST(BigTwoPlay, AThumbOnAButtonThatIsOffKeepsNobodyFromTheCards) {
    AtTable player;
    player.Enter("Ruv2_1", "3C 3D 4H 5S 6C 8D 9C TD JH QS KC AD 2H");
    player.UntilOwnTurn();
    const engine::Node& straightFlush = *player.Find("type7");
    // This press is never released and uses a touch number of its own, so it is still down when
    // the card is chosen. The hand has no straight flush, which is why the button is off.
    player.app.Press(straightFlush.NodeToWorld(straightFlush.ContentSize().At(0.5f, 0.5f)), 1);
    player.Run(1s);
    player.Choose("4H");
    EXPECT_THAT(player.Chosen(), ElementsAre(2));
}

TEST(BigTwoPlay, ATableShowsItselfWithItsPlayers) {
    AtTable player;
    practice::Lag::Set(1500, 1500);
    // The second visit repeats the check after a table has already been left, when values from the
    // first visit could still be around.
    for (int visit = 0; visit < 2; ++visit) {
        // The table's message about its users comes 3 seconds late. Without that delay, the table
        // could be complete before a loading view that closes too early would be noticed.
        player.platform.FaultGame({.kind = GameFault::Delay, .game = "Ruv2", .command = G2U_USER_INFO, .value = 3000});
        player.Enter("Ruv2_1", kHand);
        player.Until("the table", [&] { return player.Table() && !player.IsLoading(); });
        player.Picture("opening");
        EXPECT_TRUE(player.Shows("1 / 2"));
        EXPECT_THAT(player.Texts(), testing::Not(testing::Contains("0")))
            << "the loading view must stay until the coins of all players are known";
        player.Back();
        player.AnswerBox();
        EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
    }
}

TEST(BigTwoPlay, TimeoutsStartAutomaticPlayWhichAlsoPlaysTheLastCard) {
    AtTable player;
    player.Enter("Ruv2_1", kHand);
    player.UntilOwnTurn();
    player.TakeOver();
    // Only the pass of seat 3 carries the flag, as it is the last one before the player leads
    // again.
    const auto othersPass = [&] {
        for (int seat = 1; seat < kSeats; ++seat) player.Plays(seat, "", seat == 3);
    };
    const auto wait = [&](int seconds) {
        // Time passes in steps of 0.1 s, as 200 steps for 20 seconds, so that the app's countdowns
        // run as they would from frame to frame.
        for (int i = 0; i < seconds * 10; ++i) player.app.Step(0.1f);
    };
    wait(20);
    // The first timeout plays just the required 3C and warns that one more will have consequences.
    EXPECT_THAT(player.Sent(), ElementsAre("58 3C"));
    EXPECT_TRUE(player.Shows("再逾時一次"));
    player.Plays(0, "3C");
    othersPass();
    wait(21);
    // The second timeout switches automatic play on and still plays the lowest card. From the next
    // lead on, automatic play chooses for itself and takes the highest card, so 2H follows after
    // only 2 seconds.
    EXPECT_THAT(player.Sent(), ElementsAre("69", "58 3D"));
    player.Tell(G2U_AGENT, AgentInfo{player.ids[1], true});
    player.Tell(G2U_PLAYER_LOST_LINK, PlayerLostLink{player.ids[3]});
    player.Picture("automatic");
    player.Plays(0, "3D");
    othersPass();
    wait(2);
    EXPECT_THAT(player.Sent(), ElementsAre("58 2H"));
    player.Plays(0, "2H");
    // A touch on the felt gives the control back to the player, and the table must be told about
    // it.
    player.Touch(kFelt);
    EXPECT_FALSE(player.Find("autoPlay"));
    EXPECT_THAT(player.Sent(), ElementsAre("69"));

    // The game goes on after commands about unknown players.
    player.Tell(G2U_DISCARD, PlayActionInfo{1, 77, 78, HandOf("2S")});
    player.Tell(G2U_PAUSE, std::uint32_t{10});
    player.Tell(G2U_PASS, PlayActionInfo{0, player.ids[0], 77, {HAND_PASS}});
    // After 3C, 3D and 2H, the player has ten cards left. These moves take nine of them and leave
    // 7D, which can beat the 6S that seat 3 plays below.
    for (const char* cards : {"9C 9D 9H 9S 4H", "KC KD", "5S", "6C"}) player.Plays(0, cards);
    player.Plays(1, "");
    player.Plays(2, "");
    player.Picture("last");
    player.Plays(3, "6S");
    wait(3);
    // The touch above has ended automatic play, yet the last card goes out without any tap of the
    // player.
    EXPECT_THAT(player.Sent(), ElementsAre("58 7D")) << "automatic play must send the last card, and no pass after it";

    // The winner is unknown too, and the app must still reach the wait for the next round.
    player.Tell(G2U_ROUND_RESULT, RoundResultInfo{77});
    player.Until(PlayStage::GAME_STATE_CHECK_NEXT_ROUND);
    player.platform.ClearFaults();
    player.Tell(G2U_LEAVE_ROOM, std::uint8_t{LEAVE_ROUND_RESULT_TIMEOUT});
    EXPECT_THAT(player.AnswerBox(), HasSubstr("等候下一局逾時"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
}

TEST(BigTwoPlay, AutomaticPlayMakesEachMoveByTheRulesOfItsRoom) {
    // The first room forbids threes of a kind, and the 3 of clubs leads every round there. In the last room, diamonds are the lowest suit.
    AtTable player("ana", R"(, "games": [{"name": "Ruv2", "themes": [
        {"name": "Ruv2_1", "own": {"rules": 0}}, {"name": "Ruv2_2", "own": {"rules": 1026}},
        {"name": "Ruv2_3", "own": {"rules": 16}, "setting": {"roundCount": 2}}]}])");
    for (const char* room : {"Ruv2_1", "Ruv2_2", "Ruv2_3"}) {
        for (int game = 0; game < test::Runs(1, 20); ++game) {
            SCOPED_TRACE(room);
            // Empties the record, so that the counts below cover this game alone.
            player.platform.TakeHeard();
            // With these cards, the player leads the first round, and also the second one if the 3 leads every round.
            player.Enter(room, kHand);
            player.platform.Lay(room, kHand);
            // This condition also acts: each time it is asked, it taps the button for automatic
            // play or closes the view of a new level if one of them shows. Automatic play has to
            // be switched on again like this in later rounds, and an open level view would hide
            // the end of the game.
            const auto isOver = [&] {
                for (const char* button : {"autoOn", "levelClose"}) {
                    if (player.Find(button)) player.Tap(button);
                }
                return player.Find("leaveGame") != nullptr;
            };
            player.Until("the game's end", isOver, 40min);

            // Counts the player's moves twice, once as the app asked for them and once as the
            // table announced them. If the table had to move for a player who was too slow, played
            // would be greater than sent.
            int sent = 0, played = 0;
            for (const practice::Heard& heard : player.platform.TakeHeard()) {
                if (heard.message.type != Pv2::U2B_GAME_COMMAND && heard.message.type != Pv2::B2U_GAME_COMMAND) continue;
                Velkor::MemoryReader reader = heard.message.Read();
                reader.ReadUint32();  // the game's index
                const auto command = reader.ReadObject<Message>();
                // The same test serves both directions, so it relies on the table announcing a
                // move under the number with which the app asks for it.
                const bool isMove = command.type == U2G_DISCARD || command.type == U2G_PASS;
                if (heard.way == practice::Heard::Received) {
                    sent += isMove;
                    continue;
                }
                EXPECT_NE(command.type, G2U_ACTION_ERROR)
                    << "the table has refused a play of the app, for reason " << int{command.content.front()};
                if (isMove) played += command.Read().ReadObject<PlayActionInfo>().accountId == player.user.GetAccountId();
                // The move that wins a round is counted through the round's result. A player who
                // sends 12 moves and wins with the last has 11 announced as moves and one as the
                // result.
                if (command.type == G2U_ROUND_RESULT)
                    played += command.Read().ReadObject<RoundResultInfo>().winnerAccountId == player.user.GetAccountId();
            }
            EXPECT_EQ(sent, played) << "the app must make each move itself, before the table plays for the player";
            player.Tap("leaveGame");
            ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
        }
    }
}

TEST(BigTwoPlay, AutomaticPlayLeadsItsHighestCardInALaterRoundWhereTheThreeNeedNotLead) {
    AtTable player("ana", R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "own": {"rules": 1}}]}])");
    player.Enter("Ruv2_1", kDragon);
    // The cards for the second round must be laid before the dragon ends the first one. The winner
    // leads, so the player opens the second round with them.
    player.platform.Lay("Ruv2_1", kHand);
    player.UntilOwnTurn();
    player.PlayDragon();
    player.Until(PlayStage::GAME_STATE_ROUND_RESULT);
    player.UntilOwnTurn();
    player.TakeOver();
    player.Tap("autoOn");
    player.Run(2s);
    // The hand holds 3C, so a lead of 2H proves that the duty to lead the 3 has ended with the
    // first round.
    EXPECT_THAT(player.Sent(), ElementsAre("69", "58 2H"));
}

TEST(BigTwoPlay, WhereDiamondsAreLowestTheirThreeLeads) {
    AtTable player("ana", R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "own": {"rules": 16}}]}])");
    player.Enter("Ruv2_1", kHand);
    player.Until("the hint", [&] { return player.Shows("第一手必須包含"); });
    EXPECT_TRUE(player.Shows("方塊3"));
    player.UntilOwnTurn();
    player.TakeOver();
    // 200 steps of 0.1 s make up the 20 seconds of a turn. The hand holds 3C as well, so the app
    // has to pick the right one of two threes.
    for (int i = 0; i < 200; ++i) player.app.Step(0.1f);
    EXPECT_THAT(player.Sent(), ElementsAre("58 3D")) << "the app must play the 3 of diamonds when the player's time is up";
}

TEST(BigTwoPlay, TheTablePlaysWhileTheAppIsInTheBackground) {
    AtTable player;
    player.Enter("Ruv2_1", kHand);
    player.UntilOwnTurn();
    player.Table()->OnAppStatusChanged(PvMobile::APP_ENTER_BACKGROUND);
    EXPECT_THAT(player.Sent(), testing::Contains("72"));
    // Only the clock moves on here, by 12 seconds in all. The app itself isn't stepped, as it
    // would not be in the background.
    for (int second = 0; second < 12; ++second) {
        Velkor::TickClock::Advance(1000);
        player.Sent();
    }
    player.Table()->OnAppStatusChanged(PvMobile::APP_ENTER_FOREGROUND);
    player.Until("the table to play the 3 of clubs for the player", [&] { return !player.Holds("3C"); });
    player.UntilOwnTurn();

    const std::uint32_t before = player.Money();
    player.Back();
    const std::string question = player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
    // The space and the comma around the number make the match exact: a cost of 500 would
    // otherwise also be found in 1500 or 5000.
    EXPECT_THAT(question, HasSubstr(" " + std::to_string(before - player.platform.Money("ana")) + "，"))
        << "leaving must cost as much as the question has said";
}

TEST(BigTwoPlay, PlayerCanExchangeNoneToThreeCards) {
    AtTable player("ana", R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_2", "own": {"botArrival": 100}}]}])");
    // Covers each allowed number of cards. Giving none goes through a button of its own, changeNo.
    for (const std::string given : {"", "4H", "4H KD", "4H 7D 2H"}) {
        player.Enter("Ruv2_2", kHand);
        player.UntilShown("changeYes");
        player.Choose(given);
        player.Picture("exchange");
        player.Tap(given.empty() ? "changeNo" : "changeYes");
        player.Until("the exchanged cards", [&] { return player.Manager().m_changeResult.has_value(); });
        // A copy, because the game goes on for some seconds before the received cards are compared
        // with the hand.
        const ChangeThreeResult result = *player.Manager().m_changeResult;
        EXPECT_EQ(result.givenCards, CardsOf(given));
        player.Run(2s);
        player.Picture("exchanged" + std::to_string(result.givenCards.size()));
        player.UntilOwnTurn();
        const auto cards = player.All<Table::CardNode>(player.Find("hand"));
        EXPECT_EQ(cards.size(), kHandSize);
        for (const Ruv2Card card : result.receivedCards) EXPECT_TRUE(player.Holds(testing::PrintToString(card)));
        // Three opponents with 13 cards each make 39 backs.
        EXPECT_EQ(player.All<Table::CardNode>(player.Find("dealer")).size(), 3 * kHandSize)
            << "after the exchange, the backs of all the opponents' cards must show again";
        player.Back();
        player.AnswerBox();
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
    }
}

TEST(BigTwoPlay, ADragonRuinsTheOthersAndBringsALevelOnce) {
    AtTable player("ana", R"(, "titles": {"roundsPerLevel": 1})");
    // Read before the player enters, so that the difference at the end covers everything that the
    // game has cost and brought.
    const std::uint32_t before = player.Money();
    const auto win = [&] {
        player.UntilOwnTurn();
        player.PlayDragon();
        player.UntilShown("WinByClubThree");
    };
    player.Enter("Ruv2_3", kDragon);
    win();
    // The lengths of these runs decide which moment of each effect the pictures show, so a change
    // to one of them changes its picture.
    player.Run(0.2s);
    player.Picture("dragon");
    player.UntilShown("WinEffect");
    player.Run(1.9s);
    player.Picture("won");
    player.UntilShown("resultRow0");
    player.Run(4.8s);
    player.Picture("signets");
    for (const char* stamp :
         {"SIGNET_NINE_UP", "SIGNET_RUV2", "SIGNET_THIRTEEN_UP", "SIGNET_END_DISCARD_THREE", "SIGNET_HOMERUN", "bankruptStamp"})
        EXPECT_TRUE(player.Find(stamp)) << stamp;

    player.UntilShown("levelClose");
    player.Run(1s);
    EXPECT_TRUE(player.Shows("梅花 4") && player.Shows("幸運草"));
    player.Picture("level");
    player.Press("levelClose");
    player.Picture("final");
    EXPECT_TRUE(player.Shows("+" + std::to_string(player.platform.Money("ana") - before)));

    player.platform.Lay("Ruv2_3", kDragon);
    player.Tap("continue");
    player.UntilOwnTurn();
    player.TakeOver();
    // The second game is lost by command, although the player holds a dragon again. A lost game
    // must not bring another level, which the check for levelClose confirms.
    player.Tell(G2U_ROUND_RESULT, RoundResultInfo{player.ids[1]});
    player.UntilShown("LoseEffectLeft");
    player.Run(1.2s);
    player.Picture("lost");
    player.Tell(G2U_GAME_RESULT, GameResultInfo());
    player.UntilShown("leaveGame");
    EXPECT_FALSE(player.Find("levelClose"));

    // The player lets the time run out, and then declines another game.
    player.platform.ClearFaults();
    EXPECT_THAT(player.AnswerBox(false), HasSubstr("張值:50 不換三張 4局"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
}

TEST(BigTwoPlay, AContestShowsRanksAndHowTheyHaveChanged) {
    AtTable player("ana", R"(, "contests": {"list": [{"name": "大老二大賽", "rivalsBest": 20000, "rivalsPace": 0}]},
        "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_4", "setting": {"changeThree": 2, "roundCount": 2}, "own": {"rules": 1024, "multiplier": 1}}]}])");
    player.Run(2s);
    player.Enter("Ruv2_4", kDragon);
    // Entering used up the first dragon; this one is for the second round, so that the player wins
    // both.
    player.platform.Lay("Ruv2_4", kDragon);
    for (int round = 1; round <= 2; ++round) {
        player.UntilShown("cut");
        player.Run(0.5s);
        player.Picture("contestInfo");
        player.UntilOwnTurn();
        EXPECT_TRUE(player.Shows("競賽廳 " + std::to_string(round) + " / 2"));
        // A change of rank needs an earlier rank to compare with, so the arrow may first show in
        // round 2.
        EXPECT_EQ(player.Find("rankUp") != nullptr, round == 2);
        EXPECT_TRUE(player.Shows(round == 1 ? "第一手必須包含梅花3" : "由上一局的贏家先出"));
        player.Picture("contest");
        player.PlayDragon();
    }
    player.UntilShown("leaveGame");
    player.Picture("contestFinal");
    EXPECT_TRUE(player.Shows("名次"));
    EXPECT_TRUE(player.Find("gameResult")->Find("rankUp"));
}

TEST(BigTwoPlay, NothingGrowsFromRoundToRound) {
    const int rounds = test::Runs(3, 40);
    AtTable player("ana", R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "setting": {"roundCount": 99}}]}])");
    // A std::function, since the lambda calls itself for the children. A node without children
    // counts as 1.
    const std::function<int(const engine::Node&)> count = [&](const engine::Node& node) {
        int nodes = 1;
        for (const auto& child : node.Children()) nodes += count(*child);
        return nodes;
    };
    player.Enter("Ruv2_1", "");
    int nodes = 0;
    std::size_t bytes = 0;
    for (int round = 1; round <= rounds; ++round) {
        player.UntilShown("cut");
        player.platform.Run([](practice::Hub& hub) {
            EXPECT_EQ(hub.GetPlayer("ana").Seats().front()->unshown, 0)
                << "the app must tell the platform that the player has seen the last round's result";
        });
        player.Forget();
        engine::Textures::RemoveUnused();  // the effect of a rare hand is cached when it is first shown
        int now = 0;
        for (const char* view : {"dealer", "seats", "hand", "played"}) now += count(*player.Find(view));
        // For the stage, only the direct children are counted, not what lies below them.
        now += static_cast<int>(player.Find("playStage")->ChildCount());
        // The first round still loads what later ones reuse, so the second sets the measure. With
        // 3 rounds, only the third is compared; fewer than 3 would check no node count at all.
        if (round == 2) std::tie(nodes, bytes) = std::pair(now, test::MemoryInUse());
        if (round > 2) EXPECT_EQ(now, nodes) << "round " << round;
        if (round == rounds) break;
        player.UntilShown("autoOn");
        player.Tap("autoOn");
        player.Until(PlayStage::GAME_STATE_ROUND_RESULT);
    }
    constexpr std::size_t kLateComers = 1 << 20;  // characters and sounds that the first rounds didn't need
    EXPECT_LE(test::MemoryInUse(), bytes + kLateComers);
    // Both sizes are unsigned. Without the casts, memory that has shrunk would be recorded as a
    // huge growth.
    RecordProperty("grownKB", static_cast<int>((static_cast<std::int64_t>(test::MemoryInUse()) - static_cast<std::int64_t>(bytes)) / 1024));
}

TEST(BigTwoPlay, PlayerWhoWantsAnotherGameMayBeRefusedOrCancel) {
    AtTable player("ana", R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "setting": {"roundCount": 1}}]}])");
    int games = 0;
    for (const std::string way : {"refused", "cancel", "key"}) {
        player.Enter("Ruv2_1", kDragon);
        player.UntilOwnTurn();
        player.PlayDragon();
        player.UntilShown("continue");
        // The refusal is set up only now, because the way into a room uses the same command and
        // would be refused as well.
        if (way == "refused")
            player.platform.FaultGame({.kind = GameFault::Refuse, .game = "Ruv2", .command = U2G_OPEN_ROOM_AUTO, .value = 1});
        // Taken after the game has been settled, so any later difference would come from the
        // attempt to continue.
        const std::uint32_t money = player.platform.Money("ana");
        player.Tap("continue");
        if (way == "refused") {
            EXPECT_THAT(player.AnswerBox(), HasSubstr("沒有空桌"));
        } else {
            player.UntilShown("cancel");
            way == "key" ? player.Back() : player.Tap("cancel");
        }
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2)) << way;
        EXPECT_EQ(player.Money(), money);
        ++games;
        player.Until("the player's new career record", [&] {
            // Each game has one round, so the record must say 1, 2 and 3 after the three ways. It
            // arrives some time after the list of rooms, hence the wait.
            return AskLua("PvMobile.PlayerInformation.GetInstance():GetRuv2RecordData().totalRound").ToInteger() == games;
        });
    }
}

TEST(BigTwoPlay, PlayerWhoContinuesAfterTheRoomWasLeftJoinsAgainAndIsAskedForARating) {
    AtTable player("ana", R"(, "ratingPrize": {"users": ["ana"], "kind": 2},
        "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "setting": {"roundCount": 1}, "own": {"botArrival": 100}}]}])");
    const auto win = [&] {
        player.UntilOwnTurn();
        player.PlayDragon();
        player.UntilShown("continue");
    };
    player.Enter("Ruv2_1", kDragon);
    win();
    player.Manager().Leave();
    // Leaving takes time. A tap on "continue" before it is complete would not test the way back
    // into a room.
    player.Until("the app to leave the room", [&] { return player.user.IsLeft(PvMobile::GameClient::BigTwo); });
    player.platform.Lay("Ruv2_1", kDragon);
    player.Tap("continue");
    player.UntilOwnTurn();
    player.platform.Run([&](practice::Hub& hub) {
        constexpr std::uint8_t kEmotions = 13;
        const auto isOther = [&](std::uint32_t id) { return id != player.user.GetAccountId(); };
        // The face must come from another seat, so the search skips the player's own account. The
        // sticker then proves that the app handles messages of the game it has joined again.
        const Pv2::EmotionInfo face{*std::ranges::find_if(player.Manager().m_seatOrder->accountIds, isOther), 1, 1};
        hub.GetPlayer("ana").Seats().at(0)->SendPass(Message::Of(kEmotions, Message::Of(Pv2::EmotionCode::ToAll, face)));
    });
    player.UntilShown("sticker");
    win();
    EXPECT_TRUE(Pv2::PokerServiceManager::Instance()->GetRatingPrizeModel()->forPlayEnd);

    player.Manager().Leave();
    player.Until("the app to leave the room", [&] { return player.user.IsLeft(PvMobile::GameClient::BigTwo); });
    // This refuses the join itself, so the app must show the text for this very result and return
    // to the list.
    player.platform.Fault({.kind = practice::Fault::Refuse, .value = 81, .command = 18});
    player.Tap("continue");
    EXPECT_EQ(player.AnswerBox(), PvMobile::SystemMessage::GetJoinResult(Pv2::UserJoinGameResult{81}));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
    EXPECT_EQ(player.Money(), player.platform.Money("ana"));
}

TEST(BigTwoRoom, SettingsAreRead) {
    // clang-format off
    const std::uint8_t setting[] = {11, 1,  0xE8, 3, 0, 0,  0x10, 0x27, 0, 0,  9, 9, 9, 9,  1, 50, 30,  9, 9, 9, 9, 9, 9, 9, 9, 9, 9, 9, 9, 9,
                                    5, 4, 3,  0x60, 0, 0, 0,  2, 7};
    // clang-format on
    std::vector<Pv2::ThemeInfo> themes(3);
    themes[0].themeName = "whole";
    themes[0].customStatus = Velkor::SharedBuffer(setting, sizeof setting);
    themes[1].themeName = "cut";
    // One byte less than the whole setting. Such a room must be dropped altogether, like the one
    // without a setting, and not be read in part.
    themes[1].customStatus = Velkor::SharedBuffer(setting, sizeof setting - 1);
    themes[2].themeName = "without";
    engine::Strong<CommandMgr>::Adopt(new CommandMgr)->OnFoundThemes(themes);

    PvMobile::ThemeInfoManager& catalogue = *PvMobile::ThemeInfoManager::Instance();
    catalogue.SetGameId(Pv2::PlatformGame::BigTwo);
    // Stops the test here if the wrong rooms were kept, since the lookups below need the one
    // called "whole".
    ASSERT_EQ(catalogue.GetExThemeInfos().size(), 1u);
    const Pv2::Poker::ComplexSetting read = catalogue.GetExThemeInfo("whole").setting;
    EXPECT_EQ(
        std::tuple(read.isFreeServer, read.minMoney, read.maxMoney, read.roundCount, read.changeThree, read.themeGroup, read.isJoinable),
        std::tuple(true, 1000, 10000, 4, 3, 2, 1));
    EXPECT_THAT(catalogue.GetThemeScores("whole"), testing::ElementsAre(10, 20));
}

TEST(BigTwoRoom, EveryWayOutOfTheWaitEndsInTheList) {
    // The late arrival of the bots keeps the table empty, so the view of the wait stays long
    // enough to be cancelled.
    AtTable player("poor", R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_5", "own": {"botArrival": 60000}}]}])");
    player.Picture("rooms");
    // The list alone isn't enough: the app must also have left the game, or the next tap on the
    // room would start from a half-finished join.
    const auto isOut = [&] {
        return player.Await([&] { return player.user.IsLeft(PvMobile::GameClient::BigTwo); }) && player.AwaitPage(LOBBY_LAYER_BIG_2);
    };
    // The first pair is spelled out because it gives the type for the others.
    for (const auto& [reason, text] : {std::pair(1u, "沒有空桌"), {34u, "金額不足"}, {7u, "配桌失敗"}}) {
        player.platform.FaultGame({.kind = GameFault::Refuse, .game = "Ruv2", .command = U2G_OPEN_ROOM_AUTO, .value = reason});
        player.Tap("room0");
        EXPECT_THAT(player.AnswerBox(), HasSubstr(text));
        ASSERT_TRUE(isOut());
    }
    for (const bool byBackKey : {false, true}) {
        player.Tap("room0");
        player.Until("the view of the wait for a table", [&] { return !player.All<PvMobile::WaitJoinLayer>().empty(); });
        byBackKey ? player.Back() : player.Tap("cancel");
        ASSERT_TRUE(isOut());
        EXPECT_THAT(player.All<PvMobile::WaitJoinLayer>(), IsEmpty());
    }
}

}
}
