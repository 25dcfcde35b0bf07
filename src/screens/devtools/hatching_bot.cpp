/*
 * Keeps the signed-in player's account hatching: each step sells pets if there are too many, else
 * uses a hatching stone, else buys more. A step sends its requests and then one that carries only
 * a callback, whose answer clears isWaiting_ and lets the next step begin. This relies on answers
 * coming in the order of the requests. Apart from that loop, PutHatchData tallies every known
 * species reported to it.
 */
#include "screens/devtools/hatching_bot.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/text/format.h"
#include "net/commands/pet.h"
#include "net/commands/shop.h"
#include "net/http_manager.h"
#include "screens/roster/pets/parting.h"
#include "signals/growth.h"

COMPONENT(HatchingBot)

namespace {

// Hooks the tally up while the program's statics are initialised; the comma expression only serves
// to give the constant its value. The bot is looked up at each hatching, so those that happen
// without one are ignored.
[[maybe_unused]] const bool entered = (
    HatchingBotSteps::PutHatchData.take =
        [](int species) {
            if (HatchingBot* bot = HatchingBot::Instance()) bot->PutHatchData(species);
        },
    true);

}  // namespace

void HatchingBot::StartBot() {
    CallEvery<&HatchingBot::Go>(INTERVAL, INTERVAL);
}

void HatchingBot::Go() {
    if (isWaiting_) return;
    const Data::UserData& user = Data::UserData::Instance();
    // With exactly 50 pets it still hatches; selling begins at 51.
    if (user._PetList.size() > ENOUGH_PETS)
        SellMyPet();
    else if (user._HatchingStoneItemList.size() > 0)
        HatchingItem();
    else
        BuyHatchingItem();
    // Set before the send, so that an answer arriving at once isn't overwritten and the bot left
    // waiting.
    isWaiting_ = true;
    HttpManager::SendPost(SendData{.callback = {this, [this](const std::string&) { isWaiting_ = false; }}});
}

template <class Packet>
void HatchingBot::Ask(const Packet& packet) {
    HttpManager::SendPost(packet, LoadingOption::Full, {}, {this, &HatchingBot::StopBot});
}

// All that the player could part with.
void HatchingBot::SellMyPet() {
    // An empty hindrance means that the pet may go. Pets that are held back stay in the list and
    // still count towards the limit in Go.
    for (const auto& [uid, pet] : Data::UserData::Instance()._PetList)
        if (Parting::Hindrance(*pet, Data::GlobalData::Instance()->representPetUID, Parting::First::Lock)
                .empty())
            Ask(P_PET_SELL{.pet_idx = uid, .pet_sidx = pet->idx()});
}

void HatchingBot::HatchingItem() {
    constexpr int SLOT = 1;
    // Go calls this only when the list has an entry, which begin() needs here.
    const auto& stone = Data::UserData::Instance()._HatchingStoneItemList.begin()->second;
    Ask(P_SET_HATCHER{
        .hatcher_num = SLOT, .hatch_stone_idx = stone->sidx, .type = P_SET_HATCHER::HATCH_TYPE::TICKET});
}

void HatchingBot::BuyHatchingItem() {
    constexpr int SHOP = 100800000;
    Ask(P_SHOP_ITEM_BUY{.shop_id = SHOP, .item_sidx = 100800001, .buy_cnt = 500});
    Ask(P_SHOP_ITEM_BUY{.shop_id = SHOP, .item_sidx = 100800002, .buy_cnt = 1000});
}

void HatchingBot::PutHatchData(int species) {
    const auto row = FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, species);
    // A species missing from the table has no grade to be filed under, so it isn't counted.
    if (!row) return;
    hatchData_[static_cast<Data::Grade>(row->m_bpetgrade)].push_back(species);
    constexpr const char* LINE = "=======================================";
    std::string tally = std::string(LINE) + "\n";
    for (const auto& [grade, hatched] : hatchData_)
        tally += Format("{0} : {1}\n", EnumName(grade), hatched.size());
    Log::Info(tally + LINE);
}
