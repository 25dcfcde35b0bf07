// The guild: contribution points, skill points and skills; and the way to the chat.

#include <algorithm>
#include <cmath>

#include "core/kinds.h"
#include "data/model/progress/guild_skill_rules.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/quests.h"
#include "data/tables/static_tables.h"
#include "engine/files/ciphers.h"
#include "engine/number.h"
#include "net/commands/guild.h"
#include "sandbox/game/commands/families.h"

namespace {

using namespace JsonData;
using Data::ITEM_TYPE;

constexpr int GOLD = static_cast<int>(ITEM_TYPE::GOLD), CRYSTAL = static_cast<int>(ITEM_TYPE::CRISTAL);
constexpr int FIRST_GOLD = 3500, FIRST_CRYSTALS = 10;

// Each purchase of a day makes the next one dearer.
struct Donation {
    int price;
    int& bought;
};
Donation NextDonation(GameVisit& visit, int money) {
    const auto rules =
        OrEmpty(FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::buydonatepoint, 1));
    DayState& today = visit.me.today;
    if (money == CRYSTAL)
        return {FIRST_CRYSTALS + rules->m_bbuyinc * today.donationsInCrystals, today.donationsInCrystals};
    if (money != GOLD) Refuse("points cost gold or crystals");
    const double price = FIRST_GOLD * std::pow(rules->m_fincgold, today.donationsInGold);
    return {std::min(ToInt(price), rules->nMaxPrice), today.donationsInGold};
}

P_GET_DONATE_POINT_INFO_RESULT GetDonation(GameVisit& visit, const P_GET_DONATE_POINT_INFO& ask) {
    const Donation next = NextDonation(visit, ask.money_type);
    return {next.price, next.bought, ask.money_type};
}

P_BUY_DONATE_POINT_RESULT BuyDonation(GameVisit& visit, const P_BUY_DONATE_POINT& ask) {
    const auto rules =
        OrEmpty(FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::buydonatepoint, 1));
    const Donation next = NextDonation(visit, ask.money_type);
    visit.Pay(ask.money_type, next.price);
    ++next.bought;
    visit.Earn(rules->m_bitemtype3, rules->m_ncontributepoint);
    return {visit.me.user, ask.money_type};
}

// The price of the skill points that follow those bought so far.
int64_t PointPrice(const GameVisit& visit, int count) {
    int64_t price = 0;
    for (int i = 1; i <= count; ++i) {
        const auto row = Need(FindRow(visit.tables._GuildSkillTable, &GuildSkillTable::buyskillpoint,
                                      visit.me.user.guild_skill_point_acc + i),
                              "further point");
        price += row->m_nneeddonepoint;
    }
    return price;
}

P_BUY_SKILL_POINT_RESULT BuyPoints(GameVisit& visit, const P_BUY_SKILL_POINT& ask) {
    if (ask.buy_cnt < 1 || PointPrice(visit, ask.buy_cnt) != ask.buy_price) Refuse("that is not the price");
    visit.Pay(static_cast<int>(ITEM_TYPE::CONTRIBUTION_POINT), ask.buy_price);
    visit.me.user.guild_skill_point += ask.buy_cnt;
    visit.me.user.guild_skill_point_acc += ask.buy_cnt;
    return {visit.me.user};
}

P_BUY_SKILL_POINT_INFO_RESULT GetPoints(GameVisit& visit, const P_BUY_SKILL_POINT_INFO&) {
    return {.now_acc_cnt = visit.me.user.guild_skill_point_acc};
}

P_GUILD_SKILL_LIST_RESULT ListSkills(GameVisit& visit, const P_GUILD_SKILL_LIST&) {
    return {visit.me.guildSkills};
}

int LevelOf(const GameVisit& visit, int skill) {
    const auto found = std::ranges::find(visit.me.guildSkills, skill, &GuildSkillList::skill_sidx);
    return found == visit.me.guildSkills.end() ? 0 : found->lv;
}

P_GUILD_SKILLUP_RESULT RaiseSkill(GameVisit& visit, const P_GUILD_SKILLUP& ask) {
    const auto row = Need(
        FindRow(visit.tables._GuildSkillTable, &GuildSkillTable::guildskillpassive, ask.skill_sidx), "skill");
    const int level = LevelOf(visit, ask.skill_sidx);
    if (ask.levelup_cnt < 1 || ask.levelup_cnt > row->mn_bmaxskilllv - level) Refuse("it has fewer levels");
    const bool isOpen =
        visit.me.user.lv >= row->mn_bneedsmlevel &&
        (row->mn_nneedskillidx <= 0 || LevelOf(visit, row->mn_nneedskillidx) >= row->mn_bneedskilllv);
    if (!isOpen) Refuse("the player must learn other things first");
    const int price = static_cast<int>(GuildSkillRules::PriceOfLevels(*row, level, ask.levelup_cnt));
    visit.Pay(static_cast<int>(ITEM_TYPE::GUILD_SKILL_POINT), price);
    visit.me.user.guild_skill_point_used += price;
    auto& skills = visit.me.guildSkills;
    auto skill = std::ranges::find(skills, ask.skill_sidx, &GuildSkillList::skill_sidx);
    if (skill == skills.end())
        skill = skills.insert(
            skills.end(), {.idx = visit.NewIdx(), .cidx = visit.me.user.cidx, .skill_sidx = ask.skill_sidx});
    skill->lv = level + ask.levelup_cnt;
    return {visit.me.user, *skill};
}

P_GUILD_RESET_SKILL_RESULT ResetSkills(GameVisit& visit, const P_GUILD_RESET_SKILL&) {
    const auto price = OrEmpty(FindRow(visit.tables._GuildSkillTable, &GuildSkillTable::guildskillconfig, 1));
    visit.Pay(price->m_bitemtype, price->m_nbuymoney);
    visit.me.user.guild_skill_point += std::exchange(visit.me.user.guild_skill_point_used, 0);
    for (GuildSkillList& skill : visit.me.guildSkills) skill.lv = 0;
    return {{visit.me.user}};
}

P_CHAT_GET_CHANNEL_IP_RESULT GetChat(GameVisit& visit, const P_CHAT_GET_CHANNEL_IP&) {
    if (visit.me.chatKey.empty()) visit.me.chatKey = RandomDigits(32);
    return {visit.me.uuid, visit.me.chatKey, visit.world.ChatAddress()};
}

}  // namespace

const GameCommands GUILD_COMMANDS{
    Command<&GetDonation>(), Command<&BuyDonation>(), Command<&BuyPoints>(),   Command<&GetPoints>(),
    Command<&ListSkills>(),  Command<&RaiseSkill>(),  Command<&ResetSkills>(), Command<&GetChat>(),
};
