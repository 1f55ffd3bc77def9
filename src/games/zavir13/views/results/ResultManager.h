#pragma once
#include "engine/tree/Node.h"
#include "games/zavir13/rules/Showdown.h"

namespace Zavir13 {

class PlayerManager;
class ResultData;

/// A round's result: a row for each player over the darkened table, the own one on top.
class ResultManager : public engine::Node {
public:
    static ResultManager* Create() { return engine::Make<ResultManager>(); }
    ResultManager();
    ~ResultManager() override;

    void ShowResult(const PlayerManager& players, const std::vector<ResultEntry>& ownEvents);  // their last one
    std::vector<engine::Vec2> GetAvatarPosition() const;                                       // by seat; zero for one without a row
    void Clear();

private:
    std::array<engine::Strong<ResultData>, Table::kSeats> m_rows;
};

}
