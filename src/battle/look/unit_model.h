#pragma once

#include <string>
#include <string_view>

#include "core/global/unit_mark.h"
#include "engine/stage/model/material.h"

class Animator;
struct AnimationEvent;
class Model;

// The body of a creature or summoner: where its gauges hang and effects meet it, how it is shown, and what it
// plays. Fights, walks and windows all use the same models; whoever fights adds its unit to one.
class UnitModel : public UnitMark {
public:
    // Stands a model up. Null, and reported unless said otherwise, when it is not loaded.
    static UnitModel* Make(const std::string& name, Object* parent, bool isReported = true);
    // The one of a body; it gets one when it has none.
    static UnitModel& Of(Object& body);

    // Where others find it. A body without such a point has them at its own place.
    Object& GetHudPos() const { return Point(hud_); }
    Object& GetCenter() const { return Point(center_); }
    Object& GetFront() const { return Point(front_); }
    Object& GetEffectPos() const { return Point(effect_); }
    // Over the head as it is seen, however large that is.
    Object& GetCrown();
    float GetFrontDist() const;
    float Height() const;

    void SetGhost(bool isGhost);
    // Makes it smaller where it is larger than that in a battle, which is seen from above. What follows its
    // head stands so far above it.
    void FitInto(const Vec2& most, float aboveHead);
    // Puts it on a round foot of that kind: "own", "enemy" or "wild". It is as wide as the figure asks, or as
    // said.
    void StandOn(const std::string& foot, float width = 0);
    // Is seen so much larger; how it moves and where it is met stays the same.
    void Grow(float growth);
    float Growth() const;
    // Where a point of the body is seen then: all grows from the foot.
    Vec3 AsSeen(const Vec3& point) const;
    // Its place lies deep in the ground and rises to this height, where the figure jumps out.
    // One that is only seen after so many seconds jumps in its place.
    void ComeOut(float ground, float after);
    // It is on its way and will be there in so many seconds, with both feet on the ground.
    void EndWayIn(float seconds);
    // Tips over and fades, and nobody can touch it any more; whoever fights with it may still be there.
    void TipOver();
    // Nobody's body any more: it vanishes when it has tipped over.
    void Fall();
    // Whoever has fallen fades and is out of sight when he lies: in so many seconds.
    static float ClearFallen();
    void SetAlpha(float alpha);  // with its foot
    void SetTouchable(bool isTouchable);
    void ShowSPEffect(bool isShown);  // the model's own sparks

    // Plays a state from the next frame on; the last request wins. False when the model has no such state.
    bool Play(std::string_view state);
    // A wince, unless something else is about to begin.
    void Flinch();
    bool IsPlayingAttack() const;
    Animator* GetAnimator() const { return animator_.get(); }

private:
    void FindParts();  // at once: a body may be made out of sight
    void Happened(const AnimationEvent& event);
    Object& Point(const Ref<Object>& point) const { return point ? *point : Owner(); }

    Ref<Object> hud_, center_, front_, effect_, sparks_, crown_;
    Ref<Model> model_;
    Ref<Animator> animator_;
    MaterialRef material_;  // as the model came
    bool isGhost_ = false, isDown_ = false, isFallen_ = false, isClearing_ = false;
};

// States that hit or cast. Each reports its end to the unit, which waits for it.
bool IsAttackState(std::string_view state);
