#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/image.h"
#include "engine/maths.h"

class Texture;
using TextureRef = std::shared_ptr<Texture>;

// A picture for drawing. Its pixels are decoded and sent to the graphics driver when it is first drawn,
// so a program without a picture pays nothing for it. Cheap to share.
class Texture {
public:
    enum class Format { Colour, Shade };  // Shade: one byte per pixel, white that is more or less opaque
    struct Options {
        bool smaller = true;  // keeps reduced copies, for pictures that are drawn smaller than they are
        bool repeat = false;
    };

    // From PNG data; null when it is damaged, with the reason in `error`.
    static TextureRef Read(std::string png, std::string* error = nullptr);
    static TextureRef Read(std::string png, std::string* error, Options options);
    static TextureRef Make(Image image);
    static TextureRef Make(Image image, Options options);
    // An empty one that is filled piece by piece.
    static TextureRef MakeSheet(int width, int height, Format format);
    // One that cameras draw into.
    static TextureRef MakeTarget(int width, int height, bool halfFloat = false);
    // By name from the loaded bundles; null, and logged once, when none has it.
    static TextureRef Named(std::string_view name);
    // A single white pixel: for plain coloured shapes.
    static const TextureRef& White();

    ~Texture();
    int Width() const { return width_; }
    int Height() const { return height_; }
    Vec2 Size() const { return {width_, height_}; }
    bool IsTarget() const { return target_; }
    // Puts pixels (of this texture's format) at a place, counted from the top left.
    void Put(int x, int y, int width, int height, const uint8_t* pixels);

private:
    friend class Gpu;
    friend class GlGpu;
    Texture() = default;

    int width_ = 0;
    int height_ = 0;
    Format format_ = Format::Colour;
    Options options_;
    bool target_ = false;
    bool halfFloat_ = false;
    std::string png_;
    std::vector<uint8_t> pixels_;  // premultiplied
    int dirtyTop_ = 0;             // rows that changed since they were sent
    int dirtyBottom_ = 0;
    uint32_t handle_ = 0;     // the driver's name for it
    uint32_t gpuNumber_ = 0;  // and the driver that gave it
};
