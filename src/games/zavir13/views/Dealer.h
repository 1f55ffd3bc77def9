/*
 * Declares the node that stores a hand from the server and later deals it; the animation comes
 * from DealFan.
 */
#pragma once
#include "games/table/views/DealFan.h"
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/wire/PlayRecords.h"

namespace Zavir13 {

/// Shows the deal of a round.
class Dealer : public Table::DealFan {
public:
    static Dealer* Create() { return engine::Make<Dealer>(); }
    ~Dealer() override;
    bool Init() override;

    void SetCardData(const tagPK13_SERVER_PLAY_BASE& deal);
    void Dealing(engine::Callback<void()> onTurnCardEnd);

private:
    void ShowDealBanner();

    // Holds the hand between SetCardData and Dealing.
    Hand m_cards{};
};

}
