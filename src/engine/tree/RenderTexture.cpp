/*
 * Records the drawing of nodes in a `DrawList` that the texture holds between recordings. `Begin`
 * takes the list out of the texture or makes a new one, `DrawNode` adds to it, and `End` hands it
 * back for the graphics card to draw.
 */
#include "engine/tree/RenderTexture.h"

#include <cmath>

#include "engine/Loop.h"
#include "engine/draw/DrawList.h"
#include "engine/pictures/Sprite.h"

namespace engine {

RenderTexture* RenderTexture::Create(int width, int height) {
    auto* node = Make<RenderTexture>();
    node->m_texture = Strong<Texture>::Adopt(new Texture);
    node->m_area = {static_cast<float>(std::max(1, width)), static_cast<float>(std::max(1, height))};
    node->m_texture->m_width = static_cast<int>(std::lround(node->m_area.width * Screen::ContentScale()));
    node->m_texture->m_height = static_cast<int>(std::lround(node->m_area.height * Screen::ContentScale()));
    node->m_sprite = Sprite::Create(node->m_texture.Get());
    node->AddChild(node->m_sprite);
    return node;
}

// Defined here because `std::unique_ptr` needs the complete `DrawList`, which the header only
// declares.
RenderTexture::RenderTexture() = default;
RenderTexture::~RenderTexture() = default;

void RenderTexture::Begin() {
    // If the graphics card hasn't drawn the last recording yet, add to it.
    m_recording = std::move(m_texture->m_drawing);
    if (m_recording) return;
    m_recording = std::make_unique<DrawList>();
    m_recording->Reset({{}, m_area});
}

void RenderTexture::BeginWithClear(Rgba colour) {
    // Drops a recording that is still waiting, which `Begin` would otherwise continue.
    m_texture->m_drawing.reset();
    Begin();
    m_recording->Clear(Premultiplied(colour.Colour(), colour.a));
}

void RenderTexture::DrawNode(Node* node) {
    if (node && m_recording) node->Visit(*m_recording, {});
}

void RenderTexture::End() {
    if (m_recording) m_texture->m_drawing = std::move(m_recording);
}

}
