/*
 * Measures the drawing of two scenes, a busy screen and a scrolling list, on an offscreen backend.
 * The busy screen is measured in three ways: drawn by the engine, only walked into a DrawList, and
 * drawn from such a list with bare OpenGL calls. Comparing these separates the engine's own work
 * from that of OpenGL. The measurements that draw end each frame with glFinish, so that the time
 * includes the work that OpenGL has queued, and they are skipped if there is no backend.
 */
#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include "engine/Loop.h"
#include "engine/draw/DrawList.h"
#include "engine/pictures/Sprite.h"
#include "engine/system/Backend.h"
#include "engine/text/Label.h"
#include "engine/widgets/TableView.h"

namespace {

using namespace engine;

// The vertex shader in MakeProgram contains half of this size as numbers, so both must change
// together.
constexpr Size kScreen{1136, 640};

/// A busy screen: 300 sprites of ten pictures, and 60 texts.
class Busy : public Node {
public:
    Busy() {
        for (int picture = 0; picture < 10; ++picture) {
            Image image{80, 80, std::vector<std::uint8_t>(80 * 80 * 4)};
            // Each fourth byte is the alpha, which is opaque. The others wrap at 256: in picture
            // 3, byte 100 becomes 300 - 256 = 44. Picture 0 is black.
            for (std::size_t i = 0; i < image.pixels.size(); ++i)
                image.pixels[i] = static_cast<std::uint8_t>(i % 4 == 3 ? 255 : i * picture);
            Texture* texture = Texture::Create(image);
            for (int i = 0; i < 30; ++i) {
                auto* sprite = Sprite::Create(texture);
                // The sprites of a picture form a row, with x from 20 to 1093 and overlapping
                // neighbours. The rows lie at y from 30 to 606, so everything is within kScreen.
                sprite->SetPosition(static_cast<float>(20 + i * 37), static_cast<float>(30 + picture * 64));
                AddChild(sprite);
            }
        }
        for (int i = 0; i < 60; ++i) {
            auto* label = Label::Create("餘額 1,234,567", "", 20);
            label->SetPosition(static_cast<float>(100 + i % 6 * 180), static_cast<float>(30 + i / 6 * 60));
            AddChild(label);
        }
    }
    // Takes any Renderer, so the same scene can go to the backend's frame or into a DrawList.
    void Show(Renderer& renderer) { Visit(renderer, {}); }
};

/// A list of outlined texts that scrolls by itself.
class LongList : public Node, public TableSource {
public:
    explicit LongList(std::size_t rows) : m_rows(rows), m_table(TableView::Create(this, {400, 600})) {
        m_table->SetDirection(ScrollDirection::Down);
        m_table->ReloadData();
        AddChild(m_table);
    }
    void Show(Renderer& renderer) {
        // Each frame moves the list by 40, two thirds of a row, so new rows keep coming into view.
        // Past 0 it jumps back to the start: from -40 it goes to 0, but from -30 it would reach 10
        // and takes MinOffset instead.
        const Vec2 next = m_table->Offset() + Vec2{0, 40};
        m_table->SetOffset(next.y > 0 ? m_table->MinOffset() : next);
        Visit(renderer, {});
    }

private:
    std::size_t CellCount(TableView*) override { return m_rows; }
    Size CellSize(TableView*) override { return {400, 60}; }
    TableCell* CellAt(TableView* table, std::size_t index) override {
        TableCell* cell = table->FreeCell();
        if (!cell) cell = TableCell::Create();
        // A reused cell still has the label of its former row. Each call makes a new outlined
        // label, so the cost of making text is part of the measurement.
        cell->RemoveAllChildren();
        auto* label = Label::Create("第 " + std::to_string(index) + " 列", "", 24);
        label->SetOutline(kBlack, 2);
        label->SetPosition(200, 30);
        cell->AddChild(label);
        return cell;
    }

    // Declared before m_table, so that it already has its value when the constructor hands this
    // object to the table, which asks it for the number of rows.
    std::size_t m_rows;
    Strong<TableView> m_table;
};

void DrawScrollingList(benchmark::State& state) {
    const FramePool pool;
    const auto backend = MakeOffscreen(kScreen);
    if (!backend) return state.SkipWithError("no OpenGL ES 2 here");
    const auto list = Strong<LongList>::Adopt(new LongList(static_cast<std::size_t>(state.range(0))));
    for (auto _ : state) {
        // Scrolling creates labels during the frames, so each frame has a pool of its own besides
        // the one for the setup.
        const FramePool frame;
        list->Show(*backend->BeginFrame({{}, kScreen}, kScreen));
        backend->EndFrame();
        glFinish();
    }
}
// With 20 and 1000 rows, the results show whether the cost of a frame depends on the length of the
// list or just on the visible part.
BENCHMARK(DrawScrollingList)->Arg(20)->Arg(1000)->Unit(benchmark::kMillisecond);

void DrawBusyScreen(benchmark::State& state) {
    const FramePool pool;
    const auto backend = MakeOffscreen(kScreen);
    if (!backend) return state.SkipWithError("no OpenGL ES 2 here");
    const auto screen = Strong<Busy>::Adopt(new Busy);
    for (auto _ : state) {
        screen->Show(*backend->BeginFrame({{}, kScreen}, kScreen));
        backend->EndFrame();
        glFinish();
    }
}
// Real time, because work that the driver or the graphics chip does outside this thread wouldn't
// show in its CPU time.
BENCHMARK(DrawBusyScreen)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// The engine's part of the work: makes the list of triangles, but doesn't draw it.
void WalkBusyScreen(benchmark::State& state) {
    const FramePool pool;
    const auto screen = Strong<Busy>::Adopt(new Busy);
    DrawList list;
    for (auto _ : state) {
        list.Reset({{}, kScreen});
        screen->Show(list);
    }
}
BENCHMARK(WalkBusyScreen)->Unit(benchmark::kMicrosecond)->UseRealTime();

// Builds a program that multiplies the texture by the vertex colour. It needs a current OpenGL
// context.
std::uint32_t MakeProgram() {
    const std::uint32_t program = glCreateProgram();
    const auto add = [program](GLenum kind, const char* text) {
        const std::uint32_t shader = glCreateShader(kind);
        glShaderSource(shader, 1, &text, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
    };
    // Maps screen units to the range from -1 to 1: (0, 0) becomes (-1, -1), and (1136, 640)
    // becomes (1, 1).
    add(GL_VERTEX_SHADER,
        "attribute vec2 place, spot; attribute vec4 colour; varying vec2 at; varying vec4 tint;"
        "void main() { gl_Position = vec4(place / vec2(568.0, 320.0) - 1.0, 0.0, 1.0); at = spot; tint = colour; }");
    add(GL_FRAGMENT_SHADER,
        "precision mediump float; uniform sampler2D picture; varying vec2 at; varying vec4 tint;"
        "void main() { gl_FragColor = texture2D(picture, at) * tint; }");
    // Locations take effect when the program is linked, so this comes before glLinkProgram. The
    // numbers 0 to 2 are those that the measurement gives to glVertexAttribPointer.
    for (GLuint i = 0; i < 3; ++i) glBindAttribLocation(program, i, std::array{"place", "spot", "colour"}[i]);
    glLinkProgram(program);
    return program;
}

/// For comparison: draws the same triangles with OpenGL calls only.
void DrawSameTrianglesBare(benchmark::State& state) {
    const FramePool pool;
    const auto backend = MakeOffscreen(kScreen);
    if (!backend) return state.SkipWithError("no OpenGL ES 2 here");
    const auto screen = Strong<Busy>::Adopt(new Busy);
    DrawList list;
    list.Reset({{}, kScreen});
    screen->Show(list);

    glUseProgram(MakeProgram());
    glViewport(0, 0, static_cast<int>(kScreen.width), static_cast<int>(kScreen.height));
    glEnable(GL_BLEND);
    // This blending expects colours that are already multiplied by their alpha.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    std::map<const Texture*, GLuint> textures;
    for (const auto& step : list.Steps()) {
        // A new entry of the map starts as 0, which glGenTextures never returns. So 0 means that
        // this texture hasn't been made yet.
        GLuint& name = textures[step.texture.Get()];
        if (name) continue;
        glGenTextures(1, &name);
        glBindTexture(GL_TEXTURE_2D, name);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        // OpenGL ES 2 requires clamping for sizes that aren't powers of two, such as the sprites'
        // 80 by 80. The filters above must do without mipmaps, since none are uploaded.
        for (GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
        const int width = step.texture->PixelWidth(), height = step.texture->PixelHeight();
        // White pixels stand in for the real ones. The size is the same, so as many texels are
        // there to be sampled, but the image looks different.
        const std::vector<std::uint8_t> pixels(static_cast<std::size_t>(width) * height * 4, 255);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    }
    GLuint buffers[2];
    glGenBuffers(2, buffers);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    for (auto _ : state) {
        glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
        // The triangles are uploaded again in each frame, so that the cost of the transfer counts,
        // although the list doesn't change.
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Vertices().size() * sizeof(Vertex)), list.Vertices().data(),
                     GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Indices().size() * 2), list.Indices().data(), GL_STREAM_DRAW);
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), reinterpret_cast<const void*>(offsetof(Vertex, u)));
        // GL_TRUE scales the colour bytes to the range from 0 to 1, so 255 arrives in the shader
        // as 1.0.
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), reinterpret_cast<const void*>(offsetof(Vertex, colour)));
        for (const auto& step : list.Steps()) {
            glBindTexture(GL_TEXTURE_2D, textures[step.texture.Get()]);
            // The last argument is an offset in bytes into the bound index buffer. An index has
            // two bytes, so firstIndex 6 becomes 12.
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(step.indexCount), GL_UNSIGNED_SHORT,
                           reinterpret_cast<const void*>(static_cast<std::size_t>(step.firstIndex) * 2));
        }
        glFinish();
    }
}
BENCHMARK(DrawSameTrianglesBare)->Unit(benchmark::kMicrosecond)->UseRealTime();

}
