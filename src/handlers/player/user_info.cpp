#include "data/tables/data_manager.h"
#include "data/tables/rows/arena.h"
#include "data/tables/rows/config.h"
#include "engine/number.h"
#include "handlers/steps.h"
#include "signals/growth.h"
#include "signals/guild.h"
#include "signals/interface.h"
#include "signals/roster.h"

namespace MessageProc {

namespace {

using Data::ITEM_TYPE;

void WriteCurrencies(const UserInfo& record) {
    Data::GlobalData& global = Global();
    for (const Data::Currency& each : Data::Currency::ALL)
        global.purse.Set(each.kind, BalanceIn(record, each));
    global.userName = record.name;
    global.representPetUID = record.main_pet_idx;
    global.SmithShopSlotCount = record.blacksmith_shop_slot;
    global.BuySkillPoint = record.guild_skill_point_acc;

    const auto ticket = FindRow(DataManager::Instance()._Arena, &JsonData::Arena::ArenaTicket, 1);
    if (ticket) global.pvpTicketTime = DateOf(record.pvp_ticket_timer) + TimeSpan(ticket->nRefreshTime);
}

void WriteSummoner(const UserInfo& record) {
    Data::UserData& user = User();
    user.clearStageIdx = record.stage;
    user.Gender = record.sex;
    user.HairType = record.hairstyle;
    user.HairColor = record.haircolor;
    user.tutorialStep = std::max(user.tutorialStep, record.tutorial_proc);

    SummonerData& summoner = *user.summonerData;
    summoner.name = record.name;
    if (std::exchange(summoner.level, record.lv) != record.lv) Belongings::Mark();  // more can be worn
    summoner.exp = record.exp;
    summoner.saveStatPoint = record.save_states_up;
    auto stat = [](int points) { return ToInt(double{Data::GlobalData::STATUS_RATE} * points); };
    const int life = summoner.NOW_HP, mana = summoner.NOW_MP;
    summoner.SetStates(stat(record.STR), stat(record.ITL), stat(record.CON), stat(record.AGI),
                       stat(record.DEF));
    if (BattleContext::current) {  // they are what the battle has left
        summoner.NOW_HP = std::min(life, ToInt(summoner.Get(Data::Abilitys::HPP)));
        summoner.NOW_MP = std::min(mana, ToInt(summoner.Get(Data::Abilitys::MPP)));
    }
    summoner.foodFull = record.foodfull;
    const auto level = FindRow(DataManager::Instance()._ExpTable, &JsonData::ExpTable::exptable, record.lv);
    if (level) summoner.maxExp = level->m_nsummonerneedexp;
}

// More slots of the incubator; what hatches in the present ones goes on.
void SetHatchSlots(int count) {
    Data::UserData& user = User();
    if (user._HatchSlotCount == count) return;
    const auto before = user._HatchSlotList;
    user._HatchSlotCount = count;
    user.InitHatchSlot();
    for (const auto& slot : before)
        if (slot->SlotState != SLOT_STATE::LOCK)
            if (const auto now = HatchSlot(slot->SlotNum))
                now->SetHatchData(slot->HatchingStoneIdx, slot->HatchingInfo, slot->HatchTime,
                                  slot->TotalTime);
    HatchAltarViewSignals::RefreshHatchSlotView.Raise();
}

}  // namespace

Data::GlobalData& Global() {
    if (auto* global = Data::GlobalData::Instance()) return *global;
    throw std::runtime_error("the client is closing");
}

std::shared_ptr<HatchSlotData> HatchSlot(int number) {
    const auto& slots = User()._HatchSlotList;
    return number >= 1 && static_cast<size_t>(number) <= slots.size() ? slots[static_cast<size_t>(number - 1)]
                                                                      : nullptr;
}

void SetUserInfo(const std::optional<UserInfo>& record, bool questCheck) {
    if (!record) return;
    const Data::GlobalData& global = Global();
    const Purse before = global.purse;
    const int level = User().summonerData->level;

    WriteCurrencies(*record);
    WriteSummoner(*record);
    SetHatchSlots(record->incubator);
    User().summonerData->SetCostConfigData(record->lv);
    Raise(GuildSkillMainSignals::RefreshRemainSkillPoint, SummonerInfoStatusSignals::RefreshSummonerInfo,
          TopPanelSignals::RefreshPlayerInfo);

    if (questCheck) {
        auto report = [&](ITEM_TYPE money) {
            const int64_t change = global.purse[money] - before[money];
            if (change != 0) GuildQuestManager::MoneyCheck(money, change);
        };
        for (const Data::Currency& each : Data::Currency::ALL)
            if (each.uses & Data::Currency::MISSIONS) report(each.kind);
        if (record->lv != level) GuildQuestManager::SummonerLevelCheck(level);
        report(ITEM_TYPE::GUILD_SKILL_POINT);  // they follow the level
    }
    User().CheckLevelUp();
}

}  // namespace MessageProc
