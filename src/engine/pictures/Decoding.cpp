#include "engine/pictures/Decoding.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/pictures/Png.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

std::span<const std::uint8_t> AsBytes(const std::string& text) { return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}; }

}

std::shared_ptr<Decoding> Decoding::Open(const std::string& path, Change change) {
    auto decoding = std::make_shared<Decoding>();
    decoding->m_file = ::open(Files::FullPath(path).c_str(), O_RDONLY | O_CLOEXEC);
    struct stat about {};
    if (::fstat(decoding->m_file, &about) != 0 || !S_ISREG(about.st_mode)) return nullptr;
    decoding->m_fileSize = static_cast<std::size_t>(about.st_size);
    decoding->m_change = std::move(change);
    if (const auto size = decoding->ReadSize()) {
        std::tie(decoding->m_width, decoding->m_height) = *size;
        return decoding;
    }
    // Only a PNG has checksums: whether another file is broken shows when it is decoded.
    decoding->Finish();
    return decoding->m_pixels.empty() ? nullptr : decoding;
}

Decoding::~Decoding() {
    if (m_file >= 0) ::close(m_file);
}

std::optional<std::pair<int, int>> Decoding::ReadSize() {
    constexpr std::size_t kLargeFile = 48 << 10;  // reading it is left to the worker too
    if (m_fileSize >= kLargeFile)
        return png::SizeIfItEnds(ReadPiece(0, png::kStartBytes), ReadPiece(m_fileSize - png::kEndBytes, png::kEndBytes));
    ReadAndClose();
    return png::SizeIfWhole(AsBytes(m_bytes));
}

std::string Decoding::ReadPiece(std::size_t at, std::size_t count) const {
    std::string piece(count, 0);
    piece.resize(static_cast<std::size_t>(std::max<ssize_t>(0, ::pread(m_file, piece.data(), count, static_cast<off_t>(at)))));
    return piece;
}

void Decoding::ReadAndClose() {
    m_bytes = ReadPiece(0, m_fileSize);
    ::close(std::exchange(m_file, -1));
}

void Decoding::Work() {
    if (m_file >= 0) ReadAndClose();
    std::optional<Image> image = Image::Decode(AsBytes(m_bytes));
    std::string().swap(m_bytes);
    if (!image) return;
    if (m_width == 0) std::tie(m_width, m_height) = std::pair(image->width, image->height);
    if (image->width != m_width || image->height != m_height) return;  // somebody wrote into the file
    if (m_change) m_change(*image);
    m_pixels = std::move(image->pixels);
    MultiplyByAlpha(m_pixels);
}

std::vector<std::uint8_t> Decoding::TakePixels() {
    Finish();
    return std::move(m_pixels);
}

void MultiplyByAlpha(std::vector<std::uint8_t>& pixels) {
    std::uint8_t* const end = pixels.data() + pixels.size();
    for (std::uint8_t* pixel = pixels.data(); pixel != end; pixel += 4) {
        const unsigned alpha = pixel[3];
        if (alpha == 255) continue;
        for (int part = 0; part < 3; ++part) pixel[part] = static_cast<std::uint8_t>((pixel[part] * alpha + 127) / 255);
    }
}

}
