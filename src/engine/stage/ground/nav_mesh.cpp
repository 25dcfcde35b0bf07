/*
 * Reads baked ground into a tile cache and a navigation mesh, and answers questions of place and
 * way on it. Open must have filled both before anything is asked. Each question first snaps its
 * points to a polygon and gives up when none is near. Obstacles are only queued in the cache; the
 * mesh changes when Carve works the queue off, as a rule through Update.
 */
#include "engine/stage/ground/nav_mesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <algorithm>
#include <array>
#include <utility>

#include "engine/stage/ground/nav_file.h"

namespace {

constexpr int MOST_POLYGONS = 256;  // on one way
constexpr int MOST_CORNERS = 64;
constexpr float FAR_BESIDE = 10;  // a way begins and ends this near to the mesh
constexpr float HIGH = 4;         // above or below its ground one still stands on it

struct Polygons : dtTileCacheMeshProcess {
    void process(dtNavMeshCreateParams* params, unsigned char* areas, unsigned short* flags) override {
        for (int i = 0; i < params->polyCount; ++i) {
            // With a single area every polygon costs the same, so ways are judged by their length
            // alone.
            areas[i] = 0;
            // The filter lets a polygon pass only if it shares a flag with it; with 0 here nobody
            // could walk anywhere.
            flags[i] = 1;
        }
    }
};

}  // namespace

struct NavMesh::Inside {
    // The cache refers to these, so they go last.
    dtTileCacheAlloc memory;
    PlainTiles tiles;
    Polygons polygons;
    std::unique_ptr<dtNavMesh, Freeing<dtNavMesh, dtFreeNavMesh>> mesh{dtAllocNavMesh()};
    std::unique_ptr<dtTileCache, Freeing<dtTileCache, dtFreeTileCache>> cache{dtAllocTileCache()};
    // Keeps a pointer to the mesh, so it is declared after it and destroyed before it.
    std::unique_ptr<dtNavMeshQuery, Freeing<dtNavMeshQuery, dtFreeNavMeshQuery>> query{dtAllocNavMeshQuery()};
    dtQueryFilter filter;
    bool hasRequests = false;

    bool Open(std::string_view bytes);
    bool Carve();

    struct Spot {
        dtPolyRef polygon = 0;
        Vec3 place{0};
    };
    // `reach` goes to both sides of the point, so the box searched is twice as large. If nothing
    // lies in it, polygon stays 0, and callers look at that before they use the place.
    Spot Find(const Vec3& point, const Vec3& reach) const {
        Spot spot;
        query->findNearestPoly(&point[0], &reach[0], &filter, &spot.polygon, &spot.place[0]);
        return spot;
    }
    // Where somebody stands who is on the mesh, or a little beside it.
    Spot Under(const Vec3& point) const {
        // The narrow column comes first, because in the wide box a ledge beside somebody in the
        // air could be nearer than the ground below.
        const Spot spot = Find(point, {0.5f, HIGH, 0.5f});
        return spot.polygon ? spot : Find(point, {FAR_BESIDE, FAR_BESIDE, FAR_BESIDE});
    }
};

NavMesh::NavMesh(std::unique_ptr<Inside> inside) : inside_(std::move(inside)) {}
// Stands here because unique_ptr can only delete Inside where that is a complete type.
NavMesh::~NavMesh() = default;

std::unique_ptr<NavMesh> NavMesh::Read(std::string_view bytes) {
    auto inside = std::make_unique<Inside>();
    return inside->Open(bytes) ? std::unique_ptr<NavMesh>(new NavMesh(std::move(inside))) : nullptr;
}

bool NavMesh::Inside::Open(std::string_view bytes) {
    NavFileHead head;
    // Takes the next bytes off the front, or nothing at all when too few are left. It copies,
    // since what follows a tile of odd length is not aligned.
    auto take = [&bytes](void* into, size_t size) {
        if (bytes.size() < size) return false;
        std::memcpy(into, bytes.data(), size);
        bytes.remove_prefix(size);
        return true;
    };
    if (!take(&head, sizeof head) || head.magic != NavFileHead::MAGIC || head.tiles < 0) return false;
    if (dtStatusFailed(cache->init(&head.params, &memory, &tiles, &polygons))) return false;

    dtNavMeshParams params{};
    std::copy_n(head.params.orig, 3, params.orig);
    // The grid must match that of the cache: 48 cells of 0.25 make a tile 12 wide.
    params.tileWidth = float(head.params.width) * head.params.cs;
    params.tileHeight = float(head.params.height) * head.params.cs;
    params.maxTiles = head.params.maxTiles;
    // These 4096 take 12 bits of a polygon's reference. Where that has 32 bits, init needs 10 of
    // them for its salt, which leaves room for at most 1024 tiles.
    params.maxPolys = 1 << 12;
    if (dtStatusFailed(mesh->init(&params))) return false;
    for (int i = 0; i < head.tiles; ++i) {
        int32_t size = 0;
        // Checked before anything is allocated: a negative length fails the first comparison, and
        // addTile reads a whole header.
        if (!take(&size, sizeof size) || size < int32_t(sizeof(dtTileCacheLayerHeader)) ||
            size_t(size) > bytes.size())
            return false;
        auto* tile = static_cast<unsigned char*>(dtAlloc(size_t(size), DT_ALLOC_PERM));
        take(tile, size_t(size));
        dtCompressedTileRef added = 0;
        if (dtStatusFailed(cache->addTile(tile, size, DT_COMPRESSEDTILE_FREE_DATA, &added))) {
            // The cache owns the bytes only once addTile has succeeded; until then they are ours
            // to free.
            dtFree(tile);
            return false;
        }
        if (dtStatusFailed(cache->buildNavMeshTile(added, mesh.get()))) return false;
    }
    return dtStatusSucceed(query->init(mesh.get(), 2048));
}

std::optional<Vec3> NavMesh::Nearest(const Vec3& point, float reach) const {
    const Inside::Spot spot = inside_->Find(point, Vec3(reach));
    // The box has corners further away than `reach`: for 2 they lie at about 3.46.
    if (!spot.polygon || glm::distance(spot.place, point) > reach) return {};
    return spot.place;
}

std::vector<Vec3> NavMesh::Path(const Vec3& from, const Vec3& to) const {
    const Inside::Spot start = inside_->Under(from), goal = inside_->Under(to);
    if (!start.polygon || !goal.polygon) return {};
    std::array<dtPolyRef, MOST_POLYGONS> polygons;
    int count = 0;
    inside_->query->findPath(start.polygon, goal.polygon, &start.place[0], &goal.place[0], &inside_->filter,
                             polygons.data(), &count, MOST_POLYGONS);
    if (count == 0) return {};
    Vec3 end = goal.place;
    // The way stopped short, as the goal is cut off or the search or the array was full. It then
    // ends where its last polygon comes nearest to the goal.
    if (polygons[size_t(count - 1)] != goal.polygon)
        inside_->query->closestPointOnPoly(polygons[size_t(count - 1)], &goal.place[0], &end[0], nullptr);
    std::array<Vec3, MOST_CORNERS> corners;
    int found = 0;
    inside_->query->findStraightPath(&start.place[0], &end[0], polygons.data(), count, &corners[0][0],
                                     nullptr, nullptr, &found, MOST_CORNERS);
    // The first corner is the start and is left out: of three found, the last two are given. If
    // start and end coincide only one is found, and the end alone is the answer.
    return found > 1 ? std::vector<Vec3>(corners.begin() + 1, corners.begin() + found)
                     : std::vector<Vec3>{end};
}

Vec3 NavMesh::Slide(const Vec3& from, const Vec3& to) const {
    const Inside::Spot start = inside_->Under(from);
    if (!start.polygon) return from;
    std::array<dtPolyRef, 16> passed;
    int count = 0;
    Vec3 end = start.place;
    inside_->query->moveAlongSurface(start.polygon, &start.place[0], &to[0], &inside_->filter, &end[0],
                                     passed.data(), &count, int(passed.size()));
    // Moving along the surface does not settle the height, so it is taken from the last polygon
    // passed.
    if (count > 0) inside_->query->getPolyHeight(passed[size_t(count - 1)], &end[0], &end.y);
    return end;
}

unsigned NavMesh::AddObstacle(const Vec3& centre, const Vec3& size, float angle) {
    // Those who walk keep their own radius away, as from all that was baked.
    const float radius = inside_->cache->getParams()->walkableRadius;
    // Half sizes, as the cache wants them: 1.6 by 1 by 1 with a radius of 0.3 gives 1.1, 0.5 and
    // 0.8.
    const Vec3 half = size / 2.0f + Vec3(radius, 0, radius);
    dtObstacleRef obstacle = 0;
    auto add = [&] { return inside_->cache->addBoxObstacle(&centre[0], &half[0], angle, &obstacle); };
    // Only so many can wait for the next update.
    if (dtStatusFailed(add()) && (!inside_->Carve() || dtStatusFailed(add()))) return 0;
    // Set even if Carve has just run above, since the new box still waits and Update has to report
    // the change.
    inside_->hasRequests = true;
    return obstacle;
}

void NavMesh::RemoveObstacle(unsigned obstacle) {
    // Fails when the queue is full; Carve empties it for a second try. A 0 from AddObstacle does
    // no harm here, the cache ignores it.
    if (dtStatusFailed(inside_->cache->removeObstacle(obstacle))) {
        inside_->Carve();
        inside_->cache->removeObstacle(obstacle);
    }
    inside_->hasRequests = true;
}

bool NavMesh::Inside::Carve() {
    // One call of update rebuilds one tile at most, so it is repeated until none waits.
    for (bool isDone = false; !isDone;)
        if (dtStatusFailed(cache->update(0, mesh.get(), &isDone))) return false;
    return true;
}

bool NavMesh::Update() {
    return std::exchange(inside_->hasRequests, false) && inside_->Carve();
}
