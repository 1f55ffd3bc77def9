#pragma once
#include <string>

#include "app/gateway/LoginCode.h"
#include "app/names/LobbyLayerType.h"
#include "engine/Events.h"
#include "engine/tree/Layer.h"

class MaskLayer;

namespace PvMobile {

/// Base of the full-screen pages that the lobby switches between: slides in and out, and answers the back key.
/// At the end of a slide, the page sends an event with itself as `Node*`. The event is called "EVENT_ENTER_SCREEN" or
/// "EVENT_OUT_SCREEN", with the page's name in front.
class SwitchLayer : public engine::Layer {
public:
    SwitchLayer(std::string name, LOBBY_LAYER_TYPE selfType);
    ~SwitchLayer() override;
    bool Init() override;

    // Slide the page in or out. Ignored during a slide.
    virtual void RunShow();
    virtual void RunHide();
    bool IsAtRest() const { return m_slide == Slide::Idle; }  // false during a slide
    // Show or hide the page without a slide. Not allowed during a slide.
    void Show();
    void Hide();

    /// Adds a node that is only needed while the page is shown. It is removed when the page is hidden.
    void addChildDynamicLayer(engine::Node* node) { m_dynamicLayer->AddChild(node); }
    engine::Layer* GetDynamicLayer() const { return m_dynamicLayer; }

    const std::string& GetLayerName() const { return m_name; }
    virtual LOBBY_LAYER_TYPE getSelfLayerType() const { return m_selfType; }
    virtual LOBBY_LAYER_TYPE getLayerType() const { return m_type; }  // the page that follows when this one is closed
    virtual void setLayerType(LOBBY_LAYER_TYPE type) { m_type = type; }

    /// True while notices must wait, because they would reveal a result that the page hasn't shown yet, or cover the cards.
    virtual bool HoldsNotices() const { return false; }

    virtual void KeyBackClicked(engine::Object* sender);
    virtual void OnBackGame(engine::Object* sender);
    virtual void OnLeaveGame(engine::Object* sender);

protected:
    virtual void Create() {}       // called before the page is shown
    virtual void Destroy() {}      // called when the page is hidden
    virtual void Update(float) {}  // called every frame while the page is visible and doesn't slide
    virtual void OnEventEnterScreen(engine::Node* layer);
    virtual void OnEventOutScreen(engine::Node* layer);
    void OnFrame(float dt) override;
    bool OnTouchBegan(engine::Touch&) override { return false; }  // touches must reach the lobby's top bar, which is behind the page

    /// The request for the login code with which this page opens web pages. It ends when the page starts to slide out or handles the back
    /// key.
    LoginCode m_loginCode;

private:
    enum class Slide { In = 0, Out = 1, Running = 2, Arrived = 3, Idle = 4 };

    void Leave();

    const std::string m_name;
    const LOBBY_LAYER_TYPE m_selfType;
    LOBBY_LAYER_TYPE m_type{};
    Slide m_slide = Slide::Idle;
    engine::Strong<MaskLayer> m_mask;  // keeps touches from what is behind the page while it slides in
    engine::Strong<engine::Layer> m_dynamicLayer;
    engine::Subscription m_onEntered, m_onOut, m_onBackKey;
};

}
