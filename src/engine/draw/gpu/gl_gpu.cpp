/*
 * Draws meshes and full-screen image steps through OpenGL ES 3 and reads the results back as
 * pixels. Begin chooses the target and sets size_, turned_ and area_, on which DrawBatch, Pass and
 * Clip then depend, so it has to come before drawing. Programs are put together from text when
 * first needed and kept, by edge kind and number of pictures or by the text of the pass. Colours
 * stay premultiplied from the fragment program to the blending.
 */
#include <GLES3/gl32.h>

#include <array>
#include <cstddef>
#include <string>
#include <unordered_map>

#include "engine/draw/gpu/gpu.h"
#include "engine/draw/screen.h"
#include "engine/log.h"

namespace {

// Places need all the precision there is, colours half of it.
constexpr const char* VERTEX_HEAD = "#version 300 es\nprecision highp float;\n";
constexpr const char* FRAGMENT_HEAD =
    "#version 300 es\nprecision mediump float;\nprecision mediump sampler2D;\n";

// With soft edges it is told how each side's distance grows: 0 at the edge, 1 where all is to be seen.
constexpr const char* SOFT_EDGES = "#define SOFT_EDGES\n";

// look.x is the picture's slot and goes on flat, as it must stay a whole number. look.y and
// look.z, 0 to 255, become the shares from 0 to 1 by which the fragment program whitens and greys.
constexpr const char* VERTEX_PROGRAM = R"(
#ifdef SOFT_EDGES
uniform vec4 steep, start;
out vec4 inside;
#endif
uniform mat4 matrix;
uniform vec4 tint;
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colourIn;
layout(location = 3) in uvec4 look;
out vec2 uv;
out vec4 colour;
out vec2 changes;
flat out int slot;
void main() {
    gl_Position = matrix * vec4(place, 1.0);
    uv = uvIn;
    colour = colourIn * tint;
    changes = vec2(look.yz) / 255.0;
    slot = int(look.x);
#ifdef SOFT_EDGES
    inside = vec4(gl_Position.xy, -gl_Position.xy) * steep + start;
#endif
})";

// Software drivers read every picture that could be meant, so a batch gets a program for as many pictures
// as it has.
std::string FragmentProgram(size_t pictures) {
    // GLSL ES 3.00 indexes arrays of samplers by constants only, hence a switch with the numbers
    // written out. The last picture gets `default`, so pixel has a value whatever the slot: 3
    // pictures make case 0, case 1 and default.
    std::string choice = "pixel = texture(pictures[0], uv);";
    if (pictures > 1) {
        choice = "switch (slot) {\n";
        for (size_t i = 0; i < pictures; ++i) {
            const std::string number = std::to_string(i);
            choice += (i + 1 < pictures ? "case " + number + ":" : "default:") +
                      " pixel = texture(pictures[" + number + "], uv); break;\n";
        }
        choice += "}";
    }
    // Whitening mixes towards alpha, not 1, because pixels are premultiplied: one with alpha 0.5
    // ends at 0.5. The veil's light is scaled by alpha too, so it adds nothing where nothing is
    // drawn. Soft edges scale all four channels, and in a corner both directions count: 0.5 by 0.5
    // leaves 0.25.
    return "uniform sampler2D pictures[" + std::to_string(pictures) + "];" + R"(
uniform vec4 veil;
in highp vec2 uv;
in vec4 colour;
in vec2 changes;
flat in int slot;
#ifdef SOFT_EDGES
in vec4 inside;
#endif
out vec4 result;
void main() {
    vec4 pixel;
    )" + choice +
           R"(
    pixel.rgb = mix(pixel.rgb, vec3(dot(pixel.rgb, vec3(0.3, 0.59, 0.11))), changes.y);
    pixel.rgb = mix(pixel.rgb, vec3(pixel.a), changes.x);
    result = pixel * colour;
    result.rgb = result.rgb * veil.a + veil.rgb * result.a;
#ifdef SOFT_EDGES
    vec2 least = clamp(min(inside.xy, inside.zw), 0.0, 1.0);
    result *= least.x * least.y;
#endif
})";
}

// A triangle that covers everything, made from nothing but its number.
constexpr const char* PASS_VERTEX_PROGRAM = R"(
uniform vec4 turn;
out vec2 uv;
void main() {
    uv = vec2(float((gl_VertexID << 1) & 2), float(gl_VertexID & 2));
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
    if (turn.x > 0.0) uv.y = 1.0 - uv.y;
})";
constexpr const char* PASS_HEAD = "uniform sampler2D source, second;\nin highp vec2 uv;\nout vec4 color;\n";

GLuint Compile(GLenum kind, const std::string& text) {
    GLuint shader = glCreateShader(kind);
    const char* parts[] = {kind == GL_VERTEX_SHADER ? VERTEX_HEAD : FRAGMENT_HEAD, text.c_str()};
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char reason[1024] = "";
        glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
        Log::Error("Drawing program refused: ", reason);
    }
    return shader;
}

GLuint Link(const std::string& vertex, const std::string& fragment) {
    GLuint program = glCreateProgram();
    for (GLuint shader : {Compile(GL_VERTEX_SHADER, vertex), Compile(GL_FRAGMENT_SHADER, fragment)}) {
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    return program;
}

class GlGpu : public Gpu {
public:
    explicit GlGpu(bool inMemory) : inMemory_(inMemory) {
        glGenVertexArrays(1, &nothing_);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }

    // Lets go of window_ while the object is whole. Members are destroyed in reverse order, so it
    // would otherwise outlast frames_ and pictures_, which ForgetTexture needs if the texture's
    // end leads there.
    ~GlGpu() override { window_ = nullptr; }

    // `part` counts y upwards, but a texture's first row is its top, so there it is measured from
    // the other end: y from 0 to 0.25 of 400 rows becomes rows 300 to 400.
    void Begin(const TextureRef& target, const Rect& part, const std::optional<Color>& clear) override {
        Bind(target);
        const float low = turned_ ? 1 - part.max.y : part.min.y;
        const Vec2 corner = Vec2(part.min.x, low) * size_, extent = part.Size() * size_;
        // The corners are rounded, not the size, so neighbouring parts leave no gap: thirds of 100
        // pixels become 0 to 33, 33 to 67 and 67 to 100.
        area_ = {glm::round(corner), glm::round(corner + extent)};
        const Vec2 pixels = area_.Size();
        glViewport(int(area_.min.x), int(area_.min.y), int(pixels.x), int(pixels.y));
        if (!clear) return;
        // glClear heeds the scissor but not the viewport; without this it would clear whatever the
        // last draw was clipped to.
        Clip(std::nullopt);
        glClearColor(clear->r * clear->a, clear->g * clear->a, clear->b * clear->a, clear->a);
        glClear(GL_COLOR_BUFFER_BIT);
    }

    Image Read() override {
        Bind(nullptr);
        Image image{int(size_.x), int(size_.y), {}};
        std::vector<uint8_t> rows(size_t(image.width) * image.height * 4);
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
        image.pixels.reserve(rows.size());
        const size_t row = size_t(image.width) * 4;
        // OpenGL gives the bottom row first, an Image starts with the top one. The picture in
        // memory is drawn the same way up as a window, so it needs no case of its own.
        for (int y = image.height; y-- > 0;)
            image.pixels.insert(image.pixels.end(), rows.begin() + ptrdiff_t(y * row),
                                rows.begin() + ptrdiff_t((y + 1) * row));
        for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
        return image;
    }

    void Pass(std::string_view fragment, const TextureRef& source, const TextureRef& second,
              const TextureRef& target, std::span<const Value> values) override {
        GLuint& program = passes_[std::string(fragment)];
        if (!program) program = Link(PASS_VERTEX_PROGRAM, PASS_HEAD + std::string(fragment));
        Begin(target, {{0, 0}, {1, 1}}, std::nullopt);
        // All of it is painted over: what was there need not be read.
        const GLenum whole = target || inMemory_ ? GL_COLOR_ATTACHMENT0 : GL_COLOR;
        glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &whole);
        // Both get their numbers before either is bound, as sending a texture takes unit 0.
        const GLuint first = source ? Handle(*source) : 0, other = second ? Handle(*second) : 0;
        BindPicture(0, first);
        BindPicture(1, other);
        Clip(std::nullopt);
        glUseProgram(program);
        glUniform1i(glGetUniformLocation(program, "source"), 0);
        glUniform1i(glGetUniformLocation(program, "second"), 1);
        // In the window the bottom row has to show the source's last row, so uv.y is turned over
        // there. Between textures the rows run alike.
        glUniform4f(glGetUniformLocation(program, "turn"), turned_ ? 0 : 1, 0, 0, 0);
        for (const Value& value : values)
            glUniform4fv(glGetUniformLocation(program, value.name), 1, &value.value.x);
        glBindVertexArray(nothing_);
        // The result replaces what is there, alpha included, so nothing may be blended. Vertices
        // 0, 1 and 2 land on (-1, -1), (3, -1) and (-1, 3), which encloses the whole viewport.
        glDisable(GL_BLEND);
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glEnable(GL_BLEND);
        ++counts.calls;
    }

protected:
    // The handle is a number of its own, since a mesh is three OpenGL objects: a layout and two
    // buffers. The layout remembers fields and index buffer, so those are set up once, while the
    // contents are replaced whole and may change in size.
    uint32_t Send(uint32_t handle, std::span<const Vertex> vertices,
                  std::span<const uint32_t> indices) override {
        if (!handle) {
            handle = ++lastMesh_;
            Buffers& made = meshes_[handle];
            glGenVertexArrays(1, &made.layout);
            glGenBuffers(2, made.data.data());
            glBindVertexArray(made.layout);
            glBindBuffer(GL_ARRAY_BUFFER, made.data[0]);
            glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, made.data[1]);
            // Field 3 stays whole numbers for the shader's uvec4. Other integers are spread over 0
            // to 1, so 65535 in u arrives as 1.
            auto field = [](GLuint number, int count, GLenum kind, size_t offset) {
                glEnableVertexAttribArray(number);
                const auto* place = reinterpret_cast<const void*>(offset);
                if (number == 3)
                    glVertexAttribIPointer(number, count, kind, sizeof(Vertex), place);
                else
                    glVertexAttribPointer(number, count, kind, kind != GL_FLOAT, sizeof(Vertex), place);
            };
            field(0, 3, GL_FLOAT, offsetof(Vertex, place));
            field(1, 2, GL_UNSIGNED_SHORT, offsetof(Vertex, u));
            field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour));
            field(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, slot));
        }
        const Buffers& buffers = meshes_[handle];
        glBindVertexArray(buffers.layout);
        // Unlike the index buffer, the array buffer's binding is no part of the layout, so it is
        // set again before filling.
        glBindBuffer(GL_ARRAY_BUFFER, buffers.data[0]);
        glBufferData(GL_ARRAY_BUFFER, ptrdiff_t(vertices.size_bytes()), vertices.data(), GL_DYNAMIC_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, ptrdiff_t(indices.size_bytes()), indices.data(),
                     GL_DYNAMIC_DRAW);
        return handle;
    }

    void ForgetMesh(uint32_t handle) override {
        const Buffers& buffers = meshes_[handle];
        glDeleteBuffers(2, buffers.data.data());
        glDeleteVertexArrays(1, &buffers.layout);
        meshes_.erase(handle);
    }

    void DrawBatch(uint32_t mesh, const Mesh::Batch& batch, uint32_t firstIndex, uint32_t indexCount,
                   const State& state) override {
        // All are sent before the first is bound: sending binds, too.
        std::array<GLuint, Mesh::SLOTS> handles;
        for (size_t slot = 0; slot < batch.textures.size(); ++slot)
            handles[slot] = Handle(*batch.textures[slot]);
        for (size_t slot = 0; slot < batch.textures.size(); ++slot) BindPicture(int(slot), handles[slot]);
        Clip(state.clip);
        Mat4 matrix = state.matrix;
        // Negating y in each column turns over the result of the whole matrix, which puts the top
        // into a texture's first row.
        if (turned_)
            for (int column = 0; column < 4; ++column) matrix[column].y = -matrix[column].y;
        const bool isSoft = !state.fade.IsHard();
        const Program& program = ProgramFor(batch.textures.size(), isSoft);
        glUseProgram(program.name);
        glUniformMatrix4fv(program.matrix, 1, GL_FALSE, &matrix[0].x);
        glUniform4fv(program.tint, 1, &state.tint.x);
        const Vec4 veil(state.veil.light, state.veil.rest);
        glUniform4fv(program.veil, 1, &veil.x);
        if (isSoft) SetFade(program, state.fade);
        glBindVertexArray(meshes_[mesh].layout);
        glDrawElements(GL_TRIANGLES, GLsizei(indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(size_t(firstIndex) * sizeof(uint32_t)));
    }

    // Works on unit 0 and leaves the texture bound there. Later calls write rows into the storage
    // made at first, so size and format must not change under the same handle.
    uint32_t SendTexture(uint32_t handle, const Upload& upload) override {
        const bool isNew = !handle;
        if (isNew) glGenTextures(1, &handle);
        BindPicture(0, handle);
        const GLenum format = upload.pixelSize == 1 ? GL_RED : GL_RGBA;
        const GLenum kind = upload.isFine ? GL_HALF_FLOAT : GL_UNSIGNED_BYTE;
        // Rows follow each other without gaps. By default OpenGL would look for each at a multiple
        // of 4 bytes, wrong for a one-byte picture 5 wide.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        if (isNew) {
            const GLint inside = upload.isFine ? GL_RGBA16F : upload.pixelSize == 1 ? GL_R8 : GL_RGBA8;
            glTexImage2D(GL_TEXTURE_2D, 0, inside, upload.width, upload.height, 0, format, kind,
                         upload.pixels);
            // The one channel is read as all four, so a value of 128 acts as premultiplied white
            // of about half opacity.
            if (upload.pixelSize == 1)
                for (GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
                    glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                            upload.smaller ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
            // Further copies would mix neighbours on a sheet of sprites.
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, upload.smaller ? 3 : 0);
        } else {
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, upload.firstRow, upload.width, upload.rows, format, kind,
                            upload.pixels + size_t(upload.firstRow) * upload.width * upload.pixelSize);
        }
        if (upload.smaller) glGenerateMipmap(GL_TEXTURE_2D);
        return handle;
    }

    // Meant for a texture that has been a target, as BindTexture makes the framebuffer. size_ and
    // turned_ do not follow this binding, so a Begin is due before the next draw.
    std::vector<uint8_t> ReadTarget(uint32_t handle, int width, int height) override {
        std::vector<uint8_t> pixels(size_t(width) * height * 4);
        glBindFramebuffer(GL_FRAMEBUFFER, frames_[handle]);
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        return pixels;
    }

    // OpenGL gives deleted numbers out again. With the old one left in pictures_, BindPicture
    // would skip binding a newcomer of the same number, and frames_ would offer it a framebuffer
    // that is not its own.
    void ForgetTexture(uint32_t handle) override {
        for (GLuint& bound : pictures_)
            if (bound == handle) bound = 0;
        if (auto frame = frames_.find(handle); frame != frames_.end()) {
            glDeleteFramebuffers(1, &frame->second);
            frames_.erase(frame);
        }
        glDeleteTextures(1, &handle);
    }

private:
    struct Buffers {
        GLuint layout = 0;
        std::array<GLuint, 2> data{};
    };

    struct Program {
        GLuint name = 0;
        GLint matrix = 0;
        GLint tint = 0, veil = 0;
        GLint steep = 0, start = 0;
    };
    // A name of 0 marks a program not yet linked. The number of pictures is the index itself,
    // hence one place more than SLOTS.
    const Program& ProgramFor(size_t pictures, bool isSoft) {
        Program& program = programs_[isSoft][pictures];
        if (program.name) return program;
        const std::string head = isSoft ? SOFT_EDGES : "";
        program.name = Link(head + VERTEX_PROGRAM, head + FragmentProgram(pictures));
        glUseProgram(program.name);
        program.matrix = glGetUniformLocation(program.name, "matrix");
        program.tint = glGetUniformLocation(program.name, "tint");
        program.veil = glGetUniformLocation(program.name, "veil");
        program.steep = glGetUniformLocation(program.name, "steep");
        program.start = glGetUniformLocation(program.name, "start");
        // Picture i is read from unit i, where DrawBatch binds it; the program keeps this, so once
        // is enough. The list must grow with Mesh::SLOTS, or the added slots would read unit 0.
        const GLint slots[Mesh::SLOTS] = {0, 1, 2, 3, 4, 5, 6, 7};
        glUniform1iv(glGetUniformLocation(program.name, "pictures"), GLsizei(pictures), slots);
        return program;
    }

    void SetFade(const Program& program, const SoftEdges& fade) {
        const Vec4 edges(fade.place.min, -fade.place.max);
        Vec4 steep(0), start(1);
        for (int side = 0; side < 4; ++side)
            if (fade.width[side] > 0) {
                // A line that is 0 at the edge and 1 one width further in: an edge at -0.5 with
                // width 0.25 gives steep 4 and start 2, so -0.25 yields 1. A side without width
                // keeps 0 and 1, which shows everything.
                steep[side] = 1 / fade.width[side];
                start[side] = -edges[side] * steep[side];
            }
        // DrawBatch negates y for textures; this takes it back, and start stays right.
        if (turned_) steep *= Vec4(1, -1, 1, -1);
        glUniform4fv(program.steep, 1, &steep.x);
        glUniform4fv(program.start, 1, &start.x);
    }

    // turned_ goes by what was asked for, not by what is bound: the picture in memory is a
    // texture, yet is drawn bottom row first like the window.
    void Bind(const TextureRef& target) {
        turned_ = target != nullptr;
        if (target) return BindTexture(target);
        if (!inMemory_) {
            glBindFramebuffer(GL_FRAMEBUFFER, 0);
            size_ = {Screen::PixelWidth(), Screen::PixelHeight()};
            return;
        }
        FitTarget(window_, Screen::PixelWidth(), Screen::PixelHeight());
        BindTexture(window_);
    }

    void BindTexture(const TextureRef& target) {
        const GLuint texture = Handle(*target);
        GLuint& frame = frames_[texture];
        if (!frame) {
            glGenFramebuffers(1, &frame);
            glBindFramebuffer(GL_FRAMEBUFFER, frame);
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        size_ = {target->Width(), target->Height()};
    }

    // The unit becomes active even when it holds the texture already, because SendTexture then
    // works on the active unit. A binding made elsewhere would leave pictures_ wrong.
    void BindPicture(int slot, GLuint texture) {
        glActiveTexture(GL_TEXTURE0 + GLenum(slot));
        if (pictures_[size_t(slot)] == texture) return;
        pictures_[size_t(slot)] = texture;
        glBindTexture(GL_TEXTURE_2D, texture);
    }

    // Maps -1..1 onto area_, which Begin must have set: x from -0.5 to 0.5 in 200 pixels is 50 to
    // 150. In a texture y is mirrored, 0.2 to 1 becoming -1 to -0.2. No clip still means area_,
    // not the whole target.
    void Clip(const std::optional<Rect>& clip) {
        const Vec2 size = area_.Size();
        Rect shown = clip ? clip->Within({{-1, -1}, {1, 1}}) : Rect{{-1, -1}, {1, 1}};
        if (turned_) shown = {{shown.min.x, -shown.max.y}, {shown.max.x, -shown.min.y}};
        const Vec2 low = glm::round(area_.min + (shown.min * 0.5f + 0.5f) * size);
        const Vec2 high = glm::round(area_.min + (shown.max * 0.5f + 0.5f) * size);
        glEnable(GL_SCISSOR_TEST);
        glScissor(int(low.x), int(low.y), int(high.x - low.x), int(high.y - low.y));
    }

    bool inMemory_;
    TextureRef window_;  // what a window would show, where there is none
    std::array<std::array<Program, Mesh::SLOTS + 1>, 2> programs_;  // with soft edges; by number of pictures
    // A layout without fields, for Pass, whose vertices come from their numbers alone.
    GLuint nothing_ = 0;
    Vec2 size_{0};         // of what is drawn into
    bool turned_ = false;  // textures have their first row at the top, the window at the bottom
    Rect area_;            // the part of it in use, in pixels
    std::array<GLuint, Mesh::SLOTS> pictures_{};
    std::unordered_map<uint32_t, Buffers> meshes_;
    uint32_t lastMesh_ = 0;
    std::unordered_map<GLuint, GLuint> frames_;
    std::unordered_map<std::string, GLuint> passes_;
};

}  // namespace

// The constructor already calls OpenGL, so the context must be current before this.
std::unique_ptr<Gpu> Gpu::MakeGl(bool inMemory) {
    return std::make_unique<GlGpu>(inMemory);
}
