/*
 * Shows one stat's change by an arrow, or a sign for none, with its size as a figure: direction is
 * left to arrow and colour, so -12 reads 12.
 */
#include "ui/items/equip/compare_item.h"

#include <cstdlib>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(CompareItem)

void CompareItem::Show(const ExchangeCompare::Ability& difference) {
    const int change = difference.value;
    upArrow->SetActive(change > 0);
    downArrow->SetActive(change < 0);
    same->SetActive(change == 0);
    value->Owner().SetActive(change != 0);
    value->SetText((change > 0 ? "[7DE8C8]" : "[FF9B7C]") + std::to_string(std::abs(change)) +
                   (difference.flag == 1 ? "%" : ""));
    Owner().SetActive(true);
}
