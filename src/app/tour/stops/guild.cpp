/*
 * Visits the guild's quests, skills, donations and shop in turn, coming back to its main window
 * with TopBack after each. Where the guild's people speak, FollowGuide gets past their words
 * before the next touch. Most steps are touches by name, but the donation looks up its item in the
 * list, and one popup is opened by a direct call.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/guide.h"
#include "app/tour/player.h"
#include "ui/items/list/item_list_view.h"
#include "ui/pieces/price_label.h"
#include "ui/popup/popup_panel.h"

void Tour::LookAtGuild(Player& player, const LookAfter& look) {
    player.Touch("TownGuild");
    look("GuildMain", "guild", SOON);
    player.Touch("GuildQuest");
    look("TourDialog", "guild-main-quest", SOON);
    FollowGuide(player);
    look("GuildQuestMain", "guild-quests", SOON);
    player.Touch("Quests/0/TakeReward");
    FollowGuide(player);  // what the guild's master says to it
    look("GuildQuestReward", "guild-main-quest-reward", SOON);
    player.Touch("RewardOk");
    FollowGuide(player);
    player.Touch("DAILY");
    look("GuildQuestMain", "guild-quests-daily", SOON);
    player.Touch("SUB");
    look("GuildQuestMain", "guild-quests-sub", SOON);
    player.Touch("NewQuests");
    look("QuestReset", "guild-quests-new", SOON);
    player.Touch("QuestReset/Cancel");
    // Whether a quest on this page is finished is not certain, so the reward is taken only if it
    // is offered.
    if (player.Sees("Quests/0/TakeReward")) {
        player.Touch("Quests/0/TakeReward");
        look("GuildQuestReward", "guild-quests-reward", SOON);
        player.Touch("RewardOk");
    }
    player.Touch("TopBack");
    player.Touch("GuildSkill");
    look("GuildSkillMain", "guild-skills", SOON);
    player.Touch("5100401");
    look("SkillLevelUp", "guild-skill-learned", SOON);
    player.Touch("KeepLevel");
    player.Touch("BuyPoints");
    look("SkillPointBuy", "guild-skill-points", SOON);
    player.Touch("NoPoints");
    // The same skill as above, held for a second: a short touch leads to SkillLevelUp, a long one
    // to the details.
    player.Touch("5100401", 1);
    look("GuildSkillDetail", "guild-skill-details", SOON);
    player.Touch("5101801", 1);
    look("GuildSkillDetail", "guild-skill-closed", SOON);
    player.Touch("TopBack");
    player.Touch("GuildDonate");
    player.Touch("MATERIAL");
    // FindObject below does not wait as Touch does, so the list gets time to appear first.
    player.Pass(SOON);
    // First() gives null for an empty list, which is turned into a Stuck with its reason before
    // the name is read.
    const ItemPortrait* first = World::Current().FindObject("Owned")->Get<ItemListView>()->First();
    if (!first) throw Player::Stuck("there is nothing to donate");
    player.Touch("Owned/" + first->Owner().Name());
    look("HowMany", "guild-donation-count", SOON);
    player.Touch("Max");
    player.Touch("ItemCountOk");
    look("GuildDonateMain", "guild-donation", SOON);
    player.Touch("Donate");
    look("PopupOkCancel", "guild-donation-asked", SOON);
    player.Touch("Ok");
    look("DonateResult", "guild-donation-thanks", SOON);
    player.Touch("ResultOk");
    // Opened by a direct call instead of a touch.
    PopupPanel::current->ShowDonatePointBuy();
    // The popup can be there before its prices. The wait ends when PayGold exists and has a
    // PriceLabel below it; testing pay first keeps a missing object from being used.
    player.Until("the prices", [] {
        const Object* pay = World::Current().FindObject("PayGold");
        return pay && pay->GetBelow<PriceLabel>();
    });
    look("DonatePointBuy", "guild-points-for-money", SOON);
    player.Touch("DonatePointBuy/Close");
    player.Touch("TopBack");
    player.Touch("GuildShop");
    look("GuildShopMain/0", "guild-shop", SOON);
    // Held for a second to open the details; the short touch on an offer further down leads to the
    // BuySheet.
    player.Touch("Offers/1", 1);
    look("ItemDetail", "guild-shop-details", SOON);
    player.Touch("TAB_SPECIAL");
    look("GuildShopMain/0", "guild-shop-special", SOON);
    player.Touch("TAB_RANDOM");
    player.Pass(SOON);
    player.Touch("Offers/0");
    look("BuySheet", "guild-shop-buying", SOON);
    // The first step leaves the shop, the second the guild.
    player.Touch("TopBack");
    player.Touch("TopBack");
}
