/*
 * Bakes the walkable ground of a scene into one block of bytes, tile by tile, with Recast. The
 * scene is first built in a world, and its floors and obstacles are reduced to outlines in world
 * space, which are all that the later steps use. The floors then give the bounds, the bounds give
 * a grid of square tiles, and each tile is rasterized, cut around obstacles, narrowed by the
 * walker's radius and split into layers. The result is a head followed by each layer as its size
 * and its bytes.
 */
#include "tools/pack/ground.h"

#include <recastnavigation/Recast.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

#include "engine/layout/plan.h"
#include "engine/scene/world/state.h"
#include "engine/stage/ground/ground.h"
#include "engine/stage/ground/nav_file.h"
#include "engine/stage/world/planting.h"
#include "tools/pack/fault.h"

namespace {

constexpr float CELL = 0.2f, CELL_HEIGHT = 0.1f;
constexpr float RADIUS = 0.4f;  // those who walk keep so far from all edges
constexpr int HEIGHT = 20;      // in cells: room that they need above themselves
constexpr int CLIMB = 3;
constexpr int TILE = 64;
// The radius is 0.4 / 0.2 = 2 cells, so this is 5, and a tile is baked as 64 + 2 * 5 = 74 cells
// across.
constexpr int BORDER = int(RADIUS / CELL) + 3;
constexpr int ROUND = 16;  // corners of what is round

struct Shape {
    std::vector<Vec3> corners;
};

// Corners lie at half steps of the angle, so four of them fall on the diagonals, where neither
// sine nor cosine is 0 and the sign gives a full corner. A size of 4 by 2 then gives (2, 1), (-2,
// 1), (-2, -1) and (2, -1) around the centre. For what is round, the size is the diameter.
Shape Outline(const Object& object, const Vec3& centre, Vec2 size, bool isRound) {
    Shape shape;
    const int count = isRound ? ROUND : 4;
    for (int i = 0; i < count; ++i) {
        const float angle = (float(i) + 0.5f) * 2 * 3.14159265f / float(count);
        Vec2 corner = Vec2(std::cos(angle), std::sin(angle)) * 0.5f;
        if (!isRound) corner = glm::sign(corner) * 0.5f;
        const Vec4 place(centre + Vec3(corner.x * size.x, 0, corner.y * size.y), 1);
        shape.corners.push_back(Vec3(object.WorldMatrix() * place));
    }
    return shape;
}

// Tells where the scene describes what has planted nothing, or else the layout that it uses.
ContentFault NothingPlanted(const Planting& planting, const Template& scene,
                            const std::vector<Object*>& objects) {
    const TemplatePlan plan = MakeTemplatePlan(scene);
    // Objects and plan items are paired by their distance from the end, so objects at the front
    // that have no item do not shift the pairs.
    const auto fromEnd = objects.end() - std::ranges::find(objects, &planting.Owner());
    const auto& parts = (plan.items.end() - fromEnd)->parts;
    const auto part = std::ranges::find(parts, &planting.Type(), &TemplatePlan::Part::type);
    int file = part->file, line = part->line;
    // The last value of the part decides the place; the part's own line serves only when it has no
    // values.
    for (const TemplatePlan::Value& value : part->values) file = value.file, line = value.line;
    return {file == 0 ? scene.Name() : plan.used[static_cast<size_t>(file) - 1]->Name(), line,
            "nothing finds room here, where those before it choose first, or no sheet is called as \"along\" "
            "says"};
}

// A scene whose parts have no life yet: none of their hooks has run.
class Bakery {
public:
    explicit Bakery(const Template& scene) {
        // A world made here ends with this constructor. That is enough, because only copied
        // corners and heights are kept. It is declared before the scene so that it outlives it.
        std::optional<World> own;
        if (!World::Exists()) own.emplace();
        const auto made = World::Current().MakeScene(scene.Name(), scene);
        for (const Object* top : made->tops) {
            if (!top->ActiveSelf()) continue;
            // Planting comes before the gathering below, so that floors and obstacles it adds
            // under this top are found too.
            for (Planting* planting : top->GetAllBelow<Planting>())
                if (planting->Plant() == 0) throw NothingPlanted(*planting, scene, made->objects);
            for (const Floor* floor : top->GetAllBelow<Floor>())
                floors_.push_back(Outline(floor->Owner(), Vec3(0), floor->size, floor->round));
            for (const Obstacle* thing : top->GetAllBelow<Obstacle>()) {
                const Vec3 foot = thing->center - Vec3(0, thing->size.y / 2, 0);
                things_.push_back(Outline(thing->Owner(), foot, {thing->size.x, thing->size.z}, false));
                // Heights and outlines share their index, so both lists must grow together.
                heights_.push_back(thing->size.y);
            }
        }
    }

    std::string Bake() {
        Measure();
        // A tile is 64 * 0.2 = 12.8 wide, so floors that reach over 30 need 3 tiles. The last one
        // may stand out beyond them.
        const int across = int(std::ceil((high_.x - low_.x) / (CELL * TILE)));
        const int deep = int(std::ceil((high_.z - low_.z) / (CELL * TILE)));
        std::string tiles;
        int count = 0;
        for (int y = 0; y < deep; ++y)
            for (int x = 0; x < across; ++x) count += BakeTile(x, y, tiles);
        if (count == 0) throw std::runtime_error("there is no Floor to walk on");

        NavFileHead head;
        // This counts layers, not squares of the grid: a square without walkable ground adds none,
        // and one with storeys above each other adds several.
        head.tiles = count;
        std::copy_n(&low_[0], 3, head.params.orig);
        head.params.cs = CELL;
        head.params.ch = CELL_HEIGHT;
        head.params.width = head.params.height = TILE;
        head.params.walkableHeight = HEIGHT * CELL_HEIGHT;
        head.params.walkableRadius = RADIUS;
        head.params.walkableClimb = CLIMB * CELL_HEIGHT;
        head.params.maxSimplificationError = 1.3f;
        head.params.maxTiles = count;
        head.params.maxObstacles = 512;
        return std::string(reinterpret_cast<const char*>(&head), sizeof head) + tiles;
    }

private:
    void Measure() {
        if (floors_.empty()) throw std::runtime_error("there is no Floor to walk on");
        low_ = high_ = floors_[0].corners[0];
        for (const Shape& floor : floors_)
            for (const Vec3& corner : floor.corners) {
                low_ = glm::min(low_, corner);
                high_ = glm::max(high_, corner);
            }
        // Heights are counted in cells, of which the upper face is taken: half a cell above what lies in the
        // middle of one. So the floor is lifted there, and all is lowered by as much in the end.
        low_.y -= 10.5f * CELL_HEIGHT;
        high_.y += float(HEIGHT) * CELL_HEIGHT;
    }

    // Here y counts tiles along the z axis. The field reaches 5 cells, or 1.0, beyond the tile on
    // each side, so that tile 1 begins 11.8 from the low edge instead of 12.8. Without that margin
    // the narrowing below would take the tile's own edge for the edge of the floor and leave a gap
    // at every seam.
    int BakeTile(int x, int y, std::string& out) const {
        rcContext context(false);
        const float edge = BORDER * CELL, width = TILE * CELL;
        const int cells = TILE + 2 * BORDER;
        const Vec3 low = low_ + Vec3(float(x) * width - edge, 0, float(y) * width - edge);
        const Vec3 high(low.x + float(cells) * CELL, high_.y, low.z + float(cells) * CELL);

        std::unique_ptr<rcHeightfield, Freeing<rcHeightfield, rcFreeHeightField>> field(rcAllocHeightfield());
        rcCreateHeightfield(&context, *field, cells, cells, &low[0], &high[0], CELL, CELL_HEIGHT);
        // A fan of triangles from the first corner, which fills the outline because it is convex:
        // 2 triangles for a rectangle, 14 for a round floor.
        for (const Shape& floor : floors_)
            for (size_t i = 2; i < floor.corners.size(); ++i)
                rcRasterizeTriangle(&context, &floor.corners[0][0], &floor.corners[i - 1][0],
                                    &floor.corners[i][0], RC_WALKABLE_AREA, *field, CLIMB);

        std::unique_ptr<rcCompactHeightfield, Freeing<rcCompactHeightfield, rcFreeCompactHeightfield>> open(
            rcAllocCompactHeightfield());
        rcBuildCompactHeightfield(&context, HEIGHT, CLIMB, *field, *open);
        // Obstacles are not rasterized, so their tops never become ground; they only make the
        // floor within their outline unwalkable. The range starts 0.5 below the foot, to reach a
        // floor that lies a little lower. This must come before the narrowing, which then keeps
        // the radius from obstacles as well as from the edges of floors.
        for (size_t i = 0; i < things_.size(); ++i) {
            const std::vector<Vec3>& corners = things_[i].corners;
            const float foot = corners[0].y;
            rcMarkConvexPolyArea(&context, &corners[0][0], int(corners.size()), foot - 0.5f,
                                 foot + heights_[i], RC_NULL_AREA, *open);
        }
        rcErodeWalkableArea(&context, int(std::ceil(RADIUS / CELL)), *open);
        // With the lowest floor at height 0 the field begins at -1.05, and the floor's upper face
        // is cell 11, which is 0.05. Lowering the field by 0.05 brings it back to 0. The layers
        // take their bounds from here, so it has to happen before they are built.
        open->bmin[1] -= 0.5f * CELL_HEIGHT;

        std::unique_ptr<rcHeightfieldLayerSet, Freeing<rcHeightfieldLayerSet, rcFreeHeightfieldLayerSet>>
            layers(rcAllocHeightfieldLayerSet());
        // The margin is cut off again here, which leaves at most 64 cells a side, so the sizes fit
        // the single bytes of the layer's head.
        rcBuildHeightfieldLayers(&context, *open, BORDER, HEIGHT, *layers);
        for (int i = 0; i < layers->nlayers; ++i) Write(layers->layers[i], x, y, i, out);
        return layers->nlayers;
    }

    static void Write(const rcHeightfieldLayer& layer, int x, int y, int number, std::string& out) {
        dtTileCacheLayerHeader head{};
        head.magic = DT_TILECACHE_MAGIC;
        head.version = DT_TILECACHE_VERSION;
        head.tx = x;
        head.ty = y;
        head.tlayer = number;
        std::copy_n(layer.bmin, 3, head.bmin);
        std::copy_n(layer.bmax, 3, head.bmax);
        head.width = static_cast<unsigned char>(layer.width);
        head.height = static_cast<unsigned char>(layer.height);
        head.minx = static_cast<unsigned char>(layer.minx);
        head.maxx = static_cast<unsigned char>(layer.maxx);
        head.miny = static_cast<unsigned char>(layer.miny);
        head.maxy = static_cast<unsigned char>(layer.maxy);
        head.hmin = static_cast<unsigned short>(layer.hmin);
        head.hmax = static_cast<unsigned short>(layer.hmax);
        PlainTiles plain;
        unsigned char* bytes = nullptr;
        int32_t size = 0;
        if (dtStatusFailed(
                dtBuildTileCacheLayer(&plain, &head, layer.heights, layer.areas, layer.cons, &bytes, &size)))
            throw std::runtime_error("a part of its ground cannot be baked");
        // The size goes first, so that a reader can step from one layer to the next.
        out.append(reinterpret_cast<const char*>(&size), sizeof size);
        out.append(reinterpret_cast<const char*>(bytes), size_t(size));
        dtFree(bytes);
    }

    std::vector<Shape> floors_;
    std::vector<Shape> things_;
    std::vector<float> heights_;
    Vec3 low_{0}, high_{0};
};

// Searches depth first, and the first mesh found wins. A Ground without a mesh ends the search in
// its own branch only; its siblings are still looked at.
const std::string* MeshIn(const Template::Node& element) {
    if (element.tag == "Ground" || element.tag == "add.Ground") return element.Attribute("mesh");
    for (const Template::Node& child : element.children)
        if (const std::string* mesh = MeshIn(child)) return mesh;
    return nullptr;
}

}  // namespace

std::string GroundOf(const Template& scene) {
    const std::string* mesh = MeshIn(scene.Root());
    return mesh ? *mesh : "";
}

std::string BakeGround(const Template& scene) {
    return Bakery(scene).Bake();
}
