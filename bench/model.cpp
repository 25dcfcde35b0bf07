// A player with all that fits: rebuilt from the server's records in under 5 ms, and one pet's stats in under
// 2 microseconds.
#include <benchmark/benchmark.h>

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/shops.h"
#include "engine/log.h"
#include "tests/tables/documents.h"
#include "tools/check/documents.h"

namespace {

// Takes the ids of a table over and over.
template <class Rows>
class Ids {
public:
    explicit Ids(const Rows& rows) : rows_(rows), at_(rows.begin()) {}
    // Wraps before it reads, so with three rows the fourth call gives the first id again. The
    // table needs at least one row, for an empty one has nothing to wrap to.
    int Next() {
        if (at_ == rows_.end()) at_ = rows_.begin();
        return (at_++)->first;
    }

private:
    // Only a reference, with an iterator into it: the table must outlive this object and stay
    // unchanged meanwhile.
    const Rows& rows_;
    typename Rows::const_iterator at_;
};

struct Records {
    std::vector<P_PET_LIST_INFO> pets;
    P_USER_ASSET_INFO_RESULT items;
    std::vector<P_DECK_LIST_INFO> decks;
};

template <class Record, class Rows>
void Fill(std::vector<Record>& records, const Rows& rows, size_t count) {
    Ids ids(rows);
    for (size_t i = 0; i < count; ++i) {
        Record& record = records.emplace_back();
        // Counted after the append, so ids start at 1 and run on when several tables fill one
        // list: the stack gets 1 to 24, then 25 to 74, 75 to 100 and 101 to 120.
        record.idx = static_cast<int64_t>(records.size());
        record.sidx = ids.Next();
        record.cnt = 50;
        record.reg_date = "2024-05-06 07:08:09";
        // Only records derived from EquipBase have these columns; for the others the block is not
        // compiled at all.
        if constexpr (std::is_base_of_v<EquipBase, Record>) {
            for (int EquipColumns::* code : {&EquipColumns::main1_state, &EquipColumns::option_state,
                                             &EquipColumns::sub1_state, &EquipColumns::sub2_state})
                record.*code = 1 + static_cast<int>(i % 20);
            record.main1_value = record.option_value = record.sub1_value = record.sub2_value = 5000;
            record.enchant = static_cast<int>(i % 20);
        }
    }
}

const Records& FullBags() {
    static const Records records = [] {
        // Static, as it has to outlast this lambda: the benchmarks here make no World of their
        // own. It is finished before the records are, and so destroyed after them.
        static World world;
        Log::SetLowest(LogLevel::Error);
        const DataManager& tables =
            LoadTables(ReadTableDocuments(std::filesystem::path(SOURCE_DIR) / "content/tables"));
        Records full;
        Ids species(tables._PetTable->pettable);
        Ids books(tables._SkillBookTable->petskillbook);
        for (int i = 0; i < 250; ++i) {
            P_PET_LIST_INFO& pet = full.pets.emplace_back();
            pet.idx = i + 1;
            pet.sidx = species.Next();
            pet.lv = 1 + i % 80;
            pet.STRJ = pet.ITLJ = pet.CONJ = pet.AGIJ = pet.DEFJ = 20 + i % 60;
            pet.SKILL1 = books.Next(), pet.SKILL2 = books.Next(), pet.SKILL3 = books.Next();
            pet.SKILL2_ENCHANT = i % 20;
        }
        Fill(full.items.equip, tables._EquipItems->equip_items, 100);
        Fill(full.items.pet_item, tables._EquipItems->equippetitems, 300);
        // Four pieces for each pet: entries 0 to 3 go to pet 1, 296 to 299 to pet 75, and the
        // other 175 pets have none.
        for (size_t i = 0; i < full.items.pet_item.size(); ++i)
            full.items.pet_item[i].pidx = 1 + static_cast<int64_t>(i) / 4;
        Fill(full.items.stack, tables._MaterialTable->materialitem, 24);
        Fill(full.items.stack, tables._MaterialTable->ghostpieceitem, 50);
        Fill(full.items.stack, tables._CookItemTable->cookitemtable, 26);
        Fill(full.items.stack, tables._HatchTable->hatchingstoneitem, 20);
        Fill(full.items.skill_book, tables._SkillBookTable->skill_book, 100);
        Fill(full.items.pet_skill_core, tables._SkillBookTable->SkillCore, 100);
        for (PetSkillCoreItem& core : full.items.pet_skill_core)
            core.ps_condition = R"({"m_bpetgrade": 2, "nPetStat": 1, "nPetLv": 10})";
        for (int field = 1; field <= 3; ++field)
            for (int tab = 1; tab <= 5; ++tab) {
                P_DECK_LIST_INFO& deck = full.decks.emplace_back();
                deck.type = field, deck.deck = tab;
                deck.S1E = 1, deck.S1P = 1, deck.S5E = 2, deck.S5P = 2, deck.S9E = 3, deck.S9P = 3;
            }
        return full;
    }();
    return records;
}

void RebuildPlayer(benchmark::State& state) {
    const Records& records = FullBags();
    for (auto _ : state) {
        // Part of the measured time, like everything in the loop: a round clears the last player
        // away before it builds the next. Pets go in first, then items whose pidx names a pet,
        // then decks.
        Data::UserData::Delete();
        Data::UserData& user = Data::UserData::Instance();
        user.Init();
        for (const P_PET_LIST_INFO& record : records.pets) {
            auto pet = std::make_shared<PetData>();
            pet->SetInfoFromPacket(record);
            user.UpdatePetData(pet, false);
        }
        user.UpdateUserItemData(records.items, false);
        user.SetDeck(Decks::FromRecords(records.decks));
    }
    // The player of the last round. 250 pet records went in, so a lower count of pets shows that
    // some were dropped.
    const Data::UserData& user = Data::UserData::Instance();
    state.counters["pets"] = static_cast<double>(user._PetList.size());
    state.counters["items"] = static_cast<double>(user._AllItemList.size());
}
BENCHMARK(RebuildPlayer)->Unit(benchmark::kMillisecond);

// With four pieces of equipment.
void StatsOfAPet(benchmark::State& state) {
    const Records& records = FullBags();
    PetData pet;
    // The last pet, i = 249: its lv is 1 + 249 % 80 = 10, and STRJ and its four neighbours are 20
    // + 249 % 60 = 29.
    pet.SetInfoFromPacket(records.pets.back());
    // All 300 pieces are handed to this one pet, whatever their pidx says; GetEquipSlot decides
    // where each goes.
    for (const PetEquipItem& record : records.items.pet_item) {
        auto item = std::make_shared<Data::EquipPetItemData>(record);
        pet.SetEquipItem(item->GetEquipSlot(), item);
    }
    for (auto _ : state) {
        pet.petInfo->CalcState();
        pet.CalculateStatus();
        benchmark::DoNotOptimize(pet.equipStatesData->GetData(Data::Abilitys::STR));
    }
}
BENCHMARK(StatsOfAPet)->Unit(benchmark::kMicrosecond);

// What every rule of a battle asks for.
void ReadAStat(benchmark::State& state) {
    PetData pet;
    pet.SetInfoFromPacket(FullBags().pets.back());
    pet.InitBattle(1);
    for (auto _ : state) benchmark::DoNotOptimize(pet.Get(Skill::Refer::PTK));
}
BENCHMARK(ReadAStat);

}  // namespace
