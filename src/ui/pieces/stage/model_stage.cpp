/*
 * Loads, fits and moves the one figure of a stage. A wish by name goes through Ask to Arrive,
 * which puts up the figure and then tells `ready`, or arranges another try. waiting_ counts the
 * seconds of a first load, and wish_ ties the loader's callback to the latest wish. Touches only
 * change pulled_, isHeld_ and turning_; Frame turns these into lean and turn, and Stand writes the
 * result to the scene.
 */
#include "ui/pieces/stage/model_stage.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/look/unit_model.h"
#include "core/assets/asset_bundle_manager.h"
#include "data/model/pets/pet_data.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(ModelStage)

namespace {

constexpr float PATIENCE = 0.3f;     // seconds until the loading mark takes the place of who was there
constexpr float FOOT_WIDTH = 1.1f;   // of the figure
constexpr float FOOT_SHAPE = 0.34f;  // its height by its width
constexpr float SUNK = 0.03f;        // share of the figure that stands in front of the foot's middle
constexpr float TURN_AFTER = 36;     // pixels
constexpr float TURN_TIME = 0.2f;    // seconds
constexpr float MOST_LEAN = 13;      // degrees
constexpr float LEAN_SPRING = 14;

Quat Turned(Vec3 degrees) {
    return Quat(glm::radians(degrees));
}

}  // namespace

void ModelStage::Created() {
    TouchArea::On(Owner()).SetTouchSize(ViewSize());
    if (model)
        Show(*model);
    else
        Stand();
}

void ModelStage::Shown() {
    Panel::Shown();
    AskAgain();
}

// A press may end while the stage is hidden; without this the figure could come back still
// leaning.
void ModelStage::Hidden() {
    isHeld_ = false;
    Panel::Hidden();
}

void ModelStage::ShowPet(int model, Ready ready) {
    const std::string name = std::to_string(model);
    Show("pets/" + name, name, std::move(ready));
}

void ModelStage::ShowPet(const PetData& pet, Ready ready) {
    SetFoot(std::to_string(pet.grade));
    ShowPet(pet.model_idx, std::move(ready));
}

void ModelStage::Show(const std::string& bundle, const std::string& asset, Ready ready) {
    // The name alone does not suffice: during a load shown_ is already the new name while figure_
    // is still the one before.
    if (shown_ == asset && figure_ && waiting_ < 0) return ready(*figure_);
    // Replaces the object that the earlier callback is bound to, so an older load can no longer
    // put its model here.
    wish_.emplace();
    bundle_ = bundle;
    shown_ = asset;
    ready_ = std::move(ready);
    waiting_ = 0;
    Ask();
}

void ModelStage::Ask() {
    auto* assets = AssetBundleManager::Instance();
    if (!assets) return;
    if (TemplateRef model = assets->GetAsset<Template>(shown_, false, false)) return Arrive(model.get());
    // The callback holds this map as well, so it outlives Ask until the result has been read.
    auto loaded = std::make_shared<AssetMap>();
    assets->LoadSpareAsset({{bundle_, shown_, AssetKind::Template}}, loaded,
                           {&*wish_, [this, loaded](bool isMissing) {
                                const auto found = loaded->find(shown_);
                                Arrive(isMissing || found == loaded->end()
                                           ? nullptr
                                           : static_cast<const Template*>(found->second.object.get()));
                            }});
}

// For what could not be had, if it is still wanted and there is somebody to see it.
void ModelStage::AskAgain() {
    // A retry leaves waiting_ below 0, so the place stays empty without the loading mark.
    if (IsRunning() && wish_ && !figure_ && waiting_ < 0) Ask();
}

void ModelStage::Arrive(const Template* model) {
    waiting_ = -1;
    RemoveFigure();
    CancelCall<&ModelStage::AskAgain>();
    if (!model) return CallAfter<&ModelStage::AskAgain>(AssetBundleManager::SPARE_AGAIN, TimeKind::Unscaled);
    // Taken out before the call, since `ready` may itself ask for another model and set a new
    // ready_.
    const Ready ready = std::exchange(ready_, {});
    ready(Show(*model));
}

Object& ModelStage::Show(const Template& model) {
    RemoveFigure();
    waiting_ = -1;
    wish_.reset();
    shown_ = model.Name();
    figure_ = &Object::Instantiate(model, _Place.get());
    UnitModel::Of(*figure_);
    if (auto* body = figure_->Get<Model>()) body->SetCalm(calm);
    Fit();
    return *figure_;
}

void ModelStage::Clear() {
    wish_.reset();
    waiting_ = -1;
    shown_.clear();
    RemoveFigure();
    Stand();
}

void ModelStage::RemoveFigure() {
    if (figure_) figure_->Destroy();
    figure_ = nullptr;
    // The next figure starts upright and at full width, even if this one goes in the middle of a
    // turn.
    pulled_ = lean_ = 0;
    turning_ = 1;
}

// Scales by the widest and the highest card. In a view of 380 by 300, a figure as wide as it is
// high may be 300 / 1.287 = 233 pixels high; the width would allow 345. Its foot is then 256 by
// 87, with its middle at -150 + 43.6 = -106.4. Without a card of any size the former scale stays.
void ModelStage::Fit() {
    float wide = 0, high = 0;
    if (figure_)
        for (const Card* card : figure_->GetAllBelow<Card>(true)) {
            wide = std::max(wide, card->Size().x);
            high = std::max(high, card->Size().y);
        }
    if (wide > 0 && high > 0) {
        // The foot needs room below, and the figure may hop a little.
        const float room = ViewSize().y / (1.1f + FOOT_WIDTH * FOOT_SHAPE * 0.5f * wide / high);
        scale_ =
            std::min(largest > 0 ? std::min(room, largest) : room, ViewSize().x / FOOT_WIDTH / wide * high) /
            high;
        const float foot = wide * scale_ * FOOT_WIDTH;
        const float ground = -ViewSize().y / 2 + foot * FOOT_SHAPE / 2;
        _Foot->SetSize({foot, foot * FOOT_SHAPE});
        _Foot->Owner().SetPosition({0, ground, 0});
        _Place->SetPosition({0, ground - SUNK * high * scale_, 0});
    }
    Stand();
}

void ModelStage::Stand() {
    _Foot->Owner().SetActive(figure_ != nullptr);
    _Loading->SetActive(waiting_ >= PATIENCE);
    // Like a sheet of paper that is turned over: it gets narrow, and wide again on its other side.
    const float width = std::max(std::abs(std::cos(turning_ * glm::pi<float>())), 0.02f);
    // The lower bound of 0.02 keeps the scale from reaching zero in the middle of a turn.
    _Place->SetScale(scale_ * Vec3(width, 1, width));
    _Place->SetRotation(Turned({0, 0, lean_}));
}

bool ModelStage::Play(const std::string& state) {
    return figure_ && UnitModel::Of(*figure_).Play(state);
}

void ModelStage::Answer() {
    if (!answers.empty())
        Play(answers[static_cast<size_t>(Random::Range(0, static_cast<int>(answers.size())))]);
}

void ModelStage::Face(bool left) {
    left_ = left;
    if (figure_) figure_->SetRotation(Turned({0, left ? -90.0f : 90.0f, 0}));
}

void ModelStage::SetFoot(const std::string& kind) {
    _Foot->SetSpriteName(kind.empty() ? "" : "foot_" + kind);
}

void ModelStage::OnTouchPress(bool down) {
    isHeld_ = down;
    pulled_ = 0;
    if (down) Touch::Current().scrolls = false;
}

void ModelStage::OnTouchDrag(Vec2 delta) {
    // A change of direction starts the count anew: 20 pixels right and then 5 left make -5, not
    // 15.
    if (pulled_ * delta.x < 0) pulled_ = 0;
    pulled_ += delta.x;
    if (!figure_ || std::abs(pulled_) < TURN_AFTER || turning_ < 1) return;
    const bool left = pulled_ < 0;
    pulled_ = 0;
    // A new figure has no rotation yet and looks as it was drawn, so its first pull turns it even
    // towards the side left_ already names.
    if (left == left_ && figure_->Rotation() != Quat(1, 0, 0, 0)) return;
    left_ = left;
    turning_ = 0;
}

void ModelStage::Frame() {
    const float seconds = Time::UnscaledDelta();
    if (waiting_ >= 0) waiting_ += seconds;
    if (waiting_ >= PATIENCE && figure_) RemoveFigure();
    if (turning_ < 1) {
        const bool wasBefore = turning_ < 0.5f;
        turning_ = std::min(turning_ + seconds / TURN_TIME, 1.0f);
        // Changes sides just once, as the turn passes its middle, where the figure is narrowest
        // and the jump does not show.
        if (wasBefore && turning_ >= 0.5f) Face(left_);
    }
    // Leans as a hint of the turn to come: 13 degrees are reached at 32.5 pixels, shortly before
    // the turn at 36.
    const float wanted = isHeld_ ? std::clamp(-pulled_ * 0.4f, -MOST_LEAN, MOST_LEAN) : 0;
    // The exponential makes the speed independent of the frame rate; at 60 frames a second about a
    // fifth of the way is covered in each. Close to the goal it snaps, so that it comes to rest.
    lean_ = std::abs(lean_ - wanted) < 0.05f ? wanted
                                             : glm::mix(lean_, wanted, 1 - std::exp(-seconds * LEAN_SPRING));
    Stand();
}
