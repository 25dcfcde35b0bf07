#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/draw/gpu/gpu.h"
#include "engine/draw/shapes.h"

// A way of looking at the world, as a camera has it. The renderer asks each one once per picture.
class View {
public:
    // Changes the whole picture of a view: a glow, a blur. Takes its steps through Gpu::Pass.
    class Effect {
    public:
        virtual ~Effect() = default;
        virtual void Apply(Gpu& gpu, const TextureRef& source, const TextureRef& target) = 0;
    };

    struct Sheet {
        int depth;  // lies right above the panels of this depth
        Mesh* mesh;
    };

    struct Shot {
        Mat4 matrix{1};       // from the world to -1..1
        bool flat = false;    // shows the panels of the 2D screen, else those that stand in the world
        uint32_t layers = 0;  // one bit each
        TextureRef target;    // null: the window
        Rect part{{0, 0}, {1, 1}};
        std::optional<Color> clear;
        std::vector<Sheet> sheets;  // everything that is no panel, in order of depth
        std::vector<Effect*> effects;

        void Reset();  // keeps the memory of the lists
    };

    View();
    virtual ~View();
    View(const View&) = delete;
    View& operator=(const View&) = delete;

    // Fills in a fresh shot but for its sheets; false when there is nothing to show now.
    virtual bool Look(Shot& shot) = 0;
    // Then the sheets. Those below `lowest` are covered and may be missing.
    virtual void Fill(Shot& shot, int lowest) = 0;
    // Higher ones draw over lower ones. Who draws into a texture answers less than all others.
    virtual int Order() const = 0;
    // Shows the panels of the 2D screen, now or at other times. While nobody does, they show by themselves.
    virtual bool IsForFlat() const = 0;
};
