/*
 * Creates textures from files, pixels, empty sheets or as targets, and keeps in memory what the
 * driver will need later. A file stays encoded, and only its header is looked at here. Sheets are
 * filled through Put, which widens one range of changed rows for the driver to fetch. A texture
 * that goes away tells the current Gpu, if there is one.
 */
#include "engine/draw/picture/texture.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/draw/gpu/gpu.h"

TextureRef Texture::Read(std::string name, std::string file, std::string* error) {
    int width = 0, height = 0;
    if (!Image::ReadSize(file, width, height, error)) return nullptr;
    TextureRef texture(new Texture(Kind::File, width, height));
    texture->name_ = std::move(name);
    texture->isOpaque_ = Image::IsOpaque(file);
    // Moved last, because the size and the opacity are read from the same string above.
    texture->file_ = std::make_shared<const std::string>(std::move(file));
    return texture;
}

TextureRef Texture::Make(Image image) {
    TextureRef texture(new Texture(Kind::Picture, image.width, image.height));
    texture->isOpaque_ = true;
    image.Premultiply();
    // Looks at each fourth byte, the alpha, which premultiplying has left alone. One value below
    // 255 is enough to clear the flag.
    for (size_t i = 3; i < image.pixels.size(); i += 4) texture->isOpaque_ &= image.pixels[i] == 255;
    texture->pixels_ = std::move(image.pixels);
    // Marks all rows as changed, since the driver has none of them yet.
    texture->lastChanged_ = image.height;
    return texture;
}

TextureRef Texture::MakeSheet(int width, int height, Format format) {
    const bool shade = format == Format::Shade;
    TextureRef texture(new Texture(shade ? Kind::ShadeSheet : Kind::ColourSheet, width, height));
    // New bytes are zero, so a sheet starts out fully transparent.
    texture->pixels_.resize(size_t(width) * height * (shade ? 1 : 4));
    texture->lastChanged_ = height;
    return texture;
}

TextureRef Texture::MakeTarget(int width, int height, bool halfFloat) {
    return TextureRef(new Texture(halfFloat ? Kind::FineTarget : Kind::Target, width, height));
}

const TextureRef& Texture::White() {
    static const TextureRef white = Make({1, 1, {255, 255, 255, 255}});
    return white;
}

const TextureRef& Texture::Nothing() {
    static const TextureRef nothing = Make({1, 1, {0, 0, 0, 0}});
    return nothing;
}

const TextureRef& Texture::Soft() {
    static const TextureRef soft = [] {
        constexpr int SIDE = 64;
        Image image{SIDE, SIDE, std::vector<uint8_t>(size_t(SIDE) * SIDE * 4, 255)};
        for (int y = 0; y < SIDE; ++y)
            for (int x = 0; x < SIDE; ++x) {
                // Maps 0 to 63 onto -1 to 1. The distance is about 1 in the middle of each edge
                // and greater in the corners, where smoothstep stays at 1 and alpha at 0.
                const float away = glm::length(Vec2(x, y) * 2.0f / float(SIDE - 1) - 1.0f);
                image.pixels[4 * (size_t(y) * SIDE + x) + 3] =
                    uint8_t(255 * (1 - glm::smoothstep(0.35f, 1.0f, away)));
            }
        return Make(std::move(image));
    }();
    return soft;
}

Texture::~Texture() {
    if (Gpu* gpu = Gpu::Current()) gpu->Forget(*this);
}

size_t Texture::Bytes() const {
    const size_t pixel = kind_ == Kind::ShadeSheet ? 1 : kind_ == Kind::FineTarget ? 8 : 4;
    const size_t bytes = pixel * size_t(width_) * size_t(height_);
    // Three smaller copies, each a quarter of the one before: 64 x 64 in colour takes 16384 + 4096
    // + 1024 + 256 = 21760 bytes.
    return HasSmallerCopies() ? bytes + bytes / 4 + bytes / 16 + bytes / 64 : bytes;
}

// The rectangle must lie wholly within the sheet, and `pixels` must hold its rows without gaps.
void Texture::Put(int x, int y, int width, int height, const uint8_t* pixels) {
    const size_t size = kind_ == Kind::ShadeSheet ? 1 : 4;
    for (int row = 0; row < height; ++row)
        std::copy_n(pixels + size_t(row) * width * size, width * size,
                    &pixels_[(size_t(y + row) * width_ + x) * size]);
    // Equal ends mean that nothing is waiting, so the range starts anew at this row. Otherwise it
    // grows to cover both: rows 10 to 20 and 40 to 50 become 10 to 50.
    if (firstChanged_ == lastChanged_) firstChanged_ = y;
    firstChanged_ = std::min(firstChanged_, y);
    lastChanged_ = std::max(lastChanged_, y + height);
}
