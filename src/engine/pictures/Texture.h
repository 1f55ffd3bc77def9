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

/// A picture that can be drawn. It is copied to the graphics card when it is first drawn. If the app has a window, picture files are
/// usually decoded ahead of time on another thread. Otherwise, most are only decoded for a snapshot.
class Texture : public Object {
public:
    static Texture* Create(Image image);
    /// Loads a file without the cache. Null if the file is missing or seems broken. `change` can edit the decoded pixels, and may run on
    /// any thread.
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
    std::vector<std::uint8_t> m_pixels;      // premultiplied by alpha; freed after the upload if the file can be read again
    std::shared_ptr<Decoding> m_decoding;    // provides the pixels of a file until the upload
    int m_changedFrom = 0, m_changedTo = 0;  // changed rows that aren't uploaded yet
    std::unique_ptr<DrawList> m_drawing;     // for render textures: what is to be drawn into the texture
    float m_sharpness = 0;                   // for render textures: pixels per point
    std::string m_path;                      // name of the texture's file; empty if it was loaded without the cache
    std::uint64_t m_lastUse = 0;             // number of the frame in which the texture was last seen in use
    std::uint32_t m_name = 0;                // OpenGL's name for the texture; 0 while the graphics card has no copy
};

/// The cache of textures loaded from files. Textures in use stay alive when the cache drops them.
class Textures {
public:
    static Texture* Load(const std::string& path);  // null if the file is missing or seems broken
    static Texture* Find(const std::string& path);
    static Texture* Reload(const std::string& path);  // reads the file again; sprites that show it change, too
    static void Remove(const std::string& path);
    static void RemoveUnused();
    /// Limits the memory of unused textures, by dropping those that have been unused for the longest time. The loop calls it regularly.
    static void Trim();
    static void RemoveAll();
    static std::size_t Count();
};

}
