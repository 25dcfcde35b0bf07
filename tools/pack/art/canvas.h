#pragma once

#include <vector>

#include "engine/draw/picture/image.h"
#include "engine/maths.h"

// What the art is painted on: pixels of premultiplied colour, rows from the top.
class ArtCanvas {
public:
    ArtCanvas() = default;
    ArtCanvas(int width, int height)
        : width_(width), height_(height), pixels_(size_t(width) * height, Vec4(0)) {}
    explicit ArtCanvas(const Image& image);

    int Width() const { return width_; }
    int Height() const { return height_; }
    Vec4& At(int x, int y) { return pixels_[size_t(y) * width_ + x]; }
    const Vec4& At(int x, int y) const { return pixels_[size_t(y) * width_ + x]; }
    // Transparent outside.
    Vec4 Read(int x, int y) const {
        return x < 0 || y < 0 || x >= width_ || y >= height_ ? Vec4(0) : At(x, y);
    }

    // Lays another canvas over this one, moved by whole pixels.
    void Lay(const ArtCanvas& other, int left = 0, int top = 0);
    // Draws another canvas so that its middle comes to `centre`, scaled and turned (in degrees, clockwise).
    void Place(const ArtCanvas& other, Vec2 centre, float scale, float turn, bool mirror);
    void Blur(float radius);
    // Cut to what can be seen.
    ArtCanvas Trimmed() const;
    // Leaves so many shades of each colour and of opacity; flat pictures look the same and take half the
    // room in a file.
    void Round(int shades, int opacities);
    Image Finish() const;

private:
    int width_ = 0;
    int height_ = 0;
    std::vector<Vec4> pixels_;
};
