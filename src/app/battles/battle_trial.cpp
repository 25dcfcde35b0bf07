#include "app/battles/battle_trial.h"

#include <algorithm>
#include <map>

#include "app/battles/known_battles.h"
#include "battle/flow/arena/cm_battle_mgr.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/flow/stage/battle_manager.h"
#include "battle/flow/stage/battle_modes.h"
#include "battle/flow/unseen_battle.h"
#include "battle/ground/well512.h"
#include "battle/skills/log/log_system.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "data/battle/battle_level.h"
#include "data/model/items/item_kinds.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/shops.h"
#include "data/tables/rows/stages.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/scene/stepped_world.h"
#include "engine/text/format.h"
#include "net/http_manager.h"
#include "net/packets/player.h"

using Data::GlobalData, Data::ITEM_TYPE, Data::UserData;

namespace {

// Who joins a summoner on the way, the first friend first.
struct Companion {
    int fromLevel;
    int species;
    int place;  // in the deck, from 1; the first three stand in front
};
constexpr Companion COMPANIONS[] = {{1, 101011, 2},  {1, 100122, 1},  {1, 106011, 4},  {5, 109011, 3},
                                    {10, 107011, 5}, {15, 104011, 6}, {25, 103011, 7}, {35, 112011, 8}};

BattleMode ModeOf(int battle) {
    const DataManager& tables = DataManager::Instance();
    if (const auto floor = FindRow(tables._AbyssLabyrinth, &JsonData::AbyssLabyrinth::LabyStageData, battle))
        return static_cast<BattleMode>(floor->nBattleType);
    const auto row = FindRow(tables._StageTable, &JsonData::StageTable::battledata, battle);
    if (row && !row->m_nyoungmonsterid.empty()) return BattleMode::Capture;
    if (row && row->m_bbattletype == 3) return BattleMode::BossStage;
    return BattleMode::Chellenge;
}

// Growth and talents in the middle of what there is.
std::shared_ptr<PetData> MakePet(int species, int level, int64_t uid) {
    constexpr int GROWTH = 50, TALENT = 1000;
    const auto row = FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, species);
    P_PET_LIST_INFO info{.idx = uid, .sidx = species, .lv = level};
    info.STRJ = info.AGIJ = info.ITLJ = info.DEFJ = info.CONJ = GROWTH;
    info.SKILL1 = row->m_npetskill1;
    info.SKILL2 = row->m_npetskill2;
    info.SKILL3 = row->m_npetskill3;
    info.NSV1 = info.NSV2 = info.ASV1 = info.ASV2 = info.PSV1 = info.PSV2 = TALENT;
    auto pet = std::make_shared<PetData>();
    pet->SetInfoFromPacket(info);
    return pet;
}

// Plain pieces of the highest tier that the level may wear, the books of a swordsman, and what the guild has
// taught by then.
void Equip(UserData& user, int level) {
    constexpr int KINDS = 100000, STRENGTH = 1, LIFE = 3;  // codes of lines
    const int tier = TierForLevel(DataManager::Instance(), level);
    for (ITEM_TYPE kind : {ITEM_TYPE::SWORD, ITEM_TYPE::HAT, ITEM_TYPE::TOP, ITEM_TYPE::SHOES,
                           ITEM_TYPE::NECKLESS, ITEM_TYPE::RING}) {
        SummonerEquipItem piece;
        piece.sidx = static_cast<int>(kind) * KINDS + 1000 * tier + 1;
        piece.idx = piece.sidx;
        piece.cnt = piece.status = 1;
        piece.equip_slot = static_cast<int>(Data::KindOf(kind).slot);
        piece.main1_state = kind == ITEM_TYPE::SWORD || kind == ITEM_TYPE::RING ? STRENGTH : LIFE;
        piece.main1_value = 2500 * tier;
        user.SetEquipItem({}, std::make_shared<Data::EquipSummonerItemData>(piece), true);
    }
    constexpr int BOOKS[] = {10310001, 10310008}, TALENT = 1000, SECOND_BOOK_FROM = 10;
    for (int slot = 1; slot <= (level < SECOND_BOOK_FROM ? 1 : 2); ++slot) {
        SkillItem book;
        book.idx = book.sidx = BOOKS[slot - 1];
        book.cnt = book.status = book.rank = book.isLearn = 1;
        book.jam1 = book.jam2 = TALENT;
        user.SetEquipSkill(std::make_shared<Data::SkillBookItemData>(book), slot);
    }
    constexpr int SUMMONING = 5100101, LEVELS_EACH = 5, HIGHEST = 5;
    user.UpdataGuildSkillList({{SUMMONING, std::min(level / LEVELS_EACH, HIGHEST)}});
}

// Tells what the battle's own log leaves out: time, waves, and who falls.
class Witness {
public:
    Witness(const BattleTrial& trial, const BattleMgrBase& manager, const UnseenBattle& screen)
        : trial_(trial), manager_(manager), screen_(screen) {
        if (!trial.tell) return;
        present = this;
        LogSystem::listener = [](const std::string& line) { present->Tell(line); };
    }
    ~Witness() {
        LogSystem::listener = nullptr;
        present = nullptr;
    }

    void Look() {
        if (!trial_.tell) return;
        if (std::exchange(wave_, screen_.wave) != wave_)
            Tell(Format("Wave {0} of {1}", wave_, manager_.GetMaxWaves()));
        for (Data::ControlType side : {Data::ControlType::Player, Data::ControlType::Enemy})
            for (const BoardCell& cell : manager_.Side(side).cells) {
                Seen& seen = seen_[&cell];
                if (seen.unit && !cell.unit) Tell(seen.name + " has left");
                if (cell.unit && seen.unit != cell.unit) {
                    seen.name = cell.unit->GetState().GetName();
                    Tell(seen.name + " has come");
                }
                seen.unit = cell.unit.get();
            }
    }

private:
    struct Seen {
        const TargetBase* unit = nullptr;
        std::string name;
    };

    void Tell(const std::string& line) const {
        trial_.tell(
            Format("{0:00}:{1:00} {2}", manager_.GetBattleTime() / 60, manager_.GetBattleTime() % 60, line));
    }

    static inline Witness* present = nullptr;
    const BattleTrial& trial_;
    const BattleMgrBase& manager_;
    const UnseenBattle& screen_;
    std::map<const BoardCell*, Seen> seen_;
    int wave_ = 0;
};

}  // namespace

void BattleTrial::MakePlayer(int level) {
    constexpr int SR = GlobalData::STATUS_RATE;
    UserData::Delete();
    UserData& user = UserData::Instance();
    user.Init();
    user.summonerData = std::make_shared<SummonerData>();
    user.summonerData->name = "Odong";
    user.summonerData->level = level;
    // One point in each stat for every level.
    const int stat = (FIRST_STAT + level - 1) * SR;
    user.summonerData->SetStates(stat, stat, stat, stat, stat);

    const auto limits = OrEmpty(FindRow(DataManager::Instance()._GlobalConfigureTable,
                                        &JsonData::GlobalConfigureTable::costconfig, level));
    int leadership = limits->m_btcharisma;
    Equip(user, level);
    user._BattleDeck = std::make_shared<Data::DeckSlots>();
    for (const Companion& each : COMPANIONS) {
        const int entry = static_cast<int>(user._BattleDeck->size()) + 1;
        if (each.fromLevel > level || entry > limits->m_btbatchlimit) continue;
        const auto pet = MakePet(each.species, level, entry);
        if (pet->sarCost() > leadership) continue;
        leadership -= pet->sarCost();
        user._PetList.insert_or_assign(pet->uid(), pet);
        (*user._BattleDeck)["S" + std::to_string(each.place)] = {each.place, entry, pet->uid()};
    }
}

void BattleTrial::Load(const std::string& bundles) {
    static std::string loaded;
    if (std::exchange(loaded, bundles) != bundles) LoadedBundles::AddFolder(bundles);
    if (!DataManager::Instance().isInit) DataManager::Instance().InitFromBundles("EN");
}

void BattleTrial::SeedChance(uint64_t seed) {
    Random::Seed(seed);
    Well512::SetSeed(static_cast<uint32_t>(seed));
    Well512::index = 0;
}

void BattleTrial::Prepare() const {
    SeedChance(seed);
    GlobalData::Instance()->SetEnabled(false);
    GlobalData::Instance()->appData.battleAuto = !isByHand;
    GlobalData::Instance()->appData.isHalfManaTold = true;
    HttpManager::Instance()->SetEnabled(false);

    if (makePlayer)
        makePlayer();
    else
        MakePlayer(level > 0 ? level : HighestLevelOf(DataManager::Instance(), battle));
    comingBattle = {};
    comingBattle.stageIdx = comingBattle.battleID = battle;
    comingBattle.battleMode = ModeOf(battle);
    const KnownBattle known = KnownBattle::Of(battle);
    comingBattle.stageName = known.name;
    comingBattle.mapName = isArena ? "Colosseum" : known.map;
}

BattleTrial::Outcome BattleTrial::Fight(float longest) const {
    constexpr double FRAME = 1 / 30.0;
    SteppedWorld stepped;
    Prepare();
    Object& map = Object::Make("Battle");
    UnseenBattle& screen = map.Add<UnseenBattle>();
    screen.isByHand = isByHand;
    BattleMgrBase& manager =
        isArena ? map.Add<Colosseum::CmBattleMgr>() : static_cast<BattleMgrBase&>(map.Add<BattleManager>());
    if (const auto& dishes = DataManager::Instance()._CookItemTable)
        if (const auto dish = FindRow(dishes, &JsonData::CookItemTable::cookitemtable, 10110001))
            screen.dishes.assign(3, dish);
    Witness witness(*this, manager, screen);
    manager.StartBattle();
    if (isArena) manager.BattleStart();  // it has no waves whose banner would
    float seconds = 0, firstChoice = 0;
    while (!screen.isOver && manager.GetGameState() != GameState::None && seconds < longest) {
        stepped.StepOnce(FRAME);
        seconds += static_cast<float>(FRAME);
        witness.Look();
        const PlayerMgrBase* side = manager.GetPlayerMgr(Data::ControlType::Player);
        if (firstChoice == 0 && side && side->_Summoner && side->_Summoner->_ActionType == TurnType::Active)
            firstChoice = seconds;
    }
    auto team = [&](Data::ControlType side) {
        Team all;
        const PlayerMgrBase* summoners = manager.GetPlayerMgr(side);
        if (!summoners) return all;
        float left = 0, full = 0;
        auto count = [&](const StateBase& unit) {
            left += static_cast<float>(std::max(unit.NOW_HP, 0));
            full += unit.Get(Data::Abilitys::HPP);
        };
        if (summoners->_Summoner) count(summoners->_Summoner->GetState());
        for (const auto& [uid, pet] : summoners->loadout.petDatas) {
            ++all.size;
            if (pet->summonState != SummonState::Summon) continue;
            ++all.called;
            all.fallen += pet->NOW_HP <= 0;
            count(*pet);
        }
        if (full > 0) all.life = left / full;
        return all;
    };
    return {.state = manager.GetGameState(),
            .turns = manager.GetTurnCount(),
            .seconds = seconds,
            .waves = screen.wave,
            .firstChoice = firstChoice,
            .ownTurns = screen.ownTurns,
            .choices = screen.choices,
            .team = team(Data::ControlType::Player),
            .rivals = team(Data::ControlType::Enemy),
            .report = manager.battleClearPacket,
            .defeat = !isArena && manager.GetGameState() == GameState::Lose ? Defeat::Last() : Defeat(),
            .felledTogether = manager.felledTogether};
}
