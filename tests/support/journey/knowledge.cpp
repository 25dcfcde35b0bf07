#include "tests/support/journey/knowledge.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "data/model/user_data.h"
#include "engine/web/http.h"
#include "net/http_manager.h"
#include "sandbox/game/game_server.h"

std::vector<std::string> Knowledge::OfServer(const GameAccount& account) {
    KnownThings lines;
    const auto& user = account.user;
    for (const Data::Currency& each : Data::Currency::ALL)
        if (each.uses & Data::Currency::PRICES) lines.Add("money", each.field, BalanceIn(user, each));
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
    for (const auto& skill : account.guildSkills)
        if (skill.lv > 0) lines.Add("guild skill", skill.skill_sidx, skill.lv);
    for (const auto& quest : account.quests)
        if (quest.isReward == 0 || Data::QuestGroupOf(quest.qidx) == Data::QUEST_GROUP::ASSIGNMENT)
            lines.Add("quest", quest.qidx, quest.process_cnt, quest.isReward);
    return lines.Take();
}

std::string Knowledge::Difference(const GameAccount& account) {
    auto known = KnownToClient(), kept = OfServer(account);
    // The red dot of the mailbox shows what has come last.
    const auto& mails = Data::UserData::Instance()._MailList;
    known.push_back("newest mail " + std::to_string(mails.empty() ? 0 : mails.front()->Idx));
    int64_t newest = 0;
    for (const MailInfo& mail : account.mails)
        if (mail.expire > account.seen) newest = mail.m_idx;
    kept.push_back("newest mail " + std::to_string(newest));
    std::ranges::sort(known);
    std::ranges::sort(kept);
    std::vector<std::string> extra, missing;
    std::ranges::set_difference(known, kept, std::back_inserter(extra));
    std::ranges::set_difference(kept, known, std::back_inserter(missing));
    std::string text;
    for (const std::string& line : extra) text += "\nonly the client: " + line;
    for (const std::string& line : missing) text += "\nonly the server: " + line;
    return text;
}

void Knowledge::Settle(const std::function<void()>& frame) {
    constexpr int TO_FOLLOW = 3;  // frames in which screens and models ask for more after an answer
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    for (int quiet = 0; quiet < TO_FOLLOW;) {
        if (std::chrono::steady_clock::now() > end) return void(ADD_FAILURE() << "requests without end");
        frame();
        const bool isQuiet = HttpManager::IsIdle() && !Http::IsAnyRunning();
        quiet = isQuiet ? quiet + 1 : 0;
        if (!isQuiet) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}
