#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

class UILabelLocalize;

// One thing that is to be known of an item: what, and how much. <Use layout="FactLine" field="_Mana"
// text="소환마력 소모"/>
class FactLine : public Component {
public:
    // A display text. The line is there from now on.
    void Show(const std::string& value);
    void Show(const std::string& name, const std::string& value);
    void Hide() { Owner().SetActive(false); }
    void SetType(Label::Type type);
    // Free room at the right end, for whoever has something to add there.
    void SetRoom(float width);
    // Whether both can be read without being made smaller.
    bool HasRoomFor(const std::string& name, const std::string& value);

    void Created() override;

private:
    void SetNameRoom(float taken);

    std::string text;  // what, as a source text
    float room_ = 0;
    Ref<UILabelLocalize> name;
    Ref<Label> value;

    FIELDS(FactLine, text, name, value)
};
