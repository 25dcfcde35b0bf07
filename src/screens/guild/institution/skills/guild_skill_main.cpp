/*
 * Runs the window in which guild skills are raised, points bought and skills reset. A touch or
 * button is checked against the player's data and the skill tables first, then ends in a popup or
 * a refusal. The reset is sent from here, once its popup has been confirmed. Points and levels are
 * read from the shared player data at each redraw, which Refresh does at once and Frame does when
 * RefreshRemainSkillPoint has been raised.
 */
#include "screens/guild/institution/skills/guild_skill_main.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/guild.h"
#include "net/http_manager.h"
#include "screens/guild/institution/skills/guild_skill_list.h"
#include "screens/guild/institution/skills/skill_popups.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/popup/money_popups.h"
#include "ui/screen_hooks.h"

namespace GuildUI {

COMPONENT(GuildSkillMain)

using Data::GlobalData;
using JsonData::GuildSkillTable;

namespace {

// Skills at level 0 are left out, so an empty result means that there is nothing to reset. The
// reset button's look and BtnResetSkill both go by it.
Subjects Learned() {
    Subjects learned;
    for (const auto& [index, skill] : Data::UserData::Instance()._GUildSkillData)
        if (skill->Level > 0) learned.emplace_back(Data::ITEM_TYPE::GUILD_SKILL_ACTIVE, index);
    return learned;
}

}  // namespace

void GuildSkillMain::Created() {
    _GuildSkillList->touched = {this, &GuildSkillMain::TouchSkill};
}

void GuildSkillMain::Refresh() {
    SetRemainSkillPoint();
    _GuildSkillList->RefreshSkillList();
    const bool hasPoints = GlobalData::Instance()->SkillPoint > 0;
    ScreenHooks::ReachMoment(hasPoints ? TourMoment::GuildPointsAtHand : TourMoment::GuildSkills);
}

void GuildSkillMain::Frame() {
    if (!RefreshRemainSkillPoint.Take()) return;
    SetRemainSkillPoint();
    _GuildSkillList->RefreshSkillList();
    // Unlike Refresh, this reports no moment when the points are used up.
    if (GlobalData::Instance()->SkillPoint > 0) ScreenHooks::ReachMoment(TourMoment::GuildPointsAtHand);
}

void GuildSkillMain::SetRemainSkillPoint() {
    _RemainSkillPoint->SetText(Format("{0:n0}", int{GlobalData::Instance()->SkillPoint}));
    _Reset->SetOff(Learned().empty());
}

void GuildSkillMain::TouchSkill(std::shared_ptr<GuildSkillData> skill) {
    if (!skill->isEnable) return;
    // With a maximum of 10, level 9 still opens the popup and level 10 is refused. A skill that
    // isn't enabled gets no answer at all.
    if (skill->Level < skill->SkillTableData->mn_bmaxskilllv)
        _SkillLevelUpPopup->Open(std::move(skill));
    else
        Refuse("최대 레벨 입니다.");
}

void GuildSkillMain::BtnBuySkillPoint() {
    // Looks for the row of the next purchase: after 4 bought points, row 5 has to exist. The
    // table's end is thus the limit.
    if (FindRow(DataManager::Instance()._GuildSkillTable, &GuildSkillTable::buyskillpoint,
                GlobalData::Instance()->BuySkillPoint + 1))
        _SkillPointBuyPopup->Open();
    else
        Refuse("더 이상 스킬 포인트를 구매 하실 수 없습니다.");
}

void GuildSkillMain::BtnResetSkill() {
    const auto price =
        FindRow(DataManager::Instance()._GuildSkillTable, &GuildSkillTable::guildskillconfig, 1);
    Subjects learned = Learned();
    if (learned.empty()) return Refuse("아직 배운 길드 스킬이 없어요.");
    if (!price) return;
    _SkillResetPopup->ShowAbout(std::move(learned));
    _SkillResetPopup->Open("길드 스킬 초기화", "길드 스킬을 초기화 하시겠습니까?", "초기화",
                           static_cast<Data::ITEM_TYPE>(price->m_bitemtype), price->m_nbuymoney,
                           {this, &GuildSkillMain::ResetSkillOK});
}

void GuildSkillMain::ResetSkillOK() {
    Log::Info("Reset Guild Skill");
    // The last argument is for a refusal by the server, which the reset popup then explains.
    HttpManager::SendPost(P_GUILD_RESET_SKILL(), LoadingOption::Full, {},
                          {_SkillResetPopup.get(), &MoneyOkCanclePopup::TellShortage});
}

}  // namespace GuildUI
