#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/gpu/view.h"
#include "engine/draw/picture/texture.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/stage/camera/eye.h"

class Visual;

// Looks along its object's front (+z) and shows the objects of its layers, in the window or in a texture.
// It draws while it is enabled and shown. A flat one shows the 2D screen: panels and what stands between
// them; scenes without a flat camera show their panels all the same.
class Camera : public Component {
public:
    Camera();
    ~Camera() override;

    // Degrees from the lower to the upper edge.
    float FieldOfView() const { return fieldOfView; }
    void SetFieldOfView(float degrees) { fieldOfView = degrees; }
    void SetClipDistances(float near, float far);
    // One bit per layer; see Layers::Mask.
    uint32_t LayerMask() const;
    void SetLayerMask(uint32_t mask);
    bool Sees(const Object& object) const;
    // Higher ones draw over lower ones.
    int Depth() const { return depth; }
    void SetDepth(int depth) { this->depth = depth; }
    // Nothing that was drawn before it is to be seen.
    bool HidesOthers() const { return background.a >= 1; }

    // Draws into a texture instead of the window; null: into the window again.
    void SetTarget(TextureRef target) { target_ = std::move(target); }
    const TextureRef& Target() const { return target_; }
    // One picture at once, also of a disabled camera. For a picture that shall stay as it is.
    // False when something in it shows nothing yet, because its own picture is still being loaded.
    bool Render();

    // Width by height of its picture.
    float Aspect() const;
    // From a point of the world to the 2D screen (world units there, height 2); false when it lies behind.
    bool ToScreen(const Vec3& point, Vec2& place) const;
    // What lies under a place of the 2D screen.
    Ray RayAt(Vec2 place) const;
    Vec3 PointAt(Vec2 place, float distance) const { return RayAt(place).At(distance); }
    Eye GetEye() const;

    // All there are, hidden and disabled ones included.
    static const std::vector<Camera*>& All();
    // The uppermost camera at work that shows the 3D world in the window and sees the layer; or null.
    static Camera* Seeing(int layer);

private:
    class Sight;
    Mat4 Projection() const;
    // Half the height of what is seen one unit away.
    float Slope() const;
    Mat4 Matrix() const;
    void Look(View::Shot& shot) const;
    void Fill(View::Shot& shot, int lowest);

    bool orthographic = false;
    bool flat = false;
    float size = 1;
    float fieldOfView = 45;
    float fitAspect = 0;  // a screen narrower than this still sees as much across, and more up and down
    float near = 0.1f;
    float far = 1000;
    int depth = 0;
    std::string layers = "All";
    Color background{0, 0, 0, 0};  // fills the picture first; transparent: what is there stays

    std::unique_ptr<Sight> sight_;
    TextureRef target_;
    mutable std::optional<uint32_t> mask_;
    struct Sheet;
    std::vector<std::unique_ptr<Sheet>> sheets_;
    struct Seen {
        int depth;
        int pass;
        float distance;
        Visual* visual;
        size_t number;  // those that stand equal keep their order
    };
    std::vector<Seen> seen_;

public:
    FIELDS(Camera, orthographic, flat, size, fieldOfView, fitAspect, near, far, depth, layers, background)
};
