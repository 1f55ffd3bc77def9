#pragma once
#include "games/fantan/wire/PlayRecords.h"
#include "games/table/views/DealFan.h"

namespace Fantan {

/// Shows the deal of a round, and a banner with the suit of the door card.
class Dealer : public Table::DealFan {
public:
    static Dealer* Create() { return engine::Make<Dealer>(); }
    bool Init() override;

    void SetCardData(const tagFT_SERVER_PLAY_BASE& deal);
    void Dealing(engine::Callback<void()> onTurnCardEnd);
    void Finish();  // calls `onTurnCardEnd` at once

private:
    void ShowDealBanner();

    Card m_doorCard = 0;
    Hand m_handBytes{};
};

}
