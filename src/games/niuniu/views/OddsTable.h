#pragma once
#include "engine/tree/Layer.h"

namespace NiuNiu {

/// What each kind of hand pays, over the table. Hidden at first.
class OddsTable : public engine::Layer {
public:
    /// It puts itself and the icon that opens it on the host.
    static OddsTable* Create(engine::Node* host) { return engine::Make<OddsTable>(host); }
    using Layer::Init;
    bool Init(engine::Node* host);

private:
    void OnButtonClick() { SetVisible(true); }
    void OnCloseClick() { SetVisible(false); }
    void OnNoteClick();
};

}
