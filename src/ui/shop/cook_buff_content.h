#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
namespace JsonData {
struct DailyCookData;
}

// What a festive dish does: for each kind of effect how much, and for how long. "-" where it does nothing.
class CookBuffContent : public Component {
public:
    void SetCookBuffText(const JsonData::DailyCookData& dish);

private:
    void InitContent();

    Ref<Label> _ExpMultiplyLabel, _ExpTimeLabel, _GoldMultiplyLabel, _GoldTimeLabel, _CaptureMultiplyLabel,
        _CaptureTimeLabel, _ActionMultiplyLabel, _ActionTimeLabel;

    FIELDS(CookBuffContent, _ExpMultiplyLabel, _ExpTimeLabel, _GoldMultiplyLabel, _GoldTimeLabel,
           _CaptureMultiplyLabel, _CaptureTimeLabel, _ActionMultiplyLabel, _ActionTimeLabel)
};
