#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/panel.h"

class PetData;
class Sprite;

// A place in a window on which one figure stands: a creature, the summoner, an egg.
//     <Use layout="ModelStage" field="_Stage" x="262" width="380" height="300" click="OnModelClick"/>
//     _Stage->ShowPet(*pet);
//
// Whatever comes is made to fit and set on its round foot. Dragging turns the figure over, like the paper
// that it is; a touch makes it do something. What is wanted last is shown: a model that arrives late is
// dropped. Where one cannot be had, the place stays empty until it can.
class ModelStage : public Panel, public TouchListener {
public:
    using Ready = Callback<void(Object& figure)>;

    // Loads a model by its names. `ready` hears of it once it stands there, at once if it is there already,
    // and never if it cannot be had.
    void Show(const std::string& bundle, const std::string& asset, Ready ready = {});
    void ShowPet(int model, Ready ready = {});
    // On the foot of its grade.
    void ShowPet(const PetData& pet, Ready ready = {});
    // One that is at hand.
    Object& Show(const Template& model);
    void Clear();

    // What stands there, or null. While the next one is on its way, that is for a moment the one before.
    Object* Figure() const { return figure_.get(); }
    template <class T>
    T* Get() const {
        return figure_ ? figure_->Get<T>() : nullptr;
    }
    // The name of what was wished for last.
    const std::string& Wanted() const { return shown_; }
    // A state of its animation, from the next frame on; false when there is none of that name.
    bool Play(const std::string& state);
    // One of `answers`: what a touch does by itself.
    void Answer();
    // Looks to the left or to the right; from the start it looks as it was drawn.
    void Face(bool left);
    // The colour of the foot: "1" to "6" for grades, "own", "enemy", "wild"; empty for none.
    void SetFoot(const std::string& kind);
    // Measures the figure again, after it has changed its clothes.
    void Fit();

    void Created() override;
    void Shown() override;
    void Frame() override;
    void Hidden() override;
    void OnTouchClick() override { Answer(); }
    void OnTouchPress(bool down) override;
    void OnTouchDragStart() override {}
    void OnTouchDrag(Vec2 delta) override;

private:
    void Ask();
    void AskAgain();
    void Arrive(const Template* model);
    void RemoveFigure();
    void Stand();

    std::vector<std::string> answers{"attack", "skill01", "damage"};
    TemplateRef model;  // who stands there from the start
    bool calm = false;  // moves only when touched: the window costs nothing while it rests
    float largest = 0;  // height in pixels that no figure exceeds; 0: as high as there is room

    Ref<Object> _Place;
    Ref<Sprite> _Foot;
    Ref<Object> _Loading;

    Ref<Object> figure_;
    std::string bundle_, shown_;  // asset that stands there or is wanted
    Ready ready_;
    struct Wish : Referable {};
    std::optional<Wish> wish_;  // the last one; nobody waits for those before
    float waiting_ = -1;        // seconds since the wish; below 0: nothing is on its way
    float scale_ = 1;
    bool isHeld_ = false;
    float pulled_ = 0;   // pixels, since it turned last
    float lean_ = 0;     // degrees
    float turning_ = 1;  // 0 to 1
    bool left_ = false;

public:
    FIELDS_OF(ModelStage, Panel, model, answers, calm, largest, _Place, _Foot, _Loading)
};
