#pragma once

#include <memory>
#include <string>

#include "core/kinds.h"
#include "core/notices.h"
#include "engine/draw/shapes.h"
#include "engine/toolkit/touch/touch.h"
#include "ui/items/tooltip/item_tooltip.h"
#include "ui/pieces/list/cell_grid.h"

class CardCell;

// The one cell of items: <Use layout="ItemPortrait"/>. It shows an item that the player owns, or whatever a
// table names by kind and number: goods, rewards, ingredients, currencies. Cells are used again, so every
// operation changes only what it names. On demand it opens the tooltip of what it shows.
class ItemPortrait : public Component, public GridCell, public TouchListener {
public:
    std::shared_ptr<Data::ItemDataBase> ItemData;  // null for what is only named by a table
    int TableIdx = 0;
    Data::ITEM_TYPE ItemType = Data::ITEM_TYPE::DIAMOND;
    int ItemCount = 0;
    bool isSellChecked = false;
    bool isSelected = false;
    bool isEnable = true;
    bool IsShowTooltip = false;        // a long press opens it,
    bool issClickShowToolTip = false;  // and a click, too

    // Without an item the cell goes on to show what it showed; Close hides it.
    void SetItemInfo(std::shared_ptr<Data::ItemDataBase> itemData);
    // Hides the cell when there is no such row.
    void SetItemInfo(Data::ITEM_TYPE itemType, int itemIdx);
    // Of a thing that does not stack no count is shown.
    void SetCount(int value);
    void HideItemCount();
    void StressCount(bool isStressed);
    // Conceals how good the thing is.
    void HideTier();
    void SetIcon(Data::ITEM_TYPE type, const std::string& name);
    void SetPetIcon(const std::string& name);
    // What a recipe asks for, which may be any of several things.
    void SetMaterial(Data::ITEM_TYPE kind, const std::string& icon);
    void SetFrame(Data::ITEM_TYPE type, int grade);

    void SetEquipMark(bool isEquip);
    void SetLockMark(bool isLock);
    void SetNewMark(bool isNew);
    void SetSellCheck(bool isSell);
    void SetSelectedItem(bool isSelect);
    void SetEnable(bool flag);  // false: darkened
    void SetTouchEnable(bool flag);
    void SetDragScrollEnable(bool flag);  // false leaves it as it is

    void SetEnableTooltip(bool flag, bool useClick);
    // Beside the cell,
    void SetTooltipInfo(ItemTooltip::TYPE type, ItemCallback okCallBack, PopupCallback hideCallBack);
    // or always where that object is.
    void SetTooltipInfo(ItemTooltip::TYPE type, Object& place, ItemTooltip::Pivot pv, ItemCallback okCallBack,
                        PopupCallback hideCallBack);
    // As every reward does: a touch tells what it is, and reaches nothing below it.
    void ExplainAtTouch();
    void ShowTooltip();
    void Close();

    // The cell around its own middle, in its pixels.
    Rect PortraitRect() const;

    void Empty() override;
    std::string Name() const override;
    void OnTouchClick() override;
    void OnTouchPress(bool down) override;
    void OnTouchLongPress() override;

private:
    CardCell& Card() const;
    void ShowCorner();
    void ShowPicture(const std::string& atlas, const std::string& name);

    ItemTooltip::TYPE tooltipType_ = ItemTooltip::TYPE::SIMPLE;
    Ref<Object> fixedTooltipPos_;
    ItemTooltip::Pivot tooltipPivot_;
    ItemCallback okCallback_;
    PopupCallback hideCallback_;
    std::string corner_;  // the mark of soul pieces and moonstones
    bool isEquiped_ = false;

    FIELDS(ItemPortrait)
};

// Where the tooltip of a cell opens: beside it, towards the middle of the screen. `place` is the cell's in
// the world, and the offset is in the cell's own pixels.
struct TooltipAnchor {
    Vec2 offset;
    ItemTooltip::Pivot pivot;
};
TooltipAnchor AnchorBeside(const Vec2& place, const Rect& cell);

// The same for a cell that is a widget, with the point in the world.
struct TooltipPlace {
    Vec3 position;
    ItemTooltip::Pivot pivot;
};
TooltipPlace PlaceBeside(const Object& cell);
