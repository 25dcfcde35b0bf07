#pragma once

#include <memory>
#include <string>

#include "tools/pack/art/canvas.h"

// A vector drawing (SVG), which can be painted at any size.
class ArtDrawing {
public:
    // Throws std::runtime_error for a text that is none.
    explicit ArtDrawing(const std::string& svg);

    // As wide and high as the drawing says itself.
    Vec2 Size() const { return size_; }
    // All of it, as large as it fits without being stretched.
    ArtCanvas Paint(int width, int height) const;

private:
    std::shared_ptr<void> handle_;
    Vec2 size_{0};
};
