#pragma once
#include "games/mahjong/views/Players.h"
#include "ui/View.h"

namespace LumoMJ {

/// The props that the players use: announced after the deal; the own one then stays in a corner, with the time that it has left.
class TableProperty : public engine::Node {
public:
    bool Init() override;

    void SetPropertyStatus(const Tw16::TableItemStatus& status);
    bool Show();  // false: there was nothing to announce
    void Hide();

private:
    engine::LookItem& Item(int view);
    void Describe(const PvMobile::PropsInfo& prop, std::uint32_t endTime);
    void AnnounceOwn();
    void AnnounceOthers();
    void showTime();
    void SwitchClockVisible();
    void WriteOneGame();
    void UpdateTime();

    PvMobile::ui::View m_view;
    std::int64_t m_endTime = -1;  // seconds since 1970; 0: the prop lasts this game
    bool m_pending = false;
    bool m_timed = false;
};

}
