/*
 * Sends out short-lived quads that face the eye and works out their flight from their age when
 * they are painted. Frame advances the source's own time, drops the dead and has Emit store new
 * ones with their exact time of birth; Paint moves nothing. Play, Stop, IsAlive and SetStartColor
 * go through the group, while Restart, Frame and Paint act on one source.
 */
#include "engine/stage/world/particles.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/gpu/gpu.h"
#include "engine/scene/object.h"
#include "engine/stage/model/standstill.h"
#include "engine/time/clock.h"

COMPONENT(Particles)

namespace {

// For the eye alone: it must not disturb the random numbers of the game.
float Vary(float from, float to) {
    static uint32_t state = 0x9E3779B9;
    // Xorshift: a state of 0 would stay 0 for ever. The upper 24 bits fit a float exactly, so the
    // share stays below 1.
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return from + (to - from) * float(state >> 8) / float(1 << 24);
}

}  // namespace

void Particles::Play() {
    for (Particles* each : Owner().GetAllBelow<Particles>(true)) each->Restart();
}

void Particles::Restart() {
    time_ = due_ = lastDeath_ = 0;
    run_ = -1;
    playing_ = true;
    flying_.clear();
}

void Particles::Stop() {
    for (Particles* each : Owner().GetAllBelow<Particles>(true)) each->playing_ = false;
}

bool Particles::OwnIsAlive() const {
    // Asks lastDeath_ and not flying_, which stays empty where there is no Gpu.
    return playing_ || time_ < lastDeath_;
}

bool Particles::IsAlive() const {
    for (const Particles* each : Owner().GetAllBelow<Particles>(true))
        if (each->OwnIsAlive()) return true;
    return false;
}

void Particles::SetStartColor(const Color& color) {
    for (Particles* each : Owner().GetAllBelow<Particles>(true)) each->startColor = color;
}

void Particles::Shown() {
    if (playOnShow && !playing_) Restart();
}

void Particles::Hidden() {
    flying_.clear();
    lastDeath_ = 0;
    // A loop plays on, so Shown does not restart it; a single play ends here, and Shown begins it
    // anew if playOnShow is set.
    playing_ = playing_ && loop;
}

void Particles::Frame() {
    if (!OwnIsAlive()) return;
    time_ += Time::Delta();
    std::erase_if(flying_, [this](const Particle& each) { return time_ >= each.born + each.life; });
    if (!playing_) return;
    const float length = std::max(duration, 0.001f);
    while (playing_) {
        const float runStart = delay + length * float(std::max(run_, 0));
        if (run_ < 0) {
            if (time_ < delay) return;
        } else if (time_ < runStart + length) {
            break;
        }
        if (run_ >= 0 && !loop) {
            playing_ = false;
            break;
        }
        // A long frame does not make up for runs that nobody saw.
        run_ = std::max(run_ + 1, int((time_ - delay) / length));
        // With delay 0.5 and length 1, a loop in run 0 that finds time_ at 4.7 goes straight to
        // run 4, born at 4.5. Runs 1 to 3 get no burst, and moving due_ up leaves out their steady
        // ones too.
        const float born = delay + length * float(run_);
        for (int i = 0; i < burst; ++i) Emit(born);
        due_ = std::max(due_, born);
    }
    // A single run that has just ended still gets what was due before its end. due_ carries over
    // between frames, so the rate does not hang on their length.
    const float end = std::min(time_, delay + length * float(run_ + 1));
    if (rate > 0)
        for (; due_ < end; due_ += 1 / rate) Emit(due_);
}

void Particles::Emit(float born) {
    auto varied = [this](float mean) { return mean * Vary(1 - vary, 1 + vary); };
    const float lasts = varied(life);
    lastDeath_ = std::max(lastDeath_, born + lasts);
    if (!Gpu::Current()) return;  // nobody looks: only how long it lasts counts
    const float tilt = std::cos(glm::radians(std::clamp(spread, 0.0f, 180.0f)));
    // An even draw of the height spreads the ways evenly over the sphere: spread 180 draws from -1
    // to 1, 90 from 0 to 1, and 0 leaves straight up.
    const float up = Vary(tilt, 1), around = Vary(0, 6.2831853f),
                side = std::sqrt(std::max(0.0f, 1 - up * up));
    const Vec3 way(side * std::cos(around), up, side * std::sin(around));
    const Vec3 from = Vec3(Vary(-1, 1), Vary(-1, 1), Vary(-1, 1)) * (radius * 0.577f);
    const Mat4& place = Owner().WorldMatrix();
    // Kept in world space, so those in the air do not follow the owner. The size is a factor,
    // since Paint multiplies it with the blend of size and endSize.
    flying_.push_back({Vec3(place * Vec4(from, 1)), Vec3(place * Vec4(way, 0)) * varied(speed), born, lasts,
                       varied(size) / std::max(size, 1e-6f), Vary(0, 360), Vary(-spin, spin)});
}

void Particles::Paint(Mesh& mesh, const Eye& eye) {
    if (flying_.empty()) return;
    if (!std::exchange(searched_, true) && !sprite.empty()) {
        atlas_ = Atlas::Named(atlas);
        art_ = atlas_ ? atlas_->Find(sprite) : nullptr;
    }
    if (!art_ && !sprite.empty()) return;
    const TextureRef& texture = art_ ? art_->texture : Texture::Soft();
    const Rect uv = art_ ? art_->uv : Rect{{0, 1}, {1, 0}};
    const float scale = glm::length(Vec3(Owner().WorldMatrix()[1]));
    const float now = time_ - Standstill::Behind(time_);
    for (const Particle& each : flying_) {
        const float age = std::max(now - each.born, 0.0f);
        const float share = std::clamp(age / each.life, 0.0f, 1.0f);
        // When slowed the way comes to an end instead of growing on.
        const float loss = -std::log(1 - std::clamp(slowing, 0.0f, 0.99f));
        // The speed summed up over the age. With slowing 0.5, loss is 0.69: after one second the
        // way is 0.72 times the speed, and it never exceeds 1.44 times. Near 0 the division is
        // avoided.
        const float way = loss > 0.001f ? (1 - std::exp(-loss * age)) / loss : age;
        Vec3 centre = each.start + each.speed * way;
        centre.y -= gravity * scale * age * age / 2;
        const float half = std::lerp(size, endSize, share) * each.size * scale / 2;
        // Without spin the picture stays upright; with it, each starts at its own angle.
        const float angle = glm::radians(each.angle * (spin > 0 ? 1.0f : 0.0f) + each.spin * age);
        const Vec3 right = (eye.right * std::cos(angle) + eye.up * std::sin(angle)) * half;
        const Vec3 up = (eye.up * std::cos(angle) - eye.right * std::sin(angle)) * half;
        const Vec3 corners[4] = {centre - right - up, centre + right - up, centre + right + up,
                                 centre - right + up};
        mesh.AddQuad(texture, corners, uv, Ink(Mix(startColor, endColor, share), additive));
    }
}
