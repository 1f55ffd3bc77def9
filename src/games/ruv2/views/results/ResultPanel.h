#pragma once
#include "engine/tree/Layer.h"
#include "games/ruv2/views/Assets.h"
#include "games/ruv2/wire/PlayRecords.h"
#include "games/table/views/FinalSheet.h"
#include "models/wire/contests/RankingRecords.h"
#include "ui/motion/SheetLoan.h"

namespace Pv2 {
struct LevelAwardInfo;
}

namespace Ruv2 {

/// The players' ranks in a contest, before and after the game.
struct RankResultData {
    bool hasRanking = false;
    std::vector<Pv2::RankOrderInfo> m_beginRankInfoList, rankInfoList;
};

using FinalResultData = Table::FinalLine;

/// The result of a game. The player can return to the lobby and, if that is possible, play another game instead. If they have reached a new
/// level, this is shown first.
class ResultPanel : public engine::Layer {
public:
    static ResultPanel* Create() { return engine::Make<ResultPanel>(); }

    /// The opponents come first, sorted by the money that they have won. The local player's row is the last one.
    void ShowResult(const GameResultInfo& result, std::uint32_t ownAccountId, const RankResultData& rank, bool canContinue);
    engine::Vec2 GetAvatarPosition(std::uint32_t accountId) const;  // in world coordinates; (0, 0) if the player has no row
    void ShowLevelUp(const Pv2::LevelAwardInfo& award);

    bool CanContinue() const { return m_canContinue; }
    bool IsContinueSelected() const { return m_isContinueSelected; }
    bool IsLeaveSelected() const { return m_isLeaveSelected; }
    bool TakeLevelUpOk() { return std::exchange(m_isLevelUpOk, false); }  // true once, after the pop-up for a new level was closed

private:
    void AddRow(const ResultUserInfo& user, int line, bool isOwn, const RankResultData& rank);
    void ShowResultPanal(bool on) { m_sheet.ShowChoice(on); }
    void ContinueSelected();
    void LeaveSelected();
    void LevelUpOkSelected();

    Table::FinalSheet m_sheet;
    PvMobile::SheetLoan m_arrowFrames;
    std::map<std::uint32_t, engine::Strong<FinalResultData>> m_rows;  // by account id
    engine::Strong<engine::Node> m_levelUp;
    bool m_canContinue = false, m_isContinueSelected = false, m_isLeaveSelected = false, m_isLevelUpOk = false;
};

}
