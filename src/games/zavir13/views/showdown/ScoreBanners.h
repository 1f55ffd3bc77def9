#pragma once
#include "games/zavir13/rules/Showdown.h"
#include "ui/View.h"

namespace Zavir13 {

/// The local player's points at the showdown: a banner for each pile that has been shown, and the total.
class ScoreBanners : public engine::Node {
public:
    static ScoreBanners* Create() { return engine::Make<ScoreBanners>(); }
    bool Init() override;

    void ShowPile(int pile, const Showdown& showdown);
    void ShowTotalPile(const Showdown& showdown);  // shows the player's total points, as the server counts them

private:
    void ShowTotal(int total, float fontSize);

    PvMobile::ui::View m_view;
    int m_runningTotal = 0;
};

}
