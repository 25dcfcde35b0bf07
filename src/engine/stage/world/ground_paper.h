#pragma once

#include <utility>
#include <vector>

#include "engine/stage/model/visual.h"

// A sheet of paper that lies on the ground: a path, a pond, a patch of brighter grass. Its outline is smooth,
// and so are its edges, seen from near and far.
//
//     <GroundPaper points="0,-9,3,-2,-1,6" width="2.4" color="CFA184" farColor="E9C79A" rim="FFF3D980"/>
//     <GroundPaper points="-4,0,0,2,4,0,0,-2" color="4F86C6"/>
class GroundPaper : public Visual {
public:
    Pass GetPass() const override { return Pass::Ground; }
    // Below everything else that lies there.
    float Distance(const Eye& eye) const override { return LOWEST * (eye.far + 1) - float(order); }
    void Paint(Mesh& mesh, const Eye& eye) override;

    static constexpr float LOWEST = 1000;

    // All in the scene of this object, hidden ones too.
    static std::vector<GroundPaper*> Around(const Object& object);
    // Nothing grows there.
    bool KeepsBare(Vec2 place);
    // Points all along the outline, and the way out at each.
    std::vector<std::pair<Vec2, Vec2>> Outline();

private:
    struct Corner {
        Vec3 place;
        Vec3 out;  // away from the sheet
        Color color;
    };
    struct Edge {
        std::vector<Corner> corners;
    };
    void Build();
    void BuildWhereItLies();

    std::vector<float> points;  // x and z of each, around a sheet or along a path
    float width = 0;            // of a path; 0: a sheet, seen whole from its middle
    Color color;
    Color farColor{0, 0, 0, 0};  // at its far end; clear: the same
    Color rim{0, 0, 0, 0};
    float rimWidth = 0.12f;
    int order = 0;         // higher ones lie on top
    bool bare = false;     // a path or water
    bool pointed = false;  // a path that runs out over its last three points

    std::vector<Edge> edges_;  // the outline of a sheet, or both sides of a path
    Corner middle_;
    uint32_t builtAt_ = 0;

public:
    FIELDS_OF(GroundPaper, Visual, points, width, color, farColor, rim, rimWidth, order, bare, pointed)
};
