#pragma once
#include "games/ruv2/rules/Decisions.h"
#include "games/ruv2/wire/PlayRecords.h"
#include "games/table/views/ResultRow.h"

namespace Ruv2 {

struct MagnificationInfo {
    std::int32_t magnificationOff = 0;  // not 0: the signets get no badge
    std::int32_t magnification = 0;
};

/// One player's row of a round's result: the cards that he was left with, and what is stamped on them.
class ResultData : public Table::ResultRow {
public:
    static ResultData* Create() { return engine::Make<ResultData>(); }

    void SetData(const RoundResultUserInfo& user, bool isOwn);
    void ShowSignets(Ruv2Signet signet, const MagnificationInfo& info, float delay);  // beside those before
    void ShowWinner(float delay);
    void ShowBankrupt(float delay);

private:
    engine::Vec2 At(engine::Vec2 fractions);

    std::vector<engine::Strong<engine::Node>> m_cards;
    int m_signetCount = 0;
};

/// The result of a round, the own row on top. All its motion follows from one call.
class RoundResultPanel : public engine::Node {
public:
    static RoundResultPanel* Create() { return engine::Make<RoundResultPanel>(); }

    /// `seats` tells where each of the result's players sits; who doesn't gets no row.
    void ShowResult(const std::array<int, kSeats>& seats, std::uint32_t ownAccountId, const RoundResultInfo& result,
                    const MagnificationInfo& info);
    std::vector<engine::Vec2> GetAvatarPosition() const;  // by seat, in the world; zero: he has no row

    void LeaveRoundResultPanel() { m_isShowing = false; }
    bool IsShowing() const { return m_isShowing; }

private:
    std::array<engine::Strong<ResultData>, kSeats> m_rows;
    bool m_isShowing = false;
};

}
