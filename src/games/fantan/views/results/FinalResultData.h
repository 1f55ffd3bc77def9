#pragma once
#include "ui/View.h"

namespace Fantan {

/// One player's line of the final result. It has the size of the panel, and its content lies at half that height.
class FinalResultData : public engine::Node {
public:
    struct Figures {
        std::string nickname;
        bool isSelf = false, isMale = true;
        int rank = 0;
        std::int32_t total = 0, experience = 0;
        int continueState = 0;
    };

    static FinalResultData* Create() { return engine::Make<FinalResultData>(); }
    ~FinalResultData() override;

    void SetData(const Figures& figures, engine::Size panel);
    engine::Vec2 GetAvatarPos();  // in the world; zero before it has its data

private:
    PvMobile::ui::View m_view;
};

}
