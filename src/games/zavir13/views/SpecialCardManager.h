#pragma once
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/views/QuestionPanel.h"

namespace Zavir13 {

/// Asks whether the player wants to declare their special hand. No answer within ten seconds counts as yes.
class SpecialCardManager : public engine::Node {
public:
    struct Calls {
        engine::Callback<bool()> mayDeclare;
        engine::Callback<void(const tagPK13_CLIENT_STAGE_CARD&)> declared;
        engine::Callback<void()> declined;
    };

    static SpecialCardManager* Create(Calls calls);

    bool CheckSpecialType(const Hand& hand);  // true if it is a special hand
    void Initialize(const Hand& hand);        // asks the question; call `CheckSpecialType` with the same hand before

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
