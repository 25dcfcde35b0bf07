#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/arena/arena_rules.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"
#include "net/commands/battle.h"
#include "ui/popup/asked_about.h"

class CellGrid;
class Label;
class Sprite;

namespace ColosseumUI {

enum class TAB_NAME { FIGHT, RECORD, RANK, SHOP, MAX };
ENUM_NAMES(TAB_NAME, {FIGHT, "대전"}, {RECORD, "기록"}, {RANK, "순위"}, {SHOP, "상점"})

// Another player, or one that the computer plays: who it is, and the standing in the arena.
class Rival : public Component {
public:
    // Those whom nothing is known of are left out.
    static bool CanShow(const ColosseumRankList& rival);
    static std::string NameOf(const ColosseumRankList& rival);
    // With the first creature that is known of the team.
    static Subject SubjectOf(const ColosseumRankList& rival);

protected:
    void ShowRival(const ColosseumRankList& rival);
    // Species that no table knows have nobody's face.
    static std::vector<ArenaRules::TeamPet> TeamOf(const ColosseumRankList& rival);

    std::string league_;  // its sprite
    Ref<Label> _Level, _Name, _LP, _GradeName;
    Ref<Sprite> _WeaponIcon, _GradeIcon;

    FIELDS(Rival, _Level, _Name, _LP, _GradeName, _WeaponIcon, _GradeIcon)
};

// In the arena's lists: as somebody to fight, with how a fight ended, or with the place in the ranking.
class ColosseumSlot : public Rival {
public:
    struct Row {
        ColosseumRankList rival;  // its tabName says which list it stands in
        std::optional<ColosseumHistory> fight;
    };
    void Init(const Row& row);
    // The fight button; with the sprite of the rival's league.
    Callback<void(const ColosseumRankList& rival, const std::string& league)> fight;

private:
    void ShowTeam();
    void ShowFight(const ColosseumHistory& fight);
    void OnClickFight() { fight(data_, league_); }

    ColosseumRankList data_;
    Ref<Label> _When, _Rank;
    Ref<Sprite> _Result;
    std::vector<Ref<Sprite>> _Opponents;  // the first of the team, as they stand on a stage
    Ref<CellGrid> _Pets;
    Ref<Object> _Grade, _FightGroup, _RecordGroup, _RankGroup;

    FIELDS_OF(ColosseumSlot, Rival, _When, _Rank, _Result, _Opponents, _Pets, _Grade, _FightGroup,
              _RecordGroup, _RankGroup)
    ACTIONS(ColosseumSlot, OnClickFight)
};

}  // namespace ColosseumUI
