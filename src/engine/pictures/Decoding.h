#pragma once
#include <functional>
#include <string>

#include "engine/pictures/Image.h"
#include "engine/system/Chore.h"
#include "engine/system/Files.h"

namespace engine {

/// Decodes a picture file for the graphics card, if possible on a worker thread. The picture's size is known immediately.
class Decoding final : public Chore {
public:
    using Change = std::function<void(Image&)>;  // edits the decoded picture; may run on any thread

    /// Null if the file is missing or seems broken. Some damage to a PNG is only found while it is decoded.
    static std::shared_ptr<Decoding> Open(const std::string& path, Change change);
    /// Finds the size of a PNG from the start and the end of its file. Empty for other files, and if the end is missing.
    static std::optional<std::pair<int, int>> PeekSize(const FileState& file);

    ~Decoding() override;

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    /// Waits until the picture is decoded, and returns its pixels, premultiplied by alpha. Empty if the picture is broken.
    std::vector<std::uint8_t> TakePixels();

private:
    void Work() override;
    bool OpenFile();
    std::optional<std::pair<int, int>> ReadSize();
    std::optional<std::pair<int, int>> ReadSizeFromEnds() const;
    std::string ReadPiece(std::size_t at, std::size_t count) const;
    void ReadAndClose();

    int m_width = 0, m_height = 0;
    std::string m_path;  // empty once the file is open; `Work` opens the file if `ReadAhead` knew the picture's size
    int m_file = -1;     // kept open, so that the right file is decoded even if it is replaced or removed
    std::size_t m_fileSize = 0;
    std::string m_bytes;
    Change m_change;
    std::vector<std::uint8_t> m_pixels;
};

void MultiplyByAlpha(std::vector<std::uint8_t>& pixels);

}
