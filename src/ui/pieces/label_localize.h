#pragma once

#include "engine/toolkit/widget/label.h"

// The game's label: what a screen writes into it is a source text, shown in the player's language. Texts
// without a translation (numbers, names, translated ones) show as they are. Labels laid out below it show
// the same text, for shadows and glows.
class UILabelLocalize : public Label {
public:
    // The source text; read back as it was written.
    const std::string& Text() const { return _Key; }
    void SetText(std::string key);
    void OnLocalize();

    void Created() override;
    void Started() override;

private:
    bool _IsLocalize = true;  // false: for names and lines that players write
    std::string _Key;         // empty: the text that the layout gives
    std::vector<Ref<Label>> labelChildren_;

    FIELDS_OF(UILabelLocalize, Label, _IsLocalize, _Key)
};

// Beside an input field: shows its hint in the player's language.
class HintLocalize : public Component {
public:
    void Started() override;
};
