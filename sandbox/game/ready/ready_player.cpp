#include "sandbox/game/ready/ready_player.h"

#include <algorithm>
#include <stdexcept>

#include "data/model/items/item_kinds.h"
#include "data/model/pets/experience.h"
#include "data/tables/item_row.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/shops.h"
#include "data/tables/shop_row.h"
#include "data/tables/static_tables.h"
#include "engine/record/json.h"
#include "sandbox/game/rules/creatures.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/decks.h"
#include "sandbox/game/rules/goods/books.h"
#include "sandbox/game/rules/goods/dishes.h"
#include "sandbox/game/rules/goods/equipment.h"
#include "sandbox/game/rules/goods/shelves.h"
#include "sandbox/game/rules/quests.h"
#include "sandbox/game/visit.h"

namespace {

using namespace JsonData;
using Data::QUEST_GROUP;

class Furnisher {
public:
    Furnisher(GameVisit& visit, JsonValue file) : visit_(visit), me_(visit.me), file_(file) {}

    void Furnish() {
        CheckMembers(RecordOf<GameAccount>(), file_, "", {"every", "dish", "events"});
        Character();
        Each("pets", [&](JsonValue entry) { Pet(entry); });
        Goods();
        Each("hatches", [&](JsonValue entry) { Hatch(entry); });
        Each("hatchPoints", [&](JsonValue entry) {
            HatcherPointsInfo& points = me_.hatchPoints.emplace_back();
            points.hr_idx = visit_.NewIdx();
            points.hr_cidx = me_.user.cidx;
            Read(entry, points);
        });
        Each("quests", [&](JsonValue entry) { Quest(entry); });
        OpenQuests(visit_, QUEST_GROUP::MAIN);
        OpenQuests(visit_, QUEST_GROUP::ASSIGNMENT);
        DrawSubQuests(visit_);
        Each("mails", [&](JsonValue entry) { Letter(entry); });
        Each("decks", [&](JsonValue entry) { Deck(entry); });
        Each("attendance", [&](JsonValue entry) {
            AttendanceSeries& series = me_.attendance.emplace_back();
            Read(entry, series);
            series.lastDay += visit_.Today();
        });
        Each("guildSkills", [&](JsonValue entry) {
            GuildSkillList& skill = me_.guildSkills.emplace_back();
            skill.idx = visit_.NewIdx();
            skill.cidx = me_.user.cidx;
            Read(entry, skill);
        });
        Take("labyrinth", me_.labyrinth);
        Take("today", me_.today);
        for (const auto& [shop, entry] : file_["shops"].Members()) Shop(std::string(shop), entry);
        if (const int dish = Number(file_, "dish"))
            ServeDish(visit_,
                      *Need(FindRow(visit_.tables._CookItemTable, &CookItemTable::DailyCook, dish), "dish"),
                      static_cast<int>(Data::SHOP_GROUP::DAILT_COOK_SHOP));
        Each("events", [&](JsonValue entry) {
            EventList& event = events.emplace_back();
            Read(entry, event);
            event.gi_start += visit_.now;
            event.gi_end += visit_.now;
        });
        Take("arena", me_.arena);
        for (ArenaFight& fight : me_.arena.history) fight.time += visit_.now;
        for (const QuestInfo& quest : me_.quests) SetDone(visit_, quest, quest.process_cnt);
    }

    void FillUp() {
        std::vector<int> species, worn, wornByPets;
        for (const auto& [index, row] : visit_.tables._PetBookTable->petbook) species.push_back(index);
        for (const auto& [index, row] : visit_.tables._EquipItems->equip_items) worn.push_back(index);
        for (const auto& [index, row] : visit_.tables._EquipItems->equippetitems) wornByPets.push_back(index);
        while (HasRoomForPet(visit_)) NewPet(visit_, visit_.PickOne(species));
        while (HasRoomForEquipment(visit_, 1, 0)) NewEquipment(visit_, visit_.PickOne(worn));
        while (HasRoomForEquipment(visit_, 0, 1)) NewPetEquipment(visit_, visit_.PickOne(wornByPets));
    }

    const std::string& Place() const { return place_; }

    std::vector<EventList> events;

private:
    [[noreturn]] static void Fail(const std::string& reason) { throw std::runtime_error(reason); }

    // A misspelt column would else be passed over.
    static void CheckMembers(const Record* record, JsonValue value, const std::string& where,
                             std::initializer_list<std::string_view> further = {}) {
        for (const auto& [name, member] : value.Members())
            if (!record->FindField(name) && std::ranges::count(further, name) == 0)
                Fail(where + "there is no \"" + std::string(name) + "\"");
    }
    template <class T>
    static void Read(JsonValue from, T& into) {
        if constexpr (requires { typename T::FieldsOwner; }) CheckMembers(RecordOf<T>(), from, "");
        std::string reason;
        if (!JsonDocument::Read(from, into, &reason)) Fail(reason);
    }
    template <class T>
    void Take(const char* member, T& into) {
        place_ = member;
        if (file_[member]) Read(file_[member], into);
    }
    template <class Work>
    void Each(const std::string& list, Work work) {
        Each(file_, list, work);
    }
    template <class Work>
    void Each(JsonValue parent, const std::string& list, Work work) {
        for (size_t i = 0; i < parent[list].Size(); ++i) {
            place_ = list + " " + std::to_string(i + 1);
            work(parent[list][i]);
        }
    }
    static int Number(JsonValue entry, std::string_view member) {
        return static_cast<int>(entry[member].Int().value_or(0));
    }

    void Character() {
        P_USER_GET_USER_INFO_RESULT_INFO& user = me_.user;
        user.uuid = me_.uuid;
        user.reg_status = user.lv = 1;
        user.reg_date = GameVisit::Date(visit_.Today() - 400);
        user.STR = user.ITL = user.CON = user.AGI = user.DEF = FIRST_STAT;
        Take("user", user);
        Take("names", me_.names);
        me_.server = file_["server"].Text().value_or("");  // else the one of the language
        me_.isRegistered = me_.tutorial.isDone = true;
        const auto limits =
            Need(FindRow(visit_.tables._GlobalConfigureTable, &GlobalConfigureTable::costconfig, user.lv),
                 "level");
        const auto level = Need(FindRow(visit_.tables._ExpTable, &ExpTable::exptable, user.lv), "level");
        if (user.exp == 0) user.exp = level->nSummonerAccExp + level->m_nsummonerneedexp / 3;
        if (user.action_point == 0) user.action_point = limits->m_nactiop;
        if (user.foodfull == 0) user.foodfull = limits->m_nhungerp;
        BeginDay(visit_);
        KeepTime(visit_);
    }

    void Pet(JsonValue entry) {
        P_PET_LIST_INFO& pet = NewPet(visit_, Number(entry, "sidx"));
        pet.lv = std::max(me_.user.lv - 3, 1);
        Read(entry, pet);
        const auto level = Need(FindRow(visit_.tables._ExpTable, &ExpTable::exptable, pet.lv), "level");
        if (pet.exp == 0 && pet.lv > 1) pet.exp = AccExp(*level, pet.grade) + NeedExp(*level, pet.grade) / 2;
        if (pet.status != 0) RollCandidates(visit_, pet);
    }

    // --- The bag ---

    void Goods() {
        const JsonValue bag = file_["bag"];
        CheckMembers(RecordOf<P_USER_ASSET_INFO_RESULT>(), bag, "bag: ");
        Each(bag, "equip", [&](JsonValue entry) {
            Piece(entry, [&](int row) { NewEquipment(visit_, row); }, me_.bag.equip);
        });
        Each(bag, "pet_item", [&](JsonValue entry) {
            Piece(entry, [&](int row) { NewPetEquipment(visit_, row); }, me_.bag.pet_item);
        });
        Each(bag, "skill_book", [&](JsonValue entry) {
            Piece(entry, [&](int row) { NewBook(visit_, row); }, me_.bag.skill_book);
        });
        Each(bag, "stack", [&](JsonValue entry) {
            const int row = Number(entry, "sidx");
            ItemList gained;
            if (ListTypeOf(row) != LIST_TYPE::STACK_ITEM) Fail("this is no stack");
            visit_.Give(row, std::max(Number(entry, "cnt"), 1), gained);
        });
        Each(bag, "pet_skill_core", [&](JsonValue entry) {
            PetSkillCoreItem core = visit_.NewItem<PetSkillCoreItem>(Number(entry, "sidx"));
            core.ps_con_type = 1;
            core.ps_condition = "{}";
            Read(entry, core);
            Need(FindRow(visit_.tables._SkillBookTable, &SkillBookTable::SkillCore, core.sidx), "core");
            me_.bag.pet_skill_core.push_back(core);
        });
        if (const int count = Number(file_, "every")) GiveEvery(count);
    }

    template <class Make, class List>
    void Piece(JsonValue entry, Make make, List& list) {
        const int row = Number(entry, "sidx");
        make(row);
        Read(entry, list.back());
        // The grade decides how many lines a piece has.
        if constexpr (requires { list.back().main1_state; })
            if (entry["grade"] && !entry["main1_state"])
                RollLines(visit_, list.back(),
                          FindItemRow(visit_.tables, Data::ItemTypeOf(row), row)->GetTier());
    }

    // Of everything that there is and that the player does not have yet.
    void GiveEvery(int count) {
        place_ = "every";
        const StaticTables& tables = visit_.tables;
        auto give = [&](const auto& rows) {
            for (const auto& [index, row] : rows) {
                if (!Data::KindOf(Data::ItemTypeOf(index)).shelf) continue;  // nobody owns these
                const LIST_TYPE list = ListTypeOf(index);
                if (list == LIST_TYPE::STACK_ITEM ? visit_.Count(index) > 0 : HasPiece(index)) continue;
                ItemList gained;
                visit_.Give(index, list == LIST_TYPE::STACK_ITEM ? 1 + (index * 7 + count) % (2 * count) : 1,
                            gained);
            }
        };
        give(tables._EquipItems->equip_items);
        give(tables._EquipItems->equippetitems);
        give(tables._CookItemTable->cookitemtable);
        give(tables._MaterialTable->materialitem);
        give(tables._MaterialTable->ghostpieceitem);
        give(tables._HatchTable->hatchingstoneitem);
        give(tables._GachaItemTable->gachaitem);
        give(tables._GachaMoneyTable->GachaMoney);
        give(tables._SelectBoxTable->SelectBox);
        give(tables._SkillBookTable->unidentified_skill_book);
        give(tables._SkillBookTable->UnidentifiedSkillCore);
    }
    bool HasPiece(int row) const {
        return std::ranges::count(me_.bag.equip, row, &SummonerEquipItem::sidx) > 0 ||
               std::ranges::count(me_.bag.pet_item, row, &PetEquipItem::sidx) > 0;
    }

    // --- What goes on ---

    void Hatch(JsonValue entry) {
        HatchInfo& hatch = me_.hatches.emplace_back();
        Read(entry, hatch);
        hatch.cidx = me_.user.cidx;
        const auto stone = Need(
            FindRow(visit_.tables._HatchTable, &HatchTable::hatchingstoneitem, hatch.hatchstone_item_idx),
            "moonstone");
        const auto rules = Need(
            FindRow(visit_.tables._HatchTable, &HatchTable::hatchconfig, stone->m_btitemgrade), "moonstone");
        hatch.total_time = rules->m_nhatchtime;
        hatch.finish_time = visit_.now + std::min(hatch.left_time, hatch.total_time);
    }

    // A quest that is held has its openers behind it.
    void Quest(JsonValue entry) {
        QuestInfo wanted;
        Read(entry, wanted);
        QuestInfo& quest = Held(wanted.qidx);
        quest.process_cnt = std::min(wanted.process_cnt, quest.process_finish_cnt);
        quest.isReward = wanted.isReward;
    }
    QuestInfo& Held(int index) {
        auto held = std::ranges::find(me_.quests, index, &QuestInfo::qidx);
        if (held != me_.quests.end()) return *held;
        const auto row = FindQuestRow(visit_.tables, index);
        if (!row) Fail("there is no quest " + std::to_string(index));
        if (const auto* main = dynamic_cast<const MainQuestData*>(row.get())) Finish(main->m_nquestopenidx);
        if (const auto* assignment = dynamic_cast<const AssignmentListData*>(row.get()))
            for (int opener : assignment->m_nquestopenidx) Finish(opener);
        return BeginQuest(visit_, index);
    }
    void Finish(int index) {
        if (index == 0) return;
        QuestInfo& quest = Held(index);
        quest.process_cnt = quest.process_finish_cnt;
        quest.isReward = 1;
    }

    // Of the shelf only what was bought is named, and the seconds until it changes.
    void Shop(const std::string& shop, JsonValue entry) {
        place_ = "shops " + shop;
        const auto group = static_cast<Data::SHOP_GROUP>(std::stoi(shop));
        ShopShelf &shelf = RefillShelf(visit_, static_cast<int>(group)), wanted;
        Read(entry, wanted);
        if (wanted.changes > 0) shelf.changes = visit_.now + wanted.changes;
        for (const auto& [offer, count] : wanted.bought) {
            if (!FindShopRow(visit_.tables, group, offer).row)
                Fail("it has no offer " + std::to_string(offer));
            if (std::ranges::count(shelf.rows, offer) == 0) shelf.rows.back() = offer;
            shelf.bought[offer] = count;
        }
    }

    // `expire` counts from now; without it the kind of mail decides.
    void Letter(JsonValue entry) {
        MailInfo wanted;
        Read(entry, wanted);
        visit_.Mail(static_cast<MailKind>(wanted.mail_type), wanted.itemList);
        if (wanted.expire > 0) me_.mails.back().expire = visit_.now + wanted.expire;
    }

    // Pets enter in the order of their places.
    void Deck(JsonValue entry) {
        P_DECK_LIST_INFO& deck = me_.decks.emplace_back();
        deck.idx = visit_.NewIdx();
        deck.cidx = me_.user.cidx;
        Read(entry, deck);
        int order = 0;
        for (const DeckPlace& place : DECK_PLACES) {
            if (deck.*place.pet == 0) continue;
            visit_.Pet(deck.*place.pet);
            if (deck.*place.entry == 0) deck.*place.entry = ++order;
        }
    }

    GameVisit& visit_;
    GameAccount& me_;
    const JsonValue file_;
    std::string place_;
};

}  // namespace

std::vector<EventList> FurnishPlayer(GameVisit& visit, const std::string& text, bool isFull) {
    std::string reason;
    const JsonDocument document(text, &reason);
    if (!document) throw std::runtime_error(reason);
    Furnisher furnisher(visit, document.Root());
    try {
        furnisher.Furnish();
        if (isFull) furnisher.FillUp();
        return std::move(furnisher.events);
    } catch (const Refusal& refusal) {
        throw std::runtime_error(furnisher.Place() + ": " + refusal.reason);
    } catch (const std::runtime_error& fault) {
        throw std::runtime_error(furnisher.Place() + ": " + fault.what());
    }
}
