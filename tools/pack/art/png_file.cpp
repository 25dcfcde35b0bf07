/*
 * Encodes an image as an RGBA PNG twice, once without row filters and once with libpng choosing
 * among all of them, and gives back the shorter result. Both runs share one helper that gathers
 * the bytes in memory. A failure inside libpng leaves as an exception.
 */
#include "tools/pack/art/png_file.h"

#include <png.h>

#include <stdexcept>

namespace {

std::string Write(const Image& image, int filter) {
    std::string bytes;
    // An error handler of libpng must not return to it, so this one throws, and the catch below
    // frees both structures before the fault goes on.
    png_structp file = png_create_write_struct(
        PNG_LIBPNG_VER_STRING, nullptr,
        [](png_structp, png_const_charp reason) { throw std::runtime_error(reason); }, nullptr);
    png_infop head = png_create_info_struct(file);
    try {
        png_set_write_fn(
            file, &bytes,
            [](png_structp file, png_bytep data, size_t size) {
                static_cast<std::string*>(png_get_io_ptr(file))
                    ->append(reinterpret_cast<const char*>(data), size);
            },
            nullptr);
        png_set_IHDR(file, head, png_uint_32(image.width), png_uint_32(image.height), 8,
                     PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT,
                     PNG_FILTER_TYPE_DEFAULT);
        png_set_filter(file, PNG_FILTER_TYPE_BASE, filter);
        png_set_compression_level(file, 9);
        png_write_info(file, head);
        for (int y = 0; y < image.height; ++y)
            png_write_row(file, &image.pixels[size_t(4) * image.width * y]);
        png_write_end(file, nullptr);
    } catch (...) {
        png_destroy_write_struct(&file, &head);
        throw;
    }
    png_destroy_write_struct(&file, &head);
    return bytes;
}

}  // namespace

std::string WriteSmallPng(const Image& image) {
    // Flat colours do best as they are, painted skies by their differences.
    std::string flat = Write(image, PNG_FILTER_NONE), painted = Write(image, PNG_ALL_FILTERS);
    // On a tie the unfiltered file wins.
    return flat.size() <= painted.size() ? flat : painted;
}
