/*
 * Decodes WebP and PNG data into RGBA bytes and encodes such bytes as PNG. Asking for the size and
 * reading the picture take the same path; the first stops early because it brings no place for
 * pixels. Faults travel as text, where an empty one means success, until ReadFile turns them into
 * a bool.
 */
#include "engine/draw/picture/image.h"

#include <png.h>
#include <webp/decode.h>

namespace {

// Checked before any pixels are allocated, which limits a picture to 4 * 8192 * 8192 bytes, or 256
// MiB.
constexpr int LARGEST_SIDE = 8192;

bool IsWebp(std::string_view file) {
    // Whatever does not begin like this goes to the PNG reader, which then gives the reason if it
    // is no PNG either.
    return file.starts_with("RIFF");
}

const uint8_t* FileBytes(std::string_view file) {
    return reinterpret_cast<const uint8_t*>(file.data());
}

// Each reads the picture's size, and its pixels if there is a place for them; a reason when it cannot.
std::string ReadWebp(std::string_view file, int& width, int& height, std::vector<uint8_t>* pixels) {
    if (!WebPGetInfo(FileBytes(file), file.size(), &width, &height)) return "no WebP picture";
    if (width > LARGEST_SIDE || height > LARGEST_SIDE) return "picture is too large";
    if (!pixels) return "";
    pixels->resize(size_t(4) * width * height);
    const bool isRead =
        WebPDecodeRGBAInto(FileBytes(file), file.size(), pixels->data(), pixels->size(), 4 * width);
    return isRead ? "" : "WebP picture is damaged";
}

std::string ReadPng(std::string_view file, int& width, int& height, std::vector<uint8_t>* pixels) {
    png_image png{};
    // libpng refuses the structure without its version.
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) return png.message;
    width = static_cast<int>(png.width);
    height = static_cast<int>(png.height);
    std::string fault;
    if (png.width > LARGEST_SIDE || png.height > LARGEST_SIDE) {
        fault = "picture is too large";
    } else if (pixels) {
        // Has to stand between the two calls: beginning to read fills in the file's own format,
        // and the size below is worked out from this one.
        png.format = PNG_FORMAT_RGBA;
        pixels->resize(PNG_IMAGE_SIZE(png));
        if (!png_image_finish_read(&png, nullptr, pixels->data(), 0, nullptr)) fault = png.message;
    }
    // Needed also when only the size was asked for or the picture is too large, since libpng holds
    // its reading state until then.
    png_image_free(&png);
    return fault;
}

bool ReadFile(std::string_view file, int& width, int& height, std::vector<uint8_t>* pixels,
              std::string* error) {
    const std::string fault = (IsWebp(file) ? ReadWebp : ReadPng)(file, width, height, pixels);
    if (!fault.empty() && error) *error = fault;
    return fault.empty();
}

}  // namespace

bool Image::ReadSize(std::string_view file, int& width, int& height, std::string* error) {
    return ReadFile(file, width, height, nullptr, error);
}

Image Image::Read(std::string_view file, std::string* error) {
    Image image;
    // Answers a fresh image on failure, as the size and some pixels may already have been filled
    // in.
    if (!ReadFile(file, image.width, image.height, &image.pixels, error)) return {};
    return image;
}

// Goes by the alpha flag in the header, without decoding. A WebP file with an alpha channel counts
// as not opaque even if all its pixels are solid.
bool Image::IsOpaque(std::string_view file) {
    WebPBitstreamFeatures features;
    return IsWebp(file) && WebPGetFeatures(FileBytes(file), file.size(), &features) == VP8_STATUS_OK &&
           !features.has_alpha;
}

std::string Image::Write() const {
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    file.width = static_cast<uint32_t>(width);
    file.height = static_cast<uint32_t>(height);
    file.format = PNG_FORMAT_RGBA;
    file.flags = PNG_IMAGE_FLAG_FAST;  // tours and films write hundreds: four times as fast, a third larger
    // An upper bound to allocate by; writing replaces it with the true length, to which the string
    // is then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(file);
    std::string png(size, '\0');
    if (!png_image_write_to_memory(&file, png.data(), &size, 0, pixels.data(), 0, nullptr)) return "";
    png.resize(size);
    return png;
}

void Image::Premultiply() {
    // Rounds to the nearest: 200 at alpha 128 gives (25600 + 127) / 255 = 100. Alpha itself stays,
    // so a second call would darken the picture again.
    for (size_t i = 0; i + 3 < pixels.size(); i += 4)
        for (size_t part = 0; part < 3; ++part)
            pixels[i + part] = static_cast<uint8_t>((pixels[i + part] * pixels[i + 3] + 127) / 255);
}
