/*
 * Keeps the source text apart from what is shown: each change goes through OnLocalize, which
 * writes the translation to the base label and to the labels below it.
 */
#include "ui/pieces/label_localize.h"

#include "core/texts/text.h"
#include "engine/scene/object.h"
#include "engine/toolkit/touch/input_field.h"

COMPONENT(UILabelLocalize)
COMPONENT(HintLocalize)

void UILabelLocalize::Created() {
    Label::Created();
    for (Label* label : Owner().GetAllBelow<Label>())
        if (label != this) labelChildren_.push_back(label);
}

void UILabelLocalize::Started() {
    OnLocalize();
}

void UILabelLocalize::SetText(std::string key) {
    // Cleared first, or OnLocalize would take the old shown text for the key.
    if (key.empty()) Label::SetText("");
    _Key = std::move(key);
    OnLocalize();
}

void UILabelLocalize::OnLocalize() {
    if (_Key.empty()) _Key = Label::Text();
    std::string shown = _IsLocalize ? DisplayText(_Key) : _Key;
    // An empty translation shows the key instead.
    if (shown.empty()) shown = _Key;
    for (const Ref<Label>& child : labelChildren_)
        if (child) child->SetText(shown);
    Label::SetText(std::move(shown));
}

void HintLocalize::Started() {
    if (auto* field = Owner().Get<InputField>()) field->SetHint(DisplayText(field->Hint()));
}
