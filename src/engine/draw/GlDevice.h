#pragma once
#include <unordered_set>

#include "engine/draw/DrawList.h"

namespace engine {

/// The graphics card through OpenGL ES 2. Its context is current as long as it lives; there is one at a time.
class GlDevice {
public:
    GlDevice();
    ~GlDevice();
    GlDevice(const GlDevice&) = delete;

    /// Blackens everything and shows the list's area in `viewport`, device pixels from the lower left.
    void Show(const DrawList& list, const Rect& viewport);
    /// Whether a picture of the list has changed since it was last shown.
    static bool HasNewPixels(const DrawList& list);
    /// What is in these pixels of the frame.
    Image Read(const Rect& pixels) const;

    /// The texture goes, or gets new pixels.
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
    std::unordered_set<Texture*> m_textures;  // those on the card
    std::array<Program, 8> m_programs;        // by effect, and whether pixels without alpha are cut away
    std::uint32_t m_vertices = 0, m_indices = 0, m_white = 0;
    float m_pixelsPerPoint = 1;
};

}
