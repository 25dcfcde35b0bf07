/*
 * Plays the scene of a capture: feeding, the throw of the basket, the monster's escape or the
 * feast. Begin comes first; it takes the glade and the young monster, which the other methods use
 * until End lets go of them. Steps that must follow each other are set by time on course_, and the
 * monster's leap runs on hop_. Feed, Throw, BreakOut and Celebrate each start with HideProps,
 * which stops both, so nothing left from one act disturbs the next.
 */
#include "screens/battlescene/capture/catch_stage.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/look/summoner/summoner_skin.h"
#include "battle/look/unit_model.h"
#include "core/sound/sound_manager.h"
#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"
#include "engine/stage/world/sheet.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/battlescene/stage/battle_camera.h"

COMPONENT(CatchStage)

namespace {

constexpr float PI = std::numbers::pi_v<float>;
constexpr float COMING = BattleCamera::APPROACH, FLIGHT = 0.5f;  // seconds
constexpr float SWING = 0.15f,
                THROWN = 0.42f;  // of the arm, as the summoner's "charge" has it; of the basket
constexpr float CLOSED = 0.8f, ROCKING = 0.35f;  // the basket closes and rocks at once, then every CLOSED
constexpr float BITE = 0.22f;
constexpr int BITES = 3;
constexpr Vec2 HAND{-416, 204}, MOUTH{-92, 100};  // pixels from the creature's foot
constexpr Vec3 BASKET{0, -8, 0}, CLOTH{0, 216, 0};

void Show(const Ref<Object>& thing) {
    // An older tween could still move or hide the thing after it is shown again.
    StopTweens(*thing);
    thing->SetActive(true);
}

constexpr float IN_HAND = 0.5f;  // how large a thing is there

// From the summoner's hand in a bow, turning once. `middle` is how high that of the thing lies above its
// place.
Tween& Fly(Tween&& motion, Object& thing, Vec2 to, float middle, float seconds) {
    constexpr float BOW = 200;
    return motion.Value(0, 1, seconds, [&thing, to, middle](float share) {
        // This is the path of the thing's middle, not of its origin.
        const Vec2 way = glm::mix(HAND, to + Vec2(0, middle), share);
        const float size = glm::mix(IN_HAND, 1.0f, share);
        const Quat turn = Turned(glm::radians(-360 * share));
        thing.SetScale(Vec3(size));
        thing.SetRotation(turn);
        // Takes the turned and scaled middle off again, so that the thing spins about its middle.
        // At the end the turn is complete and the size 1, which puts the origin exactly on `to`.
        thing.SetPosition(Vec3(way.x, way.y + BOW * Bow(share), 0) - turn * Vec3(0, middle * size, 0));
    });
}

// How many pixels a length of 1 takes where a camera's view looks.
float PixelsEach(const CameraOption& view) {
    // The part of the camera's offset that lies along its line of sight; a sideways shift does not
    // count as distance.
    const float distance = glm::dot(-view.offset, view.Owner().Rotation() * Vec3(0, 0, 1));
    // 360 pixels span the distance times the tangent of half the angle. At distance 10 and 60
    // degrees that is 360 / 5.77, about 62 pixels for a length of 1.
    return 360 / (distance * std::tan(glm::radians(static_cast<float>(view.fieldOfView)) / 2));
}

void Grow(const UnitModel& unit, Vec2 pixels, const CameraOption& view) {
    // One scale serves both directions, so the smaller one is taken. Cards of 2 by 4 at 80 pixels
    // each, wanted at 300 by 320, give 1.875 and 1, hence 1.
    const Vec2 wanted = pixels / SizeOfCards(unit.Owner()) / PixelsEach(view);
    Tween(unit.Owner()).ScaleTo(std::min(wanted.x, wanted.y), COMING);
}

void SetSeen(const UnitModel& unit, bool isSeen) {
    // Changes the colour's alpha and leaves the object active, so BreakOut can bring the monster
    // back by the same way.
    if (Model* model = unit.Owner().GetBelow<Model>(true)) model->SetColor(Color(1, 1, 1, isSeen ? 1 : 0));
}

}  // namespace

void CatchStage::Begin(Sheet& glade, UnitModel& summoner, UnitModel& young) {
    glade_ = &glade;
    young_ = &young;
    // Remembered because HopIn moves the monster and BreakOut puts it back here.
    place_ = young.Owner().WorldPosition();
    glade.Owner().SetWorldPosition(place_);
    glade.Owner().SetActive(true);
    glade.SetAlpha(0);
    Tween(glade).Value(0, 1, COMING, [&glade](float share) { glade.SetAlpha(share); }).Ease(Ease::InQuad);
    _Place->Get<Follow>()->SetTarget(&glade.Owner());
    BattleCamera* camera = BattleCamera::current.get();
    // Without a camera or its view for the capture, the glade still fades in, but both units keep
    // their size.
    if (!camera) return;
    camera->Approach(glade.Owner());
    const CameraOption* view = camera->GetCameraPos(CameraPositon::Capture);
    if (!view) return;
    if (auto* skin = summoner.Owner().GetBelow<SummonerSkin>()) skin->PutWeaponAway();
    summoner.StandOn("own");
    // Measured for the view that the camera is heading for. The growth takes as long as the
    // approach, so both end together.
    Grow(summoner, {300, 320}, *view);
    Grow(young, {280, 290}, *view);
}

void CatchStage::End() {
    HideProps();
    _Feast->Owner().SetActive(false);
    if (glade_) glade_->Owner().SetActive(false);
    // Neither is owned here. Once they are null, Celebrate shows no feast and the leap does not
    // start.
    glade_ = nullptr;
    young_ = nullptr;
}

void CatchStage::HideProps() {
    course_.Stop();
    hop_.Stop();
    for (Object* thing : {_Basket.get(), _Swing.get(), _Crumbs.get(), &_Dish->Owner()}) {
        StopTweens(*thing);
        thing->SetActive(false);
    }
    // Tweens of stars and hearts are not stopped here; Show does so before one is used again.
    for (const auto* things : {&_Stars, &_Hearts})
        for (const Ref<Object>& thing : *things) thing->SetActive(false);
}

// ---- Food ------------------------------------------------------------------------------------------

void CatchStage::Feed(const std::string& atlas, const std::string& dish, int hearts) {
    HideProps();
    Object& thing = _Dish->Owner();
    _Dish->SetSprite(atlas, dish);
    thing.SetActive(true);
    Fly(Tween(thing), thing, MOUTH, 0, FLIGHT);
    course_ = Tween(*this);
    course_.At(FLIGHT, {this, [this] {
                            if (young_) young_->Play("eat");
                            _Crumbs->SetActive(true);
                        }});
    // The bites fall at 0.72, 0.94 and 1.16 seconds and leave 0.75 and 0.5 of the dish; with the
    // third it disappears, and the crumbs with it.
    for (int bite = 1; bite <= BITES; ++bite)
        course_.At(FLIGHT + BITE * static_cast<float>(bite),
                   {this, [&thing, bite] {
                        thing.SetScale(Vec3(1 - 0.25f * float(bite)));
                        thing.SetActive(bite < BITES);
                    }});
    course_.At(FLIGHT + BITE * BITES, {this, [this] { _Crumbs->SetActive(false); }});
    // One heart rises with each bite's beat, and further ones keep the same rhythm. The number
    // indexes _Hearts, so `hearts` must not exceed its size.
    for (int heart = 0; heart < hearts; ++heart)
        course_.At(FLIGHT + BITE * static_cast<float>(heart + 1),
                   {this, [this, heart] { ShowHeart(heart); }});
}

void CatchStage::ShowHeart(int number) {
    constexpr float RISES = 0.9f;
    static constexpr Vec2 FROM{130, 270};
    const Ref<Object>& heart = _Hearts[static_cast<size_t>(number)];
    Show(heart);
    Tween(*heart).Value(0, 1, RISES, [heart = heart.get(), number](float share) {
        // Sways once to both sides by up to 26 pixels. The number shifts the wave, so that several
        // hearts do not swing alike.
        const float aside = 26 * std::sin(share * 2 * PI + static_cast<float>(number) * 2);
        heart->SetPosition({FROM.x + aside, FROM.y + 190 * share, 0});
        heart->SetRotation(Turned(glm::radians(-aside / 2)));
        heart->SetScale(Vec3(std::min(share * 5, 1.0f)));
        // Fading begins when two thirds of the way are done, at 0.6 seconds.
        heart->Get<Sprite>()->SetAlpha(std::min((1 - share) * 3, 1.0f));
    });
}

// ---- The basket ------------------------------------------------------------------------------------

void CatchStage::Throw() {
    constexpr float HALF = 131;
    HideProps();
    Show(_Basket);
    // Alpha and turn are set anew because BreakOut leaves the basket transparent and tilted.
    _Basket->Get<Widget>()->SetAlpha(1);
    _Cloth->SetActive(false);
    _Basket->SetRotation(Turned(0));
    _Basket->SetScale(Vec3(0));
    // Lowered by 131 * 0.5 = 65.5 pixels, which puts the middle into the hand. Fly starts from the
    // same place, so the basket does not jump.
    _Basket->SetPosition({HAND - Vec2(0, HALF * IN_HAND), 0});
    Fly(std::move(Tween(*_Basket).ScaleTo(IN_HAND, SWING)), *_Basket, Vec2(BASKET), HALF, THROWN)
        .Then({this, &CatchStage::Land});
    course_ = Tween(*this);
    // The leap starts at 0.5 seconds and ends at 0.8. The cloth falls from 0.68 to 0.8, so it
    // closes the basket as the monster vanishes and the first rocking begins; the others follow at
    // 1.6 and 2.4.
    course_.At(FLIGHT, {this, &CatchStage::HopIn}).At(CLOSED - 0.12f, {this, &CatchStage::CloseBasket});
    for (int number = 0; number < 3; ++number)
        course_.At(CLOSED * static_cast<float>(number + 1), {this, [this, number] { Rock(number); }});
}

void CatchStage::Land() {
    constexpr float HARD = 0.12f, SECONDS = 0.2f;
    Tween(*_Basket).Value(HARD, 0, SECONDS,
                          [this](float amount) { _Basket->SetScale(Vec3(Squash(amount), 1)); });
}

void CatchStage::HopIn() {
    constexpr float HIGH = 0.55f, DUCKS = 0.08f, DUCKING = 0.4f;  // share of the time
    if (!young_) return;
    // Kept for BreakOut, which gives the monster this size back.
    size_ = young_->Owner().Scale();
    // Has a tween of its own, since course_ still carries the closing and the rocking.
    hop_ = Tween(*this);
    hop_.Value(0, 1, CLOSED - FLIGHT, [this](float share) {
        if (!young_) return;
        const float duck = DUCKS * Bow(std::min(share / DUCKING, 1.0f));
        // Stays 0 while the monster ducks, in the first 0.4 of the time, then runs to 1. The size
        // falls with its square, to 0.875 halfway through the leap and to 0.5 at the end.
        const float hop = std::max(share - DUCKING, 0.0f) / (1 - DUCKING);
        young_->Owner().SetWorldPosition(place_ + Vec3(0, HIGH * Bow(hop), 0));
        young_->Owner().SetScale(size_ * Vec3(1 + duck, 1 - duck, 1) * (1 - 0.5f * hop * hop));
        if (share >= 1) SetSeen(*young_, false);
    });
}

void CatchStage::CloseBasket() {
    constexpr float HIGHER = 130;
    Show(_Cloth);
    // BreakOut leaves the cloth turned and far aside, so both are put right before it falls.
    _Cloth->SetRotation(Turned(0));
    _Cloth->SetPosition(CLOTH + Vec3(0, HIGHER, 0));
    Tween(*_Cloth).MoveLocalTo(CLOTH, 0.12f).Ease(Ease::InQuad);
}

void CatchStage::Rock(int number) {
    constexpr float TILT = glm::radians(13.0f);
    Show(_Swing);
    if (SoundManager* sounds = SoundManager::Instance()) sounds->PlaySE(_RockSound);
    Tween(*_Basket)
        .Value(0, 1, ROCKING,
               [this](float share) {
                   // One and a half swings that die away and end upright. The first peak, at a
                   // sixth of the time, is 1.2 * 13 * 5/6 = 13 degrees, which is TILT.
                   _Basket->SetRotation(Turned(1.2f * TILT * std::sin(share * 3 * PI) * (1 - share)));
               })
        .Then({this, [this] { _Swing->SetActive(false); }});
    const Ref<Object>& star = _Stars[static_cast<size_t>(number)];
    Show(star);
    star->SetScale(Vec3(0));
    Tween(*star).ScaleTo(1, 0.25f).Ease(Ease::OutBack);
}

void CatchStage::BreakOut() {
    constexpr float SECONDS = 0.4f;
    HideProps();
    _Feast->Owner().SetActive(false);
    Show(_Basket);
    Show(_Cloth);
    Tween(*_Basket).Value(0, 1, SECONDS, [this](float share) {
        _Basket->SetRotation(Turned(glm::radians(-50 * share)));
        _Basket->Get<Widget>()->SetAlpha(1 - share * share);
        _Cloth->SetPosition(CLOTH + Vec3(120 * share, 420 * share, 0));
        _Cloth->SetRotation(Turned(glm::radians(-140 * share)));
        if (share >= 1) _Basket->SetActive(false);
    });
    // Without a monster the basket still flies open.
    if (!young_) return;
    SetSeen(*young_, true);
    young_->Owner().SetWorldPosition(place_);
    // Half the size is where the leap ended, so the monster grows from what was last seen.
    young_->Owner().SetScale(size_ * 0.5f);
    // ScaleTo gets one number, so size_.x stands for all directions; this fits the even scale that
    // Grow gives.
    Tween(young_->Owner()).ScaleTo(size_.x, SECONDS).Ease(Ease::OutBack);
}

void CatchStage::Celebrate(const std::string& line, CatchFeast::Length length) {
    HideProps();
    if (!glade_ || !young_) return;
    // The feast looks up its creature's template by this name, so the monster's object must be
    // called like its model.
    _Feast->Begin(glade_->GetTexture(), young_->Owner().Name(), line, length);
}
