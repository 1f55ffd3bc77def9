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

/// The top bar's buttons for the store. Usually there is one large button. While there is a special offer, there are two small ones: for
/// the store and for the offer.
class DepositFavorMenu : public engine::Node, public Pv2::DepositFavorModelCallbacks {
public:
    /// The first argument isn't used, because the buttons send events to open their pages.
    static DepositFavorMenu* create(engine::Slot /*openDeposit*/, engine::Node* topBar) { return engine::Make<DepositFavorMenu>(topBar); }
    DepositFavorMenu();
    ~DepositFavorMenu() override;
    using Node::Init;
    bool Init(engine::Node* topBar);

    // These functions move the countdown's text down from its original place, and colour it. They do nothing while the text is hidden.
    void OnSetDepositFavorBtnPos(float lowerBy);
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
    std::map<std::string, engine::Strong<engine::Timeline>> m_timelines;  // animations by the name of their button
    bool m_isInOffer = false;
    int m_shownSecond = -1;
    float m_timeTextY = 0;
};

}
