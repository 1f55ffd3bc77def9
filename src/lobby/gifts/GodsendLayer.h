#pragma once
#include "core/time/TimedBool.h"
#include "engine/Events.h"
#include "lobby/pages/PopoverLayer.h"
#include "models/offers/GodsendModel.h"
#include "ui/View.h"

namespace engine {
class FlickAnimation;
struct Touch;
}

namespace PvMobile {

/// A pop-over with the gift that the platform offers. A tap claims the gift. The answer arrives through the events of a `GodsendMenu`,
/// which must exist, too. Message boxes wait until the pop-over closes, or until the claim is refused.
class GodsendLayer : public PopoverLayer {
public:
    static GodsendLayer* create(engine::Node& host) { return engine::Make<GodsendLayer>(host); }  // adds the hidden pop-over to `host`
    GodsendLayer();
    ~GodsendLayer() override;
    using PopoverLayer::Init;
    bool Init(engine::Node& host);

    void RunShow() override;  // does nothing if there is no offer
    void SetGodsendLayer(bool show);
    void MainProcess();  // must be called regularly; closes the pop-over if a claim gets no answer

protected:
    void OnExit() override;

private:
    enum Step { NONE, APPEAR, ENLARGE, DISAPPEAR, WAIT_FOR_PLAYER, LIGHT, NARROW, SHOW_MONEY, OVER };

    void ShowGift(const Pv2::GiftInfo& gift);
    void UpdateAnimation(int step);
    void OnTouchEnded(const engine::Touch& touch);
    void OnBtnRecvGift();
    void OnRecvGiftResult();
    void EndWait();

    std::shared_ptr<Pv2::GodsendModel> m_model;
    ui::View m_view;
    engine::Strong<engine::FlickAnimation> m_animation;  // null if its file is missing
    Velkor::TimedBool m_answerDue;
    engine::Subscription m_onResult, m_onTimeUp;
};

}
