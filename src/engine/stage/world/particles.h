#pragma once

#include <string>
#include <vector>

#include "engine/draw/picture/atlas.h"
#include "engine/stage/model/visual.h"

// A source of sparks, leaves, dust. Sources below each other form a group: what is asked of one counts for
// all below it too. Everything it does is described by its fields.
class Particles : public Visual {
public:
    void Play();
    // No new ones come; those in the air live on.
    void Stop();
    bool IsPlaying() const { return playing_; }
    // Something of the group still flies or is still to come.
    bool IsAlive() const;
    void SetStartColor(const Color& color);

    void Shown() override;
    void Frame() override;
    void Hidden() override;
    void Paint(Mesh& mesh, const Eye& eye) override;

private:
    struct Particle {
        Vec3 start;
        Vec3 speed;
        float born;
        float life;
        float size;
        float angle;
        float spin;
    };
    void Restart();
    void Emit(float born);
    bool OwnIsAlive() const;

    std::string atlas;
    std::string sprite;  // none: a soft round spot
    float duration = 1;  // of one run, in seconds
    bool loop = false;
    bool playOnShow = true;
    float delay = 0;
    float rate = 0;       // per second
    int burst = 0;        // at once, at the start of each run
    float life = 0.8f;    // seconds, on average
    float speed = 1;      // units per second, on average
    float vary = 0.3f;    // how far life, speed and size differ: 0.3 is 30 % up or down
    float spread = 180;   // degrees around the object's up: 180 is all ways
    float radius = 0.1f;  // of the ball in which they begin
    float gravity = 0;    // units per second, per second, downwards
    float slowing = 0;    // share of the speed that is lost in a second, 0 to 1
    float size = 0.2f;
    float endSize = 0;
    float spin = 0;  // degrees per second, either way
    Color startColor;
    Color endColor{1, 1, 1, 0};
    bool additive = true;

    std::vector<Particle> flying_;
    float time_ = 0;  // since Play
    float due_ = 0;   // when the next one comes
    float lastDeath_ = 0;
    int run_ = -1;
    bool playing_ = false;
    AtlasRef atlas_;
    const SpriteArt* art_ = nullptr;
    bool searched_ = false;

public:
    FIELD_MARKS({.field = "rate", .least = 0, .most = 500}, {.field = "burst", .least = 0, .most = 500},
                {.field = "life", .least = 0.01, .most = 60})
    FIELDS_OF(Particles, Visual, atlas, sprite, duration, loop, playOnShow, delay, rate, burst, life, speed,
              vary, spread, radius, gravity, slowing, size, endSize, spin, startColor, endColor, additive)
};
