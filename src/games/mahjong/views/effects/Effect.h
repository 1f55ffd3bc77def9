#pragma once
#include <array>

#include "games/mahjong/views/Scene.h"

namespace LumoMJ {

enum EffectKind {
    EFFECT_CHOW,
    EFFECT_PON,
    EFFECT_KONG,
    EFFECT_READY,
    EFFECT_WIN,
    EFFECT_SHOT,
    EFFECT_SELF_DRAW,
    EFFECT_FLOWER,
    EFFECT_COUNT
};

/// The animated word that appears at a seat, such as 碰 when its player claims a pung. This class is for the thirteen-tile game.
class Effect : public engine::Node {
public:
    bool Init() override;

    virtual void Play(int view, int effect, bool flag = false);
    virtual void showMaskBG(bool) {}
    engine::Node* getMaskBG() const { return m_mask; }
    void setMaskBG(engine::Node* mask) { m_mask = mask; }
    /// Sets the outfits of the players' figures, by screen seat.
    void SetSuits(const std::array<int, 4>& suits) { m_suits = suits; }

protected:
    virtual std::string NodeName(int effect) const;
    virtual std::string SceneOf(int view, int effect) const;

    std::array<std::array<Animated, EFFECT_COUNT>, 4> m_effects;
    std::array<int, 4> m_suits{301, 301, 301, 301};

private:
    engine::Strong<engine::Node> m_mask;
    const Animated* m_latest = nullptr;
};

/// The sixteen-tile game's animations. For a ready hand or a win, they also show the player's figure.
class Effect16 : public Effect {
public:
    bool Init() override;
    void Play(int view, int effect, bool flag = false) override;
    void showMaskBG(bool show) override { getMaskBG()->SetVisible(show); }

private:
    std::string NodeName(int effect) const override;
    std::string SceneOf(int view, int effect) const override;
    void PutFigureIn(int view, int effect);
};

}
