#pragma once
#include "games/ruv2/rules/Decisions.h"
#include "games/ruv2/wire/PlayRecords.h"
#include "games/table/views/ResultRow.h"

namespace Ruv2 {

struct MagnificationInfo {
    std::int32_t magnificationOff = 0;  // if not 0, the signets don't show the multiplier
    std::int32_t magnification = 0;
};

/// One player's row of a round's result, with their remaining cards and their stamps, such as the signets.
class ResultData : public Table::ResultRow {
public:
    static ResultData* Create() { return engine::Make<ResultData>(); }

    void SetData(const RoundResultUserInfo& user, bool isOwn);
    void ShowSignets(Ruv2Signet signet, const MagnificationInfo& info, float delay);  // adds the signet beside earlier ones
    void ShowWinner(float delay);
    void ShowBankrupt(float delay);

private:
    engine::Vec2 At(engine::Vec2 fractions);

    std::vector<engine::Strong<engine::Node>> m_cards;
    int m_signetCount = 0;
};

/// The result of a round. The local player's row is at the top. `ShowResult` starts all its animations.
class RoundResultPanel : public engine::Node {
public:
    static RoundResultPanel* Create() { return engine::Make<RoundResultPanel>(); }

    /// `seats` are the screen seats of the result's players. Players with the seat -1 get no row.
    void ShowResult(const std::array<int, kSeats>& seats, std::uint32_t ownAccountId, const RoundResultInfo& result,
                    const MagnificationInfo& info);
    std::vector<engine::Vec2> GetAvatarPosition() const;  // by screen seat, in world coordinates; (0, 0) for a seat without a row

    void LeaveRoundResultPanel() { m_isShowing = false; }
    bool IsShowing() const { return m_isShowing; }

private:
    std::array<engine::Strong<ResultData>, kSeats> m_rows;
    bool m_isShowing = false;
};

}
