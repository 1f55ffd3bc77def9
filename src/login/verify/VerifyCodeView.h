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
    void ResetVerifyCode(const HS_ENCODE_PIC& picture, engine::Vec2 place);  // `place`: the lower left corner, as fractions
    void ResetVerifyCode(const HS_ENCODE_PIC& picture);                      // below the point

private:
    engine::Node& ShowVerifyCode(const HS_ENCODE_PIC& picture);

    engine::Vec2 m_point;
};

}
