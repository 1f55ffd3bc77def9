/*
 * Builds menu buttons from three pictures, for the normal, pressed and disabled looks, each with
 * its own text or text picture on top. `MakeLooks` creates the pictures, `Fade` sets the opacity
 * of the disabled one, and `Assemble` joins the layers into one item. If a picture is missing,
 * there is no button and the result is null.
 */
#include "ui/buttons/TextButton.h"

#include <algorithm>
#include <array>

#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "ui/motion/ChangeSpriteColor.h"

namespace PvMobile {

using engine::Label;
using engine::LookItem;
using engine::Node;
using engine::Sprite;

namespace {

constexpr int kBrighter = 70;
constexpr float kGrey = 0.6f;

using Looks = std::array<Sprite*, 3>;  // normal, pressed, disabled

Sprite* OfFile(const std::string& file) {
    Sprite* sprite = Sprite::Create(file);  // writes a warning if the file is missing
    // The lookup decides, not the sprite: a missing file gives null, which `Assemble` checks for.
    return engine::SpriteFrames::FrameOrFile(file) ? sprite : nullptr;
}

Sprite* OfFrame(const std::string& name) {
    engine::SpriteFrame* frame = engine::SpriteFrames::Need(name);
    return frame ? Sprite::Create(frame) : nullptr;
}

Looks MakeLooks(const std::string& image, const std::string& pressed, bool fromSpriteFrame, float brightness = kGrey) {
    // Sprite frames are neither brightened nor greyed, so `brightness` has no effect on them.
    // Three sprites are needed even for the same frame, as each gets its own child.
    if (fromSpriteFrame) return {OfFrame(image), OfFrame(pressed.empty() ? image : pressed), OfFrame(image)};
    // A separate pressed picture is used as it is; only a missing one is replaced by a brighter
    // copy of `image`.
    Sprite* second = pressed.empty() ? ChangeSpriteColor::CreateAddColorSprite(image, kBrighter, kBrighter, kBrighter) : OfFile(pressed);
    return {OfFile(image), second, ChangeSpriteColor::CreateGraySprite(image, brightness)};
}

void Fade(Sprite* disabled, bool fromSpriteFrame, float opacity) {
    // The opacity ranges from 0 to 255, and its fraction is cut off: 127.9 gives 127. Buttons made
    // from sprite frames ignore it.
    if (disabled && !fromSpriteFrame) disabled->SetOpacity(static_cast<std::uint8_t>(static_cast<int>(opacity)));
}

template <class Top>
LookItem* Assemble(const Looks& looks, const std::array<Top*, 3>& tops, engine::Vec2 place, engine::Slot handler) {
    const auto isMissing = [](const Node* node) { return !node; };
    // Checked before anything is joined, because the loop below uses all six nodes.
    if (std::any_of(looks.begin(), looks.end(), isMissing) || std::any_of(tops.begin(), tops.end(), isMissing)) return nullptr;
    for (std::size_t i = 0; i < looks.size(); ++i) {
        tops[i]->SetPosition(place);
        looks[i]->AddChild(tops[i]);
    }
    return LookItem::Create(looks[0], looks[1], looks[2], std::move(handler));
}

// Callers need the size before `Assemble` has checked the pictures, so a missing one must be
// allowed here.
engine::Size SizeOf(const Looks& looks) { return looks[0] ? looks[0]->ContentSize() : engine::Size(); }

}

LookItem* TextButton::itemWithText(const std::string& text, const std::string& image, engine::Slot handler, const Style& style,
                                   bool fromSpriteFrame, float disabledOpacity) {
    const Looks looks = MakeLooks(image, {}, fromSpriteFrame);
    Fade(looks[2], fromSpriteFrame, disabledOpacity);
    std::array<Label*, 3> labels;
    for (Label*& label : labels) {
        label = Label::Create(text, style.font, style.fontSize, {}, engine::AlignX::Centre);
        label->SetTextColour(style.textColour);
        // The width is cut to a whole number: 1.8 gives an outline of 1, and 0.5 gives none.
        if (const int width = static_cast<int>(style.outlineWidth)) label->SetOutline(style.outlineColour, width);
    }
    // The labels are recoloured even if the pictures come from sprite frames. Then the text alone
    // shows the state, as the pictures are all the same.
    ChangeSpriteColor::ChangeColorOfLabel(labels[1], kBrighter, kBrighter, kBrighter);
    ChangeSpriteColor::ChangeLabelToGray(labels[2], kGrey);
    return Assemble(looks, labels, SizeOf(looks).At(0.5f, 0.5f), std::move(handler));
}

LookItem* TextButton::itemWithLabelTTF(const std::string& text, const std::string& image, engine::Slot handler, Style style,
                                       bool fromSpriteFrame, float disabledOpacity) {
    style.fontSize = engine::Screen::ExactPoints(style.fontSize);
    return itemWithText(text, image, std::move(handler), style, fromSpriteFrame, disabledOpacity);
}

LookItem* TextButton::itemWithImageText(const std::string& image, const std::string& textImage, engine::Slot handler, bool fromSpriteFrame,
                                        float disabledOpacity, engine::Vec2 offset) {
    const Looks looks = MakeLooks(image, {}, fromSpriteFrame);
    Fade(looks[2], fromSpriteFrame, disabledOpacity);
    // Here, `offset` is a distance: on a picture of 200 by 100, (10, 0) puts the text at (110,
    // 50). The text picture isn't faded when disabled, only greyed if it comes from a file.
    return Assemble(looks, MakeLooks(textImage, {}, fromSpriteFrame), SizeOf(looks).At(0.5f, 0.5f) + offset, std::move(handler));
}

LookItem* TextButton::itemWithImageText(const std::string& image, const std::string& pressedImage, const std::string& textImage,
                                        engine::Slot handler, bool fromSpriteFrame, float disabledOpacity, engine::Vec2 offset,
                                        float grayBrightness) {
    const Looks looks = MakeLooks(image, pressedImage, fromSpriteFrame, grayBrightness);
    Fade(looks[2], fromSpriteFrame, disabledOpacity);
    // Unlike in the overload above, `offset` is a share of the picture's size: on 200 by 100,
    // (0.1, 0) puts the text at (120, 50).
    return Assemble(looks, MakeLooks(textImage, {}, fromSpriteFrame, grayBrightness), SizeOf(looks).At(0.5f + offset.x, 0.5f + offset.y),
                    std::move(handler));
}

}
