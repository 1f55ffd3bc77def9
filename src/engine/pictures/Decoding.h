#pragma once
#include <functional>
#include <string>

#include "engine/pictures/Image.h"
#include "engine/system/Chore.h"

namespace engine {

/// A picture file on its way to pixels for the graphics card. Its size is known at once.
class Decoding final : public Chore {
public:
    using Change = std::function<void(Image&)>;  // runs on any thread

    /// Null when the file is missing or broken.
    static std::shared_ptr<Decoding> Open(const std::string& path, Change change);

    ~Decoding() override;

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    /// Multiplied by alpha; none if the picture didn't keep what its header promised. Waits for them.
    std::vector<std::uint8_t> TakePixels();

private:
    void Work() override;
    std::optional<std::pair<int, int>> ReadSize();
    std::string ReadPiece(std::size_t at, std::size_t count) const;
    void ReadAndClose();

    int m_width = 0, m_height = 0;
    int m_file = -1;  // open, so that it stays the same one when it is replaced or removed
    std::size_t m_fileSize = 0;
    std::string m_bytes;
    Change m_change;
    std::vector<std::uint8_t> m_pixels;
};

void MultiplyByAlpha(std::vector<std::uint8_t>& pixels);

}
