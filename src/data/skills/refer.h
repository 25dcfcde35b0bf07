/*
 * Lists the sources an amount can be taken from, with the Korean text that stands for each. The
 * order of the enumerators carries meaning, because isPercentState tests a range and not a list.
 */
#pragma once

#include "engine/record/enum_names.h"

namespace Skill {

// What an amount is taken from: stats, and a few sources that no stat set holds.
enum class Refer {
    // Has to stay first, as EnumHelper::GetEnum gives 0 for a text it does not know.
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
ENUM_NAMES(Refer, {NONE, "None"}, {STR, "힘"}, {ITL, "지능"}, {CON, "체력"}, {AGI, "민첩성"}, {DEF, "방어력"},
           {PTK, "물리공격력"}, {MTK, "마법공격력"}, {PDF, "물리방어력"}, {MDF, "마법방어력"},
           {SPD, "스피드"}, {HPP, "최대생명력"}, {CRI, "치명타확률"}, {CRD, "치명타피해"}, {DFP, "방어관통"},
           {EFR, "상태이상저항"}, {REP, "상태이상저항관통"}, {HIT, "명중률"}, {DOG, "회피율"},
           {HPR, "생명력재생"}, {SAR, "스킬발동률"}, {FIXED, "고정값"}, {TURN, "턴"}, {DAMAGE, "피해량"},
           {CAM, "매력"}, {MPP, "소환마력"}, {RMP, "소환마력회복"}, {SCB, "친화력"}, {ATG, "공격게이지"},
           {AMX, "공격게이지최대"}, {ASP, "공격속도"}, {HPP_NOW, "생명력"}, {SRS, "스킬공격속도"},
           {SPW, "스킬위력"}, {SKG, "스킬게이지"}, {SMX, "스킬게이지최대"}, {MBL, "마력구슬"},
           {SHIELD, "보호막"}, {LOSTHP, "잃은생명력"}, {HPP_NOW_P, "생명력P"})

}  // namespace Skill

// Stats that are percentages themselves.
constexpr bool isPercentState(Skill::Refer key) {
    // Covers CRI, CRD, DFP, EFR, REP, HIT, DOG, HPR and SAR. HPP just before and FIXED just after
    // are outside; a stat added between the two ends becomes a percentage.
    return key >= Skill::Refer::CRI && key <= Skill::Refer::SAR;
}
