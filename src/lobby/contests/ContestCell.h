/*
 * Puts a contest card into a scrolling list and passes calls on to it. The cell keeps no contest
 * data of its own: reading or replacing the contest goes straight to the card, so the two can't
 * differ. `Init` creates the card, and everything else relies on it.
 */
#pragma once
#include "lobby/contests/ContestPanel.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

struct LobbyContestLayerCellEntry {
    engine::Size size;
};

/// A cell of `LobbyContestLayer`, the row of contest cards. It contains one card, whose callbacks get this cell as their argument.
class ContestCell : public BaseCell {
public:
    static ContestCell* create(const Pv2::PreRankingInfo& contest, bool enoughMoney, const LobbyContestLayerCellEntry& entry) {
        return engine::Make<ContestCell>(contest, enoughMoney, entry);
    }
    using BaseCell::Init;
    bool Init(const Pv2::PreRankingInfo& contest, bool enoughMoney, const LobbyContestLayerCellEntry& entry) {
        SetContentSize(entry.size);
        m_card = ContestPanel::create(contest, enoughMoney, entry.size);
        m_card->SetPosition(entry.size.At(0.5f, 0.5f));
        AddChild(m_card);
        return true;
    }

    // Binds the cell as the argument, so that a handler learns which cell, and through it which
    // contest, was chosen.
    void SetCallbackData(engine::Slot onInfo) { m_card->SetCallback({std::move(onInfo), this}); }
    void SetCallbackData(engine::Slot onJoin, bool enabled) { m_card->SetCallback({std::move(onJoin), this}, enabled); }
    void SetCallbackPlayerNews(engine::Slot onNews) { m_card->SetCallbackPlayerNews({std::move(onNews), this}); }
    void UpdateScoreDescription(const std::string& stakes) { m_card->UpdateScoreDescription(stakes); }
    void UpdateBetDescription(const std::string& bets) { m_card->UpdateBetDescription(bets); }

    const Pv2::PreRankingInfo& getPreRankingInfo() const { return m_card->getData(); }
    void setPreRankingInfo(Pv2::PreRankingInfo contest) { m_card->setData(std::move(contest)); }

    engine::Size GetCellSize() override { return ContentSize(); }
    void OnTouched() override {
        // The list reports a touch to the cell, and the card reacts to it only while touches are
        // enabled.
        if (getTouchEnable()) m_card->OnCellTouched();
    }

private:
    engine::Strong<ContestPanel> m_card;
};

}
