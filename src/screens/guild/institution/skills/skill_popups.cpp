/*
 * Holds the two popups that spend points: one raises a skill, the other buys skill points. In
 * both, Open gives the counter a range from 1 to what the player can afford, each change of the
 * counter works out the price anew, and BtnOK sends the chosen count to the server. Both close
 * without waiting for the answer.
 */
#include "screens/guild/institution/skills/skill_popups.h"

#include "core/global/global_data.h"
#include "data/looks/look.h"
#include "data/model/progress/guild_skill_rules.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "missions/guild_quest_manager.h"
#include "net/commands/guild.h"
#include "net/http_manager.h"
#include "ui/items/popups/button_counter.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/window/shown.h"
#include "ui/popup/money_popups.h"

namespace GuildUI {

COMPONENT(SkillLevelupPopup)
COMPONENT(SkillPointBuyPopup)

namespace {

const Data::GlobalData& Player() {
    return *Data::GlobalData::Instance();
}
const JsonData::GuildSkillTable& Skills() {
    return *DataManager::Instance()._GuildSkillTable;
}

}  // namespace

// The skill has to be stored first, since the counter's callback and BtnOK read it.
void SkillLevelupPopup::Open(std::shared_ptr<GuildSkillData> skill) {
    skillData_ = std::move(skill);
    Popup::Open();
    const int index = skillData_->SkillTableData->GetIndex();
    if (const auto look = LookOf(Data::ITEM_TYPE::GUILD_SKILL_ACTIVE, index))
        _Picture->SetSprite(look->atlas, look->icon);
    _OwnedPoints->SetText(Format("{0:n0}", int{Player().SkillPoint}));
    _ButtonCounter->InitButtonCounter(1, GuildSkillRules::AffordableLevels(*skillData_, Player().SkillPoint),
                                      {this, &SkillLevelupPopup::LevelUpValueChange});
    GuildQuestManager::GuildSkillViewCheck(index);
}

// The value is the number of levels to add, not the level to reach. From level 3 with a value of
// 2, the name shows Lv.5 and the price covers both steps.
void SkillLevelupPopup::LevelUpValueChange(int value) {
    const JsonData::GuildSkillPassiveData& row = *skillData_->SkillTableData;
    const int level = skillData_->Level + value;
    const int64_t price = GuildSkillRules::PriceOfLevels(row, skillData_->Level, value);
    const bool canPay = price <= Player().SkillPoint;
    _NeedLevelUPPoint->SetText(PriceText(canPay, price));
    // True picks the first of the pair, the button for points that fall short.
    ShowPair(_OKBtn, !canPay);
    _SkillName->SetText(row.GetName() + " " + Format("Lv.{0}", level));
    // Without an effect for that level, the text set before stays.
    if (const auto effect = GuildSkillRules::EffectAt(Skills(), row, level)) _Content->SetText(*effect);
}

void SkillLevelupPopup::BtnOK() {
    const int index = skillData_->SkillTableData->GetIndex();
    Log::Info("Send Skill LevelUP Index :", index, " Count :", _ButtonCounter->Count);
    // Sends the number of levels: from 3 to 5 that is 2.
    HttpManager::SendPost(P_GUILD_SKILLUP{.skill_sidx = index, .levelup_cnt = _ButtonCounter->Count},
                          LoadingOption::Full);
    Close();
}

void SkillPointBuyPopup::Open() {
    Popup::Open();
    // The points bought so far go into both the range and the price, as PriceOfPoints starts from
    // them.
    _Counter->InitButtonCounter(
        1, GuildSkillRules::AffordablePoints(Skills(), Player().BuySkillPoint, Player().contributePoint),
        {this, &SkillPointBuyPopup::ValueChange});
}

void SkillPointBuyPopup::ValueChange(int value) {
    // Kept for BtnOK, which checks and sends this same price.
    point_ = GuildSkillRules::PriceOfPoints(Skills(), Player().BuySkillPoint, value);
    _NeedPoint->ShowPrice(Data::ITEM_TYPE::CONTRIBUTION_POINT, point_);
}

void SkillPointBuyPopup::BtnOK() {
    // If the check fails, nothing is sent, yet the popup closes all the same.
    if (DataStringConverter::MoneyCheckPopup(Data::ITEM_TYPE::CONTRIBUTION_POINT, point_)) {
        Log::Info("BUY Skill Point :", _Counter->Count);
        HttpManager::SendPost(
            P_BUY_SKILL_POINT{.buy_cnt = _Counter->Count, .buy_price = ToInt(static_cast<double>(point_))},
            LoadingOption::Full);
    }
    Close();
}

}  // namespace GuildUI
