/*
 * Checks the queue of message boxes and how boxes and the loading view keep touches from what lies
 * behind them. The fixture runs one of two stages and tells the box manager which one is current.
 * Requests then wait until Frames lets the manager process them and the app take a step, after
 * which Shown reads the visible texts. The manager is a singleton that outlives the stages of a
 * test, so a lock or delay set by a test has to be taken back there. Many checks depend on timing,
 * since a tap soon after another may be taken for its second half.
 */
#include <gtest/gtest.h>

#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "engine/text/Label.h"
#include "engine/widgets/LookItem.h"
#include "support/Headless.h"
#include "support/Resources.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

class Stage : public StageBase, public GameStage {};

/// Two stages; the first one is running.
class MsgBoxes : public testing::Test {
protected:
    MsgBoxes() { Go(*lobby, 3); }

    // Runs the stage and takes a step before the manager hears of it, so that boxes open in a
    // scene that is already running. The lobby goes by 3 and the login stage by 2.
    void Go(Stage& stage, std::uint32_t id) {
        engine::Loop::RunScene(&stage);
        app.Step();
        boxes.SetNowGameStage(&stage, id);
    }

    // The manager works before each step, so a box opened in a round is already part of the scene
    // when that step runs.
    void Frames(int count) {
        for (int i = 0; i < count; ++i) {
            boxes.Process();
            app.Step();
        }
    }

    /// Returns the texts that the player sees in the message box. Empty if there is none.
    std::string Shown() { return TextIn(app.Scene()); }
    // Joins the label texts below a node in the order of the children. An invisible node hides
    // everything below it, and a label returns its own text without looking at its children. Every
    // visible label in the scene counts, so the stages themselves must stay free of text.
    static std::string TextIn(const engine::Node& node) {
        if (!node.IsVisible()) return {};
        if (const auto* label = dynamic_cast<const engine::Label*>(&node)) return label->Text();
        std::string text;
        for (const auto& child : node.Children()) text += TextIn(*child);
        return text;
    }

    Headless app;
    const Resources resources;
    engine::Strong<Stage> lobby = engine::Strong<Stage>::Adopt(new Stage), login = engine::Strong<Stage>::Adopt(new Stage);
    MsgBoxMgr& boxes = *MsgBoxMgr::GetInstance();
    // Centres of touch in scene points: the first two are for boxes of style 2, the last for style
    // 1. They have to follow the layout of the boxes.
    const engine::Vec2 ok{569, 145}, cancel{327, 145}, onlyButton{413, 182};
};

}

TEST_F(MsgBoxes, ShowInTheirStageInOrder) {
    // The first request is for stage 2 and must not hold up the lobby, whose requests name no
    // stage and go to the current one.
    boxes.RequestMsgBox(1, "login 1", {}, 2);
    boxes.RequestMsgBox(1, "lobby 1");
    boxes.RequestMsgBox(1, "login 2", {}, 2);
    boxes.RequestMsgBox(0, "lobby 2");
    Frames(5);
    EXPECT_EQ(Shown(), "lobby 1");
    app.Tap(onlyButton);
    Frames(5);
    EXPECT_EQ(Shown(), "lobby 2");
    app.Tap(onlyButton);  // style 0 has no button
    EXPECT_EQ(Shown(), "lobby 2");
    boxes.CloseTopBox();
    Frames(5);
    EXPECT_EQ(Shown(), "");
    EXPECT_FALSE(boxes.IsShowMsgBox());

    Go(*login, 2);
    // The two boxes for this stage didn't count while the lobby was running. Now they do, even
    // before a frame has shown one.
    EXPECT_TRUE(boxes.IsShowMsgBox());
    std::string order;
    for (int i = 0; i < 2; ++i) {
        Frames(3);
        order += Shown() + " ";
        boxes.CloseTopBox();
    }
    EXPECT_EQ(order, "login 1 login 2 ");
}

TEST_F(MsgBoxes, CallTheirCallbacksOnlyWhileTheTargetExists) {
    std::string calls;
    auto target = engine::Strong<engine::Node>::Adopt(new engine::Node);
    const auto ask = [&](engine::Slot onOk, engine::Slot onCancel) {
        boxes.RequestMsgBox(2, "sure?", std::move(onOk), std::move(onCancel));
        Frames(30);  // so that the next tap doesn't count as a double tap
    };
    // Requests another box while the answered one is still being handled. The new box must survive
    // the closing of the old one.
    const engine::Slot onOk(target.Get(), [&] {
        calls += "ok ";
        boxes.RequestMsgBox(1, "next");
    });
    const engine::Slot onCancel(target.Get(), [&] { calls += "cancel "; });
    ask(onOk, onCancel);
    app.Tap(cancel);
    ask(onOk, onCancel);
    app.Tap(ok);
    Frames(2);
    EXPECT_EQ(Shown(), "next");
    boxes.CloseTopBox();

    ask(onOk, onCancel);
    // Drops the only strong reference while the question is still open. The tap then closes the
    // box without calling the slot, so the list of calls stays as it was.
    target = nullptr;
    app.Tap(ok);
    EXPECT_EQ(calls, "cancel ok ");
    EXPECT_EQ(Shown(), "");
}

TEST_F(MsgBoxes, QuestionToLeaveIsWithdrawnEvenIfItIsStillWaiting) {
    // In the second round the news is open and the question waits behind it. Withdrawing must then
    // remove the waiting question and leave the news alone. In the first round nothing is left for
    // CloseTopBox to close.
    for (const bool isInLine : {false, true}) {
        if (isInLine) boxes.RequestMsgBox(1, "news");
        boxes.AskToLeave("for 5 coins?", {});
        Frames(2);
        boxes.WithdrawLeaveQuestion();
        EXPECT_EQ(Shown(), isInLine ? "news" : "");
        boxes.CloseTopBox();
        Frames(2);
        EXPECT_EQ(Shown(), "");
    }
}

TEST_F(MsgBoxes, TapOnAWithdrawnQuestionPressesNothingBehindIt) {
    int touched = 0;
    auto button = engine::LookItem::Create(engine::ColourLayer::Create({}, {1136, 640}), nullptr, nullptr, [&] { ++touched; });
    button->SetAnchor(0, 0);
    lobby->AddChild(engine::Menu::Create({button}));
    // Adding 100 here and 1 for the button behind shows in a failure which of the two was pressed.
    boxes.AskToLeave("for 5 coins?", {lobby.Get(), [&] { touched += 100; }});
    Frames(2);
    // The finger goes down on the question, which disappears before the release. Neither its
    // answer nor the button behind may take that release.
    app.Press(ok, 1);
    boxes.WithdrawLeaveQuestion();
    app.Release(ok, 1);
    app.Run(200ms);
    // A tap 200 ms after the release is still held back, and the one after another 200 ms gets
    // through.
    app.Tap(ok);
    EXPECT_EQ(touched, 0);
    app.Run(200ms);
    app.Tap(ok);
    EXPECT_EQ(touched, 1);
}

TEST_F(MsgBoxes, BlockTouchesOnEverythingBehindThem) {
    int touched = 0;
    auto button = engine::LookItem::Create(engine::ColourLayer::Create({}, {1136, 640}), nullptr, nullptr, [&] { ++touched; });
    button->SetAnchor(0, 0);
    lobby->AddChild(engine::Menu::Create({button}), 500);
    app.Press({20, 20});
    boxes.RequestMsgBox(0, "wait");
    Frames(2);
    app.Release({20, 20});
    EXPECT_EQ(touched, 0) << "the finger was already down before the box opened";
    app.Tap({20, 20});
    EXPECT_EQ(touched, 0);
    // The menu had z order 500 and is now added through AddBelowBox while the box is open. It must
    // still end up behind the box.
    AddBelowBox(*lobby, *button->Parent());
    app.Tap({20, 20});
    EXPECT_EQ(touched, 0) << "the panel was added after the box";
    boxes.CloseTopBox();
    Frames(30);  // so that the next tap doesn't count as a double tap
    app.Tap({20, 20});
    EXPECT_EQ(touched, 1);

    app.Press({20, 20});
    LoadingView::Instance()->AlphaLoading();
    app.Release({20, 20});
    EXPECT_EQ(touched, 1) << "the loading view must block touches like a message box";
    LoadingView::Instance()->UnLoading();
}

TEST_F(MsgBoxes, LongTextCoversNeitherTheTitleNorTheButton) {
    constexpr float kTitleHeight = 50;
    // A single sentence keeps its full size and the longer notices are scaled down. The last round
    // repeats the single one to show that the reduced scale doesn't carry over to the next box.
    for (const int sentences : {1, 6, 15, 1}) {
        std::string notice;
        for (int i = 0; i < sentences; ++i) notice += "系統將於明日上午進行例行維護，敬請見諒。";
        boxes.RequestMsgBox(1, notice);
        Frames(2);
        const engine::Node& button = *app.Scene().Need("boxOk");
        // The button sits in a menu and the menu on the ground, so the ground is two levels up.
        // The notice is a direct child of the ground and is found by its text.
        const engine::Node& ground = *button.Parent()->Parent();
        const auto isNotice = [&](const auto& child) {
            const auto* label = dynamic_cast<const engine::Label*>(&*child);
            return label && label->Text() == notice;
        };
        const engine::Node& text = **std::ranges::find_if(ground.Children(), isNotice);
        EXPECT_GT(text.BoundingBox().MinY(), button.BoundingBox().MaxY()) << sentences;
        EXPECT_LT(text.BoundingBox().MaxY(), ground.ContentSize().height - kTitleHeight) << sentences;
        EXPECT_EQ(text.Scale() == 1, sentences == 1);
        boxes.CloseTopBox();
    }
}

TEST_F(MsgBoxes, DoubleTapAnswersOnlyOneBox) {
    int touched = 0, answered = 0;
    auto button = engine::LookItem::Create(engine::ColourLayer::Create({}, {1136, 640}), nullptr, nullptr, [&] { ++touched; });
    button->SetAnchor(0, 0);
    lobby->AddChild(engine::Menu::Create({button}));
    for (const char* text : {"first", "second"}) boxes.RequestMsgBox(1, text, {lobby.Get(), [&] { ++answered; }});
    Frames(2);
    // Each round is a double tap, with 2 frames between its halves. The first half answers the
    // open box, and the second must reach neither the next box nor the button behind. So round one
    // leaves "second" open with 1 answer, and round two leaves nothing open with 2. The 30 frames
    // keep the rounds apart.
    for (const auto& [shown, answers] : {std::pair("second", 1), {"", 2}}) {
        for (int half = 0; half < 2; ++half) {
            app.Tap(onlyButton);
            Frames(2);
        }
        EXPECT_EQ(Shown(), shown);
        EXPECT_EQ(std::pair(answered, touched), std::pair(answers, 0));
        Frames(30);
    }

    // Now the first half presses the button on the stage, and the second half falls on the box
    // that opened in between. That box must not take it as an answer, so the count stays at 2.
    app.Tap(onlyButton);
    EXPECT_EQ(touched, 1);
    boxes.RequestMsgBox(1, "opened by that tap", {lobby.Get(), [&] { ++answered; }});
    Frames(2);
    app.Tap(onlyButton);
    EXPECT_EQ(answered, 2);
}

TEST_F(MsgBoxes, AskOnceIfThePlayerTapsAgainBeforeTheQuestionShows) {
    // Two equal calls of AskPlayer make one box, while two equal calls of RequestMsgBox make two,
    // as the list of expected texts shows.
    for (int tap = 0; tap < 2; ++tap) AskPlayer("buy it?");
    for (int i = 0; i < 2; ++i) boxes.RequestMsgBox(2, "whoever else asks");
    for (const char* shown : {"buy it?", "whoever else asks", "whoever else asks", ""}) {
        Frames(2);
        EXPECT_EQ(Shown(), shown);
        boxes.CloseTopBox();
    }
}

TEST_F(MsgBoxes, ObeyLockAndDelay) {
    // A request made under the lock is dropped and doesn't come back after unlocking. A request
    // made under the delay is kept: it counts as a box at once but becomes visible only when the
    // delay is taken back.
    boxes.OnSetLock(true);
    boxes.RequestMsgBox(1, "lost");
    boxes.OnSetLock(false);
    boxes.setDelayShow(true);
    boxes.RequestMsgBox(4, "later");
    Frames(3);
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(boxes.IsShowMsgBox());
    boxes.setDelayShow(false);
    Frames(3);
    // The text goes into a label of its own, which is read before the message, so both appear
    // joined.
    boxes.UpdateMsgBoxText(" 50%");
    EXPECT_EQ(Shown(), " 50%later");
    boxes.Clear(3);
    boxes.CloseTopBox();
}
