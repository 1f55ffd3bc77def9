#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/Geometry.h"

namespace engine {
class LookItem;
}

namespace PvMobile {

/// Creates menu items: a picture with a text on it, or with a second picture that shows a text. Pictures from files are brighter while the
/// item is pressed, and grey while it is disabled. Returns null if a picture is missing.
class TextButton {
public:
    struct Style {
        std::string font;
        float fontSize = 24;
        float outlineWidth = 0;
        engine::Rgb textColour, outlineColour = engine::kBlack;
    };
    /// If `fromSpriteFrame` is true, `image` is the name of a frame in a sheet, and all three looks show it unchanged.
    static engine::LookItem* itemWithText(const std::string& text, const std::string& image, engine::Slot handler, const Style& style,
                                          bool fromSpriteFrame, float disabledOpacity);
    /// Like `itemWithText`, but the style's font size is in pixels instead of points.
    static engine::LookItem* itemWithLabelTTF(const std::string& text, const std::string& image, engine::Slot handler, Style style,
                                              bool fromSpriteFrame, float disabledOpacity);

    /// `offset` moves the text from the middle of the picture, in points.
    static engine::LookItem* itemWithImageText(const std::string& image, const std::string& textImage, engine::Slot handler,
                                               bool fromSpriteFrame, float disabledOpacity, engine::Vec2 offset);
    /// `pressedImage` is the picture for the pressed look. `offset` moves the text from the middle, as a fraction of the picture's size.
    static engine::LookItem* itemWithImageText(const std::string& image, const std::string& pressedImage, const std::string& textImage,
                                               engine::Slot handler, bool fromSpriteFrame, float disabledOpacity, engine::Vec2 offset,
                                               float grayBrightness);
};

}
