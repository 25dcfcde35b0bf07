#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "battle/ground/battle_field.h"
#include "battle/ground/well512.h"
#include "battle/units/target_base.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/skills.h"
#include "engine/record/json.h"
#include "engine/scene/stepped_world.h"
#include "engine/scene/world.h"

// A unit with nothing but numbers: it fights, suffers and answers with its passive skill, and notes what it
// shows.
class Fighter : public TargetBase {
public:
    std::shared_ptr<PetData> data = std::make_shared<PetData>();
    const SkillRule* passive = nullptr;
    std::vector<std::string> texts;
    int mana = 0;

    // A stat in whole points.
    Fighter& Set(Data::Abilitys stat, float value) {
        data->statesData->SetData(stat, value * 1000);
        if (stat == Data::Abilitys::HPP) data->NOW_HP = static_cast<int>(value);
        return *this;
    }
    Fighter& Elements(Data::Elemental main, Data::Elemental sub = Data::Elemental::None) {
        data->petInfo->pe1 = static_cast<int>(main);
        data->petInfo->pe2 = static_cast<int>(sub);
        return *this;
    }
    // A condition as a skill would leave it.
    ConditionRef Give(Skill::Type type, Skill::Refer stat = Skill::Refer::NONE, float value = 0,
                      int turns = 3) {
        auto result = std::make_shared<SkillActionData>();
        result->type = type;
        result->target = this;
        result->addCondition->type = type;
        result->addCondition->condition = stat;
        result->addCondition->value = value;
        result->addCondition->leftTurn = turns;
        AddCondition(result);
        return result->addCondition;
    }

    StateBase& GetState() const override { return *data; }
    bool IsSummoner() const override { return false; }
    bool IsAuto() const override { return true; }
    void MpChange(int cost) override { mana += cost; }
    void AddMagicBall(int value) override { data->magicBallStack += value; }
    void ShowHudText(const std::string& text, BattleColor) override { texts.push_back(text); }
    void Dead() override { _IsDead = _IsDead || data->NOW_HP <= 0; }
    bool UsePassive(Skill::Use use, const ActionRef& cause) override {
        if (!passive) return false;
        bool isUsed = false;
        for (const auto& tree :
             SkillManager::UsePassiveSkill(*passive, *this, use, cause, {1000, 1000}, false)) {
            ApplyActions(tree, false);
            isUsed |= tree.HasResult();
        }
        return isUsed;
    }

    void TurnNormal() override {}
    void TurnActive() override {}
    void TurnSummon() override {}
    void TurnRecovery() override {}
    void TurnEndprocess() override {}
    void DeadEnd() override {}
};

// A battle without a manager: two boards, one configuration, and the turns that skills have given away.
class PlainBattle : public BattleField {
public:
    PlainBattle() {
        current = this;
        hudDelay = 0;
        Well512::SetSeed(0);
        Well512::index = 0;
        JsonData::BattleConfig config;
        JsonData::BasicCfg& basic = config.BasicCfg[1];
        basic.nTurn = 1000;
        basic.nAturn = 2000;
        basic.nRturn = 500;
        config.AttributeCfg[1] = {20, 15, 10, 20, 15, 10};
        _Config.nBasicCfgIdx = _Config.nAttributeCfgIdx = 1;
        _Config.Init(config);
    }

    Board player{Data::ControlType::Player}, enemy{Data::ControlType::Enemy};
    std::vector<std::pair<TurnType, TargetBase*>> turns;

    Board& GetTargetBase(Data::ControlType side, bool isAlly) override {
        return (side == Data::ControlType::Player) == isAlly ? player : enemy;
    }
    void PushTurn(TurnType type, TargetBase* unit, TurnTier, bool) override { turns.push_back({type, unit}); }

    // A plain fighter on a cell; it always hits and never resists.
    Fighter& Add(Data::ControlType side, int cell) {
        Fighter& unit = Object::Make("Fighter").Add<Fighter>();
        unit.data->controlType = side;
        using enum Data::Abilitys;
        unit.Set(HPP, 1000).Set(PTK, 100).Set(MTK, 100).Set(PDF, 100).Set(MDF, 100).Set(SPD, 100).Set(HIT,
                                                                                                      100);
        if (cell >= 0) GetTargetBase(side, true).Put(CellPos::Of(cell), &unit);
        return unit;
    }
    Fighter& Friend(int cell) { return Add(Data::ControlType::Player, cell); }
    Fighter& Foe(int cell) { return Add(Data::ControlType::Enemy, cell); }
    // Who stands there on the enemy side, by cell; -1 for others.
    int CellOfFoe(const TargetBase* unit) const {
        const CellPos place = enemy.GetPetPos(unit);
        return place.IsOnBoard() ? place.Number() : -1;
    }

private:
    SteppedWorld stepped_;
};

// One skill made of the given roles. Each is written as the columns in which it differs from a plain hit, in
// the form of the tables but with single quotes: {"sting", "'type': '지속피해'"}.
class TestSkill {
public:
    struct Role {
        std::string id, columns;
    };

    // The skill starts the first `started` roles (all without it); the others are named as children.
    TestSkill(std::initializer_list<Role> roles, const std::string& type = "일반",
              std::optional<size_t> started = {}) {
        Skills skills;
        SkillRoles rows;
        SkillData& skill = skills.skill[1];
        skill.idx = 1;
        skill.name = "Test";
        skill.type = type;
        skill.useType = skill.moveType = skill.targetType = skill.effectPos = "None";
        for (auto [id, columns] : roles) {
            std::ranges::replace(columns, '\'', '"');
            SkillRoleData& row = rows.skillRole[id] = Plain();
            std::string error;
            if (!ReadJson("{" + columns + "}", row, &error)) throw std::invalid_argument(id + ": " + error);
            row.idx = id;
            if (skill.skillRole.size() < started.value_or(roles.size())) skill.skillRole.push_back(id);
        }
        rules_ = std::make_unique<SkillRules>(skills, rows);
    }

    const SkillRule& operator*() const { return *rules_->Get(1); }
    const SkillRule* operator->() const { return rules_->Get(1); }
    const RoleRule& RoleOf(std::string_view id) const { return *rules_->GetRole(id); }

    // What the role brings about, with its followers.
    SkillActionBase Use(TargetBase& my, TargetBase* picked = nullptr, size_t role = 0) const {
        return SkillManager::UseSkill(**this, my, (**this).skillRole.at(role), picked, {1000, 1000});
    }

    static SkillRoleData Plain() {
        SkillRoleData row;
        for (auto text :
             {&SkillRoleData::invoke_target, &SkillRoleData::variety, &SkillRoleData::referCondition,
              &SkillRoleData::referB, &SkillRoleData::referBRate, &SkillRoleData::referFormal,
              &SkillRoleData::targetFilter, &SkillRoleData::targetFilterValue, &SkillRoleData::targetConA,
              &SkillRoleData::targetConB, &SkillRoleData::targetConValue, &SkillRoleData::targetRange,
              &SkillRoleData::timeDelay, &SkillRoleData::projectile})
            row.*text = "None";
        row.use = "공격";
        row.invoke = "즉시";
        row.invokeRate = "%";
        row.rateValue = {100, 0};
        row.type = "물리공격";
        row.referA = "물리공격력";
        row.referARate = "%";
        row.referAValue = {100, 0};
        row.referBValue = {0, 0};
        row.target = "적";
        return row;
    }

private:
    std::unique_ptr<SkillRules> rules_;
};
