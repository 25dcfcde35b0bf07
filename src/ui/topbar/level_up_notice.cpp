#include "ui/topbar/level_up_notice.h"

#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/sound/cues.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"
#include "ui/notices/toast_message.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/top_view.h"

COMPONENT(LevelUpNotice)

void LevelUpNotice::Frame() {
    if (!SummonerGrew.Get() && !_Card->ActiveSelf()) return;
    // During a battle on a map the bar has no view.
    const bool isBarShown = Owner().Parent()->GetBelow<TopUI::TopUIView>() != nullptr;
    const bool isSecretShown = ToastMessage::secret && ToastMessage::secret->IsShown();
    const bool canLeadThere = isBarShown && !ScreenHooks::IsGuided();
    if (!canLeadThere && _Card->ActiveSelf()) {
        Close();
        SummonerGrew.Raise();
    }
    if (SummonerGrew.Get() && canLeadThere && !isSecretShown) Show();
}

void LevelUpNotice::Show() {
    constexpr float ABOVE = 70, BELOW = -66;  // the upper edge of the screen
    constexpr float SLIDE_SECONDS = 0.3f, STAY_SECONDS = 10;
    SummonerGrew.Take();
    const SummonerData& summoner = *Data::UserData::Instance().summonerData;
    if (summoner.saveStatPoint <= 0) return;  // they have been found without it
    _Level->SetText(Format(DisplayText("소환술사 레벨 {0}!"), summoner.level));
    _Points->SetText(Format(DisplayText("포인트 {0}점을 여기서 쓰세요!"), summoner.saveStatPoint));
    PlayCue(Cue::LevelUp);
    StopTweens(*_Card);
    _Card->SetPosition({0, ABOVE, 0});
    _Card->SetActive(true);
    Tween(*_Card)
        .MoveLocalTo({0, BELOW, 0}, SLIDE_SECONDS)
        .Ease(Ease::OutBack)
        .Wait(STAY_SECONDS)
        .MoveLocalTo({0, ABOVE, 0}, SLIDE_SECONDS)
        .Ease(Ease::InCubic)
        .Then({this, &LevelUpNotice::Close})
        .Unscaled();
}

void LevelUpNotice::Close() {
    _Card->SetActive(false);
}
