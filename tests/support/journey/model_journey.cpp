#include "tests/support/journey/model_journey.h"

#include "core/assets/asset_bundle_manager.h"
#include "engine/layout/template.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/guild.h"
#include "net/commands/shop.h"

namespace {

// Stand for the windows of the popup host.
class MessageSpy : public PopupOk {
public:
    void Show(const std::string&, const std::string& content, PopupCallback, PopupCallback,
              PopupCallback) override {
        Journey::shown += content + "\n";
    }
};
class ItemSpy : public ItemResultWindow {
public:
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
class ChatSpy : public ChatWindow {
public:
    void Open() override {}
    void Clear() override {}
};
COMPONENT(ChatSpy)
COMPONENT(MessageSpy)
COMPONENT(ItemSpy)
COMPONENT(GainSpy)

constexpr const char* POPUPS = R"(<PopupPanel>
    <MessageSpy field="_PopupOk"><Object field="_OkBtn"/></MessageSpy>
    <ItemSpy field="_ItemResultPopup"/><GainSpy field="_PopupItemOkPopup"/><ChatSpy field="_ChatMain"/>
    <PopupMoneyGetOk field="_PopupMoneyOkPopup">
        <PriceLabel field="_Money"><Sprite field="_MoneyType"/><Label field="_Money"/></PriceLabel>
    </PopupMoneyGetOk>
</PopupPanel>)";

}  // namespace

Journey::Journey() {
    AssetBundleManager::appIsClosing = true;  // without it nobody travels to another scene
    SampleTables();
    Data::UserData::Delete();
    Colosseum::ColosseumManager::Delete();
    comingBattle = {};
    SignalBase::ResetAll();
    shown.clear();
    Object::Instantiate(*Template::Read(POPUPS, "Popups"));
    Notices::messages = this;
    Notices::lines = this;
    HttpManager::SetGameServerURL(sandbox.Address() + "/game_en");
    User().Init();
}

Journey::~Journey() {
    AssetBundleManager::appIsClosing = false;
    Notices::messages = nullptr;
    Notices::lines = nullptr;
    Data::UserData::Delete();
    PacketGlobal::rnd = 0;
}

void Journey::Enter() {
    AskForEverything();
    EXPECT_EQ(Difference(), "");
    EXPECT_EQ(Shown(), "");
    SignalBase::ResetAll();
}

void Journey::AskForEverything() {
    auto send = [](const auto&... packets) { (HttpManager::SendPost(packets, LoadingOption::None), ...); };
    send(P_USER_GET_USER_INFO(), P_SERVER_TIME(), P_USER_CHECK_DAILY(), P_USER_ATTEND_REWARD_INFO());
    for (const QUEST_TYPE type : {QUEST_TYPE::MAIN, QUEST_TYPE::DAILY, QUEST_TYPE::WEEKLY,
                                  QUEST_TYPE::MONTHLY, QUEST_TYPE::SUB, QUEST_TYPE::ASSIGNMENT})
        send(P_GUILD_QUEST_LIST{.type = type});
    send(P_PET_LIST(), P_USER_ASSET_INFO{.type = ""}, P_DECK_LIST(), P_HATCHER_LIST(),
         P_BUY_SKILL_POINT_INFO(), P_USER_SKILL_EQUIPLIST(), P_ITEM_EQUIP_LIST(), P_GUILD_SKILL_LIST(),
         P_LABYRINTH_INFO(), P_DAILY_STAGE_INFO(), P_GET_BUFF_INFO(), P_ACC_CONNECT_INFO(), P_PVP_MYRANK(),
         P_MAIL_LIST());
    Settle();
}

int Journey::Progress(int quest) const {
    const auto found = User().GetQuest(Data::QuestGroupOf(quest), quest);
    return found ? found->CheckValue : -1;
}
