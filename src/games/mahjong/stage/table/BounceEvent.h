#pragma once
#include <string>

#include "engine/tree/Layer.h"
#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

/// Banners about a special prize, which a player gets for winning the round under a certain condition. They appear at the start and at the
/// end of the round.
class BounceEvent : public engine::Layer {
public:
    enum Phase { Announcement, Outcome };

    static BounceEvent* Create() { return engine::Make<BounceEvent>(); }

    void OnNotifyBounce(const Mj::BounceNotice& notice);
    void OnGainBounce(const Mj::BounceGain& gain);
    void ShowHopLarkEffect(Phase phase);  // does nothing if the server hasn't announced a prize for this round
    void RemoveHopLarkEffect() { RemoveAllChildren(); }

private:
    engine::Node* AddBanner();
    void ShowResult();

    bool m_isAnnounced = false;
    std::string m_condition, m_prize;
    Mj::BounceGain m_gain;
};

}
