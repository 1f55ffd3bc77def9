#pragma once
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/Scene.h"
#include "ui/View.h"

class MaskLayer;

namespace LumoMJ {

enum Result_State { RESULT_NOTHING = 0, RESULT_SHOOTER = 3, RESULT_WINNER = 4, RESULT_SELF_DRAWN = 5 };

/// The result of a round: the patterns of the winning hand with their tai, what each player has won or lost, and all hands face up.
class ResultLayer : public engine::Node {
public:
    ResultLayer();
    ~ResultLayer() override;
    bool Init() override;

    void SetHuList(const std::vector<std::string>& names, const std::vector<int>& tai);
    void SetResultPlayer(int seat, int money, Result_State state);
    void PlayerResultShowMJ();  // shows all hands; a kong from which the winner took `Win_Card` has only three tiles
    void ShowResultMj(const tagPLAYER_ori& player);
    void SetStreamBureau();  // shows for three seconds that the round is drawn (流局)
    void RequestPhoto() { m_photos.RequestPhoto(); }

    void ShowOkButton();
    void HideOkButton();
    void CloseResult();

    bool m_ok = false;  // the player has pressed the OK button

private:
    void ShowWinds();
    void ShowBanker(engine::Node& panel);
    void ShowProp(engine::Node& panel, const tagPLAYER_ori& player, int money);
    void OnResultOk();
    void HintEffectCallBack();

    engine::Strong<MaskLayer> m_mask;
    engine::Strong<engine::Node> m_root, m_tiles;
    std::array<engine::Strong<engine::Node>, kSeats> m_panels;  // by server seat
    PvMobile::ui::View m_view;
    Animated m_waiting, m_winds, m_drawnHand;
    SeatPhotos m_photos{"E_PS_RESULT_USER_INFO_PHOTO", SeatPhotos::BySeat};
};

}
