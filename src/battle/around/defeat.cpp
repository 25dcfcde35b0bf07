/*
 * Finds out what stood against the player in a lost battle and turns it into a single piece of
 * advice. Defeat::Last gathers the facts from comingBattle, the player's side and the player's
 * data; without such a side, the facts about the team keep their defaults. Advice goes through
 * them in a fixed order and returns the first text that fits, so the order of its tests is the
 * ranking of the causes.
 */
#include "battle/around/defeat.h"

#include <algorithm>
#include <bit>
#include <iterator>
#include <ranges>

#include "battle/around/team.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/flow/stage/battle_modes.h"
#include "battle/skills/formulas.h"
#include "battle/skills/skill_manager.h"
#include "core/texts/text.h"
#include "data/battle/defeat_help.h"
#include "data/model/items/unused_items.h"
#include "data/model/pets/attack_power.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/stages.h"
#include "data/texts/data_string_converter.h"
#include "engine/number.h"
#include "engine/text/format.h"

using Data::Elemental;
using JsonData::StageTable;

namespace {

int AdvisedPower() {
    const auto& table = DataManager::Instance()._StageTable;
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    // With 0 as the recommendation, the comparisons of power in Advice do not hold, and it does
    // not speak of a recommended power.
    if (!mode) return 0;
    if (mode->priced == BattleModeRule::Priced::Stage)
        return OrEmpty(FindRow(table, &StageTable::stage, comingBattle.stageIdx))->m_nbattlescore;
    if (mode->priced == BattleModeRule::Priced::BossStage)
        return OrEmpty(FindRow(table, &StageTable::bossstage, comingBattle.stageIdx))->m_nbattlescore;
    return 0;
}

// The bosses of a field's list stand far above its path, and who has been beaten once teaches no more.
bool IsOnPath() {
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    return mode && mode->priced == BattleModeRule::Priced::Stage && !mode->isFromLobby &&
           !Data::UserData::Instance().HasCleared(comingBattle.stageIdx);
}

// Of a stage: a labyrinth's floors are not in its table.
Elemental ElementOfBoss() {
    const auto& table = DataManager::Instance()._StageTable;
    if (!FindRow(table, &StageTable::battledata, comingBattle.battleID)) return Elemental::None;
    // The first boss among the monsters of the battle decides; later ones are not looked at.
    for (int kind : GetEntryMonster(comingBattle.battleID)) {
        const auto row = OrEmpty(FindRow(table, &StageTable::monster, kind));
        if (row->m_bmonstertype == JsonData::Monster::BOSS)
            return static_cast<Elemental>(row->GetMainElemental());
    }
    return Elemental::None;
}

Elemental WhatBeats(Elemental element) {
    // The first element in the order of the enumeration that has the advantage is taken. The
    // attacker is the first argument of CheckElemental and the defender the second, as in
    // Defeat::Last, where the boss comes first.
    for (int each = 1; each < static_cast<int>(Elemental::Max); ++each)
        if (Formulas::CheckElemental(static_cast<Elemental>(each), element) == Formulas::ADVANTAGE)
            return static_cast<Elemental>(each);
    return Elemental::None;
}

std::string NameOf(Elemental element) {
    return DataStringConverter::GetElementalString(static_cast<int>(element));
}

// Of the best team that the player could field, from which the servers reckon what a defeat teaches.
int64_t BestPower(const Data::UserData& user) {
    std::vector<Candidate> candidates;
    for (const auto& [uid, pet] : user._PetList)
        if (pet->status() <= 0)
            candidates.push_back({pet->idx(), pet->sarCost(), ToInt(pet->GetAttackPower())});
    return BestTeamPower(candidates, ToInt(user.summonerData->GetOri(Data::Abilitys::SAR)),
                         user.summonerData->costConfigData->m_btbatchlimit);
}

// Somebody of that element could join the team without making it weaker, or soon catches up where a beaten
// team learns fast.
template <class Team>
bool HasFriendOf(Elemental element, const Team& team, const Data::UserData& user, bool learnsFast) {
    const int mostBehind = learnsFast ? 10 : 2;  // levels
    const auto level = [](const auto& entry) { return entry.second->level(); };
    // Measured from the lowest level in the team: with levels 30, 34 and 41 a friend needs level
    // 28, or 20 where the team learns fast. The team must not be empty, because the minimum of an
    // empty range is undefined; Last asks only after it has counted a beaten member.
    const int least = std::ranges::min(team | std::views::transform(level)) - mostBehind;
    return std::ranges::any_of(user._PetList, [&](const auto& entry) {
        return !team.contains(entry.first) && entry.second->GetElementalMain() == element &&
               level(entry) >= least;
    });
}

}  // namespace

std::vector<int> PlacesApart(Skill::TargetRange reach) {
    constexpr unsigned PLACES = 9;
    unsigned most = 0;
    // Each number from 1 to 511 is a set of places, one bit for each of the nine. All sets are
    // tried, which stays cheap at this size; a tenth place would double the work.
    for (unsigned taken = 1; taken < 1U << PLACES; ++taken) {
        const auto isTaken = [taken](unsigned place) { return (taken >> place & 1U) != 0; };
        bool isApart = true;
        // Both orders of a pair are tested, since a blow may reach from one place to another but
        // not back. A place never stands against itself, so a single place always passes and the
        // result has at least one.
        for (unsigned each = 0; each < PLACES; ++each)
            for (unsigned other = 0; other < PLACES; ++other)
                isApart &= each == other || !isTaken(each) || !isTaken(other) ||
                           !SkillManager::Reaches(reach, CellPos::Of(static_cast<int>(each)),
                                                  CellPos::Of(static_cast<int>(other)));
        // Only a larger set replaces the one found, so among equally large sets the one with the
        // lowest number stays.
        if (isApart && std::popcount(taken) > std::popcount(most)) most = taken;
    }
    std::vector<int> places;
    // Bits count from 0, the places of a team from 1: the set 0b101 becomes 1 and 3.
    for (unsigned place = 0; place < PLACES; ++place)
        if ((most >> place & 1U) != 0) places.push_back(static_cast<int>(place) + 1);
    return places;
}

Defeat Defeat::Last() {
    const Data::UserData& user = Data::UserData::Instance();
    Defeat defeat{.power = TeamPower(), .advised = AdvisedPower(), .best = BestPower(user)};
    if (const PlayerMgrBase* side = PlayerMgrBase::OfPlayer()) {
        defeat.hasMana = side->CanSummon();
        const auto& team = side->loadout.petDatas;
        const Elemental boss = ElementOfBoss();
        int beaten = 0;
        std::vector<const PetData*> pets;
        // An empty team counts as grown here, because none of its members is below the highest
        // level.
        defeat.isGrown = std::ranges::none_of(
            team, [](const auto& entry) { return entry.second->level() < entry.second->levelMax(); });
        // The check for an empty team protects the maximum below, which needs at least one
        // element.
        if (IsOnPath() && !team.empty()) {
            constexpr double MUCH = 1;  // doublings
            const DataManager& tables = DataManager::Instance();
            const int stage = comingBattle.stageIdx;
            const int level = std::ranges::max(
                team | std::views::transform([](const auto& entry) { return entry.second->level(); }));
            // The strongest member decides: once it has reached the last level that gets help at
            // this stage, the team counts as grown even if it could still rise.
            defeat.isGrown = defeat.isGrown || level >= LastHelpedLevel(tables, stage);
            // The servers count who has lost to the boss, nobody else.
            defeat.isOnTheWay = BattleModeRule::Of(comingBattle.battleMode)->isOnTheWay;
            // Asks what a single defeat would bring. The help is counted in doublings, so 1 means
            // at least twice as much. The best possible team is passed as the power, not the one
            // that fought.
            defeat.learnsFast =
                !defeat.isOnTheWay &&
                HelpAfterDefeat(tables, stage, {.defeats = 1, .power = defeat.best, .level = level}) >= MUCH;
        }
        for (const auto& [uid, pet] : team) {
            // Whoever is not in the state Summon at the end counts as waiting.
            ++(pet->summonState == SummonState::Summon ? defeat.called : defeat.waiting);
            pets.push_back(pet.get());
            beaten += Formulas::CheckElemental(boss, pet->GetElementalMain()) == Formulas::ADVANTAGE;
        }
        constexpr float NOTICEABLE = 0.03f;
        const auto power = static_cast<float>(defeat.power);
        // Gear is worth a word only above three percent: for a team of 10000 it must bring more
        // than 300.
        defeat.hasGear = Data::PowerInBag(pets, user) > NOTICEABLE * power;
        const Skill::TargetRange reach = BattleMgrBase::Instance->felledTogether;
        // Without a blow that felled several, there is nothing to spread out from. Otherwise the
        // whole team must fit on places apart: four members need at least four of them.
        defeat.isCrowded = reach != Skill::TargetRange::NONE && PlacesApart(reach).size() >= team.size();
        // Doubled instead of halved, so that odd teams are counted exactly: 2 of 4 are enough, 2
        // of 5 are not. Without a friend who could help, the element stays None and Advice does
        // not mention it.
        if (beaten > 0 && 2 * beaten >= std::ssize(team) &&
            HasFriendOf(WhatBeats(boss), team, user, defeat.learnsFast))
            defeat.element = boss;
    }
    defeat.unused = Data::CountForSummoner(user);
    return defeat;
}

Elemental Defeat::WhatHelps() const {
    return WhatBeats(element);
}

std::string Defeat::Advice() const {
    constexpr double ABOUT_RIGHT = 0.9;
    // Comes first, because a team that was never called says nothing about its strength.
    if (called == 0 && waiting > 0 && hasMana)
        return DisplayText("아무도 부르지 않았어요. 자기 차례에 소환을 누르면 친구들이 함께 싸워요.");
    // A stronger team that reaches the recommendation goes before all advice to train. Only then
    // does it matter whether the team can still grow by fighting here.
    const char* way =
        power < advised && best >= advised
            ? "권장전투력 {0:n0}, 우리 팀 {1:n0}.\n더 강한 친구들이 팀 밖에 있어요. 함께 데려가세요."
        : isGrown || isOnTheWay ? "권장전투력 {0:n0}, 우리 팀 {1:n0}. 소환수를 키우고 장비를 입혀 보세요."
        : learnsFast
            ? "권장전투력 {0:n0}, 우리 팀 {1:n0}.\n진 팀은 이 길에서 더 빨리 배워요. 몇 번 더 싸워 보세요."
            : "권장전투력 {0:n0}, 우리 팀 {1:n0}.\n이야기를 따라가며 더 강해진 뒤에 다시 오세요.";
    // Prepared for two places: at once when the team is far too weak, and further down when it is
    // only a little short. With 10000 recommended, 8999 gets it at once, while 9000 first hears of
    // the other causes.
    const std::string weak = Format(DisplayText(way), advised, power);
    // A few levels bring more than all gear in the bag.
    if (!isGrown && static_cast<double>(power) < ABOUT_RIGHT * static_cast<double>(advised)) return weak;
    if (isCrowded) return DisplayText("친구들이 떨어져 서면 한꺼번에 맞지 않아요.");
    if (unused > 0)
        return DisplayText(
            "소환술사가 아직 쓰지 않은 포인트나 장비, 스킬이 있어요. 소환술사 정보에서 챙겨 주세요.");
    if (hasGear)
        return DisplayText("가방에 소환수가 찰 수 있는 장비가 있어요. 소환수 창의 장비에서 입혀 주세요.");
    // The boss's element goes into {0}, the one that beats it into {1}.
    if (element != Elemental::None)
        return Format(DisplayText("{0} 속성은 우리 팀 여럿에게 강해요. {1} 속성 친구를 데려가면 유리해요."),
                      NameOf(element), NameOf(WhatHelps()));
    if (waiting > 0 && !hasMana)
        return DisplayText("소환마력이 모자라 모두 부르지는 못했어요. 정신력을 올리면 소환마력이 늘어요.");
    // Reached by teams that are less than a tenth short, or grown, and for whom no cause above was
    // found.
    if (power < advised) return weak;
    if (learnsFast && !isGrown)
        return DisplayText("이번에는 졌어요. 진 팀은 이 길에서 더 빨리 배워요. 몇 번 더 싸워 보세요.");
    return DisplayText("이번에는 졌어요. 소환수를 키우거나 팀을 바꿔 다시 도전해 보세요.");
}
