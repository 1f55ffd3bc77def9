/*
 * Shows the app's moving effects: count-downs, rolling numbers, frame animations, shared moves,
 * the carousel and the two bonus panels. Each page creates its effects, adds them and starts them,
 * and the page's `seconds` are chosen so that a picture catches them on the way. Effects that
 * follow later are started by timers of the page, whose callbacks keep plain pointers to nodes
 * that the page holds. Nodes without a size at first get their caption through `Caption`.
 */
#include "engine/pictures/Sprite.h"
#include "engine/tree/Layer.h"
#include "gallery/Page.h"
#include "ui/effects/CountDownBar.h"
#include "ui/effects/FlashStar.h"
#include "ui/effects/FlushFeverPanel.h"
#include "ui/effects/JackPotPanel.h"
#include "ui/effects/MoneyEffect.h"
#include "ui/layers/FadeoutLayer.h"
#include "ui/layout/OrderObjectNode.h"
#include "ui/lists/Carousel.h"
#include "ui/motion/AnimationSprite.h"
#include "ui/motion/AnimationSpriteFrames.h"
#include "ui/motion/FlickAnimationPanel.h"
#include "ui/motion/MxCommonAction.h"
#include "ui/texts/CountDownLabel.h"
#include "ui/texts/RollNumber.h"

using namespace engine;
using namespace PvMobile;

namespace gallery {

namespace {

/// Adds a caption below a node that has no size yet.
void Caption(Node& page, Vec2 at, const std::string& text) { Show(page, Node::Create(), at - Vec2{0, 25}, text); }

}

static const Page countDowns(
    "Count-downs",
    [](Node& page) {
        // Starts a bar only after it is in the page, and returns it.
        const auto clock = [&](Vec2 at, int type, float seconds, const std::string& caption) {
            auto* made = Show(page, CountDownBar::Create(), at, caption);
            made->Start(type, seconds, {}, true);
            return made;
        };
        // The times are chosen for the picture after 1 second, when about 59, 2.2, 1 and 0.3
        // seconds are left. So the four bars of type 0 show four different colours in one picture.
        clock({130, 500}, 0, 60, "own, green");
        clock({330, 500}, 0, 3.2f, "yellow");
        clock({530, 500}, 0, 2, "orange");
        clock({730, 500}, 0, 1.3f, "red");
        // Runs as long as the orange bar, but with type 1, so the two can be compared at the same
        // moment.
        clock({930, 500}, 1, 2, "plain");
        Show(page, CountDownBar::Create(), {})->Start(9, {0.12f, 0.45f}, {}, true, false);
        Show(page, CountDownBar::Create(), {})->Start(9, {0.3f, 0.45f}, {}, false, false);

        auto* label = Show(page, CountDownLabel::create("", 30), {300, 130});
        // The label was created without text and has no size yet, so the caption is placed by an
        // empty node at the same position.
        Caption(page, {300, 130}, "a label: hours, minutes, seconds");
        // 90061 = 86400 + 3600 + 60 + 1, which is one day, one hour, one minute and one second.
        // The time is longer than a day, so the two labels have to treat the day differently.
        label->Start(std::chrono::seconds(90061));
        auto* days = Show(page, CountDownLabel::create("Gallery/Number.fnt"), {800, 130});
        Caption(page, {800, 130}, "with days, in a bitmap font");
        // Four numbers instead of three, so that the days get a place of their own. Set before
        // `Start`, so the first text already has this form.
        days->SetFormat("%02d %02d:%02d:%02d");
        days->Start(std::chrono::seconds(90061));
    },
    1);

static const Page rolling(
    "Rolling numbers",
    [](Node& page) {
        auto* bitmap = Show(page, RollNumber::Create(), {250, 520});
        Caption(page, {250, 520}, "0 to 100,000 in 2 s, bitmap font");
        bitmap->Init("Gallery/Number.fnt", "0", AlignX::Centre);
        // Takes 2 seconds, so the picture after 1 second shows a number on the way and not the
        // end.
        bitmap->SetRollSecond(0, 100000, 2, 8);
        bitmap->Start();
        auto* own = Show(page, Label::Create("", "", 40), {800, 520});
        Caption(page, {800, 520}, "down from 5,000, a step of 30");
        auto* label = RollNumber::Create();
        // Here the number rolls in a label that already exists in the page. The `RollNumber` is
        // added as well, although the text that is seen belongs to `own`.
        label->Init(own);
        page.AddChild(label);
        // Counting down needs a negative step. 5,000 isn't a multiple of 30: after 166 steps 20
        // are left, so the last step is a shorter one if it is to end at 0.
        label->SetRollSpeed(5000, 0, -30, 0);
        label->Start();
        for (const AlignX align : {AlignX::Left, AlignX::Centre, AlignX::Right}) {
            // The enumerator's number chooses the row, and the rows are 70 apart. All three strips
            // have the same horizontal position, so only the alignment moves their digits.
            const Vec2 at{568, 380 - 70 * static_cast<float>(align)};
            auto* strip = RollNumber::Create();
            page.AddChild(strip);
            strip->Init("Gallery/Digits.png", {24, 36}, at);
            strip->SetAlignment(align);
            strip->SetRollSecond(0, 777, 0, 5);
            // A tiny ball marks the point to which the digits are aligned. It is made small after
            // it is placed, so it stays centred there.
            Show(page, Sprite::Create("Gallery/Ball.png"), at)->SetScale(0.1f);
        }
        const auto money = [&](Vec2 at, int value, const std::string& caption) {
            return Show(page, MoneyEffect::Create(value, "Gallery/Number.fnt", 4, 3), at, caption);
        };
        money({150, 120}, 5, "money, 3 digits at least");
        auto* longer = money({450, 120}, 5, "");
        // Changes the value after creation: from 5, shown with three digits, to 12345, which needs
        // five. So the node must be able to grow.
        longer->SetValue(12345);
        auto* jumping = money({800, 120}, 86420, "");
        // Starts a quarter of a second before the picture, which therefore shows the digits in the
        // middle of their jump. The pointer is captured by value, because the local variable is
        // gone by then.
        page.Once("jump", 0.75f, [jumping](float) { jumping->JumpMoney(); });
    },
    1);

static const Page frames(
    "Frame animations",
    [](Node& page) {
        // The sheet is loaded first, because the frames are then chosen from it by name:
        // `step_%d.png` with 1 to 4 gives `step_1.png` to `step_4.png`. Playing comes last, when
        // the list is complete.
        const auto play = [&](Vec2 at, AnimationSpriteFrames::PLAY_MODE mode, bool loop, bool remove, const std::string& caption) {
            auto* made = Show(page, AnimationSpriteFrames::Create(), at, caption);
            made->LoadSpriteFramesWithFile("Gallery/Icons.plist", "Gallery/Icons.png");
            made->AddSpriteFrames("step_%d.png", 1, 4);
            made->PlayAnimation(mode, 5, {0.5f, 0}, {0, 0}, 0, loop, 0.5f, remove);
        };
        play({150, 450}, AnimationSpriteFrames::PLAY_AT_ONCE, true, false, "for ever");
        // The only one that is removed at its end, so its place becomes empty while the caption
        // stays.
        play({400, 450}, AnimationSpriteFrames::PLAY_AT_ONCE, false, true, "once, then gone");
        play({650, 450}, AnimationSpriteFrames::PLAY_ONE_BY_ONE, false, false, "one by one, stays");
        play({900, 450}, AnimationSpriteFrames::PLAY_ONE_BY_ONE, true, false, "one by one, for ever");

        auto* sprite = AnimationSprite::Create();
        page.AddChild(sprite);
        // Takes the same four frames, but gives each a place of its own, at 200, 260, 320 and 380.
        // The animation therefore also wanders to the right.
        for (int i = 0; i < 4; ++i)
            sprite->AddImageFrameWithPlist("step_" + std::to_string(i + 1) + ".png", "Gallery/Icons.plist",
                                           {200 + 60.0f * static_cast<float>(i), 250});
        // Four frames at four a second make a round of one second.
        sprite->SetAnimationFps(4);
        sprite->StartAnimationForever();

        for (int i = 0; i < 8; ++i) Show(page, FlashStar::GetFlashStar(), {600 + 50 * static_cast<float>(i), 250});
        FlickAnimationPanel::Instance()->FlickLoop2PlayWithCallback(&page, 0, true, "Gallery/Dancer.flick", "", "");
    },
    1);

static const Page moves(
    "Shared moves",
    [](Node& page) {
        // Returns the ball after it is placed, so each move below starts from its final position
        // and scale.
        const auto ball = [&](Vec2 at, const std::string& caption) { return Show(page, Sprite::Create("Gallery/Ball.png"), at, caption); };
        MxCommonAction::RunScaleLoop(ball({150, 400}, "pulse"), 0.5f, 1.3f, 1, 0.1f);
        MxCommonAction::RunDecreaseScaleLoop(ball({350, 400}, "smaller and smaller"), 1.5f, 1.5f, 3, 0.5f);
        MxCommonAction::RunScaleJump(ball({550, 400}, "squash"), 0.3f, 0.3f, 40, -10, 0.2f, 3);
        MxCommonAction::RunShakeJump(ball({750, 400}, "shake"));
        MxCommonAction::RunFocusAction(ball({950, 400}, "wobble"));

        // The caption is placed while the row is still empty. It doesn't move when the pictures
        // and the text make the row wider.
        auto* row = Show(page, OrderObjectNode::Create(), {150, 200}, "a row");
        row->AddSprite(Sprite::Create("Gallery/Arrow.png"));
        row->AddLabel("文字 and pictures", "", 24, kYellow, AlignY::Centre);
        row->AddSprite(Sprite::Create("Gallery/Glow.png"));
        auto* notices = FadeoutLayer::Create(600, 60);
        page.AddChild(notices);
        // Both messages are added at once, so the layer has to cope with a second one while the
        // first is still new.
        notices->AddMessage("a notice that fades away 公告");
        notices->AddMessage("the next one");
    },
    0.4f);

static const Page carousel(
    "Carousel",
    [](Node& page) {
        Carousel::Items items;
        for (int i = 0; i < 5; ++i) {
            auto* layer = Layer::Create();
            // There are three pictures for five cards, so `i % 3 + 1` gives 1, 2, 3, 1, 2. The
            // scale is set on the card and not on the layer that the carousel gets.
            auto* card = Sprite::Create("Gallery/Panel_" + std::to_string(i % 3 + 1) + ".png");
            card->SetScale(2);
            layer->AddChild(card);
            items.push_back(layer);
        }
        auto* made = Carousel::CarouselCircleWithLayer(items, 400, 100);
        made->SetPosition(568, 320);
        page.AddChild(made);
        // Five cards stand 72 degrees apart, so -144 turns the carousel by two cards. The turn
        // starts at 0.3 seconds and the picture follows 0.3 seconds later, while it is still
        // moving.
        page.Once("turn", 0.3f, [made](float) { made->UpdateCarouseCircledDelay(-144, 0.6f); });
    },
    0.6f);

static const Page fever(
    "Free games",
    [](Node& page) {
        auto* panel = FlushFeverPanel::Create(&page, 30, FEVER_VIDEO_POKER, "Lua/CrossCommonResource/FlushFever/FlushFever_Free_Bg.png");
        page.AddChild(panel);
        panel->SetFeverMin(100, 0);
        panel->CheckFlushFeverLogo(100);
        panel->SetFlushFever(SUIT_HEART);
        // The picture after 1.2 seconds falls between the two timers: the effect is visible, but
        // the game of the next timer hasn't begun.
        page.Once("show", 0.5f, [panel](float) { panel->ShowEffect(); });
        page.Once("play", 1.5f, [panel](float) {
            // The array lives only during this callback, so the panel can rely on it only within
            // the call. The old effect is reset before the new game is reported.
            const bool suits[] = {true, false, true, false};
            panel->ResetEffect();
            panel->OnFlushFeverGame(5, suits);
        });
    },
    1.2f);

static const Page jackpot(
    "Jackpot",
    [](Node& page) {
        auto* panel = JackPotPanel::Create(&page, 30, 1.5f);
        page.AddChild(panel);
        panel->SetJPValue(1000);
        panel->SetJPReNewValue(600000);
        panel->CheckJackPotEffect(10);
        // Begins after half a second, so the picture after 1.5 seconds shows the effect one second
        // old. Its amount, 654321, differs from both values set above, so it is clear which one is
        // displayed.
        page.Once("show", 0.5f, [panel](float) { panel->ShowJackPotEffect(654321); });
    },
    1.5f);
}
