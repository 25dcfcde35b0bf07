/*
 * Slides in a card that tells of a new level and of points to spend, and takes it away when it is
 * disturbed or no longer fits. Frame runs the whole: it tends the touch area, checks whether a
 * notice is due and allowed, and then calls Leave or Show. SummonerGrew and PointsWait carry what
 * is still to be told, so a card cut short can return for its remaining time.
 */
#include "ui/topbar/level_up_notice.h"

#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"
#include "ui/notices/unasked.h"
#include "ui/topbar/top_panel.h"
#include "ui/topbar/top_view.h"

COMPONENT(LevelUpNotice)

void LevelUpNotice::Created() {
    _Card->Get<Unasked>()->disturbed.Add({this, &LevelUpNotice::Leave});
    TouchArea::On(_Place->Owner()).SetEnabled(false);
}

void LevelUpNotice::KeepTouches() {
    constexpr float MOMENT = 0.5f;
    const double now = Time::UnscaledSinceStart();
    const bool isCard = _Card->ActiveSelf() && _Card->Get<Unasked>()->TakesTouches();
    if (!isCard && keepsUntil_ == 0) return;
    // Pushes the end half a second ahead for as long as the card takes touches or a cover lies
    // above it. If that last holds at 10.0, the area goes on catching touches until 10.5, then 0
    // marks it as off.
    if (isCard || Cover::LiesAbove(*_Card)) keepsUntil_ = now + static_cast<double>(MOMENT);
    if (now >= keepsUntil_) keepsUntil_ = 0;
    TouchArea::On(_Place->Owner()).SetEnabled(keepsUntil_ > 0);
}

void LevelUpNotice::Frame() {
    // Comes before the early return below, because the touch area must run out after the card has
    // gone.
    KeepTouches();
    const bool isDue = SummonerGrew.Get() || PointsWait.Get() > 0;
    if (!isDue && !_Card->ActiveSelf()) return;
    // During a battle on a map the bar has no view.
    const bool isBarShown = Owner().Parent()->GetBelow<TopUI::TopUIView>() != nullptr;
    const TopUI::BackStepData* top = TopUI::TopPanel::GetTopBackStepData();
    const bool isWindowOpen = top && !top->isRoot;
    const bool mayCome = isBarShown && !isWindowOpen && Unasked::MayCome(*_Card);
    if (!mayCome && _Card->ActiveSelf()) Leave();
    if (isDue && mayCome) Show(top && top->isField);
}

void LevelUpNotice::KeepRest() const {
    constexpr double SHORTEST = 2;  // to be read
    // With goesAt_ at 110.3, a card disturbed at 104 keeps 6.3 seconds for later, while at 109 the
    // 1.3 left are dropped. After Close goesAt_ is 0, so nothing is kept twice.
    const double left = goesAt_ - Time::UnscaledSinceStart();
    if (left >= SHORTEST) PointsWait.Raise(static_cast<float>(left));
}

void LevelUpNotice::Leave() {
    // Must come before Close, which resets the time that the rest is reckoned from.
    KeepRest();
    Close();
}

void LevelUpNotice::Show(bool isOnMap) {
    // In the town it takes the chat line's place, on maps the sky beside the small map.
    constexpr float BESIDE_MAP = 250;
    constexpr float SLIDE_SECONDS = 0.3f, STAY_SECONDS = 10;
    // Both are taken before the points are checked, so a notice with nothing left to spend is used
    // up and not tried again each frame. A new level gets the full 10 seconds whatever rest was
    // waiting.
    const bool isNew = SummonerGrew.Take();
    const float rest = PointsWait.Take(), stay = isNew ? STAY_SECONDS : rest;
    const SummonerData& summoner = *Data::UserData::Instance().summonerData;
    if (summoner.saveStatPoint <= 0) return;  // they have been found without it
    _Level->SetText(Format(DisplayText("소환술사 레벨 {0}!"), summoner.level));
    _Points->SetText(Format(DisplayText("포인트 {0}점을 여기서 쓰세요!"), summoner.saveStatPoint));
    // The moment when the card starts to slide out: for a new level, 0.3 + 10 seconds from now.
    // The tween below is unscaled too, so both keep the same time.
    goesAt_ = Time::UnscaledSinceStart() + static_cast<double>(SLIDE_SECONDS + stay);
    if (isNew) PlayCue(Cue::LevelUp);
    _Place->SetRight(isOnMap ? BESIDE_MAP : Room::FREE_EDGE);
    // An earlier run would otherwise go on moving the card and close it at its own end.
    StopTweens(*_Card);
    // Read after SetRight, since the way out includes the right margin: a card 400 wide on a map
    // starts at 400 + 250 = 650.
    const float outside = _Card->Get<Widget>()->Width() + _Place->Right().value_or(0);
    _Card->SetPosition({outside, 0, 0});
    _Card->SetActive(true);
    Tween(*_Card)
        .MoveLocalX(0, SLIDE_SECONDS)
        .Ease(Ease::OutCubic)
        .Wait(stay)
        .MoveLocalX(outside, SLIDE_SECONDS)
        .Ease(Ease::InCubic)
        .Then({this, &LevelUpNotice::Close})
        .Unscaled();
}

// With its scene: the next one tells it.
void LevelUpNotice::Destroyed() {
    KeepRest();
}

void LevelUpNotice::Close() {
    goesAt_ = 0;
    _Card->SetActive(false);
}
