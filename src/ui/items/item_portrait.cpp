/*
 * Draws an item on the card of its own cell and remembers what it shows for tooltip, name and
 * touches. Either an owned item or a kind and number from a table fills it, and the later setters
 * change single marks or parts. Since filling sets picture, frame, tier and count, changes to
 * those have to come after it. The touch handlers open the tooltip as configured, and otherwise
 * pass clicks and long presses on to the listener.
 */
#include "ui/items/item_portrait.h"

#include "core/assets/asset_bundle_manager.h"
#include "data/looks/look.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/items/item_kinds.h"
#include "engine/draw/picture/atlas.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/pieces/list/card_cell.h"

COMPONENT(ItemPortrait)

namespace {

using Data::ITEM_TYPE;
using Mark = CardCell::Mark;

constexpr float NEAR_MIDDLE = 0.2f;  // of the world, where half a screen's height is 1

}  // namespace

TooltipAnchor AnchorBeside(const Vec2& place, const Rect& cell) {
    using enum ItemTooltip::PIVOT;
    const Vec2 half = cell.Size() * 0.5f;
    // A 100 by 100 cell at (-0.5, 0.5) gives the offset (50, 50) with pivots MIN and MAX. At a
    // height of exactly 0.2 it still counts as the middle, at -0.2 already as low.
    TooltipAnchor anchor{{place.x < 0 ? half.x : -half.x, 0}, {place.x >= 0 ? MAX : MIN, CENTER}};
    if (place.y > NEAR_MIDDLE) {
        anchor.offset.y = half.y;
        anchor.pivot.heightPivot = MAX;
    } else if (place.y <= -NEAR_MIDDLE) {
        anchor.offset.y = -half.y;
        anchor.pivot.heightPivot = MIN;
    }
    return anchor;
}

// The cell's object must carry a CardCell, as nothing here checks for it.
CardCell& ItemPortrait::Card() const {
    return *Owner().Get<CardCell>();
}

void ItemPortrait::SetItemInfo(std::shared_ptr<Data::ItemDataBase> itemData) {
    ItemData = std::move(itemData);
    // ItemData is null from here on, but kind and number stay, so name and tooltip still tell of
    // the last thing shown.
    if (!ItemData) return;
    CardCell& card = Card();
    TableIdx = ItemData->sidx;
    ItemType = ItemData->GetItemType();
    ItemCount = ItemData->cnt;
    // An item without an index of its own gets no picture, though tier, count and frame are still
    // drawn.
    if (ItemData->UIdx() > 0)
        SetIcon(ItemType, ItemData->GetIcon());
    else
        card.HidePicture();
    card.SetTier(ItemData->GetTier());
    // Reads ItemData and ItemType, so both have to be set by now.
    SetCount(ItemData->cnt);
    SetFrame(ItemType, ItemData->GetGrade());
    corner_ = MarkOf(ItemType);
    const auto* worn = dynamic_cast<const Data::EquipItemData*>(ItemData.get());
    // Zero for everything else clears the figure that a reused cell may still show.
    card.SetEnhancement(worn && IsSummonerGear(ItemType) ? worn->enchant : 0);
    // An item that is no equipment leaves the mark as it was; Empty or SetEquipMark clears it.
    if (worn) isEquiped_ = worn->isEquip > 0;
    ShowCorner();
    Owner().SetActive(true);
}

void ItemPortrait::SetItemInfo(ITEM_TYPE itemType, int itemIdx) {
    TableIdx = itemIdx;
    ItemType = itemType;
    // Makes tooltip and name go by kind and number instead of an item shown earlier.
    ItemData = nullptr;
    const std::optional<Look> look = LookOf(itemType, itemIdx);
    ShowPicture(look ? look->atlas : "", look ? look->icon : "");
    SetFrame(itemType, look ? look->grade : 0);
    Card().SetTier(look ? look->tier : 0);
    Card().SetEnhancement(0);
    Card().HideCount();
    corner_ = MarkOf(itemType);
    ShowCorner();
    Owner().SetActive(look.has_value());
}

void ItemPortrait::SetCount(int value) {
    if (ItemData && !ItemData->isStackable()) return Card().HideCount();
    ItemCount = value;
    // A currency shows its count even at 1. A thing that does not stack hides a 1 but shows a 3,
    // as when a table grants three of it.
    const bool isSingle = ItemType > ITEM_TYPE::MONEY_TYPE_MAX && !Data::KindOf(ItemType).isStackable;
    if (isSingle && value == 1)
        Card().HideCount();
    else
        Card().SetCount(value);
}

void ItemPortrait::HideItemCount() {
    Card().HideCount();
}

void ItemPortrait::StressCount(bool isStressed) {
    Card().StressCount(isStressed);
}

// Covers the frame that tells the grade, too, with that of a plain material. Filling the cell
// again brings both back.
void ItemPortrait::HideTier() {
    Card().SetTier(0);
    Card().SetFrame(FrameOf(ITEM_TYPE::ETC_MATERIAL, 1));
}

void ItemPortrait::SetIcon(ITEM_TYPE type, const std::string& name) {
    ShowPicture(AtlasOf(type, name), name);
}

void ItemPortrait::SetPetIcon(const std::string& name) {
    // The first three characters name the atlas: "abc_01" is looked up in "abc".
    ShowPicture(name.substr(0, 3), name);
}

void ItemPortrait::SetMaterial(ITEM_TYPE kind, const std::string& icon) {
    constexpr int PLACEHOLDER = 20610001;  // lends its cell
    SetItemInfo(ITEM_TYPE::ETC_MATERIAL, PLACEHOLDER);
    // Frame and picture follow the filling, which would overwrite them. ItemType and TableIdx
    // remain those of the placeholder.
    SetFrame(ITEM_TYPE::ETC_MATERIAL, 1);
    if (kind < ITEM_TYPE::CRISTAL || kind == ITEM_TYPE::COMMON_SOUL_PIECE ||
        kind == ITEM_TYPE::EACH_SOUL_PIECE || kind == ITEM_TYPE::SOUL_STONE)
        SetPetIcon(icon);
    else
        SetIcon(kind, icon);
}

void ItemPortrait::ShowPicture(const std::string& atlas, const std::string& name) {
    // Names shorter than three characters, such as the empty one of a missing row, are neither
    // looked up nor reported.
    AtlasRef found = atlas.size() < 3 ? nullptr : Atlas::Named(atlas);
    // A missing one is reported there, and ends in the title.
    if (!found && atlas.size() >= 3) AssetBundleManager::Instance()->GetAsset<Atlas>(atlas);
    Card().SetPicture(std::move(found), name);
}

void ItemPortrait::SetFrame(ITEM_TYPE type, int grade) {
    Card().SetFrame(FrameOf(type, grade), GroundOf(type, grade));
}

void ItemPortrait::ShowCorner() {
    Card().SetCorner(corner_);
    // One mark serves both reasons, so it is worked out from both each time: taking a piece off
    // does not hide a corner that has its own text.
    Card().Set(Mark::Worn, isEquiped_ || !corner_.empty());
}

void ItemPortrait::SetEquipMark(bool isEquip) {
    isEquiped_ = isEquip;
    ShowCorner();
}

void ItemPortrait::SetLockMark(bool isLock) {
    Card().Set(Mark::Locked, isLock);
}

void ItemPortrait::SetNewMark(bool isNew) {
    Card().Set(Mark::New, isNew);
}

void ItemPortrait::SetSellCheck(bool isSell) {
    isSellChecked = isSell;
    Card().Set(Mark::Ticked, isSell);
}

void ItemPortrait::SetSelectedItem(bool isSelect) {
    isSelected = isSelect;
    Card().Set(Mark::Selected, isSelect);
}

void ItemPortrait::SetEnable(bool flag) {
    isEnable = flag;
    Card().Set(Mark::Disabled, !flag);
}

void ItemPortrait::SetTouchEnable(bool flag) {
    TouchArea::On(Owner()).SetEnabled(flag);
}

void ItemPortrait::SetDragScrollEnable(bool flag) {
    // Cells scroll their list unless such a component keeps them from it.
    if (auto* drag = Owner().Get<DragScroll>(); drag && flag) drag->SetEnabled(true);
}

void ItemPortrait::SetEnableTooltip(bool flag, bool useClick) {
    IsShowTooltip = flag;
    issClickShowToolTip = useClick;
}

void ItemPortrait::SetTooltipInfo(ItemTooltip::TYPE type, ItemCallback okCallBack,
                                  PopupCallback hideCallBack) {
    tooltipType_ = type;
    fixedTooltipPos_ = nullptr;
    okCallback_ = std::move(okCallBack);
    hideCallback_ = std::move(hideCallBack);
}

void ItemPortrait::SetTooltipInfo(ItemTooltip::TYPE type, Object& place, ItemTooltip::Pivot pv,
                                  ItemCallback okCallBack, PopupCallback hideCallBack) {
    // Has to come first, since it clears the fixed place that is set next.
    SetTooltipInfo(type, std::move(okCallBack), std::move(hideCallBack));
    fixedTooltipPos_ = &place;
    tooltipPivot_ = pv;
}

void ItemPortrait::ExplainAtTouch() {
    SetTooltipInfo(ItemTooltip::TYPE::SIMPLE, {}, {});
    SetEnableTooltip(true, true);
    SetTouchEnable(true);
}

void ItemPortrait::ShowTooltip() {
    ItemTooltip* tooltip = ItemTooltip::Instance();
    if (!tooltip) return;
    const TooltipPlace beside = PlaceBeside(Owner());
    const ItemTooltip::Spot spot =
        fixedTooltipPos_ ? ItemTooltip::Spot(*fixedTooltipPos_) : ItemTooltip::Spot(beside.position);
    const ItemTooltip::Pivot pivot = fixedTooltipPos_ ? tooltipPivot_ : beside.pivot;
    // An owned item is passed itself, so the tooltip can tell of this very piece; otherwise kind
    // and number have to do.
    if (ItemData)
        tooltip->Show(tooltipType_, ItemData, spot, pivot, okCallback_, hideCallback_);
    else
        tooltip->Show(tooltipType_, ItemType, TableIdx, spot, pivot, okCallback_, hideCallback_);
}

void ItemPortrait::Close() {
    Owner().SetActive(false);
}

Rect ItemPortrait::PortraitRect() const {
    const auto* widget = Owner().Get<Widget>();
    return Rect::Around({0, 0}, widget ? widget->Size() : Vec2(0));
}

TooltipPlace PlaceBeside(const Object& cell) {
    const auto* widget = cell.Get<Widget>();
    const TooltipAnchor anchor =
        AnchorBeside(Vec2(cell.WorldPosition()), Rect::Around({0, 0}, widget ? widget->Size() : Vec2(0)));
    // The cell's place in the world has chosen the side; the matrix now carries the offset from
    // the cell's pixels into the world, with its scale and position.
    return {Vec3(cell.WorldMatrix() * Vec4(anchor.offset, 0, 1)), anchor.pivot};
}

// Resets only what is remembered and leaves the card's drawing alone. Kind, number and tooltip
// settings stay.
void ItemPortrait::Empty() {
    ItemData = nullptr;
    isSellChecked = isSelected = isEquiped_ = false;
    isEnable = true;
    corner_.clear();
}

std::string ItemPortrait::Name() const {
    return ItemData ? ItemData->GetName() : LookOf(ItemType, TableIdx).value_or(Look()).name;
}

void ItemPortrait::OnTouchClick() {
    // A click that opens the tooltip does not reach the listener; without useClick it does, and
    // only the long press explains.
    if (IsShowTooltip && issClickShowToolTip)
        ShowTooltip();
    else
        TouchListener::OnTouchClick();
}

void ItemPortrait::OnTouchPress(bool down) {
    if (IsShowTooltip) ItemTooltip::ShowPress(down);
}

void ItemPortrait::OnTouchLongPress() {
    if (IsShowTooltip)
        ShowTooltip();
    else
        TouchListener::OnTouchLongPress();
}
