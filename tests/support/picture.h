#pragma once

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <link.h>

#include <cmath>
#include <ostream>

#include "engine/draw/gpu/window.h"
#include "engine/draw/screen.h"

// Keeps the graphics driver loaded to the end: after that its own data would look lost to a leak check.
inline void KeepDriverLoaded() {
    dl_iterate_phdr(
        [](dl_phdr_info* info, size_t, void*) {
            dlopen(info->dlpi_name, RTLD_NOW | RTLD_NOLOAD | RTLD_NODELETE);
            return 0;
        },
        nullptr);
}

inline constexpr Color RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1}, BLACK{0, 0, 0, 1}, WHITE;

inline std::ostream& operator<<(std::ostream& out, const Color& color) {
    return out << '(' << color.r << ' ' << color.g << ' ' << color.b << ')';
}

// What a person would see: everything is drawn for real, into a picture in memory.
class Picture : public testing::Test {
protected:
    Picture() { SetUpWindow(); }
    ~Picture() override { window->Resize(1280, 720); }

    Image Take() {
        window->Draw();
        window->Draw();  // what came to rest lies on whole pixels now
        return window->GetRenderer().Picture();
    }
    Color At(const Image& image, Vec2 place) const {
        const Vec2 pixel =
            (Vec2(place.x / Screen::Aspect(), -place.y) + 1.0f) * 0.5f * Vec2(image.width, image.height);
        const uint8_t* bytes = image.At(int(pixel.x), int(pixel.y));
        return {float(bytes[0]) / 255, float(bytes[1]) / 255, float(bytes[2]) / 255, 1};
    }
    // Layout pixels from the centre.
    Color AtPixel(const Image& image, Vec2 place) const { return At(image, place * Screen::UNITS_PER_PIXEL); }

    static void SetUpWindow() {
        if (window) return;
        std::string error;
        window = Window::Open({.offscreen = true}, &error);
        KeepDriverLoaded();
        ASSERT_TRUE(window) << error;
    }
    static inline std::unique_ptr<Window> window;
};

inline bool Near(const Color& a, const Color& b, float tolerance = 0.02f) {
    return std::abs(a.r - b.r) < tolerance && std::abs(a.g - b.g) < tolerance &&
           std::abs(a.b - b.b) < tolerance;
}
#define EXPECT_COLOR(seen, wanted) EXPECT_PRED2([](auto a, auto b) { return Near(a, b); }, seen, (wanted))
