#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class BattleChoice;
class CellGrid;
class Label;
class SkillButton;
namespace Data {
class SkillBookItemData;
}

// The skill book that the summoner has brought along, and what it does. A touch uses it, or asks for a target
// on the board; held, it only explains itself.
class SkillPanel : public Component {
public:
    // A new battle. The command that opens the panel looks like the book.
    void Init(SkillButton* command);
    // Empty while the book can be used.
    std::string WhyNot() const;
    // It has opened.
    void Fill();

    void Created() override;

private:
    void ShowSkill(BattleChoice& cell, int index);
    void Choose(int index);
    void OnUse() { Choose(0); }
    void ShowNextStep();
    void ListenTo(Object& cell);
    void Explain(Object& cell);

    Ref<CellGrid> _SkillGrid;
    Ref<Object> _Use;
    Ref<Label> _Name, _Effect;
    std::vector<std::shared_ptr<Data::SkillBookItemData>> books_;

    FIELDS(SkillPanel, _SkillGrid, _Use, _Name, _Effect)
    ACTIONS(SkillPanel, OnUse)
};
