/*
 * Shows a layer that slides in by RunShow and leaves by itself. Its content is added in Create,
 * and Update adds up the time until it calls RunHide after 0.4 seconds.
 */
#include "engine/pictures/Sprite.h"
#include "gallery/Page.h"
#include "ui/layers/SwitchLayer.h"
#include "ui/layout/DisplayFix.h"

using namespace engine;
using PvMobile::LOBBY_LAYER_TYPE;
using PvMobile::SwitchLayer;

namespace gallery {

namespace {

class Sliding : public SwitchLayer {
public:
    Sliding() : SwitchLayer("Sliding", LOBBY_LAYER_TYPE{5}) {}

protected:
    void Create() override {
        addChildDynamicLayer(ColourLayer::Create({60, 100, 80}));
        gallery::Show(*GetDynamicLayer(), Sprite::Create("Gallery/Panel_1.png"), PvMobile::DisplayFix::Center(), "made when it came");
    }
    void Update(float dt) override {
        m_rested += dt;
        if (m_rested > 0.4f) RunHide();
    }

private:
    float m_rested = 0;
};

}

static const Page sliding(
    "A page that slides in and out",
    [](Node& page) {
        auto* layer = Make<Sliding>();
        // Starts hidden, so that RunShow is what brings it into view.
        layer->SetVisible(false);
        page.AddChild(layer);
        layer->RunShow();
    },
    0.6f);

}
