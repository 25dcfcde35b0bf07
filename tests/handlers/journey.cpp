/*
 * Plays a client against a sandbox server and checks that both hold the same state. The
 * constructor rebuilds the client's singletons, puts recording popups in place and aims the HTTP
 * layer at the sandbox; Enter then sends the loading requests and Settle runs frames until no
 * further requests appear. Known and Kept write the client's and the server's state as sorted
 * lines of one format, and Difference compares them. What the popups would display gathers in
 * shown, which outlives a single test.
 */
#include "tests/handlers/journey.h"

#include <sstream>
#include <thread>

#include "engine/layout/template.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/guild.h"

namespace {

// Stand for the windows of the popup host.
class MessageSpy : public PopupOk {
public:
    // Keeps the content and drops the title. The callbacks are not called, so nothing that waits
    // for a button goes on.
    void Show(const std::string&, const std::string& content, PopupCallback, PopupCallback,
              PopupCallback) override {
        Journey::shown += content + "\n";
    }
};
class ItemSpy : public ItemResultWindow {
public:
    // Writes the row and count of each item after the title: two of row 10110001 add "
    // 10110001x2".
    void Show(const std::string& title, const std::vector<std::shared_ptr<Data::ItemDataBase>>& items,
              PopupCallback) override {
        Journey::shown += title;
        for (const auto& item : items)
            Journey::shown += " " + std::to_string(item->sidx) + "x" + std::to_string(item->cnt);
        Journey::shown += "\n";
    }
};
class GainSpy : public ItemGridWindow {
public:
    // The keys are the client's own item keys, so each is looked up to print its row. An item the
    // client does not hold prints as row 0, as in " 0+5".
    void ShowItemList(const std::string& title, const std::string& content,
                      const OrderedMap<int64_t, int>& items, PopupCallback) override {
        Journey::shown += title + " " + content;
        for (const auto& [key, count] : items) {
            const auto item = Data::UserData::Instance().GetItem(key);
            Journey::shown += " " + std::to_string(item ? item->sidx : 0) + "+" + std::to_string(count);
        }
        Journey::shown += "\n";
    }
    void ShowPetList(const std::string&, const std::string&, const std::vector<int64_t>&,
                     PopupCallback) override {}
};
// The tags in POPUPS are these class names, so a spy must be renamed in both places.
COMPONENT(MessageSpy)
COMPONENT(ItemSpy)
COMPONENT(GainSpy)

constexpr const char* POPUPS = R"(<PopupPanel>
    <MessageSpy field="_PopupOk"/><ItemSpy field="_ItemResultPopup"/><GainSpy field="_PopupItemOkPopup"/>
</PopupPanel>)";

// One line for each thing, in order.
class Lines {
public:
    // Joins the values with spaces. A bool prints as 0 or 1, so the client's flags match the
    // server's integers: quest 100000 with count 50 and no reward due gives "quest 100000 50 0".
    template <class... Values>
    void Add(const std::string& name, const Values&... values) {
        std::ostringstream line;
        line << name;
        ((line << ' ' << values), ...);
        lines_.push_back(line.str());
    }
    // Known and Kept both come through here, so the two sides cannot drift apart in field order.
    template <class Record>
    void Pet(const Record& pet) {
        Add("pet", pet.idx, pet.sidx, "lv", pet.lv, "exp", pet.exp, "soul", pet.nGhostPoint, "lock",
            pet.isLock, "skills", pet.SKILL1_ENCHANT, pet.SKILL2_ENCHANT, pet.SKILL3_ENCHANT, pet.NSV1,
            pet.NSV2);
    }
    // Sorted because set_difference in Difference needs sorted input. The lines are moved out, so
    // this is the last call on the object.
    std::vector<std::string> Take() {
        std::ranges::sort(lines_);
        return std::move(lines_);
    }

private:
    std::vector<std::string> lines_;
};

}  // namespace

Journey::Journey() {
    SampleTables();
    Data::UserData::Delete();
    Colosseum::ColosseumManager::Delete();
    comingBattle = {};
    SignalBase::ResetAll();
    // The spies write to this static string without a Journey at hand, so text from an earlier
    // test has to be cleared here.
    shown.clear();
    Object::Instantiate(*Template::Read(POPUPS, "Popups"));
    Notices::messages = this;
    Notices::lines = this;
    HttpManager::SetGameServerURL(sandbox.Address() + "/game_en");
    User().Init();
}

// Notices holds plain pointers to this object, which must be gone before it is.
Journey::~Journey() {
    Notices::messages = nullptr;
    Notices::lines = nullptr;
    Data::UserData::Delete();
    PacketGlobal::rnd = 0;
}

// Each round sends an empty request as a marker and runs frames until its callback fires. If the
// journal grew from 12 to 15 entries meanwhile, another round follows; a round that starts and
// ends at 15 is the last.
void Journey::Settle() {
    // One limit of 20 seconds covers all rounds together, so a missing answer cannot hang the
    // test.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    size_t asked = 0;
    do {  // answers lead to further requests
        asked = sandbox.Game().Journal().size();
        bool isPassed = false;
        HttpManager::SendPost(SendData{.callback = [&](const std::string&) { isPassed = true; }});
        while (!isPassed && std::chrono::steady_clock::now() < end) {
            world.RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        world.RunFrame();
        world.RunFrame();
    } while (sandbox.Game().Journal().size() != asked && std::chrono::steady_clock::now() < end);
}

void Journey::Enter() {
    // The comma fold sends the packets in the order they are written.
    auto send = [](const auto&... packets) { (HttpManager::SendPost(packets, LoadingOption::None), ...); };
    send(P_USER_GET_USER_INFO(), P_SERVER_TIME(), P_USER_CHECK_DAILY(), P_USER_ATTEND_REWARD_INFO());
    for (const QUEST_TYPE type : {QUEST_TYPE::MAIN, QUEST_TYPE::DAILY, QUEST_TYPE::WEEKLY,
                                  QUEST_TYPE::MONTHLY, QUEST_TYPE::SUB, QUEST_TYPE::ASSIGNMENT})
        send(P_GUILD_QUEST_LIST{.type = type});
    send(P_PET_LIST(), P_USER_ASSET_INFO{.type = ""}, P_DECK_LIST(), P_HATCHER_LIST(),
         P_BUY_SKILL_POINT_INFO(), P_USER_SKILL_EQUIPLIST(), P_ITEM_EQUIP_LIST(), P_GUILD_SKILL_LIST(),
         P_LABYRINTH_INFO(), P_DAILY_STAGE_INFO(), P_GET_BUFF_INFO(), P_ACC_CONNECT_INFO(), P_PVP_MYRANK());
    Settle();
    EXPECT_EQ(Difference(), "");
    EXPECT_EQ(Shown(), "");
    // Loading raises signals too; they are dropped so that a later Take tells of the test's own
    // commands.
    SignalBase::ResetAll();
}

std::vector<std::string> Journey::Known() const {
    Lines lines;
    const Data::UserData& user = User();
    const SummonerData& summoner = *user.summonerData;
    lines.Add("money", global.gold, global.Cristal, global.contributePoint, global.honerPoint);
    lines.Add("points", global.SkillPoint, summoner.saveStatPoint, global.pvpTicket);
    lines.Add("summoner", summoner.name, summoner.level, summoner.exp, user.clearStageIdx);
    lines.Add("slots", user._HatchSlotCount, global.SmithShopSlotCount);
    for (const auto& [key, item] : user._AllItemList) {
        // Equipment and books carry fields of their own, so the kind is found by cast; whatever is
        // neither is compared by count.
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
        // Packs the client's pet into the server's record so that Lines::Pet can print it. All
        // three skills must exist.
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
    // Locked quests are skipped, and the state shrinks to whether a reward is due, to match
    // isReward in Kept.
    for (const auto& [group, quests] : user._QuestDataList)
        for (const auto& quest : quests)
            if (quest->QuestState != QuestData::LOCK)
                lines.Add("quest", quest->QuestTableData->GetIndex(), quest->CheckValue,
                          quest->QuestState == QuestData::REWARD);
    return lines.Take();
}

std::vector<std::string> Journey::Kept() const {
    Lines lines;
    const GameAccount account = player.Account();
    const auto& user = account.user;
    // The client has a single crystal balance, so the server's two are added up.
    lines.Add("money", user.gold, user.cristal1 + user.cristal2, user.contribute_point, user.honor);
    lines.Add("points", user.guild_skill_point, user.save_states_up, user.pvp_ticket);
    lines.Add("summoner", user.name, user.lv, user.exp, user.stage);
    lines.Add("slots", user.incubator, user.blacksmith_shop_slot);
    auto equipment = [&lines](const EquipBase& item, int worn, int64_t pet) {
        lines.Add("equipment", item.idx, item.sidx, "worn", worn, pet, "enchant", item.enchant, "lock",
                  item.isLock, item.main1_value);
    };
    for (const auto& item : account.bag.equip) equipment(item, item.isEquip, 0);
    // Worn is derived from the wearer: pidx 5 prints "worn 1 5", pidx 0 prints "worn 0 0".
    for (const auto& item : account.bag.pet_item) equipment(item, item.pidx > 0, item.pidx);
    for (const auto& item : account.bag.skill_book)
        lines.Add("book", item.idx, item.sidx, item.isLearn, item.slot);
    for (const auto& item : account.bag.pet_skill_core) lines.Add("item", item.idx, item.sidx, item.cnt);
    for (const auto& item : account.bag.stack)
        if (item.cnt > 0) lines.Add("item", item.idx, item.sidx, item.cnt);
    for (const auto& pet : account.pets) lines.Pet(pet);
    // Quests that are already rewarded are left out, except group 6: 601025 / 100000 is 6.
    for (const auto& quest : account.quests)
        if (quest.isReward == 0 || quest.qidx / 100000 == 6)
            lines.Add("quest", quest.qidx, quest.process_cnt, quest.isReward);
    return lines.Take();
}

// Empty when both sides agree. A changed value shows up twice, once as the client's line and once
// as the server's.
std::string Journey::Difference() const {
    const auto known = Known(), kept = Kept();
    std::vector<std::string> extra, missing;
    std::ranges::set_difference(known, kept, std::back_inserter(extra));
    std::ranges::set_difference(kept, known, std::back_inserter(missing));
    std::string text;
    for (const std::string& line : extra) text += "\nonly the client: " + line;
    for (const std::string& line : missing) text += "\nonly the server: " + line;
    return text;
}

// The group comes from the number: 300004 / 100000 is 3. A quest the client does not have gives
// -1, unlike 0 for one not yet begun.
int Journey::Progress(int quest) const {
    const auto found = User().GetQuest(static_cast<Data::QUEST_GROUP>(quest / 100000), quest);
    return found ? found->CheckValue : -1;
}
