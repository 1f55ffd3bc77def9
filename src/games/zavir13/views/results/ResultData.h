#pragma once
#include "games/table/views/CardNode.h"
#include "games/table/views/ResultRow.h"
#include "games/zavir13/rules/Showdown.h"

namespace Zavir13 {

/// One player's row of a round's result, with their thirteen cards.
class ResultData : public Table::ResultRow {
public:
    static ResultData* Create() { return engine::Make<ResultData>(); }
    ~ResultData() override;

    void SetData(const std::string& nickname, const tagPK13_PLAYER_RESULT& result, bool isSelf, bool isWinner);
    void ProcessResultData(const tagPK13_CLIENT_STAGE_CARD& arrangement);
    void ShowEvents(const std::vector<ResultEntry>& entries);  // explains the points, between the avatar and the cards

    static std::string GetResultString(ShowCardType type, int pile);

private:
    void OnSoundStamp();
    void DarkCard();

    std::vector<engine::Strong<Table::CardNode>> m_smallCards;
};

}
