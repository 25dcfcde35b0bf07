#pragma once

#include <array>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "battle/effects/effect_manager.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/ground/well512.h"
#include "battle/look/unit_model.h"
#include "battle/units/pet_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "battle/units/young_pet.h"
#include "data/texts/data_string_converter.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/random.h"
#include "engine/scene/stepped_world.h"
#include "engine/scene/world.h"
#include "tests/support/battle/sample_tables.h"

// Shows nothing, but asks the player and notes what it is told.
class BlindScreen final : public BattleScreen {
public:
    BlindScreen() { current = this; }
    ~BlindScreen() override { current = nullptr; }
    BattlePlaces Places() override { return {}; }
    void ShowWave(int) override {}
    void ShowSelect(Data::ControlType side) override { marks = side; }
    void HideAllBoard() override { marks = Data::ControlType::None; }
    void EnableAttackBtn(bool isEnabled) override { asks = isEnabled; }

    Data::ControlType marks = Data::ControlType::None;
    bool asks = false;
};

// Two sides of real units, with the models and skills of the sample world, that take a turn when they are
// told to. What they report to the battle is noted in `journal`.
class Bout : public BattleField {
public:
    using Side = Data::ControlType;

    Bout() {
        LoadModels();
        SampleTables();
        DataStringConverter::Init();
        current = this;
        hudDelay = 0;
        EffectManager::Clear();
        Well512::SetSeed(0);
        Well512::index = 0;
        Random::Seed(1);
        JsonData::BattleConfig config;
        JsonData::BasicCfg& basic = config.BasicCfg[1];
        basic.nTurn = basic.nAturn = basic.nRturn = 1'000'000;
        basic.nStartMp = 30;
        config.SummonCfg[1].nMultiSummon = {0, 10, 20};
        config.WeaponCfg[1] = {.fSwordSpd = 1.5f,
                               .fSwordHp = 0.1f,
                               .fBowSpd = 1.25f,
                               .fBowCrd = 30.9f,
                               .fWandSpd = 0.5f,
                               .fWandMp = 0.2f};
        config.AttributeCfg[1] = {10, 10, 10, 10, 10, 10};
        _Config.nBasicCfgIdx = _Config.nSummonCfgIdx = _Config.nWeaponCfgIdx = _Config.nAttributeCfgIdx = 1;
        _Config.Init(config);
        places = BattlePlaces::Around(Object::Make("Map"));
        for (size_t i = 0; i < Board::COUNT; ++i) {
            player.cells[i].position = places.player[i];
            enemy.cells[i].position = places.enemy[i];
        }
    }

    PlayerMgrBase player{Side::Player}, enemy{Side::Enemy};
    Ref<YoungPet> young;
    std::vector<std::string> journal;

    // A creature that always hits with 100, and hardly feels it. Skills are named by their numbers: normal,
    // active, passive.
    static std::shared_ptr<PetData> Creature(std::array<int, 3> skills = {1100001, 0, 0}) {
        auto info = std::make_shared<pet_info>();
        info->wPetNum = ++pets_;
        info->wLV = 1;
        using enum Data::Abilitys;
        for (auto [stat, value] : {std::pair{HPP, 1000}, {PTK, 100}, {MTK, 100}, {HIT, 100}})
            info->states->SetData(stat, static_cast<float>(value * 1000));
        for (size_t i = 0; i < 3; ++i)
            info->skills[i] = std::make_shared<pet_skill_info>(pet_skill_info{skills[i], 0, 1000, 1000});
        auto data = std::make_shared<PetData>();
        data->Init(info, true);
        data->model_idx = 100122;
        return data;
    }
    // It has entered the battle, and its first turn is over.
    PetBase& Add(Side side, int cell, std::shared_ptr<PetData> data) {
        PlayerMgrBase& own = side == Side::Player ? player : enemy;
        data->controlType = side;
        own.TempAddPet(data, own.cells[static_cast<size_t>(cell)]);
        own.SummonPet();
        PetBase& pet = dynamic_cast<PetBase&>(*own.At(CellPos::Of(cell)));
        Run(0.5);
        Play(pet, TurnType::Summon);
        return pet;
    }

    // A summoner with 1,000 life and 255 mana. What it wears and knows stands in the side's loadout.
    SummonerBase& AddSummoner(Side side) {
        PlayerMgrBase& own = side == Side::Player ? player : enemy;
        auto data = std::make_shared<SummonerData>();
        data->statesData->SetData(Data::Abilitys::HPP, 1'000'000);
        data->statesData->SetData(Data::Abilitys::MPP, 255'000);
        data->statesData->SetData(Data::Abilitys::PTK, 100'000);
        data->statesData->SetData(Data::Abilitys::HIT, 100'000);
        UnitModel* model = UnitModel::Make("Male", places.map.get());
        BoardCell& cell = own.cells[MapData::summonerTileNum];
        cell.isOnboardPet = true;
        SummonerBase& summoner = model->Owner().Add<SummonerBase>();
        own._Summoner = &summoner;
        summoner.Init(data, side);
        summoner.Owner().SetWorldPosition(cell.position);
        own.Put(cell.postion, &summoner);
        Run(0.1);
        return summoner;
    }

    // Lets a unit have its turn. Seconds until all that came of it has arrived, or -1: it never ended.
    double Play(TargetBase& unit, TurnType type) {
        Begin(unit, type);
        return Finish();
    }
    void Begin(TargetBase& unit, TurnType type) {
        Begin(unit);
        if (type == TurnType::Normal) unit.TurnNormal();
        if (type == TurnType::Active) unit.TurnActive();
        if (type == TurnType::Summon) unit.TurnSummon();
    }
    // It is the unit's turn; what it does is up to the caller.
    void Begin(TargetBase& unit) {
        turn_ = &unit;
        isOver_ = false;
    }
    double Finish() {
        const double start = stepped_.clock->now;
        while (!isOver_ || !EffectManager::isEffectLast()) {
            if (stepped_.clock->now > start + 30) return -1;
            Run(0.02);
        }
        player.TurnEndprocess();
        enemy.TurnEndprocess();
        Run(0.02);
        return stepped_.clock->now - start;
    }
    void Run(double seconds) {
        for (double rest = seconds; rest > 1e-6; rest -= 0.02) {
            stepped_.StepOnce(0.02);
            hudDelay = 0;
        }
    }

    Board& GetTargetBase(Side side, bool isAlly) override {
        return (side == Side::Player) == isAlly ? player : enemy;
    }
    PlayerMgrBase* GetPlayerMgr(Side side) override { return side == Side::Player ? &player : &enemy; }
    const Loadout* GetLoadout(Side side) override { return &GetPlayerMgr(side)->loadout; }
    YoungPet* GetYoungPet() override { return young.get(); }
    void PushTurn(TurnType type, TargetBase*, TurnTier, bool) override {
        journal.push_back("queued " + std::string(EnumName(type)));
    }
    void EndTurn(TargetBase* unit) override {
        if (isOver_ || (unit && unit != turn_.get())) journal.push_back("ended out of turn");
        isOver_ = true;
    }
    void MonsterKilled(const PetData&) override { journal.push_back("monster killed"); }
    void BattleEnd(bool isWin) override { journal.push_back(isWin ? "won" : "lost"); }
    void AllBattleEnd(CaptureState capture) override {
        journal.push_back(capture == CaptureState::Succ ? "captured" : "not captured");
    }
    void YoungMonsterEscape() override { journal.push_back("escaped"); }

private:
    static void LoadModels() {
        for (const char* name : {"stage/moves", "pets/100122", "character/male"})
            if (!LoadedBundles::Get(name))
                LoadedBundles::Add(name,
                                   Bundle::Open(std::string(BUILD_DIR "/content/server/Android/") + name));
    }

    static inline int64_t pets_ = 0;
    SteppedWorld stepped_;
    Ref<TargetBase> turn_;
    bool isOver_ = true;
};
