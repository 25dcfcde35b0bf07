#pragma once

#include "engine/record/enum_names.h"

// What the columns of skills and roles can say. The tables hold the Korean texts, not the names; one text may
// stand for values of several columns.
namespace Skill {

// Who has the skill.
enum class SkillUseTypes { NONE, PET, SUMMONER, COMMON };
ENUM_NAMES(SkillUseTypes, NONE, PET, SUMMONER, COMMON)
ENUM_TEXTS(SkillUseTypes, {SkillUseTypes::NONE, "None"}, {SkillUseTypes::PET, "소환수"},
           {SkillUseTypes::SUMMONER, "소환술사"}, {SkillUseTypes::COMMON, "공통"})

// G_PASSIVE works for the whole side.
enum class SkillTypes { NONE, NORMAL, ACTIVE, PASSIVE, G_PASSIVE, GUILD };
ENUM_NAMES(SkillTypes, NONE, NORMAL, ACTIVE, PASSIVE, G_PASSIVE, GUILD)
ENUM_TEXTS(SkillTypes, {SkillTypes::NONE, "None"}, {SkillTypes::NORMAL, "일반"},
           {SkillTypes::ACTIVE, "액티브"}, {SkillTypes::PASSIVE, "패시브"},
           {SkillTypes::G_PASSIVE, "G패시브"}, {SkillTypes::GUILD, "길드스킬"})

// What the player picks before a skill.
enum class TargetTypes { NONE, T_PLAYER, T_ENEMY };
ENUM_NAMES(TargetTypes, NONE, T_PLAYER, T_ENEMY)
ENUM_TEXTS(TargetTypes, {TargetTypes::NONE, "None"}, {TargetTypes::T_PLAYER, "아군지정"},
           {TargetTypes::T_ENEMY, "적군지정"})

// Where the user goes before it strikes.
enum class SkillMoveTypes { NONE, SHORT, LONG, CENTER };
ENUM_NAMES(SkillMoveTypes, NONE, SHORT, LONG, CENTER)
ENUM_TEXTS(SkillMoveTypes, {SkillMoveTypes::NONE, "None"}, {SkillMoveTypes::SHORT, "근거리"},
           {SkillMoveTypes::LONG, "원거리"}, {SkillMoveTypes::CENTER, "중앙"})

// Where the effect of the whole skill stands.
enum class SkillEffectPos { NONE, PLAYER, ENEMY, CENTER };
ENUM_NAMES(SkillEffectPos, NONE, PLAYER, ENEMY, CENTER)
ENUM_TEXTS(SkillEffectPos, {SkillEffectPos::NONE, "None"}, {SkillEffectPos::PLAYER, "아군"},
           {SkillEffectPos::ENEMY, "적군"}, {SkillEffectPos::CENTER, "중앙"})

// The occasion on which a role runs.
enum class Use {
    NONE,
    ATTACK,
    CONNECT,
    CREATED,
    ATTACKED,
    NORMAL_TURN,
    KILL,
    ADD_ROLE,
    DAMAGED,
    DIE,
    NORMAL_ATT,
    ACTIVE_ATT,
    TURN_END,
    BD_ADD,
    BD_REMOVE,
    HIDING_ADD,
    ACTIVE_TURN,
    DEBUFF_REG,
    RECOVERY_TURN
};
ENUM_NAMES(Use, NONE, ATTACK, CONNECT, CREATED, ATTACKED, NORMAL_TURN, KILL, ADD_ROLE, DAMAGED, DIE,
           NORMAL_ATT, ACTIVE_ATT, TURN_END, BD_ADD, BD_REMOVE, HIDING_ADD, ACTIVE_TURN, DEBUFF_REG,
           RECOVERY_TURN)
ENUM_TEXTS(Use, {Use::NONE, "None"}, {Use::ATTACK, "공격"}, {Use::CONNECT, "연계"}, {Use::CREATED, "소환시"},
           {Use::ATTACKED, "피격시"}, {Use::NORMAL_TURN, "일반턴시"}, {Use::KILL, "적처치시"},
           {Use::ADD_ROLE, "상태적용"}, {Use::DAMAGED, "피해를줄때"}, {Use::DIE, "죽었을때"},
           {Use::NORMAL_ATT, "일반공격시"}, {Use::ACTIVE_ATT, "스킬공격시"}, {Use::TURN_END, "턴종료시"},
           {Use::BD_ADD, "BD적용시"}, {Use::BD_REMOVE, "BD제거시"}, {Use::HIDING_ADD, "은신적용시"},
           {Use::ACTIVE_TURN, "스킬턴시"}, {Use::DEBUFF_REG, "상태이상저항시"},
           {Use::RECOVERY_TURN, "회복턴시"})

// Whose state the check looks at.
enum class InvokeTarget { NONE, MY, TARGET };
ENUM_NAMES(InvokeTarget, NONE, MY, TARGET)
ENUM_TEXTS(InvokeTarget, {InvokeTarget::NONE, "None"}, {InvokeTarget::MY, "자신"},
           {InvokeTarget::TARGET, "타겟"})

// What the check tests.
enum class Invoke {
    NONE,
    IMMEDIATELY,
    VITALITY,
    CRITICALAT,
    BUFF,
    DEBUFF,
    EVASION,
    STUN,
    HIDING,
    EPP,
    TPP,
    WPP,
    FPP,
    LPP,
    DPP,
    APP,
    PHYSICAL_ATT,
    MAGIC_ATT,
    D_ATTSPD,
    SILENCE,
    SHIELD,
    DOT
};
ENUM_NAMES(Invoke, NONE, IMMEDIATELY, VITALITY, CRITICALAT, BUFF, DEBUFF, EVASION, STUN, HIDING, EPP, TPP,
           WPP, FPP, LPP, DPP, APP, PHYSICAL_ATT, MAGIC_ATT, D_ATTSPD, SILENCE, SHIELD, DOT)
ENUM_TEXTS(Invoke, {Invoke::NONE, "None"}, {Invoke::IMMEDIATELY, "즉시"}, {Invoke::VITALITY, "생명력"},
           {Invoke::CRITICALAT, "치명타"}, {Invoke::BUFF, "버프"}, {Invoke::DEBUFF, "디버프"},
           {Invoke::EVASION, "회피"}, {Invoke::STUN, "행동불능"}, {Invoke::HIDING, "은신"},
           {Invoke::EPP, "땅속성"}, {Invoke::TPP, "물속성"}, {Invoke::WPP, "바람속성"},
           {Invoke::FPP, "불속성"}, {Invoke::LPP, "빛속성"}, {Invoke::DPP, "어둠속성"},
           {Invoke::APP, "어비스속성"}, {Invoke::PHYSICAL_ATT, "물리공격"}, {Invoke::MAGIC_ATT, "마법공격"},
           {Invoke::D_ATTSPD, "D공격속도"}, {Invoke::SILENCE, "침묵"}, {Invoke::SHIELD, "보호막"},
           {Invoke::DOT, "지속피해"})

// How the test is read.
enum class Variety { NONE, TRUE, FALSE, MORE, BELOW };
ENUM_NAMES(Variety, NONE, TRUE, FALSE, MORE, BELOW)
ENUM_TEXTS(Variety, {Variety::NONE, "None"}, {Variety::TRUE, "일때"}, {Variety::FALSE, "아닐때"},
           {Variety::MORE, "이상"}, {Variety::BELOW, "이하"})

// What a list of values means: percent, a number, turns.
enum class InvokeRate { NONE, NP, N, NT };
ENUM_NAMES(InvokeRate, NONE, NP, N, NT)
ENUM_TEXTS(InvokeRate, {InvokeRate::NONE, "None"}, {InvokeRate::NP, "%"}, {InvokeRate::N, "N"},
           {InvokeRate::NT, "턴"})

// Whose stats the amounts read.
enum class ReferCondition { NONE, CASTER, TARGET };
ENUM_NAMES(ReferCondition, NONE, CASTER, TARGET)
ENUM_TEXTS(ReferCondition, {ReferCondition::NONE, "None"}, {ReferCondition::CASTER, "시전자"},
           {ReferCondition::TARGET, "타겟"})

// How two amounts combine.
enum class ReferFormal { NONE, PLUS, MULTIPLY };
ENUM_NAMES(ReferFormal, NONE, PLUS, MULTIPLY)
ENUM_TEXTS(ReferFormal, {ReferFormal::NONE, "None"}, {ReferFormal::PLUS, "덧셈"},
           {ReferFormal::MULTIPLY, "곱셈"})

enum class TargetFilterValue { NONE, TRUE, FALSE };
ENUM_NAMES(TargetFilterValue, NONE, TRUE, FALSE)
ENUM_TEXTS(TargetFilterValue, {TargetFilterValue::NONE, "None"}, {TargetFilterValue::TRUE, "인"},
           {TargetFilterValue::FALSE, "아닌"})

// Highest or lowest first.
enum class TargetConValue { NONE, DES, ASC };
ENUM_NAMES(TargetConValue, NONE, DES, ASC)
ENUM_TEXTS(TargetConValue, {TargetConValue::NONE, "None"}, {TargetConValue::DES, "높은"},
           {TargetConValue::ASC, "낮은"})

enum class Projectile { NONE, O, X };
ENUM_NAMES(Projectile, NONE, O, X)
ENUM_TEXTS(Projectile, {Projectile::NONE, "None"}, {Projectile::O, "O"}, {Projectile::X, "X"})

enum class TimeDelay { NONE, O, X };
ENUM_NAMES(TimeDelay, NONE, O, X)
ENUM_TEXTS(TimeDelay, {TimeDelay::NONE, "None"}, {TimeDelay::O, "O"}, {TimeDelay::X, "X"})

// Where a role starts to look for its targets.
enum class SkillTarget { NONE, Enemy, EnemyRandom, Ally, AllyRandom, My, Target, Attacker };
ENUM_NAMES(SkillTarget, NONE, Enemy, EnemyRandom, Ally, AllyRandom, My, Target, Attacker)
ENUM_TEXTS(SkillTarget, {SkillTarget::NONE, "None"}, {SkillTarget::Enemy, "적"},
           {SkillTarget::EnemyRandom, "적랜덤"}, {SkillTarget::Ally, "아군"},
           {SkillTarget::AllyRandom, "아군랜덤"}, {SkillTarget::My, "자신"},
           {SkillTarget::Target, "피격된대상"}, {SkillTarget::Attacker, "공격자"})

// The area around each of them.
enum class TargetRange {
    NONE,
    Line,
    LineExcept,
    Row,
    RowExcept,
    Around,
    AroundExcept,
    Cross,
    CrossExcept,
    Back,
    BackExcept,
    All,
    AllExcept
};
ENUM_NAMES(TargetRange, NONE, Line, LineExcept, Row, RowExcept, Around, AroundExcept, Cross, CrossExcept,
           Back, BackExcept, All, AllExcept)
ENUM_TEXTS(TargetRange, {TargetRange::NONE, "None"}, {TargetRange::Line, "행(포함)"},
           {TargetRange::LineExcept, "행(제외)"}, {TargetRange::Row, "열(포함)"},
           {TargetRange::RowExcept, "열(제외)"}, {TargetRange::Around, "주변(포함)"},
           {TargetRange::AroundExcept, "주변(제외)"}, {TargetRange::Cross, "십자(포함)"},
           {TargetRange::CrossExcept, "십자(제외)"}, {TargetRange::Back, "뒤(포함)"},
           {TargetRange::BackExcept, "뒤(제외)"}, {TargetRange::All, "전체(포함)"},
           {TargetRange::AllExcept, "전체(제외)"})

// Which units a role can reach.
enum class TargetFilter {
    NONE,
    EPP,
    TPP,
    WPP,
    FPP,
    LPP,
    DPP,
    APP,
    THS,
    TJS,
    TMS,
    EPT,
    TND,
    ENT,
    SILENCE,
    SHIELD,
    DBT,
    BFT,
    WOLF,
    DOG,
    FOX,
    DRAGON,
    SHELLFISH,
    TIGER,
    BEAR,
    LEOPARD,
    PISCES,
    BIRDS,
    FAIRY,
    ALLIGATOR,
    PLANT,
    HORES,
    COW,
    PIG,
    GOLEM,
    DEMON
};
ENUM_NAMES(TargetFilter, NONE, EPP, TPP, WPP, FPP, LPP, DPP, APP, THS, TJS, TMS, EPT, TND, ENT, SILENCE,
           SHIELD, DBT, BFT, WOLF, DOG, FOX, DRAGON, SHELLFISH, TIGER, BEAR, LEOPARD, PISCES, BIRDS, FAIRY,
           ALLIGATOR, PLANT, HORES, COW, PIG, GOLEM, DEMON)
ENUM_TEXTS(TargetFilter, {TargetFilter::NONE, "None"}, {TargetFilter::EPP, "땅속성"},
           {TargetFilter::TPP, "물속성"}, {TargetFilter::WPP, "바람속성"}, {TargetFilter::FPP, "불속성"},
           {TargetFilter::LPP, "빛속성"}, {TargetFilter::DPP, "어둠속성"}, {TargetFilter::APP, "어비스속성"},
           {TargetFilter::THS, "행동불능"}, {TargetFilter::TJS, "지속피해"}, {TargetFilter::TMS, "무적"},
           {TargetFilter::EPT, "이전타겟제외"}, {TargetFilter::TND, "죽지않은"},
           {TargetFilter::ENT, "이전타겟"}, {TargetFilter::SILENCE, "침묵"}, {TargetFilter::SHIELD, "보호막"},
           {TargetFilter::DBT, "디버프"}, {TargetFilter::BFT, "버프"}, {TargetFilter::WOLF, "늑대"},
           {TargetFilter::DOG, "개"}, {TargetFilter::FOX, "여우"}, {TargetFilter::DRAGON, "용"},
           {TargetFilter::SHELLFISH, "갑각류"}, {TargetFilter::TIGER, "호랑이"}, {TargetFilter::BEAR, "곰"},
           {TargetFilter::LEOPARD, "표범"}, {TargetFilter::PISCES, "어류"}, {TargetFilter::BIRDS, "조류"},
           {TargetFilter::FAIRY, "요정"}, {TargetFilter::ALLIGATOR, "악어"}, {TargetFilter::PLANT, "식물"},
           {TargetFilter::HORES, "말"}, {TargetFilter::COW, "소"}, {TargetFilter::PIG, "돼지"},
           {TargetFilter::GOLEM, "골렘"}, {TargetFilter::DEMON, "데몬"})

// What a role does.
enum class Type {
    NONE,
    PHYSICAL_ATT,
    MAGIC_ATT,
    RECOVERY,
    BUFF,
    BUFF_UPDATE,
    DEBUFF,
    DEBUFF_UPDATE,
    DOT,
    HOT,
    STUN,
    TURN_RECOVERY,
    UNRECOVERY,
    ADD_ROLE,
    SLEEP,
    IMMUNE,
    HIDING,
    RECOVERY_UP,
    INVINCIBLE,
    CRECOVERY,
    FIX_DAMAGE,
    DAMAGE_DEC,
    STUN_REG,
    BUFF_REMOVE,
    SILENCE,
    SHIELD,
    SHIELD_UPDATE,
    REFLECT_PHYSICAL,
    REFLECT_MAGIC,
    REFLECT_FIX,
    SKILL_TURN_RECOVERY,
    DEBUFF_REP,
    MINUS,
    SHIELD_MINUS
};
ENUM_NAMES(Type, NONE, PHYSICAL_ATT, MAGIC_ATT, RECOVERY, BUFF, BUFF_UPDATE, DEBUFF, DEBUFF_UPDATE, DOT, HOT,
           STUN, TURN_RECOVERY, UNRECOVERY, ADD_ROLE, SLEEP, IMMUNE, HIDING, RECOVERY_UP, INVINCIBLE,
           CRECOVERY, FIX_DAMAGE, DAMAGE_DEC, STUN_REG, BUFF_REMOVE, SILENCE, SHIELD, SHIELD_UPDATE,
           REFLECT_PHYSICAL, REFLECT_MAGIC, REFLECT_FIX, SKILL_TURN_RECOVERY, DEBUFF_REP, MINUS, SHIELD_MINUS)
ENUM_TEXTS(Type, {Type::NONE, "None"}, {Type::PHYSICAL_ATT, "물리공격"}, {Type::MAGIC_ATT, "마법공격"},
           {Type::RECOVERY, "회복"}, {Type::BUFF, "버프"}, {Type::BUFF_UPDATE, "버프(갱신)"},
           {Type::DEBUFF, "디버프"}, {Type::DEBUFF_UPDATE, "디버프(갱신)"}, {Type::DOT, "지속피해"},
           {Type::HOT, "지속회복"}, {Type::STUN, "행동불능"}, {Type::TURN_RECOVERY, "턴회복"},
           {Type::UNRECOVERY, "회복불가"}, {Type::ADD_ROLE, "상태적용"}, {Type::SLEEP, "수면"},
           {Type::IMMUNE, "면역"}, {Type::HIDING, "은신"}, {Type::RECOVERY_UP, "회복력증가"},
           {Type::INVINCIBLE, "무적"}, {Type::CRECOVERY, "상태이상회복"}, {Type::FIX_DAMAGE, "고정피해"},
           {Type::DAMAGE_DEC, "피해감소"}, {Type::STUN_REG, "행동불능저항"},
           {Type::BUFF_REMOVE, "이로운효과제거"}, {Type::SILENCE, "침묵"}, {Type::SHIELD, "보호막"},
           {Type::SHIELD_UPDATE, "보호막(갱신)"}, {Type::REFLECT_PHYSICAL, "반사(물리)"},
           {Type::REFLECT_MAGIC, "반사(마법)"}, {Type::REFLECT_FIX, "반사(고정)"},
           {Type::SKILL_TURN_RECOVERY, "스킬턴회복"}, {Type::DEBUFF_REP, "디버프(저항무시)"},
           {Type::MINUS, "감소"}, {Type::SHIELD_MINUS, "보호막감소"})

// What an amount is taken from: stats, and a few sources that no stat set holds.
enum class Refer {
    NONE,
    STR,
    ITL,
    CON,
    AGI,
    DEF,
    PTK,
    MTK,
    PDF,
    MDF,
    SPD,
    HPP,
    CRI,
    CRD,
    DFP,
    EFR,
    REP,
    HIT,
    DOG,
    HPR,
    SAR,
    FIXED,
    TURN,
    DAMAGE,
    CAM,
    MPP,
    RMP,
    SCB,
    ATG,
    AMX,
    ASP,
    HPP_NOW,
    SRS,
    SPW,
    SKG,
    SMX,
    MBL,
    SHIELD,
    LOSTHP,
    HPP_NOW_P
};
ENUM_NAMES(Refer, NONE, STR, ITL, CON, AGI, DEF, PTK, MTK, PDF, MDF, SPD, HPP, CRI, CRD, DFP, EFR, REP, HIT,
           DOG, HPR, SAR, FIXED, TURN, DAMAGE, CAM, MPP, RMP, SCB, ATG, AMX, ASP, HPP_NOW, SRS, SPW, SKG, SMX,
           MBL, SHIELD, LOSTHP, HPP_NOW_P)
ENUM_TEXTS(Refer, {Refer::NONE, "None"}, {Refer::STR, "힘"}, {Refer::ITL, "지능"}, {Refer::CON, "체력"},
           {Refer::AGI, "민첩성"}, {Refer::DEF, "방어력"}, {Refer::PTK, "물리공격력"},
           {Refer::MTK, "마법공격력"}, {Refer::PDF, "물리방어력"}, {Refer::MDF, "마법방어력"},
           {Refer::SPD, "스피드"}, {Refer::HPP, "최대생명력"}, {Refer::CRI, "치명타확률"},
           {Refer::CRD, "치명타피해"}, {Refer::DFP, "방어관통"}, {Refer::EFR, "상태이상저항"},
           {Refer::REP, "상태이상저항관통"}, {Refer::HIT, "명중률"}, {Refer::DOG, "회피율"},
           {Refer::HPR, "생명력재생"}, {Refer::SAR, "스킬발동률"}, {Refer::FIXED, "고정값"},
           {Refer::TURN, "턴"}, {Refer::DAMAGE, "피해량"}, {Refer::CAM, "매력"}, {Refer::MPP, "소환마력"},
           {Refer::RMP, "소환마력회복"}, {Refer::SCB, "친화력"}, {Refer::ATG, "공격게이지"},
           {Refer::AMX, "공격게이지최대"}, {Refer::ASP, "공격속도"}, {Refer::HPP_NOW, "생명력"},
           {Refer::SRS, "스킬공격속도"}, {Refer::SPW, "스킬위력"}, {Refer::SKG, "스킬게이지"},
           {Refer::SMX, "스킬게이지최대"}, {Refer::MBL, "마력구슬"}, {Refer::SHIELD, "보호막"},
           {Refer::LOSTHP, "잃은생명력"}, {Refer::HPP_NOW_P, "생명력P"})

}  // namespace Skill
