/*
 * Packs the pictures of an art file onto as few pages as a simple skyline needs. Pictures that
 * look alike are found first and share one place; the rest are placed from the tallest down, on
 * the first page with room. Then every picture gets its sprite entry, and only after that are the
 * pixels copied, because the copy reads the final positions from those entries.
 */
#include "tools/pack/art/atlas.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr int LARGEST = 2048;  // what every phone can draw
constexpr int PAGE = 512;      // width and height; only a larger picture gets a larger one, of its own
constexpr int RIM = 2;         // edge pixels are repeated outwards, so that neighbours never shine in
// A rim on both sides: a picture 100 wide takes up 104.
constexpr int GAP = 2 * RIM;
constexpr int STEP = 4;  // reduced copies of the page show all pictures alike

// Rounds up to the next multiple of STEP: 5 becomes 8, 8 stays 8.
int ToStep(int length) {
    return (length + STEP - 1) / STEP * STEP;
}

// A page's filled part as steps of equal height from the left; a picture goes where it ends highest.
class Skyline {
public:
    // Holds one height per pixel column, all empty at first; room is how high the page may be
    // filled.
    Skyline(int width, int room) : heights_(width, 0), room_(room) {}

    bool Put(int width, int height, int& x, int& y) {
        // Higher than any possible top, so the first spot always wins over it. If the picture is
        // wider than the page, the loop never runs and this value makes Put fail.
        int best = room_ + 1;
        for (int left = 0; left + width <= Width(); left += STEP) {
            const int top = *std::max_element(heights_.begin() + left, heights_.begin() + left + width);
            // Of equal spots the leftmost stays. x may change even if Put then fails, so it counts
            // only after success.
            if (top < best) best = top, x = left;
        }
        if (best + height > room_) return false;
        y = best;
        // Rounding up keeps each later y a multiple of STEP, as the loop does for x. From y 0, a
        // height of 54 fills the columns up to 56.
        std::fill_n(heights_.begin() + x, width, ToStep(y + height));
        return true;
    }
    int Width() const { return static_cast<int>(heights_.size()); }
    // The finished sheet is only as high as its filled part, not as its room.
    int Height() const { return *std::max_element(heights_.begin(), heights_.end()); }

private:
    std::vector<int> heights_;
    int room_;
};

bool Same(const ArtCanvas& a, const ArtCanvas& b) {
    if (a.Width() != b.Width() || a.Height() != b.Height()) return false;
    for (int y = 0; y < a.Height(); ++y)
        for (int x = 0; x < a.Width(); ++x)
            if (a.At(x, y) != b.At(x, y)) return false;
    return true;
}

void Copy(const ArtCanvas& from, ArtCanvas& sheet, int left, int top) {
    // Starts and ends outside the picture; clamping repeats the nearest edge pixel there. So left
    // and top mean the picture's own corner, and RIM pixels must be free around it.
    for (int y = -RIM; y < from.Height() + RIM; ++y)
        for (int x = -RIM; x < from.Width() + RIM; ++x)
            sheet.At(left + x, top + y) =
                from.At(std::clamp(x, 0, from.Width() - 1), std::clamp(y, 0, from.Height() - 1));
}

// How far above the lower edge of its size a picture's drawing ends. Its shadow does not count.
int FreeBelow(const ArtPicture& picture) {
    const ArtCanvas& canvas = picture.canvas;
    const int floor = canvas.Height() - picture.outside;
    // Looks from the bottom up for a row with a pixel more than half opaque. With the floor at 60
    // and the lowest such row at 51, the result is 59 - 51 = 8.
    for (int y = floor - 1; y > 0; --y)
        for (int x = 0; x < canvas.Width(); ++x)
            if (canvas.At(x, y).a > 0.5f) return floor - 1 - y;
    return 0;
}

}  // namespace

PackedAtlas PackAtlas(const ArtFile& art) {
    // Pictures that look the same lie in one place.
    const size_t count = art.pictures.size();
    std::vector<size_t> first(count), order;
    for (size_t i = 0; i < count; ++i) {
        // Finds the earliest picture that looks like this one. It stops at the picture itself at
        // the latest, and only such first ones are placed.
        first[i] = 0;
        while (!Same(art.pictures[first[i]].canvas, art.pictures[i].canvas)) ++first[i];
        if (first[i] == i) order.push_back(i);
    }
    // Tall pictures first leave fewer holes. The stable sort keeps the file's order among equal
    // heights, so the same art gives the same pages.
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        return art.pictures[a].canvas.Height() > art.pictures[b].canvas.Height();
    });
    double area = 0;
    for (size_t index : order) {
        const ArtCanvas& canvas = art.pictures[index].canvas;
        area += double(canvas.Width() + GAP) * (canvas.Height() + GAP);
    }
    // The page width doubles until a square would hold the whole area: an area of 20,000 goes from
    // 64 over 128 (16,384) to 256. It stops at PAGE.
    int usual = 64;
    while (usual < PAGE && double(usual) * usual < area) usual *= 2;

    PackedAtlas packed;
    packed.sheet.scale = art.scale;
    packed.sheet.sprites.resize(count);
    std::vector<Skyline> pages;
    for (size_t index : order) {
        const ArtPicture& picture = art.pictures[index];
        const int width = picture.canvas.Width() + GAP, height = picture.canvas.Height() + GAP;
        if (std::max(width, height) > LARGEST)
            throw std::runtime_error("the picture \"" + picture.name + "\" is too large for a page");
        AtlasSprite& sprite = packed.sheet.sprites[index];
        const auto isPlaced = [&](Skyline& page) { return page.Put(width, height, sprite.x, sprite.y); };
        auto page = std::ranges::find_if(pages, isPlaced);
        if (page == pages.end()) {
            // A new page is at least as wide and high as this picture, so placing it there cannot
            // fail and the result is not looked at.
            page = pages.emplace(page, std::max(usual, ToStep(width)), std::max(PAGE, ToStep(height)));
            isPlaced(*page);
        }
        sprite.page = static_cast<int>(page - pages.begin());
    }
    // The order matters: first[i] is never above i, so a picture's twin already has its final
    // entry. A first picture placed at x 8 moves by RIM to 10, and its twins take over that 10
    // without adding RIM again. Name, border and the space outside remain each picture's own.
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
                                   FreeBelow(picture),
                                   picture.repeat,
                                   place.page};
    }
    std::vector<ArtCanvas> sheets;
    for (const Skyline& page : pages) sheets.emplace_back(page.Width(), page.Height());
    // Twins are left out, as their pixels already lie on the sheet.
    for (size_t i : order) {
        const AtlasSprite& sprite = packed.sheet.sprites[i];
        Copy(art.pictures[i].canvas, sheets[size_t(sprite.page)], sprite.x, sprite.y);
    }
    for (const ArtCanvas& sheet : sheets) packed.pages.push_back(sheet.Finish());
    return packed;
}
