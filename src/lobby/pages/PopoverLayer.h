#pragma once
#include "app/names/LobbyLayerType.h"
#include "engine/tree/Node.h"

namespace PvMobile {

/// A panel in front of the lobby's current page. Its tag is 0 until it has been shown, and 1 after that.
class PopoverLayer : public engine::Node {
public:
    static PopoverLayer* create(LOBBY_LAYER_TYPE type);
    explicit PopoverLayer(LOBBY_LAYER_TYPE type);

    void Show();
    void Hide();  // also tells the lobby, which may then show the next pop-over

    // `RunShow` and `RunHide` do the same as `Show` and `Hide`, with an animation if the derived class has one. `PopoverLayer`'s own
    // versions do nothing while `getMoving` is true, that is from `RunShow` until `Hide`.
    virtual void RunShow();
    virtual void RunHide();
    virtual bool getMoving() const { return m_moving; }
    virtual LOBBY_LAYER_TYPE getLayerType() const { return m_type; }
    virtual LOBBY_LAYER_TYPE getNextLayerType() const { return m_nextType; }  // the page that opens if this pop-over sends `kSwitchLayer`

protected:
    bool m_moving = false;
    LOBBY_LAYER_TYPE m_nextType = LOBBY_LAYER_MAIN;

private:
    const LOBBY_LAYER_TYPE m_type;
};

}
