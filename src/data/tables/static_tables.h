#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct Record;
struct Skills;
struct SkillRoles;
namespace JsonData {
struct SkillBookTable;
struct EquipItems;
struct CookItemTable;
struct HatchTable;
struct MaterialTable;
struct PetTable;
struct StageTable;
struct Altartable;
struct TrainingTable;
struct GlobalConfigureTable;
struct GuildShopTable;
struct GuildQuestTable;
struct GuildSkillTable;
struct BlackSmithTable;
struct PetBookTable;
struct AttendRewardTable;
struct PremiumShopTable;
struct GachaItemTable;
struct ConsumItemTable;
struct TutorialTable;
struct ExpTable;
struct EquipMakeRateTable;
struct Arena;
struct HonorShopTable;
struct GachaMoneyTable;
struct EffectList;
struct AssignmentTable;
struct AbyssLabyrinth;
struct BattleConfig;
struct DailyStageF;
struct SelectBoxTable;
struct CafeTable_;
struct ZStringTable;
struct TransStrClass;
}  // namespace JsonData

// One container for each asset of the game's tables. A table that is not loaded is null; FindRow bears that.
struct StaticTables {
    std::shared_ptr<const Skills> _Skills;
    std::shared_ptr<const SkillRoles> _SkillRoles;
    std::shared_ptr<const JsonData::SkillBookTable> _SkillBookTable;
    std::shared_ptr<const JsonData::EquipItems> _EquipItems;
    std::shared_ptr<const JsonData::CookItemTable> _CookItemTable;
    std::shared_ptr<const JsonData::HatchTable> _HatchTable;
    std::shared_ptr<const JsonData::MaterialTable> _MaterialTable;
    std::shared_ptr<const JsonData::PetTable> _PetTable;
    std::shared_ptr<const JsonData::StageTable> _StageTable;
    std::shared_ptr<const JsonData::Altartable> _AltarTable;
    std::shared_ptr<const JsonData::TrainingTable> _TraningTable;
    std::shared_ptr<const JsonData::GlobalConfigureTable> _GlobalConfigureTable;
    std::shared_ptr<const JsonData::GuildShopTable> _GuildShopTable;
    std::shared_ptr<const JsonData::GuildQuestTable> _GuildQuestTable;
    std::shared_ptr<const JsonData::GuildSkillTable> _GuildSkillTable;
    std::shared_ptr<const JsonData::BlackSmithTable> _BlackSmithTable;
    std::shared_ptr<const JsonData::PetBookTable> _PetBookTable;
    std::shared_ptr<const JsonData::AttendRewardTable> _AttendRewardTable;
    std::shared_ptr<const JsonData::PremiumShopTable> _PremiumShopTable;
    std::shared_ptr<const JsonData::GachaItemTable> _GachaItemTable;
    std::shared_ptr<const JsonData::ConsumItemTable> _ConsumItemTable;
    std::shared_ptr<const JsonData::TutorialTable> _TutorialTable;
    std::shared_ptr<const JsonData::ExpTable> _ExpTable;
    std::shared_ptr<const JsonData::EquipMakeRateTable> _EquipmakeRateTable;
    std::shared_ptr<const JsonData::Arena> _Arena;
    std::shared_ptr<const JsonData::HonorShopTable> _HonorShopTable;
    std::shared_ptr<const JsonData::GachaMoneyTable> _GachaMoneyTable;
    std::shared_ptr<const JsonData::EffectList> _EffectList;
    std::shared_ptr<const JsonData::AssignmentTable> _AssignmentTable;
    std::shared_ptr<const JsonData::AbyssLabyrinth> _AbyssLabyrinth;
    std::shared_ptr<const JsonData::BattleConfig> _BattleConfig;
    std::shared_ptr<const JsonData::DailyStageF> _DailyStage;
    std::shared_ptr<const JsonData::SelectBoxTable> _SelectBoxTable;
    std::shared_ptr<const JsonData::CafeTable_> _CafeTable;

    std::shared_ptr<const JsonData::ZStringTable> _ZStringTable;
    std::shared_ptr<const JsonData::TransStrClass> _ZTransStr1;
};

// One asset of the static tables: where it comes from, and the container that its document describes.
struct TableAsset {
    std::string_view asset;
    std::string_view bundle;
    const Record* (*record)();
    // Reads a plain document into its field; a damaged one changes nothing.
    bool (*read)(StaticTables& tables, std::string_view json, std::string* error);
    // The container, or null.
    const void* (*get)(const StaticTables& tables);
};

// The game's tables, in the order in which they are read.
const std::vector<TableAsset>& GameTables();
// The two tables of texts, which the start-up needs first.
const std::vector<TableAsset>& StringTables();
