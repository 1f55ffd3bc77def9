#pragma once
#include <string>

#include "app/gateway/LoginCode.h"
#include "app/names/LobbyLayerType.h"
#include "engine/Events.h"
#include "engine/tree/Layer.h"

class MaskLayer;

namespace PvMobile {

/// Base of the full-screen pages that the lobby switches between: slides in and out, and answers the back key.
/// The ends of its slides are events: its name + "EVENT_ENTER_SCREEN" or "EVENT_OUT_SCREEN", with the layer as `Node*`.
class SwitchLayer : public engine::Layer {
public:
    SwitchLayer(std::string name, LOBBY_LAYER_TYPE selfType);
    ~SwitchLayer() override;
    bool Init() override;

    // While a slide is running these two are ignored.
    virtual void RunShow();
    virtual void RunHide();
    bool IsAtRest() const { return m_slide == Slide::Idle; }  // shown or hidden
    // At once, for layers at rest.
    void Show();
    void Hide();

    /// What the page shows only while it is there; emptied when it leaves.
    void addChildDynamicLayer(engine::Node* node) { m_dynamicLayer->AddChild(node); }
    engine::Layer* GetDynamicLayer() const { return m_dynamicLayer; }

    const std::string& GetLayerName() const { return m_name; }
    virtual LOBBY_LAYER_TYPE getSelfLayerType() const { return m_selfType; }
    virtual LOBBY_LAYER_TYPE getLayerType() const { return m_type; }  // of another page: the lobby's switcher sets and reads it
    virtual void setLayerType(LOBBY_LAYER_TYPE type) { m_type = type; }

    /// Notices wait: one would tell of a win that this page hasn't shown yet, or cover the cards.
    virtual bool HoldsNotices() const { return false; }

    virtual void KeyBackClicked(engine::Object* sender);
    virtual void OnBackGame(engine::Object* sender);
    virtual void OnLeaveGame(engine::Object* sender);

protected:
    virtual void Create() {}       // about to be shown
    virtual void Destroy() {}      // hidden
    virtual void Update(float) {}  // every frame while it is visible and at rest
    virtual void OnEventEnterScreen(engine::Node* layer);
    virtual void OnEventOutScreen(engine::Node* layer);
    void OnFrame(float dt) override;
    bool OnTouchBegan(engine::Touch&) override { return false; }  // the lobby's top bar lies behind the page

    LoginCode m_loginCode;  // for what the page opens; its question ends as the page begins to leave, or the back key asks

private:
    enum class Slide { In = 0, Out = 1, Running = 2, Arrived = 3, Idle = 4 };

    void Leave();

    const std::string m_name;
    const LOBBY_LAYER_TYPE m_selfType;
    LOBBY_LAYER_TYPE m_type{};
    Slide m_slide = Slide::Idle;
    engine::Strong<MaskLayer> m_mask;  // while it slides in
    engine::Strong<engine::Layer> m_dynamicLayer;
    engine::Subscription m_onEntered, m_onOut, m_onBackKey;
};

}
