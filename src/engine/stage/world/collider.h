#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/stage/camera/eye.h"

// The body of an object, as a box. A finger on it touches the object, unless a widget lies above: give the
// object a TouchArea, or a component that is a TouchListener, to hear of it.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;

    const Vec3& Center() const { return center; }
    const Vec3& Size() const { return size; }
    void SetBox(const Vec3& center, const Vec3& size) {
        this->center = center;
        this->size = size;
    }
    // How far along the ray it is met; below 0: not at all.
    float Meets(const Ray& ray) const;

    // The nearest object under a place of the 2D screen, or null. Remembers the point that was met.
    static Object* At(Vec2 place);
    // The point of the world that was touched last.
    static const Vec3& TouchedPoint();

private:
    Vec3 center{0, 0.5f, 0};
    Vec3 size{1};

public:
    FIELDS(Collider, center, size)
};
