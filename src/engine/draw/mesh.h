#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/draw/picture/texture.h"
#include "engine/draw/shapes.h"

// How the pixels of a picture turn into those on the screen.
struct Ink {
    uint32_t colour = 0xFFFFFFFF;  // multiplies the picture; premultiplied, 0xAABBGGRR
    uint8_t plain = 0;             // 255: the colour alone, in the shape of the picture
    uint8_t grey = 0;              // 255: no colour of its own left

    Ink() = default;
    Ink(const Color& color, bool additive = false);
    bool IsOpaque() const { return colour >> 24 == 255; }
};

struct Vertex {
    Vec3 place;
    uint16_t u, v;
    uint32_t colour;
    uint8_t slot, plain, grey, unused;
    bool operator==(const Vertex&) const = default;
};
static_assert(sizeof(Vertex) == 24);

// Triangles with pictures on them, kept from frame to frame. The driver gets them again only when they
// have changed. Later ones are drawn over earlier ones; pictures may follow each other in any order
// without costing further draw calls, as long as they are few.
class Mesh {
public:
    static constexpr size_t SLOTS = 8;  // textures in one draw call

    Mesh() = default;
    ~Mesh();
    Mesh(const Mesh&) = delete;
    Mesh& operator=(const Mesh&) = delete;

    void Clear();
    bool IsEmpty() const { return indices_.empty(); }
    uint32_t IndexCount() const { return static_cast<uint32_t>(indices_.size()); }

    // Corners from the lower left, against the clock. `uv`: see SpriteArt.
    void AddQuad(const TextureRef& texture, const Vec3 (&corners)[4], const Rect& uv, const Ink& ink);
    struct Corner {
        Vec3 place;
        Vec2 uv;
        Ink ink;
    };
    void AddTriangles(const TextureRef& texture, std::span<const Corner> corners,
                      std::span<const uint16_t> indices);

    // Of all places; without a picture empty.
    const Rect& Bounds() const;

    struct Batch {
        std::vector<TextureRef> textures;
        uint32_t firstIndex = 0;
        uint32_t indexCount = 0;
    };
    std::span<const Batch> Batches() const { return {batches_.data(), batchCount_}; }

private:
    friend class Gpu;
    uint8_t Slot(const TextureRef& texture);
    // Filled again with what the driver has already.
    bool IsAsSent() const { return vertices_ == sentVertices_ && indices_ == sentIndices_; }
    // The same, with the same pictures.
    bool IsAsDrawn() const;

    std::vector<Vertex> vertices_;
    std::vector<uint32_t> indices_;
    std::vector<Vertex> sentVertices_;  // while it is filled again
    std::vector<uint32_t> sentIndices_;
    std::vector<const Texture*> drawnTextures_;  // to compare: they may be gone
    std::vector<Batch> batches_;                 // kept beyond the count, so that refilling allocates nothing
    size_t batchCount_ = 0;
    mutable Rect bounds_;
    mutable bool isMeasured_ = false;
    bool changed_ = true;     // since the driver got it
    uint32_t handle_ = 0;     // the driver's number for it
    uint32_t gpuNumber_ = 0;  // and the driver that gave it
};
