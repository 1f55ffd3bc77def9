#pragma once
#include "engine/tree/Layer.h"
#include "games/niuniu/rules/Hands.h"

namespace NiuNiu {

/// The banner at the end of a round. It sends `RoomEvent::kEndRound` when it appears.
class ResultPanel : public engine::Layer {
public:
    static ResultPanel* Create() { return engine::Make<ResultPanel>(); }

    void ShowResult(WinLoseType type);
    void HideResult();

private:
    struct Sweep;

    void ShowSmallBg();
    void ShowAll(const Sweep& sweep);
    void ShowAllBg();
    void PopInWords(const Sweep& sweep);
};

}
