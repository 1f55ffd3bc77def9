#pragma once
#include <string>

#include "engine/tree/Layer.h"
#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

/// The platform's prize for reaching something in a hand: its banners at the hand's start and end.
class BounceEvent : public engine::Layer {
public:
    enum Phase { Announcement, Outcome };

    static BounceEvent* Create() { return engine::Make<BounceEvent>(); }

    void OnNotifyBounce(const Mj::BounceNotice& notice);
    void OnGainBounce(const Mj::BounceGain& gain);
    void ShowHopLarkEffect(Phase phase);  // only between a notice and its outcome
    void RemoveHopLarkEffect() { RemoveAllChildren(); }

private:
    engine::Node* AddBanner();
    void ShowResult();

    bool m_isAnnounced = false;
    std::string m_condition, m_prize;
    Mj::BounceGain m_gain;
};

}
