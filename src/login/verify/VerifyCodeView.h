#pragma once
#include "engine/tree/Node.h"
#include "login/verify/VerifyRecords.h"

namespace PvMobile {

/// Shows a code picture, its lower left corner at a fraction of this node.
class VerifyCodeView : public engine::Node {
public:
    static constexpr int kPictureTag = 9527;

    static VerifyCodeView* Create(engine::Size size);
    void ResetVerifyCode(const HS_ENCODE_PIC& picture, engine::Vec2 place);
};

}
