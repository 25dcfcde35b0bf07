#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class BattleChoice;
class ButtonFace;
class CellGrid;
class Label;
class PetData;
class UILabelLocalize;

// The deck while the player summons: who waits, who is placed, who fights already, and what the next one
// costs. A touch picks a pet; another one on a free cell of the board places it. Several come with one touch,
// as they stand in the team.
class SummonPanel : public Component {
public:
    // It has opened.
    void Fill();
    void Refresh();
    // Empty while somebody can be summoned.
    std::string WhyNobodyComes() const;
    // None of the team stands on the board.
    bool IsAlone() const;
    // Closing it would end the summoner's turn, with nobody on the board but herself.
    bool LeavesHerAlone() const;

    void Created() override;

private:
    // Those of the deck, in its order.
    static std::vector<std::shared_ptr<PetData>> Pets();
    void ShowPet(BattleChoice& cell, int index);
    void Choose(int index);
    void OnWholeTeam();
    void ShowTeamPrice();
    void ShowDone();
    void ShowNextStep();
    // Somebody waits who could come alone, but not at once with those who are placed: one more in the same
    // turn costs too much.
    bool IsLaterCheaper() const;
    // Once, to whoever is new on a path: why that friend stays back, and when it comes.
    void ExplainMana() const;

    Ref<CellGrid> _SummonGrid;
    Ref<Object> _WholeTeam;          // when several wait
    Ref<UILabelLocalize> _WhoComes;  // all, or how many of those who wait
    Ref<Object> _TeamCost;
    Ref<Label> _CostText;
    Ref<ButtonFace> _Done;
    Ref<UILabelLocalize> _NextStep;  // says how somebody is summoned
    std::vector<std::shared_ptr<PetData>> pets_;

    FIELDS(SummonPanel, _SummonGrid, _WholeTeam, _WhoComes, _TeamCost, _CostText, _Done, _NextStep)
    ACTIONS(SummonPanel, OnWholeTeam)
};
