#include "tools/career/player.h"

#include <algorithm>
#include <set>

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/shops.h"
#include "data/tables/rows/stages.h"
#include "data/tables/shop_row.h"
#include "engine/number.h"
#include "engine/record/json.h"
#include "missions/quest_trigger.h"
#include "net/commands/battle.h"
#include "net/commands/craft.h"
#include "net/commands/guild.h"
#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/tutorial.h"
#include "net/commands/user.h"
#include "net/packet_global.h"
#include "sandbox/game/rules/gifts.h"

using namespace JsonData;
using Data::ITEM_TYPE;

namespace {

constexpr int FIRST_FRIEND = 100122;
constexpr int DUMPLING = 10110001;
constexpr int GUILD_SKILL = 5100101;  // all creatures are a little stronger

// Seconds that the game takes beside its battles, and how long an evening is.
constexpr double WALK = 12, LOADING = 6, ERRANDS = 60, SNACK = 15, EVENING = 2.5 * 3600, DAY = 24 * 3600;

const DataManager& Tables() {
    return DataManager::Instance();
}

int LimitLevel(int row) {
    if (const auto piece = FindRow(Tables()._EquipItems, &EquipItems::equip_items, row))
        return piece->m_nlimitLV;
    return OrEmpty(FindRow(Tables()._EquipItems, &EquipItems::equippetitems, row))->m_nlimitLV;
}

// Stronger lines make the better piece, and every enchant level helps.
int Worth(const EquipBase& piece) {
    const int lines = piece.main1_value + piece.main2_value + piece.sub1_value + piece.sub2_value +
                      piece.sub3_value + piece.sub4_value + piece.option_value;
    return lines * (20 + piece.enchant) / 20;
}

}  // namespace

CareerPlayer::CareerPlayer(GameServer& server, std::string uuid, uint64_t seed)
    : server_(server), seed_(seed) {
    me_.uuid = std::move(uuid);
    PacketGlobal::uuid = me_.uuid;
    PacketGlobal::cidx = 0;
    Ask<P_USER_REGISTER_RESULT>(P_USER_REGISTER{.uuid = me_.uuid});
    const auto login = Ask<P_USER_LOGIN_RESULT>(P_USER_LOGIN{.uuid = me_.uuid});
    PacketGlobal::rnd = std::stoi(login.rnd);
    PacketGlobal::cidx = login.info.cidx;
    Try(P_USER_CREATE_CHAR{.name = me_.uuid});
    Try(P_SET_TEMP_TUTO_PET{FIRST_FRIEND});
    Try(P_SET_ADD_TUTO_PET());
    Try(P_SET_SEL_TUTOPET{0});
    Try(P_SET_NEW_TUTO{1});
    Visit();
}

std::string CareerPlayer::Post(const SendInfo& info) {
    SendInfo sent = info;
    sent.packet_idx = ++requests_;
    WebRequest request;
    request.form = {{"enc", sent.ToJson()}};
    const std::string answer = server_.Answer(request).body;
    me_ = server_.Account(me_.uuid);
    return answer;
}

template <class Result, RequestPacket Packet>
Result CareerPlayer::Ask(const Packet& packet) {
    Result result;
    std::string error;
    const std::string answer = Post(GetData(packet));
    if (!ReadJson(answer, result, &error)) throw std::runtime_error(answer + ": " + error);
    return result;
}
template <RequestPacket Packet>
bool CareerPlayer::Try(const Packet& packet) {
    return Post(GetData(packet)).find("\"errno\":0") != std::string::npos;
}

void CareerPlayer::Pass(double seconds) {
    seconds_ += seconds;
    evening_ += seconds;
    server_.MoveClock(static_cast<int64_t>(seconds));
}

// ---- Battles
// ------------------------------------------------------------------------------------------------

CareerPlayer::Result CareerPlayer::Meet(int stage) {
    const auto row = OrEmpty(FindRow(Tables()._StageTable, &StageTable::stage, stage));
    return Fight(stage, row->m_ncapturebattleidx.at(seed_ % row->m_ncapturebattleidx.size()),
                 BattleType::Capture);
}
CareerPlayer::Result CareerPlayer::Challenge(int stage) {
    const auto row = OrEmpty(FindRow(Tables()._StageTable, &StageTable::stage, stage));
    return Fight(stage, row->m_nchellengbattleidx, BattleType::Gate);
}

CareerPlayer::Result CareerPlayer::Fight(int stage, int battle, BattleType type) {
    const auto row = OrEmpty(FindRow(Tables()._StageTable, &StageTable::stage, stage));
    EatFor(type == BattleType::Capture ? row->m_btuseapcapture : row->m_btuseapchelleng);
    const auto begun = Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{stage, type});
    const BattleTrial trial{.battle = battle, .seed = ++seed_, .makePlayer = [this] { FillModel(); }};
    const BattleTrial::Outcome outcome = trial.Fight();
    Pass(static_cast<double>(outcome.seconds) + WALK + LOADING);
    if (outcome.state != GameState::Win) return Result::Lost;

    P_GAME_BATTLE_END end = *outcome.report;
    end.stageIdx = stage;
    end.battleMode = type;
    end.battleKey = begun.battle_key;
    end.labyIdx = 0;
    if (!Try(end)) {
        end.capturePetSidx = 0;  // no room
        Try(end);
    }
    RaiseLevels();
    Report(&end, type == BattleType::Capture);
    return end.capturePetSidx > 0 ? Result::Captured : Result::Won;
}

// As the client holds it after signing in.
void CareerPlayer::FillModel() const {
    Data::UserData::Delete();
    Data::UserData& user = Data::UserData::Instance();
    user.Init();
    const auto& record = me_.user;
    constexpr int SR = Data::GlobalData::STATUS_RATE;
    user.summonerData = std::make_shared<SummonerData>();
    user.summonerData->name = record.name;
    user.summonerData->level = record.lv;
    user.summonerData->SetStates(SR * record.STR, SR * record.ITL, SR * record.CON, SR * record.AGI,
                                 SR * record.DEF);
    for (const P_PET_LIST_INFO& each : me_.pets) {
        auto pet = std::make_shared<PetData>();
        pet->SetInfoFromPacket(each);
        user._PetList.insert_or_assign(each.idx, pet);
    }
    user.UpdateUserItemData(me_.bag, false);
    for (const auto& [key, piece] : user._SummonerEquipItemList)
        if (piece->isEquip > 0) user.SetEquipItem({}, piece, true);
    for (const auto& [key, piece] : user._PetEquipItemList)
        if (piece->pIdx > 0) user.SetPetEquipItem(piece->pIdx, piece, true);
    for (const auto& [key, book] : user._SkillBookItemList)
        if (book->skillItem->slot > 0) user.SetEquipSkill(book, book->skillItem->slot);
    OrderedMap<int, int> levels;
    for (const GuildSkillList& skill : me_.guildSkills) levels[skill.skill_sidx] = skill.lv;
    user.UpdataGuildSkillList(levels);

    // The sturdy ones stand in front, where the places 1 to 3 are.
    std::vector<const P_PET_LIST_INFO*> pets = BestPets();
    std::ranges::stable_sort(pets, std::greater(), [&](const P_PET_LIST_INFO* pet) {
        const PetBasicState stats = (*user._PetList.Get(pet->idx))->GetBasicState(pet->lv);
        return stats.CON + stats.DEF;
    });
    constexpr int PLACES[] = {2, 1, 3, 4, 6, 5, 7, 9, 8};
    user._BattleDeck = std::make_shared<Data::DeckSlots>();
    for (size_t i = 0; i < pets.size(); ++i)
        (*user._BattleDeck)["S" + std::to_string(PLACES[i])] = {PLACES[i], static_cast<int>(i) + 1,
                                                                pets[i]->idx};
}

// The strongest that may fight together.
std::vector<const P_PET_LIST_INFO*> CareerPlayer::BestPets() const {
    const auto limits =
        OrEmpty(FindRow(Tables()._GlobalConfigureTable, &GlobalConfigureTable::costconfig, me_.user.lv));
    struct Candidate {
        const P_PET_LIST_INFO* pet;
        int power, cost;
    };
    std::vector<Candidate> candidates;
    for (const P_PET_LIST_INFO& pet : me_.pets) {
        PetData data;
        data.SetInfoFromPacket(pet);
        const PetBasicState stats = data.GetBasicState(pet.lv);
        candidates.push_back(
            {&pet, stats.STR + stats.ITL + stats.CON + stats.AGI + stats.DEF, data.sarCost()});
    }
    std::ranges::stable_sort(candidates, std::greater(), &Candidate::power);
    std::vector<const P_PET_LIST_INFO*> best;
    std::set<int> species;
    int leadership = limits->m_btcharisma;
    for (const Candidate& each : candidates)
        if (static_cast<int>(best.size()) < limits->m_btbatchlimit && each.cost <= leadership &&
            species.insert(each.pet->sidx).second) {
            leadership -= each.cost;
            best.push_back(each.pet);
        }
    return best;
}

int CareerPlayer::Power() const {
    FillModel();
    int power = 0;
    const Data::UserData& user = Data::UserData::Instance();
    for (const auto& [place, slot] : *user._BattleDeck)
        power += ToInt((*user._PetList.Get(slot.m_petIdx))->GetAttackPower());
    return power;
}

// Eats what is there, then what the inn sells, and else goes to bed.
void CareerPlayer::EatFor(int points) {
    while (me_.user.action_point < points) {
        const auto food = std::ranges::find_if(me_.bag.stack, [](const StackItem& stack) {
            return stack.GetItemTypeToSidx() == static_cast<int>(ITEM_TYPE::COOK) && stack.cnt > 0;
        });
        if (food != me_.bag.stack.end() &&
            Try(P_ITEM_ADD_FOOD{food->idx, food->sidx, std::min(food->cnt, 5)})) {
            Pass(SNACK);
            continue;
        }
        constexpr int INN = static_cast<int>(Data::SHOP_GROUP::FINISHED);
        bool isBought = false;
        Try(P_SHOP_ITEM_LIST{.shop_id = INN});
        for (int offer : ListShopRows(Tables(), Data::SHOP_GROUP::FINISHED))
            isBought = isBought || Try(P_SHOP_ITEM_BUY{.shop_id = INN, .item_sidx = offer, .buy_cnt = 5});
        if (isBought) continue;
        server_.MoveClock(static_cast<int64_t>(DAY / 2));
        Try(P_USER_CHECK_DAILY());
        evening_ = 0;
        ++days_;
    }
}

void CareerPlayer::RaiseLevels() {
    Try(P_USER_LEVEL_UP{me_.user.lv, me_.user.lv + 1});
    P_GAME_PET_LEVEL_UP pets;
    for (const P_PET_LIST_INFO& pet : me_.pets) pets.pets.push_back({pet.idx, pet.sidx, pet.lv, pet.lv + 1});
    Try(pets);
    if (const int points = me_.user.save_states_up; points > 0) {
        // Half into strength, for the sword; the rest into life and defence.
        const int con = points / 4, def = points / 4;
        Try(P_USER_SET_STAT{{.STR = points - con - def, .CON = con, .DEF = def}});
    }
}

// ---- Between battles
// -----------------------------------------------------------------------------------------

void CareerPlayer::Visit() {
    if (evening_ > EVENING) {
        server_.MoveClock(static_cast<int64_t>(DAY - evening_));
        evening_ = 0;
        ++days_;
    }
    Pass(ERRANDS);
    Try(P_USER_CHECK_DAILY());
    Report(nullptr, false);
    TakeGifts();
    Hatch();
    Dress();
    DressPets();
    SellRest();
    Enchant();
    LearnInGuild();
}

// Quests about battles count; what else they want costs a player on the way no more than these errands.
void CareerPlayer::Report(const P_GAME_BATTLE_END* battle, bool isCapture) {
    using enum GuildUI::QuestTrigger;
    for (const QuestInfo& quest : std::vector(me_.quests)) {
        const auto row = FindQuestRow(Tables(), quest.qidx);
        if (!row || quest.isReward > 0) continue;
        auto killed = [&](int monster) {
            return battle ? static_cast<int>(
                                std::ranges::count(battle->killMonster, monster, &KillMonster::sidx))
                          : 0;
        };
        int count = 0;
        switch (static_cast<GuildUI::QuestTrigger>(row->GetVariableIdx())) {
            case MONSTERKILL:
                count = battle ? static_cast<int>(battle->killMonster.size()) : 0;
                break;
            case MONSTERKILLIDX:
                count = killed(row->GetCheckIdx());
                break;
            case STAGECLEARCNT:
                count = battle ? 1 : 0;
                break;
            case IDXSTAGECLEAR:
                count = battle && battle->battleID == row->GetCheckIdx() ? 1 : 0;
                break;
            case CAPTURECNT:
            case CAPTUREIDXCNT:
                count = battle && isCapture && battle->capturePetSidx > 0 &&
                        (row->GetCheckIdx() == 0 || row->GetCheckIdx() == battle->capturePetSidx);
                break;
            default:
                count = battle ? 0 : quest.process_finish_cnt;
        }
        constexpr QUEST_TYPE TYPES[] = {QUEST_TYPE::MAIN,      QUEST_TYPE::MAIN,   QUEST_TYPE::SUB,
                                        QUEST_TYPE::DAILY,     QUEST_TYPE::WEEKLY, QUEST_TYPE::MONTHLY,
                                        QUEST_TYPE::ASSIGNMENT};
        const QUEST_TYPE type = TYPES[quest.qidx / 100000];
        const bool isLong = type == QUEST_TYPE::WEEKLY || type == QUEST_TYPE::MONTHLY;
        if (isLong && !battle) continue;
        if (count > 0) Try(P_USER_MISSION_UPDATE{quest.qidx, type, count});
        if (quest.process_cnt + count >= quest.process_finish_cnt)
            Try(P_USER_MISSION_REWARD{quest.qidx, type});
    }
}

void CareerPlayer::TakeGifts() {
    Try(P_USER_ATTEND_REWARD{.type = static_cast<decltype(P_USER_ATTEND_REWARD::type)>(1)});
    Try(P_USER_ATTEND_REWARD{.type = static_cast<decltype(P_USER_ATTEND_REWARD::type)>(2)});
    Try(P_REWARD_ACC_CONNECT());
    Try(P_MAIL_RECEIVE{0});
    RaiseLevels();
}

void CareerPlayer::Dress() {
    for (const SkillItem& book : std::vector(me_.bag.skill_book)) {
        const auto row = OrEmpty(FindRow(Tables()._SkillBookTable, &SkillBookTable::skill_book, book.sidx));
        const bool isFitting = row->m_nuseweapone <= static_cast<int>(Data::USE_WEAPON::ONEHAND_SWORD);
        const bool isFree = std::ranges::count(me_.bag.skill_book, row->nSkillSlot, &SkillItem::slot) == 0;
        if (!isFitting || !isFree) continue;
        Try(P_SKILL_BOOK_LEARN{book.idx, book.sidx});
        Try(P_USER_SET_SKILL_EQUIP{book.idx, book.sidx, row->nSkillSlot});
    }
    for (int slot = 0; slot < static_cast<int>(SummonerInfoUI::ITEM_SLOT::SUMMONER_SLOT_MAX); ++slot) {
        const SummonerEquipItem* best = nullptr;
        for (const SummonerEquipItem& piece : me_.bag.equip) {
            const int kind = piece.GetItemTypeToSidx();
            const bool isOtherWeapon =
                kind == static_cast<int>(ITEM_TYPE::STAFF) || kind == static_cast<int>(ITEM_TYPE::BOW);
            if (piece.equip_slot == slot && !isOtherWeapon && LimitLevel(piece.sidx) <= me_.user.lv &&
                (!best || Worth(piece) > Worth(*best)))
                best = &piece;
        }
        if (best && best->isEquip == 0) Try(P_ITEM_EQUIP{best->idx, best->sidx, 1});
    }
}

// What a creature wore before breaks, so only clearly better pieces take its place.
void CareerPlayer::DressPets() {
    std::vector<int64_t> team;
    for (const P_PET_LIST_INFO* pet : BestPets()) team.push_back(pet->idx);
    for (int64_t idx : team)
        for (int slot = 0; slot < static_cast<int>(SummonerInfoUI::ITEM_SLOT::PET_SLOT_MAX); ++slot) {
            const auto pet = std::ranges::find(me_.pets, idx, &P_PET_LIST_INFO::idx);
            const PetEquipItem *best = nullptr, *worn = nullptr;
            for (const PetEquipItem& piece : me_.bag.pet_item) {
                if (piece.equip_slot != slot) continue;
                if (piece.pidx == idx) worn = &piece;
                if (piece.pidx == 0 && LimitLevel(piece.sidx) <= pet->lv &&
                    (!best || Worth(piece) > Worth(*best)))
                    best = &piece;
            }
            if (best && (!worn || Worth(*best) > Worth(*worn) * 3 / 2))
                Try(P_PET_EQUIP_ITEM{.pet_idx = idx, .pet_item_idx = best->idx});
        }
}

void CareerPlayer::Hatch() {
    for (const HatchInfo& hatch : std::vector(me_.hatches))
        if (hatch.finish_time <= server_.Now())
            Try(P_SET_HATCHER_COMPLETE{.hatcher_num = hatch.hatcher_num, .type = {}});
    // The best stone first.
    std::vector<StackItem> stones;
    for (const StackItem& stack : me_.bag.stack)
        if (stack.GetItemTypeToSidx() == static_cast<int>(ITEM_TYPE::SOUL_STONE) && stack.cnt > 0)
            stones.push_back(stack);
    auto grade = [](const StackItem& stone) {
        return OrEmpty(FindRow(Tables()._HatchTable, &HatchTable::hatchingstoneitem, stone.sidx))
            ->m_btitemgrade;
    };
    std::ranges::stable_sort(stones, std::greater(), grade);
    for (int slot = 1; slot <= me_.user.incubator && !stones.empty(); ++slot)
        for (const StackItem& stone : stones)
            if (Try(P_SET_HATCHER{.hatcher_num = slot, .hatch_stone_idx = stone.sidx, .type = {}})) break;
}

void CareerPlayer::SellRest() {
    P_ITEM_SELL sale;
    for (const SummonerEquipItem& piece : me_.bag.equip)
        if (piece.isEquip == 0) sale.sellItem.push_back({piece.idx, piece.sidx, 1});
    for (const PetEquipItem& piece : me_.bag.pet_item)
        if (piece.pidx == 0 && LimitLevel(piece.sidx) <= me_.user.lv)
            sale.sellItem.push_back({piece.idx, piece.sidx, 1});
    if (!sale.sellItem.empty()) Try(sale);
    // Room for new friends: the weakest go.
    while (me_.pets.size() > 60) {
        const auto weakest = std::ranges::min_element(
            me_.pets, {}, [](const P_PET_LIST_INFO& pet) { return pet.lv + 10 * pet.grade; });
        if (!Try(P_PET_SELL{.pet_idx = weakest->idx})) break;
    }
}

void CareerPlayer::Enchant() {
    for (const SummonerEquipItem& piece : std::vector(me_.bag.equip))
        for (int level = piece.enchant; piece.isEquip > 0 && level < 6; ++level) {
            const auto price =
                OrEmpty(FindRow(Tables()._BlackSmithTable, &BlackSmithTable::blacksmithreinforce, level));
            if (me_.user.gold < 4 * price->m_breinforcemoney ||
                !Try(P_ITEM_ENCHANT{piece.idx, piece.sidx, REINFORCE_STONE}))
                break;
        }
}

void CareerPlayer::LearnInGuild() {
    const auto price = FindRow(Tables()._GuildSkillTable, &GuildSkillTable::buyskillpoint,
                               me_.user.guild_skill_point_acc + 1);
    if (price && me_.user.contribute_point >= price->m_nneeddonepoint)
        Try(P_BUY_SKILL_POINT{1, price->m_nneeddonepoint});
    Try(P_GUILD_SKILLUP{GUILD_SKILL, 1});
}
