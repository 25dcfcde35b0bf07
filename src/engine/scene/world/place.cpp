// Where objects are: relative to their parents and in the world.
#include "engine/scene/object.h"

void Object::PlaceChanged() {
    // Whoever reads a place makes it fresh, with all above it. So below a stale one all are stale.
    if (!matrixFresh_) return;
    matrixFresh_ = false;
    // Several changes without a read between them raise the version once, as the later ones stop
    // at the check above.
    ++placeVersion_;
    for (Object* child : children_) child->PlaceChanged();
}

void Object::SetPosition(const Vec3& position) {
    if (position_ == position) return;
    position_ = position;
    PlaceChanged();
}

void Object::SetRotation(const Quat& rotation) {
    if (rotation_ == rotation) return;
    rotation_ = rotation;
    PlaceChanged();
}

void Object::SetScale(const Vec3& scale) {
    if (scale_ == scale) return;
    scale_ = scale;
    PlaceChanged();
}

const Mat4& Object::WorldMatrix() const {
    if (matrixFresh_) return matrix_;
    Mat4 own = glm::mat4_cast(rotation_);
    // Scaling the columns of the rotation gives rotation * scale, so the scale acts along the
    // object's own axes before it is turned.
    for (int axis = 0; axis < 3; ++axis) own[axis] *= scale_[axis];
    own[3] = Vec4(position_, 1);
    matrix_ = parent_ ? parent_->WorldMatrix() * own : own;
    matrixFresh_ = true;
    return matrix_;
}

// Splits the matrix, taken relative to the parent, into position, scale and rotation. These three
// cannot hold a shear, so one in the matrix is not kept.
void Object::SetWorldMatrix(const Mat4& world) {
    Mat4 own = parent_ ? glm::inverse(parent_->WorldMatrix()) * world : world;
    position_ = Vec3(own[3]);
    glm::mat3 turn(own);
    for (int axis = 0; axis < 3; ++axis) {
        scale_[axis] = glm::length(turn[axis]);
        if (scale_[axis] > 0) turn[axis] /= scale_[axis];
    }
    // A rotation cannot mirror, so the flip goes into the x scale. For diag(1, -1, 1) the scale
    // becomes (-1, 1, 1) and the turn diag(-1, -1, 1), a half turn about z; their product is the
    // matrix again.
    if (glm::determinant(turn) < 0) {  // mirrored
        scale_.x = -scale_.x;
        turn[0] = -turn[0];
    }
    rotation_ = glm::normalize(glm::quat_cast(turn));
    PlaceChanged();
}

Vec3 Object::WorldPosition() const {
    return Vec3(WorldMatrix()[3]);
}

void Object::SetWorldPosition(const Vec3& position) {
    SetPosition(parent_ ? Vec3(glm::inverse(parent_->WorldMatrix()) * Vec4(position, 1)) : position);
}

Quat Object::WorldRotation() const {
    return parent_ ? parent_->WorldRotation() * rotation_ : rotation_;
}

void Object::SetWorldRotation(const Quat& rotation) {
    SetRotation(parent_ ? glm::inverse(parent_->WorldRotation()) * rotation : rotation);
}
