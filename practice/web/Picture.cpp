/*
 * Answers the client's requests for pictures and encodes PNG files without a compression library.
 * A request passes from a page to PictureAnswer, which checks the ending, and on to PictureFor,
 * which looks for the path's own file and then for an "any" picture in ever higher folders. Png
 * works separately: it collects the rows, wraps them with Stored and packs the parts with Chunk.
 */
#include "practice/web/Picture.h"

#include <algorithm>
#include <charconv>
#include <filesystem>

#include "practice/web/Checksum.h"
#include "practice/web/Page.h"

namespace practice::web {
namespace {

namespace fs = std::filesystem;

// Writes the highest byte first, as PNG requires. A colour 0xRRGGBBAA thus becomes the bytes R, G,
// B, A.
std::string Number(std::uint32_t number) {
    return {static_cast<char>(number >> 24), static_cast<char>(number >> 16), static_cast<char>(number >> 8), static_cast<char>(number)};
}

std::string Chunk(const std::string& type, const std::string& data) {
    // The length counts only the data, but the checksum covers the type as well.
    return Number(static_cast<std::uint32_t>(data.size())) + type + data + Number(Crc32(type + data));
}

/// Returns the bytes in the zlib format that PNG requires, but doesn't compress them.
std::string Stored(const std::string& bytes) {
    // A stored block tells its length in 16 bits, so longer data must be split.
    constexpr std::size_t kMostBlock = 65535;
    std::string out = "\x78\x01";
    for (std::size_t at = 0; at < bytes.size(); at += kMostBlock) {
        const std::string block = bytes.substr(at, kMostBlock);
        const auto size = static_cast<std::uint16_t>(block.size());
        // Flags the last block with 1. 70000 bytes give a block of 65535 with flag 0 and one of
        // 4465 with flag 1.
        out += at + kMostBlock >= bytes.size() ? '\1' : '\0';
        // The length and its complement, each with the low byte first: 4465 is 0x1171 and gives 71
        // 11 8E EE.
        for (const int part : {size & 255, size >> 8, ~size & 255, ~size >> 8 & 255}) out += static_cast<char>(part);
        out += block;
    }
    // The Adler-32 checksum of the uncompressed bytes, which ends the zlib data. Both sums stay
    // below 65521, so each fits into its 16 bits. The single byte 1 gives a = 2 and b = 2, hence
    // 0x00020002.
    std::uint32_t a = 1, b = 0;
    for (const char byte : bytes) {
        a = (a + static_cast<std::uint8_t>(byte)) % 65521;
        b = (b + a) % 65521;
    }
    return out + Number(b << 16 | a);
}

std::vector<std::string> StandInsOf(const fs::path& folder) {
    std::vector<std::string> names;
    std::error_code noFolder;
    // An absolute right operand would replace DRAWN_PICTURES, hence relative_path(). With the
    // error code, a folder that doesn't exist gives an empty list instead of an exception.
    for (const auto& entry : fs::directory_iterator(DRAWN_PICTURES / folder.relative_path(), noFolder))
        if (const std::string name = entry.path().filename(); name.starts_with("any") && name.ends_with(".png")) names.push_back(name);
    // The order of a directory listing is unspecified. Sorting makes the same number select the
    // same picture each time.
    std::sort(names.begin(), names.end());
    return names;
}

/// Returns the number that selects one of the folder's "any…" pictures for this path. If there are several, files named by consecutive
/// numbers, such as account ids, get different ones.
std::uint32_t NumberOf(const fs::path& path) {
    const std::string name = path.stem();
    std::uint32_t number = 0;
    // The whole name must be digits: "1204.png" gives 1204, while "12a.png" stops at the "a" and
    // falls back to the checksum of the whole path.
    const bool isNumber = std::from_chars(name.data(), name.data() + name.size(), number).ptr == name.data() + name.size();
    return isNumber ? number : Crc32(path.native());
}

Answer PictureAnswer(Hub&, const Request& request) {
    // Searches from the last slash on, so a dot in a folder's name doesn't count as the start of
    // an ending.
    const auto point = request.path.find('.', request.path.rfind('/'));
    const std::string ending = point == request.path.npos ? ".png" : request.path.substr(point);
    if (ending == ".flick") return FileAnswer(DRAWN_PICTURES, request.path);
    if (ending != ".png" && ending != ".jpg") return {404, "not found"};
    const std::string picture = PictureFor(request.path);
    return picture.empty() ? Answer{404, "not found"} : Answer{200, picture, "image/png"};
}

// Paths from which the client's lobby, tables and panels load pictures. The app never opens the views that need those of games and gifts.
const Page s_games("/rd2/Apple/AllGameIcon/Image/*", PictureAnswer);
const Page s_tableAvatars("/rd2/poker/avatar/*", PictureAnswer);
const Page s_items("/rd2/Common/VItem/ItemPic/*", PictureAnswer);
const Page s_gifts("/rd2/Common/Godsend/*", PictureAnswer);
const Page s_service("/rd2/Apple/com.orvel.PokerService/*", PictureAnswer);

}

std::string Png(std::uint32_t width, std::uint32_t height, const std::function<std::uint32_t(std::uint32_t, std::uint32_t)>& colour) {
    std::string rows;
    for (std::uint32_t y = 0; y < height; ++y) {
        rows += '\0';  // the row isn't filtered
        for (std::uint32_t x = 0; x < width; ++x) rows += Number(colour(x, y));
    }
    // The length 5 is needed because the text contains zero bytes, at which a plain literal would
    // end. The values mean 8 bits per channel and colour with alpha, which matches the four bytes
    // per pixel above.
    return "\x89PNG\r\n\x1a\n" + Chunk("IHDR", Number(width) + Number(height) + std::string("\x08\x06\0\0\0", 5)) +
           Chunk("IDAT", Stored(rows)) + Chunk("IEND", "");
}

std::string PictureFor(const std::string& path) {
    const Answer own = FileAnswer(DRAWN_PICTURES, path);
    if (own.status == 200) return own.body;
    // Normalising behind a leading "/" removes each "..", so the climb starts and stays below
    // DRAWN_PICTURES. "/rd2/poker/avatar/7.png" tries "/rd2/poker/avatar", "/rd2/poker", "/rd2"
    // and "/".
    for (fs::path folder = fs::path("/" + path).lexically_normal().parent_path();; folder = folder.parent_path()) {
        const std::vector<std::string> names = StandInsOf(folder);
        // With three pictures, account 1204 gets index 1 and account 1205 index 2.
        if (!names.empty()) return FileAnswer(DRAWN_PICTURES, folder / names[NumberOf(path) % names.size()]).body;
        // The parent of "/" is "/" again, so the loop must end here once the top folder has been
        // tried.
        if (!folder.has_relative_path()) return {};
    }
}

}
