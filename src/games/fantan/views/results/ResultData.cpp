/*
 * Shows one player's line in the result of a round: covered cards, bonus texts, total, stamp and
 * winner's banner. SetData builds the line and its texts, and AddLines remembers in m_totalEnd
 * where the total ends. ShowSignets places its stamp there, so it has to come after SetData or
 * SetFakeData, as does ShowWinner, which needs the built ground.
 */
#include "games/fantan/views/results/ResultData.h"

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Progress.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/CardManager.h"

namespace Fantan {

using namespace engine;
using Velkor::Sprintf;
namespace Trace = Velkor::Trace;

namespace {

const std::string kFolder = GameFile("Play/Result/");
// A fraction of the line's ground, not of the screen.
constexpr Vec2 kFirstLine{0.17f, 0.8f};
constexpr int kRowBonus = 5;

struct Outcome {
    ResultFlag flag;
    // Null if the outcome has a stamp but no text; AddLines then leaves the line out.
    const char* line;
    const char* stamp;
};

// If several apply, only the first one is shown.
// clang-format off
constexpr Outcome kOutcomes[] = {
    {RESULT_ALL_COVERED, "全蓋 +15",   "signet_all_cover.png"},
    {RESULT_SEVEN_CLEAR, "七脫手 +20", "signet_seven_claer.png"},
    {RESULT_CLEAR,       "脫手 +10",   "signet_clear.png"},
    {RESULT_BLOW_OUT,    nullptr,      "signet_boom.png"},
};
// clang-format on

const Outcome* OutcomeOf(std::uint8_t flags) {
    // The search stops at the first match, so the order of the table is a ranking: with the flags
    // for a seven clear and a clear both set, the seven clear wins.
    const auto outcome = std::ranges::find_if(kOutcomes, [flags](const Outcome& row) { return flags & row.flag; });
    return outcome == std::end(kOutcomes) ? nullptr : outcome;
}

}

ResultData::ResultData() { Trace::WriteInfo("ResultData::ResultData"); }
ResultData::~ResultData() { Trace::WriteInfo("ResultData::~ResultData"); }

void ResultData::SetData(int row, const Figures& figures) {
    const Points& points = figures.points;
    Trace::WriteInfo("ResultData::SetData");
    Trace::WriteInfo("玩家(%s), 蓋牌(%d), 特殊加分(%d), 合計(%d), 結算(%d), 是不是玩家本人(%d), 是不是贏家(%d)", figures.nickname,
                     points.cardPoints, points.Total() - points.cardPoints, points.Total(), figures.player.settlement, figures.isSelf,
                     figures.isWinner);
    Build({}, figures.isSelf, row == 0, figures.nickname, figures.player.settlement);
    // A starting value for the stamp's place, needed when the view is invalid and AddLines does
    // not run.
    m_totalEnd = DisplayFix::Percent(&Ground(), kFirstLine);
    for (int slot = 0; slot < kHandSize; ++slot) {
        const Card card = figures.player.cards[slot];
        // Open cards and values beyond the king are left out, but the others keep the place and
        // delay of their slot, so gaps can remain.
        if (IsCovered(card) && RankOf(card) <= kKing) ShowCardAction(card, slot);
    }
    // Each finished row counts 5 points, so two rows give 10. A negative view skips this and hides
    // the amount instead.
    if (figures.view >= 0) return AddLines(kRowBonus * figures.finishedRows, points.flags, points.Total());
    Trace::WriteError("ResultData::SetData View[%d] Error!!", figures.view);
    Ground().Need("amount")->SetVisible(false);
}

void ResultData::SetFakeData(int row) {
    Build({}, row == 0, row == 0, row == 0 ? "God" : "Loser", 7700);
    AddLines(2 * kRowBonus, RESULT_SEVEN_CLEAR, 154);
}

void ResultData::AddLines(int rowBonus, std::uint8_t flags, std::int64_t total) {
    std::vector<std::string> lines;
    if (rowBonus > 0) lines.push_back(Sprintf("接龍 +%d", rowBonus));
    if (const Outcome* outcome = OutcomeOf(flags); outcome && outcome->line) lines.push_back(outcome->line);
    // The total must stay last, because m_totalEnd keeps the end of the last line.
    lines.push_back(Sprintf("合計 %d", total));
    Vec2 place = kFirstLine;
    for (const std::string& line : lines) {
        Label* label = ui::MakeText(line, Bold(30));
        label->SetAnchor(ui::kLeft);
        label->SetPosition(DisplayFix::Percent(&Ground(), place));
        Ground().AddChild(label);
        // The label is anchored on the left, so its position plus its width is its right end.
        m_totalEnd = label->Position() + label->ContentSize().At(1, 0);
        // At most three lines appear, at the heights 0.8, 0.5 and 0.2.
        place.y -= 0.3f;
    }
}

// The card flips about its right edge, from the right side of its position to the left side.
void ResultData::ShowCardAction(Card card, int slot) {
    Table::CardNode* sprite = CardManager::GetCardSprite(card, 0.45f);
    sprite->SetAnchor(ui::kRightTop);
    // The last slot is at 0.98 and each earlier one 0.03 further left; in a hand of 13, slot 0 is
    // at 0.62.
    sprite->SetPosition(DisplayFix::Percent(&Ground(), {0.98f - 0.03f * (kHandSize - 1 - slot), 0.95f}));
    sprite->SetOpacity(0);
    // Each card starts 0.05 seconds after the slot before it, which is just as long as one flip,
    // so they turn one after the other. Until then the zero opacity hides them.
    sprite->RunAction(Sequence({Delay(0.3f + 0.05f * slot), Together({Turn(0.05f, -180, 180), FadeIn(0.05f)})}));
    Ground().AddChild(sprite);
}

void ResultData::ShowSignets(std::uint8_t flags, float delay) {
    const Outcome* outcome = OutcomeOf(flags);
    if (!outcome) return;
    Sprite* stamp = Sprite::Create(kFolder + outcome->stamp);
    stamp->SetScale(4);
    // The stamp's position is about 0.56 of its width (1 / 1.8) to the right of the total.
    stamp->SetPosition(m_totalEnd + stamp->ContentSize().At(1 / 1.8f, 0));
    Ground().AddChild(stamp, 0, outcome->stamp);
    Table::StampIn(*stamp, delay + 1);
}

void ResultData::ShowWinner(float delay) {
    constexpr float kSlide = 0.25f;
    Progress* banner = Progress::Create(Sprite::Create(kFolder + "winner.png"));
    banner->SetPosition(DisplayFix::Percent(&Ground(), {0.2f, 0.4f}));
    banner->SetScale(0.3f);
    // Hidden until the delay is over, or the banner would be seen before it starts to fill.
    banner->SetVisible(false);
    banner->RunAction(Sequence({Delay(delay), ShowNode(), ProgressFromTo(kSlide, 0, 100)}));
    Ground().AddChild(banner, 1);
    // The stars wait until the banner is complete: a delay of 1 starts them at 1.25 seconds.
    ShowStars(delay + kSlide);
}

}
