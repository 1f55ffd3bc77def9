#pragma once
#include <string>

#include "engine/tree/Node.h"

/// Long texts from files, such as terms and help.
class TxtReader {
public:
    static std::string GetStringWithContentsOfFile(const std::string& path);  // empty when there is none
    /// The lines below each other on a ground of that colour, wrapped at the width. Null without a text. The font size is in pixels.
    static engine::Node* CreateTextWithTxt(const std::string& file, const std::string& fontName, int fontSize, engine::Rgb textColour,
                                           int width, engine::Rgba background);
};
