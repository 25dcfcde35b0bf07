/*
 * Applies the server's answers about guild donations, donation and skill points, and guild skills.
 * The table at the end ties each protocol to its handler. Handlers write what came into the shared
 * User() and Global() data, and some then raise a signal or follow up with another request.
 * Handlers bear the names of the request types, so those are written with a leading :: here.
 */
#include "net/commands/guild.h"

#include "engine/scene/world.h"
#include "handlers/steps.h"
#include "net/commands/item.h"
#include "signals/guild.h"

// Donations, contribution points and guild skills.
namespace MessageProc::Guild {

namespace {

// Battles donate what they drop, so some of it may never have been in the bag. Missions ask for what the
// player gives away, not for that.
void P_ITEM_CONTRIBUTE_GUILD(const P_ITEM_CONTRIBUTE_GUILD_RESULT& answer,
                             const ::P_ITEM_CONTRIBUTE_GUILD& request) {
    int64_t donated = 0;
    for (const ItemListInfo& item : request.contributeItem) {
        const int64_t key = KeyOf(item.item_idx, item.item_sidx);
        // Asked before TakeItem, which could make the last of an item look as if it had never been
        // owned. Giving 3 of an owned item and 2 of one not in the bag counts 3.
        if (User().CountOf(key) > 0) donated += item.item_cnt;
        TakeItem(key, item.item_cnt);
    }
    if (donated > 0) GuildQuestManager::DonateCheck(donated);
    if (!answer.user_info) return;
    // Read before the new user info is applied, so the signal carries the gain: from 120 to 150 it
    // raises 30.
    const int64_t before = Global().contributePoint;
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    if (World::Current().ActiveScene() == "Lobby")
        GuildDonateMainSignals::ShowDonateItemPoint.Raise(Global().contributePoint - before);
}

void P_BUY_DONATE_POINT(const P_BUY_DONATE_POINT_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    // Asks for the price again after the purchase, in the same kind of money.
    Follow(::P_GET_DONATE_POINT_INFO{.money_type = answer.money_type});
}

void P_GET_DONATE_POINT_INFO(const P_GET_DONATE_POINT_INFO_RESULT& answer) {
    const auto money = static_cast<Data::ITEM_TYPE>(answer.money_type);
    // Any other kind of money changes neither price, yet the popup is still refreshed.
    if (money == Data::ITEM_TYPE::GOLD) Global().DonationByGold = answer.price;
    if (money == Data::ITEM_TYPE::CRISTAL) Global().DonationByCristal = answer.price;
    DonatePointBuyPopupSignals::RefreshDonateBuy.Raise();
}

void P_BUY_SKILL_POINT(const P_BUY_SKILL_POINT_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    GuildSkillMainSignals::RefreshRemainSkillPoint.Raise();
}

void P_BUY_SKILL_POINT_INFO(const P_BUY_SKILL_POINT_INFO_RESULT& answer) {
    Global().BuySkillPoint = answer.now_acc_cnt;
}

void P_GUILD_SKILL_LIST(const P_GUILD_SKILL_LIST_RESULT& answer) {
    OrderedMap<int, int> levels;
    for (const GuildSkillList& skill : answer.guild_skill_list) levels[skill.skill_sidx] = skill.lv;
    User().UpdataGuildSkillList(levels);
}

void P_GUILD_SKILLUP(const P_GUILD_SKILLUP_RESULT& answer) {
    // The user info is applied even when the answer names no skill.
    if (answer.skill_info) {
        OrderedMap<int, int> levels;
        levels[answer.skill_info->skill_sidx] = answer.skill_info->lv;
        User().UpdataGuildSkillList(levels);
    }
    SetUserInfo(answer.user_info, TELL_MISSIONS);
}

void P_GUILD_RESET_SKILL(const P_GUILD_RESET_SKILL_RESULT& answer) {
    User()._GUildSkillData.clear();
    User().UpdataGuildSkillList({});
    SetUserInfo(answer.user_info, TELL_MISSIONS);
}

// Only the donation handler also takes the request, because the items given away are read from
// there.
const AnswerHandlers handlers{
    {HttpProtocol::P_ITEM_CONTRIBUTE_GUILD, &P_ITEM_CONTRIBUTE_GUILD},
    {HttpProtocol::P_BUY_DONATE_POINT, &P_BUY_DONATE_POINT},
    {HttpProtocol::P_GET_DONATE_POINT_INFO, &P_GET_DONATE_POINT_INFO},
    {HttpProtocol::P_BUY_SKILL_POINT, &P_BUY_SKILL_POINT},
    {HttpProtocol::P_BUY_SKILL_POINT_INFO, &P_BUY_SKILL_POINT_INFO},
    {HttpProtocol::P_GUILD_SKILL_LIST, &P_GUILD_SKILL_LIST},
    {HttpProtocol::P_GUILD_SKILLUP, &P_GUILD_SKILLUP},
    {HttpProtocol::P_GUILD_RESET_SKILL, &P_GUILD_RESET_SKILL},
};

}  // namespace

}  // namespace MessageProc::Guild
