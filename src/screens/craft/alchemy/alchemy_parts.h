#pragma once

#include <string>

#include "core/kinds.h"
#include "engine/scene/callback.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/laid_out.h"
#include "ui/pieces/window/popup.h"

class ComponentTween;
class ItemDetailInfo;
class Label;
class Widget;

namespace EquipAlchemy {

// A material and how much of it: <Use layout="AlchemyMaterial" field="_MaterialClass"/>
class MaterialClass : public Component {
public:
    // Hidden when there is no such thing.
    void Show(Data::ITEM_TYPE kind, int item, const std::string& count);

private:
    Ref<ItemPortrait> _MaterialItem;
    Ref<Label> _Count;

    FIELDS(MaterialClass, _MaterialItem, _Count)
};

// A place for a piece of equipment: <Use layout="AlchemySlot" field="_Pieces" click="TakeOut" argument="0"/>
class AlchemySlot : public Component {
public:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    void Put(const ItemRef& item);
    void Clear();
    // Null when it is free.
    const ItemRef& Item() const { return item_; }

    // The piece glows and melts; told at its end. False when there is none to melt.
    bool Melt();
    Event<> molten;

    void Created() override;

private:
    ItemRef item_;
    Ref<ItemPortrait> _Portrait;
    Ref<Object> _Hint;  // while it is free
    Ref<ComponentTween> _ResultAni;

    FIELDS(AlchemySlot, _Portrait, _Hint, _ResultAni)
};

// The details of a piece, which can be chosen there, or have just been made.
class EquipAlchemyItemDetailInfo : public Popup {
public:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    Event<> closed;

    // Without a callback there is no button. Its text is a source text.
    void ShowItemDetailInfo(ItemCallback callback, const ItemRef& item, const std::string& button = {});

    void Hidden() override;
    void Resized() override;

private:
    void Closed() override { closed(); }
    Cue OpeningCue() const override { return isReward ? Cue::Reward : Cue::Open; }

    void Fit();

    Ref<ItemDetailInfo> _Info;
    Ref<Widget> _Sheet;        // as high as what it says, where it stands alone,
    LaidOut most_, around_;    // at most that high, and free around it
    Ref<ItemPortrait> _Piece;  // large, beside what is said of it
    bool isReward = false;

    FIELDS_OF(EquipAlchemyItemDetailInfo, Popup, _Info, OPTIONAL(_Sheet), OPTIONAL(_Piece), isReward)
};

}  // namespace EquipAlchemy
