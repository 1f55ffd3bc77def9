#pragma once
#include "games/fantan/wire/PlayRecords.h"
#include "games/table/views/ResultRow.h"

namespace Fantan {

/// One player's row of a hand's result: his covered cards, his points and the stamps.
class ResultData : public Table::ResultRow {
public:
    struct Figures {
        std::string nickname;
        PlayerResult player;
        Points points;
        int view = 0;  // negative: he has no seat, and the row shows no numbers
        int finishedRows = 0;
        bool isSelf = false, isWinner = false;
    };

    static ResultData* Create() { return engine::Make<ResultData>(); }
    ResultData();
    ~ResultData() override;

    void SetData(int row, const Figures& figures);  // row 0 has the own player's colours, whoever he is
    void SetFakeData(int row);
    void ShowSignets(std::uint8_t flags, float delay);
    void ShowWinner(float delay);

private:
    void ShowCardAction(Card card, int slot);
    void AddLines(int rowBonus, std::uint8_t flags, std::int64_t total);

    engine::Vec2 m_totalEnd;  // on the ground
};

}
