#pragma once
#include "engine/widgets/TableView.h"

namespace LumoMJ {

struct EmotionInfoData {
    int packetId = 1;
    bool enabled = true;
};

/// The list of the emote packets that the player owns, highest number first.
class EmotionIconSelectLayer : public engine::Node, private engine::TableSource, private engine::TableDelegate {
public:
    using Node::Init;
    bool Init(engine::Callback<void(int row)> onSelChange);

    void setData();  // gets the player's emote packets from the mall's script
    const std::vector<EmotionInfoData>& Packets() const { return m_packets; }
    void MarkRow(std::size_t row);

private:
    std::size_t CellCount(engine::TableView*) override { return m_packets.size(); }
    engine::Size CellSize(engine::TableView*) override { return {200, 64}; }
    engine::TableCell* CellAt(engine::TableView* table, std::size_t row) override;
    void OnCellTouched(engine::TableView* table, engine::TableCell* cell) override;

    std::vector<EmotionInfoData> m_packets;
    std::size_t m_selected = 0;
    engine::Strong<engine::TableView> m_list;
    engine::Callback<void(int)> m_onSelChange;
};

}
