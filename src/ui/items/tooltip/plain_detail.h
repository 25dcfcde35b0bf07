#pragma once

#include "ui/items/tooltip/detail_panel.h"

class Caption;
class ItemPortrait;
class Label;

// Says of anything what the tables say: picture, name, grade and description, and a button where there is
// something to do. As high as its text.
class PlainDetail : public DetailPanel {
public:
    void Fill(const DetailRequest& request) override;
    Rect PopupRect() const override;

private:
    void ShowItem(const Data::ItemDataBase& item);
    void ShowThing(Data::ITEM_TYPE kind, int number);
    void Write(const std::string& name, int grade, const std::string& explain);
    void Arrange(bool hasButton);
    void OnOk();

    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name, _Kind, _Explain;
    Ref<Object> _Head;  // hangs on the upper edge
    Ref<Caption> _Button;
    DetailRequest request_;

    FIELDS_OF(PlainDetail, DetailPanel, _Portrait, _Name, _Kind, _Explain, _Head, _Button)
    ACTIONS(PlainDetail, OnOk)
};
