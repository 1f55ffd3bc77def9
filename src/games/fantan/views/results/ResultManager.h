#pragma once
#include "engine/tree/Node.h"
#include "games/table/wire/Records.h"

namespace Fantan {

class PlayerManager;
class ResultData;

/// The result of one hand: a row for each player, in the order of the record.
class ResultManager : public engine::Node {
public:
    static ResultManager* Create() { return engine::Make<ResultManager>(); }
    ResultManager();
    ~ResultManager() override;
    bool Init() override;

    void ShowResult(const PlayerManager& players);  // their last one
    void ShowFakeResult();
    const std::vector<engine::Vec2>& GetAvatarPosition() const { return m_avatarPoints; }  // by view; zero for one without a row

private:
    std::array<engine::Strong<ResultData>, Table::kSeats> m_rows;
    std::vector<engine::Vec2> m_avatarPoints;
};

}
