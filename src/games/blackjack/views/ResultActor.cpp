/*
 * Shows the outcome of a round in two separate ways. `InitResult` creates hidden banners as
 * children of the table, and the `Show` functions find one by seat and hand and give it the name
 * of a picture set. The win display belongs to this node itself, so making the node visible or
 * invisible switches the dimmed background, the animation and the amount together, without
 * touching the banners. That is why `HideAllResult` has to hide both.
 */
#include "games/blackjack/views/ResultActor.h"

#include "engine/motion/Action.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "games/table/views/Idioms.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace BlackJack {

using namespace engine;
using namespace PvMobile;

namespace {

// Indexed by the value of `BJ_CARD_KIND`, so the order must follow that enum. An empty name means
// that there is no banner. The same holds for `kResultNames` and `BJ_RESULT_TYPE`.
constexpr const char* kKindNames[] = {"", "", "Bj21", "Flush", "777", "5", "SinBj21"};
constexpr const char* kResultNames[] = {"", "Over", "Win", "Lose", "Drew"};
constexpr Vec2 kAboveAnchor{0, 0.048f}, kDealerBanner{0.5f, 0.78f};

// clang-format off
const ui::Rows kDim{"", {
    {"dim", ui::Fill, "", "", ui::kCentre, {.colour = ui::kBlack, .opacity = 100}},
}};
const ui::Rows kWin{GameFile("Result/"), {
    {"winAmount", ui::BitmapText, "",            "", {0.5f, 0.65f}, {.font = Table::kWinFont}},
    {"winText",   ui::Picture,    "WinText.png", "", {0.5f, 0.48f}},
}};
// clang-format on

/// The scales of an animation, in the order in which it reaches them.
struct Pop {
    float start, overshoot, rest, low, high;
};

// Stops the earlier actions first, because the pulse never ends by itself and would compete with
// the new one. For the amount, the scale jumps to 0.4, grows to 1.4 and settles at 1.2; then the
// callback starts the endless pulse between 1.2 and 1.4. The callback runs long after this
// function has returned, so it must capture `pop` by value.
void PopAndPulse(Node& node, Pop pop) {
    node.StopAllActions();
    node.SetScale(pop.start);
    const auto pulse = [pop](Node* self) { self->RunAction(Forever(Sequence({ScaleTo(0.3f, pop.low), ScaleTo(0.35f, pop.high)}))); };
    node.RunAction(Sequence({ScaleTo(0.3f, pop.overshoot), ScaleTo(0.1f, pop.rest), Call(pulse)}));
}

std::string NameOf(std::span<const char* const> names, int index) { return index >= 0 && index < std::ssize(names) ? names[index] : ""; }

}

std::string ResultActor::GetKindName(BJ_CARD_KIND kind) { return NameOf(kKindNames, kind); }
std::string ResultActor::GetResultName(BJ_RESULT_TYPE result) { return NameOf(kResultNames, result); }

bool ResultActor::Init(Node* table) {
    InitResult(*table);
    InitWinMoney();
    HideMyWin();
    return true;
}

void ResultActor::InitResult(Node& table) {
    const auto add = [&](int seat, Vec2 place, int z) {
        CardResultEffect* banner = CardResultEffect::create();
        banner->SetPosition(DisplayFix::Percent(&table, place));
        banner->SetVisible(false);
        // The size before the new banner is added serves as the hand's number, so seat 2 gets
        // "Banner_2_0" and "Banner_2_1".
        table.AddChild(banner, z, Velkor::Sprintf("Banner_%d_%d", seat, m_banners[seat].size()));
        m_banners[seat].emplace_back(banner);
    };
    for (int seat = 0; seat < kSeats; ++seat) {
        for (int hand = 0; hand < kHands; ++hand) add(seat, HandAnchor(seat, hand) + kAboveAnchor, 2);
    }
    // The dealer gets just one banner, since there is no second hand to show.
    add(kDealerSeat, kDealerBanner, 0);
}

void ResultActor::InitWinMoney() {
    m_view.Build(*this, kDim);
    m_win = AnimationCreater::GetFlick(GameFile("Result/WinMoney.flick"));
    // If the animation can't be loaded, `m_win` stays null, and `ShowMyWin` then does nothing.
    if (!m_win) return;
    m_win->SetAnchor(ui::kCentre);
    m_win->SetPosition(DisplayFix::Center());
    // "Start" plays once for each win; when it has finished, "Loop" takes over until the node is
    // hidden or a new win starts.
    m_win->OnFinished([](FlickAnimation* win) { win->PlaySequence("Loop", true); });
    AddChild(m_win);
    m_view.Build(*m_win, kWin);
}

void ResultActor::ShowCardKind(const CardResult& result) {
    const std::string name = GetResultName(result.resultType);
    Show(result, name.empty() ? GetKindName(result.kind) : name);
}

void ResultActor::ShowResult(const std::vector<CardResult>& results) {
    for (const CardResult& result : results) ShowCardResult(result);
}

bool ResultActor::Show(const CardResult& result, const std::string& name) {
    const auto& banners = m_banners[IsPlayerSeat(result.seat) ? result.seat : kDealerSeat];
    // `handNo` counts from 1, but the banners from 0. Hand 0, or hand 2 of the dealer, has no
    // banner and returns false.
    if (name.empty() || result.handNo < 1 || result.handNo > banners.size()) return false;
    banners[result.handNo - 1]->Show(name);
    return true;
}

void ResultActor::TestResult(const std::string& name) {
    for (const int seat : {kSeats / 2, kDealerSeat}) {
        for (const auto& banner : m_banners[seat]) banner->Show(name);
    }
}

void ResultActor::HideResult(int seat) {
    for (const auto& banner : m_banners[seat]) banner->Hide();
}

void ResultActor::HideAllResult() {
    for (int seat = 0; seat <= kDealerSeat; ++seat) HideResult(seat);
    HideMyWin();
}

void ResultActor::ShowMyWin(Money amount) {
    if (!m_win) return;
    SetVisible(true);
    m_win->PlaySequence("Start", false);
    m_view.Write("winAmount", std::to_string(amount));
    PopAndPulse(m_view.Node("winAmount"), {0.4f, 1.4f, 1.2f, 1.2f, 1.4f});
    PopAndPulse(m_view.Node("winText"), {0.2f, 1.2f, 0.95f, 1.0f, 1.08f});
}

}
