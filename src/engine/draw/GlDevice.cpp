/*
 * Plays a recorded `DrawList` through OpenGL ES 2. `Show` first brings the list's textures up to
 * date with `Prepare`, which uploads pixels or, for a render texture, plays that texture's own
 * pending list in `DrawInto`. After that, `Play` runs the steps; this order matters, since nested
 * lists use the same buffers and GL state. `Use` builds shader programs on demand and maps the
 * list's area to the target. `m_textures` has the textures whose names belong to this device, so
 * that the destructor can reset them.
 */
#include "engine/draw/GlDevice.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include <GLES2/gl2.h>

#include "engine/Loop.h"
#include "engine/pictures/Decoding.h"

namespace engine {

// Lets the static `Forget` work when no device exists.
GlDevice* GlDevice::s_device = nullptr;

namespace {

// These are the attribute locations. `Use` binds them to the names in the vertex shader, and
// `Play`, `DrawStep` and `CloseStencil` pass them to GL, so all programs can share one vertex
// layout.
enum Attribute { kPlace, kSpot, kColour };

// The textures with the system font's glyphs hold two coverage values per pixel: that of the glyph (in alpha), and that of the glyph with
// its outline (in red). To draw the outline, a quad has 2 added to its v coordinates. The outline leaves out what the glyph will cover.
// Otherwise it would shine through the glyph while the text fades.
constexpr char kVertexShader[] = R"(
attribute vec2 place;
attribute vec2 spot;
attribute vec4 colour;
uniform vec4 view;
varying vec2 at;
varying vec4 tint;
varying float outline;
void main() {
    gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
    outline = step(1.5, spot.y);
    at = vec2(spot.x, spot.y - 2.0 * outline);
    tint = colour;
})";

// `main` stays open here: `Use` appends an entry of `kEffects`, perhaps a discard, and the closing
// brace.
constexpr char kFragmentStart[] = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D picture;
uniform vec2 filter_values;
varying vec2 at;
varying vec4 tint;
varying float outline;
void main() {
    vec4 pixel = texture2D(picture, at);
)";

// Indexed by the value of `Effect`, so the order must match the enum. `Filter` tests the picture
// before the tint, so vertex colours don't affect which pixels count as dark. In `Text`, the
// division makes outline and glyph add up when the glyph is drawn over the outline with the same
// opacity. With outline coverage 1, glyph coverage 0.5 and opacity 0.5, `ring` is 0.5 / 0.75 =
// 0.667. The outline then has alpha 0.333, of which the glyph leaves 0.25 and adds 0.25 itself:
// 0.5 in total. `max` avoids 0 / 0 where an opaque glyph covers the pixel.
constexpr const char* kEffects[] = {
    // Plain
    "pixel *= tint;",
    // Grey
    "pixel *= tint; pixel.rgb = vec3(dot(pixel.rgb, vec3(0.299, 0.587, 0.114)));",
    // Filter
    "if (pixel.r <= 0.33 && filter_values.x > 0.0) pixel = vec4(pixel.rgb * 0.5, pixel.a) * filter_values.y;"
    "pixel *= tint;",
    // Text
    "float ring = pixel.r * (1.0 - pixel.a) / max(1.0 - pixel.a * tint.a, 0.001);"
    "pixel = tint * mix(pixel.a, ring, outline);",
};

std::uint32_t Compile(GLenum kind, const std::string& source) {
    const std::uint32_t shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char message[1024] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        Log(std::string("GlDevice: a shader doesn't compile: ") + message);
    }
    return shader;
}

// Leaves the new texture bound, which the callers rely on when they call `glTexImage2D` next. The
// default minifying filter needs mipmaps, and ES 2 samples sizes that aren't powers of two only
// with clamped edges; without these parameters, such textures would come out black.
std::uint32_t NewTexture() {
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return name;
}

}

GlDevice::GlDevice() {
    s_device = this;
    GLuint buffers[2];
    glGenBuffers(2, buffers);
    m_vertices = buffers[0];
    m_indices = buffers[1];
    // Steps without a texture use this one: multiplying by white leaves just the vertex colour.
    m_white = NewTexture();
    const std::uint8_t white[] = {255, 255, 255, 255};
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, white);
    // Rows are packed without padding. By default, GL expects each row to start at a multiple of 4
    // bytes, which would skew a two-channel texture with an odd width: 3 pixels take 6 bytes, not
    // 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glDisable(GL_DEPTH_TEST);
}

GlDevice::~GlDevice() {
    // The context is destroyed together with all its textures. Pictures that live on are uploaded again when another device draws them, but
    // render textures are empty then.
    for (Texture* texture : m_textures) texture->m_name = 0;
    // From here on, `Forget` makes no GL calls and just clears the name.
    s_device = nullptr;
}

// `erase` also tells whether the name belongs to the current device; only then is there something
// to delete. Since `m_textures` holds plain pointers, a texture in it must come through here
// before it is destroyed, or the device's destructor would write to freed memory.
void GlDevice::Forget(Texture& texture) {
    if (s_device && s_device->m_textures.erase(&texture)) {
        const GLuint name = texture.m_name;
        glDeleteTextures(1, &name);
    }
    texture.m_name = 0;
}

// Tests the same three conditions as `Prepare`, so the two must be changed together. It makes no
// GL calls.
bool GlDevice::HasNewPixels(const DrawList& list) {
    return std::ranges::any_of(list.Steps(), [](const DrawList::Step& step) {
        const Texture* texture = step.texture;
        return texture && (texture->m_drawing || !texture->m_name || texture->m_changedFrom != texture->m_changedTo);
    });
}

void GlDevice::Prepare(Texture& texture) {
    // The pending list is taken out first, so it is played once. It goes before the other cases
    // because a render texture without a name is created by `DrawInto`, not by `Upload`.
    if (auto drawing = std::move(texture.m_drawing)) {
        DrawInto(texture, *drawing);
    } else if (!texture.m_name) {
        if (!texture.m_decoding && !texture.m_path.empty()) texture.Read(texture.m_path);  // its pixels were freed after an earlier upload
        if (const auto decoding = std::move(texture.m_decoding)) texture.m_pixels = decoding->TakePixels();
        Upload(texture);
    } else if (texture.m_changedFrom != texture.m_changedTo) {
        glBindTexture(GL_TEXTURE_2D, texture.m_name);
        // Sends only the changed rows; `m_changedTo` is the row after the last one. With a width
        // of 512, 2 channels and rows 10 to 14, the data starts at byte 10 * 512 * 2 = 10240 and
        // has 4 rows.
        const std::size_t start = static_cast<std::size_t>(texture.m_changedFrom) * texture.m_width * texture.m_channels;
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, texture.m_changedFrom, texture.m_width, texture.m_changedTo - texture.m_changedFrom,
                        texture.m_channels == 2 ? GL_LUMINANCE_ALPHA : GL_RGBA, GL_UNSIGNED_BYTE, &texture.m_pixels[start]);
    }
    // This also holds after a full upload, which has included the changed rows.
    texture.m_changedFrom = texture.m_changedTo = 0;
}

void GlDevice::Upload(Texture& texture) {
    texture.m_name = NewTexture();
    m_textures.insert(&texture);
    const GLenum format = texture.m_channels == 2 ? GL_LUMINANCE_ALPHA : GL_RGBA;
    // A texture without pixels becomes a single transparent one. It still gets a name, so
    // `Prepare` doesn't try again in each frame.
    if (texture.m_pixels.empty()) {
        const std::uint8_t nothing[4] = {};
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, nothing);
        return;
    }
    // The pixels of a texture with glyphs end after the last row that is in use.
    const int rows = static_cast<int>(texture.m_pixels.size()) / (texture.m_width * texture.m_channels);
    // Reserves the full height, then fills the rows that exist. For example, 20480 bytes at a
    // width of 256 with 2 channels are 40 rows. ES 2 requires the internal format to equal
    // `format`.
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), texture.m_width, texture.m_height, 0, format, GL_UNSIGNED_BYTE, nullptr);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture.m_width, rows, format, GL_UNSIGNED_BYTE, texture.m_pixels.data());
    // Free the pixels if they can be read from the file again.
    if (texture.m_channels == 4 && !texture.m_path.empty()) std::vector<std::uint8_t>().swap(texture.m_pixels);
}

void GlDevice::DrawInto(Texture& texture, const DrawList& list) {
    // The texture gets the screen's resolution when it is first drawn, and again whenever a list begins by clearing it. Other lists add to
    // the same pixels.
    const bool isWhole = !list.Steps().empty() && list.Steps().front().kind == DrawList::Step::Clear;
    GLint longest = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &longest);
    const Size size = list.Area().size;
    // Keeps the longer side within what the GPU allows: for 2000 x 1000 points at 3 pixels per
    // point and a limit of 4096, the sharpness drops to 2.048, which gives 4096 x 2048 pixels.
    const float sharpness = std::min(m_pixelsPerPoint, static_cast<float>(longest) / std::max(size.width, size.height));
    // Forgetting the texture makes the code below create it anew in the new size. A list that adds
    // to existing pixels keeps the old sharpness, so that its size still matches them.
    if (texture.m_name && isWhole && texture.m_sharpness != sharpness) Forget(texture);
    if (!texture.m_name) texture.m_sharpness = sharpness;
    // Reads `m_sharpness`, so it must be called after that is settled. No side gets shorter than 1
    // pixel.
    const auto pixels = [&](float points) { return std::max(1, static_cast<int>(std::lround(points * texture.m_sharpness))); };
    const int width = pixels(size.width), height = pixels(size.height);
    // The window's framebuffer isn't number 0 on every platform, so remember what was bound.
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    const bool isNew = !texture.m_name;
    if (isNew) {
        texture.m_name = NewTexture();
        m_textures.insert(&texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    }
    // Nested textures must be finished before `Play` below, because their lists would overwrite
    // the shared vertex and index buffers.
    for (const auto& step : list.Steps())
        if (step.texture && step.texture != &texture) Prepare(*step.texture);

    GLuint frame = 0, stencil = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.m_name, 0);
    // A stencil buffer is attached only if the list needs one. ES 2 wants it in the same size as
    // the texture.
    if (std::any_of(list.Steps().begin(), list.Steps().end(), [](const auto& step) { return step.kind == DrawList::Step::StencilBegin; })) {
        glGenRenderbuffers(1, &stencil);
        glBindRenderbuffer(GL_RENDERBUFFER, stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    }
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) {
        // `glClear` obeys the scissor, which must not cut off part of the texture.
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 0);
        glClearStencil(0);
        // New storage has undefined content, so it starts out transparent. Otherwise the colours
        // stay, for lists that add to them.
        glClear(GL_STENCIL_BUFFER_BIT | (isNew ? GL_COLOR_BUFFER_BIT : 0));
        Play(list, {{0, 0, static_cast<float>(width), static_cast<float>(height)}, true});
    } else {
        Log("GlDevice: can't draw into a texture of " + std::to_string(width) + " x " + std::to_string(height));
    }
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
    glDeleteFramebuffers(1, &frame);
    if (stencil) glDeleteRenderbuffers(1, &stencil);
}

void GlDevice::Show(const DrawList& list, const Rect& viewport) {
    // Must be set before `Prepare`, since `DrawInto` takes the resolution of render textures from
    // it. A viewport 1920 pixels wide for an area of 960 points gives 2; it never falls below 1.
    m_pixelsPerPoint = std::max(1.0f, viewport.size.width / std::max(1.0f, list.Area().size.width));
    for (const auto& step : list.Steps())
        if (step.texture) Prepare(*step.texture);
    // `glClear` ignores the viewport, so with the scissor off, any bars around it turn black too.
    // `DrawInto` changes the clear colour, so it is set after the textures are prepared.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClearStencil(0);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    Play(list, {viewport, false});
}

void GlDevice::Play(const DrawList& list, const Target& target) {
    if (list.Steps().empty()) return;
    const Rect& port = target.viewport;
    glViewport(static_cast<int>(port.MinX()), static_cast<int>(port.MinY()), static_cast<int>(port.size.width),
               static_cast<int>(port.size.height));
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Vertices().size() * sizeof(Vertex)), list.Vertices().data(), GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Indices().size() * sizeof(std::uint16_t)), list.Indices().data(),
                 GL_STREAM_DRAW);
    // The sampler `picture` is never set: it keeps its initial value 0, which is the texture unit
    // activated here.
    for (int attribute : {kPlace, kSpot, kColour}) glEnableVertexAttribArray(static_cast<GLuint>(attribute));
    glActiveTexture(GL_TEXTURE0);
    glEnable(GL_BLEND);
    glDisable(GL_STENCIL_TEST);
    glColorMask(1, 1, 1, 1);

    // In the stencil buffer, each pixel has the number of nested stencils that it is inside of. Drawing a stencil adds 1 to the pixels that
    // the outer stencils let through, and ending it subtracts 1.
    int level = 0;
    // How many stencils are being drawn. If a stencil contains clipping nodes, their children are drawn into it, but their own stencils are
    // ignored.
    int inStencil = 0;
    std::vector<int> stack;
    for (const auto& step : list.Steps()) {
        switch (step.kind) {
            case DrawList::Step::Draw:
                // Depth 1 draws into the stencil, with transparent pixels discarded so that they
                // don't count. Anything deeper belongs to a stencil within a stencil and is
                // skipped.
                if (inStencil < 2) DrawStep(list, step, target, inStencil > 0);
                break;
            case DrawList::Step::Clip:
                SetClip(step.clip, list.Area(), target);
                break;
            case DrawList::Step::Clear:
                glClearColor(static_cast<float>(step.colour.r) / 255, static_cast<float>(step.colour.g) / 255,
                             static_cast<float>(step.colour.b) / 255, static_cast<float>(step.colour.a) / 255);
                glClear(GL_COLOR_BUFFER_BIT);
                break;
            case DrawList::Step::StencilBegin:
                if (inStencil++) break;
                glEnable(GL_STENCIL_TEST);
                glColorMask(0, 0, 0, 0);
                // Only pixels that still have `level` pass, and they are raised at once, so
                // triangles that overlap count a pixel once.
                glStencilFunc(GL_EQUAL, level, 0xFF);
                glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
                break;
            case DrawList::Step::StencilUse:
                // Still above 0 after an inner stencil, whose children are then drawn into the
                // outer one.
                if (--inStencil) break;
                ++level;
                glColorMask(1, 1, 1, 1);
                glStencilFunc(GL_EQUAL, level, 0xFF);
                glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
                break;
            case DrawList::Step::StencilEnd:
                // The end of an ignored inner stencil, which never raised `level`.
                if (inStencil) break;
                CloseStencil(list, target, level);
                --level;
                break;
        }
    }
    glDisable(GL_SCISSOR_TEST);
}

void GlDevice::DrawStep(const DrawList& list, const DrawList::Step& step, const Target& target, bool cut) {
    // Must come before `glUniform2f`, which applies to the program in use.
    const Program& program = Use(step.effect, cut, list.Area(), target);
    if (step.effect == Effect::Filter) glUniform2f(program.filter, step.filterChange, step.filterAlpha);
    glBindTexture(GL_TEXTURE_2D, step.texture ? step.texture->m_name : m_white);
    // Textures are premultiplied by alpha, so blending must not multiply by alpha again.
    glBlendFunc(step.blend.source == kBlendSourceAlpha ? GL_ONE : step.blend.source, step.blend.destination);
    // Moves the start of the vertex data instead of the indices, which have 16 bits and so reach
    // only 65536 vertices. With a `base` of 70000, index 5 means vertex 70005.
    const auto at = [&step](std::size_t field) { return reinterpret_cast<const void*>(step.base * sizeof(Vertex) + field); };
    glVertexAttribPointer(kPlace, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
    glVertexAttribPointer(kSpot, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, u)));
    glVertexAttribPointer(kColour, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, colour)));
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(step.indexCount), GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(step.firstIndex * sizeof(std::uint16_t)));
}

// Lowers the pixels of the innermost stencil from `level` to `level - 1` by drawing the whole area
// with colours off, then lets the outer stencil apply again. The caller lowers its own `level`
// afterwards.
void GlDevice::CloseStencil(const DrawList& list, const Target& target, int level) {
    const Rect& area = list.Area();
    const Vertex corners[4] = {{area.MinX(), area.MinY(), 0, 0, {}},
                               {area.MaxX(), area.MinY(), 0, 0, {}},
                               {area.MinX(), area.MaxY(), 0, 0, {}},
                               {area.MaxX(), area.MaxY(), 0, 0, {}}};
    Use(Effect::Plain, false, area, target);
    glColorMask(0, 0, 0, 0);
    glStencilFunc(GL_EQUAL, level, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, GL_DECR);
    // With no buffer bound, the pointers below are addresses in memory. The buffer is bound again
    // after drawing, because `DrawStep` passes offsets into it.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glVertexAttribPointer(kPlace, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &corners[0].x);
    glVertexAttribPointer(kSpot, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &corners[0].u);
    glVertexAttribPointer(kColour, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), &corners[0].colour);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glColorMask(1, 1, 1, 1);
    glStencilFunc(GL_EQUAL, level - 1, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    if (level == 1) glDisable(GL_STENCIL_TEST);
}

void GlDevice::SetClip(const Rect& world, const Rect& area, const Target& target) {
    if (world == area) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    const Rect& port = target.viewport;
    const float scaleX = port.size.width / area.size.width, scaleY = port.size.height / area.size.height;
    // Rounds the edges rather than the size, so that adjacent clips meet without a gap or an
    // overlap.
    const int left = static_cast<int>(std::lround((world.MinX() - area.MinX()) * scaleX));
    const int right = static_cast<int>(std::lround((world.MaxX() - area.MinX()) * scaleX));
    int bottom = static_cast<int>(std::lround((world.MinY() - area.MinY()) * scaleY));
    int top = static_cast<int>(std::lround((world.MaxY() - area.MinY()) * scaleY));
    // In a texture, the area's top is in the first row. At a height of 100, the rows 10 to 30
    // become 70 to 90; the swap keeps `bottom` the smaller one.
    if (target.upsideDown) {
        const int height = static_cast<int>(port.size.height);
        std::swap(bottom, top);
        bottom = height - bottom;
        top = height - top;
    }
    glEnable(GL_SCISSOR_TEST);
    glScissor(static_cast<int>(port.MinX()) + left, static_cast<int>(port.MinY()) + bottom, right - left, top - bottom);
}

const GlDevice::Program& GlDevice::Use(Effect effect, bool cut, const Rect& area, const Target& target) {
    // Two programs per effect: the odd index is the one that discards.
    Program& program = m_programs[static_cast<std::size_t>(effect) * 2 + cut];
    if (!program.name) {
        program.name = glCreateProgram();
        const std::uint32_t shaders[] = {
            Compile(GL_VERTEX_SHADER, kVertexShader),
            Compile(GL_FRAGMENT_SHADER, std::string(kFragmentStart) + kEffects[static_cast<std::size_t>(effect)] +
                                            (cut ? "if (pixel.a <= 0.0) discard;" : "") + "gl_FragColor = pixel; }")};
        for (auto shader : shaders) glAttachShader(program.name, shader);
        // Locations only take effect when the program is linked, so they are bound before that.
        glBindAttribLocation(program.name, kPlace, "place");
        glBindAttribLocation(program.name, kSpot, "spot");
        glBindAttribLocation(program.name, kColour, "colour");
        glLinkProgram(program.name);
        // GL keeps attached shaders until the program is deleted.
        for (auto shader : shaders) glDeleteShader(shader);
        program.view = glGetUniformLocation(program.name, "view");
        program.filter = glGetUniformLocation(program.name, "filter_values");
    }
    glUseProgram(program.name);
    const float up = target.upsideDown ? -1.0f : 1.0f, x = 2 / area.size.width, y = 2 / area.size.height;
    // Maps the area to -1 to 1. If it starts at x = 100 and is 400 wide, the factor is 0.005 and
    // the offset -1.5, so 100 becomes -1 and 500 becomes 1. It is set on every use, since programs
    // are shared by targets and lists.
    glUniform4f(program.view, x, y * up, -1 - area.MinX() * x, (-1 - area.MinY() * y) * up);
    return program;
}

Image GlDevice::Read(const Rect& pixels) const {
    Image image{static_cast<int>(pixels.size.width), static_cast<int>(pixels.size.height), {}};
    const std::size_t row = static_cast<std::size_t>(image.width) * 4;
    std::vector<std::uint8_t> upwards(row * image.height);
    glReadPixels(static_cast<int>(pixels.MinX()), static_cast<int>(pixels.MinY()), image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE,
                 upwards.data());
    image.pixels.resize(upwards.size());
    // GL returns the lowest row first, so the rows are copied in reverse.
    for (int y = 0; y < image.height; ++y) std::memcpy(image.At(0, y), &upwards[row * (image.height - 1 - y)], row);
    for (std::size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;  // the screen is opaque
    return image;
}

}
