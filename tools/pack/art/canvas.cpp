/*
 * Holds the pixel work behind the painted art: pictures come in as straight 8-bit colour, are kept
 * as premultiplied floats, and leave through Finish as 8-bit again. Premultiplied colour lets Lay,
 * Place and Blur add and average pixels without transparent ones bleeding their colour in. Lay
 * copies whole pixels and stays exact, while Place resamples for scaling and turning. Both draw
 * over what is there, so the order of calls decides what lies on top.
 */
#include "tools/pack/art/canvas.h"

#include <algorithm>
#include <cmath>

namespace {

// Catmull-Rom: keeps edges crisp both when a picture grows and when it shrinks.
float Weight(float distance) {
    // Weight is 1 at distance 0 and 0 at 1 and 2, so unscaled pixels come through unchanged.
    // Between 1 and 2 it is negative, -0.0625 at 1.5, which is why Place has to clamp its result.
    float x = std::abs(distance);
    if (x < 1) return 1 + x * x * (1.5f * x - 2.5f);
    if (x < 2) return 2 + x * (-4 + x * (2.5f - 0.5f * x));
    return 0;
}

// One pass of a box blur along a row or column. Three of them come close to a soft lens.
void BlurLine(std::vector<Vec4>& line, int radius) {
    const int count = static_cast<int>(line.size());
    // The sums need the old values, and `line` is overwritten on the way.
    std::vector<Vec4> from = line;
    auto at = [&](int i) { return i < 0 || i >= count ? Vec4(0) : from[i]; };
    Vec4 sum(0);
    for (int i = -radius; i <= radius; ++i) sum += at(i);
    for (int i = 0; i < count; ++i) {
        line[i] = sum / float(2 * radius + 1);
        // Slides the window one pixel on: the next one enters on the right, the leftmost leaves.
        // The cost thus does not depend on the radius.
        sum += at(i + radius + 1) - at(i - radius);
    }
}

}  // namespace

ArtCanvas::ArtCanvas(const Image& image) : ArtCanvas(image.width, image.height) {
    for (size_t i = 0; i < pixels_.size(); ++i) {
        const uint8_t* from = &image.pixels[4 * i];
        float alpha = from[3] / 255.0f;
        pixels_[i] = Vec4(Vec3(from[0], from[1], from[2]) / 255.0f * alpha, alpha);
    }
}

void ArtCanvas::Lay(const ArtCanvas& other, int left, int top) {
    // Only the overlap is visited. With a `left` of -3, x starts at 0 and reads column 3 of
    // `other`.
    const int right = std::min(width_, left + other.width_);
    const int bottom = std::min(height_, top + other.height_);
    for (int y = std::max(0, top); y < bottom; ++y)
        for (int x = std::max(0, left); x < right; ++x) {
            const Vec4& above = other.At(x - left, y - top);
            At(x, y) = above + At(x, y) * (1 - above.a);
        }
}

void ArtCanvas::Place(const ArtCanvas& other, Vec2 centre, float scale, float turn, bool mirror) {
    const float angle = glm::radians(turn);
    const Vec2 across(std::cos(angle), std::sin(angle));
    const Vec2 down(-across.y, across.x);
    const Vec2 half = Vec2(other.width_, other.height_) * 0.5f;
    // At a scale of 0.25 this is 4, and the filter takes in 8 pixels to each side; when growing it
    // stays 1.
    const float blur = std::max(1.0f, 1 / scale);  // pixels of `other` that share one of ours
    // Half the size of the upright box around the turned picture: at 90 degrees its width comes
    // from `half.y`.
    const Vec2 reach = glm::abs(across) * half.x * scale + glm::abs(down) * half.y * scale + 2.0f;

    const int top = std::max(0, int(centre.y - reach.y)),
              bottom = std::min(height_, int(centre.y + reach.y) + 1);
    const int left = std::max(0, int(centre.x - reach.x)),
              right = std::min(width_, int(centre.x + reach.x) + 1);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) {
            // Works backwards, from each pixel here to its place in `other`, so that no gaps
            // appear. The halves go from pixel indices to centres and back: for 4 columns placed
            // unscaled at x = 10, column 8 gives -1.5 and then index 0.
            const Vec2 offset = Vec2(x, y) + 0.5f - centre;
            Vec2 from = Vec2(glm::dot(offset, across), glm::dot(offset, down)) / scale;
            if (mirror) from.x = -from.x;
            from += half - 0.5f;
            Vec4 sum(0);
            float weights = 0;
            for (int row = int(std::ceil(from.y - 2 * blur)); row <= from.y + 2 * blur; ++row) {
                const float rowWeight = Weight((row - from.y) / blur);
                for (int column = int(std::ceil(from.x - 2 * blur)); column <= from.x + 2 * blur; ++column) {
                    const float weight = rowWeight * Weight((column - from.x) / blur);
                    sum += other.Read(column, row) * weight;
                    weights += weight;
                }
            }
            // The sampled weights do not add up to exactly 1. Pixels outside `other` count as
            // transparent, which softens its border.
            Vec4 above = sum / weights;
            above.a = std::clamp(above.a, 0.0f, 1.0f);
            // Premultiplied colour may not exceed its opacity, and the negative weights can push
            // it beyond.
            above = Vec4(glm::clamp(Vec3(above), 0.0f, above.a), above.a);
            At(x, y) = above + At(x, y) * (1 - above.a);
        }
}

void ArtCanvas::Blur(float radius) {
    // A radius of 6 gives 3, so each pass averages 7 pixels. Even a radius of 0 still blurs by 1.
    const int step = std::max(1, int(std::lround(radius / 2)));
    std::vector<Vec4> line;
    for (int y = 0; y < height_; ++y) {
        auto row = pixels_.begin() + size_t(y) * width_;
        line.assign(row, row + width_);
        for (int pass = 0; pass < 3; ++pass) BlurLine(line, step);
        std::copy(line.begin(), line.end(), row);
    }
    line.resize(height_);
    for (int x = 0; x < width_; ++x) {
        for (int y = 0; y < height_; ++y) line[y] = At(x, y);
        for (int pass = 0; pass < 3; ++pass) BlurLine(line, step);
        for (int y = 0; y < height_; ++y) At(x, y) = line[y];
    }
}

ArtCanvas ArtCanvas::Trimmed() const {
    // The box starts inside out, so if no pixel is seen `left` stays beyond `right` and an empty
    // canvas is returned.
    int left = width_, top = height_, right = 0, bottom = 0;
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x)
            if (At(x, y).a > 1 / 255.0f) {
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
    if (left >= right) return {};
    ArtCanvas trimmed(right - left, bottom - top);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) trimmed.At(x - left, y - top) = At(x, y);
    return trimmed;
}

void ArtCanvas::Round(int shades, int opacities) {
    // Both counts must be at least 2, or the division below is by zero.
    const float steps = float(shades - 1), clear = float(opacities - 1);
    for (Vec4& pixel : pixels_) {
        const float alpha = std::round(pixel.a * clear) / clear;
        // Rounds the straight colour, not the premultiplied one: with 5 shades 0.6 becomes 0.5,
        // whatever the opacity.
        const Vec3 colour = pixel.a > 0 ? glm::round(Vec3(pixel) / pixel.a * steps) / steps : Vec3(0);
        pixel = Vec4(glm::min(colour, 1.0f) * alpha, alpha);
    }
}

Image ArtCanvas::Finish() const {
    Image image{width_, height_, std::vector<uint8_t>(4 * pixels_.size())};
    for (size_t i = 0; i < pixels_.size(); ++i) {
        const Vec4& from = pixels_[i];
        const Vec3 colour = from.a > 0 ? Vec3(from) / from.a : Vec3(0);
        // The added half turns the cut to whole numbers into rounding; 1 gives 255.5 and so 255.
        const Vec4 straight = glm::clamp(Vec4(colour, from.a), 0.0f, 1.0f) * 255.0f + 0.5f;
        for (int part = 0; part < 4; ++part)
            image.pixels[4 * i + part] = static_cast<uint8_t>(straight[part]);
    }
    return image;
}
