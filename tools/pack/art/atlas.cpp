#include "tools/pack/art/atlas.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr int LARGEST = 2048;  // what every phone can draw
constexpr int RIM = 2;         // edge pixels are repeated outwards, so that neighbours never shine in
constexpr int GAP = 2 * RIM;

// The sheet's filled part as steps of equal height from the left; a picture goes where it ends highest.
class Skyline {
public:
    explicit Skyline(int width) : heights_(width, 0) {}

    bool Put(int width, int height, int& x, int& y) {
        const int room = static_cast<int>(heights_.size());
        int best = LARGEST + 1;
        for (int left = 0; left + width <= room; left += 4) {
            const int top = *std::max_element(heights_.begin() + left, heights_.begin() + left + width);
            if (top < best) best = top, x = left;
        }
        if (best + height > LARGEST) return false;
        y = best;
        std::fill_n(heights_.begin() + x, width, y + height);
        return true;
    }
    int Height() const { return *std::max_element(heights_.begin(), heights_.end()); }

private:
    std::vector<int> heights_;
};

bool Same(const ArtCanvas& a, const ArtCanvas& b) {
    if (a.Width() != b.Width() || a.Height() != b.Height()) return false;
    for (int y = 0; y < a.Height(); ++y)
        for (int x = 0; x < a.Width(); ++x)
            if (a.At(x, y) != b.At(x, y)) return false;
    return true;
}

void Copy(const ArtCanvas& from, ArtCanvas& sheet, int left, int top) {
    for (int y = -RIM; y < from.Height() + RIM; ++y)
        for (int x = -RIM; x < from.Width() + RIM; ++x)
            sheet.At(left + x, top + y) =
                from.At(std::clamp(x, 0, from.Width() - 1), std::clamp(y, 0, from.Height() - 1));
}

}  // namespace

PackedAtlas PackAtlas(const ArtFile& art) {
    // Pictures that look the same lie in one place.
    const size_t count = art.pictures.size();
    std::vector<size_t> first(count), order;
    for (size_t i = 0; i < count; ++i) {
        first[i] = 0;
        while (!Same(art.pictures[first[i]].canvas, art.pictures[i].canvas)) ++first[i];
        if (first[i] == i) order.push_back(i);
    }
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        return art.pictures[a].canvas.Height() > art.pictures[b].canvas.Height();
    });
    double area = 0;
    int widest = 0;
    for (size_t index : order) {
        const ArtPicture& picture = art.pictures[index];
        area += double(picture.canvas.Width() + GAP) * (picture.canvas.Height() + GAP);
        widest = std::max(widest, picture.canvas.Width() + GAP);
    }
    int width = 64;
    while (width < LARGEST && (width < widest || double(width) * width < area)) width *= 2;

    PackedAtlas packed;
    packed.sheet.scale = art.scale;
    packed.sheet.sprites.resize(count);
    Skyline skyline(width);
    for (size_t index : order) {
        const ArtCanvas& canvas = art.pictures[index].canvas;
        AtlasSprite& sprite = packed.sheet.sprites[index];
        if (!skyline.Put(canvas.Width() + GAP, canvas.Height() + GAP, sprite.x, sprite.y))
            throw std::runtime_error("the pictures do not fit on one sheet");
    }
    for (size_t i = 0; i < count; ++i) {
        const ArtPicture& picture = art.pictures[i];
        const int* border = picture.border;
        const AtlasSprite& place = packed.sheet.sprites[first[i]];
        packed.sheet.sprites[i] = {picture.name,
                                   first[i] == i ? place.x + RIM : place.x,
                                   first[i] == i ? place.y + RIM : place.y,
                                   picture.canvas.Width(),
                                   picture.canvas.Height(),
                                   border[0],
                                   border[1],
                                   border[2],
                                   border[3],
                                   picture.outside,
                                   picture.repeat};
    }
    ArtCanvas sheet(width, std::max(4, (skyline.Height() + 3) / 4 * 4));
    for (size_t i : order)
        Copy(art.pictures[i].canvas, sheet, packed.sheet.sprites[i].x, packed.sheet.sprites[i].y);
    packed.image = sheet.Finish();
    return packed;
}
