#pragma once

#include "data/skills/refer.h"
#include "engine/record/enum_names.h"

// What the columns of skills and roles can say. The tables hold the Korean texts, not the names; one text may
// stand for values of several columns.
namespace Skill {

// Who has the skill.
enum class SkillUseTypes { NONE, PET, SUMMONER, COMMON };
ENUM_NAMES(SkillUseTypes, {NONE, "None"}, {PET, "소환수"}, {SUMMONER, "소환술사"}, {COMMON, "공통"})

// G_PASSIVE works for the whole side.
enum class SkillTypes { NONE, NORMAL, ACTIVE, PASSIVE, G_PASSIVE, GUILD };
ENUM_NAMES(SkillTypes, {NONE, "None"}, {NORMAL, "일반"}, {ACTIVE, "액티브"}, {PASSIVE, "패시브"},
           {G_PASSIVE, "G패시브"}, {GUILD, "길드스킬"})

// What the player picks before a skill.
enum class TargetTypes { NONE, T_PLAYER, T_ENEMY };
ENUM_NAMES(TargetTypes, {NONE, "None"}, {T_PLAYER, "아군지정"}, {T_ENEMY, "적군지정"})

// Where the user goes before it strikes.
enum class SkillMoveTypes { NONE, SHORT, LONG, CENTER };
ENUM_NAMES(SkillMoveTypes, {NONE, "None"}, {SHORT, "근거리"}, {LONG, "원거리"}, {CENTER, "중앙"})

// Where the effect of the whole skill stands.
enum class SkillEffectPos { NONE, PLAYER, ENEMY, CENTER };
ENUM_NAMES(SkillEffectPos, {NONE, "None"}, {PLAYER, "아군"}, {ENEMY, "적군"}, {CENTER, "중앙"})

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
ENUM_NAMES(Use, {NONE, "None"}, {ATTACK, "공격"}, {CONNECT, "연계"}, {CREATED, "소환시"},
           {ATTACKED, "피격시"}, {NORMAL_TURN, "일반턴시"}, {KILL, "적처치시"}, {ADD_ROLE, "상태적용"},
           {DAMAGED, "피해를줄때"}, {DIE, "죽었을때"}, {NORMAL_ATT, "일반공격시"}, {ACTIVE_ATT, "스킬공격시"},
           {TURN_END, "턴종료시"}, {BD_ADD, "BD적용시"}, {BD_REMOVE, "BD제거시"}, {HIDING_ADD, "은신적용시"},
           {ACTIVE_TURN, "스킬턴시"}, {DEBUFF_REG, "상태이상저항시"}, {RECOVERY_TURN, "회복턴시"})

// Whose state the check looks at.
enum class InvokeTarget { NONE, MY, TARGET };
ENUM_NAMES(InvokeTarget, {NONE, "None"}, {MY, "자신"}, {TARGET, "타겟"})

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
ENUM_NAMES(Invoke, {NONE, "None"}, {IMMEDIATELY, "즉시"}, {VITALITY, "생명력"}, {CRITICALAT, "치명타"},
           {BUFF, "버프"}, {DEBUFF, "디버프"}, {EVASION, "회피"}, {STUN, "행동불능"}, {HIDING, "은신"},
           {EPP, "땅속성"}, {TPP, "물속성"}, {WPP, "바람속성"}, {FPP, "불속성"}, {LPP, "빛속성"},
           {DPP, "어둠속성"}, {APP, "어비스속성"}, {PHYSICAL_ATT, "물리공격"}, {MAGIC_ATT, "마법공격"},
           {D_ATTSPD, "D공격속도"}, {SILENCE, "침묵"}, {SHIELD, "보호막"}, {DOT, "지속피해"})

// How the test is read.
enum class Variety { NONE, TRUE, FALSE, MORE, BELOW };
ENUM_NAMES(Variety, {NONE, "None"}, {TRUE, "일때"}, {FALSE, "아닐때"}, {MORE, "이상"}, {BELOW, "이하"})

// What a list of values means: percent, a number, turns.
enum class InvokeRate { NONE, NP, N, NT };
ENUM_NAMES(InvokeRate, {NONE, "None"}, {NP, "%"}, {N, "N"}, {NT, "턴"})

// Whose stats the amounts read.
enum class ReferCondition { NONE, CASTER, TARGET };
ENUM_NAMES(ReferCondition, {NONE, "None"}, {CASTER, "시전자"}, {TARGET, "타겟"})

// How two amounts combine.
enum class ReferFormal { NONE, PLUS, MULTIPLY };
ENUM_NAMES(ReferFormal, {NONE, "None"}, {PLUS, "덧셈"}, {MULTIPLY, "곱셈"})

enum class TargetFilterValue { NONE, TRUE, FALSE };
ENUM_NAMES(TargetFilterValue, {NONE, "None"}, {TRUE, "인"}, {FALSE, "아닌"})

// Highest or lowest first.
enum class TargetConValue { NONE, DES, ASC };
ENUM_NAMES(TargetConValue, {NONE, "None"}, {DES, "높은"}, {ASC, "낮은"})

enum class Projectile { NONE, O, X };
ENUM_NAMES(Projectile, {NONE, "None"}, {O, "O"}, {X, "X"})

enum class TimeDelay { NONE, O, X };
ENUM_NAMES(TimeDelay, {NONE, "None"}, {O, "O"}, {X, "X"})

// Where a role starts to look for its targets.
enum class SkillTarget { NONE, Enemy, EnemyRandom, Ally, AllyRandom, My, Target, Attacker };
ENUM_NAMES(SkillTarget, {NONE, "None"}, {Enemy, "적"}, {EnemyRandom, "적랜덤"}, {Ally, "아군"},
           {AllyRandom, "아군랜덤"}, {My, "자신"}, {Target, "피격된대상"}, {Attacker, "공격자"})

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
ENUM_NAMES(TargetRange, {NONE, "None"}, {Line, "행(포함)"}, {LineExcept, "행(제외)"}, {Row, "열(포함)"},
           {RowExcept, "열(제외)"}, {Around, "주변(포함)"}, {AroundExcept, "주변(제외)"},
           {Cross, "십자(포함)"}, {CrossExcept, "십자(제외)"}, {Back, "뒤(포함)"}, {BackExcept, "뒤(제외)"},
           {All, "전체(포함)"}, {AllExcept, "전체(제외)"})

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
ENUM_NAMES(TargetFilter, {NONE, "None"}, {EPP, "땅속성"}, {TPP, "물속성"}, {WPP, "바람속성"}, {FPP, "불속성"},
           {LPP, "빛속성"}, {DPP, "어둠속성"}, {APP, "어비스속성"}, {THS, "행동불능"}, {TJS, "지속피해"},
           {TMS, "무적"}, {EPT, "이전타겟제외"}, {TND, "죽지않은"}, {ENT, "이전타겟"}, {SILENCE, "침묵"},
           {SHIELD, "보호막"}, {DBT, "디버프"}, {BFT, "버프"}, {WOLF, "늑대"}, {DOG, "개"}, {FOX, "여우"},
           {DRAGON, "용"}, {SHELLFISH, "갑각류"}, {TIGER, "호랑이"}, {BEAR, "곰"}, {LEOPARD, "표범"},
           {PISCES, "어류"}, {BIRDS, "조류"}, {FAIRY, "요정"}, {ALLIGATOR, "악어"}, {PLANT, "식물"},
           {HORES, "말"}, {COW, "소"}, {PIG, "돼지"}, {GOLEM, "골렘"}, {DEMON, "데몬"})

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
ENUM_NAMES(Type, {NONE, "None"}, {PHYSICAL_ATT, "물리공격"}, {MAGIC_ATT, "마법공격"}, {RECOVERY, "회복"},
           {BUFF, "버프"}, {BUFF_UPDATE, "버프(갱신)"}, {DEBUFF, "디버프"}, {DEBUFF_UPDATE, "디버프(갱신)"},
           {DOT, "지속피해"}, {HOT, "지속회복"}, {STUN, "행동불능"}, {TURN_RECOVERY, "턴회복"},
           {UNRECOVERY, "회복불가"}, {ADD_ROLE, "상태적용"}, {SLEEP, "수면"}, {IMMUNE, "면역"},
           {HIDING, "은신"}, {RECOVERY_UP, "회복력증가"}, {INVINCIBLE, "무적"}, {CRECOVERY, "상태이상회복"},
           {FIX_DAMAGE, "고정피해"}, {DAMAGE_DEC, "피해감소"}, {STUN_REG, "행동불능저항"},
           {BUFF_REMOVE, "이로운효과제거"}, {SILENCE, "침묵"}, {SHIELD, "보호막"},
           {SHIELD_UPDATE, "보호막(갱신)"}, {REFLECT_PHYSICAL, "반사(물리)"}, {REFLECT_MAGIC, "반사(마법)"},
           {REFLECT_FIX, "반사(고정)"}, {SKILL_TURN_RECOVERY, "스킬턴회복"}, {DEBUFF_REP, "디버프(저항무시)"},
           {MINUS, "감소"}, {SHIELD_MINUS, "보호막감소"})

}  // namespace Skill
