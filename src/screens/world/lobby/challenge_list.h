#pragma once

#include <memory>
#include <vector>

#include "engine/record/fields.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/topbar/stack_window.h"

class Label;
class PriceLabel;
class UILabelLocalize;
namespace JsonData {
struct Stage;
}

// A stage whose challenge is open: its button begins the battle.
class ChallengeRow : public Component, public GridCell {
public:
    void Show(std::shared_ptr<const JsonData::Stage> stage);
    void Empty() override { stage_ = nullptr; }

private:
    void OnStart();

    std::shared_ptr<const JsonData::Stage> stage_;
    Ref<UILabelLocalize> _Name, _Explain;
    Ref<Label> _Score;
    Ref<PriceLabel> _Price;

    FIELDS(ChallengeRow, _Name, _Explain, _Score, _Price)
    ACTIONS(ChallengeRow, OnStart)
};

// Every challenge that the player may enter, the latest first.
class ChallengeList : public StackWindow {
private:
    std::string Title() const override { return "도전"; }
    void Refresh() override;
    void ShowStage(ChallengeRow& row, int index);

    Ref<CellGrid> _Rows;
    std::vector<std::shared_ptr<const JsonData::Stage>> stages_;

    FIELDS(ChallengeList, _Rows)
};

// Opens it.
class ChallengeDoor : public Component {
private:
    void OnClickChallenge();

    Ref<ChallengeList> _Challenges;

    FIELDS(ChallengeDoor, _Challenges)
    ACTIONS(ChallengeDoor, OnClickChallenge)
};
