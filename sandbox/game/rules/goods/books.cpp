#include "sandbox/game/rules/goods/books.h"

#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "engine/record/json.h"
#include "sandbox/game/visit.h"

using JsonData::SkillBookTable;

SkillItem NewBook(GameVisit& visit, int row) {
    Need(FindRow(visit.tables._SkillBookTable, &SkillBookTable::skill_book, row), "skill book");
    SkillItem book = visit.NewItem<SkillItem>(row);
    book.rank = 1;
    while (book.rank < 6 && visit.Happens(30000)) ++book.rank;
    book.jam1 = visit.Roll(800, 1000 + 50 * book.rank);
    book.jam2 = visit.Roll(800, 1000 + 50 * book.rank);
    return visit.me.bag.skill_book.emplace_back(book);
}

PetSkillCoreItem NewCore(GameVisit& visit, int row, int sealed) {
    const auto from = Need(
        FindRow(visit.tables._SkillBookTable, &SkillBookTable::UnidentifiedSkillCore, sealed), "sealed core");
    Need(FindRow(visit.tables._SkillBookTable, &SkillBookTable::SkillCore, row), "core");
    PetSkillCoreItem core = visit.NewItem<PetSkillCoreItem>(row);
    // Either a species and a level, or a stat and its growth.
    PsConditionJson condition;
    core.ps_con_type = from->nPetIdx.empty() ? 2 : visit.Roll(1, 2);
    if (core.ps_con_type == 1) {
        condition.pet_sidx = visit.PickOne(from->nPetIdx);
        condition.nPetLv = visit.PickOne(from->nPetLv);
    } else {
        condition.m_bpetgrade = visit.PickOne(from->nPetGrade);
        condition.nPetStat = visit.PickOne(from->nPetStat);
        condition.nPetPotenGrade = visit.PickOne(from->nPetStatPoten);
    }
    core.ps_condition = WriteJson(condition);
    return visit.me.bag.pet_skill_core.emplace_back(core);
}
