/*
 * Turns the settings of a camera and the place of its object into what a renderer draws. Sight
 * passes the renderer's questions on: Look gives matrix, layers, target, background and effects,
 * while Fill sorts the visuals in sight and paints them into meshes. Projection, ToScreen and
 * RayAt share Slope and GetEye, so that drawing and picking agree. The list of all cameras serves
 * Seeing, through which widgets find their place on the screen.
 */
#include "engine/stage/camera/camera.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <tuple>

#include "engine/all_of.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/draw/screen.h"
#include "engine/scene/layers.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/image_effect.h"
#include "engine/stage/model/visual.h"
#include "engine/toolkit/widget/follow.h"

COMPONENT(Camera)

namespace {

// Who draws into a texture comes before all others: they may show it.
constexpr int TARGETS_FIRST = -1'000'000;
// Panels that stand in the world lie on the ground and behind everything that stands.
constexpr int GROUND_DEPTH = -1'000'000;

}  // namespace

class Camera::Sight : public View {
public:
    explicit Sight(Camera& camera) : camera_(camera) {}

    bool Look(Shot& shot) override {
        if (!camera_.IsRunning() && !once) return false;
        camera_.Look(shot);
        return true;
    }
    void Fill(Shot& shot, int lowest) override { camera_.Fill(shot, lowest); }
    // A camera of depth 5 with a target gets -999995 and so comes before one of depth -100 that
    // draws into the window.
    int Order() const override { return camera_.depth + (camera_.target_ ? TARGETS_FIRST : 0); }
    // One for special layers alone, as that of a screen saver, takes the others' place only while it works.
    bool IsForFlat() const override {
        // The & binds before the ||: a camera that sees layer 0 counts even while it is disabled,
        // one without that layer just while it runs.
        return camera_.flat && !camera_.target_ && (camera_.IsRunning() || camera_.LayerMask() & 1);
    }

    bool once = false;

private:
    Camera& camera_;
};

// Held by pointer in sheets_, because a shot keeps the addresses of the meshes and they must not
// move when the list grows.
struct Camera::Sheet {
    Mesh mesh;
};

Camera::Camera() : sight_(std::make_unique<Sight>(*this)) {
    AllOf<Camera>().push_back(this);
}

Camera::~Camera() {
    std::erase(AllOf<Camera>(), this);
}

const std::vector<Camera*>& Camera::All() {
    return AllOf<Camera>();
}

Camera* Camera::Seeing(int layer) {
    // The layer must be from 0 to 31, as the mask is shifted by it. Of two cameras with the same
    // depth the later one in the list wins.
    Camera* best = nullptr;
    for (Camera* camera : AllOf<Camera>())
        if (camera->IsRunning() && !camera->flat && !camera->target_ && camera->LayerMask() >> layer & 1 &&
            (!best || camera->depth >= best->depth))
            best = camera;
    return best;
}

void Camera::SetClipDistances(float near, float far) {
    this->near = near;
    this->far = far;
}

uint32_t Camera::LayerMask() const {
    // The names are looked up at the first question and the result is kept; a later change of
    // `layers` has no effect, and a mask set by hand replaces them.
    if (!mask_) mask_ = Layers::Mask(layers);
    return *mask_;
}

void Camera::SetLayerMask(uint32_t mask) {
    mask_ = mask;
}

bool Camera::Sees(const Object& object) const {
    return LayerMask() >> object.Layer() & 1;
}

float Camera::Aspect() const {
    return target_ ? float(target_->Width()) / float(target_->Height()) : Screen::Aspect();
}

float Camera::Slope() const {
    // The limits keep the tangent positive and finite. With 90 degrees it is 1; if fitAspect is
    // 1.5 and the picture's aspect 0.75, the slope doubles to 2, and 2 * 0.75 = 1.5 is seen
    // across, just as on a screen of aspect 1.5.
    const float slope = std::tan(glm::radians(std::clamp(fieldOfView, 1.0f, 170.0f)) / 2);
    return slope * std::max(fitAspect / Aspect(), 1.0f);
}

Mat4 Camera::Projection() const {
    const float aspect = Aspect();
    if (flat || orthographic) {
        // Divided by below, so a size of 0 must not get through.
        const float half = std::max(size, 1e-4f);
        // A flat picture has no near and far.
        if (flat) return glm::scale(Mat4(1), Vec3(1 / (half * aspect), 1 / half, 0));
        return glm::orthoLH_NO(-half * aspect, half * aspect, -half, half, near, std::max(far, near + 0.01f));
    }
    // Back from the slope to an angle, so that the widening by fitAspect is included.
    const float angle = 2 * std::atan(Slope());
    const float nearest = std::max(near, 0.01f);
    return glm::perspectiveLH_NO(angle, aspect, nearest, std::max(far, nearest + 0.01f));
}

Mat4 Camera::Matrix() const {
    const Eye eye = GetEye();
    Mat4 view(1);
    for (int i = 0; i < 3; ++i) {
        // GLM counts columns first, so the three axes become the rows: the inverse of the eye's
        // rotation. The translation below acts on a point before this turn does.
        view[i][0] = eye.right[i];
        view[i][1] = eye.up[i];
        view[i][2] = eye.forward[i];
    }
    return Projection() * glm::translate(view, -eye.place);
}

Eye Camera::GetEye() const {
    const Quat turn = Owner().WorldRotation();
    return {Owner().WorldPosition(),
            turn * Vec3(1, 0, 0),
            turn * Vec3(0, 1, 0),
            turn * Vec3(0, 0, 1),
            far,
            Slope(),
            flat};
}

bool Camera::ToScreen(const Vec3& point, Vec2& place) const {
    const Vec4 seen = Matrix() * Vec4(point, 1);
    // In perspective w is the distance in front of the eye. In flat and orthographic views it is
    // 1, so there no point counts as behind.
    if (seen.w <= 0) return false;
    place = Vec2(seen) / seen.w * Vec2(Screen::Aspect(), 1);
    return true;
}

Ray Camera::RayAt(Vec2 place) const {
    const Eye eye = GetEye();
    // From -1 to 1 between the edges: at a screen aspect of 1.6, x = 0.8 is 0.5. Parallel views
    // shift the start of the ray by it, perspective ones tilt its direction.
    const Vec2 share = place / Vec2(Screen::Aspect(), 1);
    if (flat || orthographic)
        return {eye.place + eye.right * (share.x * size * Aspect()) + eye.up * (share.y * size), eye.forward};
    const float slope = Slope();
    return {eye.place, glm::normalize(eye.forward + eye.right * (share.x * slope * Aspect()) +
                                      eye.up * (share.y * slope))};
}

bool Camera::Render() {
    Renderer* renderer = Renderer::Current();
    if (!renderer) return true;
    // If the count is the same after drawing, nothing new is being waited for and the picture is
    // whole; just then is the target kept.
    const int awaited = renderer->Driver().counts.awaited;
    sight_->once = true;
    renderer->Draw(*sight_);
    sight_->once = false;
    const bool isWhole = renderer->Driver().counts.awaited == awaited;
    if (isWhole && target_) renderer->Driver().Keep(*target_);
    return isWhole;
}

void Camera::Look(View::Shot& shot) const {
    shot.matrix = Matrix();
    shot.flat = flat;
    shot.layers = LayerMask();
    shot.target = target_;
    // A target is cleared even with a transparent background.
    if (background.a > 0 || target_) shot.clear = background;
    for (const auto& component : Owner().Components())
        if (auto* effect = dynamic_cast<ImageEffect*>(component.get()); effect && effect->Enabled())
            shot.effects.push_back(effect);
}

void Camera::Fill(View::Shot& shot, int lowest) {
    const Eye eye = GetEye();
    seen_.clear();
    for (Visual* visual : Visual::All()) {
        if (!visual->IsRunning() || !Sees(visual->Owner()) || visual->GetPanel()) continue;
        const auto pass = visual->GetPass();
        const bool stands = flat || pass == Visual::Pass::Standing;
        // In the 3D world, what does not stand loses its own depth and goes below the rest; a flat
        // camera leaves each depth as it is.
        const int depth = stands ? visual->Depth() : GROUND_DEPTH;
        if (depth >= lowest) seen_.push_back({depth, int(pass), visual->Distance(eye), visual, seen_.size()});
    }
    // Low depth first, then low pass, then the farthest: of distances 4 and 10, the 10 is painted
    // first, so nearer things cover it. The number settles ties, because std::sort does not keep
    // equal elements in order.
    std::sort(seen_.begin(), seen_.end(), [](const Seen& a, const Seen& b) {
        return std::tie(a.depth, a.pass, b.distance, a.number) <
               std::tie(b.depth, b.pass, a.distance, b.number);
    });
    // Paper and what is strewn on it have a mesh of their own: while they look the same, only what stands or
    // casts a shadow there is sent anew.
    const auto isGround = [&eye](const Seen& each) { return each.distance > eye.far; };
    // Meshes are cleared and used again from one call to the next; the list grows when a picture
    // needs more sheets than before.
    size_t used = 0;
    bool wasGround = false;
    for (const Seen& seen : seen_) {
        // Depths 0, 0 and 5 give two sheets, or three if one of the first two is ground and the
        // other is not.
        const bool isNext =
            shot.sheets.empty() || shot.sheets.back().depth != seen.depth || wasGround != isGround(seen);
        wasGround = isGround(seen);
        if (isNext) {
            if (used == sheets_.size()) sheets_.push_back(std::make_unique<Sheet>());
            Mesh& mesh = sheets_[used++]->mesh;
            mesh.Clear();
            shot.sheets.push_back({seen.depth, &mesh});
        }
        seen.visual->Paint(*shot.sheets.back().mesh, eye);
    }
}

// Exists for its initializer, which runs at program start and tells Follow how to project. The
// answer is false if no camera sees the layer or the point lies behind it.
[[maybe_unused]] static const bool widgetsFollow = [] {
    Follow::SetProjection([](const Vec3& point, int layer, Vec2& place) {
        const Camera* camera = Camera::Seeing(layer);
        return camera && camera->ToScreen(point, place);
    });
    return true;
}();
