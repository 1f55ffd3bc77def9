#include "engine/pictures/Png.h"

#include <algorithm>
#include <cstring>

#include <zlib.h>

namespace engine::png {
namespace {

constexpr std::string_view kSignature("\x89PNG\r\n\x1a\n", 8);
constexpr std::string_view kPlainKind("\x08\x06\0\0\0", 5);  // 8 bits each of RGBA, not interlaced
enum RowFilter { kAsItIs = 0, kFromLeft = 1, kFromAbove = 2 };

struct Chunks {
    int width = 0, height = 0;
    std::string_view kind;
    std::string head;  // the complete chunks with the header, the palette and the transparency
    std::vector<std::string_view> packed;
};

std::uint32_t Read32(std::string_view from) {
    std::uint32_t value = 0;
    for (const char byte : from.substr(0, 4)) value = value << 8 | static_cast<std::uint8_t>(byte);
    return value;
}

std::uint32_t Checksum(std::string_view bytes) {
    return static_cast<std::uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), static_cast<uInt>(bytes.size())));
}

/// A PNG consists of chunks: each has a length, a type, data and a checksum. The first chunk is the header.
std::optional<Chunks> ReadChunks(std::span<const std::uint8_t> bytes) {
    constexpr std::size_t kAroundData = 12, kHeaderLength = 13;
    std::string_view rest(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    if (!rest.starts_with(kSignature)) return std::nullopt;
    rest.remove_prefix(kSignature.size());
    Chunks chunks;
    while (rest.size() >= kAroundData) {
        const std::size_t length = Read32(rest);
        if (length > rest.size() - kAroundData || Checksum(rest.substr(4, 4 + length)) != Read32(rest.substr(8 + length))) break;
        const std::string_view type = rest.substr(4, 4), data = rest.substr(8, length);
        if (type == "IHDR" || ((type == "PLTE" || type == "tRNS") && chunks.packed.empty()))
            chunks.head += rest.substr(0, kAroundData + length);
        rest.remove_prefix(kAroundData + length);
        if (chunks.kind.empty()) {
            if (type != "IHDR" || length != kHeaderLength) break;
            const std::uint64_t width = Read32(data), height = Read32(data.substr(4));
            if (width * height == 0 || width * height > Image::kMostPixels) break;
            chunks.width = static_cast<int>(width);
            chunks.height = static_cast<int>(height);
            chunks.kind = data.substr(8);
        }
        if (type == "IDAT") chunks.packed.push_back(data);
        if (type == "IEND" && !chunks.packed.empty()) return chunks;
    }
    return std::nullopt;
}

/// Unpacks the rows, which may continue from one chunk into the next.
class Unpacker {
public:
    explicit Unpacker(std::span<const std::string_view> chunks) : m_chunks(chunks) {
        inflateInit(&m_stream);
        inflateValidate(&m_stream, 0);  // skips zlib's own checksum, since those of the chunks have been compared
    }
    ~Unpacker() { inflateEnd(&m_stream); }
    Unpacker(const Unpacker&) = delete;

    bool Read(std::uint8_t* to, std::size_t count) {
        m_stream.next_out = to;
        m_stream.avail_out = static_cast<uInt>(count);
        for (int result = Z_OK; result == Z_OK && m_stream.avail_out > 0; result = inflate(&m_stream, Z_NO_FLUSH)) {
            for (; m_stream.avail_in == 0 && !m_chunks.empty(); m_chunks = m_chunks.subspan(1)) {
                m_stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(m_chunks.front().data()));
                m_stream.avail_in = static_cast<uInt>(m_chunks.front().size());
            }
        }
        return m_stream.avail_out == 0;
    }

private:
    std::span<const std::string_view> m_chunks;
    z_stream m_stream{};
};

/// Adds to each pixel the one before it: four bytes at once, with no carry from one into the next.
void AddFromLeft(std::uint8_t* row, std::size_t length) {
    constexpr std::uint32_t kHighBits = 0x80808080;
    std::uint32_t left = 0, pixel = 0;
    for (std::uint8_t* at = row; at != row + length; at += sizeof pixel) {
        std::memcpy(&pixel, at, sizeof pixel);
        left = ((left & ~kHighBits) + (pixel & ~kHighBits)) ^ ((left ^ pixel) & kHighBits);
        std::memcpy(at, &left, sizeof left);
    }
}

void Append32(std::string& out, std::uint32_t value) {
    for (int shift = 24; shift >= 0; shift -= 8) out += static_cast<char>(value >> shift);
}

void AppendChunk(std::string& out, const char (&type)[5], std::string_view data) {
    Append32(out, static_cast<std::uint32_t>(data.size()));
    const std::size_t start = out.size();
    out.append(type, 4).append(data);
    Append32(out, Checksum(std::string_view(out).substr(start)));
}

/// Length in bytes of all unpacked rows, each with its filter byte. An interlaced picture consists of seven smaller ones.
std::size_t RowsLength(const Chunks& picture) {
    struct Part {
        int x, y, stepX, stepY;
    };
    static constexpr Part kWhole[] = {{0, 0, 1, 1}};
    static constexpr Part kInterlaced[] = {{0, 0, 8, 8}, {4, 0, 8, 8}, {0, 4, 4, 8}, {2, 0, 4, 4},
                                           {0, 2, 2, 4}, {1, 0, 2, 2}, {0, 1, 1, 2}};
    constexpr std::size_t kChannels[] = {1, 0, 3, 1, 2, 0, 4};  // by colour type: grey, none, RGB, palette, grey with alpha, none, RGBA

    const auto depth = static_cast<std::uint8_t>(picture.kind[0]), type = static_cast<std::uint8_t>(picture.kind[1]);
    if (depth > 16 || type >= std::size(kChannels)) return 0;
    std::size_t length = 0;
    for (const Part& part : picture.kind[4] ? std::span<const Part>(kInterlaced) : kWhole) {
        const std::size_t columns = (picture.width - part.x + part.stepX - 1) / part.stepX;
        const std::size_t rows = (picture.height - part.y + part.stepY - 1) / part.stepY;
        if (columns > 0) length += rows * (1 + (columns * depth * kChannels[type] + 7) / 8);
    }
    return length;
}

}

std::optional<std::pair<int, int>> SizeIfWhole(std::span<const std::uint8_t> bytes) {
    const auto chunks = ReadChunks(bytes);
    if (!chunks) return std::nullopt;
    return std::pair(chunks->width, chunks->height);
}

std::optional<std::pair<int, int>> SizeIfItEnds(std::string_view start, std::string_view end) {
    std::string withoutRows(start);
    AppendChunk(withoutRows, "IDAT", {});
    withoutRows += end;
    return SizeIfWhole({reinterpret_cast<const std::uint8_t*>(withoutRows.data()), withoutRows.size()});
}

std::optional<Image> DecodeOurs(std::span<const std::uint8_t> bytes) {
    const auto chunks = ReadChunks(bytes);
    if (!chunks || chunks->kind != kPlainKind) return std::nullopt;
    const std::size_t length = static_cast<std::size_t>(chunks->width) * 4;
    Image image{chunks->width, chunks->height, {}};
    image.pixels.reserve(length * image.height);  // not filled yet, since a PNG of another kind is usually recognised by its first rows
    Unpacker rows(chunks->packed);
    for (int y = 0; y < image.height; ++y) {
        std::uint8_t filter = 0;
        if (!rows.Read(&filter, 1) || filter > kFromAbove) return std::nullopt;
        image.pixels.resize(length * (y + 1));
        std::uint8_t* const row = image.At(0, y);
        if (!rows.Read(row, length)) return std::nullopt;
        if (filter == kFromLeft) AddFromLeft(row, length);
        if (filter == kFromAbove && y > 0) std::transform(row, row + length, row - length, row, std::plus<std::uint8_t>());
    }
    return image;
}

std::string OnlyPixels(std::span<const std::uint8_t> bytes) {
    const auto chunks = ReadChunks(bytes);
    if (!chunks) return {};
    std::size_t length = RowsLength(*chunks);
    std::string png(kSignature);
    png.reserve(length + length / 1000 + 4096);
    png += chunks->head;
    // The rows are stored without compression, in blocks: a flag for the last block, the length, the inverted length, and the bytes.
    AppendChunk(png, "IDAT", "\x78\x01");
    constexpr std::size_t kLongestBlock = 65535, kBeforeBlock = 5;
    Unpacker rows(chunks->packed);
    uLong sum = adler32(0, nullptr, 0);
    for (std::string block; length > 0; AppendChunk(png, "IDAT", block)) {
        const std::size_t count = std::min(length, kLongestBlock);
        length -= count;
        const auto low = static_cast<char>(count), high = static_cast<char>(count >> 8);
        block = {static_cast<char>(length == 0), low, high, static_cast<char>(~low), static_cast<char>(~high)};
        block.resize(kBeforeBlock + count);
        auto* const copy = reinterpret_cast<std::uint8_t*>(&block[kBeforeBlock]);
        if (!rows.Read(copy, count)) return {};
        sum = adler32(sum, copy, static_cast<uInt>(count));
    }
    std::string end;
    Append32(end, static_cast<std::uint32_t>(sum));
    AppendChunk(png, "IDAT", end);
    AppendChunk(png, "IEND", {});
    return png;
}

// Writes RGBA rows with filters that `DecodeOurs` can read. The low compression level saves time.
std::string Encode(const Image& image) {
    const int width = image.width, height = image.height;
    if (width <= 0 || height <= 0) return {};
    std::string header;
    Append32(header, static_cast<std::uint32_t>(width));
    Append32(header, static_cast<std::uint32_t>(height));
    header.append(kPlainKind);

    const std::size_t row = static_cast<std::size_t>(width) * 4;
    std::string rows((row + 1) * height, '\0');
    for (int y = 0; y < height; ++y) {
        // Store each row as its difference from the row above, which usually compresses better.
        char* to = &rows[(row + 1) * y];
        const std::uint8_t *from = image.At(0, y), *above = y ? image.At(0, y - 1) : nullptr;
        *to++ = above ? kFromAbove : kAsItIs;
        for (std::size_t i = 0; i < row; ++i) to[i] = static_cast<char>(from[i] - (above ? above[i] : 0));
    }
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    if (compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()), rows.size(), 3) != Z_OK)
        return {};
    packed.resize(size);

    std::string png(kSignature);
    AppendChunk(png, "IHDR", header);
    AppendChunk(png, "IDAT", packed);
    AppendChunk(png, "IEND", {});
    return png;
}

}
