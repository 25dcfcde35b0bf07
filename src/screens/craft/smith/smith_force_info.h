#pragma once

#include <array>
#include <memory>
#include <vector>

#include "data/tables/find_row.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"

class ButtonFace;
class ComponentTween;
class ItemDetailInfo;
class ItemPortrait;
class Label;
class Particles;
class PriceLabel;
namespace Data {
class EquipItemData;
}
namespace JsonData {
struct BlackSmithReinforceData;
}

// A kind of enhancement stone: how many the next blow takes, and how many there are.
class ForceUseItem : public Component {
public:
    void SetItemIcon(int stone, int need);
    void SetSelected(bool isSelected);

    int Stone() const { return stone_; }
    bool IsNeeded() const { return need_ > 0; }
    bool IsEnough() const { return owned_ >= need_; }

private:
    int stone_ = 0, need_ = 0, owned_ = 0;
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Count;

    FIELDS(ForceUseItem, _Portrait, _Count)
};

// A piece of equipment on the anvil: its stats, what the next enchantment takes, and how that turns out.
class SmithForceInfo : public Component {
public:
    using Piece = std::shared_ptr<Data::EquipItemData>;

    // Empties the anvil.
    void InitSmithForceInfo();
    void SetSmithForceInfo(const Piece& piece);
    // The hammer strikes the piece that was sent, until the result is shown; `result` as in
    // RefreshEnchantInfo.
    void ShowResultAni(int result);

    // The result is on show.
    Event<> finished;

    void Created() override;
    void Hidden() override;

private:
    void RefreshSmithForceInfo();
    // What the next blow takes, and what there is of it.
    void ShowCost();
    void ItemTouch(int stone);
    void SetForceBtn(bool isEnough);
    void HideResult();

    void BtnForceOK();
    void Strike();
    void ShowResult();
    void EndStrikes();

    Piece itemData_;
    Piece sent_;                                               // to be enchanted
    RowRef<JsonData::BlackSmithReinforceData> reinforceData_;  // null: nothing to pay for
    int useItemIdx_ = 0;                                       // the stone that was chosen
    int tempResult_ = 0;

    Ref<Label> _Name;
    Ref<Object> _Content;  // a hint while nothing is chosen
    Ref<ItemPortrait> _Portrait;
    Ref<ItemDetailInfo> _Details;
    std::vector<Ref<ForceUseItem>> _UseItem;  // normal, advanced
    Ref<Object> _Cost;
    Ref<PriceLabel> _Price;
    Ref<ButtonFace> _ForceBtn;
    Ref<Object> _MayFail, _FullForceText;

    std::vector<Ref<Object>> _ResultText;  // by result, from 1
    Ref<ComponentTween> _ResultAni;
    Ref<Object> _BlockScreen, _Anvil, _Striking, _Hammer;
    Ref<Object> _Joy;  // light behind a great success
    Ref<Particles> _Sparks;
    SoundRef _StrikeSound;

    FIELDS(SmithForceInfo, _Name, _Content, _Portrait, _Details, _UseItem, _Cost, _Price, _ForceBtn, _MayFail,
           _FullForceText, _ResultText, _ResultAni, _BlockScreen, _Anvil, _Striking, _Hammer, _Joy, _Sparks,
           _StrikeSound)
    ACTIONS(SmithForceInfo, ItemTouch, BtnForceOK, ShowResult)
};
