#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/pictures/Image.h"

namespace engine {

class Decoding;
class DrawList;

/// A picture that can be drawn. It reaches the graphics card when it is first shown. One from a file is decoded ahead on another thread
/// where frames are drawn, and else not until somebody takes a snapshot.
class Texture : public Object {
public:
    static Texture* Create(Image image);
    /// Apart from the cache; null when missing or broken. `change` gets the pixels once they are decoded, on any thread.
    static Texture* Create(const std::string& path, std::function<void(Image&)> change);
    Texture();
    ~Texture() override;

    int PixelWidth() const { return m_width; }
    int PixelHeight() const { return m_height; }
    Size ContentSize() const;  // points

private:
    friend class DrawList;
    friend class GlDevice;
    friend class GlyphAtlas;
    friend class RenderTexture;
    friend class Textures;
    bool Read(const std::string& path, std::function<void(Image&)> change = {});
    void MarkChanged(int fromRow, int toRow);

    int m_width = 0, m_height = 0;
    int m_channels = 4;
    std::vector<std::uint8_t> m_pixels;      // multiplied by alpha; dropped once they are on the card, unless they change there
    std::shared_ptr<Decoding> m_decoding;    // has them before
    int m_changedFrom = 0, m_changedTo = 0;  // rows that the card doesn't have yet
    std::unique_ptr<DrawList> m_drawing;     // what is to be drawn into it, for render textures
    float m_sharpness = 0;                   // of a render texture on the card: its pixels a point
    std::string m_path;                      // where it came from
    std::uint64_t m_lastUse = 0;             // a frame
    std::uint32_t m_name = 0;                // the card's; 0: not there yet
};

/// The textures loaded from files. Those in use outlive the cache.
class Textures {
public:
    static Texture* Load(const std::string& path);  // null when missing or broken
    static Texture* Find(const std::string& path);
    static Texture* Reload(const std::string& path);  // anew from disk; sprites that show it follow
    static void Remove(const std::string& path);
    static void RemoveUnused();
    /// Of those that nobody uses, keeps only as many as fit a budget; the longest unused go first. The loop calls it now and then.
    static void Trim();
    static void RemoveAll();
    static std::size_t Count();
};

}
