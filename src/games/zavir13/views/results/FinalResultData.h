#pragma once
#include "ui/View.h"

namespace Zavir13 {

/// One player's row of the final result.
class FinalResultData : public engine::Node {
public:
    struct Figures {
        std::string nickname;
        bool isSelf = false, isMale = true;
        int rank = 0;
        std::int32_t total = 0;
        int continueState = 0;
    };

    static FinalResultData* Create() { return engine::Make<FinalResultData>(); }
    ~FinalResultData() override;
    bool Init() override;

    void SetData(const Figures& figures);
    engine::Vec2 GetAvatarPosition();  // in world coordinates; (0, 0) before `SetData`

private:
    PvMobile::ui::View m_view;
};

}
