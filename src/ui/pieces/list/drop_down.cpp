/*
 * Keeps the choices of a drop-down and shows them as entries in a sheet at the head. Fill only
 * stores them; the entries are written anew whenever the list opens, so a changed choice is seen
 * at the next opening. A touch closes the list and tells the key, but head and mark stay as they
 * are until Show is called.
 */
#include "ui/pieces/list/drop_down.h"

#include <algorithm>

#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(DropDown)
COMPONENT(DropDownEntry)

void DropDownEntry::Show(const std::string& name, bool isChosen, const std::string& whyNot) {
    constexpr float ABOVE_REASON = 12;
    const bool isOpen = whyNot.empty();
    _Name->SetText(name);
    _Name->SetColor(NamedColor(isOpen ? "brown" : "brown2"));
    _Name->Owner().SetPosition({_Name->Owner().Position().x, isOpen ? 0 : ABOVE_REASON, 0});
    _WhyNot->SetText(whyNot);
    _Check->SetActive(isChosen);
    _Lock->SetActive(!isOpen);
    TouchArea::On(Owner()).SetEnabled(isOpen);
}

void DropDown::Created() {
    _Entries->chosen.Add({this, [this](int index) {
                              // Closed first, so a listener that opens the list again is not
                              // undone.
                              Close();
                              chosen(choices_[static_cast<size_t>(index)].key);
                          }});
}

void DropDown::Fill(std::vector<Choice> choices) {
    choices_ = std::move(choices);
}

const DropDown::Choice* DropDown::Find(int key) const {
    const auto found = std::ranges::find(choices_, key, &Choice::key);
    return found == choices_.end() ? nullptr : &*found;
}

void DropDown::Show(int key) {
    // An unknown key leaves the text and the mark of the earlier choice.
    const Choice* choice = Find(key);
    if (!choice) return;
    chosen_ = key;
    _Head->SetText(choice->name);
    _Fixed->SetText(choice->name);
}

void DropDown::SetFixed(bool isFixed) {
    _Head->Owner().SetActive(!isFixed);
    _FixedHead->SetActive(isFixed);
}

void DropDown::Open() {
    constexpr float EDGE = 14, HEAD = 88;
    _List->SetActive(true);
    _Entries->Fill<DropDownEntry>(choices_.size(), {this, &DropDown::ShowEntry});
    const auto* grid = _Entries->Owner().GetBelow<Grid>();
    if (!grid) return;
    // One column with an edge all round: three cells 60 high need 3 * 60 + 28 = 208.
    const Vec2 size =
        grid->CellSize() * Vec2(1, static_cast<float>(choices_.size())) + Vec2(2 * EDGE, 2 * EDGE);
    _Sheet->SetSize(size);
    // The sheet hangs down from this point: from -44 downwards, or from 44 + 208 = 252 upwards, so
    // that its lower edge meets the head.
    _Sheet->Owner().SetPosition(
        {-_Head->Owner().Get<Widget>()->Size().x / 2, opensUpwards ? HEAD / 2 + size.y : -HEAD / 2, 0});
}

void DropDown::Close() {
    _List->SetActive(false);
}

void DropDown::ShowEntry(DropDownEntry& entry, int index) {
    const Choice& choice = choices_[static_cast<size_t>(index)];
    entry.Show(choice.name, choice.key == chosen_, choice.whyNot);
}
