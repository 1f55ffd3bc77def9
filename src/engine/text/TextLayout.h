#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Takes the next character off the text and gives its bytes; none at the end. Broken bytes are left out.
std::string_view TakeCharacter(std::string_view& utf8, char32_t& character);
/// All of them.
std::u32string Characters(std::string_view utf8);

/// A text cut into lines.
struct TextLayout {
    struct Line {
        std::size_t start = 0, end = 0;  // characters
        float width = 0;
    };
    std::u32string characters;
    std::vector<Line> lines;
    float width = 0;  // of the longest line

    /// Width 0: only "\n" ends a line. Else between words and Chinese characters, and in a word that is longer than a line.
    static TextLayout Make(std::string_view utf8, float width, const std::function<float(char32_t)>& advance);
};

}
