#pragma once

#include <array>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/list/scroll_view.h"
#include "screens/roster/pets/parting.h"
#include "signals/roster.h"
#include "ui/pieces/list/pick.h"

class ButtonFace;
class Label;
class PetBetchSelect;
class PetListView;
class PetView;
class SellConfirmPopup;
class SlidePanel;
namespace SummonerInfoUI {
class SortingPet;
}

// The strip with all pets along the lower edge, under whatever shows one of them (PetView): a touched pet is
// shown there. Pulled up it becomes a sheet where pets are sorted, and sold or decomposed together. The row
// and the sheet show one list, which moves from one to the other.
class PetInfoBottom : public Component, public PetInfoBottomSignals {
public:
    enum class SelectMode { None, Basic, Sell, Decom };

    // The views above the strip. The first that is in sight takes what is touched.
    void Serve(std::vector<Ref<PetView>> views);

    // All pets as they are now. What is marked and picked stays with its pet.
    void RefreshPetData();
    void PetTouch(const std::shared_ptr<PetData>& pet);
    void SelectPetShow(int64_t uid);
    // Scrolls the row to where a pet stands.
    void MoveScollView(int64_t uid);

    void OnClickOpenClose();
    void Collapse();
    void OnClickSell() { SwitchGroup(SelectMode::Sell); }
    void OnClickDecom() { SwitchGroup(SelectMode::Decom); }
    void OnClickCancel() { SwitchGroup(SelectMode::Basic); }
    void OnClickBatchSelect();
    void BatchSelect(const Parting::Grades& grades);
    void OnClickSellItem();
    void OnClickDecomItem();

    void Created() override;
    void Shown() override;
    void Frame() override;
    void AfterFrame() override;
    void Hidden() override;

private:
    PetView* View() const;
    void UpdateInfo(const std::shared_ptr<PetData>& pet);
    // One of them is about to leave the player.
    void CheckDeletePet(int64_t uid);

    void PutListInto(const Ref<Object>& place, ScrollView::Movement movement);
    void Expand();
    // Every change of the mode drops what was picked.
    void SwitchGroup(SelectMode mode);
    void PickPet(const PetData& pet);
    bool CanSell(const PetData& pet, bool showMsg) const;
    void ShowPicked();
    // The pet on show; not while others are picked, among which it would seem to be.
    void MarkShown(int64_t uid);
    std::vector<std::shared_ptr<PetData>> Picked() const;
    void SellItemOK();
    void DecomItemOK();

    std::vector<Ref<PetView>> views_;
    SelectMode mode_ = SelectMode::None;
    bool isOpen_ = false;
    bool isInSheet_ = false;  // the list
    int64_t selected_ = 0;
    int64_t calling_ = 0;          // the first whose skills are still to be chosen
    bool isCallAnswered_ = false;  // it has been shown where that one stands
    size_t count_ = 0;
    Pick pick_;
    Event<const std::shared_ptr<PetData>&>::Call updated_;
    Event<int64_t>::Call deleted_;

    Ref<PetListView> _PetList;
    Ref<Object> _Row, _Rows;  // where the list stands: in the strip, on the sheet
    Ref<SlidePanel> _Sheet;
    Ref<SummonerInfoUI::SortingPet> _SortingPet;
    Ref<Object> _GroupBasic, _GroupSell, _GroupDecom, _GroupGetGold, _GroupSelectPet;
    std::vector<Ref<Label>> _HavePet;
    Ref<Label> _GetGold, _SeletedPet;
    std::vector<Ref<ButtonFace>> _Part;  // with those that are picked
    Ref<PetBetchSelect> _PetBetchSelect;
    Ref<SellConfirmPopup> _SellConfirmPopup, _DecomConfirmPopup;

    FIELDS(PetInfoBottom, _PetList, _Row, _Rows, _Sheet, _SortingPet, _GroupBasic, _GroupSell, _GroupDecom,
           _GroupGetGold, _GroupSelectPet, _HavePet, _GetGold, _SeletedPet, _Part, _PetBetchSelect,
           _SellConfirmPopup, _DecomConfirmPopup)
    ACTIONS(PetInfoBottom, OnClickOpenClose, OnClickSell, OnClickDecom, OnClickCancel, OnClickBatchSelect,
            OnClickSellItem, OnClickDecomItem)
};
