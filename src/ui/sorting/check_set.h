#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

class UILabelLocalize;

// A button with a mark, shown while it is set: <Use layout="CheckChip" name="RARE" text="희귀"/>
class CheckMark : public Component {
public:
    bool IsSet() const { return mark->ActiveSelf(); }
    void Set(bool on) { mark->SetActive(on); }

    void Created() override;

private:
    std::string text;
    Ref<UILabelLocalize> label;
    Ref<Object> mark;

    FIELDS(CheckMark, text, label, mark)
};

// Marks for the values of an enumeration, each on a button of the value's name. One named "All" sets and
// clears all others, and is set while they all are.
//
//     <Grid> <add.CheckSet field="_GradeCheck"/>
//         <Use layout="CheckChip" name="RARE" text="희귀" click="BtnGrade" argument="RARE"/> ...
//
//     void BtnGrade(std::string name) { _GradeCheck->Press(name); FillterFunc(); }
class CheckSet : public Component {
public:
    // Flips the mark of that name; nothing happens when there is none.
    void Press(std::string_view name);
    void SetAll(bool on);

    // A value may have no mark at all.
    bool Has(std::string_view name) const { return Find(name); }
    bool IsSet(std::string_view name) const;
    bool AreAllSet() const { return std::ranges::all_of(Checks(), &CheckMark::IsSet); }
    template <class E>
    std::vector<E> ListSet() const {
        std::vector<E> values;
        for (E value : EnumValues<E>())
            if (IsSet(EnumName(value))) values.push_back(value);
        return values;
    }

private:
    std::vector<CheckMark*> Checks() const { return Owner().GetAllBelow<CheckMark>(true); }
    CheckMark* Find(std::string_view name) const;

    FIELDS(CheckSet)
};
