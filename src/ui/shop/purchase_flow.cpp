/*
 * Runs a shop from asking the server for its offers to sending a purchase. Show starts a group and
 * Ask posts the question; Refresh sets up the countdown, the refresh price and the timer that asks
 * again. When the list is filled, Propose puts an offer forward, while Choose takes the one the
 * player touched; Buy makes the last checks and sends the order. answer_ says how the latest
 * question stands, last_ remembers the offer to return to, and SHOPS holds what differs between
 * groups.
 */
#include "ui/shop/purchase_flow.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/progress/shop_rules.h"
#include "data/model/user_data.h"
#include "data/tables/rows/config.h"
#include "data/texts/data_string_converter.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "missions/guild_quest_manager.h"
#include "net/commands/shop.h"
#include "net/http_manager.h"
#include "ui/items/popups/item_buy_popups.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/countdown.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/window/shown.h"
#include "ui/popup/money_popups.h"
#include "ui/shop/cash_shop_buy_popup.h"
#include "ui/shop/cash_shop_item_list.h"
#include "ui/shop/cook_material_popup.h"
#include "ui/shop/recipe_popup.h"

COMPONENT(PurchaseFlow)

namespace {

using Data::ITEM_TYPE;
using Data::SHOP_GROUP;
using Data::UserData;
using enum Data::SHOP_GROUP;

// Who says what new offers cost before their time.
enum class RefreshPrice { None, Server, Settings };
// When the offers' time is up.
enum class TimeUp { NoTimer, Waits, AsksAgain };

// The defaults describe a shop without a timer or a paid refresh, so most rows of the table need
// only their group.
struct ShopTerms {
    SHOP_GROUP group;
    TimeUp timeUp = TimeUp::NoTimer;
    RefreshPrice refresh = RefreshPrice::None;
    bool tellsMissions = false;  // of an order, before it is answered
};
// A group needs a row here to be asked for by Show and to be bought from in Buy, except the one
// that Buy handles by itself.
constexpr ShopTerms SHOPS[] = {
    {SMITH, TimeUp::AsksAgain, RefreshPrice::Settings, true},
    {MATERIAL},
    {FINISHED, TimeUp::Waits, RefreshPrice::Server},
    {CONTRIBUTION, TimeUp::AsksAgain, RefreshPrice::Server, true},
    {RANDOM, TimeUp::AsksAgain, RefreshPrice::Server, true},
    {SPECIAL, TimeUp::NoTimer, RefreshPrice::None, true},
    {MONEY_SHOP},
    {SPECIAL_SHOP},
    {LIMITED_SHOP},
    {PACKAGE_SHOP},
    {STONE_SHOP},
    {NORMAL_HONOR_SHOP},
    {LIMITTED_HONOR_SHOP},
};
// Null for offers that follow from the tables alone.
const ShopTerms* TermsOf(SHOP_GROUP group) {
    const auto* shop = std::ranges::find(SHOPS, group, &ShopTerms::group);
    return shop != std::end(SHOPS) ? shop : nullptr;
}

// Null until the offers of the group are known. The pointer belongs to the user data, so it is
// fetched anew wherever it is needed.
const ShopData* KeptOffers(SHOP_GROUP group) {
    const auto* shop = UserData::Instance()._ShopList.Get(group);
    return shop ? shop->get() : nullptr;
}

// Something has been bought that is not sold without end.
bool HasLimitBegun(const ShopData& shop) {
    return std::ranges::any_of(shop.ShopItemList, [](const auto& entry) {
        // A negative maximum means no limit. With a maximum of 5 and 2 bought this is true; with
        // -1 it is false however many were bought.
        return entry.second.RemainCountMax >= 0 && entry.second.BuyCount > 0;
    });
}

struct Price {
    ITEM_TYPE type;
    int money;
};
// No value means that the shop cannot be refreshed for a price: it has no such terms, its offers
// are not known, or its settings row is missing. A value thus also proves that KeptOffers is not
// null.
std::optional<Price> RefreshPriceOf(SHOP_GROUP group) {
    const ShopTerms* terms = TermsOf(group);
    const ShopData* shop = KeptOffers(group);
    if (!terms || !shop || terms->refresh == RefreshPrice::None) return std::nullopt;
    if (terms->refresh == RefreshPrice::Server) return Price{shop->RefreshMoneyType, shop->RefreshPrice};
    const auto settings = FindRow(DataManager::Instance()._GlobalConfigureTable,
                                  &JsonData::GlobalConfigureTable::shopconfig, static_cast<int>(group));
    if (!settings) return std::nullopt;
    return Price{static_cast<ITEM_TYPE>(settings->m_btitemtype), settings->m_nbuymoney};
}

}  // namespace

void PurchaseFlow::Created() {
    // Takes away the mark but keeps last_, so a later Propose can still return to that offer.
    if (_BuyPopup) _BuyPopup->closed.Add({this, [this] { ShowChosen(0); }});
    if (_Tiles) _Tiles->filled.Add({this, &PurchaseFlow::Propose});
}

void PurchaseFlow::Shown() {
    Refresh();
    Propose();
}

void PurchaseFlow::Show(SHOP_GROUP group) {
    CloseOffers();
    last_ = 0;
    group_ = group;
    // Clears what the former shop left in answer_. It has to come before Ask, which sets the state
    // to awaited again.
    Answered();
    if (TermsOf(group)) Ask(group);
    Refresh();
}

void PurchaseFlow::Ask(SHOP_GROUP group) {
    // Set before the post, so that the state is right whenever the answer comes and the timer sees
    // at once that a question is out.
    answer_ = Answer::Awaited;
    HttpManager::SendPost(P_SHOP_ITEM_LIST{.shop_id = static_cast<int>(group)}, LoadingOption::Full,
                          {this, [this](const std::string&) { Answered(); }}, {this, &PurchaseFlow::Refused});
}

void PurchaseFlow::Refused() {
    answer_ = Answer::Refused;
    // Refresh would start the timer again, which Hidden has stopped, so a hidden shop leaves it to
    // Shown.
    if (Owner().IsShown()) Refresh();
    refused();
}

void PurchaseFlow::Retry() {
    if (answer_ == Answer::Refused) Ask(group_);
}

void PurchaseFlow::Refresh() {
    const ShopTerms* terms = TermsOf(group_);
    const ShopData* shop = KeptOffers(group_);
    const bool hasTimer = terms && shop && terms->timeUp != TimeUp::NoTimer;
    // After a refusal, of which the player has been told, the next question has time.
    const float pause = answer_ == Answer::Refused ? 60 : 1;
    // Runs even while no offers are known, so a first question that was refused is repeated as
    // well. A shop that only waits shows its countdown but does not ask by itself.
    if (terms && terms->timeUp == TimeUp::AsksAgain)
        CallEvery<&PurchaseFlow::ShopTimer>(pause, 1, TimeKind::Unscaled);
    else
        CancelCall<&PurchaseFlow::ShopTimer>();
    SetShown(_RefreshGroup, hasTimer);
    if (!hasTimer) return;
    if (const auto price = RefreshPriceOf(group_); price && _RefreshPrice)
        _RefreshPrice->ShowPrice(price->type, price->money);
    // The countdown takes a point in time, not a duration, and reckons it by the server's clock.
    if (_RefreshTimer)
        _RefreshTimer->Start(Data::GlobalData::Instance()->GetServerTime() + shop->RemainRefreshTime());
}

void PurchaseFlow::Hidden() {
    CloseOffers();
    CancelCall<&PurchaseFlow::ShopTimer>();
    if (_RefreshTimer) _RefreshTimer->Stop();
}

// Every second until the new offers have come, but one question at a time.
void PurchaseFlow::ShopTimer() {
    const ShopData* shop = KeptOffers(group_);
    // Offers that are not known count as expired. Without the check for an open question, each
    // second until the answer would send another one.
    if (!IsAsking() && (!shop || shop->RemainRefreshTime() <= TimeSpan())) Ask(group_);
}

void PurchaseFlow::Choose(const ShopItemInfo& offer) {
    if (ShopRules::IsRecipe(offer)) {
        // Set before Propose, which passes it on as the offer to prefer.
        last_ = offer.ShopIndex;
        Propose();
        if (_Materials) _Materials->Open(CookLabData(offer.ShopGroup, offer.ShopIndex));
        return;
    }
    if (ShopRules::IsSoldOut(offer)) {
        const ShopData* shop = KeptOffers(offer.ShopGroup);
        const bool isOver = shop && shop->RemainRefreshTime() <= TimeSpan();  // and its limits begin anew
        // A sold-out offer whose time is up is only out of date, so the shop is asked again
        // instead of refusing. While time remains, or when nothing is known of the shop, the
        // player is told.
        return isOver ? Ask(offer.ShopGroup)
                      : Tell("구매 실패", "아이템이 전부 판매되어 구매 할 수 없습니다.");
    }
    // A screen with this popup uses it for every purchase that is not a recipe, and no tile is
    // marked.
    if (_ItemBuyPopup) return _ItemBuyPopup->OpenHideInfo(offer, {this, &PurchaseFlow::BuyOne});
    if (!_BuyPopup) return;
    _BuyPopup->Open(offer, {this, &PurchaseFlow::Bought});
    ShowChosen(offer.ShopIndex);
}

void PurchaseFlow::Propose() {
    if (!_BuyPopup || !_Tiles) return;
    const ShopItemInfo* proposal = ShopRules::ProposalOf(_Tiles->Offers(), last_, wanted_);
    if (!proposal) return CloseOffers();
    if (!ShopRules::IsRecipe(*proposal)) {
        // A popup that already shows this offer is left alone when the list is filled again.
        if (!_BuyPopup->Shows(*proposal)) _BuyPopup->Appear(*proposal, {this, &PurchaseFlow::Bought});
    } else if (_Recipe) {
        // last_ is read when the button is pressed, not now; by then ShowChosen below has set it
        // to this recipe. Choose then acts as if its tile were touched.
        _Recipe->Appear(CookLabData(proposal->ShopGroup, proposal->ShopIndex),
                        {this, [this](const CookLabData&) { _Tiles->Choose(last_); }});
    }
    ShowChosen(proposal->ShopIndex);
}

void PurchaseFlow::ShowChosen(int shopIndex) {
    // 0 only takes the mark away; the last real offer stays remembered.
    if (shopIndex > 0) last_ = shopIndex;
    if (_Tiles) _Tiles->Select(shopIndex);
    SetShown(_Idle, shopIndex == 0 && !IsAsking());  // what comes then takes its place
}

void PurchaseFlow::CloseOffers() {
    if (_BuyPopup) _BuyPopup->Vanish();
    if (_Recipe) _Recipe->Vanish();
    ShowChosen(0);
}

// Whoever has bought something may want more of it.
void PurchaseFlow::Bought(const ShopItemInfo& offer, int count) {
    Buy(offer, count);
    // The offers may still be those from before the purchase, as Buy does not wait for the answer.
    // Once the list is filled anew, Propose runs again.
    Propose();
}

bool PurchaseFlow::CanPay(const ShopItemInfo& offer, int count) const {
    // Index 0 means an ordinary currency, whose check also tells the player what is missing. Any
    // other index is an item that serves as money, and its stock is compared: 29 owned at a price
    // of 30 is refused.
    if (offer.MoneyIndex == 0)
        return DataStringConverter::MoneyCheckPopup(offer.MoneyType, ShopRules::PriceOf(offer, count));
    const auto owned = UserData::Instance().GetItemUsingIdx(offer.MoneyIndex);
    if (owned && owned->cnt >= ShopRules::PriceOf(offer, count)) return true;
    // The name comes from the tables because the player may own none of it. Without a row the
    // purchase still fails, but silently.
    if (const auto row =
            DataStringConverter::GetTableData<TableDataBase>(ITEM_TYPE::ETC_MATERIAL, offer.MoneyIndex))
        Notices::ShowRefusal(row->GetName() + DisplayText("이(가) 부족합니다."));
    return false;
}

void PurchaseFlow::Buy(const ShopItemInfo& offer, int count) {
    if (offer.MoneyType == ITEM_TYPE::REAL_CASH)
        return Tell("구매 실패", "이 상품은 여기에서 구매할 수 없어요.");
    if (!CanPay(offer, count)) return;
    const int shop = static_cast<int>(offer.ShopGroup);
    Log::Info("Buy Item : ", offer.ShopIndex, " Count : ", count);
    // Has a command of its own and no row in SHOPS, so it must be handled before the terms are
    // looked up.
    if (offer.ShopGroup == DAILT_COOK_SHOP)
        return HttpManager::SendPost(
            P_SHOP_BUFF_ITEM_BUY{.shop_id = shop, .item_sidx = offer.ShopIndex, .buy_cnt = count},
            LoadingOption::Full);
    // Points into the constant table, so the handler of a refusal can still use it after this
    // function has returned.
    const ShopTerms* terms = TermsOf(offer.ShopGroup);
    if (!terms) return;
    // Anything but 0 stops the purchase before it is sent.
    if (UserData::Instance().CanBuyItem(offer.TargetItemType, true, count) != 0) return;
    // Refused: others were faster, or the offers have changed, so the player is to see what there is now.
    HttpManager::SendPost(P_SHOP_ITEM_BUY{.shop_id = shop, .item_sidx = offer.ShopIndex, .buy_cnt = count},
                          LoadingOption::Full, {}, {this, [this, terms] { Ask(terms->group); }});
    if (terms->tellsMissions) GuildUI::GuildQuestManager::ItemBuyCheck(offer.ShopGroup, offer);
}

void PurchaseFlow::BtnShopRefresh() {
    const auto price = RefreshPriceOf(group_);
    if (!price) return;
    // Cannot be null here, since RefreshPriceOf gives a price only for offers that are known.
    const ShopData& shop = *KeptOffers(group_);
    const bool isSame = ShopRules::KeepsGoods(shop);
    // With the same goods and no limit used up, a refresh would cost something and change nothing.
    if (isSame && !HasLimitBegun(shop)) return Refuse("물건이 아직 다 있어서 갱신해도 그대로예요.");
    const std::string question = isSame ? "물건은 그대로이고, 산 만큼만 다시 채워져요.\n갱신 하시겠습니까?"
                                 : _RefreshQuestion ? "상점 품목을 갱신 하시겠습니까?"
                                                    : "크리스탈을 사용하여 갱신 하시겠습니까?";
    // This popup is given the price along with the question. Without it, the money is checked
    // first and a general question shows the price as its subject.
    if (_RefreshQuestion)
        return _RefreshQuestion->Open("상점 리스트 갱신 하기", question, "갱신하기", price->type,
                                      price->money, {this, &PurchaseFlow::RefreshOk});
    if (!DataStringConverter::MoneyCheckPopup(price->type, price->money)) return;
    AskAbout({Subject(price->type, 0, Format("{0:n0}", price->money))}, "상점 리스트 갱신하기", question,
             {this, &PurchaseFlow::RefreshOk});
}

void PurchaseFlow::RefreshOk() {
    // Takes the group shown at the moment of the answer, not one stored with the question.
    HttpManager::SendPost(P_SHOP_REFRESH_ITEM_LIST{.shop_id = static_cast<int>(group_)}, LoadingOption::Full);
}
