#pragma once
#include <string>

#include "engine/tree/Node.h"

/// Loads long texts from files, such as the terms of use.
class TxtReader {
public:
    static std::string GetStringWithContentsOfFile(const std::string& path);  // empty if there is no such file
    /// Creates a node with the text of a file on a coloured background, which is `width` wide. Null if the file is missing or empty. The
    /// font size is in pixels.
    static engine::Node* CreateTextWithTxt(const std::string& file, const std::string& fontName, int fontSize, engine::Rgb textColour,
                                           int width, engine::Rgba background);
};
