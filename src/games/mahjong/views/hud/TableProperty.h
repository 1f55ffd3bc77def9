#pragma once
#include "games/mahjong/views/Players.h"
#include "ui/View.h"

namespace LumoMJ {

/// Announces after the deal which props the players use. The local player's prop then stays in a corner. Touching it shows how long it
/// lasts.
class TableProperty : public engine::Node {
public:
    bool Init() override;

    void SetPropertyStatus(const Tw16::TableItemStatus& status);
    bool Show();  // returns false if there is nothing to announce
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
    std::int64_t m_endTime = -1;  // seconds since 1970; 0 if the prop lasts one game, -1 before the player's first prop
    bool m_pending = false;
    bool m_timed = false;
};

}
