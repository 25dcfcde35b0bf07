// What a player does in town between battles.
#include "tools/career/player.h"

#include <algorithm>
#include <optional>
#include <ranges>
#include <utility>

#include "data/tables/quest_row.h"
#include "data/tables/recipe.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/shops.h"
#include "data/tables/shop_row.h"
#include "missions/quest_trigger.h"
#include "net/commands/battle.h"
#include "net/commands/craft.h"
#include "net/commands/guild.h"
#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "sandbox/game/rules/gifts.h"
#include "tools/career/time_taken.h"

using namespace JsonData;
using Data::ITEM_TYPE;

namespace {

constexpr int GUILD_SKILL = 5100101;  // all creatures are a little stronger

// Visit closes the day once evening_ has passed this, which is 9000 seconds.
constexpr double EVENING = 2.5 * 3600;  // seconds

// Looks among the summoner's pieces first and only then among those of creatures, so one function
// serves both bags.
int LimitLevel(int row) {
    if (const auto piece = FindRow(Tables()._EquipItems, &EquipItems::equip_items, row))
        return piece->m_nlimitLV;
    return OrEmpty(FindRow(Tables()._EquipItems, &EquipItems::equippetitems, row))->m_nlimitLV;
}

// Stronger lines make the better piece, and every enchant level helps.
int Worth(const EquipBase& piece) {
    const int lines = piece.main1_value + piece.main2_value + piece.sub1_value + piece.sub2_value +
                      piece.sub3_value + piece.sub4_value + piece.option_value;
    // Multiplied before it is divided, because whole numbers would otherwise swallow the enchant
    // level. Each level adds a twentieth: lines of 400 at level 5 give 400 * 25 / 20 = 500.
    return lines * (20 + piece.enchant) / 20;
}

// The kind lies in the number itself: qidx divided by KIND_STEP picks the entry, and the first two
// steps both belong to the story. A qidx must stay below seven steps, or it reads past the table.
QUEST_TYPE TypeOf(const QuestInfo& quest) {
    constexpr QUEST_TYPE TYPES[] = {QUEST_TYPE::MAIN,      QUEST_TYPE::MAIN,   QUEST_TYPE::SUB,
                                    QUEST_TYPE::DAILY,     QUEST_TYPE::WEEKLY, QUEST_TYPE::MONTHLY,
                                    QUEST_TYPE::ASSIGNMENT};
    return TYPES[quest.qidx / Data::KIND_STEP];
}

}  // namespace

// -----------------------------------------------------------------------------------------

void CareerPlayer::Visit() {
    // A long evening ends the day here, before anything else, so that all errands below see the
    // new date. The clock moves only by what evening_ leaves of DAY, so play and rest add up to
    // one whole day.
    if (evening_ > EVENING) {
        server_.MoveClock(static_cast<int64_t>(DAY - evening_));
        evening_ = 0;
        ++days_;
    }
    // The flag is cleared as it is read, so the way to town is paid once after fighting, and a
    // second visit without a battle costs no time.
    if (std::exchange(hasFought_, false)) Pass(TimeTaken::TO_TOWN);
    Try(P_USER_CHECK_DAILY());
    // Without a battle only states count, such as a level reached; kills and captures were told
    // after each battle.
    Report(nullptr, false);
    TakeGifts();
    Hatch();
    // Has to come before SellRest, which sells every piece that the summoner does not wear,
    // however good it is.
    Dress();
    if (habits_.isTidy) DressPets();
    SellRest();
    if (habits_.followsQuests) Cook();
    // Careless players are finished here. For the others companions_ decides: while it holds
    // somebody, no twin is parted with and no lesson, nest, enchant level or guild skill is
    // bought.
    if (!habits_.isTidy || !companions_.empty()) return;  // little ones need their pieces at the altar
    // Parting comes before the lessons, since TrainSkill hands in pieces as well and can then use
    // what the twins have left.
    PartWithTwins();
    BuyNests();
    while (TrainSkill(false)) continue;
    // The lessons before this run until one fails, so they have the first claim on the gold and
    // enchanting gets what remains.
    Enchant();
    LearnInGuild();
}

// Quests about battles and about growing count; what else they want costs a player on the way no more than
// these errands.
void CareerPlayer::Report(const P_GAME_BATTLE_END* battle, bool isCapture) {
    using enum GuildUI::QuestTrigger;
    // Walks over a copy, because Advance sends requests and their answers may change me_.quests
    // during the loop.
    for (const QuestInfo& quest : std::vector(me_.quests)) {
        const auto row = FindQuestRow(Tables(), quest.qidx);
        // Quests whose reward was taken, and those without a row in the tables, are passed over.
        if (!row || quest.isReward > 0) continue;
        auto killed = [&](int monster) {
            return battle ? static_cast<int>(
                                std::ranges::count(battle->killMonster, monster, &KillMonster::sidx))
                          : 0;
        };
        int count = 0;
        // A state is fulfilled or it is not, so it reports the whole finish count at once: a quest
        // that wants 5 gets 5. It answers 0 after a battle, which leaves such quests to the next
        // visit to town.
        auto done = [&](bool isDone) { return isDone && !battle ? quest.process_finish_cnt : 0; };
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
            case CAPTURESUCCNT:
            case CAPTUREIDXCNT:
                // A capture counts only if the battle names a caught creature. A check index of 0
                // accepts any species, another number just that one.
                count = battle && isCapture && battle->capturePetSidx > 0 &&
                        (row->GetCheckIdx() == 0 || row->GetCheckIdx() == battle->capturePetSidx);
                break;
            case ALLPETLVVALUE:
                count = done(std::ranges::any_of(
                    me_.pets, [&](const P_PET_LIST_INFO& pet) { return pet.lv >= row->GetCheckIdx(); }));
                break;
            case SUMMONERLVVALUE:
                count = done(me_.user.lv >= row->GetCheckIdx());
                break;
            case EVOLUTIONSUCCNT:
            // Evolve and TrainSkill tell of these through the other Report, so counting them here
            // would count them twice.
            case TRAININGCNT:  // told when they are done
                break;
            default:  // who follows the story does its errands one by one
                // Any other wish counts as fulfilled in town, whatever it is. The exception is the
                // story's own quests for players who follow quests: those get 0 here and must be
                // advanced elsewhere.
                count = done(!habits_.followsQuests || TypeOf(quest) != QUEST_TYPE::MAIN);
        }
        const QUEST_TYPE type = TypeOf(quest);
        const bool isLong = type == QUEST_TYPE::WEEKLY || type == QUEST_TYPE::MONTHLY;
        // Weekly and monthly quests move only after battles; in town not even their reward is
        // asked for. The rest go to Advance even with a count of 0, since a quest that is already
        // full still has its reward to fetch.
        if (battle || !isLong) Advance(quest, count);
    }
}

void CareerPlayer::Report(GuildUI::QuestTrigger deed) {
    // Goes by the trigger that the quest itself carries, not by its row, and counts one deed for
    // each open quest that waits for it.
    for (const QuestInfo& quest : std::vector(me_.quests))
        if (quest.isReward == 0 && quest.variableidx == static_cast<int>(deed)) Advance(quest, 1);
}

void CareerPlayer::Advance(const QuestInfo& quest, int count) {
    const QUEST_TYPE type = TypeOf(quest);
    // The progress must be told before the reward is asked for, or the last step would be missing
    // when the server looks.
    if (count > 0) Try(P_USER_MISSION_UPDATE{quest.qidx, type, count});
    // The quest is a copy from before the update, so the count is added by hand: 3 of 5 with a
    // count of 2 is claimed in the same call, and 5 of 5 with a count of 0 as well. Only a story
    // reward that was granted costs time.
    if (quest.process_cnt + count >= quest.process_finish_cnt &&
        Try(P_USER_MISSION_REWARD{quest.qidx, type}) && type == QUEST_TYPE::MAIN)
        Pass(TimeTaken::QUEST);
}

void CareerPlayer::TakeGifts() {
    Try(P_USER_ATTEND_REWARD{.type = static_cast<decltype(P_USER_ATTEND_REWARD::type)>(1)});
    Try(P_USER_ATTEND_REWARD{.type = static_cast<decltype(P_USER_ATTEND_REWARD::type)>(2)});
    Try(P_REWARD_ACC_CONNECT());
    Try(P_MAIL_RECEIVE{0});
    RaiseLevels();
}

// Whoever fights by hand tries each new skill.
void CareerPlayer::OpenBooks() {
    // A copy again, as unlocking a book may change the stacks in the bag.
    for (const StackItem& stack : std::vector(me_.bag.stack))
        if (stack.GetItemTypeToSidx() == static_cast<int>(ITEM_TYPE::UNDEFINED_SKILL_BOOK) && stack.cnt > 0)
            Try(P_SKILL_BOOK_UNLOCK{stack.idx, stack.sidx, stack.cnt});
}

void CareerPlayer::Dress() {
    if (habits_.isByHand) OpenBooks();
    for (const SkillItem& book : std::vector(me_.bag.skill_book)) {
        const auto row = OrEmpty(FindRow(Tables()._SkillBookTable, &SkillBookTable::skill_book, book.sidx));
        // The summoner stays with the sword: books for weapons that come after it in USE_WEAPON
        // are left alone, just as staffs and bows are below.
        const bool isFitting = row->m_nuseweapone <= static_cast<int>(Data::USE_WEAPON::ONEHAND_SWORD);
        // Whoever fights by hand takes any book not learnt yet, even if its slot is filled; the
        // others only fill empty slots. The slots are counted in the bag itself and not in the
        // copy, so a book equipped a moment ago already occupies its slot.
        const bool isFree = (habits_.isByHand && book.isLearn == 0) ||
                            std::ranges::count(me_.bag.skill_book, row->nSkillSlot, &SkillItem::slot) == 0;
        if (!isFitting || !isFree) continue;
        Try(P_SKILL_BOOK_LEARN{book.idx, book.sidx});
        Try(P_USER_SET_SKILL_EQUIP{book.idx, book.sidx, row->nSkillSlot});
    }
    for (int slot = 0; slot < static_cast<int>(SummonerInfoUI::ITEM_SLOT::SUMMONER_SLOT_MAX); ++slot) {
        // Points into the bag, which an answered request may change, so the search starts afresh
        // for each slot.
        const SummonerEquipItem* best = nullptr;
        for (const SummonerEquipItem& piece : me_.bag.equip) {
            const int kind = piece.GetItemTypeToSidx();
            const bool isOtherWeapon =
                kind == static_cast<int>(ITEM_TYPE::STAFF) || kind == static_cast<int>(ITEM_TYPE::BOW);
            if (piece.equip_slot == slot && !isOtherWeapon && LimitLevel(piece.sidx) <= me_.user.lv &&
                (!best || Worth(piece) > Worth(*best)))
                best = &piece;
        }
        // What is already worn competes too. If it wins, nothing is sent, and on a tie the piece
        // that comes first in the bag wins.
        if (best && best->isEquip == 0) Try(P_ITEM_EQUIP{best->idx, best->sidx, 1});
    }
}

// What a creature wore before breaks, so only clearly better pieces take its place.
void CareerPlayer::DressPets() {
    // Keeps numbers instead of the pointers from BestPets, because equipping may change me_.pets;
    // each slot then looks its creature up again.
    std::vector<int64_t> team;
    for (const P_PET_LIST_INFO* pet : BestPets()) team.push_back(pet->idx);
    for (int64_t idx : team)
        for (int slot = 0; slot < static_cast<int>(SummonerInfoUI::ITEM_SLOT::PET_SLOT_MAX); ++slot) {
            const auto pet = std::ranges::find(me_.pets, idx, &P_PET_LIST_INFO::idx);
            const PetEquipItem *best = nullptr, *worn = nullptr;
            for (const PetEquipItem& piece : me_.bag.pet_item) {
                if (piece.equip_slot != slot) continue;
                if (piece.pidx == idx) worn = &piece;
                // Only pieces that nobody wears are candidates, and the limit is measured against
                // the creature's level, not the summoner's.
                if (piece.pidx == 0 && LimitLevel(piece.sidx) <= pet->lv &&
                    (!best || Worth(piece) > Worth(*best)))
                    best = &piece;
            }
            // A new piece must be worth more than half as much again: against a worn 200 it needs
            // at least 301. An empty slot takes whatever is best.
            if (best && (!worn || Worth(*best) > Worth(*worn) * 3 / 2))
                Try(P_PET_EQUIP_ITEM{.pet_idx = idx, .pet_item_idx = best->idx});
        }
}

void CareerPlayer::Hatch() {
    // Finished eggs are collected first, so that their places are free again for the stones below.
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
    // Highest grade first; stones of one grade keep their order in the bag.
    std::ranges::stable_sort(stones, std::greater(), grade);
    // As long as the tickets last, at once.
    constexpr auto AT_ONCE = P_SET_HATCHER::HATCH_TYPE::TICKET;
    // A refusal ends only the attempts with this kind of stone, and the next kind is still tried.
    // All of these go through place 1, since a ticket hatches at once.
    for (const StackItem& stone : stones)
        for (int count = stone.cnt; count > 0; --count)
            if (!Try(P_SET_HATCHER{.hatcher_num = 1, .hatch_stone_idx = stone.sidx, .type = AT_ONCE})) break;
    // Fills the places one by one with the best stone that is accepted. The list is not updated as
    // stones are used, so the loop counts on a refusal to move on to the next one.
    for (int slot = 1; slot <= me_.user.incubator && !stones.empty(); ++slot)
        for (const StackItem& stone : stones)
            if (Try(P_SET_HATCHER{.hatcher_num = slot, .hatch_stone_idx = stone.sidx, .type = {}})) break;
}

void CareerPlayer::SellRest() {
    P_ITEM_SELL sale;
    for (const SummonerEquipItem& piece : me_.bag.equip)
        if (piece.isEquip == 0) sale.sellItem.push_back({piece.idx, piece.sidx, 1});
    // A piece above the summoner's level is kept for later: at level 20 a spare piece for level 25
    // stays in the bag.
    for (const PetEquipItem& piece : me_.bag.pet_item)
        if (piece.pidx == 0 && LimitLevel(piece.sidx) <= me_.user.lv)
            sale.sellItem.push_back({piece.idx, piece.sidx, 1});
    if (!sale.sellItem.empty()) Try(sale);
    // Room for new friends: the weakest go.
    while (me_.pets.size() > 60) {
        // One grade weighs as much as ten levels, so level 5 of grade 3 (35) outlives level 30 of
        // grade 0 (30).
        const auto weakest = std::ranges::min_element(
            me_.pets, {}, [](const P_PET_LIST_INFO& pet) { return pet.lv + 10 * pet.grade; });
        // Without this break a refused sale would leave the number of creatures as it is and the
        // loop would never end.
        if (!Try(P_PET_SELL{.pet_idx = weakest->idx})) break;
    }
}

void CareerPlayer::Enchant() {
    // The copy only supplies the numbers; Hammer reads the current piece each time, because every
    // success changes its level.
    for (const SummonerEquipItem& piece : std::vector(me_.bag.equip))
        while (piece.isEquip > 0 && Hammer(piece.idx)) continue;
}

// Nobody pays more for a part of a point than for a whole one.
bool CareerPlayer::Hammer(int64_t idx) {
    constexpr int STONES = 100800003;  // the offer of a bag of them
    const SummonerEquipItem piece = *std::ranges::find(me_.bag.equip, idx, &SummonerEquipItem::idx);
    const auto& levels = Tables()._BlackSmithTable->blacksmithreinforce;
    // A piece at the last level has no next row, which ends the loop in Enchant.
    const auto *now = levels.Get(piece.enchant), *next = levels.Get(piece.enchant + 1);
    if (!now || !next) return false;
    // What one more level adds. A main value of 5000 and a step of 0.1 in the table give 5 * 0.1 =
    // 0.5 points.
    const float points =
        static_cast<float>(piece.main1_value) / 1000 * (next->m_fstatesinc - now->m_fstatesinc);
    // The fee for a whole point, used only to ask Affords. A fee of 1000 for 0.5 points counts as
    // 2000. The upper bound keeps a large gain from making the fee look smaller than it is, the
    // lower one keeps a gain of zero from dividing by nothing.
    const auto price = static_cast<float>(now->m_breinforcemoney) / std::clamp(points, 0.01f, 1.0f);
    if (!Affords(P_ITEM_ENCHANT::cmd, ITEM_TYPE::GOLD, static_cast<int64_t>(price))) return false;
    if (Owned(REINFORCE_STONE) < now->m_brstone && !Buy(Data::SHOP_GROUP::SPECIAL_SHOP, STONES)) return false;
    return Try(P_ITEM_ENCHANT{piece.idx, piece.sidx, REINFORCE_STONE});
}

void CareerPlayer::LearnInGuild() {
    // Each further point has its own row, found by the number of points bought so far plus one.
    // Without a row there is none left to buy.
    const auto price = FindRow(Tables()._GuildSkillTable, &GuildSkillTable::buyskillpoint,
                               me_.user.guild_skill_point_acc + 1);
    if (price && me_.user.contribute_point >= price->m_nneeddonepoint)
        Try(P_BUY_SKILL_POINT{1, price->m_nneeddonepoint});
    // Tried even when no point was bought just now, as one from before may still be unspent.
    Try(P_GUILD_SKILLUP{GUILD_SKILL, 1});
}

// One more place to hatch, for which everybody saves, and a moonstone for a place that stands empty.
void CareerPlayer::BuyNests() {
    const auto place = FindRow(Tables()._HatchTable, &HatchTable::hatchunlock, me_.user.incubator + 1);
    if (place &&
        Affords(P_USER_HATCH_UNLOCK::cmd, static_cast<ITEM_TYPE>(place->m_btincubatorunlockmoneytype),
                place->m_btincubatorunlockmoney, 1))
        Try(P_USER_HATCH_UNLOCK{me_.user.incubator});
    // A stone is bought only when a place would otherwise stand empty.
    if (std::ssize(me_.hatches) >= me_.user.incubator) return;
    constexpr auto SHOP = Data::SHOP_GROUP::STONE_SHOP;
    // Starts with the last offer of the shop and takes the first that can be had, then lays it
    // into the nest at once. At most one is bought in a visit.
    for (int offer : ListShopRows(Tables(), SHOP) | std::views::reverse)
        if (Buy(SHOP, offer)) return Hatch();
}

// The offer must exist in that shop, as its row is read unchecked. Affords is asked first, so a
// wish that is too dear sends no request.
bool CareerPlayer::Buy(Data::SHOP_GROUP shop, int offer) {
    const auto row = FindShopRow(Tables(), shop, offer).row;
    return Affords(P_SHOP_ITEM_BUY::cmd, row->GetMoneyType(), row->GetPrice()) &&
           Try(P_SHOP_ITEM_BUY{.shop_id = static_cast<int>(shop), .item_sidx = offer, .buy_cnt = 1});
}

// The richest dishes first.
void CareerPlayer::Cook() {
    constexpr auto LAB = Data::SHOP_GROUP::COOKLAB;
    // Lays out one dish from what is in the bag, or nothing if any material falls short. Nothing
    // is spent here.
    auto order = [&](int recipe) -> std::optional<ItemCombineLab> {
        ItemCombineLab dish{.nCookItemIdx = recipe, .nCookItemCnt = 1, .btKind = 300};
        // Amounts are taken from a copy, so two materials cannot claim the same stock. If a recipe
        // wants 3 and then 2 that only one stack of 4 can supply, the second finds 1 and the dish
        // is off.
        std::vector<StackItem> larder = me_.bag.stack;
        int place = 0;
        for (const RecipeMaterial& wanted : MaterialsOf(*FindRecipeRow(Tables(), LAB, recipe))) {
            int missing = wanted.count;
            // The place moves on with each material, so the lists stay in the order of the recipe.
            std::vector<ItemCombineList>& given = dish.list[place++];
            for (StackItem& stack : larder) {
                const int taken = std::min(missing, stack.cnt);
                if (taken == 0 || !wanted.Accepts(Tables(), stack.sidx)) continue;
                given.push_back({stack.sidx, taken});
                stack.cnt -= taken;
                missing -= taken;
            }
            if (missing > 0) return std::nullopt;
        }
        return dish;
    };
    // The rows are walked from the last to the first, and each recipe is cooked until the stock or
    // the server says no, so earlier rows get what is left.
    for (int recipe : ListRecipeRows(Tables(), LAB) | std::views::reverse) {
        bool isAny = false;
        while (const auto dish = order(recipe)) {
            // A refused order would be laid out the same way again, so the loop must stop here.
            if (!Try(P_ITEM_COMBINE_LAB{*dish})) break;
            isAny = true;
        }
        // Cooking takes its time once for each recipe that succeeded, however many dishes came of
        // it.
        if (isAny) Pass(TimeTaken::DISHES);
    }
}
