/*
 * Draws the characters of a bitmap font into a grid on one PNG and writes a text list beside it,
 * which says where a character stands in the picture and how far the pen moves on after it.
 * Drawing gives back the advance that the list needs, so both grow in the same loop and are
 * written after it.
 */
#include "Makers.h"
#include "engine/text/TextLayout.h"

/// "NAME.fnt HEIGHT [characters]": digits and what stands beside them in amounts, unless others are given.
void MakeFont(const Row& row, const std::string& path) {
    const int height = row.words.empty() ? 0 : std::atoi(row.words[0].c_str());
    if (height < 4 || height > 400) Complain(row, "needs the height of a line in pixels");
    const std::u32string characters =
        engine::Characters(row.words.size() > 1 && row.words[1][0] != '#' ? row.words[1] : "0123456789,.+-x%$:/ ");

    // A height of 40 gives size 32, rim 2 and a field 40 wide. The rim stays at 1 where the
    // division would give 0.
    const int size = height * 8 / 10, rim = std::max(1, size / 16), field = size + 2 * rim + 4;
    // Rounds the rows up: the 20 usual characters fill 16 columns and (20 + 15) / 16 = 2 rows.
    const int columns = std::min<int>(16, static_cast<int>(characters.size())),
              rows = (static_cast<int>(characters.size()) + columns - 1) / columns;
    Canvas canvas(columns * field, rows * height);
    const Canvas::Colour colour = Canvas::ColourOf(row);
    const std::string picture = WithEnding(path, ".png");
    std::string list = "info face=\"" + row.BaseName() + "\" size=" + std::to_string(size) +
                       "\ncommon lineHeight=" + std::to_string(height) + " base=" + std::to_string(height * 8 / 10) +
                       " pages=1\npage id=0 file=\"" + picture.substr(picture.rfind('/') + 1) +
                       "\"\nchars count=" + std::to_string(characters.size()) + "\n";
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const int x = static_cast<int>(i) % columns * field, y = static_cast<int>(i) / columns * height;
        // Drawn rim + 1 inside the field, so that the rim around the character doesn't run into
        // its left neighbour.
        const int advance = canvas.Character(characters[i], x + rim + 1, y + height * 8 / 10, size, colour, true);
        list += "char id=" + std::to_string(static_cast<std::uint32_t>(characters[i])) + " x=" + std::to_string(x) +
                " y=" + std::to_string(y) + " width=" + std::to_string(std::min(field, advance + 2 * rim + 2)) +
                " height=" + std::to_string(height) + " xoffset=" + std::to_string(-rim) +
                " yoffset=0 xadvance=" + std::to_string(advance + rim) + " page=0\n";
    }
    WriteFile(picture, canvas.Picture().EncodePng());
    WriteFile(path, list);
}
