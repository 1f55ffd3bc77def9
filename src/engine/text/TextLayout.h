#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Removes the next character from the text and returns its bytes, or nothing at the end. Invalid bytes are skipped.
std::string_view TakeCharacter(std::string_view& utf8, char32_t& character);
/// Returns all characters of the text.
std::u32string Characters(std::string_view utf8);

/// A text cut into lines.
struct TextLayout {
    struct Line {
        std::size_t start = 0, end = 0;  // indices in `characters`
        float width = 0;
    };
    std::u32string characters;
    std::vector<Line> lines;
    float width = 0;  // width of the longest line

    /// Breaks the text at `width`: between words or Chinese characters, or inside a word that is longer than a line. If `width` is 0, only
    /// "\n" ends a line. `advance` returns the width of a character.
    static TextLayout Make(std::string_view utf8, float width, const std::function<float(char32_t)>& advance);
};

}
