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

Mat4 FlatMatrix() {
    return glm::scale(Mat4(1), Vec3(1 / Screen::Aspect(), 1, 0));
}

Renderer* currentRenderer = nullptr;

constexpr const char* COPY = "void main() { color = texture(source, uv); }";

}  // namespace

void View::Shot::Reset() {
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

void Renderer::Draw(View& view) {
    shot_.Reset();
    if (view.Look(shot_)) DrawShot();
}

void Renderer::Draw() {
    drawnFrame_ = Time::FrameCount();
    gpu_->TakePicture();
    gpu_->Begin(nullptr, {{0, 0}, {1, 1}}, Color{0, 0, 0, 1});
    const auto isBefore = [](const View* a, const View* b) { return a->Order() < b->Order(); };
    // Sorting takes memory, and most frames change nothing.
    std::vector<View*>& views = AllOf<View>();
    if (!std::ranges::is_sorted(views, isBefore)) std::ranges::stable_sort(views, isBefore);
    bool flatShown = false;
    for (View* view : views) {
        Draw(*view);
        flatShown |= view->IsForFlat();
    }
    if (flatShown) return;
    shot_.Reset();
    shot_.matrix = FlatMatrix();
    shot_.flat = true;
    shot_.layers = ~0u;
    DrawShot();
}

void Renderer::DrawShot() {
    if (shot_.effects.empty() && Detail() == 1) {
        gpu_->Begin(shot_.target, shot_.part, shot_.clear);
        DrawContents();
    } else {
        gpu_->Begin(Canvas(0), {{0, 0}, {1, 1}}, shot_.clear.value_or(Color{0, 0, 0, 0}));
        DrawContents();
        if (shot_.effects.empty()) gpu_->Pass(COPY, Canvas(0), nullptr, shot_.target, {});
        for (size_t i = 0; i < shot_.effects.size(); ++i) {
            const bool isLast = i + 1 == shot_.effects.size();
            shot_.effects[i]->Apply(*gpu_, Canvas(i % 2), isLast ? shot_.target : Canvas((i + 1) % 2));
        }
        gpu_->Begin(shot_.target, shot_.part, std::nullopt);
    }
    const Color& cover = shot_.cover;
    if (cover.a > 0)
        gpu_->Draw(cover_, {Mat4(1), Vec4(Vec3(cover.r, cover.g, cover.b) * cover.a, cover.a), std::nullopt});
}

void Renderer::DrawContents() {
    auto sheet = shot_.sheets.begin();
    auto drawSheets = [&](int belowDepth) {
        for (; sheet != shot_.sheets.end() && sheet->depth < belowDepth; ++sheet)
            gpu_->Draw(*sheet->mesh, {shot_.matrix, Vec4(1), std::nullopt});
    };
    for (DrawList* list : DrawList::All()) {
        if (!list->shown_ || list->alpha_ <= 0 || list->IsEmpty() || list->inWorld_ == shot_.flat) continue;
        if (!(shot_.layers >> list->layer_ & 1)) continue;
        drawSheets(list->depth_);
        DrawPanel(*list);
    }
    drawSheets(std::numeric_limits<int>::max());
}

void Renderer::DrawPanel(DrawList& list) {
    Gpu::State state{shot_.matrix * list.matrix_, Vec4(std::min(list.alpha_, 1.0f)), std::nullopt};
    if (shot_.flat) {
        if (list.clip_) {
            const Vec4 low = shot_.matrix * Vec4(list.clip_->min, 0, 1);
            const Vec4 high = shot_.matrix * Vec4(list.clip_->max, 0, 1);
            state.clip = Rect{Vec2(low), Vec2(high)};
            if (state.clip->Within({{-1, -1}, {1, 1}}).IsEmpty()) return;
        }
        // What stands still and upright lies on whole pixels: its text stays sharp. What moves may lie
        // between them: it moves smoothly.
        Mat4& matrix = state.matrix;
        if (matrix[0].y == 0 && matrix[1].x == 0 && list.matrix_ == list.drawnMatrix_) {
            const Vec2 half = Vec2(Screen::PixelWidth(), Screen::PixelHeight()) * 0.5f;
            const Vec2 pixel = glm::round((Vec2(matrix[3]) + 1.0f) * half);
            matrix[3].x = pixel.x / half.x - 1;
            matrix[3].y = pixel.y / half.y - 1;
        }
        list.drawnMatrix_ = list.matrix_;
    }
    gpu_->Draw(list.mesh_, state);
}

// On lower levels of quality the 3D world is drawn with fewer pixels. The 2D screen stays sharp.
float Renderer::Detail() const {
    if (shot_.flat || shot_.target || Graphics::qualityLevel > 1) return 1;
    return Graphics::qualityLevel == 1 ? 0.8f : 0.6f;
}

const TextureRef& Renderer::Canvas(size_t number) {
    const float detail = Detail();
    const int width = shot_.target ? shot_.target->Width() : int(float(Screen::PixelWidth()) * detail);
    const int height = shot_.target ? shot_.target->Height() : int(float(Screen::PixelHeight()) * detail);
    Gpu::FitTarget(canvases_[number], width, height);
    return canvases_[number];
}
