/*
 * Ends a round with a banner, after a pause: a small one for a mixed result, or a sweep with a
 * mask, a band, a bull and four words. Either way, `EndGameRoundOK` reports the end of the round,
 * at once for the small banner and after the bull has grown for a sweep. `HideResult` both cancels
 * a banner that is still waiting and removes a visible one.
 */
#include "games/niuniu/views/ResultPanel.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "games/niuniu/room/Events.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/Places.h"

namespace NiuNiu {

using namespace engine;
namespace ui = PvMobile::ui;

/// The large banner for a banker who has won against all players, or lost to all.
struct ResultPanel::Sweep {
    const char* name;
    const char* bull;
    const char* words;  // pattern for the names of four pictures
    const char* sound;
};

namespace {

const std::string kWinLoseFolder = GameFile("WinLose/");

// clang-format off
const ui::Rows kSettlement{GameFile(""), {
    {"settlement", ui::Picture, "SmallBg.png",              "",           kBannerPlace},
    {"",           ui::Text,    "結 算",                    "settlement", ui::kCentre,    {.size = 40}},
    {"",           ui::Picture, "WinLose/ResultFlower.png", "settlement", {0.275f, 0.5f}},
    {"",           ui::Picture, "WinLose/ResultFlower.png", "settlement", {0.725f, 0.5f}, {.flipX = true}},
}};
// clang-format on

void EndGameRoundOK() { Events::Send(RoomEvent::kEndRound); }

// Squeezes the bull by 2.5% and back every 0.75 s. `ShowAll` starts this as a separate action,
// because a `Forever` inside its sequence would never let the next step run.
void BullMove(Node* bull) {
    constexpr float kBreath = 0.375f;
    bull->RunAction(Forever(Sequence({ScaleTo(kBreath, 1, 0.975f), ScaleTo(kBreath, 1)})));
}

}

void ResultPanel::ShowResult(WinLoseType type) {
    constexpr float kPause = 1.5f;  // time for the player to read the amounts
    const auto show = [this, type] {
        if (type == WIN_LOSE_MIXED) ShowSmallBg();
        if (type == BANKER_WINS_ALL) ShowAll({"bankerWinsAll", "WinBull.png", "BankerAllWin%d.png", "AllWin.mp3"});
        if (type == BANKER_LOSES_ALL) ShowAll({"bankerLosesAll", "LoseBull.png", "BankerAllLose%d.png", "AllLose.mp3"});
    };
    RunAction(Sequence({Delay(kPause), Call({this, show})}));
}

void ResultPanel::HideResult() {
    StopAllActions();
    RemoveAllChildren();
}

void ResultPanel::ShowSmallBg() {
    EndGameRoundOK();
    ui::View().Build(*this, kSettlement);
}

void ResultPanel::ShowAll(const Sweep& sweep) {
    ShowAllBg();
    Node* bull = ui::Make({sweep.name, ui::Picture, sweep.bull, "", {}, {.anchor = ui::kBottom}}, kWinLoseFolder);
    bull->SetPosition(OnScreen({0.25f, 0.41f}));
    bull->SetScaleY(0.05f);
    AddChild(bull);
    PlayOwnSound(sweep.sound);
    // The event goes out after 0.3 s, while the last word arrives only at 0.6 s.
    bull->RunAction(Sequence({ScaleTo(0.3f, 1), Call([](Node* grown) { BullMove(grown); }), Call([] { EndGameRoundOK(); })}));
    PopInWords(sweep);
}

void ResultPanel::ShowAllBg() {
    ui::View view;
    AddMask(*this, 90);
    Node& band = AddBand(view, *this);
    band.SetScaleY(0.06f);
    // The current x scale is passed in, since a single value would resize both axes.
    band.RunAction(ScaleTo(0.4f, band.ScaleX(), 0.6f));
}

void ResultPanel::PopInWords(const Sweep& sweep) {
    constexpr int kWords = 4;
    constexpr float kSeconds = 0.15f;
    for (int i = 0; i < kWords; ++i) {
        const auto column = static_cast<float>(i);
        Node* word = ui::Make({"", ui::Picture, Velkor::Sprintf(sweep.words, i), "", {}, {.scale = 4.5f, .opacity = 0}}, kWinLoseFolder);
        word->SetPosition(OnScreen({0.2f + 0.25f * column, 0.7f}));
        AddChild(word);
        const Vec2 place = OnScreen({0.42f + 0.12f * column, kBannerPlace.y});
        // Word 2 waits 0.3 s unseen, then shrinks from 4.5 to 1 while it moves from x 0.70 to 0.66
        // of the screen.
        word->RunAction(Sequence({Delay(kSeconds * column), Together({FadeIn(kSeconds), ScaleTo(kSeconds, 1), MoveTo(kSeconds, place)})}));
    }
}

}
