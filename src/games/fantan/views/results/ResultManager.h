#pragma once
#include "engine/tree/Node.h"
#include "games/table/wire/Records.h"

namespace Fantan {

class PlayerManager;
class ResultData;

/// The result of one round: a row for each player, in the order of the server's record.
class ResultManager : public engine::Node {
public:
    static ResultManager* Create() { return engine::Make<ResultManager>(); }
    ResultManager();
    ~ResultManager() override;
    bool Init() override;

    void ShowResult(const PlayerManager& players);  // shows `players.m_lastResult`
    void ShowFakeResult();
    const std::vector<engine::Vec2>& GetAvatarPosition() const { return m_avatarPoints; }  // by view; (0, 0) if the player has no row

private:
    std::array<engine::Strong<ResultData>, Table::kSeats> m_rows;
    std::vector<engine::Vec2> m_avatarPoints;
};

}
