#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ChildLayout;
class Label;
namespace JsonData {
struct DailyCookData;
}

// What a festive dish does: for each kind of effect how much, and for how long. A line for which it does
// nothing is not there.
class CookBuffContent : public Component {
public:
    void SetCookBuffText(const JsonData::DailyCookData& dish);

private:
    void InitContent();

    Ref<Label> _ExpMultiplyLabel, _ExpTimeLabel, _GoldMultiplyLabel, _GoldTimeLabel, _CaptureMultiplyLabel,
        _CaptureTimeLabel, _ActionMultiplyLabel, _ActionTimeLabel;

    Ref<ChildLayout> _Lines;

    FIELDS(CookBuffContent, _Lines, _ExpMultiplyLabel, _ExpTimeLabel, _GoldMultiplyLabel, _GoldTimeLabel,
           _CaptureMultiplyLabel, _CaptureTimeLabel, _ActionMultiplyLabel, _ActionTimeLabel)
};
