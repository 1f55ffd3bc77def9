#pragma once
#include "games/table/views/SeatLayer.h"
#include "games/zavir13/rules/Card.h"
#include "ui/View.h"

namespace PvMobile {
class CountDownBar;
}

namespace Zavir13 {

class DoorCards;
class PlayerManager;

/// The four players around the table with their money, the opponents' clocks, a bar with the table's settings, and the door cards.
class ProfileManager : public Table::SeatLayer {
public:
    static ProfileManager* Create(std::shared_ptr<const PlayerManager> players) { return engine::Make<ProfileManager>(std::move(players)); }
    ProfileManager();
    ~ProfileManager() override;
    using SeatLayer::Init;
    bool Init(std::shared_ptr<const PlayerManager> players);

    // What the table shows in the course of a game
    void Reset();
    void SetTableTexts(const std::string& theme, const std::string& round, const std::string& pileScore);
    void Initialize();  // call it when the players are known
    void SetFadeEffect(bool fadeIn, bool showAll) override;
    /// If `able` is true, shows the door cards, and lets the player hold a finger on an opponent's avatar to see more about all players.
    void SetIsAble(bool able);
    void ShowDoorCard(Card door, int multiplier);
    void ShowCrown();
    void SetRoundResultPosition(const std::vector<engine::Vec2>& places);
    void UpdateProfile();  // moves the avatars back from the round's result to the table
    void SetFinalResultPosition(const std::vector<engine::Vec2>& places);

    // The opponents' clocks
    void ShowWaiting(float seconds);
    void ShowRandomExtended();  // gives a random opponent more time, but only on the screen
    void SetExtend(Table::PlayerId id, float seconds);
    void DisableCountdown(int seat);
    void DisableCountdown();

private:
    struct Seat {
        PvMobile::ui::View view;
        engine::Strong<PvMobile::CountDownBar> countdown;
    };

    void CreatePlayerInfo(int seat);
    void CreateCountdown(int seat);
    void CreateInfoBar();
    void SetPlayerNickname();
    void SetPlayerMoney();
    void Extend(int seat, float seconds);
    void HidePanels();
    bool IsOver() const;

    std::shared_ptr<const PlayerManager> m_playerManager;
    std::array<Seat, Table::kSeats> m_seats;
    PvMobile::ui::View m_infoBar;
    engine::Strong<DoorCards> m_doorCards;
    bool m_isReady = false, m_isShowFinalResult = false;
};

}
