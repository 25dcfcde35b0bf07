#pragma once

#include <optional>

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/object.h"
#include "net/commands/battle.h"

class CellGrid;
class Label;
class Sprite;

namespace ColosseumUI {

enum class TAB_NAME { FIGHT, RECORD, RANK, SHOP, MAX };
ENUM_NAMES(TAB_NAME, {FIGHT, "대전"}, {RECORD, "기록"}, {RANK, "순위"}, {SHOP, "상점"})

// Another player, or one that the computer plays, in the arena's lists: as somebody to fight, with how a
// fight ended, or with the place in the ranking.
class ColosseumSlot : public Component {
public:
    struct Row {
        ColosseumRankList rival;  // its tabName says which list it stands in
        std::optional<ColosseumHistory> fight;
    };
    // Those whom nothing is known of are left out.
    static bool CanShow(const ColosseumRankList& rival);
    static std::string NameOf(const ColosseumRankList& rival);

    void Init(const Row& row);
    // The fight button; with the sprite of the rival's league.
    Callback<void(const ColosseumRankList& rival, const std::string& league)> fight;

private:
    void ShowTeam();
    void ShowFight(const ColosseumHistory& fight);
    void OnClickFight() { fight(_Data, league_); }

    ColosseumRankList _Data;
    std::string league_;
    Ref<Label> _Level, _Name, _LP, _When, _GradeName, _Rank;
    Ref<Sprite> _WeaponIcon, _GradeIcon, _Result;
    Ref<CellGrid> _Pets;
    Ref<Object> _Grade, _FightGroup, _RecordGroup, _RankGroup;

    FIELDS(ColosseumSlot, _Level, _Name, _LP, _When, _GradeName, _Rank, _WeaponIcon, _GradeIcon, _Result,
           _Pets, _Grade, _FightGroup, _RecordGroup, _RankGroup)
    ACTIONS(ColosseumSlot, OnClickFight)
};

}  // namespace ColosseumUI
