#include "engine/draw/picture/image.h"

#include <png.h>

namespace {

constexpr uint32_t LARGEST_SIDE = 8192;

// Reads the head of a file; a reason when it cannot be used.
const char* Open(png_image& file, std::string_view png) {
    file.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&file, png.data(), png.size())) return file.message;
    if (file.width > LARGEST_SIDE || file.height > LARGEST_SIDE) return "picture is too large";
    return nullptr;
}

}  // namespace

bool Image::ReadSize(std::string_view png, int& width, int& height, std::string* error) {
    png_image file{};
    const char* fault = Open(file, png);
    if (fault && error) *error = fault;
    width = static_cast<int>(file.width);
    height = static_cast<int>(file.height);
    png_image_free(&file);
    return !fault;
}

Image Image::Read(std::string_view png, std::string* error) {
    png_image file{};
    Image image;
    auto refuse = [&](const char* reason) {
        if (error) *error = reason;
        png_image_free(&file);
        return Image();
    };
    if (const char* fault = Open(file, png)) return refuse(fault);
    file.format = PNG_FORMAT_RGBA;
    image.width = static_cast<int>(file.width);
    image.height = static_cast<int>(file.height);
    image.pixels.resize(PNG_IMAGE_SIZE(file));
    if (!png_image_finish_read(&file, nullptr, image.pixels.data(), 0, nullptr)) return refuse(file.message);
    return image;
}

std::string Image::Write() const {
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    file.width = static_cast<uint32_t>(width);
    file.height = static_cast<uint32_t>(height);
    file.format = PNG_FORMAT_RGBA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(file);
    std::string png(size, '\0');
    if (!png_image_write_to_memory(&file, png.data(), &size, 0, pixels.data(), 0, nullptr)) return "";
    png.resize(size);
    return png;
}

void Image::Premultiply() {
    for (size_t i = 0; i + 3 < pixels.size(); i += 4)
        for (size_t part = 0; part < 3; ++part)
            pixels[i + part] = static_cast<uint8_t>((pixels[i + part] * pixels[i + 3] + 127) / 255);
}
