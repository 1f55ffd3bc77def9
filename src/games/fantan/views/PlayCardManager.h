#pragma once
#include <memory>

#include "games/fantan/rules/CardGen.h"
#include "games/table/views/DealFan.h"
#include "ui/View.h"

namespace Fantan {

class CoverPiles;
class HandCardsButton;
class SeaView;

/// The table top of one hand, and the player's side of it: which card he sends, automatic play, and the flight of every card.
class PlayCardManager : public engine::Node {
public:
    /// What he asks of the server.
    struct Requests {
        engine::Callback<void(Card)> play;
        engine::Callback<void(bool on)> automatic;
    };

    /// It reads the rules and never changes them.
    static PlayCardManager* Create(std::shared_ptr<const CardGen> rules, const Hand& cards, bool isAutomatic, Requests requests);
    PlayCardManager();
    ~PlayCardManager() override;

    void AssignCards(int view, Table::DealFan::SeatCards backs) { m_backs.at(view) = std::move(backs); }  // of another seat

    // His turn
    void RefreshHandCard(Cards playable);
    void TurnAlarm();
    void SendCardData();  // the chosen card, else the rules' choice; once a turn
    bool IsWaiting() const { return m_isWaiting; }

    // Automatic play. The buttons change at once, the flag when the server confirms.
    void ClickAutoPlay(bool on);
    void SetAutoPlay(bool on);
    bool IsAutoPlay() const { return m_isAutomatic; }

    /// A card that the rules have taken flies to its place. `closesUp`: its row does then.
    void ReceivePutCard(Card card, int view, bool closesUp);
    void SetEffectRunning(bool on) { m_effectRuns = on; }
    bool IsBusy() const { return m_cardFlies || m_effectRuns; }

private:
    void Initialize(const Hand& cards);
    void onClickAutoPlay();
    void ShowAutoPlay(bool on);
    Card ChooseCard() const;
    engine::Vec2 TakeFromSeat(Card card, int view);
    void PutCardFinish(Card card, int view, bool closesUp);

    std::shared_ptr<const CardGen> m_cardGen;
    Requests m_requests;
    PvMobile::ui::View m_view;
    engine::Strong<HandCardsButton> m_hand;
    engine::Strong<SeaView> m_sea;
    engine::Strong<CoverPiles> m_covers;
    std::array<Table::DealFan::SeatCards, kSeats> m_backs;
    Cards m_playable;
    bool m_isAutomatic = false;
    bool m_isWaiting = true;  // for his turn
    bool m_cardFlies = false, m_effectRuns = false;
};

}
