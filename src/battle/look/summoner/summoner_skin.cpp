/*
 * Shows one hair style of a costume and puts a weapon model in the place for its kind.
 * ChangeWeapon empties the hand and reaches AssetLoadComplete at once if the model is loaded,
 * otherwise when loading has ended; a failed load is asked for again later. weaponIcon_ ties these
 * steps together, as it names the weapon wanted last.
 */
#include "battle/look/summoner/summoner_skin.h"

#include <algorithm>

#include "core/assets/asset_bundle_manager.h"
#include "core/kinds.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/log.h"
#include "engine/scene/object.h"
#include "engine/stage/model/card.h"

COMPONENT(SummonerSkin)

using Data::ITEM_TYPE;

void SummonerSkin::ChangeHair(int number) {
    // With no styles the upper limit is 0 and not -1, which keeps the range of the clamp valid.
    hairNumber_ = std::clamp(number, 0, std::max(static_cast<int>(_Hair.size()) - 1, 0));
    for (size_t i = 0; i < _Hair.size(); ++i)
        if (_Hair[i]) _Hair[i]->Owner().SetActive(static_cast<int>(i) == hairNumber_);
}

void SummonerSkin::ChangeHairColor(const Color& color) {
    const auto number = static_cast<size_t>(hairNumber_);
    if (number < _Hair.size() && _Hair[number])
        _Hair[number]->SetColor(color);
    else
        Log::Error("HairNumber Error - ", hairNumber_);
}

void SummonerSkin::ChangeWeapon(int weaponIdx) {
    const auto row =
        FindRow(DataManager::Instance()._EquipItems, &JsonData::EquipItems::equip_items, weaponIdx);
    const std::string icon = row ? row->m_strIcon : "30101001";
    // The same weapon again, such as after a change of hair only, is neither loaded nor built
    // anew.
    if (icon == weaponIcon_) {
        isChanged = true;
        return;
    }
    weaponIdx_ = weaponIdx;
    // Set before loading is asked for, since AssetLoadComplete compares it with the icon that has
    // come.
    weaponIcon_ = icon;
    kind_ = row ? row->m_btitemtype : static_cast<int>(ITEM_TYPE::SWORD);
    LayWeaponDown();
    if (LoadedBundles::Holding(BundlePart::Template, icon)) return AssetLoadComplete(icon, false);
    AssetBundleManager::Instance()->LoadSpareAsset(
        {{"weapon/" + icon, icon, AssetKind::Template}}, loaded_,
        {this, [this, icon](bool isMissing) { AssetLoadComplete(icon, isMissing); }});
}

void SummonerSkin::AssetLoadComplete(const std::string& icon, bool isMissing) {
    // If one weapon is asked for and then another, the late answer for the first ends here.
    if (icon != weaponIcon_) return;
    isChanged = true;  // also without a weapon: it may be long in coming
    if (!isMissing) return ChangeWeaponModel(LoadedBundles::FindTemplate(icon));
    // Otherwise ChangeWeapon would take the missing weapon for one on its way and return early.
    // AskAgain also knows by the empty name that a retry is still wanted.
    weaponIcon_.clear();
    // Keeps a single retry waiting, however many loads have failed.
    CancelCall<&SummonerSkin::AskAgain>();
    CallAfter<&SummonerSkin::AskAgain>(AssetBundleManager::SPARE_AGAIN, TimeKind::Unscaled);
}

void SummonerSkin::AskAgain() {
    // A name set meanwhile means that a weapon has been asked for since, and the retry must not
    // disturb it.
    if (weaponIcon_.empty()) ChangeWeapon(weaponIdx_);
}

void SummonerSkin::LayWeaponDown() {
    if (!_Weapon) return;
    _Weapon->SetActive(false);
    _Weapon->Destroy();
    _Weapon = nullptr;
}

void SummonerSkin::ChangeWeaponModel(const TemplateRef& model) {
    if (!model) return;
    // Whatever is neither bow nor staff goes to the sword's place.
    const Ref<Object>& place = kind_ == static_cast<int>(ITEM_TYPE::BOW)     ? _BowPos
                               : kind_ == static_cast<int>(ITEM_TYPE::STAFF) ? _StaffPos
                                                                             : _SwordPos;
    if (!place) return;
    _Weapon = &Object::Instantiate(*model, place.get());
    _Weapon->SetLayer(Owner().Layer());
    // A model that comes after PutWeaponAway has to be hidden as well.
    if (isAway_) PutWeaponAway();
}

void SummonerSkin::PutWeaponAway() {
    isAway_ = true;
    if (_Weapon) _Weapon->SetActive(false);
}
