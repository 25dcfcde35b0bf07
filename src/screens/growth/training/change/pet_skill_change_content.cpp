/*
 * Shows one candidate skill with its conditions and price, and opens the confirmation when the
 * button is pressed. Show stores the pet, the place and the candidate, then settles fits_ through
 * ShowConditions; the button handler relies on all four. For a core, three arrays run side by
 * side: what is wanted, what the pet has and whether that is enough, in the order of the condition
 * lines. Whether the user can pay is worked out again at the press, so it follows what is owned by
 * then.
 */
#include "screens/growth/training/change/pet_skill_change_content.h"

#include "core/texts/text.h"
#include "data/growth/skill_change.h"
#include "data/looks/look.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/growth/training/change/pet_skill_change_confirm_popup.h"
#include "ui/items/details/core_detail_info.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/price_label.h"

namespace Text = DataStringConverter;
using Data::ITEM_TYPE;
using Data::PetSkillCoreItemData;

COMPONENT(ConditionLine)
COMPONENT(PetSkillChangeContent)

namespace {

using Words = std::array<std::string, CONDITIONS>;

// Without a configuration an empty row stands in, so callers get a valid reference either way.
const GrowthRanks& Ranks() {
    const auto& config = DataManager::Instance()._GlobalConfigureTable;
    return (config ? *config : *EmptyRow<JsonData::GlobalConfigureTable>()).PetPotenGrade;
}

std::string StatOf(const PetSkillCoreItemData& core) {
    return Text::GetPetStatString(EnumName(static_cast<Data::Abilitys>(core.petStat)));
}

// The stat whose growth counts is named once, beside the pet's own rank: there is no room for it twice.
Words Wanted(const PetSkillCoreItemData& core) {
    const CoreDetailInfo::Conditions conditions = CoreDetailInfo::ConditionsOf(core);
    Words words;
    std::copy_n(conditions.begin(), words.size(), words.begin());
    // A condition that the core does not set shows a dash.
    if (core.petRace == Data::PetRace::NONE) words[RACE] = "-";
    if (core.petGrade == Data::Grade::NONE) words[GRADE] = "-";
    return words;
}

Words Own(const PetData& pet, const PetSkillCoreItemData& core) {
    // The second element is shown only when the core asks for just that one, otherwise the main
    // one. The test against None keeps a pet without a second element from matching a core that
    // asks for none.
    const bool isSub = core.elemental > Data::Elemental::None && core.elemental == pet.GetElementalSub();
    const auto element = isSub ? pet.GetElementalSub() : pet.GetElementalMain();
    const bool hasRank = Ranks().Get(core.petPotenGrade) != nullptr;
    // These follow the order of the condition lines: name, race, element, grade, rank, level. A
    // change of order here must be made in Wanted and ConditionsMet too.
    return {pet.GetName(),
            Text::GetPetRaceString(static_cast<int>(pet.GetRace())),
            Text::GetElementalString(static_cast<int>(element)),
            Text::GetGradeString(pet.petTableData->GetGrade()),
            hasRank ? StatOf(core) + " " + pet.GetRateString(static_cast<Data::Abilitys>(core.petStat)) : "-",
            Format("{0:n0}", pet.level())};
}

RowRef<JsonData::PetSkillChangeConfigData> PriceOf(const PetData& pet) {
    // The row is found by the pet's grade alone, so neither the skill nor the place changes the
    // price.
    return FindRow(DataManager::Instance()._TraningTable, &JsonData::TrainingTable::PetSkillChangeConfig,
                   pet.grade);
}

// Its price is a thing, not a currency.
bool IsItem(const JsonData::PetSkillChangeConfigData& price) {
    return price.nItemType > static_cast<int>(ITEM_TYPE::MONEY_TYPE_MAX);
}

bool CanPay(const JsonData::PetSkillChangeConfigData& price) {
    const Data::UserData& user = Data::UserData::Instance();
    if (!IsItem(price)) return user.MoneyCheck(static_cast<ITEM_TYPE>(price.nItemIdx), price.nItemCnt) > 0;
    // Owning exactly the count is enough: for a price of 3, 3 will do and 2 will not. Null means
    // that the user has none.
    const auto owned = user.GetItemUsingIdx(price.nItemIdx);
    return owned && owned->cnt >= price.nItemCnt;
}

}  // namespace

void ConditionLine::Created() {
    _Name->SetText(text);
}

void ConditionLine::Show(const std::string& wanted, const std::string& own, bool isMet) {
    _Wanted->SetText(wanted);
    _Own->SetText(own);
    _Mark->SetSpriteName(isMet ? "skill_check" : "skill_uncheck");
}

void PetSkillChangeContent::Show(const std::shared_ptr<PetData>& pet, int place,
                                 const std::shared_ptr<Data::ItemDataBase>& candidate) {
    petData_ = pet;
    skillData_ = candidate;
    place_ = place;
    Owner().SetActive(candidate != nullptr);
    // The members are set before this return, so the button finds null and not the candidate shown
    // before.
    if (!candidate) return;
    _SkillName->SetText(SkillNameOf(*candidate));
    _SkillType->SetText(Text::GetSkillType(place));
    _SkillContent->SetText(candidate->GetDescription());
    const std::string icon = candidate->GetIcon();
    _Picture->SetSprite(AtlasOf(candidate->GetItemType(), icon), icon);
    // The cast gives null for a skill that is no core, and such a skill fits without conditions.
    fits_ = ShowConditions(dynamic_cast<const PetSkillCoreItemData*>(candidate.get()));
    _SkillChangeBtn->SetOff(!fits_);
    ShowPrice();
}

bool PetSkillChangeContent::ShowConditions(const PetSkillCoreItemData* core) {
    _ConditionGroup->SetActive(core != nullptr);
    _Large->SetActive(core == nullptr);
    if (!core) return true;
    MetConditions met = ConditionsMet(*petData_, *core, Ranks());
    // A core for one species asks for nothing else that shows here.
    if (FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, core->petSidx))
        met[ELEMENT] = met[RANK] = true;
    const Words wanted = Wanted(*core), own = Own(*petData_, *core);
    for (size_t i = 0; i < met.size(); ++i) _Conditions[i]->Show(wanted[i], own[i], met[i]);
    // A single unmet line is enough to turn the button off.
    return std::ranges::all_of(met, std::identity());
}

void PetSkillChangeContent::ShowPrice() {
    const auto price = PriceOf(*petData_);
    _Price->Owner().SetActive(price != nullptr);
    if (!price) return;
    if (!IsItem(*price)) return _Price->ShowPrice(static_cast<ITEM_TYPE>(price->nItemIdx), price->nItemCnt);
    _Price->ShowItem(price->nItemIdx, price->nItemCnt);
    // An item's price gets a text that also depends on whether the user can pay it.
    _Price->ShowText(PriceText(CanPay(*price), price->nItemCnt));
}

bool PetSkillChangeContent::CheckPrice() const {
    const auto price = PriceOf(*petData_);
    // A grade without a price row passes as if it cost nothing.
    if (!price || CanPay(*price)) return true;
    if (IsItem(*price))
        if (const auto item =
                FindItemRow(DataManager::Instance(), ItemTypeOf(price->nItemIdx), price->nItemIdx))
            Refuse(item->GetName() + DisplayText("이(가) 부족합니다."));
    return false;
}

void PetSkillChangeContent::BtnSkillChange() {
    if (!skillData_) return;
    // The conditions come before the price, so a core that does not fit is refused for that reason
    // even when the price is lacking too.
    if (!fits_) return Refuse("소환수가 코어의 조건에 맞지 않아요.");
    if (!CheckPrice()) return;
    _SkillChangeConfirmPopup->Open(petData_, place_, skillData_);
}
