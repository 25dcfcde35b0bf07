#pragma once

#include "ui/items/details/detail_card.h"

struct RecipeMaterial;

// Says what the tables say of a thing that is no item: a guild skill, or what goes into a dish.
class PlainDetail : public DetailCard {
protected:
    void Answer(const DetailRequest& request) override;

private:
    void ShowMaterial(const RecipeMaterial& material);
    void ShowThing(Data::ITEM_TYPE kind, int number);

    Ref<Label> _Kind;

    FIELDS_OF(PlainDetail, DetailCard, _Kind)
};
