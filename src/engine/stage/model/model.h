#pragma once

#include <memory>
#include <optional>

#include "engine/assets/text_name.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/stage/model/choreography.h"
#include "engine/stage/model/hops.h"
#include "engine/stage/model/material.h"

// A creature, a person or a thing with a life of its own: the cards below it make one figure, which stands
// on the model's place and turns its face to where the model looks. What it can do comes from its
// choreography and is played through its Animator; the points at which others look, meet it or hang their
// gauges are plain objects below it.
//
//     <Model moves="creature">
//         <Card atlas="Creatures" sprite="100122" height="1.1"/>
//         <Object name="HUD" y="1.3"/>
//     </Model>
class Model : public Component {
public:
    Animator* GetAnimator() const { return animator_.get(); }
    void SetMoves(std::shared_ptr<const Choreography> moves);

    // Shows every card of it through a material; null: as they are.
    void SetMaterial(MaterialRef material) { this->material = std::move(material); }
    const MaterialRef& GetMaterial() const { return material; }
    void SetColor(const Color& color) { this->color = color; }
    const Color& GetColor() const { return color; }
    // Shows it so much larger than it is, with its foot and shadow. Nothing else changes: not its place, nor
    // the points below it.
    void SetGrowth(float growth) { growth_ = growth; }
    float Growth() const { return growth_; }
    // Does not breathe, so that nothing changes while it only stands there.
    void SetCalm(bool isCalm) { isCalm_ = isCalm; }

    // The pose of this moment.
    const Pose& GetPose();
    // The same for its pictures, whose front is their left or their right side.
    Pose GetDrawnPose();
    // How far its pose has taken it over the ground, towards its front.
    Vec3 Step();
    // How wide its pictures are seen by an eye whose right is `right`: 1 as they are drawn, -1 from the other
    // side. It turns as a sheet of paper does.
    float Facing(const Vec3& right);
    // It is on its way, which ends in so many seconds: there it stands on the ground.
    void EndWayIn(float seconds);
    // It comes out of the ground, which lies at this height and hides what is below.
    void SetGround(float height) { ground_ = height; }
    // How deep its place lies below the ground.
    float Depth() const;
    // Height of its tallest card: the measure of its moves.
    float Height();

    void Created() override;

private:
    void Drop(float blend);

    TextName moves;
    bool facesLeft = false;  // its pictures do, as they are drawn
    MaterialRef material;
    Color color;

    std::shared_ptr<const Choreography> moves_;
    Ref<Animator> animator_;
    unsigned posed_ = 0;  // the number of the state that the pose is of
    Pose pose_;
    Pose before_;  // when that state began
    Move kind_ = Move::Still;
    Hops hops_;
    bool drops_ = false;  // it stopped in the middle of a hop
    std::optional<float> ground_;
    float phase_ = 0;
    float height_ = 0;
    float growth_ = 1;
    bool isCalm_ = false;
    bool mirrored_ = false;
    bool faced_ = false;
    double turned_ = -1;  // when it began to show its other side

public:
    FIELDS(Model, moves, facesLeft, material, color)
};
