#pragma once

#include <memory>
#include <vector>

#include "data/model/items/item_data.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/pieces/window/shown.h"

class ButtonFace;
class CellGrid;
class GaugeBar;
class Label;
class UILabelLocalize;
class Widget;

// After the battle, face to face with a young monster: feed it, try to capture it, or let it go. On a field
// the player may have chosen that the summoner does so by itself.
class BattleUICapture : public Component {
public:
    // A new battle: nobody has stopped the summoner yet.
    void Init() { isStopAuto_ = false; }
    // The summoner's turn has come, or has gone.
    void EnableButton(bool isEnable);
    void RefreshCaptureInfo();
    // The summoner does it all by itself. The first catch of all is the player's own.
    bool IsAuto() const;
    // From its next turn on the player chooses.
    void StopAutoCapter() { isStopAuto_ = true; }
    const Widget& Plate() const { return *_Plate; }
    // What is known of the monster gives way to something else.
    void ShowPlate(bool isShown) { SetShown(_Plate, isShown); }

    void Created() override;
    void Shown() override;

private:
    void ShowMenu(bool isShown);
    void ShowFood(bool isShown);
    void ListFood();
    void ShowChoice();
    void Feed(const Data::CookItemData& dish, bool isByItself);

    void OnClickCapture();
    void OnClickCancel();
    void OnClickGiveFood();
    void OnClickGiveFoodOk();
    void OnClickGiveFoodCancel();
    void OnClickFoodItem(int index);

    Ref<Object> _MenuSelect, _FoodSelect;
    Ref<CellGrid> _FoodGrid;
    Ref<ButtonFace> _Feed;
    Ref<Object> _FoodButtonOn, _FoodButtonOff;  // off: it is full
    Ref<Widget> _Plate;                         // what is known of the monster
    Ref<UILabelLocalize> _Advice;
    Ref<Label> _InfoName;
    Ref<GaugeBar> _Hunger, _Satis;
    std::vector<std::shared_ptr<Data::CookItemData>> dishes_;  // on offer
    int selectFood_ = -1;
    bool isProposed_ = false;  // nobody has touched it yet
    bool isStopAuto_ = false;

    FIELDS(BattleUICapture, _MenuSelect, _FoodSelect, _FoodGrid, _Feed, _FoodButtonOn, _FoodButtonOff, _Plate,
           _Advice, _InfoName, _Hunger, _Satis)
    ACTIONS(BattleUICapture, OnClickCapture, OnClickCancel, OnClickGiveFood, OnClickGiveFoodOk,
            OnClickGiveFoodCancel)
};
