#pragma once

#include <array>
#include <memory>

#include "engine/draw/gpu/gpu.h"
#include "engine/draw/gpu/view.h"
#include "engine/draw/picture/image.h"

class DrawList;

// Draws the picture that follows a frame: all views there are, each with its panels. A program without a
// display simply has none.
class Renderer {
public:
    explicit Renderer(std::unique_ptr<Gpu> gpu);
    ~Renderer();

    static Renderer* Current();  // or null

    void Draw();
    // One view alone, now.
    void Draw(View& view);
    // What Draw has drawn, without alpha.
    Image Picture() { return gpu_->Read(); }
    Gpu& Driver() const { return *gpu_; }
    long DrawnFrame() const { return drawnFrame_; }  // the last one

private:
    void DrawShot();
    void DrawContents();
    void DrawPanel(DrawList& list);
    float Detail() const;
    const TextureRef& Canvas(size_t number);

    std::unique_ptr<Gpu> gpu_;
    long drawnFrame_ = 0;
    View::Shot shot_;
    std::array<TextureRef, 2> canvases_;  // between a view and its effects
    Mesh cover_;
};
