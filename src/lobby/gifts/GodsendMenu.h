#pragma once
#include "engine/Events.h"
#include "engine/tree/Layer.h"
#include "models/offers/GodsendModel.h"

namespace engine {
class FlickAnimation;
}

namespace PvMobile {

inline constexpr engine::Event<> kGodsendGiftResult{"GODSEND_EVENT_GIFT_RESULT"};
inline constexpr engine::Event<> kGodsendGiftTimeUp{"GODSEND_EVENT_GIFT_TIME_UP"};

/// The icon that shows that the platform offers a gift. Hidden at first. It listens to the gift model, and sends events for the result of a
/// claim and for the end of the offer.
class GodsendMenu : public engine::Layer, public Pv2::GodsendModelCallbacks {
public:
    static GodsendMenu* create(engine::Slot onTap) { return engine::Make<GodsendMenu>(std::move(onTap)); }
    GodsendMenu();
    ~GodsendMenu() override;
    using Layer::Init;
    bool Init(engine::Slot onTap);

    bool IsHaveGodsendGift() const { return m_model->IsRecvGiftNotice() && m_model->GetIsGiftTime(); }
    void SetGodsendMenu(bool show) { SetVisible(show); }

    void OnRecvGiftInfo() override;
    void OnRecvGiftResult() override;
    void OnGiftTimeUp() override { engine::Events::Send(kGodsendGiftTimeUp); }

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch&) override { Press(false); }

private:
    bool IsTouch(const engine::Touch& touch) const;
    void Press(bool pressed);

    engine::Slot m_onTap;
    std::shared_ptr<Pv2::GodsendModel> m_model;
    engine::Strong<engine::FlickAnimation> m_icon;
    bool m_pressed = false;
};

}
