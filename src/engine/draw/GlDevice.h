#pragma once
#include <unordered_set>

#include "engine/draw/DrawList.h"

namespace engine {

/// Draws with OpenGL ES 2. There is one device at a time, and its OpenGL context must be current as long as it exists.
class GlDevice {
public:
    GlDevice();
    ~GlDevice();
    GlDevice(const GlDevice&) = delete;

    /// Clears the frame to black and draws the list's area into `viewport`, which is in device pixels from the lower left.
    void Show(const DrawList& list, const Rect& viewport);
    /// Returns true if a texture that the list draws is new, or has changed since it was last drawn.
    static bool HasNewPixels(const DrawList& list);
    /// Returns this part of the frame as a picture.
    Image Read(const Rect& pixels) const;

    /// Frees the texture's copy on the graphics card.
    static void Forget(Texture& texture);

private:
    struct Program {
        std::uint32_t name = 0;
        int view = -1, filter = -1;
    };
    struct Target {
        Rect viewport;  // pixels
        bool upsideDown = false;
    };

    void Prepare(Texture& texture);
    void Upload(Texture& texture);
    void DrawInto(Texture& texture, const DrawList& list);
    void Play(const DrawList& list, const Target& target);
    void DrawStep(const DrawList& list, const DrawList::Step& step, const Target& target, bool cut);
    void SetClip(const Rect& world, const Rect& area, const Target& target);
    void CloseStencil(const DrawList& list, const Target& target, int level);
    const Program& Use(Effect effect, bool cut, const Rect& area, const Target& target);

    static GlDevice* s_device;
    std::unordered_set<Texture*> m_textures;  // textures that have a copy on the graphics card
    std::array<Program, 8> m_programs;        // shaders: two for each effect, the second one discards transparent pixels
    std::uint32_t m_vertices = 0, m_indices = 0, m_white = 0;
    float m_pixelsPerPoint = 1;
};

}
