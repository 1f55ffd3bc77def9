#pragma once
#include "engine/tree/Node.h"
#include "ui/View.h"

namespace Table {

/// Places are fractions of the row's ground.
struct ResultRowLook {
    engine::Vec2 head = {0.09f, 0.55f};
    engine::Vec2 name = {0.09f, 0.005f}, nameAnchor = {0.5f, 0};
    engine::Vec2 coin = {0.824f, 0.2f};
    engine::Vec2 amount = {0.92f, 0.2f};
    engine::Vec2 bankrupt = {0.91f, 0.62f};
    int bankruptZ = 0;
};

/// One player's row of a round's result: who he is, and what he has won. The row's position is the middle of its lower edge.
/// A game derives from it or fills it, and puts its cards and stamps on the ground.
class ResultRow : public engine::Node {
public:
    static ResultRow* Create() { return engine::Make<ResultRow>(); }

    /// In place of all that was in it. `leads`: head and texts are those of the first row, which is mostly the own one.
    void Build(const ResultRowLook& look, bool isOwn, bool leads, const std::string& nickname, std::int64_t amount);
    engine::Node& Ground() { return m_view.Node("ground"); }

    void ShowBankruptAct(float delay, engine::Callback<void()> onHit = {});
    void ShowStars(float delay);       // the winner's
    engine::Vec2 GetAvatarPosition();  // in the world; zero before it is built

private:
    ResultRowLook m_look;
    PvMobile::ui::View m_view;
};

}
