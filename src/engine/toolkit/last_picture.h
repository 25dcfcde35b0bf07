#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/draw/draw_list.h"

class Object;

// What was to be seen of an object and all below it in the last frame, kept when it is hidden. The object is
// gone; this is only its picture, which takes no touch, and for which nobody has to wait.
class LastPicture {
public:
    // In the frame in which the object is hidden. Nothing when it has not been seen.
    void Take(const Object& object);
    // So much of its alpha, and moved by so many layout pixels.
    void Show(float alpha, Vec2 way);
    // Above every panel of its depth, or below every one of another.
    void PutAbove();
    void PutBelow(int depth);
    void Drop() { sheets_.clear(); }
    bool IsThere() const { return !sheets_.empty(); }

private:
    struct Sheet {
        std::unique_ptr<DrawList> list;
        Mat4 matrix;
        float alpha;
        std::optional<Rect> clip;
        SoftEdges fade;
        int depth, place;
    };
    std::vector<Sheet> sheets_;
};
