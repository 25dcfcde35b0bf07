/*
 * Brings the rows of three tables into one form, gathers them into chapters and tells which ways
 * are open and what they cost. MakePage reads the table for a kind of content, turns its rows into
 * EntryRows and sorts these by chapter. Locks are worked out from the player's data at each call,
 * so a row that is kept for long still answers rightly. What a labyrinth floor offers, in
 * contrast, is settled when its row is built.
 */
#include "screens/world/stages/entry_row.h"

#include <algorithm>
#include <map>

#include "battle/flow/stage/battle_modes.h"
#include "core/texts/text.h"
#include "data/battle/battle_site.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/text/format.h"
#include "ui/pets/pet_portrait.h"

using Data::UserData;

namespace StageUI {

namespace {

bool Has(const std::vector<int>& list, int number) {
    return std::ranges::find(list, number) != list.end();
}

// The kinds count from one, the lists of captions and pictures from zero.
size_t Place(StageType type) {
    return static_cast<size_t>(type) - 1;
}

// Zero or less stands for no condition at all and counts as cleared.
bool IsCleared(int stage) {
    return stage <= 0 || UserData::Instance().HasCleared(stage);
}

}  // namespace

// An empty list of field battles and one that begins with zero both mean that there is no field.
// The opponents stay empty here.
EntryRow::EntryRow(const JsonData::Stage& stage)
    : type(static_cast<StageType>(stage.nStageType)),
      number(stage.m_nidx),
      name(stage.m_strstagename),
      explain(stage.m_strstageexplain),
      power(stage.m_nbattlescore),
      opensAfter(stage.m_nstageopen),
      hasField(!stage.m_ncapturebattleidx.empty() && stage.m_ncapturebattleidx.front() != 0),
      hasChallenge(stage.m_nchellengbattleidx != 0),
      ticket(stage.nUseItemIdx),
      pets(stage.m_ngetpetidx),
      monsters(stage.m_monsteridx),
      items(stage.m_nitemidx),
      monsterTable(PetPortrait::STAGE_MONSTER) {}

// IsKeeperBeaten reads labyrinth and number, so it is asked in the body, when both are set.
EntryRow::EntryRow(const JsonData::LabyStage& stage)
    : type(StageType::LABYRINTH),
      number(stage.nIdx),
      name(stage.strStageName),
      explain(stage.strStageExplain),
      labyrinth(stage.nGroupNum),
      floor(stage.nLabyIdx),
      battle(stage.nNStageIdx),
      pets(stage.nGetPetIdx),
      monsters(stage.nMonsterIdx),
      monsterTable(PetPortrait::LABYRINTH_MONSTER) {
    // The keeper is met once, with what he keeps.
    const bool isBeaten = IsKeeperBeaten();
    // Goods and levels come from nBStageIdx until the keeper is beaten and from nNStageIdx
    // afterwards. The price goes by the latter in both cases, through battle.
    const int hardest = isBeaten ? stage.nNStageIdx : stage.nBStageIdx;
    items = GoodsOnFloor(stage, hardest);
    opponents = OpponentsOf(DataManager::Instance(), hardest);
    // A level of zero means that the kind is not among these opponents, which drops the keeper
    // once he is beaten.
    if (isBeaten) std::erase_if(monsters, [this](int kind) { return opponents.LevelOf(kind) == 0; });
}

// Power and opensAfter keep their zeros: no strength is known, and no other stage has to be
// cleared.
EntryRow::EntryRow(const JsonData::DailyStage& stage)
    : type(StageType::DAILYSTAGE),
      number(stage.nIdx),
      name(stage.strStageName),
      explain(stage.strStageExplain),
      ticket(stage.nUseItemIdx),
      monsters(stage.nMonsterIdx),
      items(stage.nItemIdx),
      monsterTable(PetPortrait::STAGE_MONSTER),
      opponents(OpponentsOf(DataManager::Instance(), stage.nBattleDataIdx)) {}

bool EntryRow::IsKeeperBeaten() const {
    // A labyrinth without a record gives null, which counts as not beaten.
    const std::vector<int>* beaten = UserData::Instance().labyrinthLevel.Get(labyrinth);
    return beaten && Has(*beaten, number);
}

Lock EntryRow::GetLock() const {
    const UserData& user = UserData::Instance();
    switch (type) {
        case StageType::STORY:
            return IsCleared(opensAfter) ? Lock::None : Lock::Earlier;
        case StageType::LABYRINTH: {
            constexpr int FIRST = 1;
            // The first floor is open from the start, each other one after its own keeper is
            // beaten.
            return floor == FIRST || IsKeeperBeaten() ? Lock::None : Lock::Boss;
        }
        case StageType::DAILYSTAGE: {
            // Asked before the ticket, so that a player who has been there and used up the last
            // ticket is told the former.
            if (Has(user.dailyStageClearList, number)) return Lock::Done;
            return user.CountUsingIdx(ticket) > 0 ? Lock::None : Lock::Ticket;
        }
        case StageType::EVENT:
        case StageType::SPECIAL:
            break;
    }
    return Lock::None;
}

// The lock of one way. StageListItem asks for ways that do not fit the type of the row too, and a
// floor or a daily stage asked for its field or challenge answers Missing.
Lock EntryRow::GetLock(Way way) const {
    const bool isStory = type == StageType::STORY;
    // The challenge of a story stage depends on that stage alone being cleared; opensAfter and
    // hasChallenge are not looked at.
    if (way == Way::Challenge && isStory) return IsCleared(number) ? Lock::None : Lock::Itself;
    if (way == Way::Challenge && !hasChallenge) return Lock::Missing;
    if (way == Way::Field && !isStory && !hasField) return Lock::Missing;
    return GetLock();
}

std::optional<EntryPrice> EntryRow::Price(Way way) const {
    // In the order of Way, which is the index.
    static constexpr BattleMode MODES[] = {BattleMode::Capture, BattleMode::Chellenge, BattleMode::LabyNormal,
                                           BattleMode::DailyStage};
    // A floor is priced by the battle on it, the other ways by the number of the row itself.
    return PriceOf(*BattleModeRule::Of(MODES[static_cast<size_t>(way)]), way == Way::Floor ? battle : number);
}

std::string LockText(Lock lock, const EntryRow& row) {
    switch (lock) {
        case Lock::Earlier: {
            // Looks up a stage and falls back to an empty row, so that an unknown number still
            // yields a text.
            const auto stageOf = [](int number) {
                return OrEmpty(
                    FindRow(DataManager::Instance()._StageTable, &JsonData::StageTable::stage, number));
            };
            const auto earlier = stageOf(row.opensAfter);
            const int difficulty = earlier->m_btdifficulttype;
            // Each difficulty has a path of that name.
            const bool isSame = difficulty == stageOf(row.number)->m_btdifficulttype;
            // Both texts get the same arguments; the first one has no use for the difficulty.
            return Format(DisplayText(isSame ? "{0} 끝의 보스를 이기면 열려요."
                                             : "{1} 난이도 {0} 끝의 보스를 이기면 열려요."),
                          DisplayText(earlier->m_strstagename),
                          DisplayText(EnumText(static_cast<StageDifficulty>(difficulty))));
        }
        case Lock::Itself:
            return DisplayText("먼저 모험에서 이곳의 보스를 이겨 주세요.");
        case Lock::Missing:
            return DisplayText("이곳에는 없는 길이에요.");
        case Lock::Boss:
            return DisplayText("걸어가서 보스를 이기면 열려요.");
        case Lock::Ticket:
            return DisplayText("입장권이 필요해요.");
        case Lock::Done:
            return DisplayText("오늘은 다녀왔어요.");
        case Lock::None:
            break;
    }
    return {};
}

// Goes by the condition that MakePage took over from the rows, not by the locks of the single
// rows.
bool Chapter::IsLocked() const {
    return !IsCleared(opensAfter);
}

std::string Chapter::Heading() const {
    static constexpr const char* CAPTIONS[] = {"{0} 챕터", "이벤트", "스페셜", "미궁", "일일던전"};
    // Only the first caption has a place for the number; the others leave it out.
    return Format(DisplayText(CAPTIONS[Place(type)]), number);
}

std::string Chapter::Picture() const {
    static constexpr const char* PICTURES[] = {"Chapter", "Event", "Special", "Labyrinth", "DailyStage"};
    // At least two digits: chapter 3 of the story gives "Chapter03".
    return Format("{0}{1:00}", PICTURES[Place(type)], number);
}

Page MakePage(StageType type, StageDifficulty difficulty) {
    const DataManager& tables = DataManager::Instance();
    // The map puts the chapters in the order of their numbers, in whatever order the rows come.
    std::map<int, Chapter> chapters;
    Page page;
    auto take = [&](int number, const std::string& title, const auto& row, bool isListed = true) {
        // The first row of a chapter creates it and gives it its title; later rows find it there.
        Chapter& chapter = chapters.try_emplace(number, Chapter{type, number, title}).first->second;
        EntryRow entry(row);
        // Each row overwrites this, so the page shows the ticket of the row that was read last.
        page.ticket = entry.ticket;
        // Taken from each row until one is listed, so the first listed row decides. A chapter
        // whose rows are all unlisted still gets a card, without any rows.
        if (chapter.rows.empty()) chapter.opensAfter = entry.opensAfter;
        if (isListed) chapter.rows.push_back(std::move(entry));
    };
    if (type == StageType::LABYRINTH && tables._AbyssLabyrinth)
        for (const auto& [number, floor] : tables._AbyssLabyrinth->LabyStage)
            take(floor.nGroupNum, floor.strGroupName, floor, floor.nQuickMove == 1);
    else if (type == StageType::DAILYSTAGE && tables._DailyStage)
        for (const auto& [number, stage] : tables._DailyStage->DailyStage)
            take(stage.nGroupNum, stage.strGroupName, stage);
    else if (tables._StageTable)
        for (const auto& [number, stage] : tables._StageTable->stage)
            if (stage.nStageType == static_cast<int>(type) &&
                (type != StageType::STORY || stage.m_btdifficulttype == static_cast<int>(difficulty)))
                take(stage.m_nchapter, stage.m_strchaptername, stage);
    // From here on a chapter is found by its place on the page, which need not match its number.
    for (auto& [number, chapter] : chapters) page.chapters.push_back(std::move(chapter));
    return page;
}

}  // namespace StageUI
