#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/template.h"
#include "engine/record/enum_names.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class Sprite;
class Toggle;
class UILabelLocalize;

// One tab, on and off, as TabBar makes them; layouts may also write their own:
//     <Use layout="TabTop" name="Weekly" text="주간"/>                       or TabSide, in a column
class Tab : public Component {
public:
    void SetName(const std::string& source);
    // "Atlas/sprite"; without one the name stands alone.
    void SetIcon(const std::string& icon);
    void SetDot(bool on);

    void Created() override;

private:
    std::string text;
    std::string icon;
    bool dot = false;
    std::vector<Ref<UILabelLocalize>> _Name;  // one for each look
    std::vector<Ref<Sprite>> _Icon;
    Ref<Object> _Dot;

    FIELDS(Tab, text, icon, dot, OPTIONAL(_Name), OPTIONAL(_Icon), OPTIONAL(_Dot))
};

// Tabs for the values of an enumeration. They are made in its order and written with its texts, so a screen
// names only the enumeration and the operation that is told which value was chosen:
//
//     enum class Shelf { All, Food, Books };
//     ENUM_NAMES(Shelf, {All, "전체"}, {Food, "소비"}, {Books, "책"})
//
//     <Use layout="TabColumn" field="_Tabs" icons="EquipItemAtlas/30101001, ..."/>
//     _Tabs->Open<Shelf>({this, &Bag::ShowShelf});
//
// Tabs that the layout has of its own are used as they are: the one whose name is the enumerator's, alone or
// after the first underscore ("TAB_Food").
class TabBar : public Component {
public:
    Event<> again;  // the chosen tab was touched once more

    // Makes the tabs if need be and chooses one, which is told.
    template <class E>
    void Open(Callback<void(E)> chosen, E first = EnumValues<E>().front()) {
        std::vector<Choice> choices;
        for (E value : EnumValues<E>())
            choices.push_back({static_cast<int64_t>(value), EnumName(value), EnumText(value)});
        Enter(choices, [chosen = std::move(chosen)](int64_t value) { chosen(static_cast<E>(value)); });
        Choose(first);
    }
    // Is told in any case: a tab that is on already goes off and on again.
    template <class E>
    void Choose(E value) {
        ChooseValue(static_cast<int64_t>(value));
    }
    template <class E>
    E Chosen() const {
        return static_cast<E>(ChosenValue());
    }
    template <class E>
    void SetShown(E value, bool shown) {
        SetShownValue(static_cast<int64_t>(value), shown);
    }
    // For those whose names are not known before: a source text.
    template <class E>
    void SetName(E value, const std::string& source) {
        if (Tab* tab = TabOf(static_cast<int64_t>(value))) tab->SetName(source);
    }
    template <class E>
    void SetDot(E value, bool on) {
        if (Tab* tab = TabOf(static_cast<int64_t>(value))) tab->SetDot(on);
    }

private:
    struct Choice {
        int64_t value;
        std::string_view name;
        std::string_view text;
    };
    struct Entry {
        int64_t value;
        Ref<Toggle> toggle;
    };
    void Enter(const std::vector<Choice>& choices, Callback<void(int64_t)> chosen);
    Toggle* Make(const Choice& choice, size_t index);
    Toggle* Find(int64_t value) const;
    void ChooseValue(int64_t value);
    int64_t ChosenValue() const;
    void SetShownValue(int64_t value, bool shown);
    Tab* TabOf(int64_t value) const;

    TemplateRef tab;
    std::vector<std::string> icons;  // in the order of the values
    std::vector<Entry> entries_;
    Callback<void(int64_t)> chosen_;

    FIELDS(TabBar, tab, icons)
};
