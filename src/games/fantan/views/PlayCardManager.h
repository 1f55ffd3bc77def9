#pragma once
#include <memory>

#include "games/fantan/rules/CardGen.h"
#include "games/table/views/DealFan.h"
#include "ui/View.h"

namespace Fantan {

class CoverPiles;
class HandCardsButton;
class SeaView;

/// The cards of one round: the local player's hand, the rows, and the covered cards. It decides which card is sent, has the buttons for
/// automatic play, and moves every played card to its place.
class PlayCardManager : public engine::Node {
public:
    /// Called to send the local player's requests to the server.
    struct Requests {
        engine::Callback<void(Card)> play;
        engine::Callback<void(bool on)> automatic;
    };

    /// The play stage keeps `rules` up to date; this class only reads them.
    static PlayCardManager* Create(std::shared_ptr<const CardGen> rules, const Hand& cards, bool isAutomatic, Requests requests);
    PlayCardManager();
    ~PlayCardManager() override;

    /// Takes over the card backs that were dealt to an opponent.
    void AssignCards(int view, Table::DealFan::SeatCards backs) { m_backs.at(view) = std::move(backs); }

    // The local player's turn
    void RefreshHandCard(Cards playable);
    void TurnAlarm();     // begins the local player's turn
    void SendCardData();  // sends the chosen card, or else one that the rules choose; works only once in a turn
    bool IsWaiting() const { return m_isWaiting; }

    // Automatic play. The buttons change at once, but `IsAutoPlay` only when the server has confirmed it.
    void ClickAutoPlay(bool on);
    void SetAutoPlay(bool on);
    bool IsAutoPlay() const { return m_isAutomatic; }

    /// Moves a card to its place. The rules must already contain the play. If `closesUp` is true, the cards of its row then move together.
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
    bool m_isWaiting = true;  // true until the local player's next turn
    bool m_cardFlies = false, m_effectRuns = false;
};

}
