/*
 * Rolls one reel: each RunSlotAction moves the current symbol out below and the next one in from
 * above, and the leaving symbol's action calls it again. This chain runs until the symbol set by
 * AnchorSymbol has come and RunSlotAction starts no further step. m_current already names the
 * coming symbol while it still moves.
 */
#include "lobby/slot/SlotRollSprite.h"

#include "app/names/SharedNames.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/tree/ClippingNode.h"
#include "ui/Sounds.h"
#include "ui/motion/SheetLoan.h"

namespace PvMobile {
namespace {

using namespace engine;
using Pv2::kSlotSymbols;

constexpr float kHalfWindow = 81, kAbove = 138, kBelow = -152;
constexpr float kSlowestStep = 1.5f;
constexpr std::uint32_t kSlowsWithin = 3;  // the reel slows down if the wanted symbol is fewer than this many steps away

}

bool SlotRollSprite::Init() {
    const float half = Screen::Points(kHalfWindow);
    Node* window = ClippingRectNode::Create({-half, -half, 2 * half, 2 * half});
    AddChild(window);
    SheetLoan sheet;
    sheet.Add("CommonResource/Slot/RodItem/Rod_Item.plist");
    for (Pv2::SlotSymbol symbol = 0; symbol < kSlotSymbols; ++symbol) {
        m_symbols[symbol] = Sprite::Create(Velkor::Sprintf("Rod_Item%02d.png", symbol));
        m_symbols[symbol]->SetVisible(symbol == m_current);
        window->AddChild(m_symbols[symbol]);
    }
    return true;
}

void SlotRollSprite::Run(float step) {
    StopAllActions();
    m_step = step;
    m_target.reset();
    m_slowing = false;
    // Only a stopped reel needs a start; on a rolling one, another call would begin a second chain
    // of steps.
    if (std::exchange(m_stopped, false)) RunSlotAction();
}

void SlotRollSprite::RunSlotAction() {
    if (m_slowing && m_target == m_current) {
        m_stopped = true;
        PlaySound(SoundFile("CommonResource/Sound/Slot/SlotStopRoll.mp3"));
        return;
    }
    // The steps still to go are counted around the end of the list: with ten symbols, from 9 to 1
    // is (1 + 10 - 9) % 10 = 2. A step of 0.1 then becomes 0.2, and 0.4 for the last one.
    const bool isNear = m_target && *m_target != m_current && (*m_target + kSlotSymbols - m_current) % kSlotSymbols < kSlowsWithin;
    if (isNear && m_step < kSlowestStep) {
        m_step *= 2;
        m_slowing = true;
    }

    Node& leaving = *m_symbols[m_current];
    leaving.StopAllActions();
    leaving.RunAction(Sequence({MoveTo(m_step, {0, Screen::Points(kBelow)}), HideNode(), Call({this, &SlotRollSprite::RunSlotAction})}));
    m_current = (m_current + 1) % kSlotSymbols;
    Node& coming = *m_symbols[m_current];
    coming.SetPosition(0, Screen::Points(kAbove));
    coming.SetVisible(true);
    coming.RunAction(MoveTo(m_step, {}));
}

}
