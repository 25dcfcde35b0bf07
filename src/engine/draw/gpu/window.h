#pragma once

#include <memory>
#include <string>

#include "engine/draw/gpu/renderer.h"

// The game's window, or a picture in memory where there is no display. It turns what the system reports
// into input events and shows what the renderer draws:
//
//     while (window.Update()) {
//         world.RunFrame();
//         window.Show(false);
//     }
class Window {
public:
    struct Options {
        std::string title = "Wildhollow";
        int width = 1280;
        int height = 720;
        bool offscreen = false;  // no window, even where there is a display
    };
    // Null when neither a window nor a picture in memory can be had, with the reason in `error`.
    static std::unique_ptr<Window> Open(const Options& options, std::string* error = nullptr);
    ~Window();

    // Takes over what has happened since the last call; false once somebody has closed the window. While it
    // is minimised or behind another application, nothing is drawn or heard.
    bool Update();
    void Draw(bool mayWait = false);  // as Renderer::Draw
    // Draws what a frame has brought and waits for the next one. In a hurry it hardly waits, and leaves
    // frames out.
    void Show(bool hurry);
    void Resize(int width, int height);
    // Where nobody can see it, and pictures are taken instead.
    bool IsOffscreen() const;
    // Writes what is to be seen now into a PNG file, and answers it; empty when that failed.
    Image SavePicture(const std::string& path);
    Renderer& GetRenderer() { return *renderer_; }

private:
    struct System;
    explicit Window(std::unique_ptr<System> system);

    std::unique_ptr<System> system_;
    std::unique_ptr<Renderer> renderer_;
};
