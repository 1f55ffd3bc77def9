/*
 * Holds what the makers share and the maker of single pictures. A picture is a shape in the row's
 * colour with a name written on it, or, with the option strip=, a row of characters in fields of
 * equal size. A row that says too little and a file that can't be written both end in a
 * std::runtime_error, whose text begins with the place in the list or the path.
 */
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "Makers.h"
#include "engine/text/TextLayout.h"

void Complain(const Row& row, const std::string& what) { throw std::runtime_error(row.source + ": " + row.name + ": " + what); }

std::pair<int, int> SizeOf(const Row& row) {
    for (const std::string& word : row.words) {
        int width = 0, height = 0;
        char rest = 0;
        // The %c catches whatever follows the size: "120x40" gives 2 and counts, "120x40px" gives
        // 3 and is passed over. The first word that fits wins, wherever it stands.
        if (std::sscanf(word.c_str(), "%dx%d%c", &width, &height, &rest) == 2 && width > 0 && height > 0 && width <= 8192 && height <= 8192)
            return {width, height};
    }
    Complain(row, "needs a size, as in 120x40");
}

void WriteFile(const std::string& path, std::string_view bytes) {
    std::ofstream file(path, std::ios::binary | std::ios::trunc);
    // The flush brings a late error, such as a full disk, to light here; the stream's destructor
    // would swallow it.
    if (!file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())) || !file.flush())
        throw std::runtime_error(path + ": can't be written");
}

std::string WithEnding(const std::string& path, std::string_view ending) {
    return std::filesystem::path(path).replace_extension(ending).string();
}

void DrawPicture(Canvas& canvas, const Row& row, int x, int y, int width, int height) {
    const Canvas::Colour colour = Canvas::ColourOf(row);
    canvas.Shape(x, y, width, height, colour, row.Has("round"));
    if (row.Has("plain")) return;
    // Brightness out of 2550, with green weighing most: full green gives 1530 and gets dark
    // letters, full red 765 and white ones.
    const bool light = colour.r * 3 + colour.g * 6 + colour.b > 1400;
    const std::string words = row.Option("says");
    canvas.Name(words.empty() ? row.BaseName() : words, x, y, width, row.Has("high") ? height * 2 / 3 : height,
                light ? Canvas::Colour{20, 20, 30} : Canvas::Colour{255, 255, 255});
}

void MakePicture(const Row& row, const std::string& path) {
    const auto [width, height] = SizeOf(row);
    const std::u32string strip = engine::Characters(row.Option("strip"));
    if (strip.empty()) {
        Canvas canvas(width, height);
        DrawPicture(canvas, row, 0, 0, width, height);
        WriteFile(path, canvas.Picture().EncodePng());
        return;
    }
    // A row of characters, each in a field of the given size.
    Canvas canvas(width * static_cast<int>(strip.size()), height);
    // A field of 20x40 gives min(32, 30) = 30. A character is taken as 11/20 of that wide, here
    // 16, so it starts 2 pixels into its field.
    const int size = std::min(height * 8 / 10, width * 3 / 2);
    for (std::size_t i = 0; i < strip.size(); ++i)
        canvas.Character(strip[i], width * static_cast<int>(i) + (width - size * 11 / 20) / 2, height / 2 + size * 36 / 100, size,
                         {255, 220, 120}, true);
    WriteFile(path, canvas.Picture().EncodePng());
}
