#pragma once
#include "engine/draw/Renderer.h"

namespace engine {

/// The renderer of frames that nobody sees. It ignores what nodes draw.
class NullRenderer final : public Renderer {
public:
    bool IsDrawing() const override { return false; }
    void Triangles(Texture*, std::span<const Vertex>, std::span<const std::uint16_t>, const Affine&, Blend, Effect) override {}
    void SetFilter(float, float) override {}
    void PushClip(const Rect&, const Affine&) override {}
    void PopClip() override {}
    void BeginStencil() override {}
    void UseStencil() override {}
    void EndStencil() override {}
};

}
