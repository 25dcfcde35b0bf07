#pragma once

#include <cstdint>
#include <deque>
#include <future>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string_view>

#include "engine/draw/mesh.h"
#include "engine/draw/picture/image.h"
#include "engine/draw/picture/texture.h"
#include "engine/draw/shapes.h"
#include "engine/draw/veil.h"

// What the renderer asks of a graphics driver. One exists at a time, or none: then nothing is drawn and
// everything else goes on.
class Gpu {
public:
    // With OpenGL ES 3, into the context that is current; or into a picture in memory instead of its window.
    static std::unique_ptr<Gpu> MakeGl(bool inMemory);
    // Only counts: shows what drawing costs without the driver, and what is sent to it.
    static std::unique_ptr<Gpu> MakeBlind();
    static Gpu* Current();

    virtual ~Gpu();

    // Draws go into `target` (null: the window) until the next call. `part` of it, from 0 to 1.
    virtual void Begin(const TextureRef& target, const Rect& part, const std::optional<Color>& clear) = 0;
    struct State {
        Mat4 matrix{1};              // from the mesh's places to -1..1
        Vec4 tint{1};                // premultiplied
        std::optional<Rect> clip{};  // -1..1
        SoftEdges fade{};            // likewise
        Veil veil{};
        uint32_t from = 0;  // the mesh's first index that is to be seen
        bool operator==(const State&) const = default;
    };
    void Draw(Mesh& mesh, const State& state);
    // The driver has all there is of it.
    bool Has(const Mesh& mesh) const;
    bool Has(const Texture& texture) const;
    // It shows nothing, since its file could not be read.
    bool IsDamaged(const Texture& texture) const { return damaged_.contains(&texture); }
    // What the window shows now.
    virtual Image Read() = 0;
    // What was drawn into a target once outlives this driver.
    void Keep(Texture& target);

    // A step of an image effect: fills `target` through a fragment program that has
    //     in vec2 uv; out vec4 color; uniform sampler2D source, second;
    // and uniforms of its own.
    struct Value {
        const char* name;
        Vec4 value;
    };
    virtual void Pass(std::string_view program, const TextureRef& source, const TextureRef& second,
                      const TextureRef& target, std::span<const Value> values) = 0;

    // Where a game is played, pictures are decoded by other threads and sent to the driver a few a frame;
    // what is drawn before they are there shows without them. Otherwise all that is drawn is there at once.
    //
    // The driver keeps them up to Graphics::pictureMegabytes. Then those leave that nobody has drawn or
    // expected for longest; never one that the last frame shows.
    bool takesPicturesLater = false;
    // It will be drawn soon. It comes before all that was expected earlier, and not at all while everything
    // there is wanted just as much.
    void Expect(const TextureRef& texture);
    bool IsExpecting() const { return !expected_.empty(); }
    // Something is drawn without its picture, which is still on its way.
    bool IsShort() const { return !expected_.empty() && expected_.front().isDrawn; }
    size_t BytesShort() const;
    bool IsExpecting(const TextureRef& texture) const { return Find(texture) != expected_.end(); }
    size_t BytesThere() const { return bytesThere_; }
    // Once a frame, also when nothing is drawn.
    void TakePictures();
    // The screen is drawn anew: first all that is on it is told.
    void CountFrame() { ++frame_; }
    void Want(const Mesh& mesh);
    // Then a few pictures that have just come into sight are worth a moment.
    void CatchUp();
    // In the place of a driver whose chip has lost everything.
    void TakeOver(Gpu& lost);

    struct Counts {
        int calls = 0;
        int triangles = 0;
        int meshesSent = 0;
        size_t bytesSent = 0;
        int awaited = 0;  // pictures that were drawn before they were there
    };
    Counts counts;  // since somebody set it back

    // Makes `target` anew unless it has that size.
    static void FitTarget(TextureRef& target, int width, int height);

    void Forget(Mesh& mesh);
    void Forget(Texture& texture);

protected:
    Gpu();

    // Answers the driver's number for the vertices and indices; 0 asks for a new one.
    virtual uint32_t Send(uint32_t handle, std::span<const Vertex> vertices,
                          std::span<const uint32_t> indices) = 0;
    virtual void ForgetMesh(uint32_t handle) = 0;
    virtual void DrawBatch(uint32_t mesh, const Mesh::Batch& batch, uint32_t firstIndex, uint32_t indexCount,
                           const State& state) = 0;

    struct Upload {
        int width = 0, height = 0;
        int pixelSize = 4;     // bytes
        bool smaller = false;  // reduced copies too
        int firstRow = 0, rows = 0;
        const uint8_t* pixels = nullptr;  // of the whole picture; null for a target
        bool isFine = false;              // half floats
    };
    virtual uint32_t SendTexture(uint32_t handle, const Upload& upload) = 0;
    virtual void ForgetTexture(uint32_t handle) = 0;
    // The pixels of a target, rows as they are sent. Nothing where nothing is drawn.
    virtual std::vector<uint8_t> ReadTarget(uint32_t, int, int) { return {}; }
    // The driver's number for a texture, which it gets first if needed.
    uint32_t Handle(Texture& texture);

private:
    struct Expected {
        std::weak_ptr<Texture> texture;
        long frame = 0;  // when it was expected last
        bool isDrawn = false;
        size_t bytes = 0;                          // of its pixels
        std::future<std::vector<uint8_t>> pixels;  // once a thread is at it

        bool IsBefore(const Expected& other) const;
    };
    void Expect(Texture& texture, bool isDrawn);
    std::deque<Expected>::const_iterator Find(const std::weak_ptr<const Texture>& texture) const;
    void DecodeNext();
    bool MakeRoom(const Texture& coming);
    uint32_t Send(Texture& texture, const uint8_t* pixels);
    uint32_t SendDecoded(Texture& texture, std::vector<uint8_t> pixels);

    uint32_t number_;
    static inline long frame_ = 1;   // the last one that was drawn, by whatever driver
    std::deque<Expected> expected_;  // the next ones first
    std::vector<Texture*> files_;    // all there that can be had again
    std::set<const Texture*> damaged_;
    size_t bytesThere_ = 0;  // of all textures
};
