#pragma once
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/views/results/ExperienceCount.h"
#include "ui/View.h"
#include "ui/buttons/AnimButton.h"

namespace LumoMJ {

struct FinalResultOrder {
    int playerIndex = 0;
    int money = 0;
    int contestScore = 0;
    int bonus = 0;
    int slot = 0;  // the player's screen seat
};

/// The final result of a game: what each player has won or lost. It also asks the local player whether they want another game.
class FinalResultLayer : public engine::Node {
public:
    enum MenuIndex { Continue, Leave };

    bool Init() override;

    void InitOrderData(const std::vector<FinalResultOrder>& orders);  // `orders` must contain all four players
    void ShowExp() { m_experience.ShowExp(); }
    void SetVisibleExp(bool visible) { m_experience.SetVisible(visible); }
    void FinalResultHandler();                                         // asks about another game, or says that the player must leave
    void SetPlayerState(int playerIndex, const std::string& picture);  // `picture` is a full path
    void SetDepictionText(const std::string& text);
    void SetButtonVisible(bool leave, bool playOn, bool acknowledge);
    void RequestPhoto() { m_photos.RequestPhoto(); }

    void OpenClock(bool visible, int seconds);
    void CloseClock();
    void FinalResultTimeOut();

    void ContinueGame();
    void FinalResultOK();  // declines another game and leaves the table
    static void SendOxMsgProtocol(bool playOn);
    void ClearFinalResult();

protected:
    void OnExit() override;

private:
    struct Slot {
        engine::Strong<engine::Node> panel;
        Animated money, role, winIcon;
    };

    void BuildSlot(int slot);
    void BuildButtons();
    void FillSlot(const FinalResultOrder& order, bool amongFriends);
    void CheckRatingPrize(const FinalResultOrder& order);
    void Celebrate(int topSlot);
    void ShowGains();
    void EnableButtons(bool on);
    void Ask(const std::string& question);
    void TellAndLeave(const std::string& text);
    void OnClickMenu(engine::Object* sender);
    void CountSec();

    engine::Strong<engine::Node> m_root;
    std::array<Slot, kSeats> m_slots;  // by screen seat
    PvMobile::ui::View m_view;
    engine::Strong<PvMobile::AnimButton> m_continue, m_acknowledge;
    ExperienceCount m_experience;
    SeatPhotos m_photos{"E_PS_FINAL_RESULT_USER_INFO_PHOTO", SeatPhotos::ByView};
    int m_seconds = 0;
    bool m_hasRatingPrize = false;
};

}
