#pragma once
#include "engine/tree/Node.h"
#include "login/verify/VerifyRecords.h"

namespace PvMobile {

/// Shows a picture with a verification code, either at a position that is given as fractions of this node's size, or below a point.
class VerifyCodeView : public engine::Node {
public:
    static constexpr int kPictureTag = 9527;

    static VerifyCodeView* Create(engine::Size size);
    static VerifyCodeView* Create(engine::Vec2 point);
    /// Shows the picture with its lower left corner at `place`, which is given as fractions of this node's size.
    void ResetVerifyCode(const HS_ENCODE_PIC& picture, engine::Vec2 place);
    /// Shows the picture below the point that was given to `Create`.
    void ResetVerifyCode(const HS_ENCODE_PIC& picture);

private:
    engine::Node& ShowVerifyCode(const HS_ENCODE_PIC& picture);

    engine::Vec2 m_point;
};

}
