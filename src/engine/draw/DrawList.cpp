/*
 * Records drawing as a list of steps over shared vertex and index arrays, with positions already
 * in world coordinates. Triangles drops what lies outside the current clip and extends the last
 * step if texture, blend and effect match, so that neighbouring draws become one. Clip changes are
 * steps too, which keeps their order among the draws. Reset empties the list and puts the whole
 * area at the bottom of the clip stack.
 */
#include "engine/draw/DrawList.h"

#include <algorithm>

#include "engine/pictures/Decoding.h"

namespace engine {

namespace {

// Rects that don't meet give a size of 0, not a negative one: 0 to 10 and 20 to 30 across give x
// 20 and width 0.
Rect Overlap(const Rect& a, const Rect& b) {
    const float x = std::max(a.MinX(), b.MinX()), y = std::max(a.MinY(), b.MinY());
    return {x, y, std::max(0.0f, std::min(a.MaxX(), b.MaxX()) - x), std::max(0.0f, std::min(a.MaxY(), b.MaxY()) - y)};
}

}

void DrawList::Reset(const Rect& area) {
    m_area = area;
    m_vertices.clear();
    m_indices.clear();
    m_steps.clear();
    m_clips.assign(1, area);
    m_filterChange = 0;
    m_filterAlpha = 1;
}

DrawList::Step& DrawList::Add(Step::Kind kind) {
    Step& step = m_steps.emplace_back();
    step.kind = kind;
    return step;
}

void DrawList::Clear(Rgba colour) { Add(Step::Clear).colour = colour; }

void DrawList::Triangles(Texture* texture, std::span<const Vertex> vertices, std::span<const std::uint16_t> indices, const Affine& toWorld,
                         Blend blend, Effect effect) {
    if (indices.empty() || vertices.size() > 0xFFFF) return;
    const std::size_t first = m_vertices.size();
    m_vertices.resize(first + vertices.size());
    Vertex* out = &m_vertices[first];
    float left = 1e30f, bottom = 1e30f, right = -1e30f, top = -1e30f;
    for (const Vertex& vertex : vertices) {
        const Vec2 at = toWorld.Apply({vertex.x, vertex.y});
        *out++ = {at.x, at.y, vertex.u, vertex.v, vertex.colour};
        left = std::min(left, at.x), right = std::max(right, at.x);
        bottom = std::min(bottom, at.y), top = std::max(top, at.y);
    }
    const Rect& clip = m_clips.back();
    // Only the bounding box is tested, so a slanted shape may stay though nothing of it shows. The
    // vertices were appended before the box was known and are taken off again.
    if (right <= clip.MinX() || left >= clip.MaxX() || top <= clip.MinY() || bottom >= clip.MaxY()) {
        m_vertices.resize(first);
        return;
    }

    Step* last = m_steps.empty() ? nullptr : &m_steps.back();
    // A clip or clear step in between also ends the batch. Filter values matter only to the filter
    // effect.
    if (!last || last->kind != Step::Draw || last->texture.Get() != texture || last->blend != blend || last->effect != effect ||
        (effect == Effect::Filter && (last->filterChange != m_filterChange || last->filterAlpha != m_filterAlpha)) ||
        m_vertices.size() - last->base > 0x10000) {
        // Indices have 16 bits. Keep the last base as long as they can reach the new vertices from there.
        std::uint32_t base = 0;
        // Passes over clips and clears to the last draw. With base 0 and 65530 earlier vertices,
        // 10 more make 65540, above 65536, so the new base is 65530 and the offset 0. With 100
        // earlier ones the base stays 0 and the offset is 100.
        for (auto step = m_steps.rbegin(); step != m_steps.rend(); ++step) {
            if (step->kind != Step::Draw) continue;
            base = m_vertices.size() - step->base > 0x10000 ? static_cast<std::uint32_t>(first) : step->base;
            break;
        }
        last = &Add(Step::Draw);
        last->texture = texture;
        last->blend = blend;
        last->effect = effect;
        last->filterChange = m_filterChange;
        last->filterAlpha = m_filterAlpha;
        last->base = base;
        last->firstIndex = static_cast<std::uint32_t>(m_indices.size());
    }
    const std::size_t offset = first - last->base;
    for (std::uint16_t index : indices) m_indices.push_back(static_cast<std::uint16_t>(offset + index));
    last->indexCount += static_cast<std::uint32_t>(indices.size());
}

void DrawList::FindUnready(std::vector<Decoding*>& found) const {
    for (const Step& step : m_steps) {
        if (!step.texture) continue;
        // A texture may have a drawing of its own, whose pictures count as well. The list skips
        // itself, or the recursion wouldn't end.
        if (const DrawList* drawing = step.texture->m_drawing.get(); drawing && drawing != this) drawing->FindUnready(found);
        Decoding* decoding = step.texture->m_decoding.get();
        if (decoding && !decoding->IsDone() && std::ranges::find(found, decoding) == found.end()) found.push_back(decoding);
    }
}

// The clip stack and the current filter are left out, since the steps hold the values they were
// recorded with.
bool DrawList::operator==(const DrawList& other) const {
    return m_area == other.m_area && m_steps == other.m_steps && m_vertices == other.m_vertices && m_indices == other.m_indices;
}

bool DrawList::Shows(const Rect& world) const {
    const Size seen = Overlap(m_clips.back(), world).size;
    return seen.width > 0 && seen.height > 0;
}

void DrawList::SetFilter(float change, float alpha) {
    m_filterChange = change;
    m_filterAlpha = alpha;
}

void DrawList::PushClip(const Rect& rect, const Affine& toWorld) {
    // Cut to the clip around it, so a nested clip can't show more than its outer one.
    m_clips.push_back(Overlap(m_clips.back(), toWorld.Apply(rect)));
    Add(Step::Clip).clip = m_clips.back();
}

void DrawList::PopClip() {
    // The bottom entry stays, so a pop too many does nothing.
    if (m_clips.size() < 2) return;
    m_clips.pop_back();
    Add(Step::Clip).clip = m_clips.back();
}

}
