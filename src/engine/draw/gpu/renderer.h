#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/draw/gpu/gpu.h"
#include "engine/draw/gpu/view.h"
#include "engine/draw/picture/image.h"

class DrawList;

// Draws the picture that follows a frame: all views there are, each with its panels, but nothing that is
// covered. A program without a display simply has none.
class Renderer {
public:
    explicit Renderer(std::unique_ptr<Gpu> gpu);
    ~Renderer();

    static Renderer* Current();  // or null

    // False when the picture would be the same as the last one: then it is not drawn again. Nor is one that
    // lacks much of what has just come into sight, if that may wait for a moment.
    bool Draw(bool mayWait = false);
    // The next one is drawn even so.
    void DrawNext() { isOutdated_ = true; }
    // One view alone, now.
    void Draw(View& view);
    // What Draw has drawn, without alpha.
    Image Picture() { return gpu_->Read(); }
    Gpu& Driver() const { return *gpu_; }
    // The system has taken the graphics chip away, and given it back empty.
    void SetDriver(std::unique_ptr<Gpu> gpu);
    long DrawnFrame() const { return drawnFrame_; }  // the last one whose picture is to be seen

private:
    struct Piece {
        Mesh* mesh;
        Gpu::State state;
        bool operator==(const Piece&) const = default;
    };
    struct Sight {
        View* view;  // null: the panels, where no view shows them
        View::Shot shot;
        size_t first = 0, end = 0;  // of its pieces, from the lowest on
        Veil above, below;          // over all of it, and over what lies below it
        bool isSeen = false;
    };
    // What a picture consists of. Keeps the memory of its lists.
    struct Plan {
        std::vector<Sight> sights;
        size_t count = 0;
        std::vector<Piece> pieces;
        Veil veil;  // over all views that are yet to come

        void Clear();
        Sight& Add(View* view);
    };
    // What covers everything below it.
    struct Floor {
        const DrawList* list;
        uint32_t from;  // its first index that is to be seen
    };
    void LookAround(Plan& plan);
    bool Gather(Plan& plan, Sight& sight);
    bool IsLikeLast() const;
    bool IsTooBare();
    bool IsShown(const Texture& picture) const;
    static bool IsIn(const DrawList& list, const View::Shot& shot);
    static Gpu::State StateOf(const DrawList& list, const View::Shot& shot);
    std::optional<Floor> FindSolids(const View::Shot& shot);
    std::span<const Rect> Uncovered(const Rect& place, const Rect& clip, size_t solidsAbove);
    void DrawSight(const Plan& plan, const Sight& sight);
    void DrawPieces(const Plan& plan, const Sight& sight);
    static bool IsDirect(const View::Shot& shot);
    static float Detail(const View::Shot& shot);
    const TextureRef& Canvas(size_t number, const View::Shot& shot);

    std::unique_ptr<Gpu> gpu_;
    long drawnFrame_ = 0;
    Plan now_, last_;
    Plan alone_;  // for a single view
    // On the screen of a view, kept for their memory.
    std::vector<Rect> solids_;  // what nothing shines through, from the top down
    std::vector<Rect> seen_;    // parts of something that lies below them
    bool isOutdated_ = true;
    std::optional<double> bareSince_;
    uint32_t screenVersion_ = 0;
    int qualityLevel_ = 0;
    std::array<TextureRef, 2> canvases_;  // between a view and its effects
    Mesh cover_;
};
