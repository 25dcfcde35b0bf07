/*
 * Ties each choice to a toggle and passes on the value of the one that goes on. Enter has to come
 * first: it makes the toggles, or takes those of the layout, and fills entries_, through which all
 * later calls find a toggle by its value. A value without a toggle is passed over quietly by those
 * calls. Tab only dresses a toggle with name, icon and dot.
 */
#include "ui/pieces/list/tab_bar.h"

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/toggle.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/label_localize.h"

COMPONENT(Tab)
COMPONENT(TabBar)

void Tab::Created() {
    // Only what the layout gives is applied; an empty text or icon leaves the template's look
    // alone.
    if (!text.empty()) SetName(text);
    if (!icon.empty()) SetIcon(icon);
    if (dot) SetDot(true);
}

void Tab::SetName(const std::string& source) {
    for (const Ref<UILabelLocalize>& label : _Name)
        if (label) label->SetText(source);
}

void Tab::SetIcon(const std::string& icon) {
    // Split at the first slash; without one the sprites stay as they are.
    const size_t slash = icon.find('/');
    for (const Ref<Sprite>& sprite : _Icon)
        if (sprite && slash != std::string::npos)
            sprite->SetSprite(icon.substr(0, slash), icon.substr(slash + 1));
}

void Tab::SetDot(bool on) {
    if (_Dot) _Dot->SetActive(on);
}

void TabBar::Enter(const std::vector<Choice>& choices, Callback<void(int64_t)> chosen) {
    // Taken over even when the tabs already exist. The handlers below read chosen_ when a toggle
    // changes, so opening again changes who is told without listening twice.
    chosen_ = std::move(chosen);
    if (!entries_.empty()) return;
    const std::vector<Toggle*> laidOut = Owner().GetAllBelow<Toggle>(true);
    auto named = [&](std::string_view name) -> Toggle* {
        for (Toggle* toggle : laidOut) {
            const std::string_view whole = toggle->Name();
            // Without an underscore find gives npos, and npos + 1 is 0, so the whole name is
            // compared. "TAB_Food_Big" matches "Food_Big", not "Big".
            if (whole == name || whole.substr(whole.find('_') + 1) == name) return toggle;
        }
        return nullptr;
    };
    for (size_t i = 0; i < choices.size(); ++i) {
        // A single toggle in the layout is enough for none to be made; choices that match no name
        // then get no entry.
        Toggle* toggle = laidOut.empty() ? Make(choices[i], i) : named(choices[i].name);
        if (!toggle) continue;
        entries_.push_back({choices[i].value, toggle});
        toggle->again.Add({this, [this] { again(); }});
        toggle->change.Add({this, [this, value = choices[i].value](Toggle& changed) {
                                // The toggle that goes off changes too, but only the one that goes
                                // on is told.
                                if (changed.IsOn()) chosen_(value);
                            }});
    }
    if (auto* layout = Owner().Get<ChildLayout>()) layout->Reposition();
}

Toggle* TabBar::Make(const Choice& choice, size_t index) {
    if (!tab) return nullptr;
    Object& made = Object::Instantiate(*tab, &Owner());
    made.SetName(std::string(choice.name));
    if (auto* look = made.Get<Tab>()) {
        look->SetName(std::string(choice.text.empty() ? choice.name : choice.text));
        // There may be fewer icons than choices; the later tabs keep the template's.
        if (index < icons.size()) look->SetIcon(icons[index]);
    }
    return made.Get<Toggle>();
}

Toggle* TabBar::Find(int64_t value) const {
    for (const Entry& entry : entries_)
        if (entry.value == value) return entry.toggle.get();
    return nullptr;
}

void TabBar::ChooseValue(int64_t value) {
    Toggle* toggle = Find(value);
    if (!toggle) return;
    if (toggle->IsOn()) toggle->Set(false);
    toggle->Set(true);
}

int64_t TabBar::ChosenValue() const {
    for (const Entry& entry : entries_)
        if (entry.toggle && entry.toggle->IsOn()) return entry.value;
    // While no toggle is on, the first entry counts as chosen, and without entries the value is 0.
    return entries_.empty() ? 0 : entries_.front().value;
}

void TabBar::SetShownValue(int64_t value, bool shown) {
    if (Toggle* toggle = Find(value)) toggle->Owner().SetActive(shown);
    if (auto* layout = Owner().Get<ChildLayout>()) layout->Reposition();
}

Tab* TabBar::TabOf(int64_t value) const {
    Toggle* toggle = Find(value);
    return toggle ? toggle->Owner().Get<Tab>() : nullptr;
}
