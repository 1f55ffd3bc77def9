#pragma once
#include "engine/tree/Layer.h"

namespace NiuNiu {

/// The pay table, which covers the game. Hidden at first.
class OddsTable : public engine::Layer {
public:
    /// Adds the pay table to `host`, and the icon that opens it.
    static OddsTable* Create(engine::Node* host) { return engine::Make<OddsTable>(host); }
    using Layer::Init;
    bool Init(engine::Node* host);

private:
    void OnButtonClick() { SetVisible(true); }
    void OnCloseClick() { SetVisible(false); }
    void OnNoteClick();
};

}
