#pragma once
#include "core/FiniteState.h"
#include "engine/pictures/Sprite.h"
#include "games/mahjong/views/Players.h"

namespace LumoMJ {

/// The part of the HUD that shows the player at each screen seat. The opponents' panels are only visible while the player touches an
/// opponent.
class SeatPanels {
public:
    enum PLAYER_INFO { PLAYER_INFO_NONE, PLAYER_INFO_SHOWN, PLAYER_INFO_HIDDEN };

    engine::Node* GetSeatPanel(int view) const { return m_seats[view].panel; }

    void setNickName(int view, const std::wstring& name);
    void setMoney(int view, std::int64_t money);
    void setMoneyDiff(int view, std::int64_t diff);
    void setZeroMoney();
    void setSelfNickNameAndMoney(const std::wstring& name, std::int64_t money, std::int64_t diff);
    void ChangeFreeCoin();  // hides the money, for friends' tables
    void setLevel(int view, int level);
    void SetTitle(int view, int title);
    void PlayerInfoWind(int view, int wind);
    void RequestPhoto() { m_photos.RequestPhoto(); }

    /// `picture` is a full path, or a path in the game's folder from "Img/" on.
    void PlayerInfoSmallMark(int view, const std::string& picture);
    void PlayerInfoSmallMarkLevel(int view, int streak);
    void ClearMark();

    void OpenBrokenInfo(int view) { ShowLostLink(view, true); }
    void CloseBrokenInfo(int view) { ShowLostLink(view, false); }
    void ClearLostLink();

    void ShowGameProps();
    void ClearGamePropsIcon();

    void PlayerInfoClose(bool animated);
    void ShowTableInfo(bool show);  // despite the name, true only hides the local player's name, level and title

protected:
    ~SeatPanels() = default;
    void BuildSeats(engine::Node& root);
    /// Shows or hides the opponents' panels. Returns false if they already are in that state.
    bool FadeOthers(PLAYER_INFO to);

private:
    struct Seat {
        engine::Strong<engine::Node> panel;
        engine::Strong<engine::Sprite> title;
        engine::Strong<engine::Node> lostLink;  // null for the local player
    };

    void ShowLostLink(int view, bool show);
    void Write(int view, const char* name, const std::string& text);

    std::array<Seat, kSeats> m_seats;
    SeatPhotos m_photos{"E_PS_USER_INFO_PHOTO", SeatPhotos::ByView};
    Velkor::FiniteState<PLAYER_INFO> m_others;
    std::int64_t m_ownMoney = 0;
};

}
