/*
 * Follows the mail from the bytes of one record, through the model that requests and keeps the
 * letters, to the page where they are read, written and deleted. Most tests use the Mailbox
 * fixture: it signs a player in, taps by text or node name, and compares the page with the model
 * and with what the practice platform holds. The platform is changed through its Hub, and the
 * client has to learn of this by itself. A fault is set before the action whose answer it should
 * hit. Many numbers below start from the 40 letters that ana has after signing in.
 */
#include <gmock/gmock.h>

#include "core/text/Big5.h"
#include "lobby/mail/CollectView.h"
#include "practice/Hub.h"
#include "practice/services/Mail.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "tests/support/SignedIn.h"
#include "tests/support/TraceLines.h"
#include "ui/layers/Boxes.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::ServiceFault;
using testing::AllOf, testing::Contains, testing::HasSubstr, testing::Not;

namespace {

TEST(MailRecords, MailIsWrittenWithEachFieldAtItsOffset) {
    const MAIL_DESC_DATA mail{
        .m_peerName = "小博", .m_title = "hi", .m_content = "abc", .m_user = {1001, Velkor::ToBig5("一二三四五六七八")}};
    // The bytes start as zeros, so the comparison also checks that everything between and after
    // the fields is zero.
    std::vector<std::uint8_t> bytes(79);
    const auto put = [&](std::size_t at, std::string_view part) { std::ranges::copy(part, &bytes[at]); };
    // Seven characters take 14 bytes in Big5. An eighth would need bytes 14 and 15, and the last
    // one isn't available to the text.
    put(0, "\xA4\x40\xA4\x47\xA4\x54\xA5\x7C\xA4\xAD\xA4\xBB\xA4\x43");  // the eighth character would be cut in two
    // 1001 is 0x03E9, written with its low byte first.
    put(16, "\xE9\x03");
    // 0x4F is 79, the same as the number of bytes in this record.
    put(24, "\x4F");
    put(28, "\xA4\x70\xB3\xD5");
    put(46, "hi");
    put(72, "abc");
    EXPECT_THAT(Pv2::Command(MailCode::Send, mail).Content(), testing::ElementsAreArray(bytes));
}

TEST(MailModel, FillsTemplatesAndLeavesOtherTextsAlone) {
    // The first number chooses the template, and commas separate what is filled in. Texts that fit
    // no template come back unchanged. The last case holds format characters, which must be copied
    // as they are and never be taken for a format.
    const std::pair<std::string, std::string> cases[] = {{"2,A,B", "恭喜您參加A活動，並獲得獎項：B。"},
                                                         {"5,A,B,", "A，獲得B。"},
                                                         {"7,A,B", "7,A,B"},
                                                         {"1,A", "1,A"},
                                                         {"5,%s,%n", "%s，獲得%n。"}};
    // Bound by value, since the call rewrites its argument in place and the cases are constant.
    for (auto [text, start] : cases) {
        MailModel::GetSystemMailContent(text);
        EXPECT_THAT(text, testing::StartsWith(start));
    }
}

TEST(MailModel, ASilentServiceIsAskedLessAndLessOftenAndAtOnceAfterAMaintenance) {
    SignedIn player({.startsManager = false, .faster = 0});
    MailModel& model = *MailModel::Instance();
    // One round is one second for the app and one turn of the model, which the test drives itself
    // here.
    const auto live = [&](int seconds) {
        while (seconds-- > 0) {
            player.app.Step(1);
            model.MainProcess();
        }
    };
    // Swallows 25 answers. If the model asked a 26th time within the 600 seconds, it would get its
    // letters and the check for an empty list would fail.
    player.platform.FaultService({.address = practice::Mail::kAnswers, .times = 25});
    model.Init(player.user.GetUserClient(), 1001, "安娜");
    live(600);
    EXPECT_TRUE(model.GetMailList().empty()) << "the model must send at most 25 requests in ten minutes";

    player.platform.SwitchService(Pv2::ServiceType::Message, false);
    live(200);
    player.platform.ClearFaults();
    player.platform.SwitchService(Pv2::ServiceType::Message, true);
    // By now the model waits long between two requests. Getting 40 letters within ten seconds
    // shows that it doesn't sit out that wait when the service returns. The faults were cleared
    // before, because some of the 25 may be left.
    live(10);
    EXPECT_EQ(model.GetMailList().size(), 40u);
    model.Stop();
}

TEST(PrizeCentre, ListsThePrizesOfLettersUntilTheyAreCollected) {
    practice::Platform platform;
    platform.Run([](practice::Hub& hub) {
        const auto visit = [&](const practice::web::Fields& form) {
            practice::web::Request visit{.method = "POST", .path = "/Games/Mobile/Brisk/InGame/Prize/Action.aspx", .form = form};
            visit.query = {{"lc", hub.GetPlayer("ana").LoginCode()}};
            return hub.AnswerPage(visit).body;
        };
        const auto hasAll = AllOf(HasSubstr("純金紀念幣"), HasSubstr("造型抱枕"), HasSubstr("限量撲克牌"));
        EXPECT_THAT(visit({}), AllOf(HasSubstr("待領的獎品"), hasAll));
        // The answer to the collecting itself still names the prizes; the visit after it finds
        // none waiting.
        EXPECT_THAT(visit({{"collect", "1"}}), AllOf(HasSubstr("領取完成"), hasAll));
        EXPECT_THAT(visit({}), HasSubstr("目前沒有待領的獎品"));
    });
}

class Mailbox : public testing::Test {
protected:
    // Waits for the whole list before opening the page, so that a test doesn't act on a part of
    // it. A failed assertion leaves only this helper, not the test that called it.
    void Open(std::size_t mails = 40) {
        ASSERT_TRUE(player.Await([&] { return model.GetMailList().size() == mails; }));
        player.Open(LOBBY_LAYER_COLLECT);
    }
    void Read(const std::string& title) {
        player.TapText(title);
        player.Run(400ms);
    }
    // Finds the box through the title's parent, so the title must be in view and belong to one
    // letter. A second call takes the tick away again.
    void Tick(const std::string& title) { player.Tap(*player.FindText(title)->Parent()->Find("tickBox")); }
    void Send(const std::string& receiver, const std::string& title, const std::string& content) {
        for (const auto& [field, text] : {std::pair{"MailReceiver", receiver}, {"MailTitle", title}, {"MailContent", content}}) {
            // The form may still be opening, so each field is awaited before it is filled.
            ASSERT_TRUE(player.Await([&, name = field] { return player.Find(name); }));
            static_cast<engine::EditBox*>(player.Find(field))->SetText(text);
        }
        player.Tap("send");
        player.Run(1s);
    }
    void Fault(ServiceFault::Kind kind, int answer, int value = 0) {
        // Result codes can be negative and are carried as unsigned numbers: -93 becomes
        // 4294967203.
        player.platform.FaultService({kind, practice::Mail::kAnswers, answer, static_cast<std::uint32_t>(value)});
    }

    InLobby player;
    MailModel& model = *MailModel::Instance();
};

TEST_F(Mailbox, LettersStayReadOrDeletedAndOtherPlayersDoNotSeeThem) {
    Open();
    EXPECT_EQ(model.m_unreadCount, 4);
    player.Picture("mail-list");
    Read("得獎通知");
    EXPECT_TRUE(player.AwaitText("已匯入您的遊戲帳號"));
    EXPECT_FALSE(player.Find("reply"));
    player.Picture("mail-read");
    player.Tap("back");
    player.Run(400ms);
    Read("附獎信件");  // isn't counted as unread
    player.Tap("back");
    player.Run(400ms);
    EXPECT_EQ(model.m_unreadCount, 3);

    // Two of these can be deleted and the third, which has a prize, can't. That leaves 38 of 40
    // letters, and the box says that something was kept.
    for (const char* title : {"歡迎光臨", "好久不見", "附獎信件"}) Tick(title);
    // Ticking a letter must not open it.
    EXPECT_FALSE(player.Find("back"));
    player.Tap("delete");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("無法刪除"));
    EXPECT_FALSE(player.Shows("好久不見"));
    ASSERT_TRUE(player.Await([&] { return model.GetMailList().size() == 38; }));

    player.SignOut();
    player.SignIn("bob");
    // Shows that nothing of ana's list or count is left in the model, which outlives the change of
    // player.
    Open(0);
    EXPECT_EQ(model.m_unreadCount, 0);
    player.SignOut();
    player.SignIn("ana");
    Open(38);
    // Four were unread, one of them was read and two were deleted, which leaves one. The number
    // comes from the service after a new sign-in, so it was kept there too.
    EXPECT_EQ(model.m_unreadCount, 1);
}

TEST(MailPage, ALongLetterIsDraggedToItsEnd) {
    std::string letter;
    // Gives 330 characters, more than the page can show at once.
    for (int i = 0; i < 30; ++i) letter += "感謝您長期以來的支持。";
    InLobby player({.changes = R"({"mail": {"boxes!": [{"user": "ana", "letters": [{"from": "小博", "title": "長信", "text": ")" + letter +
                               R"("}]}]}})"});
    player.Open(LOBBY_LAYER_COLLECT);
    player.TapText("長信");
    ASSERT_TRUE(player.AwaitText("感謝"));
    player.Run(1s);
    const engine::Node& text = *player.FindText("感謝");
    const float top = text.NodeToWorld(text.ContentSize().At(0, 1)).y;
    // Heights grow upwards, so a lower edge below 0 lies under the screen and the end of the
    // letter can't be seen yet.
    EXPECT_LT(text.NodeToWorld({}).y, 0);
    player.app.Drag({500, 50}, {500, 300});
    player.Run(1s);
    EXPECT_GE(text.NodeToWorld({}).y, 0);
    player.app.Drag({500, 290}, {500, 50});
    player.Run(1s);
    EXPECT_EQ(text.NodeToWorld(text.ContentSize().At(0, 1)).y, top);
}

TEST(MailPage, OnlyAnUnclaimedPrizeShowsADeadline) {
    InLobby player({.changes = R"({"mail": {"boxes!": []}})"});
    player.platform.Run([](practice::Hub& hub) {
        practice::Mail& mail = *hub.Find<practice::Mail>();
        // The amount goes in as "5,000" and is expected as "5000". In the texts of system letters
        // commas separate the arguments, so an amount must not bring its own.
        mail.TellOfAward(hub.GetPlayer("ana"), L"週末賽", L"5,000ｉ幣");
        mail.Deliver(hub.GetPlayer("ana"), {.from = "系統管理員", .title = "獲得寶物", .text = "3,集點,幸運草", .type = 3});
    });
    player.Open(LOBBY_LAYER_COLLECT);
    for (const auto& [title, text, isToBeClaimed] : {std::tuple("得獎通知", "5000ｉ幣", false), {"獲得寶物", "幸運草", true}}) {
        ASSERT_TRUE(player.AwaitText(title));
        player.TapText(title);
        EXPECT_TRUE(player.AwaitText(text));
        EXPECT_EQ(player.Shows("領獎期限"), isToBeClaimed);
        player.Run(400ms);
        player.Tap("back");
        player.Run(400ms);
    }
}

TEST_F(Mailbox, ALetterWhosePrizeIsCollectedCanBeDeletedAtOnce) {
    // Slow answers widen the time in which the client still takes the prize for unclaimed.
    practice::Lag::Set(300, 300);
    Open();
    player.TapText("領獎中心");
    player.Run(2s);
    // Collects on the platform while the web page is open, so the client isn't told by any tap of
    // its own. It has to find out after the return, or it would refuse to delete the letter.
    player.platform.Run([](practice::Hub& hub) { hub.Find<practice::Mail>()->Collect(hub.GetPlayer("ana")); });
    player.Back();
    player.Run(1s);
    Tick("附獎信件");
    player.Tap("delete");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("信件已刪除"));
    EXPECT_TRUE(player.Await([&] { return model.GetMailList().size() == 39; }));
}

TEST_F(Mailbox, FillsWhenTheServiceComesUpAfterTheLobby) {
    player.SignOut();
    // Switched off between the two sign-ins, so the model starts without its service and has to
    // notice when it comes up.
    player.platform.SwitchService(Pv2::ServiceType::Message, false);
    player.SignIn("ana");
    player.Run(1s);
    EXPECT_EQ(model.GetMailList().size(), 0u);
    player.platform.SwitchService(Pv2::ServiceType::Message, true);
    EXPECT_TRUE(player.Await([&] { return model.GetMailList().size() == 40; }));
}

TEST_F(Mailbox, LostCountOrPartOfTheListIsRequestedAgain) {
    player.SignOut();
    // Each fault waits for its own kind of answer, so both the count and a part of the list get
    // lost in one sign-in. The longer limit below leaves time for the repeated requests.
    for (const int answer : {MailCode::Count, MailCode::List}) Fault(ServiceFault::Lose, answer);
    player.SignIn("ana");
    EXPECT_TRUE(player.Await([&] { return model.GetMailList().size() == 40; }, 20s));
}

TEST_F(Mailbox, AMailArrivesAsTypedAndARefusedOneKeepsItsText) {
    Open();
    player.Tap("write");
    // Chinese characters take two bytes in Big5: the long name has 15 bytes, the long title 21,
    // and the long content 201 although it has 200 characters.
    const std::array<std::string, 4> refused[] = {{"", "題", "", "請輸入收件者"},
                                                  {"一二三四五六七x", "題", "", "暱稱最多"},
                                                  {"小博", "", "", "請輸入主旨"},
                                                  {"小博", "一二三四五六七八九十x", "", "主旨最多"},
                                                  {"小博", "題", "長" + std::string(199, 'x'), "內容最多"}};
    for (const auto& [receiver, title, content, reason] : refused) {
        Send(receiver, title, content);
        EXPECT_THAT(player.AnswerBox(), HasSubstr(reason));
        // The form must still be open, or the player would lose what was typed.
        ASSERT_TRUE(player.Find("MailContent"));
    }
    player.Picture("mail-write");
    Send("沒這個人", "題", "");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("寄信失敗"));
    // Loses the answer and not the letter, so the platform delivers it while the player is told of
    // a failure. Sending it again makes the two letters that bob finds below.
    Fault(ServiceFault::Lose, MailCode::Result);
    // In Big5 the second byte of each character of this title is 0x5C, the backslash. Code that
    // treats the bytes as plain ASCII would damage it.
    Send("小博", "許功蓋", "今晚八點，不見不散！");
    EXPECT_TRUE(player.Shows("寄送中"));
    EXPECT_FALSE(player.Find("boxOk")) << "a letter that is being sent can't be cancelled";
    player.Picture("mail-sending");
    ASSERT_TRUE(player.AwaitText("忙碌", 6s));
    player.AnswerBox();
    EXPECT_EQ(static_cast<engine::EditBox*>(player.Find("MailContent"))->Text(), "今晚八點，不見不散！");
    player.Tap("send");
    // The form closes only after success; the button for writing is then back.
    EXPECT_TRUE(player.Await([&] { return player.Find("write") && !player.HasBox(); }));

    player.SignOut();
    player.SignIn("bob");
    Open(2);  // two letters: only the answer to the first one was lost
    Read("許功蓋");
    EXPECT_TRUE(player.AwaitText("今晚八點，不見不散！"));
    EXPECT_TRUE(player.Shows("寄件者 : 安娜"));
}

TEST_F(Mailbox, FullMailboxRefusesLettersOfPlayersButNotOfThePlatform) {
    Open();
    // Delivers that many letters of the platform to bob and returns how many he has. With 0 it
    // only counts.
    const auto lettersAfter = [&](int more) {
        std::size_t letters = 0;
        player.platform.Run([&](practice::Hub& hub) {
            practice::Mail& mail = *hub.Find<practice::Mail>();
            practice::Player& bob = hub.GetPlayer("bob");
            while (more-- > 0) mail.TellOfTable(bob, L"新手廳", 10);
            letters = mail.NumLetters(bob);
        });
        return letters;
    };
    // Bob starts with none, so each of the 101 was kept. The player's letter that follows is
    // refused as the mailbox is full, and the count must stay the same.
    EXPECT_EQ(lettersAfter(101), 101u);
    player.Tap("write");
    Send("小博", "題", "");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("已滿"));
    EXPECT_EQ(lettersAfter(0), 101u);
}

TEST_F(Mailbox, NothingIsSentBehindAMessageBox) {
    Open();
    player.Tap("write");
    ASSERT_TRUE(player.Await([&] { return player.Find("send"); }));
    const engine::Node& send = *player.Find("send");
    const engine::Vec2 place = send.NodeToWorld(send.ContentSize().At(0.5f, 0.5f));
    // The press begins on a free button and ends with a box in front of it. The button must not
    // take the release for a tap.
    player.app.Press(place);
    TellPlayer("別的消息");
    player.app.Release(place);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("別的消息"));
    player.Run(1s);
    // The form is blank, so a tap that got through would have brought up a box about the missing
    // receiver.
    EXPECT_FALSE(player.HasBox());
}

TEST_F(Mailbox, AnOpenListGrowsWithEachPartThatComes) {
    player.SignOut();
    practice::Lag::Set(400, 400);
    player.SignIn("ana");
    player.Open(LOBBY_LAYER_COLLECT);
    auto& table = static_cast<ExtBaseTableView<MailCell, MailCellEntry>&>(*player.Find("MailTable"));
    ASSERT_TRUE(player.Await([&] { return table.Count() > 0; }));
    // Makes sure that the list really is incomplete, otherwise the rest would prove nothing.
    ASSERT_LT(table.Count(), 40u);
    // The last entry so far. Later parts are inserted above it, so it must still be the last one
    // when all 40 are there.
    const std::string oldest = table.EntryAt(table.Count() - 1).m_title;
    table.Table().SetOffset(table.Table().MaxOffset() + engine::Vec2{0, 30});  // scrolled beyond its end
    Tick(oldest);
    EXPECT_TRUE(player.Await([&] { return table.Count() == 40; }));
    EXPECT_TRUE(player.Shows(oldest)) << "the list must keep its position";
    EXPECT_EQ(table.Table().Offset(), table.Table().MaxOffset());
    // The tick belongs to the letter and not to its place. If 20 letters were there at first, it
    // moves from index 19 to 39.
    EXPECT_TRUE(table.EntryAt(39).m_isSelected);
    EXPECT_FALSE(table.EntryAt(0).m_isSelected);
}

TEST_F(Mailbox, ALetterThatComesAfterAllWereTickedIsNotDeletedWithThem) {
    Open();
    const auto deliver = [this](const practice::Letter& letter) {
        player.platform.Run([&](practice::Hub& hub) { hub.Find<practice::Mail>()->Deliver(hub.GetPlayer("ana"), letter); });
    };
    player.Tap("all");
    deliver({"小博", "等等", "先別刪"});
    ASSERT_TRUE(player.AwaitText("等等"));
    // The first deletion takes what was ticked, except for the letter with a prize. The second
    // finds nothing ticked, which shows that the new letter never got a tick.
    for (const char* told : {"無法刪除", "請先勾選"}) {
        player.Tap("delete");
        EXPECT_THAT(player.AnswerBox(), HasSubstr(told));
        EXPECT_TRUE(player.Shows("等等"));
    }

    // A letter with an attachment doesn't appear at once, but for example when the player returns to the mail's tab or
    // deletes other letters.
    for (const auto& [title, deletesBefore] : {std::pair("新獎品", false), {"大獎", true}}) {
        player.Tap("all");
        deliver({.from = "系統管理員", .title = title, .hasAttachment = true, .prize = "杯子"});
        player.Run(1s);
        if (deletesBefore) player.Tap("delete"), player.AnswerBox();
        player.TapText("領取紀錄");
        // With its prize collected the letter could be deleted. Without this step it would stay
        // because of the prize, and the test would pass for the wrong reason.
        player.platform.Run([](practice::Hub& hub) { hub.Find<practice::Mail>()->Collect(hub.GetPlayer("ana")); });
        player.TapText("信件");
        ASSERT_TRUE(player.AwaitText(title));
        player.Run(1s);
        player.Tap("delete");
        player.AnswerBox();
        // It arrived after everything was ticked, so it must still be there whichever way it came
        // into the list.
        EXPECT_TRUE(player.Shows(title));
    }
}

TEST_F(Mailbox, ALetterThatIsUntickedAfterAllWereTickedStays) {
    Open();
    const auto deleteOpenLetter = [&] {
        Read("歡迎光臨");
        player.Tap("delete");
        // An open letter is deleted after a question, and a second box tells the result.
        for (int box = 0; box < 2; ++box) player.AnswerBox();
        player.Run(400ms);
        engine::TableView& table = static_cast<CellTable&>(*player.Find("MailTable")).Table();
        table.SetOffset({0, table.MinOffset().y / 3});  // the list gets shorter, and the letter must still be in view
    };
    const auto filter = [&] {
        // The first tap turns the filter on and the second turns it off, so the list is filled
        // anew twice.
        for (int tap = 0; tap < 2; ++tap) player.Tap("private");
    };
    // Both acts change the list after the letter was unticked, one by filtering and one by
    // removing a row. Neither may bring its tick back.
    for (const std::function<void()>& act : {std::function<void()>(filter), std::function<void()>(deleteOpenLetter)}) {
        player.Tap("all");
        Tick("好久不見");
        act();
        // The first deletion may itself change the list, so a second one checks that the tick
        // doesn't return after that either.
        for (int time = 0; time < 2; ++time) {
            player.Tap("delete");
            player.AnswerBox();
            ASSERT_TRUE(player.Shows("好久不見"));
        }
    }
}

TEST_F(Mailbox, ALostOrRefusedAnswerDoesNotBlockTheNextMail) {
    Open();
    const std::tuple<ServiceFault::Kind, int, int> faults[] = {{ServiceFault::Lose, MailCode::Content, 0},
                                                               {ServiceFault::CutShort, MailCode::Content, 39},
                                                               {ServiceFault::Refuse, MailCode::Result, -93}};
    // The same letter is opened each time. None of the answers brought its text, so the client has
    // to request it again and meets the next fault.
    for (const auto& [kind, answer, value] : faults) {
        Fault(kind, answer, value);
        Read("歡迎光臨");
        EXPECT_THAT(player.AnswerBox(), HasSubstr("無法讀取"));
        // A failed request must also end the waiting sign, not just show a message.
        EXPECT_FALSE(player.Find("awaited"));
        player.Tap("back");
        player.Run(400ms);
    }
    Read("好久不見");
    EXPECT_TRUE(player.AwaitText("最近手氣如何"));

    // Refuses the deletion, so after the message the letter must still be in the list and can be
    // deleted in a second attempt.
    Fault(ServiceFault::Refuse, MailCode::Result, -96);
    player.Tap("delete");
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitText("未能刪除"));
    player.AnswerBox();
    EXPECT_TRUE(player.AwaitText("好久不見"));
    Tick("好久不見");
    player.Tap("delete");
    // A ticked letter in the list is deleted without a question, so no box needs an answer before
    // the count falls to 39.
    EXPECT_TRUE(player.Await([&] { return model.GetMailList().size() == 39; }));
}

TEST_F(Mailbox, ALateTextGoesToItsOwnMail) {
    Open();
    // Holds back the text of the first letter long enough for the player to go back and open
    // another one.
    player.platform.Fault({practice::Fault::Delay, 7000});
    Read("歡迎光臨");
    EXPECT_TRUE(player.Find("awaited"));
    player.Picture("mail-awaited");
    player.Tap("back");
    player.Run(400ms);
    Read("好久不見");
    ASSERT_TRUE(player.AwaitText("最近手氣如何"));
    EXPECT_FALSE(player.Find("awaited"));
    EXPECT_FALSE(player.Shows("祝你好運"));
    // The late text isn't thrown away but filed under the letter it was requested for, here the
    // one with the last key of the list.
    EXPECT_THAT(model.GetMailContentWithIndex(model.GetMailList().rbegin()->first).m_content, HasSubstr("祝你好運"));
}

TEST_F(Mailbox, ListWithAWrongCountIsDropped) {
    player.SignOut();
    Fault(ServiceFault::CutShort, MailCode::List, 28 + 76 + 5);
    // Starts to listen before the sign-in, during which the damaged list arrives.
    TraceLines lines;
    player.SignIn("ana");
    // Waits until the model has reported the list. Without this, an empty list could just mean
    // that the answer hasn't come yet.
    EXPECT_TRUE(player.Await([&] { return lines.Has("MailModel"); }));
    Open(0);
}

TEST_F(Mailbox, ShowsClaimedPrizesAndHandsThePrizeCentreToTheHost) {
    player.platform.Give("ana", {"00020002", 3, L"週年慶"}, practice::Prize::Waiting);
    const auto diamonds = [&] { return player.platform.Money("ana", Pv2::CurrencyType{2}); };
    // The capture reads the balance once, when the wait begins, and the body reads it each time.
    // From 50, for example, the wait ends at 53, when the prize has been credited.
    ASSERT_TRUE(player.Await([&, before = diamonds()] { return diamonds() == before + 3; }));
    Open();
    player.TapText("領取紀錄");
    EXPECT_TRUE(player.AwaitText("3枚"));
    EXPECT_TRUE(player.Shows("週年慶"));
    player.Picture("mail-records");

    TraceLines lines;
    player.TapText("領獎中心");
    std::string load;
    ASSERT_TRUE(player.Await([&] {
        // Taking the calls empties the host's list, so the one that is looked for is kept in a
        // variable across the rounds.
        for (const std::string& call : player.host.TakeCalls()) {
            if (call.find("al.aspx?lc=") != call.npos) load = call;
        }
        return !load.empty();
    }));
    // The address of the prize page travels as an argument of another address, so its slashes,
    // question mark and ampersand must be escaped. Otherwise the outer address would take the
    // second mode for its own argument.
    EXPECT_THAT(load, HasSubstr("Games%2FMobile%2FBrisk%2FInGame%2FPrize%2FAction.aspx%3FsMode%3D2%26mode%3D1"));
    // The 16 characters after "lc=" are from the player's login code, which must not turn up in
    // the trace.
    EXPECT_THAT(lines.All(), Not(Contains(HasSubstr(load.substr(load.find("lc=") + 3, 16)))));
    player.Back();  // closes the web page, and leaves its tab, which would be empty
    EXPECT_TRUE(player.AwaitText("全選"));
    player.Back();
    player.AnswerBox();
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

}
