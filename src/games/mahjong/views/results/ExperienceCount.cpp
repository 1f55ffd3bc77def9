/*
 * Adds the game's experience to the career record and plays it as a count. `Book` notes the gain
 * and what was needed before it, and `ShowExp` then draws one number per call and schedules the
 * next. `Clear` stops the count and resets it for another result.
 */
#include "games/mahjong/views/results/ExperienceCount.h"

#include "bridges/LuaPlayerInfo.h"
#include "core/trace/Trace.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/wire/Career.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

namespace {

constexpr char kStep[] = "ShowExp";

}

void ExperienceCount::Build(engine::Node& root) {
    m_earnedText = NodeIn(root, "BExpLabel");
    m_neededWords = NodeIn(root, "BUpgradeExpLabel_");
    m_neededText = NodeIn(root, "BUpgradeExpLabel");
    Clear();
}

void ExperienceCount::Book() {
    Mj::UserGameCareer* career = PvMobile::LuaPlayerInfo::GetInstance()->MahjongRecord();
    if (!career) return;
    auto& next = career->condition;
    const auto name = std::ranges::find_if(next.ConditionName, [](const std::string& each) { return each.find("經驗值") != each.npos; });
    if (name == next.ConditionName.end()) return;

    // The three lists of the condition run in parallel, so the position of the name also finds its
    // target and its count.
    const auto entry = name - next.ConditionName.begin();
    m_GetExp = gp->experience;
    // Taken before the gain is added: with a target of 100, a count of 80 and a gain of 5,
    // `ShowExp` runs from 0 and 20 to 5 and 15.
    m_needed = static_cast<int>(std::int64_t{next.targetCount[entry]} - next.nowCount[entry]);
    if (m_needed < 0 || (m_needed == 0 && m_GetExp == 0))
        m_GetExp = m_needed = 0;
    else
        next.nowCount[entry] += m_GetExp;
}

void ExperienceCount::ShowExp() {
    Velkor::Trace::WriteInfo("[PS_FINAL_RESULT Update Case 1] ShowExp m_GetExp:%d, m_NextExp-m_Exp:%d", m_counter, m_needed - m_GetExp);
    // Ends the count after the last number gained. A smaller need ends it sooner: with 3 needed
    // and 5 gained, it stops at 3.
    if (m_counter > gp->experience) return;
    const int left = m_needed - m_counter;
    PvMobile::WriteText(m_earnedText, std::to_string(m_counter));
    PvMobile::WriteText(m_neededText, std::to_string(left));
    m_earnedText->SetVisible(true);
    m_neededWords->SetVisible(left > 0);
    m_neededText->SetVisible(left > 0);
    if (left == 0) return;  // the player has reached the next level, or `Book` has added nothing
    ++m_counter;
    m_earnedText->Once(kStep, 0.1f, {m_earnedText.Get(), [this] { ShowExp(); }});
}

void ExperienceCount::SetVisible(bool visible) {
    // Without this, the next step of a running count would show the texts again.
    if (!visible) m_earnedText->EndTimer(kStep);
    for (const auto& text : {m_earnedText, m_neededWords, m_neededText}) text->SetVisible(visible);
}

void ExperienceCount::Clear() {
    m_GetExp = m_needed = m_counter = 0;
    SetVisible(false);
}

}
