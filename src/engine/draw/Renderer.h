#pragma once
#include <span>

#include "engine/Geometry.h"

namespace engine {

class Texture;

struct Vertex {
    float x, y, u, v;
    Rgba colour;  // multiplied by its alpha
    bool operator==(const Vertex&) const = default;
};

/// How pixels are coloured. Sprites that share texture, blending and effect go out in one call.
enum class Effect : std::uint8_t {
    Plain,   // picture × colour
    Grey,    // the same, without its hue
    Filter,  // pixels with red above 0.33 stay; the others are darkened by the two filter values
    Text,    // glyphs of the system font
};

/// Takes what the nodes draw in a frame. Headless frames collect nothing, but run the same steps.
class Renderer {
public:
    virtual ~Renderer() = default;

    /// Whether anyone will see the result; nodes may leave out costly preparations otherwise.
    virtual bool IsDrawing() const = 0;
    virtual bool Shows(const Rect&) const { return IsDrawing(); }  // any of this part of the world

    /// Triangles in the node's own space. No texture: plain colour.
    virtual void Triangles(Texture* texture, std::span<const Vertex> vertices, std::span<const std::uint16_t> indices,
                           const Affine& toWorld, Blend blend = {}, Effect effect = Effect::Plain) = 0;
    /// Corners in the order lower left, lower right, upper right, upper left.
    void Quad(Texture* texture, const Vertex (&corners)[4], const Affine& toWorld, Blend blend = {}, Effect effect = Effect::Plain);
    virtual void SetFilter(float change, float alpha) = 0;

    // What follows shows only inside; they nest.
    virtual void PushClip(const Rect& rect, const Affine& toWorld) = 0;  // a turned rectangle clips by its box
    virtual void PopClip() = 0;
    virtual void BeginStencil() = 0;  // what is drawn now, wherever it has some alpha, becomes the stencil …
    virtual void UseStencil() = 0;    // … and what is drawn now shows only where it lay
    virtual void EndStencil() = 0;

    /// World transform of the node that is being drawn.
    const Affine& World() const { return m_world; }
    void SetWorld(const Affine& world) { m_world = world; }

private:
    Affine m_world;
};

/// A colour as the pipeline wants it: tinted, and multiplied by its alpha.
Rgba Premultiplied(Rgb colour, std::uint8_t alpha);

}
