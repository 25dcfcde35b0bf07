/*
 * Fills one entry of the arena's lists from a rival's record. Init keeps the record, draws what
 * rivals have in common, then turns on the group for the record's tab and adds the fight, if there
 * is one. Teams pass through TeamOf, which blanks species the pet table lacks; FacesOf relies on
 * that when it looks up pictures. CanShow is the test to make first, since TeamOf reads the arena
 * tables without asking whether they are there.
 */
#include "screens/arena/colosseum_slot.h"

#include "core/global/global_data.h"
#include "core/texts/time_in_words.h"
#include "core/texts/timestamps.h"
#include "data/arena/arena_rules.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/progress/social_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/text/utf8.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/list/cell_grid.h"

namespace ColosseumUI {

COMPONENT(ColosseumSlot)

namespace {

std::string WeaponOf(const ColosseumRankList& rival) {
    const auto computer =
        FindRow(DataManager::Instance()._Arena, &JsonData::Arena::ArenaNPC, rival.info.bot_sidx);
    // A rival without a row among the computer's players counts as type 1, which falls to the
    // sword.
    switch (computer ? computer->nWeaponType : 1) {
        case 2:
            return "icon_wand";
        case 3:
            return "icon_bow";
        default:
            return "icon_sword";
    }
}

// The pictures of those that are known.
std::vector<std::string> FacesOf(const std::vector<ArenaRules::TeamPet>& team) {
    std::vector<std::string> faces;
    for (const ArenaRules::TeamPet& pet : team) {
        // Skipping makes the result shorter than the team: a face's index is not its pet's index.
        // It also keeps blanked species away from the lookup below, whose row is used unchecked.
        if (pet == ArenaRules::UNSEEN) continue;
        const auto species =
            FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, pet.species);
        faces.push_back(std::to_string(species->m_nmodelprefab));
    }
    return faces;
}

}  // namespace

bool Rival::CanShow(const ColosseumRankList& rival) {
    const auto& tables = DataManager::Instance()._Arena;
    // The tables are tested first because the last condition dereferences them.
    return tables && !rival.info.name.empty() && ArenaRules::TeamOf(rival, *tables);
}

std::string Rival::NameOf(const ColosseumRankList& rival) {
    return rival.info.bot_sidx > 0 ? DisplayText(rival.info.name)
                                   : ReadableLine(rival.info.name, LONGEST_NAME);
}

Subject Rival::SubjectOf(const ColosseumRankList& rival) {
    const std::vector<std::string> faces = FacesOf(TeamOf(rival));
    return {"Creatures", faces.empty() ? "" : faces.front(), NameOf(rival), Format("Lv.{0}", rival.info.lv)};
}

void Rival::ShowRival(const ColosseumRankList& rival) {
    _Name->SetText(NameOf(rival));
    _Level->SetText(Format("Lv.{0}", rival.info.lv));
    _WeaponIcon->SetSpriteName(WeaponOf(rival));

    const Colosseum::LpData lp = Colosseum::ColosseumManager::Instance().GetLpData(rival.score);
    // Kept beyond the sprite, because OnClickFight hands it on with the record.
    league_ = lp.rankIcon;
    _GradeIcon->SetSpriteName(league_);
    _GradeName->SetText(lp.rankName);
    _LP->SetText(Format(DisplayText("LP: {0}"), lp.lp));
}

std::vector<ArenaRules::TeamPet> Rival::TeamOf(const ColosseumRankList& rival) {
    const DataManager& tables = DataManager::Instance();
    auto team = ArenaRules::TeamOf(rival, *tables._Arena).value_or(std::vector<ArenaRules::TeamPet>());
    // Blanked rather than removed, so the team keeps its size and ShowTeam still draws a portrait
    // in that place.
    for (ArenaRules::TeamPet& pet : team)
        if (!FindRow(tables._PetTable, &JsonData::PetTable::pettable, pet.species)) pet = ArenaRules::UNSEEN;
    return team;
}

void ColosseumSlot::Init(const Row& row) {
    data_ = row.rival;
    const auto tab = static_cast<TAB_NAME>(data_.tabName);
    ShowRival(data_);
    _Rank->SetText(data_.rank > 0 ? Format(DisplayText("{0}위"), data_.rank) : "");

    _Grade->SetActive(tab != TAB_NAME::RECORD);
    _FightGroup->SetActive(tab == TAB_NAME::FIGHT);
    _RecordGroup->SetActive(tab == TAB_NAME::RECORD);
    _RankGroup->SetActive(tab == TAB_NAME::RANK);
    // Has to follow ShowRival, which writes the points that ShowFight empties.
    if (row.fight) ShowFight(*row.fight);
    ShowTeam();
}

void ColosseumSlot::ShowFight(const ColosseumHistory& fight) {
    // An ATTACKED fight with winLose -1 gives "att_lose"; a winLose other than 1 and -1 gives a
    // draw.
    const std::string side = fight.type == ColosseumHistory::ATTACKED ? "att" : "dfs";
    _Result->SetSpriteName(side + (fight.winLose == 1 ? "_win" : fight.winLose == -1 ? "_lose" : "_draw"));
    _LP->SetText("");  // the name has the whole line
    _When->SetText(
        InWords(Data::GlobalData::Instance()->GetServerTime() - ConvertTimestampToDateTime(fight.time),
                {.days = "{0}일전", .hours = "{0}시간전", .minutes = "{0}분전"}));
}

void ColosseumSlot::ShowTeam() {
    _Pets->Clear();
    const std::vector<ArenaRules::TeamPet> team = TeamOf(data_);
    const std::vector<std::string> faces = FacesOf(team);
    // With two known faces and three pictures, the third picture is switched off.
    for (size_t i = 0; i < _Opponents.size(); ++i) {
        _Opponents[i]->Owner().SetActive(i < faces.size());
        if (i < faces.size()) _Opponents[i]->SetSpriteName(faces[i]);
    }
    for (const ArenaRules::TeamPet& pet : team)
        if (auto* portrait = _Pets->Add<PetPortrait>()) {
            portrait->SetPetInfo(PetPortrait::PET, pet.species);
            portrait->SetPortraitLevel(pet == ArenaRules::UNSEEN ? 0 : pet.level);
        }
}

}  // namespace ColosseumUI
