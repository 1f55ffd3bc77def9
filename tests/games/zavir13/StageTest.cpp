/*
 * Plays the stage of the table on its own, with the test sending the server's commands through
 * ScriptedTable and reading what the stage sends back and shows. The order matters: Open seats the
 * players, Deal gives the cards, then come the optional exchange or special offer, Arrange, Settle
 * and at last the final result. Most checks look at named nodes, so they hold for what a player
 * sees and not for inner fields. Time passes only as the waiting calls and Pass let it.
 */
#include <gmock/gmock.h>

#include "games/zavir13/room/Events.h"
#include "tests/games/zavir13/ScriptedTable.h"
#include "tests/support/NothingMissing.h"
#include "ui/layers/LoadingView.h"

namespace thirteen {
namespace {

using testing::ElementsAre;

// Four hands from one deck, each pile by pile.
const std::array<std::string, 4> kHands = {
    "c2 d4 h7  c5 d5 c8 d8 sJ  h3 h6 h9 hQ hK",
    "cA dA s2  c3 d3 s3 c4 d6  c7 s8 c9 c10 cJ",
    "h2 h4 sK  c6 s6 d7 h8 d9  d10 h10 s10 cQ dQ",
    "d2 s4 h5  s5 s7 s9 dJ hJ  sQ cK dK hA sA",
};
constexpr char kSixPairs[] = "c2 d2 c3 d3 c5 d5 c7 h7 c9 d9 cJ dJ sK";

// Each test gets its own table, since the fixture is also the ScriptedTable. It adds the commands
// of the card exchange and counts how often the stage asks to be left, which is how tests tell a
// real departure from a tap without effect.
class ThirteenStage : public testing::Test, public ScriptedTable {
protected:
    void OfferExchange() { Tell(PK13_SERVER_GAME_CHOICE_THREE_CARDS, Table::Request{1}); }
    // Both lists need the same length, because the record has a single count for the cards given
    // and received. All four players decide before the new cards arrive, as the record concerns
    // the local player alone.
    void Exchange(const std::vector<std::string>& given, const std::vector<std::string>& received) {
        tagPK13_SERVER_ASSIGN_TREE_CARDS record{static_cast<std::uint32_t>(given.size())};
        std::ranges::transform(given, record.given.begin(), CardOf);
        std::ranges::transform(received, record.received.begin(), CardOf);
        for (const Table::PlayerId id : kIds) Tell(PK13_SERVER_GAME_THREE_CARDS_DECISION, Table::IdWithValue{id, 1});
        Tell(PK13_SERVER_GAME_NEW_THREE_CARDS, record);
    }
    // The children of the row need not be in the order in which they are seen, so the map sorts
    // them by their x position. Two cards at the same x would become one entry, and the shorter
    // text would fail the comparison.
    std::string RowAsSeen() {
        std::map<float, std::string> cards;
        for (const auto& card : Need(stage, "handRow").Children()) cards[card->Position().x] = card->Name();
        std::string names;
        for (const auto& [x, name] : cards) names += (names.empty() ? "" : " ") + name;
        return names;
    }
    /// The server begins another game, whatever the stage was doing.
    void DealAnew(const std::string& hand, std::uint8_t special) {
        Open(special);
        Deal(hand);
    }
    // Plays from the dealt cards to the table of scores. It always settles with kHands, whatever
    // arrangement the player has sent, so the amounts are known in advance.
    void PlayRound() {
        Arrange();
        Settle(Judge(kHands));
        Until(PS_SCORE_ING);
    }

    NothingMissing nothingMissing;
    int leavings = 0;
    engine::Subscription onLeft = engine::Events::Listen(RoomEvent::kLeftPlay, [this] { ++leavings; });
};

TEST_F(ThirteenStage, PlayerPlaysTwoRoundsAndThenAnotherGame) {
    // Commands that the room sent while the stage was hidden must neither delay the opening nor start it twice.
    for (int i = 0; i < 30; ++i) stage.OnCommand(Pv2::Command(Table::SERVER_TABLE_STATUS));
    Open();
    Deal(kHands[0]);
    EXPECT_EQ(Text("infoBar", "round"), "第 1 / 2 局");
    PlayRound();
    const int won = Judge(kHands).players[0].settlement;
    EXPECT_EQ(std::stoi(Text("resultRow0", "amount")), won);
    EXPECT_EQ(Text("resultRow1", "nickname"), "阿土伯");
    EXPECT_FALSE(Shown(stage, "system"));

    Until(PS_ENTER);
    // The stage already waits for the next deal, so this late result must be ignored. The money
    // below would show it: it has to be the purse plus one win, not two.
    Tell(PK13_SERVER_GAME_PLAY_WIN, Judge(kHands));  // the result of the last round, repeated
    Deal(kHands[0]);
    EXPECT_EQ(Text("infoBar", "round"), "第 2 / 2 局");
    EXPECT_EQ(Text("panel", "money"), std::to_string(kPurse + won));
    EXPECT_FALSE(Shown(stage, "crown"));
    PlayRound();
    // The record has its own order of players. Player 103, the local one, has 0 points and appears
    // in row 0, while 104 with 250 appears in row 3. So the rows must be filled by id and not by
    // position in the record.
    Tell(PK13_SERVER_GAME_FINISH, taPK13_GAME_FINISH{.ids = {104, 103, 102, 101}, .points = {250, 0, -100, -150}});
    UntilShown("continue");
    EXPECT_EQ(Text("finalRow0", "total"), "0");
    EXPECT_EQ(Text("finalRow3", "total"), "+250");
    Tap("continue");
    // After "continue", the button to leave must do nothing: the wish to rejoin stays, and the
    // count of departures is still 0 at the end.
    Tap("leaveGame");
    EXPECT_TRUE(stage.GetReJoin());
    // The second round repeats 25, 29, 30 and 41, but not the 26 and 20 that belong to the
    // opening. A command sent twice or out of turn breaks this list.
    EXPECT_THAT(SentCodes(), ElementsAre(25, 26, 20, 29, 30, 41, 25, 29, 30, 41, 24, 37));

    // Opening the next game has to clear what the last one left behind: the loading view, the
    // final rows and the wish to rejoin.
    Open();
    EXPECT_FALSE(PvMobile::LoadingView::Instance()->getIsLoading());
    EXPECT_FALSE(Shown(stage, "finalRow0"));
    EXPECT_FALSE(stage.GetReJoin());
    EXPECT_EQ(leavings, 0);
}

TEST_F(ThirteenStage, TheChosenCardsAreExchanged) {
    const struct {
        std::vector<std::string> tapped;
        const char* button;  // null: the time runs out
        std::vector<std::string> given, received;
        const char* hand;
    } cases[] = {
        {{"c2", "h3", "d4", "hK"}, "exchangeYes", {"hK", "h3", "d4"}, {"sA", "hK", "s2"}, "c2 s2 c5 d5 h6 h7 c8 d8 h9 sJ hQ hK sA"},
        {{"c2", "h3", "c2"}, nullptr, {"h3"}, {"cA"}, "c2 d4 c5 d5 h6 h7 c8 d8 h9 sJ hQ hK cA"},
        {{"c2"}, "exchangeNo", {}, {}, "c2 h3 d4 c5 d5 h6 h7 c8 d8 h9 sJ hQ hK"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.hand);
        DealAnew(kHands[0], SPECIAL_EXCHANGE_THREE);
        OfferExchange();
        UntilShown("exchangeYes");
        Tap("exchangeYes");  // nothing is chosen yet
        for (const std::string& card : c.tapped) app.Tap(Corner(Need(Need(stage, "handRow"), card)));
        if (c.button) Tap(c.button);
        // If the early tap on the button had sent an empty choice, it would be read here, and the
        // count would not fit in the cases with cards.
        const auto choice = Await(PK13_CLIENT_GAME_ASSIGN_THREE_CARDS).ReadContent<tagPK13_CLIENT_ASSIGN_THREE_CARDS>();
        ASSERT_EQ(choice.count, c.given.size());
        for (std::size_t i = 0; i < c.given.size(); ++i) EXPECT_EQ(NameOf(choice.cards[i]), c.given[i]);

        Exchange(c.given, c.received);
        Await(PK13_CLIENT_GAME_THREE_CARDS_FINISH);
        EXPECT_EQ(RowAsSeen(), c.hand);
        EXPECT_FALSE(Shown(stage, "board"));
        Tell(PK13_SERVER_GAME_ARRIVE);
        UntilShown("board");
        // The row is compared again because the board appears only after the server's next
        // command, and that change must not bring back the old cards.
        EXPECT_EQ(RowAsSeen(), c.hand);
    }
}

TEST_F(ThirteenStage, AnAbsentPlayerHoldsTheCardsThatTheServerExchanged) {
    // The server's exchange can arrive while the cards are still being dealt or when the question
    // is already open. Either way the row must end with the new cards, and the client must not
    // send a choice of its own.
    for (const bool duringTheDeal : {true, false}) {
        DealAnew(kHands[0], SPECIAL_EXCHANGE_THREE);
        OfferExchange();
        if (!duringTheDeal) UntilShown("exchangeYes");
        Exchange({"d4", "hK"}, {"sA", "s2"});
        Await(PK13_CLIENT_GAME_THREE_CARDS_FINISH);
        EXPECT_EQ(RowAsSeen(), "c2 s2 h3 c5 d5 h6 h7 c8 d8 h9 sJ hQ sA");
        Tell(PK13_SERVER_GAME_ARRIVE);
        UntilShown("board");
        EXPECT_EQ(RowAsSeen(), "c2 s2 h3 c5 d5 h6 h7 c8 d8 h9 sJ hQ sA");
    }
    EXPECT_THAT(SentCodes(), testing::Not(testing::Contains(PK13_CLIENT_GAME_ASSIGN_THREE_CARDS)));
}

TEST_F(ThirteenStage, EachTableAndRoundHasItsOwnRules) {
    DealAnew(kSixPairs, SPECIAL_EXCHANGE_THREE | SPECIAL_WHOLE_HANDS);
    // A request with 0, unlike the 1 in OfferExchange, means that this round has no exchange, so
    // the stage must go straight on to the special hand. The next deal has the same cards but no
    // special rules, and there the board has to appear at once.
    Tell(PK13_SERVER_GAME_CHOICE_THREE_CARDS, Table::Request{0});
    UntilShown("specialYes");
    DealAnew(kSixPairs, 0);
    UntilShown("board");
}

TEST_F(ThirteenStage, ADealWithoutADoorCardIsPlayedLikeAnyOther) {
    DealAnew(kHands[0], SPECIAL_DOOR_CARD);
    UntilShown("board");
    EXPECT_TRUE(Shown(stage, "h7"));
    Open(SPECIAL_DOOR_CARD);
    // The empty name becomes CARD_NONE. The multiplier of 2 comes without a card to show, and the
    // deal must still reach the board.
    Deal(kHands[0], 2, "");
    UntilShown("board");
}

TEST_F(ThirteenStage, ASpecialHandIsDeclaredDeclinedOrLeftToTheClock) {
    // The empty name stands for no tap at all: the clock runs out, and the hand is declared as if
    // the player had agreed.
    for (const char* button : {"specialYes", "", "specialNo"}) {
        SCOPED_TRACE(button);
        DealAnew(kSixPairs, SPECIAL_WHOLE_HANDS);
        UntilShown("specialYes");
        EXPECT_EQ(Text("specialOffer", "worth"), "六對半+4墩");
        if (*button) Tap(button);
        if (button == std::string("specialNo")) {
            // After "no", eleven seconds go by to show that the offer's clock has stopped: the
            // last command is still the one from the deal, so no hand has been sent.
            Pass(11);
            EXPECT_EQ(SentCodes().back(), PK13_CLIENT_GAME_PLAY_START);
            EXPECT_TRUE(Shown(stage, "board"));
        } else {
            // A declared hand is sent without an arrangement: all piles have the special type, and
            // their other fields keep their defaults.
            const Pile declared{PACK_SIX_PAIRS};
            EXPECT_THAT(Await(PK13_CLIENT_GAME_PLAY_THROW).ReadContent<DEALLPUTCARD>().piles, testing::Each(declared));
            UntilShown("specialLabel");
        }
    }
}

TEST_F(ThirteenStage, PlayerWhoseCardsTheTableHasArrangedIsAskedForNothing) {
    // The result comes although the player has sent no cards. The first hand would be at the board
    // by then, the second at the question about its special hand, so both ways out are tested.
    for (const auto& [hand, special] : {std::pair(kHands[0], 0), {kSixPairs, SPECIAL_WHOLE_HANDS}}) {
        DealAnew(hand, static_cast<std::uint8_t>(special));
        Settle(Judge(kHands));
        Until(PS_SHOW_CARD_ING);
        EXPECT_THAT(SentCodes(), testing::Not(testing::Contains(PK13_CLIENT_GAME_PLAY_THROW)));
        // In the second case the dealt hand has no sJ, but the result has. So this card can only
        // be seen if the stage shows the cards of the result instead of those it dealt.
        Until("the player's cards as the result has them", [&] { return Shown(Need(stage, "piles0"), "sJ"); });
        Until(PS_SCORE_ING);
    }
}

TEST_F(ThirteenStage, TheShowdownGoesFromTheWeakestPileToTheHomeRun) {
    const std::array<std::string, 4> hands = {
        "cA dA hA  c9 d9 h9 s9 c2  s10 sJ sQ sK sA",
        "c3 d4 h6  c5 d5 h7 s8 cJ  dK hK cQ dQ h2",
        "d2 s3 s5  c4 h4 c7 d8 dJ  c6 d6 s6 h10 cK",
        "s2 d3 h5  h3 s4 d7 c10 hJ  c8 h8 s7 d10 hQ",
    };
    DealAnew(hands[0], 0);
    Arrange();
    tagPK13_SERVER_GAME_RESULT result = Judge(hands);
    // The result is changed by hand, because Judge gives everyone enough money. With 0 left, the
    // player at seat 3 must be marked as bankrupt.
    result.players[3].money = 0;
    Settle(result);

    const auto isOpen = [&](int seat, const char* card) { return Shown(Need(stage, "piles" + std::to_string(seat)), card) != nullptr; };
    // In the second pile, seat 3 has only a jack high, seat 2 a pair of fours, seat 1 a pair of
    // fives and seat 0 four nines. They must open in this order, so each check also makes sure
    // that the next stronger pile is still closed.
    Until("the weakest second pile to open", [&] { return isOpen(3, "h3"); });
    EXPECT_FALSE(isOpen(2, "c4"));
    Until("the next second pile to open", [&] { return isOpen(2, "c4"); });
    EXPECT_FALSE(isOpen(1, "c5"));
    // The three aces in front beat all three opponents. The banner shows 3 for these wins and the
    // extra points apart from them, as "(+9)".
    EXPECT_EQ(Text("pileBanner0", "score") + Text("pileBanner0", "add"), "3(+9)");
    for (const char* next : {"words/four_of_kind.png", "words/double_monster_boo.png", "gun", "words/home_run.png"}) UntilShown(next);
    Until(PS_SHOW_CARD_END);
    EXPECT_EQ(Text("totalBanner", "total"), std::to_string(practice::thirteen::Total(result.players[0])));

    Until(PS_SCORE_ING);
    EXPECT_TRUE(Shown(Need(stage, "avatar0"), "crown"));
    EXPECT_TRUE(Shown(Need(stage, "resultRow3"), "bankruptStamp"));
    EXPECT_TRUE(Shown(stage, "event5"));
    Tell(PK13_SERVER_GAME_FINISH, taPK13_GAME_FINISH{.ids = kIds});
    UntilShown("finalRow0");
    EXPECT_TRUE(Shown(Need(stage, "avatar3"), "bankrupt"));
    EXPECT_FALSE(Shown(stage, "crown"));  // the crown marks the winner of a round, not of the game
}

TEST_F(ThirteenStage, DoorCardsCountUpToEightAndBeginAnew) {
    Open(SPECIAL_DOOR_CARD, 5);
    for (const auto& [multiplier, cut] : {std::pair(1, "c7"), {2, "d7"}, {4, "h7"}, {8, "s7"}, {1, "sK"}}) {
        Deal(kHands[0], multiplier, cut);
        Pass(1);
        engine::Node& door = Need(stage, "doorCards");
        // With multiplier 1 there is just the one card; from 2 on, the node has three children and
        // a label such as "x4". The fifth deal goes back to 1, so what the earlier rounds added
        // must be gone.
        EXPECT_EQ(door.ChildCount(), multiplier == 1 ? 1u : 3u);
        if (multiplier > 1) EXPECT_EQ(Text("doorCards", "multiplier"), "x" + std::to_string(multiplier));
        if (multiplier <= 2) EXPECT_TRUE(Shown(door, cut));
        if (cut == std::string("sK")) break;
        Arrange();
        Settle({.ids = {1, 2, 3, 4}});  // a result of unknown players, which is shown quickly and changes nothing
    }
}

TEST_F(ThirteenStage, ALostLinkEndsTheGameAfterItsRound) {
    constexpr Table::PlayerId kStandIn = 2;
    wire->m_serverSetting.isAutoAllocate = false;
    DealAnew(kHands[0], 0);
    Tell(PK13_SERVER_GAME_PLAYER_LEAVE, Table::PlayerLostLink{kIds[2], kStandIn});
    EXPECT_TRUE(Shown(Need(stage, "avatar2"), "redMan"));
    PlayRound();
    Tell(PK13_SERVER_GAME_FORCE_FINISH, taPK13_GAME_FORCE_FINISH{.ids = {kStandIn, 104, 103, 101}, .points = {-30, 10, 10, 10}});
    UntilShown("leaveGame");
    EXPECT_FALSE(Shown(stage, "continue"));
    EXPECT_EQ(Text("finalRow1", "total"), "-30");
    EXPECT_TRUE(Shown(Need(stage, "avatar2"), "disconnected"));
    // The avatar of seat 2 has to move beside the row with its total, which is row 1 here. So a
    // row's number can't be taken for a seat.
    EXPECT_FLOAT_EQ(Need(stage, "avatar2").Position().y, Need(stage, "finalRow1").Position().y);

    // Nobody taps the button. The stage has to leave by itself in this time, and just once.
    Pass(10.5f);
    EXPECT_EQ(leavings, 1);
}

TEST_F(ThirteenStage, AForcedEndMayComeInPlaceOfTheDeal) {
    Open();
    Tell(PK13_SERVER_GAME_FORCE_FINISH, taPK13_GAME_FORCE_FINISH{.ids = kIds});
    UntilShown("leaveGame");
    // The final result has already arrived when the page makes this call, so clearing the earlier
    // one must not spoil the button: the tap after it still has to confirm the result and leave.
    stage.ClearFinalResult();  // the game's page calls this when it shows the table
    Tap("leaveGame");
    app.Step();
    EXPECT_TRUE(stage.GetFinalResultConfirmed());
    EXPECT_EQ(leavings, 1);
}

// These commands are rare in the games that tests/games/every plays, so the tests there might never truncate them.
TEST_F(ThirteenStage, RareCommandsThatAreCutShortChangeNothing) {
    DealAnew(kHands[0], 0);
    const Pv2::Command rare[] = {
        {PK13_SERVER_GAME_PLAY_ERROR, Table::Request{1}},
        {PK13_SERVER_GAME_PLAYER_LEAVE, Table::PlayerLostLink{kIds[2], 2}},
        {PK13_SERVER_GAME_PAUSE, tagPK13_PAUSE_REQUEST{kIds[1], 15}},
        {PK13_SERVER_GAME_FORCE_FINISH, taPK13_GAME_FORCE_FINISH{.ids = kIds}},
    };
    // One byte less than the full record is the hardest length to notice. The stage must drop such
    // a command whole: no player is replaced, no time is added, and the round goes on to the next
    // one.
    for (const Pv2::Command& command : rare) stage.OnCommand({command.Type(), command.Content().data(), command.ContentLength() - 1u});
    Pass(1);
    EXPECT_FALSE(Shown(stage, "redMan") || Shown(stage, "extended"));
    PlayRound();
    Until(PS_ENTER);  // another round, and no final result
}

TEST_F(ThirteenStage, PlayerWhoHasQuitIsNotDrawnBackIntoTheRound) {
    DealAnew(kSixPairs, SPECIAL_WHOLE_HANDS);
    UntilShown("specialYes");
    engine::Events::Send(kPlayerLeaves);
    const auto quit = Await(PK13_CLIENT_GAME_QUIT).ReadContent<Table::Quit>();
    EXPECT_EQ(std::pair(quit.id, int{quit.reason}), std::pair(kIds[0], 1));
    // Eleven seconds are enough for the clock of the special offer to run out, as in the test of
    // the declared hand. It must not declare the hand or change the state of a player who has
    // left.
    Pass(11);
    EXPECT_EQ(stage.State(), PS_GAME_OVER);
}

TEST_F(ThirteenStage, APressedAvatarShowsInformationAboutAllPlayers) {
    DealAnew(kHands[0], 0);
    // The panel has to be hidden before the press, or else the change to full opacity would prove
    // nothing.
    Pass(2);
    engine::Node& panel = Need(stage, "panel");
    EXPECT_EQ(panel.Opacity(), 0);
    app.Press(Corner(Need(stage, "avatar3")));
    EXPECT_EQ(panel.Opacity(), 255);
    // The release is not at the avatar's place, as when a finger slides away before it lifts. The
    // panel must fade out all the same.
    app.Release({});
    Pass(1);
    EXPECT_EQ(panel.Opacity(), 0);
}

}
}
