#include "sandbox/game/rules/books.h"

#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "engine/record/json.h"
#include "sandbox/game/visit.h"

namespace {

using JsonData::SkillBookTable;

template <class Item>
Item Make(GameVisit& visit, int row) {
    Item item;
    item.idx = visit.NewIdx();
    item.cidx = visit.me.user.cidx;
    item.sidx = row;
    item.cnt = 1;
    item.status = 1;
    item.reg_date = GameVisit::Date(visit.Today());
    return item;
}

}  // namespace

SkillItem NewBook(GameVisit& visit, int row) {
    if (!FindRow(visit.tables._SkillBookTable, &SkillBookTable::skill_book, row)) Refuse();
    SkillItem book = Make<SkillItem>(visit, row);
    book.rank = 1;
    while (book.rank < 6 && visit.Happens(30000)) ++book.rank;
    book.jam1 = visit.Roll(800, 1000 + 50 * book.rank);
    book.jam2 = visit.Roll(800, 1000 + 50 * book.rank);
    return visit.me.bag.skill_book.emplace_back(book);
}

PetSkillCoreItem NewCore(GameVisit& visit, int row, int sealed) {
    const auto from = FindRow(visit.tables._SkillBookTable, &SkillBookTable::UnidentifiedSkillCore, sealed);
    if (!from || !FindRow(visit.tables._SkillBookTable, &SkillBookTable::SkillCore, row)) Refuse();
    PetSkillCoreItem core = Make<PetSkillCoreItem>(visit, row);
    // Either a species and a level, or a stat and its growth.
    PsConditionJson condition;
    core.ps_con_type = visit.Roll(1, 2);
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
