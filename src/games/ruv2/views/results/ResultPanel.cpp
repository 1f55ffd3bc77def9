/*
 * Shows the final standings of a game and records what the player chooses. `ShowResult` builds the
 * sheet and must come first, because `AddRow` places its rows on the sheet's page. Button handlers
 * only set flags, and the owner reads these through the getters to decide what happens next. A new
 * level interrupts this: `ShowLevelUp` hides the choice until `LevelUpOkSelected` brings it back.
 */
#include "games/ruv2/views/results/ResultPanel.h"

#include <algorithm>

#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "games/ruv2/views/results/LevelUp.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Ranks.h"
#include "models/PokerServiceManager.h"
#include "models/player/TitleSystemModel.h"
#include "ui/Sounds.h"

namespace Ruv2 {

using namespace engine;
using Velkor::Trace::WriteInfo;

namespace {

// Strictly greater, as sorting requires; players with equal changes compare as neither before the
// other and keep their given order.
bool ResultRank(const ResultUserInfo& a, const ResultUserInfo& b) { return a.moneyChange > b.moneyChange; }

}

void ResultPanel::ShowResult(const GameResultInfo& result, std::uint32_t ownAccountId, const RankResultData& rank, bool canContinue) {
    WriteInfo("ResultPanel::ShowResult");
    m_canContinue = canContinue;
    m_arrowFrames.Add(GameFile("LevelUpInfo/LevelArrow_Right.plist"));
    // The third column is headed as rank or as experience, depending on whether the game has a
    // ranking.
    const Table::FinalSheetLook look{.titleParent = "", .titleY = 0.98f, .thirdHeading = rank.hasRanking ? "名次" : "經驗值"};
    m_sheet.Build(*this, look, canContinue, {this, &ResultPanel::ContinueSelected}, {this, &ResultPanel::LeaveSelected});

    auto users = result.users;
    std::ranges::stable_sort(users, ResultRank);
    // Moves the local player to the end without disturbing the others. If they won 50 and the
    // opponents have +20 and -70, the rows read +20, -70, +50.
    std::ranges::stable_partition(users, [&](const ResultUserInfo& user) { return user.accountId != ownAccountId; });
    for (int i = 0; i < kSeats; ++i) AddRow(users[i], i, users[i].accountId == ownAccountId, rank);
    if (rank.hasRanking && rank.m_beginRankInfoList.empty()) WriteInfo("ResultPanel::ShowResult m_beginRankInfoList empty !!!!");
}

void ResultPanel::AddRow(const ResultUserInfo& user, int line, bool isOwn, const RankResultData& rank) {
    const bool isListed = std::ranges::count(rank.rankInfoList, user.accountId, &Pv2::RankOrderInfo::accountId) > 0;
    // Ranks are compared only if the player is in the new list and an earlier list exists.
    // Otherwise both ranks stay 0, so the row shows experience and gets no arrow.
    const bool isCompared = rank.hasRanking && isListed && !rank.m_beginRankInfoList.empty();
    const int before = isCompared ? Table::RankOf(rank.m_beginRankInfoList, user.accountId) : 0;
    const int now = isCompared ? Table::RankOf(rank.rankInfoList, user.accountId) : 0;
    Node& page = m_sheet.Page();
    FinalResultData* row = m_rows[user.accountId] = FinalResultData::Create();
    row->Fill(page.ContentSize(), isOwn, Velkor::NarrowString(user.nickname), Table::SignedText(user.moneyChange),
              now != 0 ? std::to_string(now) : Table::SignedText(user.exp));
    m_sheet.AddLine(*row, line);
    if (before == now) return;

    // A smaller number is a better rank, and 0 means no rank. Going from 5 to 3 is a rise, and so
    // is going from 0 to 8, as the player has just entered the list.
    const bool hasRisen = now != 0 && (before == 0 || now < before);
    const char* arrow = hasRisen ? "Result_Up.png" : "Result_Down.png";
    const Vec2 place{0.835f, Table::FinalSheet::HeightOf(line)};
    // The view is a temporary used for building; the arrow stays on as a child of the page.
    ui::View().Build(
        page, {"CommonResource/CommonGameUI/Result/", {{hasRisen ? "rankUp" : "rankDown", ui::Picture, arrow, "", place, {.z = 3}}}});
}

Vec2 ResultPanel::GetAvatarPosition(std::uint32_t accountId) const {
    const auto row = m_rows.find(accountId);
    return row == m_rows.end() ? Vec2() : row->second->GetAvatarPosition();
}

// --- The choice

void ResultPanel::ContinueSelected() {
    // The first tap sets the flag and later ones return here, so the sound and the log entry occur
    // once.
    if (std::exchange(m_isContinueSelected, true)) return;
    PvMobile::PlayButtonSound();
    WriteInfo("ResultPanel::ContinueSelected");
}

void ResultPanel::LeaveSelected() {
    if (std::exchange(m_isLeaveSelected, true)) return;
    PvMobile::PlayButtonSound();
    WriteInfo("ResultPanel::LeaveSelected");
}

// --- A new level

void ResultPanel::ShowLevelUp(const Pv2::LevelAwardInfo& award) {
    ShowResultPanal(false);
    PvMobile::PlaySound("CommonResource/Sound/LevelUpSound.mp3");
    // Kept in a member so that the close handler can hide it; z 100 puts it in front of the sheet.
    AddChild(m_levelUp = GetLevelUp(award, {this, &ResultPanel::LevelUpOkSelected}), 100, "levelUp");
}

void ResultPanel::LevelUpOkSelected() {
    PvMobile::PlayButtonSound();
    WriteInfo("ResultPanel::LevelUpOkSelec");
    m_isLevelUpOk = true;
    m_levelUp->SetVisible(false);
    ShowResultPanal(true);
    // The new level may bring a title, so titles are requested again if their model is there.
    if (const auto titles = Pv2::PokerServiceManager::Instance()->GetTitleSystemModel()) titles->RequestTitle();
}

}
