#pragma once
#include "engine/tree/Layer.h"
#include "games/niuniu/views/HandView.h"
#include "games/niuniu/wire/Records.h"
#include "ui/View.h"

namespace NiuNiu {

/// Deals the hands of a result and opens them: the players' together, then the banker's, after which the scene shows the money.
/// The own hand and the banker's come close for it. Seats are relative ones.
class CardActor : public engine::Layer {
public:
    static CardActor* Create(engine::Node* host) { return engine::Make<CardActor>(host); }
    using Layer::Init;
    bool Init(engine::Node* host);

    void OnGameResult(SeatIndex ownSeat, const GameResult& result);  // it has a banker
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
    engine::Strong<engine::Node> m_closeUp;  // over the table, on the host
    std::array<engine::Strong<HandView>, kSeats> m_hands;
    int m_bankerSeat = kSeats;
};

}
