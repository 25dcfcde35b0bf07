/*
 * Shows a panel over the lobby with tabs of the player's items and one button for each sample
 * popup. OpenOverLobby loads the layout, makes the panel if there is none and opens it; Created
 * then has built the buttons from PIECES, and a click looks its sample up by name and runs it.
 * Several samples take the first cell of the shown tab from manager_ and do nothing if there is
 * none. They work on the signed-in player's data, and Lock sends a real request.
 */
#include "screens/devtools/kit/kit_gallery.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/grid.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "screens/devtools/kit/kit_list_mgr.h"
#include "ui/items/popups/item_buy_popups.h"
#include "ui/items/popups/item_select_popup.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/popup/popup_panel.h"

COMPONENT(KitGallery)

namespace {

using Data::ITEM_TYPE;
using Data::UserData;

// The name is both the button's caption and the key that OnOpen searches for. It must be unique,
// because that search doesn't stop at the first match and would run both samples.
constexpr KitGallery::Sample PIECES[] = {
    {"sell", [](KitGallery& kit) { kit.Sell(); }},
    {"lock", [](KitGallery& kit) { kit.Lock(); }},
    {"buy", [](KitGallery& kit) { kit.Buy(false); }},
    {"buy unseen", [](KitGallery& kit) { kit.Buy(true); }},
    {"bought", [](KitGallery& kit) { kit.ShowBought(); }},
    {"result", [](KitGallery& kit) { kit.ShowResult(); }},
    {"gains", [](KitGallery& kit) { kit.ShowGains(); }},
    {"pets", [](KitGallery& kit) { kit.ShowPets(); }},
    {"choice", [](KitGallery& kit) { kit.OpenBox(); }},
};

// Indexed by the value of KitTab, so the order must follow that enum and each of its tabs needs an
// entry.
constexpr ItemTab SHOWN[] = {ItemTab::WEAPON, ItemTab::ARMOR,    ItemTab::ACCESSORY, ItemTab::PET_EQUIP,
                             ItemTab::CONSUM, ItemTab::MATERIAL, ItemTab::SKILL};

}  // namespace

void KitGallery::OpenOverLobby() {
    // Shared with the callback, because loading may finish after this function has returned and
    // the map must still exist then.
    const auto loaded = std::make_shared<AssetMap>();
    AssetBundleManager::Instance()->LoadNeededAsset(
        {{"ui/kit", "KitGallery", AssetKind::Template}}, loaded,
        [loaded](bool isMissing) {
            if (isMissing) return;
            // Created sets current, so a later call finds the panel there and only opens it again.
            if (!current)
                Object::Instantiate(
                    *std::static_pointer_cast<const Template>(loaded->at("KitGallery").object));
            World::Current().Find<KitGallery>(true)->Open(true);
        },
        false);
}

void KitGallery::Created() {
    current = this;
    // ShowTab and the samples use both components unchecked, so the layout must carry them on this
    // same object.
    list_ = Owner().Get<ItemListView>();
    manager_ = Owner().Get<KitListMgr>();
    for (const Sample& sample : PIECES) {
        Object& made = Object::Instantiate(*button, &_Buttons->Owner());
        made.SetName(std::string(sample.name));
        if (auto* caption = made.Get<ButtonFace>()) caption->SetText(std::string(sample.name));
        // Captures the name and not the loop's reference; OnOpen then finds the entry in the table
        // again.
        TouchArea::On(made).click.Add({this, [this, name = sample.name](Object&) { OnOpen(name); }});
    }
}

void KitGallery::OnOpen(std::string_view name) {
    for (const Sample& sample : PIECES)
        if (sample.name == name) sample.open(*this);
}

void KitGallery::Refresh() {
    // Lists are filled by ShowTab, which the tab bar calls with the chosen tab.
    _Tabs->Open<KitTab>({this, &KitGallery::ShowTab});
}

void KitGallery::ShowTab(KitTab tab) {
    const ItemTab shown = SHOWN[static_cast<size_t>(tab)];
    list_->SetMaxCount(Data::GlobalData::Instance()->MAX_EQUIP_ITEM);
    list_->InitListView(shown);
    // The manager has to follow the same tab as the list, since First, on which the samples
    // depend, is asked of it.
    manager_->Follow(shown);
}

std::string KitGallery::FirstCell() const {
    const ItemPortrait* first = manager_->First();
    return first ? first->Owner().Name() : "";
}

void KitGallery::Sell() {
    manager_->ShowSellPopup();
}

void KitGallery::Lock() {
    const ItemPortrait* first = manager_->First();
    // A cell can be there without item data, and the item is dereferenced right below.
    if (!first || !first->ItemData) return;
    const auto& item = *first->ItemData;
    // Toggles the lock: a locked item asks for UNLOCK, any other for LOCK. The item's own flag
    // isn't touched here.
    HttpManager::SendPost(P_ITEM_LOCK{.item_idx = item.idx,
                                      .item_sidx = item.sidx,
                                      .LOCK = item.isLock ? LOCK_TYPE::UNLOCK : LOCK_TYPE::LOCK},
                          LoadingOption::Small);
}

void KitGallery::Buy(bool isHidden) {
    const ItemPortrait* first = manager_->First();
    if (!first) return;
    ShopItemInfo offer;
    // The offer is made up: the first cell's item for 12,500 gold, whatever it costs elsewhere.
    // The flag changes both the shop group and the way the popup is opened, so the two must be
    // kept in step.
    offer.ShopGroup = isHidden ? Data::SHOP_GROUP::SMITH : Data::SHOP_GROUP::SPECIAL;
    offer.MoneyType = ITEM_TYPE::GOLD;
    offer.Price = 12500;
    offer.TargetItemType = first->ItemType;
    offer.TargetItemIndex = first->TableIdx;
    const ItemBuyPopup::Bought bought = [](const ShopItemInfo&) { Notices::ShowToast(DisplayText("확인")); };
    isHidden ? _Buy->OpenHideInfo(offer, bought) : _Buy->Open(offer, bought);
}

void KitGallery::ShowBought() {
    if (const ItemPortrait* first = manager_->First()) _Bought->Open(first->ItemData);
}

void KitGallery::ShowResult() {
    std::vector<std::shared_ptr<Data::ItemDataBase>> items;
    // Takes the first 11 items in the list's order, or fewer if the player has fewer; the loop
    // runs on but adds nothing more.
    for (const auto& [key, item] : UserData::Instance()._AllItemList)
        if (items.size() < 11) items.push_back(item);
    PopupPanel::current->Show(PopupPanel::PopupType::ItemGet, DisplayText("봉인해제 완료"), items);
}

void KitGallery::ShowGains() {
    // One map holds both sorts of gain: currencies under their item type, materials under their
    // key in the player's list. The two currencies count towards the limit of 8, so at most six
    // materials join them, three of each.
    OrderedMap<int64_t, int> gains;
    gains[static_cast<int64_t>(ITEM_TYPE::GOLD)] = 128'500;
    gains[static_cast<int64_t>(ITEM_TYPE::CRISTAL)] = 30;
    for (const auto& [key, item] : UserData::Instance()._MaterialItemList)
        if (gains.size() < 8) gains[key] = 3;
    PopupPanel::current->ShowGetItem(DisplayText("아이템 획득완료"), DisplayText("아이템을 획득하였습니다."),
                                     gains);
}

void KitGallery::ShowPets() {
    std::vector<int64_t> pets;
    // Hands over the uid of every pet, with no limit such as ShowResult has.
    for (const auto& [uid, pet] : UserData::Instance()._PetList) pets.push_back(uid);
    PopupPanel::current->ShowGetPet(DisplayText("확인"), "", pets);
}

void KitGallery::OpenBox() {
    const auto& boxes = UserData::Instance()._SelectBoxItemList;
    // An empty list has no first box to open. Otherwise the first one is used, and any outcome of
    // the popup brings the same toast.
    if (boxes.empty()) return;
    _Box->Open(boxes.begin()->second,
               [](ItemSelectPopup::PopupReturn) { Notices::ShowToast(DisplayText("확인")); });
}
