/*
 * Runs the sort bar of an item list: it shows the buttons that suit a tab, supplies the order of
 * the cells and filters pet equipment by ticked stats. SetSortingBtn prepares the bar for a tab
 * and then restores a choice of sorting. Buttons report by name, which either chooses a sort key
 * or changes a tick, and a changed tick filters the cells before they are positioned again. The
 * current tab decides whether ticks count at all.
 */
#include "ui/items/list/sorting_item.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/items/item_portrait.h"
#include "ui/items/list/item_tab.h"
#include "ui/sorting/check_set.h"

COMPONENT(SortingItem)

namespace {

using Key = ItemSorting;

struct TabKeys {
    ItemTab tab;
    std::vector<Key> keys;
};
// A tab without a row gets no sort buttons. UINDEX is in each row because SetSortingBtn passes it
// to Restore whatever the tab.
const TabKeys OFFERED[] = {
    {ItemTab::WEAPON, {Key::GRADE, Key::TIER, Key::UINDEX}},
    {ItemTab::ARMOR, {Key::GRADE, Key::TIER, Key::UINDEX}},
    {ItemTab::ACCESSORY, {Key::GRADE, Key::TIER, Key::UINDEX}},
    {ItemTab::CONSUM, {Key::SKILL_BOOK, Key::COOK, Key::BOX, Key::UINDEX}},
    {ItemTab::MATERIAL, {Key::GRADE, Key::UINDEX}},
    {ItemTab::SKILL, {Key::GRADE, Key::WEAPON, Key::TYPE, Key::UINDEX}},
    {ItemTab::HATCHING_STONE, {Key::GRADE, Key::UINDEX}},
    {ItemTab::PET_EQUIP, {Key::GRADE, Key::TIER, Key::TYPE, Key::UINDEX}},
    {ItemTab::CORE, {Key::GRADE, Key::UINDEX}},
    {ItemTab::COMPOSE_PET_EQUIP, {Key::GRADE, Key::TIER, Key::TYPE, Key::UINDEX}},
    {ItemTab::UNLOCK_PET_EQUIP, {Key::GRADE, Key::TIER, Key::TYPE, Key::UINDEX}},
};

bool IsPetEquipment(ItemTab tab) {
    return tab == ItemTab::PET_EQUIP || tab == ItemTab::COMPOSE_PET_EQUIP || tab == ItemTab::UNLOCK_PET_EQUIP;
}

// The list below the buttons: keys alone, or beside the stats.
constexpr float EDGE = 35;
constexpr Vec2 WITH_FILTER(852, 480);

}  // namespace

void SortingItem::SetSortingBtn(int tab) {
    const auto offered = std::ranges::find(OFFERED, static_cast<ItemTab>(tab), &TabKeys::tab);
    SetSortingBtn(tab, offered == std::end(OFFERED) ? std::vector<Key>() : offered->keys);
    Restore(static_cast<int>(Key::UINDEX), ORDERBY::DESC);
}

void SortingItem::SetSortingBtn(int tab, const std::vector<SORTING_TYPE>& sortList) {
    curTab = tab;
    const bool hasFilter = IsPetEquipment(static_cast<ItemTab>(tab));
    // Buttons are found by the enumerator's name, so the objects in the layout must be named
    // alike. A type without such an object is passed over.
    for (SORTING_TYPE type : EnumValues<SORTING_TYPE>())
        if (Object* button = _BtnGrid->Owner().Find(EnumName(type)))
            button->SetActive(std::ranges::count(sortList, type) > 0);
    _BtnGrid->Reposition();
    _FillterGroup->SetActive(hasFilter);
    const float width = keysWidth_.Keep(_BgSprite->Width());
    // With cells 60 high and four keys this gives 60 * 4 + 35 = 275. It is used only for tabs
    // without the stat filter, as the others take the fixed size.
    const float height = _BtnGrid->LargestCell().y * static_cast<float>(sortList.size()) + EDGE;
    _BgSprite->SetSize(hasFilter ? WITH_FILTER : Vec2(width, height));
}

SortPanel::Saved& SortingItem::SavedChoices() const {
    return Data::GlobalData::Instance()->itemSortingSave;
}

std::string_view SortingItem::KeyText(int type) const {
    return EnumText(static_cast<SORTING_TYPE>(type));
}

// Cells without a portrait, or with one that is switched off, yield no key and so never reach the
// comparison.
void SortingItem::SortCells(std::vector<Object*>& cells) const {
    SortBy(
        cells,
        [](Object& cell) -> std::optional<ItemSortKey> {
            const auto* portrait = cell.GetBelow<ItemPortrait>(true);
            if (!portrait || !portrait->Owner().ActiveSelf()) return std::nullopt;
            return ItemSortKey::Of(portrait->ItemData.get());
        },
        [this](const ItemSortKey& a, const ItemSortKey& b) {
            return CompareItems(a, b, static_cast<SORTING_TYPE>(sortingType), Direction(orderBy));
        });
}

void SortingItem::BtnSorting(std::string key) {
    // A name that is no sort type is ignored.
    if (const auto type = EnumValue<SORTING_TYPE>(key)) Choose(static_cast<int>(*type));
}

void SortingItem::BtnAbility(std::string name) {
    _AbilityCheck->Press(name);
    RefreshFillter();
    RefreshPosition();
}

void SortingItem::BtnReset() {
    InitCheck();
    RefreshFillter();
    RefreshPosition();
}

// Clears only the ticks and the filter's display. The cells follow when RefreshFillter runs, as
// BtnReset does next.
void SortingItem::InitCheck() {
    _AbilityCheck->SetAll(false);
    ShowFilter(false);
}

void SortingItem::RefreshFillter() {
    // What is ticked for pets does not hide the summoner's things, where no tick can be seen.
    const bool hasFilter = IsPetEquipment(static_cast<ItemTab>(curTab));
    const auto abilities =
        hasFilter ? _AbilityCheck->ListSet<Data::Abilitys>() : std::vector<Data::Abilitys>();
    // Gives no verdict for anything but equipment that the player still owns with status 1. With
    // no ticks RaisesAll is true for each of those, so clearing the ticks lets them all pass
    // again.
    FilterCells<ItemPortrait>([&](const ItemPortrait& portrait) -> std::optional<bool> {
        const auto* item = dynamic_cast<const Data::EquipItemData*>(portrait.ItemData.get());
        const auto owned = item ? Data::UserData::Instance().GetItem(item->UIdx()) : nullptr;
        if (!owned || owned->status != 1) return std::nullopt;
        return RaisesAll(*item, abilities);
    });
    ShowFilter(!abilities.empty());
}
