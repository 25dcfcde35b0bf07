/*
 * Reads SVG text with librsvg and paints it through cairo into an ArtCanvas. The constructor
 * parses the text once and settles the size; Paint can then be called again and again for
 * different sizes. Failures of either step pass through Check, which turns them into exceptions.
 */
#include "tools/pack/art/drawing.h"

#include <librsvg/rsvg.h>

#include <stdexcept>

namespace {

void Check(bool good, GError* error) {
    if (good) return;
    // The message is copied before the error, which Check owns from here on, is freed. Without an
    // error the size is to blame.
    const std::string reason = error ? error->message : "it has no size";
    if (error) g_error_free(error);
    throw std::runtime_error("no drawing: " + reason);
}

}  // namespace

ArtDrawing::ArtDrawing(const std::string& svg) {
    GError* error = nullptr;
    RsvgHandle* handle =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    Check(handle, error);
    // Copies of an ArtDrawing share one handle, and the last to go releases it.
    handle_.reset(handle, g_object_unref);
    gboolean hasWidth = 0, hasHeight = 0, hasBox = 0;
    RsvgLength width, height;
    RsvgRectangle box;
    rsvg_handle_get_intrinsic_dimensions(handle, &hasWidth, &width, &hasHeight, &height, &hasBox, &box);
    size_ = hasBox ? Vec2(box.width, box.height) : Vec2(width.length, height.length);
    // Users of the drawing divide by its size.
    Check(size_.x > 0 && size_.y > 0, nullptr);
}

ArtCanvas ArtDrawing::Paint(int width, int height) const {
    std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(surface.get()), cairo_destroy);
    const RsvgRectangle whole{0, 0, double(width), double(height)};
    GError* error = nullptr;
    Check(rsvg_handle_render_document(static_cast<RsvgHandle*>(handle_.get()), pen.get(), &whole, &error),
          error);
    // Cairo may still hold back drawing; the bytes are only valid after a flush.
    cairo_surface_flush(surface.get());
    ArtCanvas painted(width, height);
    const uint8_t* bytes = cairo_image_surface_get_data(surface.get());
    const int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // On little-endian machines ARGB32 lies in memory as blue, green, red, alpha. It is
            // already premultiplied, like the canvas. Rows are `stride` bytes apart, which may be
            // more than 4 * width.
            const uint8_t* from = bytes + size_t(y) * stride + 4 * x;
            painted.At(x, y) = Vec4(from[2], from[1], from[0], from[3]) / 255.0f;
        }
    return painted;
}
