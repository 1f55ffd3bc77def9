#pragma once
#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/pictures/Texture.h"

namespace engine {

/// Records what nodes draw, for a frame or a render texture. `GlDevice` then draws the list. Triangles that follow each other with the same
/// texture, blending and effect usually become one step.
class DrawList : public Renderer {
public:
    struct Step {
        enum Kind : std::uint8_t { Draw, Clip, StencilBegin, StencilUse, StencilEnd, Clear } kind = Draw;
        Effect effect = Effect::Plain;
        Blend blend;
        Strong<Texture> texture;  // kept alive, since the list is drawn later
        float filterChange = 0, filterAlpha = 1;
        std::uint32_t base = 0, firstIndex = 0, indexCount = 0;  // indices are relative to vertex `base`
        Rect clip;                                               // for `Clip`: only this area is visible from now on, in world coordinates
        Rgba colour;
        bool operator==(const Step&) const = default;
    };

    /// Empties the list. Only what is inside `area` will be visible.
    void Reset(const Rect& area);
    void Clear(Rgba colour);  // fills everything with this colour, which must be premultiplied by alpha

    const std::vector<Vertex>& Vertices() const { return m_vertices; }
    const std::vector<std::uint16_t>& Indices() const { return m_indices; }
    const std::vector<Step>& Steps() const { return m_steps; }
    const Rect& Area() const { return m_area; }

    /// Adds the list's pictures that aren't decoded yet to `found`.
    void FindUnready(std::vector<Decoding*>& found) const;

    bool operator==(const DrawList& other) const;  // true if both draw the same

    bool IsDrawing() const override { return true; }
    bool Shows(const Rect& world) const override;
    void Triangles(Texture* texture, std::span<const Vertex> vertices, std::span<const std::uint16_t> indices, const Affine& toWorld,
                   Blend blend, Effect effect) override;
    void SetFilter(float change, float alpha) override;
    void PushClip(const Rect& rect, const Affine& toWorld) override;
    void PopClip() override;
    void BeginStencil() override { Add(Step::StencilBegin); }
    void UseStencil() override { Add(Step::StencilUse); }
    void EndStencil() override { Add(Step::StencilEnd); }

private:
    Step& Add(Step::Kind kind);

    Rect m_area;
    std::vector<Vertex> m_vertices;  // in world space
    std::vector<std::uint16_t> m_indices;
    std::vector<Step> m_steps;
    std::vector<Rect> m_clips;
    float m_filterChange = 0, m_filterAlpha = 1;
};

}
