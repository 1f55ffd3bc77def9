#pragma once
#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/pictures/Texture.h"

namespace engine {

/// Collects what nodes draw: a frame, or what goes into a render texture. Neighbours that share texture, blending and
/// effect become one step. The card's side (`GlDevice`) plays it.
class DrawList : public Renderer {
public:
    struct Step {
        enum Kind : std::uint8_t { Draw, Clip, StencilBegin, StencilUse, StencilEnd, Clear } kind = Draw;
        Effect effect = Effect::Plain;
        Blend blend;
        Strong<Texture> texture;  // of what is drawn; it must live until the list is played
        float filterChange = 0, filterAlpha = 1;
        std::uint32_t base = 0, firstIndex = 0, indexCount = 0;  // indices count from vertex `base`
        Rect clip;                                               // world; what shows from now on
        Rgba colour;
        bool operator==(const Step&) const = default;
    };

    /// Starts anew. Nothing outside `area` will show.
    void Reset(const Rect& area);
    void Clear(Rgba colour);  // multiplied by its alpha

    const std::vector<Vertex>& Vertices() const { return m_vertices; }
    const std::vector<std::uint16_t>& Indices() const { return m_indices; }
    const std::vector<Step>& Steps() const { return m_steps; }
    const Rect& Area() const { return m_area; }

    /// Adds the pictures that it shows and that are still to be decoded.
    void FindUnready(std::vector<Decoding*>& found) const;

    bool operator==(const DrawList& other) const;  // draws the same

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
