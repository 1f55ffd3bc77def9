#pragma once
#include <map>
#include <memory>

#include "models/wire/chance/SlotRecords.h"
#include "ui/View.h"
#include "ui/layers/SwitchLayer.h"

namespace Pv2 {
class PokerSlotModel;
}

namespace PvMobile {

/// The slot machine's pay table for the current bet. It keeps the amounts that were valid when it was created.
class RewardLayer : public SwitchLayer {
public:
    static RewardLayer* create(std::shared_ptr<Pv2::PokerSlotModel> model) { return engine::Make<RewardLayer>(std::move(model)); }
    RewardLayer();
    ~RewardLayer() override;
    using SwitchLayer::Init;
    bool Init(std::shared_ptr<Pv2::PokerSlotModel> model);

    std::uint32_t CalculateAward(Pv2::PokerSlotMode mode, Pv2::SlotSymbol symbol, std::uint32_t count) const;
    void RunShow() override;
    void RunHide() override;
    void KeyBackClicked(engine::Object*) override {}  // `SlotLayer` gets the same event, and handles it

private:
    void UpdatePage();

    std::shared_ptr<Pv2::PokerSlotModel> m_model;
    ui::View m_view;
    engine::Strong<MaskLayer> m_shade;
    std::vector<engine::Strong<engine::Label>> m_labels;
    std::map<Pv2::PokerSlotMode, std::vector<std::uint32_t>> m_values;  // the amounts for `m_labels`, in the same order
};

}
