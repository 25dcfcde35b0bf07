#include "ui/items/details/item_detail_info.h"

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
#include "ui/notices/refuse.h"
#include "ui/pieces/window/shown.h"

COMPONENT(ItemDetailInfo)

namespace {

using Data::ITEM_TYPE;

bool IsBetween(ITEM_TYPE type, ITEM_TYPE first, ITEM_TYPE last) {
    return first <= type && type <= last;
}
bool IsFood(ITEM_TYPE type) {
    return type == ITEM_TYPE::COOK || IsBetween(type, ITEM_TYPE::ANIMALITY, ITEM_TYPE::GOLEM);
}
bool IsEquipment(ITEM_TYPE type) {
    return IsBetween(type, ITEM_TYPE::SWORD, ITEM_TYPE::PET_EQUIP_ITEM_MAX);
}

void Write(const Ref<Label>& label, const std::string& text) {
    if (!label) return;
    label->SetText(text);
    label->Owner().SetActive(!text.empty());
}

// What the button says, by kind; empty: there is nothing to do.
struct Act {
    ITEM_TYPE first, last;
    const char* text;
};
constexpr Act ACTS[] = {
    {ITEM_TYPE::UNDEFINED_SKILL_BOOK, ITEM_TYPE::UNDEFINED_SKILL_BOOK, "봉인해제"},
    {ITEM_TYPE::SKILL_BOOK, ITEM_TYPE::SKILL_BOOK, "배우기"},
    {ITEM_TYPE::GACHA_BOX, ITEM_TYPE::GACHA_BOX, "봉인해제"},
    {ITEM_TYPE::COMMON_SOUL_PIECE, ITEM_TYPE::COMMON_SOUL_PIECE, ""},
    {ITEM_TYPE::EACH_SOUL_PIECE, ITEM_TYPE::EACH_SOUL_PIECE, "합성하기"},
    {ITEM_TYPE::SOUL_STONE, ITEM_TYPE::ETC_MATERIAL, ""},
};

std::string ActOf(const Data::ItemDataBase& item) {
    const ITEM_TYPE type = item.GetItemType();
    if (IsEquipment(type)) return item.IsEquip() ? "해제하기" : "착용하기";
    for (const Act& act : ACTS)
        if (IsBetween(type, act.first, act.last)) return act.text;
    return "사용하기";
}

bool IsOwned(const Data::ItemDataBase& item) {
    return Data::UserData::Instance().GetItem(item.UIdx()).get() == &item;
}

}  // namespace

void ItemDetailInfo::Created() {
    DetailCard::Created();
    for (size_t i = 0; i < options_.size() && i < _ItemOption.size(); ++i) {
        options_[i].line = _ItemOption[i];
        if (room > 0) _ItemOption[i]->SetRoom(room);
    }
}

void ItemDetailInfo::ShowItemDetailInfo(ItemCallback ok, ItemRef item, std::shared_ptr<PetData> pet) {
    if (!item) return;
    _PetData = std::move(pet);
    Begin(std::move(item), std::move(ok));
    ShowKind();
    ShowFood();
    ShowButton();
    ShowStats();
    Arrange();
}

void ItemDetailInfo::ShowKind() {
    const std::string kind =
        DataStringConverter::GetItemTypeString(static_cast<int>(ItemData->GetItemType()));
    const std::string grade = DataStringConverter::GetGradeString(ItemData->GetGrade());
    Write(_Grade, kind.empty() ? grade : grade + " · " + kind);
    Write(_SellType, DisplayText(ItemData->GetSellType() == Data::SELL_TYPE::YES ? "판매가능" : "판매불가"));
    SetShown(_Count, false);
    if (_Count && ItemData->isStackable() && ItemData->cnt >= 1) _Count->Show(std::to_string(ItemData->cnt));

    const auto* gear = dynamic_cast<const Data::EquipItemData*>(ItemData.get());
    const int level = gear ? gear->GetLimitLevel() : 0;
    constexpr int SECOND_SET = static_cast<int>(SummonerInfoUI::SLOT_TYPE::PVP) + 1;
    const bool isInSecondSet =
        dynamic_cast<const Data::EquipSummonerItemData*>(gear) && gear->isEquip == SECOND_SET;
    Write(_SecondSet, isInSecondSet ? DisplayText("두 번째 장비 세트에서 착용 중") : "");
    Write(_Limitlevel, level > 0 ? Format(DisplayText("필요 레벨 {0}"), level) : "");
}

void ItemDetailInfo::ShowFood() {
    const auto* food = dynamic_cast<const Data::CookItemData*>(ItemData.get());
    const bool isFood = food && IsFood(ItemData->GetItemType());
    constexpr int JsonData::CookItemData::*VALUES[] = {&JsonData::CookItemData::m_nfoodfull,
                                                       &JsonData::CookItemData::m_nlike,
                                                       &JsonData::CookItemData::m_nactionpoint};
    for (size_t i = 0; i < _Ability.size(); ++i) {
        SetShown(_Ability[i], false);
        if (isFood && _Ability[i]) _Ability[i]->Show(Format("{0:n0}", food->tableData.get()->*VALUES[i]));
    }
}

void ItemDetailInfo::ShowButton() {
    const std::string act = ActOf(*ItemData);
    if (act.empty()) return;
    SetBtnLabel(act);
    const auto* pieces = dynamic_cast<const Data::GhostPieceItemData*>(ItemData.get());
    const bool isEnough = !pieces || ItemData->cnt >= pieces->tableData->m_bthatchingcomplete;
    ShowActiveBtn(isEnough ? BTN_TYPE::ACTIVE : BTN_TYPE::INACTIVE);
}

void ItemDetailInfo::ShowStats() {
    for (ItemOption& option : options_) {
        option.key = Data::Abilitys::MAX;
        SetShown(option.line, false);
    }
    ShowPair(lockOnOff, false);
    SetShown(lockOnOff[1], false);
    const auto* gear = dynamic_cast<const Data::EquipItemData*>(ItemData.get());
    SetShown(_OptionGroup, gear != nullptr);
    if (!gear) return;
    RefreshLockUI();
    const std::vector<StatLine> stats = StatLinesOf(*gear);
    for (size_t i = 0; i < stats.size(); ++i) SetItemValue(stats[i], options_[i]);
    if (_OptionGroup) _OptionGroup->SetHeight(stats.empty() ? 0 : 30 - stats.back().y);
}

void ItemDetailInfo::SetItemValue(const StatLine& stat, ItemOption& option) {
    if (!option.line || stat.name.empty()) return;
    option.flag = stat.flag;
    option.key = stat.key;
    Object& line = option.line->Owner();
    line.SetPosition({line.Position().x, stat.y, line.Position().z});
    option.line->SetType(stat.kind == StatLine::Kind::MAIN ? Label::Type::Body : Label::Type::Note);
    option.line->Show(stat.name, stat.value);
}

void ItemDetailInfo::RefreshLockUI() {
    if (!ItemData) return;
    // What is only shown, in a shop or at a rival's, has no lock.
    const bool isOwned = IsOwned(*ItemData);
    SetShown(lockOnOff[0], isOwned && ItemData->isLock != 1);
    SetShown(lockOnOff[1], isOwned && ItemData->isLock == 1);
}

void ItemDetailInfo::Frame() {
    if (!RefreshItemLockInfo.Take()) return;
    // Two of them can stand side by side.
    for (ItemDetailInfo* panel : World::Current().FindAll<ItemDetailInfo>())
        if (panel->ItemData && IsEquipment(panel->ItemData->GetItemType())) panel->RefreshLockUI();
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
