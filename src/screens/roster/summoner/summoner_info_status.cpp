/*
 * Shows level, experience and stats, and lets points be tried before they are spent. Level and
 * experience come from the user data, while stats and remaining points come from preview_, so a
 * press on a plus shows its effect without touching the real summoner. ConfirmPlusStatus asks with
 * the list from Growth, and ConfirmOK then posts the tally. When RefreshSummonerInfo is raised,
 * Frame carries the tally over to the new data and redraws.
 */
#include "screens/roster/summoner/summoner_info_status.h"

#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/texts/data_string_converter.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "net/http_manager.h"
#include "screens/roster/items/skill_slots.h"
#include "screens/roster/summoner/stat_line.h"
#include "ui/pieces/values/gauge_bar.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/pieces/window/shown.h"
#include "ui/pieces/window/slide_panel.h"
#include "ui/popup/money_popups.h"

namespace SummonerInfoUI {

COMPONENT(SummonerInfoStatus)

namespace {

// The price stands in the row with key 1. The row may be absent, so callers must test the result.
auto ResetPrice() {
    return FindRow(DataManager::Instance()._GlobalConfigureTable, &JsonData::GlobalConfigureTable::statsreset,
                   1);
}

constexpr Data::Abilitys WITH_POINTS[] = {Data::Abilitys::STR, Data::Abilitys::ITL, Data::Abilitys::CON,
                                          Data::Abilitys::AGI, Data::Abilitys::DEF};

Subject LineOf(Data::Abilitys stat, std::string figure) {
    const std::string key(EnumName(stat));
    return {"Stats", key, DataStringConverter::GetSummonerStatString(key), std::move(figure)};
}

}  // namespace

std::string ExpText(int64_t exp, int64_t most) {
    // Multiplying before dividing keeps the whole-number percentage: 150 of 1,000 gives 15000 /
    // 1000 = 15, while 150 / 1000 would be 0. The remainder is cut off, so 999 of 1,000 shows 99%.
    return most > 0 ? Format("{0:n0}/{1:n0}({2:n0}%)", exp, most, exp * 100 / most) : "MAX";
}

void SummonerInfoStatus::InitSummonerInfoStatus() {
    // Begin replaces both the clone and the tally, so unconfirmed points are dropped; Frame uses
    // Renew instead to keep them.
    preview_.Begin(*Data::UserData::Instance().summonerData);
    ShowSummoner();
}

void SummonerInfoStatus::ShowSummoner() {
    SetLevelInfo();
    SetAbility();
}

void SummonerInfoStatus::SetLevelInfo() {
    const SummonerData& summoner = *Data::UserData::Instance().summonerData;
    _Level->SetText(Format("{0} / {1}", summoner.level, summoner.maxLevel));
    // A fully grown summoner gets a most of 0, which turns into a full gauge of 1 out of 1 and the
    // text MAX.
    const int64_t exp = summoner.GetExp(), most = summoner.IsFullyGrown() ? 0 : summoner.maxExp;
    const bool isComplete = most <= 0;
    _LevelGauge->Show(isComplete ? 1 : static_cast<double>(exp), isComplete ? 1 : static_cast<double>(most),
                      ExpText(exp, most));
}

void SummonerInfoStatus::SetAbility() {
    const SummonerData& summoner = preview_.Summoner();
    for (const Ref<StatLine>& line : _Status) line->Show(summoner);
    _StatPoint->SetText(Format("{0:n0}", summoner.saveStatPoint));
    // The plus buttons go when the preview, not the real summoner, has no point left.
    for (const Ref<Object>& plus : _BtnStatPointPlus) SetShown(plus, summoner.saveStatPoint > 0);
    _BtnConfirm->SetActive(!preview_.IsEmpty());
    _BtnReset->SetActive(!preview_.IsEmpty());
    _PointButtons->Reposition();
}

void SummonerInfoStatus::OnStatusPlus(std::string stat) {
    // A text that names no Abilitys value is ignored.
    if (const auto known = EnumValue<Data::Abilitys>(stat)) preview_.Add(*known);
    SetAbility();
}

void SummonerInfoStatus::ConfirmPlusStatus() {
    AskAbout(Growth(), "스텟 부여", "부여한 포인트를 확정 하시겠습니까?",
             {this, &SummonerInfoStatus::ConfirmOK});
}

Subjects SummonerInfoStatus::Growth() const {
    const SummonerData &now = *Data::UserData::Instance().summonerData, &then = preview_.Summoner();
    Subjects lines;
    // Stats whose shown value did not grow are left out, so the question lists just the gains.
    for (const Data::Abilitys stat : WITH_POINTS)
        if (const double more = BonusShown(then.GetOri(stat), now.GetOri(stat)); more > 0)
            lines.push_back(LineOf(stat, Format("{0:n0} → {1:n0}  [a7cb60]+{2:n0}[-]", now.GetOri(stat),
                                                then.GetOri(stat), more)));
    return lines;
}

void SummonerInfoStatus::ConfirmOK() {
    Log::Info("Confirm OK Btn");
    // An answer may have dropped the points while the question was open.
    if (!preview_.IsEmpty()) HttpManager::SendPost(P_USER_SET_STAT{preview_.Points()}, LoadingOption::Full);
}

void SummonerInfoStatus::BtnResetStatPoint() {
    const auto price = ResetPrice();
    if (!price) return;
    _StatPointResetPopup->Open(DisplayText("기본 능력치 초기화"),
                               DisplayText("기본 능력치를 초기화 하시겠습니까?"), DisplayText("초기화"),
                               static_cast<Data::ITEM_TYPE>(price->m_bitemtype), price->m_nbuymoney,
                               {this, &SummonerInfoStatus::ResetOK});
}

void SummonerInfoStatus::ResetOK() {
    // The price is looked up again, as the popup's answer arrives in a later call that carries
    // none.
    const auto price = ResetPrice();
    if (!price || !DataStringConverter::MoneyCheckPopup(static_cast<Data::ITEM_TYPE>(price->m_bitemtype),
                                                        price->m_nbuymoney))
        return;
    Log::Info("SEND Stat Point Reset.");
    HttpManager::SendPost(P_USER_STAT_RESET(), LoadingOption::Full);
}

void SummonerInfoStatus::OnBtnStatusDetailOpen() {
    _StatusDetail->Open();
    _BtnDetailObj->SetActive(false);
}

void SummonerInfoStatus::OnBtnStatusDetailClose() {
    _StatusDetail->Close();
    _BtnDetailObj->SetActive(true);
}

void SummonerInfoStatus::OnBtnSkillListOpen() {
    // Closing the details also brings their button back, so it is there again once the skill list
    // goes.
    OnBtnStatusDetailClose();
    _SummonerSkillList->Show();
}

void SummonerInfoStatus::Frame() {
    if (!RefreshSummonerInfo.Take()) return;
    // Renew comes before the redraw, since SetAbility reads the preview.
    preview_.Renew(*Data::UserData::Instance().summonerData);
    ShowSummoner();
    _SummonerSkillList->RefreshEnable();
}

void SummonerInfoStatus::ShowPoints() {
    OnBtnStatusDetailClose();
    _SummonerSkillList->Close();
}

}  // namespace SummonerInfoUI
