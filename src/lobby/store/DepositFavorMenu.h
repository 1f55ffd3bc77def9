#pragma once
#include <map>

#include "engine/Events.h"
#include "engine/widgets/Widget.h"
#include "models/missions/DepositFavorModel.h"
#include "ui/View.h"

namespace engine {
class Timeline;
}

namespace PvMobile {

/// The top bar's way to the store: one large button, or a small one beside that of the offer while there is one.
class DepositFavorMenu : public engine::Node, public Pv2::DepositFavorModelCallbacks {
public:
    /// The buttons open their pages by events.
    static DepositFavorMenu* create(engine::Slot /*openDeposit*/, engine::Node* topBar) { return engine::Make<DepositFavorMenu>(topBar); }
    DepositFavorMenu();
    ~DepositFavorMenu() override;
    using Node::Init;
    bool Init(engine::Node* topBar);

    void OnSetDepositFavorBtnPos(float lowerBy);  // of the countdown, while it shows
    void OnSetDepositFavorBtnColor(engine::Rgb colour);

    void FavorTimeStart() override;
    void FavorTimeEnd() override;
    void RequestCloseMsg() override;

protected:
    void OnFrame(float) override { RefreshRemainingSeconds(); }

private:
    void InitButton(const std::string& name, engine::Event<> opens);
    void OnButtonTouch(const std::string& name, engine::Event<> opens, engine::WidgetTouch touch);
    void ChangeFavorBtnAct(float seconds);
    void RefreshRemainingSeconds();

    ui::View m_view;
    std::map<std::string, engine::Strong<engine::Timeline>> m_timelines;  // by button
    bool m_isInOffer = false;
    int m_shownSecond = -1;
    float m_timeTextY = 0;
};

}
