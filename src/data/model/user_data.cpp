#include "data/model/user_data.h"

#include <algorithm>

#include "core/at_restart.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/texts/data_string_converter.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "net/commands/user.h"
#include "net/http_manager.h"

template class TSingleton<Data::UserData>;

namespace Data {

namespace {

const AtRestart forgetPlayer(&UserData::Delete);

// A collection that can be full.
struct Limit {
    int GlobalData::* most;
    std::string_view message;
};
constexpr Limit SUMMONER_EQUIP = {&GlobalData::MAX_EQUIP_ITEM,
                                  "소환술사 장비 인벤토리 공간이 부족합니다.\n[{0}/{1}]"};
constexpr Limit PET_EQUIP = {&GlobalData::MAX_PET_EQUIP_ITEM,
                             "소환수 장비 인벤토리 공간이 부족합니다.\n[{0}/{1}]"};
constexpr Limit PETS = {&GlobalData::MAX_PET, "소환수 인벤토리 공간이 부족합니다.\n[{0}/{1}]"};
constexpr Limit SKILL_CORES = {&GlobalData::MAX_SKILL_CORE,
                               "스킬코어 인벤토리 공간이 부족합니다.\n[{0}/{1}]"};

// `owned` is what the message says; `count` is what counts.
bool HasRoom(const Limit& limit, size_t count, size_t owned, bool showPopup, int pieces = 1) {
    const GlobalData* global = GlobalData::Instance();
    if (!global || static_cast<int64_t>(count) + pieces <= global->*limit.most) return true;
    if (showPopup)
        Notices::Show(DisplayText("확인"), Format(DisplayText(limit.message), owned, global->*limit.most));
    return false;
}

}  // namespace

UserData::UserData() : summonerData(std::make_shared<SummonerData>()) {
    for (SummonerEquipSet& set : _equipItem) set.fill(EmptyItem<EquipSummonerItemData>());
    _EquipSummonerSkill.fill(EmptyItem<SkillBookItemData>());
}

void UserData::Init() {
    DataStringConverter::Init();
    InitQuestList();
    InitEventList();
    for (SummonerEquipSet& set : _equipItem) set.fill(EmptyItem<EquipSummonerItemData>());
    _EquipSummonerSkill.fill(EmptyItem<SkillBookItemData>());
}

void UserData::InitEventList() {
    _HatchEventList.clear();
    if (const auto& table = DataManager::Instance()._HatchTable)
        for (const auto& [key, row] : table->HatchPointGroup)
            _HatchEventList[key] = std::make_shared<HatchEventData>(key);
}

void UserData::InitHatchSlot() {
    _HatchSlotList.clear();
    if (const auto& table = DataManager::Instance()._HatchTable)
        for (const auto& [key, row] : table->hatchunlock)
            _HatchSlotList.push_back(
                std::make_shared<HatchSlotData>(row.m_nIncubator, _HatchSlotCount < row.m_nIncubator));
}

void UserData::UpdateHatchEvent(const HatcherPointsInfo& info) {
    const auto* event = _HatchEventList.Get(info.hr_group);
    if (!event) return;
    (*event)->SetCurPoint(info.hr_point);
    (*event)->SetRecvCount(info.hr_reward_cnt);
}

bool UserData::CompleteHatchInfo() const {
    return std::ranges::any_of(_HatchSlotList, [](const auto& slot) { return slot->IsReady(); });
}

std::shared_ptr<PetData> UserData::GetPetData(int64_t uid) const {
    const auto* pet = _PetList.Get(uid);
    return pet ? *pet : nullptr;
}

std::shared_ptr<PetData> UserData::GetRepresentPet() const {
    const GlobalData* global = GlobalData::Instance();
    return global ? GetPetData(global->representPetUID) : nullptr;
}

std::vector<std::shared_ptr<PetData>> UserData::TeamOf(const std::string& field,
                                                       const std::string& tab) const {
    std::vector<std::shared_ptr<PetData>> team;
    if (const auto deck = Decks::Find(_DeckFields, field, tab))
        for (const sentry_slot* slot : Decks::Filled(*deck))
            if (auto pet = GetPetData(slot->m_petIdx)) team.push_back(std::move(pet));
    return team;
}

Decks::Refusal UserData::CheckDeck(const sentry_slots& tab, const PetData& pet,
                                   const PetData* replaced) const {
    return Decks::Check(tab, _PetList, pet, replaced, summonerData->GetOri(Abilitys::SAR),
                        summonerData->costConfigData->m_btbatchlimit);
}

bool UserData::CouldJoin(const sentry_slots& tab, const PetData& pet) const {
    return pet.status() <= 0 && CheckDeck(tab, pet, nullptr) == Decks::Refusal::None;
}

bool UserData::CouldReplace(const sentry_slots& tab, const PetData& pet) const {
    return std::ranges::any_of(Decks::Filled(tab), [&](const sentry_slot* slot) {
        return CheckDeck(tab, pet, GetPetData(slot->m_petIdx).get()) == Decks::Refusal::None;
    });
}

void UserData::UpdatePetData(const std::shared_ptr<PetData>& pet, bool removePet) {
    if (!removePet) {
        if (const auto old = GetPetData(pet->uid()); old && old != pet) pet->TakeOver(*old);
        _PetList.insert_or_assign(pet->uid(), pet);
        return;
    }
    _PetList.erase(pet->uid());
    std::vector<int64_t> worn;
    for (const auto& [key, item] : _PetEquipItemList)
        if (item->pIdx == pet->uid()) worn.push_back(key);
    for (int64_t key : worn) Remove(key);
}

void UserData::SetDeck(DeckFields decks) {
    _DeckFields = std::move(decks);
    for (const auto& [field, tabs] : _DeckFields)
        for (const auto& [name, tab] : tabs.deck)
            for (const auto& [key, slot] : tab->slots)
                if (slot.m_petIdx > 0)
                    if (const auto pet = GetPetData(slot.m_petIdx)) pet->AddEntryDeck(field, name, key);
}

void UserData::SetBattleDeck(std::string tab, std::shared_ptr<DeckSlots> slots) {
    _BattleDeck = std::move(slots);
    battleDeckTab = std::move(tab);
}

void UserData::CheckLevelUp() {
    const int passed = PassedLevel();
    // Servers that count otherwise answer with the old level, which brings us here again.
    if (passed == 0 || std::exchange(reportedLevel_, passed) == passed) return;
    const P_USER_LEVEL_UP request{.curLevel = summonerData->level, .nowLevel = passed};
    HttpManager::SendPost(request, LoadingOption::Small, {}, [] { Instance().reportedLevel_ = 0; });
}

int UserData::PassedLevel() const {
    const auto& table = DataManager::Instance()._ExpTable;
    if (!table) return 0;
    int reached = 0;
    for (const auto& [level, row] : table->exptable) {
        if (summonerData->exp < row.nSummonerAccExp) return summonerData->level < reached ? reached : 0;
        reached = level;
    }
    return 0;  // the last row only ends the list
}

int64_t UserData::BalanceOf(ITEM_TYPE moneyType) const {
    const GlobalData* global = GlobalData::Instance();
    const bool isPrice = Currency::Of(moneyType).uses & Currency::PRICES;
    return global && isPrice ? global->purse[moneyType] : 0;
}

int UserData::MoneyCheck(ITEM_TYPE moneyType, int64_t price) const {
    if (price == 0) return 10000000;
    return price < 0 ? 0 : ToInt(static_cast<double>(BalanceOf(moneyType) / price));
}

bool UserData::CheckSummonerEquipItem(bool showPopup, int pieces) const {
    const size_t owned = _SummonerEquipItemList.size();
    return HasRoom(SUMMONER_EQUIP, owned, owned, showPopup, pieces);
}
bool UserData::CheckPetEquipItem(bool showPopup, int pieces) const {
    return HasRoom(PET_EQUIP, static_cast<size_t>(GetPetEquipItemCount()), _PetEquipItemList.size(),
                   showPopup, pieces);
}
bool UserData::CheckPetCount(bool showPopup) const {
    return HasRoom(PETS, _PetList.size(), _PetList.size(), showPopup);
}
bool UserData::CheckSkillCoreCount(bool showPopup) const {
    const size_t owned = _PetSkillCoreItemList.size();
    return HasRoom(SKILL_CORES, owned, owned, showPopup);
}
int UserData::GetPetEquipItemCount() const {
    return static_cast<int>(
        std::ranges::count_if(_PetEquipItemList, [](const auto& entry) { return entry.second->pIdx <= 0; }));
}

int UserData::CanBuyItem(ITEM_TYPE itemType, bool showPopup, int pieces) const {
    auto refuse = [showPopup](std::string_view text) {
        if (showPopup) Notices::ShowRefusal(DisplayText(text));
    };
    if (IsSummonerGear(itemType) && !CheckSummonerEquipItem(false, pieces)) {
        refuse("소환술사 장비 인벤토리 공간이 부족합니다.");
        return 1;
    }
    if (IsPetGear(itemType) && !CheckPetEquipItem(false, pieces)) {
        refuse("소환수 장비 인벤토리 공간이 부족합니다.");
        return 2;
    }
    return 0;
}

}  // namespace Data
