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

    // From the data of a picture file; null when that is none, with the reason in `error`.
    static TextureRef Read(std::string name, std::string file, std::string* error = nullptr);
    // By name from the loaded bundles; null, and logged once, when none has it.
    static TextureRef Named(std::string_view name);
    static TextureRef Make(Image image);
    // An empty one that is filled piece by piece.
    static TextureRef MakeSheet(int width, int height, Format format);
    // One that cameras draw into.
    static TextureRef MakeTarget(int width, int height, bool halfFloat = false);
    // A single white pixel: for plain coloured shapes.
    static const TextureRef& White();
    // What shows in the place of a picture that is not there.
    static const TextureRef& Nothing();
    // A round white spot that fades to its edge: for shadows, glows and sparks.
    static const TextureRef& Soft();

    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    const std::string& Name() const { return name_; }  // of a file
    int Width() const { return width_; }
    int Height() const { return height_; }
    // Nothing shines through any part of it.
    bool IsOpaque() const { return isOpaque_; }
    // What it takes on the graphics chip, with its smaller copies.
    size_t Bytes() const;
    // Puts pixels of a sheet's format (colours premultiplied) at a place, counted from the top left.
    void Put(int x, int y, int width, int height, const uint8_t* pixels);

private:
    friend class Gpu;
    enum class Kind { File, Picture, ColourSheet, ShadeSheet, Target, FineTarget };
    // What is drawn smaller than it is: sheets of glyphs and targets are not.
    bool HasSmallerCopies() const { return kind_ == Kind::File || kind_ == Kind::Picture; }
    Texture(Kind kind, int width, int height) : kind_(kind), width_(width), height_(height) {}

    Kind kind_;
    int width_;
    int height_;
    bool isOpaque_ = false;
    std::string name_;
    std::shared_ptr<const std::string> file_;  // its data
    std::vector<uint8_t> pixels_;              // of all that are no files, premultiplied
    int firstChanged_ = 0;                     // rows that the driver does not have yet
    int lastChanged_ = 0;
    uint32_t handle_ = 0;     // the driver's number for it
    uint32_t gpuNumber_ = 0;  // and the driver that gave it
    long wantedAt_ = 0;       // the driver's frame in which it was last drawn or expected
};
