/*
 * Runs the play stage without a room server: the test sends the server's commands itself and reads
 * what the stage sends and shows. Open goes through the start of a game, Deal starts a round, and
 * Play and its relatives carry it on. The platform's Round keeps the true state of the cards, and
 * each play is made there before the stage is told, so both stay in step. Seats are counted from
 * the screen, with the player at 0. Time passes only when a test lets it, by Pass, Step or a wait.
 */
#include <gmock/gmock.h>

#include "games/fantan/room/CommandMgr.h"
#include "games/fantan/room/Events.h"
#include "games/fantan/stage/PlayStage.h"
#include "games/fantan/views/CardManager.h"
#include "games/fantan/views/Dealer.h"
#include "games/fantan/views/HandCardsButton.h"
#include "tests/games/fantan/Deals.h"
#include "tests/support/NothingMissing.h"
#include "tests/support/ScriptedStage.h"
#include "tests/support/Shown.h"
#include "ui/effects/CountDownBar.h"
#include "ui/layers/LoadingView.h"

// Tests the play stage alone. The test takes the place of the server, and uses the practice platform's rules.
namespace fantan {
namespace {

using namespace Table;
using testing::Contains, testing::ElementsAre, testing::IsEmpty, testing::Not;

// The server lists the seats as 101, 102, 103, 104. The player is 103, so the screen's order
// starts there and wraps around after 104.
constexpr SeatIds kIds = {103, 104, 101, 102};  // by screen seat
constexpr int kHearts = 2;
// The player holds 7H and opens the round. The clubs then give them a long row of their own to
// play from.
const std::string kTwoSevens = "7H 7C 8C 9C 6C 5C 4C TC JC QC KC 2S KS";

class FantanStage : public testing::Test, public ScriptedStage<CommandMgr, PlayStage> {
protected:
    FantanStage() { Begin(kIds[0]); }

    // The server
    template <class... Record>
    void Tell(Fantan::ServerCode code, const Record&... record) {
        stage.OnCommand(Pv2::Command(code, record...));
    }
    // The commands follow the order of a real start, and each wait makes sure that the stage has
    // asked before it is answered. The rules are kept because Deal needs them for the Round.
    void Open(std::uint8_t rules = RULE_ROW_BONUS | RULE_CLEAR_BONUS) {
        special = rules;
        Tell(FT_SERVER_GAME_START);
        Await(FT_CLIENT_GAME_PLAY_READY);
        Tell(FT_SERVER_GAME_INFO_SINGLE_TABLE, tagFT_SERVER_INFO_SINGLE_TABLE({.seconds = 15, .rounds = 4, .base = 10, .special = rules}));
        Await(FT_CLIENT_GAME_INFOREQ_SINGLE_TABLE_USER);
        tagFT_SINGLE_TABLE_PLAYER_INFO info;
        // The records run from 104 down to 101, which is neither the server's order of seats nor
        // the screen's. The stage must match them to the seats by id.
        for (int i = 0; i < kSeats; ++i) info.players[i] = {.id = 104u - i, .money = 5000, .nickname = L"玩家" + std::to_wstring(104 - i)};
        Tell(FT_SERVER_GAME_INFO_SINGLE_TABLE_USER, info);
        Tell(FT_SERVER_GAME_REPLACEMENT, Replacement{{101, 102, 103, 104}});
    }
    // The stage sees only the player's own hand. The other three stay in the Round, from which the
    // test plays them.
    void Deal(const std::string& laid, std::uint32_t seed = 1) {
        const Hands hands = HandsOf(laid, seed);
        round.emplace(hands, kHearts, special);
        Tell(FT_SERVER_GAME_PLAY_BASE, tagFT_SERVER_PLAY_BASE{CardOf("KH"), hands[0], kIds[round->Turn()]});
        Await(FT_CLIENT_GAME_PLAY_START);
        Tell(FT_SERVER_GAME_ARRIVE);
    }
    // Plays a card for whoever has the turn, so the round must be waiting for just this card. The
    // seat is read before the play, because the play moves the turn on, and the stage needs both
    // ids.
    void Play(Card card) {
        ASSERT_EQ(round->Check(card), Refusal::None);
        const int view = round->Turn();
        const std::uint8_t feats = round->Play(card);
        // As on a real table, the stage learns that another player has covered a card but not
        // which one. For the player's own seat, the card is told in full.
        const Card told = view != 0 && IsCovered(card) ? Card{kNoCard - 1} : card;
        Tell(FT_SERVER_GAME_PLAY_THROW, tagFT_SERVER_THROW_CARDS{ids[round->Turn()], ids[view], told, feats});
    }
    void PlayOthers() {
        while (!round->IsOver() && round->Turn() != 0) Play(Choose(*round));
    }
    void ToOwnTurn() {
        PlayOthers();
        // The round is already at the player's turn here, but the stage first has to show the
        // plays before it. The hand unlocks only after that.
        Until("the player's turn", [this] { return !Hand().IsLocked(); });
    }
    tagFT_SERVER_GAME_RESULT Result() {
        // The settlements stay 0 and the money 5000. A test that needs other amounts sets them in
        // the record it gets.
        tagFT_SERVER_GAME_RESULT result{.winnerId = kIds[round->Ranking()[0]]};
        for (int view = 0; view < kSeats; ++view) {
            result.players[view] = {.id = kIds[view], .money = 5000, .cards = round->CardsOf(view)};
            result.points[view] = round->PointsOf(view);
        }
        return result;
    }
    void ToFinalResult() {
        Tell(FT_SERVER_GAME_FORCE_FINISH, GameForceFinish{kIds});
        UntilShown("leaveGame");
    }
    Card AwaitCard() { return Await(FT_CLIENT_GAME_PLAY_THROW).Content()[0]; }

    // The screen
    engine::Node* Shown(const std::string& name) { return test::Shown(stage, name); }
    engine::Node& Need(const std::string& name) { return test::Need(stage, name); }
    HandCardsButton& Hand() { return dynamic_cast<HandCardsButton&>(Need("hand")); }
    engine::Vec2 InHand(Card card) { return test::Corner(test::Need(Hand(), CardManager::FaceOf(card).Name())); }
    // The position is looked up again for each tap, so a card that has moved when it was chosen is
    // still hit.
    void Tap(Card card, int times = 1) {
        for (; times > 0; --times) app.Tap(InHand(card));
    }
    int SecondsLeft() { return dynamic_cast<PvMobile::CountDownBar&>(Need("clock")).GetLeftTime(); }
    // Cards that can't be played are darkened, so in the hand the white ones are those on offer. A
    // space follows each name, also the last.
    std::string White(const std::string& view) {
        std::string names;
        for (const auto& card : Need(view).Children()) {
            if (card->IsVisible() && card->Colour() == engine::kWhite) names += card->Name() + " ";
        }
        return names;
    }
    // Collects what one row of the result shows, in the order of its nodes: the visible texts, and
    // the names of the stamps.
    std::vector<std::string> Lines(int row) {
        std::vector<std::string> lines;
        for (const auto& node : test::Need(Need("resultRow" + std::to_string(row)), "ground").Children()) {
            if (const auto* label = dynamic_cast<engine::Label*>(node.Get()); label && label->IsVisible()) lines.push_back(label->Text());
            if (node->Name().starts_with("signet") || node->Name() == "bankruptStamp") lines.push_back(node->Name());
        }
        return lines;
    }

    NothingMissing nothingMissing;
    std::uint8_t special = 0;
    // The ids that plays are sent with. A test changes an entry when somebody else takes over a
    // seat, while kIds stays as it is.
    SeatIds ids = kIds;
    std::optional<Round> round;
    int timesLeft = 0;
    engine::Subscription onLeft = engine::Events::Listen(RoomEvent::kLeftPlay, [this] { ++timesLeft; });
};

TEST_F(FantanStage, ADealAnimationThatEndsEarlyIsReportedOnceAndPlayGoesOn) {
    Open();
    const Hands hands = HandsOf(kTwoSevens, 1);
    round.emplace(hands, kHearts, special);
    // Deal can't be used here, because it waits for the report that this test wants to bring about
    // early.
    Tell(FT_SERVER_GAME_PLAY_BASE, tagFT_SERVER_PLAY_BASE{CardOf("KH"), hands[0], kIds[round->Turn()]});
    UntilShown("doorBanner");
    // Drops what has been sent so far, so that the report found below can come only from the call
    // to Finish.
    TakeSent();
    dynamic_cast<Fantan::Dealer&>(Need("dealer")).Finish();
    EXPECT_THAT(TakeSent(), ElementsAre(FT_CLIENT_GAME_PLAY_START));
    // The animation would have ended by itself in this time. It must not report a second time.
    Pass(5);
    EXPECT_THAT(TakeSent(), IsEmpty());
    Tell(FT_SERVER_GAME_ARRIVE);
    ToOwnTurn();
    EXPECT_EQ(White("hand"), "h7 ");
}

TEST_F(FantanStage, PlayerPlaysCardsByTappingTwiceOrDragging) {
    Open();
    Deal(kTwoSevens);
    ToOwnTurn();
    EXPECT_EQ(White("hand"), "h7 ");
    // 7C is dark, because the round must open with 7H. Tapping it twice must do nothing.
    Tap(CardOf("7C"), 2);
    Tap(CardOf("7H"));
    const engine::Vec2 chosen = InHand(CardOf("7H"));
    app.Press(chosen);
    // The height of 260 would be enough to play the card, as the drag of 8C below shows. It is
    // brought back before the release, and only the place of the release may count.
    app.Move({chosen.x, 260});
    app.Move(chosen);  // the player changes their mind
    app.Release(chosen);
    app.SwipeHome(chosen, {});
    Tap(CardOf("7H"));
    EXPECT_THAT(TakeSent(), IsEmpty());
    // The first taps play the card, and the one too many must not send it again.
    Tap(CardOf("7H"), 3);
    ASSERT_THAT(TakeSent(), ElementsAre(FT_CLIENT_GAME_PLAY_THROW));
    Play(CardOf("7H"));

    ToOwnTurn();
    const engine::Vec2 seven = InHand(CardOf("7C"));
    // A drag to 190 is too short, while one to 260 plays the card. The second drag is long enough
    // but starts above the hand, where it takes hold of no card.
    app.Drag(seven, {seven.x, 190});
    app.Drag({seven.x, 300}, {seven.x, 400});
    EXPECT_THAT(TakeSent(), IsEmpty()) << "neither drag has taken a card far enough to play it";
    Play(CardOf("7C"));  // the server plays the card because the player is late

    ToOwnTurn();
    app.Drag(InHand(CardOf("8C")), {InHand(CardOf("8C")).x, 260});
    EXPECT_EQ(AwaitCard(), CardOf("8C"));

    const engine::Vec2 avatar = Need("avatar1").Position();
    // The panels are there all the time and are only made opaque while an avatar is held, so the
    // test looks at their opacity.
    EXPECT_EQ(Need("panel0").Opacity(), 0);
    app.Press(avatar);
    EXPECT_EQ(Need("panel0").Opacity(), 255);
    EXPECT_EQ(dynamic_cast<engine::Label&>(test::Need(Need("panel1"), "nickname")).Text(), "玩家104");
    EXPECT_EQ(dynamic_cast<engine::Label&>(test::Need(Need("panel1"), "money")).Text(), "5000");
    app.Release(avatar);
    Pass(1);
    EXPECT_EQ(Need("panel0").Opacity(), 0);
}

TEST_F(FantanStage, TheAppPlaysForALatePlayerAndStartsAutomaticPlayTheThirdTime) {
    Open();
    Deal(kTwoSevens);
    ToOwnTurn();
    Pass(5);
    app.Tap(Need("extend"));
    Await(FT_CLIENT_GAME_PAUSE);
    Tell(FT_SERVER_GAME_PAUSE, Request{8});
    // Five of the 15 seconds are gone, and the extension adds 8 to the 10 that are left.
    EXPECT_EQ(SecondsLeft(), 18);
    Pass(17.5f);
    EXPECT_THAT(TakeSent(), IsEmpty());
    // The first late turn. The app plays the only card that can open the round.
    ASSERT_EQ(AwaitCard(), CardOf("7H"));
    Play(CardOf("7H"));
    Pass(3);
    const int left = SecondsLeft();
    Tell(FT_SERVER_GAME_PAUSE, Request{8});
    EXPECT_EQ(SecondsLeft(), left + 8) << "the extension must lengthen the next player's time";

    ToOwnTurn();
    EXPECT_FALSE(Shown("extend")) << "the player may extend their time only once a round";
    Tap(CardOf("7C"), 2);
    Pass(20);
    ASSERT_THAT(TakeSent(), ElementsAre(FT_CLIENT_GAME_PLAY_THROW))
        << "the app must not send a second card before the first one is answered";
    // This turn doesn't count as late, because the player has sent a card in time. Only the
    // server's refusal has kept it from being played.
    Tell(FT_SERVER_GAME_PLAY_ERROR, Request{1});
    Pass(1);
    EXPECT_THAT(TakeSent(), IsEmpty()) << "after a refusal, the app must send nothing: the server plays for the player";
    Play(CardOf("7C"));

    ToOwnTurn();
    // The drag starts on 6C and ends on the dark 5C, so it chooses 6C but plays nothing. When the
    // time runs out, this becomes the second late turn.
    app.Drag(InHand(CardOf("6C")), InHand(CardOf("5C")));
    ASSERT_EQ(AwaitCard(), CardOf("6C"))
        << "when the time is up, the app must play the 6 that the player has chosen, not the higher 8 or the dark 5";
    Play(CardOf("6C"));

    ToOwnTurn();
    // The third late turn, after those with 7H and 6C. The 15 seconds run out, and the app asks
    // for automatic play as well as sending the card.
    Pass(16);
    EXPECT_THAT(TakeSent(), ElementsAre(FT_CLIENT_GAME_MATION, FT_CLIENT_GAME_PLAY_THROW));
    Tell(FT_SERVER_GAME_MATION, IdWithValue{kIds[0], 1});
    EXPECT_THAT(TakeSent(), IsEmpty());
    Play(CardOf("8C"));
    PlayOthers();
    // Five seconds are well within the turn, so it is automatic play that sends this card, not the
    // end of the time.
    Pass(5);
    EXPECT_THAT(TakeSent(), ElementsAre(FT_CLIENT_GAME_PLAY_THROW));
    Play(CardOf("9C"));

    app.Tap(Need("autoOff"));
    // The id takes the first four bytes of the content, so the value at offset 4 is the switch,
    // and 0 turns automatic play off.
    EXPECT_EQ(Await(FT_CLIENT_GAME_MATION).Content()[4], 0);
    Tell(FT_SERVER_GAME_MATION, IdWithValue{kIds[0], 0});
    ToOwnTurn();
    EXPECT_FALSE(Shown("autoMessage"));
}

TEST_F(FantanStage, PlayerWhoActsInTimeGetsNoAutomaticPlayAndNoDealIsLost) {
    Open(RULE_CLOSED_ROWS | RULE_NO_EXTENSION);
    for (std::uint32_t hand = 1; hand <= 4; ++hand) {
        Deal("", hand);  // arrives in the same frame in which the stage has requested it
        // PlayOthers runs before the first check and after each pass, so the body finds the round
        // over or waiting for the player.
        for (PlayOthers(); !round->IsOver(); PlayOthers()) {
            // The last card leaves no choice, so the test doesn't tap it and expects the app to
            // send it alone. This must not count as a late turn either.
            if (round->Held(0).size() > 1) {
                ToOwnTurn();
                ASSERT_EQ(Shown("coverMessage") != nullptr, round->Playable().empty());
                ASSERT_FALSE(Shown("extend") || Shown("blackCover"));
                Tap(Choose(*round), 2);
            }
            const Card card = AwaitCard();
            // The comparison includes the mark of a covered card. The tap only names a face, so
            // the app itself must decide between playing and covering.
            ASSERT_EQ(card, Choose(*round));
            Play(card);
        }
        Tell(FT_SERVER_GAME_PLAY_WIN, Result());
        UntilShown("roundResult");
        EXPECT_FALSE(Shown("autoMessage"));
        app.Tap(Need("autoOn"));  // the result has dimmed this button, so nothing must happen
        EXPECT_THAT(TakeSent(), Not(Contains(FT_CLIENT_GAME_MATION)));
        if (hand == 1) Tell(FT_SERVER_GAME_PLAYER_LEAVE, PlayerLostLink{kIds[2], 205, PlayerLostLink::Replaced});
        Await(FT_CLIENT_RESULT_OK);
    }
}

TEST_F(FantanStage, PlaysWaitForEachOtherAndEveryFeatIsShown) {
    Open();
    Deal(kEveryFeat);
    // Two plays that the stage must drop: one names a next player who isn't at the table, and the
    // other has a card of rank 13, while ranks run from 0 to 12.
    Tell(FT_SERVER_GAME_PLAY_THROW, tagFT_SERVER_THROW_CARDS{kIds[0], 999, CardOf("7S")});
    Tell(FT_SERVER_GAME_PLAY_THROW, tagFT_SERVER_THROW_CARDS{kIds[0], kIds[1], MakeCard(3, 13)});
    while (!round->IsOver()) Play(Choose(*round));
    Tell(FT_SERVER_GAME_PLAY_THROW, tagFT_SERVER_THROW_CARDS{kIds[0], kIds[1], CardOf("8S")});
    Tell(FT_SERVER_GAME_PLAYER_LEAVE, PlayerLostLink{kIds[3], 205, PlayerLostLink::Replaced});
    tagFT_SERVER_GAME_RESULT result = Result();
    result.players[0].settlement = -40;
    result.players[0].money = 0;
    // Nobody at the table has this id, so the stage can't find a name for the last row and must
    // leave it empty.
    result.players[3].id = 999;
    result.points[3].flags = RESULT_BLOW_OUT;
    Tell(FT_SERVER_GAME_PLAY_WIN, result);

    Pass(3.4f);
    EXPECT_EQ(White("sea"), "h7 c7 d7 ");
    std::vector<std::string> emblems;
    Until("the score", [&] {
        // Notes an emblem only when it differs from the one before. Two equal ones in a row would
        // therefore appear once.
        const engine::Node* feat = Shown("feat");
        if (feat && (emblems.empty() || emblems.back() != feat->Children().back()->Name()))
            emblems.push_back(feat->Children().back()->Name());
        return stage.State() == PS_SCORE;
    });
    const auto emblem = [](int kind) { return "FTSuccess_Flower_0" + std::to_string(kind) + ".png"; };
    EXPECT_THAT(emblems, ElementsAre(emblem(0), emblem(2), emblem(5), emblem(6), emblem(4)));
    // White cards mark the ends of rows that can still grow. DQ is one because seat 0 has covered
    // KD, and the complete rows have none. The 7S shows that the stray 8S, sent after the end of
    // the round, was not laid.
    EXPECT_EQ(White("sea"), "s7 dQ ");
    // Seat 0 has covered its 13 cards, so 52 - 13 = 39 are on the table.
    EXPECT_EQ(std::ranges::count_if(Need("sea").Children(), [](const auto& card) { return card->IsVisible(); }), 39);
    EXPECT_THAT(TakeSent(), ElementsAre(FT_CLIENT_GAME_SCORE_NOTIFY));

    UntilShown("roundResult");
    EXPECT_THAT(Lines(0), ElementsAre("玩家103", "-40", "全蓋 +15", "合計 15", "signet_all_cover.png", "bankruptStamp"));
    EXPECT_THAT(Lines(1), ElementsAre("玩家104", "0", "七脫手 +20", "合計 20", "signet_seven_claer.png"));
    EXPECT_THAT(Lines(2), ElementsAre("玩家101", "0", "接龍 +5", "脫手 +10", "合計 15", "signet_clear.png"));
    EXPECT_THAT(Lines(3), ElementsAre("", "signet_boom.png"));
}

TEST_F(FantanStage, TheFinalResultsButtonsWorkWithoutAnAnswer) {
    Open();
    ToFinalResult();
    const engine::Vec2 below{Need("leaveGame").Position().x, 3};  // the button also reacts to touches below it
    app.SwipeHome(below);
    // Only the first tap may count. The second one must not ask for another table, and leaving is
    // no longer possible once the player has chosen to go on.
    for (const char* tap : {"continue", "continue", "leaveGame"}) app.Tap(Need(tap));
    EXPECT_TRUE(PvMobile::LoadingView::Instance()->getIsLoading());
    for (int answers = 0; answers < 2; ++answers) Tell(FT_SERVER_GAME_FORCE_BACK, Request{1});
    // Even after this time, the player must still be waiting for a new table. The count of
    // departures below, which is still 0, covers this part too.
    Pass(12);
    EXPECT_THAT(TakeSent(), ElementsAre(24, FT_CLIENT_GAME_AUTO_ASSIGN));

    Open();
    ToFinalResult();
    app.Tap(Need("leaveGame"));
    Pass(1);
    EXPECT_THAT(TakeSent(), ElementsAre(24, FT_CLIENT_GAME_REQ_FIRST_DATA, FT_CLIENT_GAME_QUIT));
    EXPECT_EQ(timesLeft, 0);
    // The server never answers, so the stage has to leave by itself after a while. It must do so
    // only once.
    Pass(12);
    EXPECT_EQ(timesLeft, 1);
}

TEST_F(FantanStage, ALostResultDoesNotFreezeTheTable) {
    Open();
    Deal(kTwoSevens);
    ToOwnTurn();
    // The round is broken off at the player's turn, and its result never comes. The stage must
    // stop waiting for it and show the final result.
    ToFinalResult();
    EXPECT_FALSE(Shown("hand"));
}

// A server may announce the end of the game during a round because a player has left. Somebody else then plays on in that seat, with
// another id.
TEST_F(FantanStage, AnEndThatIsAnnouncedDuringARoundComesAfterItsResult) {
    for (const bool isForced : {true, false}) {
        ids = kIds;
        Open();
        Deal(kTwoSevens);
        ToOwnTurn();
        isForced ? Tell(FT_SERVER_GAME_FORCE_FINISH, GameForceFinish{kIds}) : Tell(FT_SERVER_GAME_FINISH, GameFinish{.ids = kIds});
        // The message names the old id of the seat together with the new one, so the entry may be
        // changed only after it is sent.
        Tell(FT_SERVER_GAME_PLAYER_LEAVE, PlayerLostLink{ids[3], 205, PlayerLostLink::Replaced});
        ids[3] = 205;
        // One very long frame must not pass for a lost result. The stage has to stay in the round
        // and, as the player's time is up, send a card for them.
        app.Step(60);  // as after a minute in another app
        Play(AwaitCard());
        ToOwnTurn();
        while (!round->IsOver()) Play(Choose(*round));
        Tell(FT_SERVER_GAME_PLAY_WIN, Result());
        UntilShown("roundResult");
        UntilShown("leaveGame");
    }
}

TEST_F(FantanStage, PlayerWhoCannotAffordAnotherGameIsNotAsked) {
    player.platform.Pay("ana", 399 - 100000);
    // The stage judges by the money that the app knows, so the test waits until the change has
    // reached it.
    ASSERT_TRUE(player.Await([this] { return player.Money() == 399; }));
    Open();
    ToFinalResult();
    Pass(8);
    // Nothing has been tapped, so no new game has been asked for. The same command that changes
    // nothing after a tap on the button to go on must end the stay here at once.
    Tell(FT_SERVER_GAME_FORCE_BACK, Request{1});
    EXPECT_EQ(timesLeft, 1);
}

}
}
