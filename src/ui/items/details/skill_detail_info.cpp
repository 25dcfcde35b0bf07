#include "ui/items/details/skill_detail_info.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/skills.h"
#include "data/texts/data_string_converter.h"
#include "data/texts/skill_info.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "ui/items/details/fact_line.h"
#include "ui/pieces/window/shown.h"

COMPONENT(SkillDetailInfo)

namespace {

using Data::ITEM_TYPE;
constexpr int ALWAYS = 100;

int Percent(double rate) {
    return static_cast<int>(static_cast<int64_t>(rate) * 100 / Data::GlobalData::MAX_RATE);
}
std::string Always() {
    return DisplayText("[E75D5D]상시발동[-]");
}

void Tell(const Ref<FactLine>& line, const std::string& value) {
    if (line) line->Show(value);
}

// Summoners' skills are sorted by their own types, which follow those of pets.
std::string SummonerSkillType(int type) {
    return DataStringConverter::GetSkillType(type + static_cast<int>(Data::SKILL_TYPE::PET_TYPE_MAX));
}

}  // namespace

std::string SkillRateText(int basic, int bonus) {
    return basic + bonus >= ALWAYS
               ? Always()
               : Format("{0:n0}% ({1:n0}% + [FF9F28]{2:n0}%[-])", basic + bonus, basic, bonus);
}

void SkillDetailInfo::Start(ItemRef item, ItemCallback ok, const char* act) {
    Begin(std::move(item), std::move(ok));
    for (const Ref<FactLine>* line : {&_SkillType, &_UseType, &_NeedWeapon, &_ManaCost, &_SkillRate})
        SetShown(*line, false);
    _Rarity->SetText("");
    SetBtnLabel(act);
    ShowActiveBtn(BTN_TYPE::ACTIVE);
}

void SkillDetailInfo::Open(ItemCallback ok, std::shared_ptr<Data::SkillBookItemData> book) {
    if (!book) return;
    Start(book, std::move(ok), "배우기");
    const JsonData::SkillBookData& row = *book->tableData;
    _Rarity->SetText(DataStringConverter::GetGradeString(book->skillItem->rank));
    Tell(_SkillType, SummonerSkillType(row.m_nskilltype));
    if (row.nSkillSlot == 1 || row.nSkillSlot == 2)
        Tell(_UseType, DisplayText(row.nSkillSlot == 2 ? "발동" : "기본"));
    Tell(_NeedWeapon, DataStringConverter::GetUseWeaponType(row.m_nuseweapone));
    Tell(_ManaCost, Format("{0:n0}", row.m_nmana));
    if (_Description)
        _Description->SetText(Format(book->GetDescription(), book->skillItem->jam1, book->skillItem->jam2));
    Arrange();
}

void SkillDetailInfo::CompareWith(const Data::SkillBookItemData& before) {
    const auto* book = dynamic_cast<const Data::SkillBookItemData*>(ItemData.get());
    if (!book || !_Description) return;
    const SkillItem &now = *book->skillItem, &old = *before.skillItem;
    const std::string text = GetSkillInfo(*book->skillTableData, now.jam1, now.jam2, false,
                                          {TalentMark(old.jam1, now.jam1), TalentMark(old.jam2, now.jam2)});
    _Description->SetText(Format(text, now.jam1, now.jam2));
    Arrange();
}

void SkillDetailInfo::Open(ItemCallback ok, std::shared_ptr<Data::PetSkillBookItemData> book) {
    if (!book) return;
    Start(book, std::move(ok), "배우기");
    Tell(_SkillType, DataStringConverter::GetSkillType(book->tableData->m_nskilltype));
    const auto owner = book->OwnerID > 0 ? Data::UserData::Instance().GetPetData(book->OwnerID) : nullptr;
    if (owner) {
        const int basic =
            Percent(owner->petTableData->m_nskillactiverate) + ToInt(owner->GetEquip(Data::Abilitys::SAR));
        Tell(_SkillRate, SkillRateText(basic, Percent(book->ActiveRate)));
    } else if (book->OwnerID <= 0) {
        const int rate = Percent(book->ActiveRate);
        Tell(_SkillRate, rate < ALWAYS ? Format("{0:n0}%", rate) : Always());
    }
    Arrange();
}

void SkillDetailInfo::Open(ItemCallback ok, ItemRef item) {
    if (!item) return;
    Start(std::move(item), std::move(ok), "봉인해제");
    _Rarity->SetText("?");
    for (const Ref<FactLine>* line : {&_SkillType, &_UseType, &_NeedWeapon, &_ManaCost}) Tell(*line, "?");
    Arrange();
}

void SkillDetailInfo::Open(int kind, int index) {
    const auto& books = DataManager::Instance()._SkillBookTable;
    std::string name, type;
    int skill = 0;
    if (static_cast<ITEM_TYPE>(kind) == ITEM_TYPE::PET_SKILL_BOOK) {
        const auto row = OrEmpty(FindRow(books, &JsonData::SkillBookTable::petskillbook, index));
        name = row->GetName();
        type = DataStringConverter::GetSkillType(row->m_nskilltype);
        skill = row->m_npointtoidx;
    } else if (static_cast<ITEM_TYPE>(kind) == ITEM_TYPE::SKILL_BOOK) {
        const auto row = OrEmpty(FindRow(books, &JsonData::SkillBookTable::skill_book, index));
        name = row->GetName();
        type = SummonerSkillType(row->m_nskilltype);
        skill = row->m_npointtoidx;
    }
    const auto found = FindRow(DataManager::Instance()._Skills, &Skills::skill, skill);
    if (!found) return Close();
    Start(nullptr, {}, "");
    if (_ItemPortrait) _ItemPortrait->SetItemInfo(static_cast<ITEM_TYPE>(kind), index);
    if (_Name) _Name->SetText(DisplayText(name));
    Tell(_SkillType, type);
    constexpr int AS_WRITTEN = 1000;
    if (_Description) _Description->SetText(GetSkillInfo(*found, AS_WRITTEN, AS_WRITTEN, false));
    Arrange();
}

void SkillDetailInfo::SetSkillActiveRate(int percent) {
    Tell(_SkillRate, Format("{0:n0}%", percent));
    Arrange();
}

void SkillDetailInfo::Answer(const DetailRequest& request) {
    if (auto book = std::dynamic_pointer_cast<Data::SkillBookItemData>(request.item))
        Open(request.ok, std::move(book));
    else if (auto skill = std::dynamic_pointer_cast<Data::PetSkillBookItemData>(request.item))
        Open(request.ok, std::move(skill));
    else
        Open(request.ok, request.item);
}
