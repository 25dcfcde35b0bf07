/*
 * Handles the answers of the shops: offer lists, refreshes, purchases, the cook buff and smith
 * slots. The SHOPS table maps a shop group to the signal that redraws its screen, and the handlers
 * find their shop there through FindShop. A purchase is the longest path: goods and user info are
 * applied first, then the answer decides whether the player sees a mail notice, the goods or the
 * money gained. The order matters, since the balance from before the purchase is needed at the
 * end.
 */
#include <algorithm>

#include "data/looks/look.h"
#include "data/tables/rows/bases.h"
#include "data/texts/data_string_converter.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "handlers/steps.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "signals/battle.h"
#include "signals/craft.h"
#include "signals/guild.h"
#include "signals/interface.h"
#include "signals/roster.h"
#include "ui/notices/refuse.h"
#include "ui/popup/popup_panel.h"

// Every shop, told apart by its group, and the cook buff.
namespace MessageProc::Shops {

namespace {

using enum Data::SHOP_GROUP;

// Ties a shop group to its screen. Several groups can share one signal, as the five cash shop
// groups do, so raising it redraws the screen and not a single tab.
struct Shop {
    Data::SHOP_GROUP group;
    Signal<>* refresh;
    // True unless a row says otherwise; the two honor shops turn it off, and a refresh answer does
    // not replace their offers.
    bool isRefreshed = true;  // new offers can be bought
};
constexpr Shop SHOPS[] = {
    {SMITH, &SmithShopMainSignals::RefreshSmithShop},
    {MATERIAL, &CookLabMainSignals::RefreshCookLab},
    {FINISHED, &CookLabMainSignals::RefreshCookLab},
    {CONTRIBUTION, &GuildShopMainSignals::RefreshGuildShop},
    {RANDOM, &GuildShopMainSignals::RefreshGuildShop},
    {SPECIAL, &GuildShopMainSignals::RefreshGuildShop},
    {MONEY_SHOP, &CashShopMainSignals::RefreshCashShop},
    {SPECIAL_SHOP, &CashShopMainSignals::RefreshCashShop},
    {LIMITED_SHOP, &CashShopMainSignals::RefreshCashShop},
    {PACKAGE_SHOP, &CashShopMainSignals::RefreshCashShop},
    {STONE_SHOP, &CashShopMainSignals::RefreshCashShop},
    {NORMAL_HONOR_SHOP, &ColosseumShopMainSignals::RefreshColosseumShop, false},
    {LIMITTED_HONOR_SHOP, &ColosseumShopMainSignals::RefreshColosseumShop, false},
};
const Shop* FindShop(int group) {
    // The group comes from the server as a plain int. A number that is not in the table gives
    // null, which the callers have to check.
    const auto* shop = std::ranges::find(SHOPS, static_cast<Data::SHOP_GROUP>(group), &Shop::group);
    return shop != std::end(SHOPS) ? shop : nullptr;
}

void P_SHOP_ITEM_LIST(P_SHOP_ITEM_LIST_RESULT answer) {
    const Shop* shop = FindShop(answer.shop_ConfigInfo.m_nshopgroup);
    if (!shop) return;
    // The list is moved out of the answer, which is why the handler takes it by value.
    User().UpdateShopItem(answer.shop_ConfigInfo, std::move(answer.list), answer.left_Time);
    shop->refresh->Raise();
}

void P_SHOP_REFRESH_ITEM_LIST(P_SHOP_REFRESH_ITEM_LIST_RESULT answer) {
    const Shop* shop = FindShop(answer.shop_ConfigInfo.m_nshopgroup);
    if (shop && shop->isRefreshed) {
        // A fresh list starts with the full refresh time from the shop's config, where
        // P_SHOP_ITEM_LIST uses the time left.
        User().UpdateShopItem(answer.shop_ConfigInfo, std::move(answer.list),
                              answer.shop_ConfigInfo.m_nrefreshtime);
        shop->refresh->Raise();
    }
    // Applied even for a shop that is unknown or not refreshable, so that the player's record
    // still follows the answer.
    SetUserInfo(answer.user_info, TELL_MISSIONS);
}

// Answers the key of what was bought.
int64_t ShowBought(const ItemBase& item, int count) {
    // The row is needed for its name alone; without one the message has an empty name, but the
    // gain is still shown.
    const auto row = DataStringConverter::GetTableData<TableDataBase>(
        static_cast<Data::ITEM_TYPE>(item.GetItemTypeToSidx()), item.sidx);
    Gains gains;
    gains[item.GetUIdx()] = count;
    ShowGains("구매 완료",
              Format(DisplayText("{0}을(를) 구매하였습니다."), row ? row->GetName() : std::string()), gains);
    return item.GetUIdx();
}

// With what came on top; `before` is what the player had of it.
void ShowBoughtMoney(const BuyItemInfo& offer, int64_t before) {
    const auto kind = static_cast<Data::ITEM_TYPE>(offer.m_btitemtype);
    // Goods that are no kind of money are left to ShowBought, and without a current popup panel
    // there is nowhere to show the amount.
    if (kind >= Data::ITEM_TYPE::MONEY_TYPE_MAX || !PopupPanel::current) return;
    const std::string name = LookOf(kind, offer.m_nitemidx).value_or(Look()).name;
    PopupPanel::current->ShowGetMoney(DisplayText("구매 완료"),
                                      Format(DisplayText("{0}을(를) 구매하였습니다."), name), kind,
                                      User().BalanceOf(kind) - before);
}

void P_SHOP_ITEM_BUY(const P_SHOP_ITEM_BUY_RESULT& answer) {
    const auto kind = static_cast<Data::ITEM_TYPE>(answer.item_info ? answer.item_info->m_btitemtype : 0);
    // Has to be read before SetUserInfo below changes the balance. ShowBoughtMoney subtracts it to
    // find the amount received, bonus included: 100 before and 650 after shows 550.
    const int64_t before = User().BalanceOf(kind);
    ApplyStacks(answer.stack_item, TELL_MISSIONS);
    ApplyEquip(answer.equip_info, TELL_MISSIONS);
    ApplyPetEquip(answer.pet_equip_item, TELL_MISSIONS);
    if (answer.limit_info) User().UpdateShopItemCount(*answer.limit_info);
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    SummonerInfoTapSignals::RefreshListView.Raise();
    if (answer.send_mail > 0) AskForMail();
    // The changes above hold without an offer, but the event, the redraw and the popup all need
    // its details.
    if (!answer.item_info) return;

    const BuyItemInfo& offer = *answer.item_info;
    SendEvent("shop_item_buy", {{"item_sidx", std::to_string(offer.m_nitemidx)},
                                {"item_buy_cnt", std::to_string(offer._buy_cnt)}});
    if (const Shop* shop = FindShop(offer.m_nshopgroup)) shop->refresh->Raise();
    // Goods sent by mail are not in the inventory yet, so the player is pointed to the mailbox and
    // the popups and the quest check below are skipped.
    if (answer.send_mail > 0) return Tell("reward28/002", "구매한 상품을 메일함에서 수령해 주세요.");

    int64_t bought = 0;
    // Stacks are counted in pieces: 10 in an offer bought 3 times makes 30. Equipment below is
    // counted by the number of purchases. The product is made in double so that the int
    // multiplication cannot overflow.
    const int pieces = ToInt(static_cast<double>(offer.m_nitemcnt) * offer._buy_cnt);
    if (answer.stack_item) bought = ShowBought(*answer.stack_item, pieces);
    if (answer.equip_info) bought = ShowBought(*answer.equip_info, offer._buy_cnt);
    if (answer.pet_equip_item) bought = ShowBought(*answer.pet_equip_item, offer._buy_cnt);
    // A key of 0 means that no item came with the answer, so the purchase is taken to be money.
    if (bought == 0) ShowBoughtMoney(offer, before);
    if (const auto item = User().GetItem(bought)) GuildQuestManager::ShopCheck(item.get());
}

void SetCookBuff(const std::optional<BuffInfo>& buff) {
    // A missing buff, or one with a negative time left, is replaced by a blank BuffInfo, which
    // clears the old one. A time of exactly 0 is still passed on as it came.
    Global().UpdateCookBuff(buff && buff->nLeftTime >= 0 ? *buff : BuffInfo());
}

void P_SHOP_BUFF_ITEM_BUY(const P_SHOP_BUFF_ITEM_BUY_RESULT& answer) {
    ApplyStacks(answer.stack_info, SILENTLY);
    SetCookBuff(answer.buff_info);
    // The instance can be null, in which case the check is not sent but the screen is still
    // refreshed.
    if (HttpManager* requests = HttpManager::Instance()) requests->SendCookBuffCheck();
    CookLabMainSignals::RefreshCookLab.Raise();
}

void P_GET_BUFF_INFO(const P_GET_BUFF_INFO_RESULT& answer) {
    SetCookBuff(answer.buff_info);
    Raise(CookLabMainSignals::RefreshCookLab, PlayerGroupSignals::RefreshBuffIcon);
}

void P_USER_BUY_SMITH_SLOT(const P_USER_BUY_SMITH_SLOT_RESULT& answer) {
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    SmithShopMainSignals::RefreshSmithShopSlot.Raise();
}

const AnswerHandlers handlers{
    {HttpProtocol::P_SHOP_ITEM_LIST, &P_SHOP_ITEM_LIST},
    {HttpProtocol::P_SHOP_REFRESH_ITEM_LIST, &P_SHOP_REFRESH_ITEM_LIST},
    {HttpProtocol::P_SHOP_ITEM_BUY, &P_SHOP_ITEM_BUY},
    {HttpProtocol::P_SHOP_BUFF_ITEM_BUY, &P_SHOP_BUFF_ITEM_BUY},
    {HttpProtocol::P_GET_BUFF_INFO, &P_GET_BUFF_INFO},
    {HttpProtocol::P_USER_BUY_SMITH_SLOT, &P_USER_BUY_SMITH_SLOT},
};

}  // namespace

}  // namespace MessageProc::Shops
