#pragma once

#include "data/model/pets/experience.h"
#include "data/tables/rows/config.h"
#include "net/commands/guild.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/sandbox/player.h"

constexpr int WOLF = 100133;  // a rare one
constexpr int WOLF_SOUL = 20200133;

inline void Raise(P_PET_LIST_INFO& pet, int level) {
    pet.lv = level;
    pet.exp = AccExp(*SampleTables()._ExpTable->exptable.Get(level), pet.grade);
}

// Every family of commands is asked once, with its charges and totals, and refused with nothing changed: by a
// player of level 20 with a wolf and some money.
class CommandTest : public GameTest {
protected:
    CommandTest() {
        sandbox.Game().Seed(7);
        player.Begin("Mori");
        player.Change([](GameAccount& account) {
            account.user.gold = 100'000;
            account.user.cristal1 = 100;
            account.user.cristal2 = 900;
            account.user.lv = 20;
            account.user.exp = 17'120;
            account.pets.front().sidx = WOLF;  // no wolf waits on the meadow
        });
        wolf = player.Account().pets.front().idx;
    }

    // Puts goods into the bag and answers the number of their stack.
    int64_t Own(int row, int count) {
        player.Change([&](GameAccount& account) {
            std::erase_if(account.bag.stack, [&](const StackItem& stack) { return stack.sidx == row; });
            StackItem stack;
            stack.idx = ++account.lastIdx;
            stack.sidx = row;
            stack.cnt = count;
            stack.status = 1;
            account.bag.stack.push_back(stack);
        });
        return player.Account().bag.stack.back().idx;
    }
    int Count(int row) {
        for (const StackItem& stack : player.Account().bag.stack)
            if (stack.sidx == row) return stack.cnt;
        return 0;
    }
    int64_t OwnPetEquipment(int row, int slot, int grade = 1) {
        player.Change([&](GameAccount& account) {
            PetEquipItem piece;
            piece.idx = ++account.lastIdx;
            piece.sidx = row;
            piece.cnt = piece.status = 1;
            piece.equip_slot = slot;
            piece.grade = grade;
            piece.main1_state = 1;
            piece.main1_value = 10000;
            account.bag.pet_item.push_back(piece);
        });
        return player.Account().bag.pet_item.back().idx;
    }
    template <class Packet>
    void Refused(const Packet& packet, int error = ERR_DB) {
        const std::string before = player.Kept();
        EXPECT_EQ(player.Try(packet), error);
        EXPECT_EQ(player.Kept(), before);
    }
    // How much of a main quest is done when it opens.
    int DoneAtOpening(int quest) {
        player.Change([quest](GameAccount& account) {
            account.quests.clear();
            for (int other = 100000; other < 100200; ++other)
                if (other != quest) account.quests.push_back({.qidx = other, .isReward = 1});
        });
        const auto list = player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::MAIN});
        const auto opened = std::ranges::find(*list.quest_list, quest, &QuestInfo::qidx);
        return opened == list.quest_list->end() ? -1 : opened->process_cnt;
    }
    P_USER_GET_USER_INFO_RESULT_INFO User() { return player.Account().user; }

    int64_t wolf = 0;
};
