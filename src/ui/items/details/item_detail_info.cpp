#include "ui/items/details/item_detail_info.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "data/texts/data_string_converter.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "ui/items/details/fact_line.h"
#include "ui/items/equip/compare_item.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/pieces/window/shown.h"

COMPONENT(ItemDetailInfo)

namespace {

using Data::ITEM_TYPE;

// What the button says, by kind; empty: there is nothing to do.
struct ButtonText {
    ITEM_TYPE first, last;
    const char* text;
};
constexpr ButtonText BUTTON_TEXTS[] = {
    {ITEM_TYPE::UNDEFINED_SKILL_BOOK, ITEM_TYPE::UNDEFINED_SKILL_BOOK, "봉인해제"},
    {ITEM_TYPE::SKILL_BOOK, ITEM_TYPE::SKILL_BOOK, "배우기"},
    {ITEM_TYPE::GACHA_BOX, ITEM_TYPE::GACHA_BOX, "봉인해제"},
    {ITEM_TYPE::COMMON_SOUL_PIECE, ITEM_TYPE::COMMON_SOUL_PIECE, ""},
    {ITEM_TYPE::EACH_SOUL_PIECE, ITEM_TYPE::EACH_SOUL_PIECE, "{0:n0}개 합성하기"},
    {ITEM_TYPE::SOUL_STONE, ITEM_TYPE::ETC_MATERIAL, ""},
};

std::string ButtonTextOf(const Data::ItemDataBase& item) {
    const ITEM_TYPE type = item.GetItemType();
    if (IsGear(type)) return item.IsEquip() ? "해제하기" : "착용하기";
    for (const auto& [first, last, text] : BUTTON_TEXTS)
        if (first <= type && type <= last) return text;
    return "사용하기";
}

bool IsOwned(const Data::ItemDataBase& item) {
    return Data::UserData::Instance().GetItem(item.UIdx()).get() == &item;
}

// How many the player has: a reward on show only counts what has just come.
int64_t Held(const Data::ItemDataBase& item) {
    const auto& user = Data::UserData::Instance();
    const bool isMoney = item.GetItemType() < ITEM_TYPE::MONEY_TYPE_MAX;
    return isMoney ? user.BalanceOf(item.GetItemType()) : user.CountOf(item.UIdx());
}

}  // namespace

void ItemDetailInfo::Answer(const DetailRequest& request) {
    ShowItemDetailInfo(request.ok, request.item,
                       Data::UserData::Instance().GetPetData(PetInfoSignals::OpenPet.Get()));
}

void ItemDetailInfo::ShowItemDetailInfo(ItemCallback ok, ItemRef item, std::shared_ptr<PetData> pet) {
    if (!item) return;
    const auto* gear = dynamic_cast<const Data::EquipItemData*>(item.get());
    const bool isSummoners = dynamic_cast<const Data::EquipSummonerItemData*>(gear) != nullptr;
    if (isSummoners) pet = nullptr;
    isCompared_ = gear && !compareValue.empty() && (isSummoners || pet) && !gear->IsEquip() && IsOwned(*gear);
    other_ = isCompared_ ? ExchangeCompare::WornInPlaceOf(*gear, pet.get()) : nullptr;
    SetShown(_Worn, isCompared_);
    if (isCompared_ && _Worn) {
        _WornText->SetText(other_ ? "착용 중인 장비와 비교" : "착용 중인 장비가 없어요.");
        other_ ? _WornPiece->SetItemInfo(other_) : _WornPiece->Close();
        _WornPiece->SetEquipMark(false);
    }
    ShowItem(std::move(ok), std::move(item), pet.get());
}

void ItemDetailInfo::ShowBeside(ItemRef item, const GearRef& other) {
    isCompared_ = !compareValue.empty();
    other_ = other;
    SetShown(_Worn, false);
    ShowItem({}, std::move(item));
}

void ItemDetailInfo::ShowItem(ItemCallback ok, ItemRef item, const PetData* pet) {
    Begin(std::move(item), std::move(ok));
    ShowKind(pet);
    ShowFood();
    ShowButton();
    ShowStats();
    Arrange();
}

void ItemDetailInfo::ShowKind(const PetData* pet) {
    const std::string kind =
        DataStringConverter::GetItemTypeString(static_cast<int>(ItemData->GetItemType()));
    const std::string grade = DataStringConverter::GetGradeString(ItemData->GetGrade());
    SetTextIfAny(_Grade, kind.empty() ? grade : grade + " · " + kind);
    const bool canBeSold = ItemData->GetSellType() == Data::SELL_TYPE::YES && !ItemData->IsEquip();
    SetTextIfAny(_SellType, DisplayText(canBeSold ? "판매가능" : "판매불가"));
    SetShown(_Count, false);
    const int64_t held = ItemData->isStackable() ? Held(*ItemData) : 0;
    if (_Count && held >= 1) _Count->Show(Format("{0:n0}", held));

    const auto* gear = dynamic_cast<const Data::EquipItemData*>(ItemData.get());
    constexpr int SECOND_SET = static_cast<int>(SummonerInfoUI::SLOT_TYPE::PVP) + 1;
    const bool isSummoners = dynamic_cast<const Data::EquipSummonerItemData*>(gear) != nullptr;
    if (isSummoners && gear->isEquip == SECOND_SET)
        SetTextIfAny(_Place, DisplayText("두 번째 장비 세트에서 착용 중"));
    const int level = gear ? gear->GetLimitLevel() : 0;
    const std::string needed = level > 0 ? Format(DisplayText("필요 레벨 {0}"), level) : "";
    SetTextIfAny(_Limitlevel, NeedText(needed, pet ? level > pet->level() : gear && gear->IsTooHigh()));
}

void ItemDetailInfo::ShowFood() {
    const auto* food = dynamic_cast<const Data::CookItemData*>(ItemData.get());
    const bool isFood = food && IsFood(ItemData->GetItemType());
    constexpr int JsonData::CookItemData::* VALUES[] = {&JsonData::CookItemData::m_nfoodfull,
                                                        &JsonData::CookItemData::m_nlike,
                                                        &JsonData::CookItemData::m_nactionpoint};
    for (size_t i = 0; i < _Ability.size(); ++i) {
        SetShown(_Ability[i], false);
        if (isFood && _Ability[i]) _Ability[i]->Show(Format("{0:n0}", food->tableData.get()->*VALUES[i]));
    }
}

void ItemDetailInfo::ShowButton() {
    const std::string act = ButtonTextOf(*ItemData);
    if (act.empty()) return;
    const auto* pieces = dynamic_cast<const Data::GhostPieceItemData*>(ItemData.get());
    const int taken = pieces ? pieces->tableData->m_bthatchingcomplete : 0;
    SetBtnLabel(pieces ? Format(DisplayText(act), taken) : act);
    ShowActiveBtn(ItemData->cnt >= taken ? BTN_TYPE::ACTIVE : BTN_TYPE::INACTIVE);
}

void ItemDetailInfo::ShowStats() {
    for (const Ref<FactLine>& line : _ItemOption) SetShown(line, false);
    for (const Ref<CompareItem>& difference : compareValue) SetShown(difference, false);
    ShowPair(lockOnOff, false);
    SetShown(lockOnOff[1], false);
    const auto* gear = dynamic_cast<const Data::EquipItemData*>(ItemData.get());
    SetShown(_OptionGroup, gear != nullptr);
    if (!gear) return;
    RefreshLockUI();
    std::vector<StatLine> stats = StatLinesOf(*gear);
    if (isCompared_) Compare(stats, *gear, other_.get());
    if (_OptionGroup) _OptionGroup->SetHeight(stats.empty() ? 0 : 30 - stats.back().y);
    stats.resize(std::min(stats.size(), _ItemOption.size()));
    // What enchanting has added is left out where names would be cut for it.
    bool hasRoom = true;
    for (size_t i = 0; i < stats.size(); ++i) hasRoom &= PlaceStat(stats[i], *_ItemOption[i]);
    for (size_t i = 0; i < stats.size(); ++i) {
        const StatLine& stat = stats[i];
        if (stat.name.empty()) continue;
        _ItemOption[i]->Show(stat.name, hasRoom ? stat.value + stat.bonus : stat.value);
        if (stat.difference) compareValue[i]->Show(*stat.difference);
    }
}

bool ItemDetailInfo::PlaceStat(const StatLine& stat, FactLine& line) const {
    constexpr float DIFFERENCE = 92;
    const Vec3& position = line.Owner().Position();
    line.Owner().SetPosition({position.x, stat.y, position.z});
    line.SetType(stat.kind == StatLine::Kind::MAIN ? Label::Type::Body : Label::Type::Note);
    line.SetRoom(isCompared_ ? DIFFERENCE : 0);
    return line.HasRoomFor(stat.name, stat.value + stat.bonus);
}

void ItemDetailInfo::RefreshLockUI() {
    if (!ItemData) return;
    // What is only shown, in a shop or at a rival's, has no lock.
    const bool isOwned = IsOwned(*ItemData);
    SetShown(lockOnOff[0], isOwned && ItemData->isLock != 1);
    SetShown(lockOnOff[1], isOwned && ItemData->isLock == 1);
}

void ItemDetailInfo::Frame() {
    DetailCard::Frame();
    if (!RefreshItemLockInfo.Take()) return;
    // Two of them can stand side by side.
    for (ItemDetailInfo* panel : World::Current().FindAll<ItemDetailInfo>())
        if (panel->ItemData && IsGear(panel->ItemData->GetItemType())) panel->RefreshLockUI();
}

void ItemDetailInfo::Lock(bool isLock) {
    if (!ItemData) return;
    Log::Info(isLock ? "Lock Item ID :" : "UnLock Item ID :", ItemData->UIdx());
    HttpManager::SendPost(P_ITEM_LOCK{.item_idx = ItemData->idx,
                                      .item_sidx = ItemData->sidx,
                                      .LOCK = isLock ? LOCK_TYPE::LOCK : LOCK_TYPE::UNLOCK},
                          LoadingOption::Full);
}

void ItemDetailInfo::BtnOK() {
    const auto& summoner = Data::UserData::Instance().summonerData;
    if (ItemData && IsFood(ItemData->GetItemType()) && summoner->costConfigData &&
        Data::GlobalData::Instance()->actionCoin >= summoner->costConfigData->m_nactiop)
        return Refuse("행동력이 가득 찼습니다.");
    DetailCard::BtnOK();
}
