#pragma once

#include "data/tables/rows/stages.h"
#include "engine/record/enum_names.h"

// What the list of adventures has a page for. The first three are the kinds of stage rows (nStageType).
enum class StageType { STORY = 1, EVENT, SPECIAL, LABYRINTH, DAILYSTAGE };
ENUM_NAMES(StageType, {STORY, "스토리"}, {EVENT, "이벤트"}, {SPECIAL, "스페셜"}, {LABYRINTH, "미궁"},
           {DAILYSTAGE, "일일던전"})
inline bool IsStory(const JsonData::Stage& stage) {
    return stage.nStageType == static_cast<int>(StageType::STORY);
}

// Of story stages (m_btdifficulttype).
enum class StageDifficulty { NORMAL = 1, HARD, HELL };
ENUM_NAMES(StageDifficulty, {NORMAL, "보통"}, {HARD, "어려움"}, {HELL, "지옥"})
inline bool IsNormal(const JsonData::Stage& stage) {
    return stage.m_btdifficulttype == static_cast<int>(StageDifficulty::NORMAL);
}
