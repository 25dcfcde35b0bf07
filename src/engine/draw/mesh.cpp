/*
 * Collects triangles in memory and groups them into batches, each vertex carrying the slot of its
 * texture within its batch. Adding finds the slot first, then appends vertices and indices. Clear
 * keeps the content that was sent, so that a refill with the same triangles can be recognised by
 * comparing.
 */
#include "engine/draw/mesh.h"

#include <algorithm>

#include "engine/draw/gpu/gpu.h"

namespace {

uint32_t Byte(float part) {
    return static_cast<uint32_t>(std::clamp(part, 0.0f, 1.0f) * 255.0f + 0.5f);
}

uint16_t Share(float part) {
    return static_cast<uint16_t>(std::clamp(part, 0.0f, 1.0f) * 65535.0f + 0.5f);
}

}  // namespace

// The colour is multiplied by its alpha here. White at alpha 0.5 becomes 0x80808080, or 0x00808080
// when additive: with alpha 0 a premultiplied blend takes nothing away from what lies below.
Ink::Ink(const Color& color, bool additive)
    : colour(Byte(color.r * color.a) | Byte(color.g * color.a) << 8 | Byte(color.b * color.a) << 16 |
             (additive ? 0 : Byte(color.a) << 24)) {}

Mesh::~Mesh() {
    if (Gpu* gpu = Gpu::Current()) gpu->Forget(*this);
}

void Mesh::Clear() {
    // Only content that the driver has may become the copy to compare with. Clearing a half-filled
    // mesh again leaves the older copy in place.
    if (!changed_) {
        sentVertices_.swap(vertices_);
        sentIndices_.swap(indices_);
        // Has to happen before the batches let go of their textures below. The bare addresses are
        // only compared, not followed.
        drawnTextures_.clear();
        for (const Batch& batch : Batches())
            for (const TextureRef& texture : batch.textures) drawnTextures_.push_back(texture.get());
    }
    vertices_.clear();
    indices_.clear();
    // Releases the textures but keeps the vectors' memory for the next filling.
    for (size_t i = 0; i < batchCount_; ++i) batches_[i].textures.clear();
    batchCount_ = 0;
    changed_ = true;
    isMeasured_ = false;
}

const Rect& Mesh::Bounds() const {
    if (isMeasured_) return bounds_;
    isMeasured_ = true;
    // Starts from a real corner; starting from an empty box would draw the origin into the bounds.
    bounds_ = vertices_.empty() ? Rect{} : Rect{vertices_[0].place, vertices_[0].place};
    for (const Vertex& vertex : vertices_) {
        const Vec2 place(vertex.place);
        bounds_ = {glm::min(bounds_.min, place), glm::max(bounds_.max, place)};
    }
    return bounds_;
}

bool Mesh::IsAsDrawn() const {
    size_t count = 0;
    for (const Batch& batch : Batches())
        for (const TextureRef& texture : batch.textures)
            if (count >= drawnTextures_.size() || drawnTextures_[count++] != texture.get()) return false;
    // Catches a list that is now shorter. The long comparison of vertices comes last, once the
    // textures agree.
    return count == drawnTextures_.size() && IsAsSent();
}

// Searches the last batch alone, because going back to an earlier one would change the drawing
// order. A ninth texture opens a new batch and gets slot 0 there.
uint8_t Mesh::Slot(const TextureRef& texture) {
    if (batchCount_ > 0) {
        std::vector<TextureRef>& textures = batches_[batchCount_ - 1].textures;
        for (size_t i = textures.size(); i-- > 0;)
            if (textures[i] == texture) return static_cast<uint8_t>(i);
        if (textures.size() < SLOTS) {
            textures.push_back(texture);
            return static_cast<uint8_t>(textures.size() - 1);
        }
    }
    if (batchCount_ == batches_.size()) batches_.emplace_back();
    Batch& batch = batches_[batchCount_++];
    batch.textures.push_back(texture);
    batch.firstIndex = static_cast<uint32_t>(indices_.size());
    batch.indexCount = 0;
    return 0;
}

void Mesh::AddQuad(const TextureRef& texture, const Vec3 (&corners)[4], const Rect& uv, const Ink& ink) {
    // Must come before the indices are appended: a new batch takes their present number as its
    // start.
    uint8_t slot = Slot(texture);
    uint32_t first = static_cast<uint32_t>(vertices_.size());
    uint16_t left = Share(uv.min.x), right = Share(uv.max.x), low = Share(uv.min.y), high = Share(uv.max.y);
    vertices_.insert(vertices_.end(), {{corners[0], left, low, ink.colour, slot, ink.plain, ink.grey, 0},
                                       {corners[1], right, low, ink.colour, slot, ink.plain, ink.grey, 0},
                                       {corners[2], right, high, ink.colour, slot, ink.plain, ink.grey, 0},
                                       {corners[3], left, high, ink.colour, slot, ink.plain, ink.grey, 0}});
    // Two triangles along the diagonal from corner 0 to 2. With four vertices already there: 4, 5,
    // 6 and 4, 6, 7.
    indices_.insert(indices_.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    batches_[batchCount_ - 1].indexCount += 6;
    changed_ = true;
    isMeasured_ = false;
}

void Mesh::AddTriangles(const TextureRef& texture, std::span<const Corner> corners,
                        std::span<const uint16_t> indices) {
    uint8_t slot = Slot(texture);
    uint32_t first = static_cast<uint32_t>(vertices_.size());
    for (const Corner& corner : corners)
        vertices_.push_back({corner.place, Share(corner.uv.x), Share(corner.uv.y), corner.ink.colour, slot,
                             corner.ink.plain, corner.ink.grey, 0});
    // Indices count from this call's own corners: after ten earlier vertices, 2 becomes 12.
    for (uint16_t index : indices) indices_.push_back(first + index);
    batches_[batchCount_ - 1].indexCount += static_cast<uint32_t>(indices.size());
    changed_ = true;
    isMeasured_ = false;
}
