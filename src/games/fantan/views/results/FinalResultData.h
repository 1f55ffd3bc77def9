/*
 * Adds the figures of this game to the shared line of a final result.
 */
#pragma once
#include "games/table/views/FinalLine.h"

namespace Fantan {

/// One player's line of the final result.
class FinalResultData : public Table::FinalLine {
public:
    // FinalResultManager::Fill sets these members by position, so keep their order.
    struct Figures {
        std::string nickname;
        bool isSelf = false, isMale = true;
        // Counted from 0, as Fill passes the line number.
        int rank = 0;
        std::int32_t total = 0, experience = 0;
        int continueState = 0;
    };

    static FinalResultData* Create() { return engine::Make<FinalResultData>(); }
    ~FinalResultData() override;

    void SetData(const Figures& figures, engine::Size panel);
    engine::Vec2 GetAvatarPos() { return GetAvatarPosition(); }
};

}
