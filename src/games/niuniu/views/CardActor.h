#pragma once
#include "engine/tree/Layer.h"
#include "games/niuniu/views/HandView.h"
#include "games/niuniu/wire/Records.h"
#include "ui/View.h"

namespace NiuNiu {

/// Deals the hands of a result and opens them: first those of the players, all at the same time, and then the banker's. At the end, it
/// sends `RoomEvent::kShowResult`. The local player's hand and the banker's are opened in a close-up. The private functions take screen
/// seats.
class CardActor : public engine::Layer {
public:
    static CardActor* Create(engine::Node* host) { return engine::Make<CardActor>(host); }
    using Layer::Init;
    bool Init(engine::Node* host);

    void OnGameResult(SeatIndex ownSeat, const GameResult& result);  // `result` must have a banker
    void Reset();

private:
    static constexpr int kOwnSeat = 0;

    void ShowHandCard(const tagHAND_CARD& hand, int seat);
    bool IsSpecialShow(int seat) const { return seat == kOwnSeat || seat == m_bankerSeat; }
    void BeginCloseUp(int seat);
    void EndCloseUp(int seat);
    void NiuTypeSound(int seat);
    void CheckCardKind();

    PvMobile::ui::View m_view;
    engine::Strong<engine::Node> m_closeUp;  // a child of `NiuNiuLayer`, in front of the table
    std::array<engine::Strong<HandView>, kSeats> m_hands;
    int m_bankerSeat = kSeats;
};

}
