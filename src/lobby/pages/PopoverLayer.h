#pragma once
#include "app/names/LobbyLayerType.h"
#include "engine/tree/Node.h"

namespace PvMobile {

/// A panel over the present page of the lobby. Its tag is 1 once it has been shown.
class PopoverLayer : public engine::Node {
public:
    static PopoverLayer* create(LOBBY_LAYER_TYPE type);
    explicit PopoverLayer(LOBBY_LAYER_TYPE type);

    void Show();
    void Hide();  // and tells the lobby, which may show the next one

    // The same with whatever animation the panel has; nothing while it moves.
    virtual void RunShow();
    virtual void RunHide();
    virtual bool getMoving() const { return m_moving; }
    virtual LOBBY_LAYER_TYPE getLayerType() const { return m_type; }
    virtual LOBBY_LAYER_TYPE getNextLayerType() const { return m_nextType; }  // where the lobby goes when this has closed

protected:
    bool m_moving = false;
    LOBBY_LAYER_TYPE m_nextType = LOBBY_LAYER_MAIN;

private:
    const LOBBY_LAYER_TYPE m_type;
};

}
