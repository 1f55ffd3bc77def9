#pragma once
#include "games/fantan/wire/PlayRecords.h"
#include "games/table/views/ResultRow.h"

namespace Fantan {

/// One player's row in the result of a round: their covered cards, their points, and a stamp for a special result.
class ResultData : public Table::ResultRow {
public:
    struct Figures {
        std::string nickname;
        PlayerResult player;
        Points points;
        int view = 0;  // negative if the player has no seat; then the row shows no numbers
        int finishedRows = 0;
        bool isSelf = false, isWinner = false;
    };

    static ResultData* Create() { return engine::Make<ResultData>(); }
    ResultData();
    ~ResultData() override;

    void SetData(int row, const Figures& figures);  // row 0 is brighter than the others
    void SetFakeData(int row);
    void ShowSignets(std::uint8_t flags, float delay);
    void ShowWinner(float delay);

private:
    void ShowCardAction(Card card, int slot);
    void AddLines(int rowBonus, std::uint8_t flags, std::int64_t total);

    engine::Vec2 m_totalEnd;  // end of the last text line, in the coordinates of the row's background
};

}
