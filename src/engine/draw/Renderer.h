#pragma once
#include <span>

#include "engine/Geometry.h"

namespace engine {

class Texture;

struct Vertex {
    float x, y, u, v;
    Rgba colour;  // premultiplied by alpha
    bool operator==(const Vertex&) const = default;
};

/// How pixels are coloured.
enum class Effect : std::uint8_t {
    Plain,   // picture × colour
    Grey,    // picture × colour, in shades of grey
    Filter,  // marks a picture by darkening its dark pixels, which are those with a red part of up to 0.33; see `SetFilter`
    Text,    // glyphs of the system font
};

/// The interface through which nodes draw themselves.
class Renderer {
public:
    virtual ~Renderer() = default;

    /// False if the result isn't needed, as in most frames without a window. Nodes can then skip costly preparations.
    virtual bool IsDrawing() const = 0;
    virtual bool Shows(const Rect&) const { return IsDrawing(); }  // true if any part of this area (in world coordinates) is visible

    /// Draws triangles in the node's own coordinates, which `toWorld` converts. Without a texture, they have the colours of their vertices.
    virtual void Triangles(Texture* texture, std::span<const Vertex> vertices, std::span<const std::uint16_t> indices,
                           const Affine& toWorld, Blend blend = {}, Effect effect = Effect::Plain) = 0;
    /// Corners in the order lower left, lower right, upper right, upper left.
    void Quad(Texture* texture, const Vertex (&corners)[4], const Affine& toWorld, Blend blend = {}, Effect effect = Effect::Plain);
    /// For `Effect::Filter`. If `change` is above 0, it halves the brightness of the dark pixels, and multiplies their opacity by `alpha`.
    /// If it is 0, the picture is drawn as usual.
    virtual void SetFilter(float change, float alpha) = 0;

    // Clips and stencils limit what is visible of everything that is drawn until their end. They can be nested.
    virtual void PushClip(const Rect& rect, const Affine& toWorld) = 0;  // a rotated rectangle clips by its bounding box
    virtual void PopClip() = 0;
    virtual void BeginStencil() = 0;  // what is drawn from now on becomes the stencil, and isn't visible itself
    virtual void UseStencil() = 0;    // what is drawn from now on is visible only where the stencil isn't fully transparent
    virtual void EndStencil() = 0;

    /// World transform of the node that is being drawn.
    const Affine& World() const { return m_world; }
    void SetWorld(const Affine& world) { m_world = world; }

private:
    Affine m_world;
};

/// Returns the colour premultiplied by alpha, as vertices need it.
Rgba Premultiplied(Rgb colour, std::uint8_t alpha);

}
