/*
 * Fills one fighter's bar of experience as a chain of tweens. SetExpInfo starts the first, and
 * ExpSliderFnish, as each one ends, starts the next until every level gained has been passed.
 * gain_ and currentLoop_ carry the state from one run to the next.
 */
#include "screens/battlescene/end/pet_exp_item.h"

#include <algorithm>

#include "data/model/user_data.h"
#include "engine/text/format.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pets/pet_portrait.h"

namespace BattleUI {

COMPONENT(PetExpItem)

void PetExpItem::Empty() {
    // SetExpInfo comes through here first, so a bar still running for the former fighter stops
    // before gain_ changes.
    _ExpSlider->Stop();
    _LevelUpLabel->SetActive(false);
}

void PetExpItem::SetExpInfo(const ExpGain& gain) {
    Empty();
    const SummonerData& summoner = *Data::UserData::Instance().summonerData;
    gain_ = gain;
    currentLoop_ = 0;
    if (gain.pet)
        _Portrait->SetPetInfo(gain.pet);
    else
        _Portrait->SetSummonerInfo(summoner);
    _Portrait->SetEntryMark(false);
    _Portrait->SetPortraitLevel(0);  // it stands beside
    SetLevel(gain.info.curLevel);
    const int highest = gain.pet ? gain.pet->levelMax() : summoner.maxLevel;
    const bool isGrown = gain.info.curLevel >= highest;
    if (isGrown) gain_.before = gain_.after = 1;
    _GetExpLabel->SetText(isGrown ? "MAX" : Format("+{0:n0}", gain.info.nGetExp));
    PlayExpSliderAni();
}

void PetExpItem::PlayExpSliderAni() {
    constexpr float SECONDS = 2;  // for a whole bar
    _ExpSlider->from = currentLoop_ == 0 ? gain_.before : 0;
    // With 2 levels gained, before at 0.6 and after at 0.3, the runs go from 0.6 to 1, 0 to 1 and
    // 0 to 0.3, and last 0.8, 2 and 0.6 seconds.
    _ExpSlider->to = currentLoop_ < gain_.info.nLevelUpCount ? 1 : gain_.after;
    _ExpSlider->SetDuration(std::max(_ExpSlider->to - _ExpSlider->from, 0.0f) * SECONDS);
    _ExpSlider->ResetToStart();
    _ExpSlider->PlayForward();
}

void PetExpItem::ExpSliderFnish() {
    const int levels = gain_.info.nLevelUpCount;
    if (levels > 0) {
        _LevelUpLabel->SetActive(true);
        SetLevel(gain_.info.curLevel + currentLoop_);
    }
    if (currentLoop_ >= levels) return;
    ++currentLoop_;
    PlayExpSliderAni();
}

void PetExpItem::SetLevel(int level) {
    _Level->SetText(Format("Lv.{0}", level));
}

}  // namespace BattleUI
