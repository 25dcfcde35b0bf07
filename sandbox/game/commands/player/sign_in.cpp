// The way in: choice of the server, registration, login, and the new character.

#include <algorithm>

#include "core/kinds.h"
#include "data/model/progress/guild_skill_rules.h"
#include "data/tables/find_row.h"
#include "data/tables/guide_steps.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/quests.h"
#include "data/tables/static_tables.h"
#include "net/commands/guild.h"
#include "net/commands/user.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/gifts.h"
#include "sandbox/game/rules/goods/books.h"
#include "sandbox/game/rules/levels.h"
#include "sandbox/game/rules/quests.h"
#include "sandbox/game/rules/rivals.h"
#include "sandbox/game/rules/tour.h"

namespace {

using JsonData::GlobalConfigureTable;

constexpr std::string_view SERVERS[] = {Data::GlobalData::KOREA_SERVER_NAME,
                                        Data::GlobalData::GLOBAL_SERVER_NAME};

void CheckName(const GameVisit& visit, const std::string& name) {
    const auto players = visit.world.Players();
    const bool isTaken = std::ranges::any_of(players, [&](const GameAccount* player) {
        return player->uuid != visit.me.uuid && player->user.name == name;
    });
    if (name.empty() || isTaken) Refuse("the name is empty or taken", ERR_DUP_NICKNAME);
}

P_GET_MYSERVER_RESULT GetMyServer(GameVisit& visit, const P_GET_MYSERVER& ask) {
    P_GET_MYSERVER_RESULT result;
    result.servers.emplace();
    for (std::string_view name : SERVERS)
        if (const auto row =
                FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::OperConfig, name))
            (*result.servers)[name] = row->strValue;
    result.server = !visit.me.server.empty() ? visit.me.server : SERVERS[ask.lang == "KO" ? 0 : 1];
    return result;
}

void SetServer(GameVisit& visit, const P_SET_SERVER_SEL& ask) {
    if (std::ranges::find(SERVERS, ask.server) == std::end(SERVERS))
        Refuse("there is no such server", ERR_PARAMS);
    visit.me.server = ask.server;
    visit.me.user.name = visit.me.NameOn(ask.server);
}

void Register(GameVisit& visit, const P_USER_REGISTER& ask) {
    GameAccount& me = visit.me;
    if (me.isRegistered) return;
    me.isRegistered = true;
    me.user.uuid = me.uuid;
    me.user.cidx = visit.world.NewCharacter();
    me.user.reg_date = GameVisit::Date(visit.Today());
    me.user.device_type = ask.deviceType;
    me.user.link_type = ask.linkType;
    me.lastIdx = me.user.cidx * 1'000'000;
}

// The table of levels may have become cheaper since the player was here last. The client reports the
// summoner's own level.
void TakeNewLevels(GameVisit& visit) {
    EarnExp(visit, 0);
    for (P_PET_LIST_INFO& pet : visit.me.pets) {
        EarnPetExp(visit, pet, 0);
        pet.lv = std::max(pet.lv, PetLevel(visit, pet));
    }
}

// Those of the guild that have left their table. What they have cost comes back.
void ForgetGoneSkills(GameVisit& visit) {
    const auto& table = visit.tables._GuildSkillTable->guildskillpassive;
    std::erase_if(visit.me.guildSkills,
                  [&](const GuildSkillList& skill) { return !table.contains(skill.skill_sidx); });
    int64_t price = 0;
    for (const GuildSkillList& skill : visit.me.guildSkills)
        price += GuildSkillRules::PriceOfLevels(*table.Get(skill.skill_sidx), 0, skill.lv);
    P_USER_GET_USER_INFO_RESULT_INFO& user = visit.me.user;
    const int back = std::max(user.guild_skill_point_used - static_cast<int>(price), 0);
    user.guild_skill_point_used -= back;
    user.guild_skill_point += back;
}

P_USER_LOGIN_RESULT Login(GameVisit& visit, const P_USER_LOGIN& ask) {
    GameAccount& me = visit.me;
    if (!me.isRegistered) Refuse("the player is new here", ERR_NOT_FOUND_USER);
    me.rnd += visit.Roll(1, 1000);
    me.user.device_type = ask.deviceType;
    me.user.link_type = ask.linkType;
    ++me.user.login_cnt;
    me.seen = 0;
    LoseOpenFight(visit);
    TakeNewCounts(visit);
    CountUnreported(visit);
    TakeNewLevels(visit);
    ForgetGoneSkills(visit);
    FindPlaceInStory(visit);
    BeginTour(visit);
    return {.rnd = std::to_string(me.rnd), .info = me.user};
}

void PackFirstBag(GameVisit& visit) {
    ItemList gained;
    for (const auto& [row, count] : FIRST_BAG) visit.Give(row, count, gained);
    visit.me.bag.equip.front().isEquip = 1;
    NewBook(visit, FIRST_BOOK);
    NewBook(visit, FIRST_SKILL);
    SkillItem& skill = visit.me.bag.skill_book.back();
    skill.isLearn = 1;
    skill.slot = 2;
    std::vector<MailItem> welcome;
    for (const auto& [row, count] : FIRST_MAIL) welcome.push_back({row, count});
    visit.Mail(MailKind::Welcome, std::move(welcome));
}

P_USER_CREATE_CHAR_RESULT CreateCharacter(GameVisit& visit, const P_USER_CREATE_CHAR& ask) {
    P_USER_GET_USER_INFO_RESULT_INFO& user = visit.me.user;
    if (user.reg_status > 0) Refuse("there is a character already", ERR_CHARACTER_ALREADY_CREATE);
    CheckName(visit, ask.name);
    const auto limits = FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::costconfig, 1);
    const auto smithy = FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::shopconfig,
                                static_cast<int>(Data::SHOP_GROUP::SMITH));
    user.name = ask.name;
    user.sex = ask.sex;
    user.hairstyle = ask.hairStyle;
    user.haircolor = ask.hairColor;
    user.lv = 1;
    user.gold = 5000;
    user.cristal1 = 300;
    user.action_point = OrEmpty(limits)->m_nactiop;
    user.foodfull = OrEmpty(limits)->m_nhungerp;
    user.STR = user.ITL = user.CON = user.AGI = user.DEF = FIRST_STAT;
    user.pvp_ticket = 10;
    user.incubator = 1;
    user.blacksmith_shop_slot = OrEmpty(smithy)->m_bdefaultslot;
    user.reg_status = 1;
    user.tutorial_proc = GuideStep::FIRST_PATH;
    visit.me.canCook = false;
    PackFirstBag(visit);
    BeginDay(visit);
    OpenQuests(visit, Data::QUEST_GROUP::MAIN);
    OpenQuests(visit, Data::QUEST_GROUP::ASSIGNMENT);
    DrawSubQuests(visit);
    return {.name = ask.name};
}

void CheckNickname(GameVisit& visit, const P_USER_CHECK_NICKNAME& ask) {
    CheckName(visit, ask.name);
}
void SetName(GameVisit& visit, const P_USER_SET_NAME& ask) {
    CheckName(visit, ask.name);
    visit.me.user.name = ask.name;
}
void ChangeLook(GameVisit& visit, const P_USER_CHANGE_CHAR& ask) {
    visit.me.user.hairstyle = ask.hairStyle;
    visit.me.user.haircolor = ask.hairColor;
}

}  // namespace

const GameCommands SIGN_IN_COMMANDS{
    Command<&GetMyServer>(),     Command<&SetServer>(),     Command<&Register>(), Command<&Login>(),
    Command<&CreateCharacter>(), Command<&CheckNickname>(), Command<&SetName>(),  Command<&ChangeLook>(),
};
