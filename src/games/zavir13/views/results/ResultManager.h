#pragma once
#include "engine/tree/Node.h"
#include "games/zavir13/rules/Showdown.h"

namespace Zavir13 {

class PlayerManager;
class ResultData;

/// A round's result: a row for each player in front of the darkened table. The local player's row is at the top.
class ResultManager : public engine::Node {
public:
    static ResultManager* Create() { return engine::Make<ResultManager>(); }
    ResultManager();
    ~ResultManager() override;

    void ShowResult(const PlayerManager& players, const std::vector<ResultEntry>& ownEvents);  // shows `players.m_lastResult`
    /// Positions by screen seat; (0, 0) if the result has no row for the player.
    std::vector<engine::Vec2> GetAvatarPosition() const;
    void Clear();

private:
    std::array<engine::Strong<ResultData>, Table::kSeats> m_rows;
};

}
