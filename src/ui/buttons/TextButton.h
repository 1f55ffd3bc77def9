#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/Geometry.h"

namespace engine {
class LookItem;
}

namespace PvMobile {

/// Menu items with three looks made from one picture and a text or a picture of one: normal, brighter while pressed, grey when off.
/// Null when a picture is missing.
class TextButton {
public:
    struct Style {
        std::string font;
        float fontSize = 24;
        float outlineWidth = 0;
        engine::Rgb textColour, outlineColour = engine::kBlack;
    };
    /// With `fromSpriteFrame` the picture is a sheet's frame, and all three looks show it unchanged.
    static engine::LookItem* itemWithText(const std::string& text, const std::string& image, engine::Slot handler, const Style& style,
                                          bool fromSpriteFrame, float disabledOpacity);
    static engine::LookItem* itemWithLabelTTF(const std::string& text, const std::string& image, engine::Slot handler, Style style,
                                              bool fromSpriteFrame, float disabledOpacity);  // font size in design pixels

    /// The offset from the middle, in points.
    static engine::LookItem* itemWithImageText(const std::string& image, const std::string& textImage, engine::Slot handler,
                                               bool fromSpriteFrame, float disabledOpacity, engine::Vec2 offset);
    /// With a picture of its own for the pressed look. The offset is a fraction of the picture's size.
    static engine::LookItem* itemWithImageText(const std::string& image, const std::string& pressedImage, const std::string& textImage,
                                               engine::Slot handler, bool fromSpriteFrame, float disabledOpacity, engine::Vec2 offset,
                                               float grayBrightness);
};

}
