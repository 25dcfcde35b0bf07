#pragma once

#include "engine/record/fields.h"
#include "screens/roster/pets/pet_view.h"

class ButtonFace;
class EquipItemListMgr;
class ItemListView;
class Label;
class ModelStage;
class PetEquipSlotView;
class PetStatus;
class SellConfirmPopup;
class SortingItem;
class TabBar;

enum class PetInfoTab { Info, Equip };
ENUM_NAMES(PetInfoTab, {Info, "정보"}, {Equip, "장비"})

// A pet on its small stage, with its stats and skills, or with what it can wear.
class PetInfo : public PetView, public PetInfoSignals {
public:
    // Where the player can go from here. A way that nobody has made has no button.
    struct Ways {
        Callback<void(const std::shared_ptr<PetData>&)> evolve, chooseSkills;
        Callback<void(int species)> showEvolution, showInBook;
    };
    Ways ways;

    // On its first page.
    void Open(const std::shared_ptr<PetData>& pet);
    // Forgets the pet.
    void Close() override;

    void BtnEvolutionInfo();
    void BtnChooseSkills();
    void BtnPetBook();
    void BtnPetDecome();
    void DecomItemOK();

    void Created() override;
    void Shown() override;
    void Frame() override;
    void Hidden() override;

private:
    void Refresh() override;
    void ChangeToggleTab(PetInfoTab tab);
    // What the player has for pets.
    void ListEquipment();
    // Opens that list to pick from it what shall be sold.
    void Sell(ItemTab list);
    void ShowWays();
    void GoToAltar(const Callback<void(const std::shared_ptr<PetData>&)>& altar);

    bool wasLeft_ = false;  // with its window, and comes back with it
    Ref<ModelStage> _PetModel;
    Ref<PetStatus> _PetStatus;
    Ref<Label> _AttackPoint;
    Ref<TabBar> _ToggleTab;
    Ref<Object> _InfoPage, _EquipPage;
    Ref<PetEquipSlotView> _PetEquipSlotView;
    Ref<ItemListView> _PetEquipListView;
    Ref<EquipItemListMgr> _PetEquipListMgr;
    Ref<SortingItem> _SortingItem;
    Ref<Object> _EvolutionBtn;          // it can evolve now
    Ref<ButtonFace> _EvolutionInfoBtn;  // it cannot
    Ref<Object> _OpenChoice;            // in the place of its skills, which are still to be chosen
    Ref<Object> _BookBtn;
    Ref<SellConfirmPopup> _DecomConfirmPopup;

    FIELDS_OF(PetInfo, PetView, _PetModel, _PetStatus, _AttackPoint, _ToggleTab, _InfoPage, _EquipPage,
              _PetEquipSlotView, _PetEquipListView, _PetEquipListMgr, OPTIONAL(_SortingItem), _EvolutionBtn,
              _EvolutionInfoBtn, _OpenChoice, _BookBtn, _DecomConfirmPopup)
    ACTIONS(PetInfo, BtnEvolutionInfo, BtnChooseSkills, BtnPetBook, BtnPetDecome)
};
