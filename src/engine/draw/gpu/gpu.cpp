/*
 * Decides what a driver must be sent and when, and leaves the sending to the subclass. Draw and
 * Handle compare an object's gpuNumber_ with number_ and send what is missing or changed. With
 * takesPicturesLater set, pictures from files take a longer way: they wait in expected_,
 * DecodeNext puts threads on the foremost, and TakePictures sends those that are ready while
 * MakeRoom pushes out files wanted longest ago. The queue is kept sorted, drawn pictures first,
 * and BytesShort and CatchUp stop at the first that is not.
 */
#include "engine/draw/gpu/gpu.h"

#include <algorithm>
#include <utility>

#include "engine/draw/quality.h"
#include "engine/log.h"

namespace {

Gpu* currentGpu = nullptr;

// Premultiplied pixels; none of a damaged picture.
std::vector<uint8_t> Decode(const std::string& name, const std::string& file) {
    // Runs on other threads as well, so it works from its arguments and touches nothing of a Gpu.
    std::string error;
    Image image = Image::Read(file, &error);
    if (image.IsEmpty()) {
        Log::Warning("The picture ", name, " cannot be read: ", error);
        return {};
    }
    image.Premultiply();
    return std::move(image.pixels);
}

// Meshes and textures share one counter here, which starts above 0 because 0 means no handle.
// Batches still ask for their textures, so pictures are decoded and waited for as with a real
// driver.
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
    void DrawBatch(uint32_t, const Mesh::Batch& batch, uint32_t, uint32_t, const State&) override {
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
    return currentGpu;
}

Gpu::Gpu() {
    static uint32_t number = 0;
    // Numbers begin at 1, so the 0 that Forget leaves in a texture matches no driver.
    number_ = ++number;
    currentGpu = this;
}

Gpu::~Gpu() {
    // A successor may have been made already, and must stay the current one.
    if (currentGpu == this) currentGpu = nullptr;
}

void Gpu::Draw(Mesh& mesh, const State& state) {
    if (mesh.IsEmpty()) return;
    // A handle from another driver means nothing here, so the mesh counts as never sent.
    if (mesh.gpuNumber_ != number_) {
        mesh.gpuNumber_ = number_;
        mesh.handle_ = 0;
        mesh.changed_ = true;
    }
    // A changed mesh may have come out the same as before; then the driver keeps what it has.
    const bool isNews = mesh.changed_ && (!mesh.handle_ || !mesh.IsAsSent());
    mesh.changed_ = false;
    if (isNews) {
        mesh.handle_ = Send(mesh.handle_, mesh.vertices_, mesh.indices_);
        mesh.sentVertices_.clear();
        mesh.sentIndices_.clear();
        ++counts.meshesSent;
        counts.bytesSent += mesh.vertices_.size() * sizeof(Vertex) + mesh.indices_.size() * sizeof(uint32_t);
    }
    for (const Mesh::Batch& batch : mesh.Batches()) {
        // Cuts off what lies before state.from: a batch of indices 30 to 60 seen from 36 on draws
        // 24 indices, 8 triangles. A batch that ends before it is left out.
        const uint32_t first = std::max(batch.firstIndex, state.from);
        const uint32_t end = batch.firstIndex + batch.indexCount;
        if (first >= end) continue;
        DrawBatch(mesh.handle_, batch, first, end - first, state);
        ++counts.calls;
        counts.triangles += static_cast<int>((end - first) / 3);
    }
}

bool Gpu::Has(const Texture& texture) const {
    return texture.gpuNumber_ == number_ && texture.firstChanged_ == texture.lastChanged_;
}

bool Gpu::Has(const Mesh& mesh) const {
    return mesh.gpuNumber_ == number_ && (!mesh.changed_ || (mesh.handle_ && mesh.IsAsDrawn())) &&
           std::ranges::all_of(mesh.Batches(), [this](const Mesh::Batch& batch) {
               return std::ranges::all_of(batch.textures,
                                          [this](const TextureRef& texture) { return Has(*texture); });
           });
}

// The pixels land in the texture itself, from where Handle can send them to the next driver.
void Gpu::Keep(Texture& target) {
    target.pixels_ = ReadTarget(Handle(target), target.width_, target.height_);
}

uint32_t Gpu::Handle(Texture& texture) {
    // Marked before anything else, so that MakeRoom spares it for the rest of this frame.
    texture.wantedAt_ = frame_;
    if (Has(texture)) return texture.handle_;
    if (texture.kind_ != Texture::Kind::File)
        return Send(texture, texture.pixels_.empty() ? nullptr : texture.pixels_.data());
    // The empty picture stands in until the real one has come. It must not be of kind File itself,
    // or this could call itself without end.
    if (takesPicturesLater) {
        Expect(texture, true);
        ++counts.awaited;
        return Handle(*Texture::Nothing());
    }
    // The answer does not matter here: the picture is needed now, even beyond the limit.
    MakeRoom(texture);
    return SendDecoded(texture, Decode(texture.name_, *texture.file_));
}

uint32_t Gpu::SendDecoded(Texture& texture, std::vector<uint8_t> pixels) {
    if (pixels.empty()) damaged_.insert(&texture);
    // A damaged picture is filled up with zeros and so is fully transparent.
    pixels.resize(size_t(4) * texture.width_ * texture.height_);
    return Send(texture, pixels.data());
}

uint32_t Gpu::Send(Texture& texture, const uint8_t* pixels) {
    using Kind = Texture::Kind;
    const bool isNew = texture.gpuNumber_ != number_;
    Upload upload;
    upload.width = texture.width_;
    upload.height = texture.height_;
    upload.isFine = texture.kind_ == Kind::FineTarget;
    upload.pixelSize = texture.kind_ == Kind::ShadeSheet ? 1 : 4;
    upload.smaller = texture.HasSmallerCopies();
    upload.pixels = pixels;
    upload.firstRow = isNew ? 0 : texture.firstChanged_;
    upload.rows = (isNew ? texture.height_ : texture.lastChanged_) - upload.firstRow;
    // Counted once per driver, so that Forget can take the same amount off again. files_ holds
    // bare pointers: a texture has to be forgotten before it is destroyed.
    if (isNew) {
        texture.handle_ = 0;
        bytesThere_ += texture.Bytes();
        if (texture.kind_ == Kind::File) files_.push_back(&texture);
    }
    texture.handle_ = SendTexture(texture.handle_, upload);
    texture.gpuNumber_ = number_;
    texture.firstChanged_ = texture.lastChanged_ = 0;
    return texture.handle_;
}

void Gpu::TakeOver(Gpu& lost) {
    counts = lost.counts;
    if (!lost.takesPicturesLater) return;
    for (const Expected& each : lost.expected_)
        if (const TextureRef texture = each.texture.lock()) Expect(*texture, each.isDrawn);
    // These come back from their files, behind whatever is drawn.
    for (Texture* file : lost.files_) Expect(*file, false);
}

void Gpu::Expect(const TextureRef& texture) {
    if (!takesPicturesLater || !texture || texture->kind_ != Texture::Kind::File) return;
    // Only the first wish in a frame gets through, so asking again costs no search.
    if (std::exchange(texture->wantedAt_, frame_) != frame_ && texture->gpuNumber_ != number_)
        Expect(*texture, false);
}

std::deque<Gpu::Expected>::const_iterator Gpu::Find(const std::weak_ptr<const Texture>& texture) const {
    // Compares owners, which also works for textures that are already gone.
    return std::ranges::find_if(expected_, [&](const Expected& each) {
        return !each.texture.owner_before(texture) && !texture.owner_before(each.texture);
    });
}

// What is drawn comes before all else, and a backdrop before what stands on it.
bool Gpu::Expected::IsBefore(const Expected& other) const {
    if (isDrawn || other.isDrawn) return isDrawn && !other.isDrawn;
    return frame > other.frame;
}

void Gpu::Expect(Texture& texture, bool isDrawn) {
    Expected wanted{
        texture.weak_from_this(), frame_, isDrawn, size_t(4) * texture.width_ * texture.height_, {}};
    const auto known = expected_.begin() + (Find(wanted.texture) - expected_.begin());
    if (known != expected_.end()) {
        if (!wanted.IsBefore(*known)) return;
        // Decoding that has begun moves along to the new place instead of starting again.
        wanted.pixels = std::move(known->pixels);
        expected_.erase(known);
    }
    // Goes before the first that ranks lower, and so behind its equals: with frames 7, 7 and 5
    // waiting, another 7 becomes the third.
    const auto next =
        std::ranges::find_if(expected_, [&](const Expected& each) { return wanted.IsBefore(each); });
    expected_.insert(next, std::move(wanted));
}

// Whoever wanted a picture may be gone since it was expected, and the picture with him.
void Gpu::DecodeNext() {
    constexpr size_t AT_ONCE = 32 << 20;  // bytes of pixels
    // Entries with a thread at work stay, as dropping a future of std::async waits for its thread.
    std::erase_if(expected_, [this](const Expected& each) {
        const TextureRef texture = each.texture.lock();
        return !each.pixels.valid() && (!texture || Has(*texture));
    });
    size_t bytes = 0;
    for (Expected& next : expected_) {
        // Decoded pictures that are still waiting count too, which bounds the memory. Two of 2048
        // by 2048, 16 MB each, fill the measure; the first is started whatever its size.
        bytes += next.bytes;
        if (!next.pixels.valid()) {
            const TextureRef texture = next.texture.lock();
            // The thread gets copies, since the texture may go while it works.
            next.pixels = std::async(std::launch::async, [name = texture->name_, file = texture->file_] {
                return Decode(name, *file);
            });
        }
        if (bytes >= AT_ONCE) return;
    }
}

// False when all that is there is wanted at least as much.
bool Gpu::MakeRoom(const Texture& coming) {
    const size_t limit = size_t(Graphics::pictureMegabytes) << 20;
    while (bytesThere_ + coming.Bytes() > limit) {
        // Only files can leave, though all textures count. One wanted in the same frame as the
        // newcomer stays, so pictures of one frame cannot push each other out in turn.
        const auto oldest = std::ranges::min_element(files_, {}, &Texture::wantedAt_);
        if (oldest == files_.end() || (*oldest)->wantedAt_ >= coming.wantedAt_) return false;
        Forget(**oldest);
    }
    return true;
}

void Gpu::Want(const Mesh& mesh) {
    for (const Mesh::Batch& batch : mesh.Batches())
        for (const TextureRef& texture : batch.textures) {
            texture->wantedAt_ = frame_;
            if (takesPicturesLater && texture->kind_ == Texture::Kind::File && !Has(*texture))
                Expect(*texture, true);
        }
}

size_t Gpu::BytesShort() const {
    size_t bytes = 0;
    for (const Expected& each : expected_) {
        if (!each.isDrawn) break;  // nor is any that follows
        bytes += each.bytes;
    }
    return bytes;
}

void Gpu::CatchUp() {
    constexpr size_t A_FEW = 16 << 20;  // bytes of pixels
    constexpr auto A_MOMENT = std::chrono::milliseconds(10);
    if (!IsShort()) return;
    DecodeNext();
    // A_FEW must not exceed AT_ONCE: only then has DecodeNext given each drawn picture a future to
    // wait for below.
    if (BytesShort() > A_FEW) return;
    // One deadline for all, so the wait is 10 ms altogether.
    const auto latest = std::chrono::steady_clock::now() + A_MOMENT;
    for (const Expected& each : expected_) {
        if (!each.isDrawn) break;
        each.pixels.wait_until(latest);
    }
    TakePictures();
}

void Gpu::TakePictures() {
    constexpr size_t A_FRAME = 8 << 20;  // bytes of pixels
    DecodeNext();
    size_t bytes = 0;
    for (auto each = expected_.begin(); each != expected_.end() && bytes < A_FRAME;) {
        // One that is not ready is passed over, and later ones may overtake it.
        if (!each->pixels.valid() ||
            each->pixels.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
            ++each;
            continue;
        }
        std::vector<uint8_t> pixels = each->pixels.get();
        const TextureRef texture = each->texture.lock();
        const bool isDrawn = each->isDrawn;
        each = expected_.erase(each);
        if (!texture || Has(*texture)) continue;
        // Room is sought first in either case, but a drawn picture goes in even without it.
        if (MakeRoom(*texture) || isDrawn) {
            SendDecoded(*texture, std::move(pixels));
            bytes += size_t(4) * texture->width_ * texture->height_;
        } else {  // nor is there any for those that are wanted less
            std::erase_if(expected_,
                          [](const Expected& late) { return !late.isDrawn && !late.pixels.valid(); });
            return;
        }
    }
}

void Gpu::FitTarget(TextureRef& target, int width, int height) {
    // A window may have shrunk to nothing, but a texture to draw into needs at least one pixel.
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
    if (texture.gpuNumber_ != number_) return;
    ForgetTexture(texture.handle_);
    bytesThere_ -= texture.Bytes();
    if (texture.kind_ == Texture::Kind::File) std::erase(files_, &texture);
    damaged_.erase(&texture);
    texture.gpuNumber_ = 0;
}
