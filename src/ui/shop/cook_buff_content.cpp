/*
 * Writes how strong each effect of a dish is and how long it lasts into fixed pairs of labels.
 * SetCookBuffText first has InitContent hide all lines and reset their texts, so nothing remains
 * of the dish before, and then shows the lines that this dish names.
 */
#include "ui/shop/cook_buff_content.h"

#include "core/texts/text.h"
#include "data/tables/rows/shops.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/window/shown.h"

COMPONENT(CookBuffContent)

namespace {
const std::string NOTHING = "-";

}  // namespace

void CookBuffContent::InitContent() {
    for (const Ref<Label>* label :
         {&_ExpMultiplyLabel, &_ExpTimeLabel, &_GoldMultiplyLabel, &_GoldTimeLabel, &_CaptureMultiplyLabel,
          &_CaptureTimeLabel, &_ActionMultiplyLabel, &_ActionTimeLabel})
        SetText(*label, NOTHING);
    for (Object* line : _Lines->Owner().Children()) line->SetActive(false);
}

void CookBuffContent::SetCookBuffText(const JsonData::DailyCookData& dish) {
    InitContent();
    // By EVENT_TYPE, from EXP on.
    const std::pair<const Ref<Label>*, const Ref<Label>*> lines[] = {
        {&_ExpMultiplyLabel, &_ExpTimeLabel},
        {&_CaptureMultiplyLabel, &_CaptureTimeLabel},
        {&_ActionMultiplyLabel, &_ActionTimeLabel},
        {&_GoldMultiplyLabel, &_GoldTimeLabel}};
    for (size_t i = 0; i < dish.nBuffIdx.size(); ++i) {
        const size_t line = static_cast<size_t>(dish.nBuffIdx[i]) - 1;
        if (line >= std::size(lines)) continue;
        (*lines[line].first)->Owner().Parent()->SetActive(true);
        // The list of strengths may be shorter than that of effects; what is missing shows a dash.
        const int much = i < dish.nBuffMultiple.size() ? dish.nBuffMultiple[i] : 0;
        SetText(*lines[line].first, much < 1 ? NOTHING : Format("{0:n0}%", much));
        // One limit holds for all effects; 1800 is shown as 30 minutes.
        SetText(*lines[line].second,
                dish.nTimeLimit <= 0 ? NOTHING : Format(DisplayText("{0:n0}분"), dish.nTimeLimit / 60));
    }
    // Only now is it settled which lines are active, so the layout can place them.
    _Lines->Reposition();
}
