#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/maths.h"

// Where one can walk, as triangles baked by the content packer. Obstacles can be cut out of it later.
class NavMesh {
public:
    // Null for damaged bytes.
    static std::unique_ptr<NavMesh> Read(std::string_view bytes);
    ~NavMesh();

    // The nearest point where one can stand, if there is one so near.
    std::optional<Vec3> Nearest(const Vec3& point, float reach) const;
    // The corners of the shortest way, without its start; the last one is the place nearest to `to` that can
    // be reached. Empty when one of both lies far beside the mesh.
    std::vector<Vec3> Path(const Vec3& from, const Vec3& to) const;
    // How far one comes on the straight way, sliding along the edges.
    Vec3 Slide(const Vec3& from, const Vec3& to) const;

    // A box that stands upright, turned by `angle` (radians) around its middle. Counts after Update. Answers
    // 0 when there are too many.
    unsigned AddObstacle(const Vec3& centre, const Vec3& size, float angle);
    void RemoveObstacle(unsigned obstacle);
    // True when the mesh has changed.
    bool Update();

private:
    struct Inside;
    explicit NavMesh(std::unique_ptr<Inside> inside);

    std::unique_ptr<Inside> inside_;
};
