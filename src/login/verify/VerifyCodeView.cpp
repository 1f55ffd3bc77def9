/*
 * Turns a picture with one byte for each pixel into an image with four, and shows it as the view's
 * only verification sprite. Both `ResetVerifyCode` overloads get their sprite from
 * `ShowVerifyCode`, which replaces the previous one, and then only set its anchor and position.
 */
#include "login/verify/VerifyCodeView.h"

#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

engine::Image Drawn(const HS_ENCODE_PIC& picture) {
    constexpr int kWidth = HS_ENCODE_PIC::kWidth, kHeight = HS_ENCODE_PIC::kHeight;
    // Every byte starts at 255, which makes the image opaque white. The loop clears just the first
    // three bytes of a black pixel, so its fourth stays 255.
    engine::Image image{kWidth, kHeight, std::vector<std::uint8_t>(HS_ENCODE_PIC::kSize * 4, 255)};
    for (int y = 0; y < kHeight; ++y) {
        for (int x = 0; x < kWidth; ++x) {
            if (picture.bytes[HS_ENCODE_PIC::Place(x, y)] == 255) std::fill_n(image.At(x, y), 3, std::uint8_t{0});
        }
    }
    return image;
}

}

VerifyCodeView* VerifyCodeView::Create(engine::Size size) {
    auto* view = engine::Make<VerifyCodeView>();
    view->SetContentSize(size);
    return view;
}

VerifyCodeView* VerifyCodeView::Create(engine::Vec2 point) {
    auto* view = engine::Make<VerifyCodeView>();
    view->m_point = point;
    return view;
}

void VerifyCodeView::ResetVerifyCode(const HS_ENCODE_PIC& picture, engine::Vec2 place) {
    engine::Node& sprite = ShowVerifyCode(picture);
    sprite.SetAnchor(0, 0);
    sprite.SetPosition(DisplayFix::Percent(this, place));
}

void VerifyCodeView::ResetVerifyCode(const HS_ENCODE_PIC& picture) {
    constexpr float kIndent = 5;
    engine::Node& sprite = ShowVerifyCode(picture);
    sprite.SetAnchor(0, 1);
    sprite.SetPosition(m_point + engine::Vec2{kIndent, -sprite.ContentSize().height});
}

engine::Node& VerifyCodeView::ShowVerifyCode(const HS_ENCODE_PIC& picture) {
    // Without this, each new picture would be added over the last one under the same tag.
    RemoveChildByTag(kPictureTag);
    auto* sprite = engine::Sprite::Create(engine::Texture::Create(Drawn(picture)));
    sprite->SetScale(2 * engine::Screen::ContentScale());
    AddChild(sprite, 0, kPictureTag);
    return *sprite;
}

}
