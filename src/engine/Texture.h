#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/Geometry.h"
#include "engine/Image.h"
#include "engine/Object.h"

namespace engine {

/// A picture that can be drawn. It reaches the graphics card when it is first shown.
class Texture : public Object {
public:
    static Texture* Create(const Image& image);
    Texture();
    ~Texture() override;

    int PixelWidth() const { return m_width; }
    int PixelHeight() const { return m_height; }
    Size ContentSize() const;  // points

private:
    friend class GlRenderer;
    friend class Textures;
    friend class RenderTexture;
    void Replace(const Image& image);

    int m_width = 0, m_height = 0;
    std::vector<std::uint8_t> m_pixels;  // multiplied by alpha; until they are on the card
    std::uint32_t m_name = 0;            // the card's; 0: not there yet
    bool m_targetOnly = false;           // a render target: rows from the bottom
};

/// The textures loaded from files. Those in use outlive the cache.
class Textures {
public:
    static Texture* Load(const std::string& path);  // null when missing or broken
    static Texture* Find(const std::string& path);
    static Texture* Reload(const std::string& path);  // anew from disk; sprites that show it follow
    static void Remove(const std::string& path);
    static void RemoveUnused();
    static void RemoveAll();
    static std::size_t Count();
};

}
