/*
 * Writes the summoner's values into the parts that the layout has, so that one component serves
 * layouts with fewer of them. The numbers are redrawn when RefreshPlayerGroup is called. The event
 * marks go another way: they are redrawn when the object is shown and in the frame that takes a
 * raised RefreshBuffIcon. Both read the shared data anew and keep no copy of it.
 */
#include "ui/topbar/player_group.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/pets/experience.h"
#include "data/model/user_data.h"
#include "data/tables/rows/config.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/values/gauge_bar.h"

using Data::GlobalData;

COMPONENT(PlayerGroup)

std::string_view HungerFace(int foodFull, int most) {
    // Full is tested first, so 0 of 0 counts as full. Below that, half decides: of 100, 50 still
    // gives face1 and 49 gives face0. Doubling in 64 bits keeps a large value from overflowing.
    if (foodFull >= most) return "common_ico_face2";
    return 2 * int64_t{foodFull} >= most ? "common_ico_face1" : "common_ico_face0";
}

std::string EventMarkText(const std::vector<EventList>& events, int kind) {
    // The first entry of this kind with status 1 counts; further ones are not added to it.
    const auto event = std::ranges::find_if(
        events, [&](const EventList& each) { return each.gi_idx == kind && each.gi_status == 1; });
    if (event == events.end()) return {};
    // A factor is kept in hundredths, so 150 becomes "x1.5"; the kind UNEQUIP shows its value as
    // it is, 20 as "20%".
    return kind == static_cast<int>(Data::EVENT_TYPE::UNEQUIP) ? Format("{0}%", event->gi_value)
                                                               : Format("x{0:f1}", event->gi_value / 100.0);
}

void PlayerGroup::RefreshPlayerGroup() {
    const std::shared_ptr<SummonerData>& summoner = Data::UserData::Instance().summonerData;
    // Without a summoner or its limits nothing is written, and the labels keep what they said
    // before.
    if (!summoner || !summoner->costConfigData) return;
    const GlobalData& global = *GlobalData::Instance();
    const JsonData::CostConfigData& limits = *summoner->costConfigData;
    auto write = [](const Ref<Label>& label, const std::string& text) {
        if (label) label->SetText(text);
    };
    write(level, Format("Lv.{0}", summoner->level));
    write(palyerName, global.userName);
    // A share of 1, which the gauge takes as it is and the text takes times 100: 0.256 reads
    // "25.6%". A fully grown summoner gets a full bar whatever the share is.
    const double exp = LevelProgress{summoner->level, summoner->GetExp(), summoner->maxExp}.Fill();
    if (expGage && summoner->IsFullyGrown())
        expGage->Show(1, 1, "MAX");
    else if (expGage)
        expGage->Show(exp, 1, Format("{0:0.0}%", exp * 100));
    write(_FoodPoint, Format("{0:n0}/{1:n0}", summoner->foodFull, limits.m_nhungerp));
    if (_FoodIcon) _FoodIcon->SetSpriteName(std::string(HungerFace(summoner->foodFull, limits.m_nhungerp)));
    write(_ActionPoint, Format("{0:n0}/{1:n0}", int{global.actionCoin}, limits.m_nactiop));
    for (const Ref<UILabelLocalize>& title : {_PlayerTitle, _TitleText})
        if (title) title->SetText(limits.m_strname);
    write(_CharismaLabel, Format(DisplayText("부여 통솔력 : {0:n0}"), limits.m_btcharisma));
    write(_PetLimitLabel, Format(DisplayText("소환수 최대 배치 한도 : {0:n0}"), limits.m_btbatchlimit));
    write(_ActionPointLabel, Format(DisplayText("행동력 : {0:n0}"), limits.m_nactiop));
}

void PlayerGroup::Frame() {
    if (RefreshBuffIcon.Take()) ShowEventMark();
}

void PlayerGroup::ShowEventMark() {
    if (!_EventMarkGrid) return;
    const std::vector<EventList> events = GlobalData::Instance()->GetTotalEventList();
    for (size_t i = 0; i < _EventMarks.size(); ++i) {
        if (!_EventMarks[i]) continue;
        // Marks count from 0 and kinds from 1, so the mark at index 0 belongs to kind 1.
        const std::string text = EventMarkText(events, static_cast<int>(i) + 1);
        _EventMarks[i]->SetActive(!text.empty());
        if (auto* label = _EventMarks[i]->GetBelow<Label>(true)) label->SetText(text);
    }
    // Comes last, when each mark has been switched on or off.
    _EventMarkGrid->Reposition();
}

void PlayerGroup::BtnTitle() {
    if (_TitlePopup) _TitlePopup->SetActive(!_TitlePopup->ActiveSelf());
}
