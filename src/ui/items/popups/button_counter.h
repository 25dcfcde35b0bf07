#pragma once

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "ui/pieces/values/holding.h"

class Label;

// Steps a number up and down, faster the longer a button is held: <Use layout="Counter" field="_Counter"/>
class ButtonCounter : public Component {
public:
    using ValueChange = Callback<void(int)>;

    int Count = 0;

    // Begins anew, from 1 upwards; tells the count at once.
    void InitButtonCounter(int start, int max, ValueChange change = {});
    void SetMaxCount(int value);
    void SetStartCount(int value);  // may lie outside the limits, and is not told
    void SetMinCount(int value) { countMin_ = value; }
    void PlusValue() { Step(1); }
    void MinusValue() { Step(-1); }
    void BtnMax();

    void Frame() override;
    void Hidden() override { Release(); }

private:
    void PressPlus(bool down) { Press(plus_, 1, down); }
    void PressMinus(bool down) { Press(minus_, -1, down); }
    void Press(Holding& button, int way, bool down);
    void Release();
    void Step(int way);
    void Change(int count);

    Ref<Label> _CountLabel;
    int countMin_ = 1, countMax_ = 0;
    ValueChange valueChangeDelegate_;
    Holding plus_, minus_;

    FIELDS(ButtonCounter, _CountLabel)
    ACTIONS(ButtonCounter, PressPlus, PressMinus, BtnMax)
};
