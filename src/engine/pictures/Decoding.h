#pragma once
#include <functional>
#include <string>

#include "engine/pictures/Image.h"
#include "engine/system/Chore.h"
#include "engine/system/Files.h"

namespace engine {

/// A picture file on its way to pixels for the graphics card. Its size is known at once.
class Decoding final : public Chore {
public:
    using Change = std::function<void(Image&)>;  // runs on any thread

    /// Null when the file is missing or broken.
    static std::shared_ptr<Decoding> Open(const std::string& path, Change change);
    /// Of a PNG that isn't cut off, without reading all of it.
    static std::optional<std::pair<int, int>> PeekSize(const FileState& file);

    ~Decoding() override;

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    /// Multiplied by alpha; none if the picture didn't keep what its header promised. Waits for them.
    std::vector<std::uint8_t> TakePixels();

private:
    void Work() override;
    bool OpenFile();
    std::optional<std::pair<int, int>> ReadSize();
    std::optional<std::pair<int, int>> ReadSizeFromEnds() const;
    std::string ReadPiece(std::size_t at, std::size_t count) const;
    void ReadAndClose();

    int m_width = 0, m_height = 0;
    std::string m_path;  // until the file is opened; for one that has been read ahead, the worker does that
    int m_file = -1;     // open, so that it stays the same one when it is replaced or removed
    std::size_t m_fileSize = 0;
    std::string m_bytes;
    Change m_change;
    std::vector<std::uint8_t> m_pixels;
};

void MultiplyByAlpha(std::vector<std::uint8_t>& pixels);

}
