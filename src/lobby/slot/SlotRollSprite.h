#pragma once
#include <array>
#include <optional>

#include "engine/tree/Node.h"
#include "models/wire/chance/SlotRecords.h"

namespace PvMobile {

/// One reel of the slot machine. Its symbols move down through a window, one after another.
class SlotRollSprite : public engine::Node {
public:
    static SlotRollSprite* create() { return engine::Make<SlotRollSprite>(); }
    bool Init() override;

    void Run(float step);  // `step` is the time from one symbol to the next, in seconds
    /// Stops the reel at this symbol. Until it comes, the reel rolls on, and slows down over the last one or two symbols.
    void AnchorSymbol(Pv2::SlotSymbol symbol) { m_target = symbol % Pv2::kSlotSymbols; }

    bool IsStopped() const { return m_stopped; }
    Pv2::SlotSymbol GetSymbol() const { return m_current; }

private:
    void RunSlotAction();

    std::array<engine::Strong<engine::Node>, Pv2::kSlotSymbols> m_symbols;
    Pv2::SlotSymbol m_current = 0;
    std::optional<Pv2::SlotSymbol> m_target;
    float m_step = 0;
    bool m_slowing = false, m_stopped = true;
};

}
