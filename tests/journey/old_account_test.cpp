/*
 * Puts an account kept from an earlier build into the sandbox, with entries added whose rows are
 * in no table, and plays through it. The two AddGone functions prepare the account before the
 * first sign-in. The test then checks levels, opens each window that leads somewhere, signs in
 * once more and takes all letters. Last it goes through what was gathered on the way: the server's
 * journal must hold no error, and the log may miss nothing but the added rows.
 */
#include <sstream>

#include "data/model/pets/experience.h"
#include "data/model/user_data.h"
#include "sandbox/game/account_files.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"

using testing::HasSubstr;
using testing::Not;

namespace {

// What has left the tables since, one in each list.
constexpr int GONE = Data::KIND_STEP - 1;

// Copies the list's first entry, so the list must not be empty. The reference returned holds only
// until the list grows again.
template <class Entry>
Entry& AddGone(GameAccount& account, std::vector<Entry>& list, auto row) {
    Entry gone = list.front();
    // Keeps the kind and swaps the rest for GONE. If KIND_STEP were 1000, 30206001 would become
    // 30206999.
    gone.*row = gone.*row / Data::KIND_STEP * Data::KIND_STEP + GONE;
    // Only for entries with a number of their own, which must differ from that of the one copied.
    if constexpr (requires { gone.idx; }) gone.idx = ++account.lastIdx;
    return list.emplace_back(gone);
}

void AddGone(GameAccount& account) {
    auto& bag = account.bag;
    AddGone(account, bag.equip, &SummonerEquipItem::sidx);  // in the hand
    // Cleared after the copy was made, so the added weapon keeps the mark and is the only one of
    // the two in the hand.
    bag.equip.front().isEquip = 0;
    AddGone(account, bag.pet_item, &PetEquipItem::sidx);
    AddGone(account, bag.stack, &StackItem::sidx);
    AddGone(account, bag.skill_book, &SkillItem::sidx).isLearn = 0;
    bag.skill_book.front().slot = 0;
    AddGone(account, bag.pet_skill_core, &PetSkillCoreItem::sidx);
    const P_PET_LIST_INFO& pet = AddGone(account, account.pets, &P_PET_LIST_INFO::sidx);
    // The lost pet becomes the companion and a member of each team, so it is met outside the list
    // of pets as well.
    account.user.main_pet_idx = pet.idx;
    for (P_DECK_LIST_INFO& deck : account.decks) deck.S1P = pet.idx;
    // The added stone gets a nest of its own, as the number of nests grows with it.
    AddGone(account, account.hatches, &HatchInfo::hatchstone_item_idx).hatcher_num = ++account.user.incubator;
    AddGone(account, account.hatchPoints, &HatcherPointsInfo::hr_group);
    AddGone(account, account.guildSkills, &GuildSkillList::skill_sidx);
    for (int group = 1; group <= 6; ++group)
        account.quests.push_back({.idx = ++account.lastIdx, .qidx = group * Data::KIND_STEP + GONE});
    MailInfo& mail = account.mails.emplace_back(account.mails.front());
    mail.m_idx = ++account.lastIdx;
    // Relies on the stack having been extended above: its last entry is the one that is in no
    // table.
    mail.itemList.push_back({.sidx = bag.stack.back().sidx, .cnt = 1});
    for (auto& [shop, shelf] : account.shops) shelf.rows.front() = shop + GONE;
    for (std::vector<int>* numbers : {&account.hatched, &account.knowDish, &account.chores,
                                      &account.today.stages, &account.labyrinth[GONE]})
        numbers->push_back(GONE);
    for (auto* counts : {&account.deeds, &account.captured, &account.combined, &account.growthPacks})
        (*counts)[GONE] = 1;
    account.arena.targets.push_back(GONE);
    account.arena.history.push_back({.rival = GONE});
    account.attendance.push_back({.type = GONE});
}

}  // namespace

// Whatever players own in accounts of an earlier build must still be good for something.
TEST_F(JourneyTest, AnOldAccountOpensEveryWindowAndEveryLetter) {
    constexpr int HOUR = 3600;
    std::filesystem::copy(SOURCE_DIR "/tests/journey/kept", folder.path / "kept");
    GameAccount old = AccountFiles(folder.path / "kept").All().at("veteran").account;
    AddGone(old);
    sandbox.Game().Change(old.uuid, [&](GameAccount& account) { account = old; });
    // Sets the server's clock to one hour after the account was last seen, whether that lies ahead
    // or behind.
    sandbox.Game().MoveClock(old.seen + HOUR - sandbox.Game().Now());  // before its letters are gone
    Tour::UseDeviceOf(old.uuid, folder.path / old.uuid);
    Start(old.uuid);
    Return();
    Agree();

    // Levels have become cheaper since.
    const Data::UserData& user = Data::UserData::Instance();
    EXPECT_LT(user.summonerData->GetExp(), user.summonerData->maxExp);
    for (const auto& [uid, pet] : user._PetList) {
        // The added pet has no species, so there is no level to work out for it.
        if (!pet->HasSpecies()) continue;
        EXPECT_EQ(pet->level(), PetProgress(pet->grade, pet->exp())->level) << uid;
        EXPECT_LT(pet->GetExp(), pet->expMax()) << uid;
    }

    std::vector<std::string> windows;
    for (const char* place : {"LobbyScene", "MenuWindows"})
        for (const Object* window : World::Current().FindObject(place)->Children())
            if (Doors::LeadsSomewhere(window->Name())) windows.push_back(window->Name());
    // Without this, an empty list would let the loop below pass with no window opened.
    EXPECT_GT(windows.size(), 20u);
    for (const std::string& window : windows) {
        SCOPED_TRACE(window);
        Doors::Enter(window);
        client->See(window);
        Agree();
    }
    Doors::Enter("HatchAltarMain");
    for (const char* step : {"Nests/2/PutIn", "HatchStones/0", "SelectOk", "InItsTime", "Nests/4/Meet"})
        Touch(step);
    Agree();

    Start(old.uuid);
    Return();
    ASSERT_FALSE(Account().mails.empty());
    Doors::Enter("MailboxPopupMain");
    // One TakeAll need not empty the box, so it is repeated until the server holds no letter.
    while (!Account().mails.empty()) {
        Touch("TakeAll");
        Touch("MailGetOk");
        Agree();
    }
    for (const GameServer::Entry& asked : sandbox.Game().Journal()) EXPECT_EQ(asked.error, 0) << asked.reason;
    std::istringstream lines(log);
    // Each log line with this phrase must name GONE. Any other number would be something the
    // player owns and the tables no longer know.
    for (std::string line; std::getline(lines, line);)
        if (line.find("찾을수 없습니다") != std::string::npos)
            EXPECT_THAT(line, HasSubstr(std::to_string(GONE))) << "of all that is owned";
}
