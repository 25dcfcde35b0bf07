#include "tools/pack/art/picture_file.h"

#include <webp/encode.h>

#include <stdexcept>

std::string WritePicture(const Image& image, PictureSort sort) {
    WebPConfig config;
    WebPPicture picture;
    if (!WebPConfigInit(&config) || !WebPPictureInit(&picture))
        throw std::runtime_error("another WebP library");
    if (sort == PictureSort::Painting) {
        config.quality = 84;       // evening skies stay smooth
        config.method = 6;         // slower, and a few percent smaller
        config.use_sharp_yuv = 1;  // cream edges keep their colour
    } else {
        config.lossless = 1;
        config.near_lossless = 40;  // colours may be off by up to 4 of 255 where they vary anyway
        config.quality = 90;        // how hard it tries: 100 takes a third longer for half a percent
    }
    picture.use_argb = 1;
    picture.width = image.width;
    picture.height = image.height;
    WebPMemoryWriter memory;
    WebPMemoryWriterInit(&memory);
    picture.writer = WebPMemoryWrite;
    picture.custom_ptr = &memory;
    const bool isWritten = WebPPictureImportRGBA(&picture, image.pixels.data(), 4 * image.width) &&
                           WebPEncode(&config, &picture);
    std::string file(reinterpret_cast<const char*>(memory.mem), memory.size);
    WebPMemoryWriterClear(&memory);
    WebPPictureFree(&picture);
    if (!isWritten) throw std::runtime_error("a picture cannot be written as WebP");
    return file;
}
