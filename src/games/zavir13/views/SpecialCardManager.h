#pragma once
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/views/QuestionPanel.h"

namespace Zavir13 {

/// Asks whether a special whole hand shall be shown as it is. After ten seconds the answer is yes.
class SpecialCardManager : public engine::Node {
public:
    struct Calls {
        engine::Callback<bool()> mayDeclare;
        engine::Callback<void(const tagPK13_CLIENT_STAGE_CARD&)> declared;
        engine::Callback<void()> declined;
    };

    static SpecialCardManager* Create(Calls calls);

    bool CheckSpecialType(const Hand& hand);
    void Initialize(const Hand& hand);  // the one that was checked

private:
    void SendOk();
    void Cancel();
    void OnSpecialCardTimeUp() { SendOk(); }
    void Hide() { m_panel->Close(); }

    Calls m_calls;
    eCARD_PACK m_specialKind = PACK_NONE;
    engine::Strong<QuestionPanel> m_panel;
};

}
