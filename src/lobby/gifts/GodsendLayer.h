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

/// Presents the gift that is on offer, and claims it at a tap. It hears of the answer through a `GodsendMenu`.
/// Message boxes wait while it shows.
class GodsendLayer : public PopoverLayer {
public:
    static GodsendLayer* create(engine::Node& host) { return engine::Make<GodsendLayer>(host); }  // added to it, and hidden
    GodsendLayer();
    ~GodsendLayer() override;
    using PopoverLayer::Init;
    bool Init(engine::Node& host);

    void RunShow() override;  // nothing without an offer
    void SetGodsendLayer(bool show);
    void MainProcess();  // every frame, by its host: it closes when a claim gets no answer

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
    engine::Strong<engine::FlickAnimation> m_animation;  // may be null
    Velkor::TimedBool m_answerDue;
    engine::Subscription m_onResult, m_onTimeUp;
};

}
