#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

// Something new waits behind the button that it stands on: <Use layout="RedDot" field="_MailDot"/>. Starts
// hidden. With a count it says how much.
class RedDot : public Component {
public:
    void Set(bool on);
    void SetCount(int count);

private:
    Ref<Object> plain;
    Ref<Object> counted;
    Ref<Label> number;

    FIELDS(RedDot, plain, counted, number)
};
