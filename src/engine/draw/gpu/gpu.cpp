#include "engine/draw/gpu/gpu.h"

#include <algorithm>

#include "engine/log.h"

namespace {

Gpu* current = nullptr;

class BlindGpu : public Gpu {
public:
    void Begin(const TextureRef&, const Rect&, const std::optional<Color>&) override {}
    Image Read() override { return {}; }
    void Pass(std::string_view, const TextureRef&, const TextureRef&, const TextureRef&,
              std::span<const Value>) override {
        ++counts.calls;
    }

protected:
    uint32_t Send(uint32_t handle, std::span<const Vertex>, std::span<const uint32_t>) override {
        return handle ? handle : ++last_;
    }
    void ForgetMesh(uint32_t) override {}
    void DrawBatch(uint32_t, const Mesh::Batch& batch, const State&) override {
        for (const TextureRef& texture : batch.textures) Handle(*texture);
    }
    uint32_t SendTexture(uint32_t handle, const Upload&) override { return handle ? handle : ++last_; }
    void ForgetTexture(uint32_t) override {}

private:
    uint32_t last_ = 0;
};

}  // namespace

std::unique_ptr<Gpu> Gpu::MakeBlind() {
    return std::make_unique<BlindGpu>();
}

Gpu* Gpu::Current() {
    return current;
}

Gpu::Gpu() {
    static uint32_t number = 0;
    number_ = ++number;
    current = this;
}

Gpu::~Gpu() {
    if (current == this) current = nullptr;
}

void Gpu::Draw(Mesh& mesh, const State& state) {
    if (mesh.IsEmpty()) return;
    if (mesh.gpuNumber_ != number_) {
        mesh.gpuNumber_ = number_;
        mesh.handle_ = 0;
        mesh.changed_ = true;
    }
    if (mesh.changed_) {
        mesh.handle_ = Send(mesh.handle_, mesh.vertices_, mesh.indices_);
        mesh.changed_ = false;
        ++counts.meshesSent;
        counts.bytesSent += mesh.vertices_.size() * sizeof(Vertex) + mesh.indices_.size() * sizeof(uint32_t);
    }
    for (const Mesh::Batch& batch : mesh.Batches()) {
        DrawBatch(mesh.handle_, batch, state);
        ++counts.calls;
        counts.triangles += static_cast<int>(batch.indexCount / 3);
    }
}

uint32_t Gpu::Handle(Texture& texture) {
    const bool isNew = texture.gpuNumber_ != number_;
    if (!isNew && texture.firstChanged_ == texture.lastChanged_) return texture.handle_;
    using Kind = Texture::Kind;
    Upload upload;
    upload.width = texture.width_;
    upload.height = texture.height_;
    upload.isFine = texture.kind_ == Kind::FineTarget;
    upload.pixelSize = texture.kind_ == Kind::ShadeSheet ? 1 : 4;
    upload.smaller = texture.kind_ == Kind::File || texture.kind_ == Kind::Picture;
    std::vector<uint8_t> decoded;
    if (texture.kind_ == Kind::File) {
        std::string error;
        Image image = Image::Read(texture.png_, &error);
        if (image.IsEmpty()) {
            Log::Warning("Picture cannot be read: ", error);
            image = {texture.width_, texture.height_,
                     std::vector<uint8_t>(size_t(texture.width_) * texture.height_ * 4)};
        }
        image.Premultiply();
        decoded = std::move(image.pixels);
    }
    upload.pixels = texture.IsTarget() ? nullptr : decoded.empty() ? texture.pixels_.data() : decoded.data();
    upload.firstRow = isNew ? 0 : texture.firstChanged_;
    upload.rows = (isNew ? texture.height_ : texture.lastChanged_) - upload.firstRow;
    if (isNew) texture.handle_ = 0;
    texture.handle_ = SendTexture(texture.handle_, upload);
    texture.gpuNumber_ = number_;
    texture.firstChanged_ = texture.lastChanged_ = 0;
    return texture.handle_;
}

void Gpu::FitTarget(TextureRef& target, int width, int height) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (!target || target->Width() != width || target->Height() != height)
        target = Texture::MakeTarget(width, height);
}

void Gpu::Forget(Mesh& mesh) {
    if (mesh.gpuNumber_ == number_ && mesh.handle_) ForgetMesh(mesh.handle_);
    mesh.handle_ = 0;
}

void Gpu::Forget(Texture& texture) {
    if (texture.gpuNumber_ == number_ && texture.handle_) ForgetTexture(texture.handle_);
    texture.handle_ = 0;
}
