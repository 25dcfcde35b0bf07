/*
 * Works out what the next picture consists of, leaves out what is covered, and skips drawing when
 * the result would match the last one. LookAround asks the views in order, then gathers their
 * pieces from the top view down, so the veils and cover of higher views are known when the lower
 * ones' turn comes. Gather needs FindSolids to have run for the same shot: they share solids_ and
 * the solidsAbove_ marks in the draw lists. DrawSight then turns the finished plan into Gpu calls,
 * from the lowest view up. isOutdated_ forces a picture even where the plans match.
 */
#include "engine/draw/gpu/renderer.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <limits>

#include "engine/all_of.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/quality.h"
#include "engine/draw/screen.h"
#include "engine/time/clock.h"

namespace {

// The 2D screen reaches from -aspect to aspect in x and from -1 to 1 in y. With an aspect of 1.6,
// x = 1.6 lands on 1, the right edge.
Mat4 FlatMatrix() {
    return glm::scale(Mat4(1), Vec3(1 / Screen::Aspect(), 1, 0));
}

Renderer* currentRenderer = nullptr;

constexpr Rect WHOLE{{0, 0}, {1, 1}};  // of a target
constexpr Rect ALL{{-1, -1}, {1, 1}};  // that is seen

bool IsUpright(const Mat4& matrix) {
    return matrix[0].y == 0 && matrix[1].x == 0;
}

// The place that a part of a flat mesh takes at most.
Rect OnScreen(const Rect& part, const Gpu::State& state) {
    // The box around a part that may be turned: each half side counts by the absolute size of its
    // matrix column. Turned by 90 degrees, half sides of 2 and 1 reach 1 and 2.
    const Vec2 centre(state.matrix * Vec4(part.Centre(), 0, 1)), half = part.Size() * 0.5f;
    const Vec2 reach = glm::abs(Vec2(state.matrix[0])) * half.x + glm::abs(Vec2(state.matrix[1])) * half.y;
    const Rect place{centre - reach, centre + reach};
    return state.clip ? place.Within(*state.clip) : place;
}

// Without the edges at which it fades out.
Rect Firm(const Rect& place, const SoftEdges& fade) {
    if (fade.IsHard()) return place;
    const Vec4& width = fade.width;
    return place.Within({fade.place.min + Vec2(width.x, width.y), fade.place.max - Vec2(width.z, width.w)});
}

// The pixels of which it fills at least that share on each side. The chip paints those whose middle is
// inside.
Rect InPixels(const Rect& place, float share) {
    // With a share of 0.75, a place from pixel 10.2 to 20.8 gives ceil(9.95) = 10 and floor(21.05)
    // = 21; from 10.3 on it would start at 11. FindSolids passes 0.75 so that a solid hardly
    // claims too much, Gather 0.25 so that a mesh is not taken as too small.
    const Vec2 half = Vec2(Screen::PixelWidth(), Screen::PixelHeight()) * 0.5f;
    const Vec2 low = glm::ceil((place.min + 1.0f) * half - (1 - share));
    const Vec2 high = glm::floor((place.max + 1.0f) * half + (1 - share));
    return Rect{low / half - 1.0f, high / half - 1.0f}.Within(ALL);
}

// A veil lets the share `rest` through and adds its own light. Alpha stays, so an opaque ground
// remains opaque.
Color Behind(const Color& color, const Veil& veil) {
    const Vec3 seen = Vec3(color.r, color.g, color.b) * veil.rest + veil.light;
    return {seen.r, seen.g, seen.b, color.a};
}

constexpr const char* COPY = "void main() { color = texture(source, uv); }";

}  // namespace

void View::Shot::Reset() {
    // The lists are swapped out and moved back, so their capacity survives while the other fields
    // return to their defaults.
    Shot fresh;
    fresh.sheets.swap(sheets);
    fresh.effects.swap(effects);
    fresh.sheets.clear();
    fresh.effects.clear();
    *this = std::move(fresh);
}

View::View() {
    AllOf<View>().push_back(this);
}

View::~View() {
    std::erase(AllOf<View>(), this);
}

Renderer::Renderer(std::unique_ptr<Gpu> gpu) : gpu_(std::move(gpu)) {
    currentRenderer = this;
    const Vec3 corners[4] = {{-1, -1, 0}, {1, -1, 0}, {1, 1, 0}, {-1, 1, 0}};
    cover_.AddQuad(Texture::White(), corners, {{0.5f, 0.5f}, {0.5f, 0.5f}}, {});
}

Renderer::~Renderer() {
    if (currentRenderer == this) currentRenderer = nullptr;
}

Renderer* Renderer::Current() {
    return currentRenderer;
}

void Renderer::SetDriver(std::unique_ptr<Gpu> gpu) {
    // Must come before the assignment, which destroys the old driver.
    gpu->TakeOver(*gpu_);
    gpu_ = std::move(gpu);
    isOutdated_ = true;
}

void Renderer::Plan::Clear() {
    // sights keeps its size: entries from count on are spare, and Add uses them again.
    count = 0;
    pieces.clear();
    veil = {};
}

Renderer::Sight& Renderer::Plan::Add(View* view) {
    // Growing may move the sights, so a reference from an earlier Add ends here. Reset touches the
    // shot alone; isSeen and the piece range stay old until LookAround and Gather set them.
    if (count == sights.size()) sights.emplace_back();
    Sight& sight = sights[count++];
    sight.view = view;
    sight.shot.Reset();
    return sight;
}

void Renderer::Draw(View& view) {
    alone_.Clear();
    Sight& sight = alone_.Add(&view);
    if (!view.Look(sight.shot)) return;
    Gather(alone_, sight);
    DrawSight(alone_, sight);
    isOutdated_ = true;  // somebody may show it
}

bool Renderer::Draw(bool mayWait) {
    drawnFrame_ = Time::FrameCount();
    gpu_->TakePictures();
    std::swap(now_, last_);
    LookAround(now_);
    if (IsLikeLast()) return false;
    gpu_->CountFrame();
    for (const Piece& piece : now_.pieces) gpu_->Want(*piece.mesh);
    gpu_->CatchUp();
    // This plan becomes last_ in the next call although it was not drawn, so the flag has to rule
    // out a match.
    if (IsTooBare() && mayWait) {
        isOutdated_ = true;
        return false;
    }
    const int awaited = gpu_->counts.awaited;
    gpu_->Begin(nullptr, WHOLE, Behind({0, 0, 0, 1}, now_.veil));
    for (size_t i = 0; i < now_.count; ++i)
        if (now_.sights[i].isSeen) DrawSight(now_, now_.sights[i]);
    screenVersion_ = Screen::Version();
    qualityLevel_ = Graphics::qualityLevel;
    isOutdated_ = gpu_->counts.awaited != awaited;
    return true;
}

void Renderer::LookAround(Plan& plan) {
    const auto isBefore = [](const View* a, const View* b) { return a->Order() < b->Order(); };
    // Sorting takes memory, and most frames change nothing.
    std::vector<View*>& views = AllOf<View>();
    if (!std::ranges::is_sorted(views, isBefore)) std::ranges::stable_sort(views, isBefore);
    plan.Clear();
    bool flatShown = false;
    for (View* view : views) {
        Sight& sight = plan.Add(view);
        sight.isSeen = view->Look(sight.shot);
        flatShown |= view->IsForFlat();
    }
    // No view takes care of the 2D panels, so a sight without one goes on top, with the bits of
    // all layers set.
    if (!flatShown) {
        Sight& sight = plan.Add(nullptr);
        sight.shot.matrix = FlatMatrix();
        sight.shot.flat = true;
        sight.shot.layers = ~0u;
        sight.isSeen = true;
    }
    // From the top down. Those who draw into a texture come last, when it is known what is shown.
    bool isCovered = false;
    for (size_t i = plan.count; i-- > 0;) {
        Sight& sight = plan.sights[i];
        const TextureRef& target = sight.shot.target;
        sight.isSeen = sight.isSeen && (target ? IsShown(*target) : !isCovered);
        // Gather stands left of && because it has to run for texture views too; they just cover
        // nothing in the window.
        if (sight.isSeen) isCovered |= Gather(plan, sight) && !target;
    }
}

bool Renderer::IsShown(const Texture& picture) const {
    return std::ranges::any_of(now_.pieces, [&](const Piece& piece) {
        return std::ranges::any_of(piece.mesh->Batches(), [&](const Mesh::Batch& batch) {
            return std::ranges::any_of(batch.textures,
                                       [&](const TextureRef& each) { return each.get() == &picture; });
        });
    });
}

// A window or the town without most of its pictures: the player sees the last picture for a little longer.
bool Renderer::IsTooBare() {
    constexpr size_t MUCH = 16 << 20;  // bytes of pixels
    constexpr double LONGEST = 0.6;
    const size_t missing = gpu_->BytesShort();
    // The clock starts above 16 MiB and is cleared at 0. A shortage that shrinks to 5 MiB leaves
    // it running, and after 0.6 seconds the answer stays false until nothing is missing, so one
    // long load holds the picture back once.
    if (missing == 0) bareSince_.reset();
    if (missing > MUCH && !bareSince_) bareSince_ = Time::RealTime();
    return bareSince_ && Time::RealTime() - *bareSince_ < LONGEST;
}

bool Renderer::IsLikeLast() const {
    if (isOutdated_ || screenVersion_ != Screen::Version() || qualityLevel_ != Graphics::qualityLevel)
        return false;
    const auto isLike = [](const Sight& a, const Sight& b) {
        const View::Shot &now = a.shot, &last = b.shot;
        // A sight that is not seen still has pieces and veils from earlier use, so they are not
        // compared.
        if (!a.isSeen || !b.isSeen) return a.isSeen == b.isSeen;
        return now.effects.empty() && last.effects.empty() && now.target == last.target &&
               now.part == last.part && now.clear == last.clear && a.first == b.first && a.end == b.end &&
               a.above == b.above && a.below == b.below;
    };
    return now_.count == last_.count &&
           std::equal(now_.sights.begin(), now_.sights.begin() + std::ptrdiff_t(now_.count),
                      last_.sights.begin(), isLike) &&
           now_.pieces == last_.pieces &&
           std::ranges::all_of(now_.pieces, [this](const Piece& piece) { return gpu_->Has(*piece.mesh); });
}

// Finds, from the top down, what nothing shines through, until something covers everything below it.
std::optional<Renderer::Floor> Renderer::FindSolids(const View::Shot& shot) {
    // Stays empty for views of the world or into a texture. Gather takes that as "nothing is
    // covered", because the solidsAbove_ marks may then come from another view.
    solids_.clear();
    if (!shot.flat || shot.target) return std::nullopt;
    const std::span<DrawList* const> all = DrawList::All();
    for (auto each = all.rbegin(); each != all.rend(); ++each) {
        DrawList& list = **each;
        if (!IsIn(list, shot)) continue;
        // Noted before the list adds its own solids, so that it is not hidden by itself.
        list.solidsAbove_ = solids_.size();
        const Gpu::State state = StateOf(list, shot);
        if (!IsUpright(state.matrix) || list.alpha_ < 1) continue;
        for (size_t i = list.solids_.size(); i-- > 0;) {
            const DrawList::Solid& solid = list.solids_[i];
            // What lies below a solid is left out, so a solid whose picture cannot be drawn
            // properly would leave a hole.
            if (!gpu_->Has(*solid.picture) || gpu_->IsDamaged(*solid.picture)) continue;
            const Rect place = InPixels(Firm(OnScreen(solid.place, state), state.fade), 0.75f);
            if (place == ALL) return Floor{&list, solid.from};
            if (!place.IsEmpty()) solids_.push_back(place);
        }
    }
    return std::nullopt;
}

// What is to be seen of something that takes this place: all within `clip`, or the parts around solid things.
std::span<const Rect> Renderer::Uncovered(const Rect& place, const Rect& clip, size_t solidsAbove) {
    constexpr size_t MOST = 12;  // further ones would cost more draw calls than they are worth
    seen_.assign(1, clip);
    for (const Rect& solid : std::span(solids_).first(solidsAbove))
        for (size_t i = seen_.size(); i-- > 0;) {
            // At 12 parts nothing is split further, but a part whose share of the place is wholly
            // hidden still goes, as that adds no new ones.
            const Rect part = seen_[i], hole = part.Within(solid), hidden = hole.Within(place);
            if (hidden.IsEmpty() || (seen_.size() >= MOST && hidden != part.Within(place))) continue;
            // The loop runs backwards, so erasing here and appending at the end leaves the indices
            // yet to come untouched.
            seen_.erase(seen_.begin() + std::ptrdiff_t(i));
            // Below, above, left and right of the hole. A hole from -0.5 to 0.5 within -1..1
            // leaves two strips of 2 by 0.5 and two of 0.5 by 1.
            const Rect around[] = {{part.min, {part.max.x, hole.min.y}},
                                   {{part.min.x, hole.max.y}, part.max},
                                   {{part.min.x, hole.min.y}, {hole.min.x, hole.max.y}},
                                   {{hole.max.x, hole.min.y}, {part.max.x, hole.max.y}}};
            std::ranges::copy_if(around, std::back_inserter(seen_),
                                 [&](const Rect& rest) { return !rest.Within(place).IsEmpty(); });
        }
    return seen_;
}

// Finds the pieces of a view. True when they hide all that was drawn before.
bool Renderer::Gather(Plan& plan, Sight& sight) {
    View::Shot& shot = sight.shot;
    const std::optional<Floor> floor = FindSolids(shot);
    if (sight.view) sight.view->Fill(shot, floor ? floor->list->depth_ : std::numeric_limits<int>::min());

    sight.first = plan.pieces.size();
    sight.below = {};
    // Dims the pieces this view has so far, so it must run before the panel's own are added.
    // `below` collects the same veils for the colour the view is cleared with.
    const auto putBehind = [&](const Veil& veil) {
        if (veil.IsNone()) return;
        for (size_t i = sight.first; i < plan.pieces.size(); ++i) {
            Veil& own = plan.pieces[i].state.veil;
            own = own.Behind(veil);
        }
        sight.below = sight.below.Behind(veil);
    };
    auto sheet = shot.sheets.begin();
    // Moves forward through sheets sorted by depth. One of depth 5 comes after the panels of depth
    // 5 and before those of 6.
    auto addSheets = [&](int belowDepth) {
        for (; sheet != shot.sheets.end() && sheet->depth < belowDepth; ++sheet)
            plan.pieces.push_back({sheet->mesh, {shot.matrix, Vec4(1)}});
    };
    const std::span<DrawList* const> all = DrawList::All();
    for (auto each = floor ? std::ranges::find(all, floor->list) : all.begin(); each != all.end(); ++each) {
        DrawList* const list = *each;
        if (!IsIn(*list, shot)) continue;
        addSheets(list->depth_);
        Color veil = list->veil_;
        veil.a *= std::min(list->alpha_, 1.0f);
        putBehind(veil);
        if (list->mesh_.IsEmpty()) continue;
        Gpu::State state = StateOf(*list, shot);
        if (floor && list == floor->list) state.from = floor->from;
        // StateOf compares the two matrices to tell whether the list stands still, so this has to
        // follow it.
        list->drawnMatrix_ = list->matrix_;
        const Rect clip = state.clip ? state.clip->Within(ALL) : ALL;
        if (clip.IsEmpty()) continue;
        const Rect place = InPixels(OnScreen(list->mesh_.Bounds(), state), 0.25f);
        for (const Rect& part : Uncovered(place, clip, solids_.empty() ? 0 : list->solidsAbove_)) {
            state.clip = part;
            plan.pieces.push_back({&list->mesh_, state});
        }
    }
    addSheets(std::numeric_limits<int>::max());
    sight.end = plan.pieces.size();
    sight.above = shot.target ? Veil() : plan.veil;
    // Higher views were gathered before, so plan.veil is what lies over this one. It is extended
    // before putBehind mixes `above` into `below`; otherwise `above` would count twice for the
    // views underneath.
    if (!shot.target) plan.veil = sight.below.Behind(plan.veil);
    if (shot.effects.empty()) putBehind(sight.above);  // else they come first
    const bool isCleared = shot.clear && shot.clear->a >= 1;
    return (shot.part == WHOLE && (floor || isCleared)) || !IsDirect(shot);
}

bool Renderer::IsIn(const DrawList& list, const View::Shot& shot) {
    // A list without a mesh still counts while its veil dims something. With layers = 6, binary
    // 110, lists of layer 1 and 2 are in and those of layer 0 are not.
    const bool isEmpty = list.IsEmpty() && list.veil_.a <= 0;
    return list.shown_ && list.alpha_ > 0 && !isEmpty && list.inWorld_ != shot.flat &&
           shot.layers >> list.layer_ & 1;
}

Gpu::State Renderer::StateOf(const DrawList& list, const View::Shot& shot) {
    Gpu::State state{shot.matrix * list.matrix_, Vec4(std::min(list.alpha_, 1.0f)), std::nullopt};
    if (!shot.flat) return state;
    // The clip is given in the units of the view, so the list's own matrix is left out.
    if (list.clip_) {
        const Vec4 low = shot.matrix * Vec4(list.clip_->min, 0, 1);
        const Vec4 high = shot.matrix * Vec4(list.clip_->max, 0, 1);
        state.clip = Rect{Vec2(low), Vec2(high)};
    }
    if (const SoftEdges& fade = list.fade_; !fade.IsHard()) {
        const Vec2 scale(shot.matrix[0].x, shot.matrix[1].y), way(shot.matrix[3]);
        state.fade = {{fade.place.min * scale + way, fade.place.max * scale + way},
                      fade.width * Vec4(scale, scale)};
    }
    // What stands still and upright lies on whole pixels: its text stays sharp. What moves may lie
    // between them: it moves smoothly.
    Mat4& matrix = state.matrix;
    if (IsUpright(matrix) && list.matrix_ == list.drawnMatrix_) {
        const Vec2 half = Vec2(Screen::PixelWidth(), Screen::PixelHeight()) * 0.5f;
        // On a window 1000 pixels wide, x = 0.0013 is pixel 500.65. It is rounded to 501 and goes
        // back as 0.002.
        const Vec2 pixel = glm::round((Vec2(matrix[3]) + 1.0f) * half);
        matrix[3].x = pixel.x / half.x - 1;
        matrix[3].y = pixel.y / half.y - 1;
    }
    return state;
}

void Renderer::DrawSight(const Plan& plan, const Sight& sight) {
    const View::Shot& shot = sight.shot;
    const auto clear = shot.clear ? std::optional(Behind(*shot.clear, sight.below)) : std::nullopt;
    if (IsDirect(shot)) {
        gpu_->Begin(shot.target, shot.part, clear);
        DrawPieces(plan, sight);
    } else {
        gpu_->Begin(Canvas(0, shot), WHOLE, clear.value_or(Color{0, 0, 0, 0}));
        DrawPieces(plan, sight);
        if (shot.effects.empty()) gpu_->Pass(COPY, Canvas(0, shot), nullptr, shot.target, {});
        // The two canvases take turns as source and target. Three effects go from 0 to 1, from 1
        // to 0, and from 0 to the shot's target.
        for (size_t i = 0; i < shot.effects.size(); ++i) {
            const bool isLast = i + 1 == shot.effects.size();
            shot.effects[i]->Apply(*gpu_, Canvas(i % 2, shot),
                                   isLast ? shot.target : Canvas((i + 1) % 2, shot));
        }
        gpu_->Begin(shot.target, shot.part, std::nullopt);
    }
    // With effects, the veil of higher views was kept out of the pieces, so that the effects do
    // not work on it. This quad lays it over their result.
    const Veil& veil = sight.above;
    if (!shot.effects.empty() && !veil.IsNone())
        gpu_->Draw(cover_, {Mat4(1), Vec4(veil.light, 1 - veil.rest)});
}

void Renderer::DrawPieces(const Plan& plan, const Sight& sight) {
    for (size_t i = sight.first; i < sight.end; ++i) gpu_->Draw(*plan.pieces[i].mesh, plan.pieces[i].state);
}

bool Renderer::IsDirect(const View::Shot& shot) {
    return shot.effects.empty() && Detail(shot) == 1;
}

// On lower levels of quality the 3D world is drawn with fewer pixels. The 2D screen stays sharp.
float Renderer::Detail(const View::Shot& shot) {
    // A window of 1920 by 1080 gets a canvas of 1536 by 864 at level 1 and of 1152 by 648 below
    // that.
    if (shot.flat || shot.target || Graphics::qualityLevel > 1) return 1;
    return Graphics::qualityLevel == 1 ? 0.8f : 0.6f;
}

const TextureRef& Renderer::Canvas(size_t number, const View::Shot& shot) {
    const float detail = Detail(shot);
    const int width = shot.target ? shot.target->Width() : int(float(Screen::PixelWidth()) * detail);
    const int height = shot.target ? shot.target->Height() : int(float(Screen::PixelHeight()) * detail);
    Gpu::FitTarget(canvases_[number], width, height);
    return canvases_[number];
}
