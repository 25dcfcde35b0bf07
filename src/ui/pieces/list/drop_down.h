#pragma once

#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class ButtonFace;
class CellGrid;
class UILabelLocalize;
class Widget;

// One line of a DropDown.
class DropDownEntry : public Component {
public:
    // With a reason against it (a source text) it is locked.
    void Show(const std::string& name, bool isChosen, const std::string& whyNot);

private:
    Ref<UILabelLocalize> _Name, _WhyNot;
    Ref<Object> _Check, _Lock;

    FIELDS(DropDownEntry, _Name, _WhyNot, _Check, _Lock)
};

// A button that says what is chosen and opens the list of choices: <Use layout="DropDown" field="_Fields"/>
class DropDown : public Component {
public:
    struct Choice {
        int key = 0;
        std::string name;         // a source text, as is the next
        std::string whyNot = {};  // empty: it can be chosen
    };
    Event<int> chosen;  // the key of a touched one; who hears it shows it

    void Fill(std::vector<Choice> choices);
    // Null when there is no such choice.
    const Choice* Find(int key) const;
    void Show(int key);
    // Only says what is chosen.
    void SetFixed(bool isFixed);

    void Open();
    void Close();

    void Created() override;
    void Hidden() override { Close(); }

private:
    void ShowEntry(DropDownEntry& entry, int index);

    bool opensUpwards = false;
    Ref<ButtonFace> _Head;
    Ref<Object> _FixedHead;  // in the place of the button
    Ref<UILabelLocalize> _Fixed;
    Ref<Object> _List;
    Ref<Widget> _Sheet;  // as high as its entries
    Ref<CellGrid> _Entries;
    std::vector<Choice> choices_;
    int chosen_ = 0;

    FIELDS(DropDown, opensUpwards, _Head, _FixedHead, _Fixed, _List, _Sheet, _Entries)
    ACTIONS(DropDown, Open, Close)
};
