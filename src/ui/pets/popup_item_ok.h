#pragma once

#include "ui/popup/popup_parts.h"

class CellGrid;

// What has been obtained: currencies and items with their amounts, or pets.
class PopupItemOk : public ItemGridWindow {
public:
    void ShowItemList(const std::string& title, const std::string& content,
                      const OrderedMap<int64_t, int>& items, PopupCallback callback) override;
    // The first five of them.
    void ShowPetList(const std::string& title, const std::string& content, const std::vector<int64_t>& pets,
                     PopupCallback callback) override;

private:
    void ShowOnly(CellGrid* list) const;
    void AddItem(int64_t key, int count, bool isOnly);
    void BtnOK() { Press(_Callback); }

    Ref<CellGrid> _ItemList, _PetList;
    Ref<Label> _Hint;  // where a single thing can be put to use

    FIELDS_OF(PopupItemOk, ItemGridWindow, _ItemList, _PetList, _Hint)
    ACTIONS_OF(PopupItemOk, PopupBase, BtnOK)
};
