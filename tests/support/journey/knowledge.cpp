#include "tests/support/journey/knowledge.h"

#include <algorithm>
#include <chrono>
#include <sstream>
#include <thread>

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/quests.h"
#include "net/http_manager.h"
#include "sandbox/game/game_server.h"

namespace {

// One line for each thing, in order.
class Lines {
public:
    template <class... Values>
    void Add(const std::string& name, const Values&... values) {
        std::ostringstream line;
        line << name;
        ((line << ' ' << values), ...);
        lines_.push_back(line.str());
    }
    template <class Record>
    void Pet(const Record& pet) {
        Add("pet", pet.idx, pet.sidx, "lv", pet.lv, "exp", pet.exp, "soul", pet.nGhostPoint, "lock",
            pet.isLock, "skills", pet.SKILL1_ENCHANT, pet.SKILL2_ENCHANT, pet.SKILL3_ENCHANT, pet.NSV1,
            pet.NSV2);
    }
    std::vector<std::string> Take() {
        std::ranges::sort(lines_);
        return std::move(lines_);
    }

private:
    std::vector<std::string> lines_;
};

}  // namespace

std::vector<std::string> Knowledge::OfClient() {
    Lines lines;
    const Data::UserData& user = Data::UserData::Instance();
    const Data::GlobalData& global = *Data::GlobalData::Instance();
    const SummonerData& summoner = *user.summonerData;
    lines.Add("money", global.gold, global.Cristal, global.contributePoint, global.honerPoint);
    lines.Add("points", global.SkillPoint, summoner.saveStatPoint, global.pvpTicket);
    lines.Add("summoner", summoner.name, summoner.level, summoner.exp, user.clearStageIdx);
    lines.Add("slots", user._HatchSlotCount, global.SmithShopSlotCount);
    for (const auto& [key, item] : user._AllItemList) {
        const auto* equipment = dynamic_cast<const Data::EquipItemData*>(item.get());
        const auto* book = dynamic_cast<const Data::SkillBookItemData*>(item.get());
        if (equipment)
            lines.Add("equipment", item->idx, item->sidx, "worn", equipment->isEquip, equipment->pIdx,
                      "enchant", equipment->enchant, "lock", item->isLock, equipment->main1_value);
        else if (book)
            lines.Add("book", item->idx, item->sidx, book->skillItem->isLearn, book->skillItem->slot);
        else
            lines.Add("item", item->idx, item->sidx, item->cnt);
    }
    for (const auto& [uid, pet] : user._PetList) {
        const auto& skills = pet->petInfo->skills;
        lines.Pet(P_PET_LIST_INFO{.idx = pet->uid(),
                                  .sidx = pet->idx(),
                                  .lv = pet->level(),
                                  .exp = pet->exp(),
                                  .SKILL1_ENCHANT = skills[0]->enchant,
                                  .SKILL2_ENCHANT = skills[1]->enchant,
                                  .SKILL3_ENCHANT = skills[2]->enchant,
                                  .NSV1 = skills[0]->value1,
                                  .NSV2 = skills[0]->value2,
                                  .nGhostPoint = pet->ghostPoint(),
                                  .isLock = pet->IsLock()});
    }
    for (const auto& [group, quests] : user._QuestDataList)
        for (const auto& quest : quests)
            if (quest->QuestState != QuestData::LOCK)
                lines.Add("quest", quest->QuestTableData->GetIndex(), quest->CheckValue,
                          quest->QuestState == QuestData::REWARD);
    return lines.Take();
}

std::vector<std::string> Knowledge::OfServer(const GameAccount& account) {
    Lines lines;
    const auto& user = account.user;
    lines.Add("money", user.gold, user.cristal1 + user.cristal2, user.contribute_point, user.honor);
    lines.Add("points", user.guild_skill_point, user.save_states_up, user.pvp_ticket);
    lines.Add("summoner", user.name, user.lv, user.exp, user.stage);
    lines.Add("slots", user.incubator, user.blacksmith_shop_slot);
    auto equipment = [&lines](const EquipBase& item, int worn, int64_t pet) {
        lines.Add("equipment", item.idx, item.sidx, "worn", worn, pet, "enchant", item.enchant, "lock",
                  item.isLock, item.main1_value);
    };
    for (const auto& item : account.bag.equip) equipment(item, item.isEquip, 0);
    for (const auto& item : account.bag.pet_item) equipment(item, item.pidx > 0, item.pidx);
    for (const auto& item : account.bag.skill_book)
        lines.Add("book", item.idx, item.sidx, item.isLearn, item.slot);
    for (const auto& item : account.bag.pet_skill_core) lines.Add("item", item.idx, item.sidx, item.cnt);
    for (const auto& item : account.bag.stack)
        if (item.cnt > 0) lines.Add("item", item.idx, item.sidx, item.cnt);
    for (const auto& pet : account.pets) lines.Pet(pet);
    for (const auto& quest : account.quests)
        if (quest.isReward == 0 || quest.qidx / 100000 == 6)
            lines.Add("quest", quest.qidx, quest.process_cnt, quest.isReward);
    return lines.Take();
}

std::string Knowledge::Difference(const GameAccount& account) {
    const auto known = OfClient(), kept = OfServer(account);
    std::vector<std::string> extra, missing;
    std::ranges::set_difference(known, kept, std::back_inserter(extra));
    std::ranges::set_difference(kept, known, std::back_inserter(missing));
    std::string text;
    for (const std::string& line : extra) text += "\nonly the client: " + line;
    for (const std::string& line : missing) text += "\nonly the server: " + line;
    return text;
}

void Knowledge::Settle(const GameServer& server, const std::function<void()>& frame) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    size_t asked = 0;
    do {  // answers lead to further requests
        asked = server.Journal().size();
        bool isPassed = false;
        HttpManager::SendPost(SendData{.callback = [&](const std::string&) { isPassed = true; }});
        while (!isPassed && std::chrono::steady_clock::now() < end) {
            frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        frame();
        frame();
    } while (server.Journal().size() != asked && std::chrono::steady_clock::now() < end);
}
