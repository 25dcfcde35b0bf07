#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/picture/image.h"
#include "engine/maths.h"

class Texture;
using TextureRef = std::shared_ptr<Texture>;

// A picture for drawing. Its pixels are decoded and sent to the graphics driver when it is first drawn or
// expected (see Gpu), so a program without a display pays next to nothing for it. Cheap to share.
class Texture : public std::enable_shared_from_this<Texture> {
public:
    enum class Format { Colour, Shade };  // Shade: one byte per pixel, white that is more or less opaque

    // From PNG data; null when that is no PNG, with the reason in `error`.
    static TextureRef Read(std::string png, std::string* error = nullptr);
    // By name from the loaded bundles; null, and logged once, when none has it.
    static TextureRef Named(std::string_view name);
    static TextureRef Make(Image image);
    // An empty one that is filled piece by piece.
    static TextureRef MakeSheet(int width, int height, Format format);
    // One that cameras draw into.
    static TextureRef MakeTarget(int width, int height, bool halfFloat = false);
    // A single white pixel: for plain coloured shapes.
    static const TextureRef& White();
    // A round white spot that fades to its edge: for shadows, glows and sparks.
    static const TextureRef& Soft();

    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    int Width() const { return width_; }
    int Height() const { return height_; }
    // Nothing shines through any part of it.
    bool IsOpaque() const { return isOpaque_; }
    bool IsTarget() const { return kind_ == Kind::Target || kind_ == Kind::FineTarget; }
    // Puts pixels of a sheet's format (colours premultiplied) at a place, counted from the top left.
    void Put(int x, int y, int width, int height, const uint8_t* pixels);

private:
    friend class Gpu;
    enum class Kind { File, Picture, ColourSheet, ShadeSheet, Target, FineTarget };
    Texture(Kind kind, int width, int height) : kind_(kind), width_(width), height_(height) {}

    Kind kind_;
    int width_;
    int height_;
    bool isOpaque_ = false;
    std::shared_ptr<const std::string> png_;  // of a file
    std::vector<uint8_t> pixels_;             // of all others, premultiplied
    int firstChanged_ = 0;                    // rows that the driver does not have yet
    int lastChanged_ = 0;
    uint32_t handle_ = 0;     // the driver's number for it
    uint32_t gpuNumber_ = 0;  // and the driver that gave it
};
