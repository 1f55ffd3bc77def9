#pragma once
#include "engine/tree/Node.h"
#include "ui/View.h"

namespace Table {

/// Places are fractions of the row's background (see `Ground`).
struct ResultRowLook {
    engine::Vec2 head = {0.09f, 0.55f};
    engine::Vec2 name = {0.09f, 0.005f}, nameAnchor = {0.5f, 0};
    engine::Vec2 coin = {0.824f, 0.2f};
    engine::Vec2 amount = {0.92f, 0.2f};
    engine::Vec2 bankrupt = {0.91f, 0.62f};
    int bankruptZ = 0;
};

/// One player's row in the result of a round: the frame for the avatar, the nickname, and the money won or lost. The row's position is the
/// middle of its lower edge. Games derive from this class and add their cards and stamps to `Ground`.
class ResultRow : public engine::Node {
public:
    static ResultRow* Create() { return engine::Make<ResultRow>(); }

    /// Replaces the row's content. With `leads`, frame and texts have the brighter look of the first row.
    void Build(const ResultRowLook& look, bool isOwn, bool leads, const std::string& nickname, std::int64_t amount);
    engine::Node& Ground() { return m_view.Node("ground"); }

    void ShowBankruptAct(float delay, engine::Callback<void()> onHit = {});
    void ShowStars(float delay);       // adds the winner's stars, which appear after the delay
    engine::Vec2 GetAvatarPosition();  // in world coordinates; (0, 0) before `Build`

private:
    ResultRowLook m_look;
    PvMobile::ui::View m_view;
};

}
