/*
 * Reads a picture file and turns it into pixels premultiplied by alpha. Open first tries to learn
 * the size without decoding, from ReadAhead or from the file itself, and then leaves the decoding
 * to Work. If neither gives a size, it decodes at once. Work therefore starts from a path still to
 * open, an open file, or bytes already in memory. TakePixels makes sure that the work is finished
 * before it hands the pixels over.
 */
#include "engine/pictures/Decoding.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/ReadAhead.h"
#include "engine/pictures/Png.h"

namespace engine {
namespace {

std::span<const std::uint8_t> AsBytes(const std::string& text) { return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}; }

}

std::shared_ptr<Decoding> Decoding::Open(const std::string& path, Change change) {
    const std::optional<FileState> file = Files::Find(path);
    if (!file) return nullptr;
    auto decoding = std::make_shared<Decoding>();
    decoding->m_path = file->path;
    decoding->m_change = std::move(change);
    auto size = ReadAhead::PictureSize(*file);
    if (!size && decoding->OpenFile()) size = decoding->ReadSize();
    if (size) {
        std::tie(decoding->m_width, decoding->m_height) = *size;
        return decoding;
    }
    // Only a PNG has checksums. Other files must be decoded now to find out whether they are broken.
    decoding->Finish();
    return decoding->m_pixels.empty() ? nullptr : decoding;
}

std::optional<std::pair<int, int>> Decoding::PeekSize(const FileState& file) {
    Decoding decoding;
    decoding.m_path = file.path;
    return decoding.OpenFile() ? decoding.ReadSizeFromEnds() : std::nullopt;
}

Decoding::~Decoding() {
    if (m_file >= 0) ::close(m_file);
}

bool Decoding::OpenFile() {
    // The path is emptied even if opening fails, so Work doesn't try again.
    m_file = ::open(std::exchange(m_path, {}).c_str(), O_RDONLY | O_CLOEXEC);
    struct stat about{};
    if (m_file < 0 || ::fstat(m_file, &about) != 0) return false;
    m_fileSize = static_cast<std::size_t>(about.st_size);
    return true;
}

std::optional<std::pair<int, int>> Decoding::ReadSizeFromEnds() const {
    return png::SizeIfItEnds(ReadPiece(0, png::kStartBytes), ReadPiece(m_fileSize - png::kEndBytes, png::kEndBytes));
}

std::optional<std::pair<int, int>> Decoding::ReadSize() {
    constexpr std::size_t kLargeFile = 16 << 10;  // bytes; of files of at least this size, only the ends are read here
    // A large file stays open for Work. A smaller one is read whole for the check, and its bytes
    // are kept for Work.
    if (m_fileSize >= kLargeFile) return ReadSizeFromEnds();
    ReadAndClose();
    return png::SizeIfWhole(AsBytes(m_bytes));
}

std::string Decoding::ReadPiece(std::size_t at, std::size_t count) const {
    std::string piece(count, 0);
    // A failed read gives an empty string, and a read that meets the end of the file a shorter
    // one.
    piece.resize(static_cast<std::size_t>(std::max<ssize_t>(0, ::pread(m_file, piece.data(), count, static_cast<off_t>(at)))));
    return piece;
}

void Decoding::ReadAndClose() {
    m_bytes = ReadPiece(0, m_fileSize);
    ::close(std::exchange(m_file, -1));
}

void Decoding::Work() {
    if (!m_path.empty()) OpenFile();
    if (m_file >= 0) ReadAndClose();
    std::optional<Image> image = Image::Decode(AsBytes(m_bytes));
    std::string().swap(m_bytes);
    if (!image) return;
    if (m_width == 0) std::tie(m_width, m_height) = std::pair(image->width, image->height);
    if (image->width != m_width || image->height != m_height) return;  // the file has changed since its size was read
    // The change has to come before the multiplication, since an Image holds colours that aren't
    // premultiplied.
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
    // The size must be a multiple of 4, or the loop would step past `end`.
    for (std::uint8_t* pixel = pixels.data(); pixel != end; pixel += 4) {
        const unsigned alpha = pixel[3];
        if (alpha == 255) continue;
        // Adding 127 rounds to the nearest value: a part of 201 with an alpha of 128 gives 25855 /
        // 255, so 101, where plain division would give 100.
        for (int part = 0; part < 3; ++part) pixel[part] = static_cast<std::uint8_t>((pixel[part] * alpha + 127) / 255);
    }
}

}
