/*
 * Holds the rules for selling and decomposing pets: what forbids it, what counts as plain, how the
 * questions and warnings read, and the requests themselves. The checks and texts only read the
 * pets, so they can be called in any order before the player agrees. Sell and Decompose do not
 * repeat the checks; a caller has to ask Hindrance first. They leave the pets as they are and
 * raise a signal when an answer arrives.
 */
#include "screens/roster/pets/parting.h"

#include <algorithm>
#include <ranges>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "engine/record/ordered_map.h"
#include "engine/text/format.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "signals/roster.h"

using Pets = std::vector<std::shared_ptr<PetData>>;

namespace {

// Tells whether at least one worn piece meets the condition. An empty place yields a piece with
// number 0, which never reaches fits.
template <class Fits>
bool Wears(const PetData& pet, Fits fits) {
    using SummonerInfoUI::ITEM_SLOT;
    for (int place = 0; place < static_cast<int>(ITEM_SLOT::PET_SLOT_MAX); ++place) {
        const auto piece = pet.GetEquipItem(static_cast<ITEM_SLOT>(place));
        if (piece->UIdx() > 0 && fits(*piece)) return true;
    }
    return false;
}

bool IsDressed(const PetData& pet) {
    return Wears(pet, [](const auto&) { return true; });
}

// Only training makes talents better than nature does.
bool IsTrained(const PetData& pet) {
    const auto limits = FindRow(DataManager::Instance()._GlobalConfigureTable,
                                &JsonData::GlobalConfigureTable::petskillvaluemax, pet.grade);
    // Without a row for the grade the general STATUS_RATE serves as the limit.
    const int born = limits ? limits->m_nskillvaluemax : Data::GlobalData::STATUS_RATE;
    return std::ranges::any_of(pet.skillList(), [born](const auto& skill) {
        // A value equal to the limit still counts as natural. With a limit of 90, values of 40 and
        // 91 mean training, since the larger one decides.
        return skill && (skill->enchant > 0 || std::max(skill->value1, skill->value2) > born);
    });
}

}  // namespace

namespace Parting {

std::string_view Hindrance(const PetData& pet, int64_t representative, First first) {
    if (pet.isEntry()) return "엔트리 중인 소환수는 판매하거나 분해 할 수 없습니다.";
    const bool isRepresentative = pet.uid() == representative, isLocked = pet.IsLock() == 1;
    // A pet that is both representative and locked is refused either way; first just picks the
    // reason given. With First::Lock it falls through to the lock below.
    if (isRepresentative && (first == First::Representative || !isLocked))
        return "대표 소환수는 판매하거나 분해 할 수 없습니다.";
    if (isLocked) return "잠금중인 소환수는 판매하거나 분해 할 수 없습니다.";
    // Gear is destroyed along with the pet, so one locked piece holds back its wearer.
    return Wears(pet, [](const auto& piece) { return piece.isLock > 0; })
               ? "현재 착용중인 장비가 잠금상태입니다. 잠금상태인 장비는 파괴할 수 없습니다."
               : "";
}

bool IsPlain(const PetData& pet, const Grades& grades) {
    // A negative grade turns into a huge number here and fails the range check, which has to come
    // before the array is read.
    const auto grade = static_cast<size_t>(pet.grade);
    return grade < grades.size() && grades[grade] && pet.level() == 1 && pet.exp() == 0 &&
           pet.ghostPoint() >= Data::GlobalData::MAX_GHOSTPOINT && !IsDressed(pet) && !IsTrained(pet);
}

int64_t PriceOf(const Pets& pets) {
    int64_t price = 0;
    for (const auto& pet : pets) price += pet->GetSellPrice();
    return price;
}

std::string SaleQuestion(const Pets& pets) {
    const std::string question = DisplayText("선택한 소환수들을 판매하시겠습니까?");
    const bool isAnyDressed = std::ranges::any_of(pets, [](const auto& pet) { return IsDressed(*pet); });
    return isAnyDressed ? question + "\n" + DisplayText("판매시 착용중이던 소환수 장비는 파괴됩니다.")
                        : question;
}

std::string ReleaseQuestion(std::string_view question, const Pets& pets) {
    constexpr size_t MOST = 3;                  // are named
    constexpr const char* UNBROKEN = "\u00A0";  // a name and its number stay in one line
    OrderedMap<std::string, int> pieces;        // by the name of the species
    // Pets of one species add up: two that give 5 pieces each are listed as 10. A count below 1 is
    // taken as 1, and a pet without a target for its pieces adds nothing.
    for (const auto& pet : pets)
        if (pet->petTableData->m_npointtoidx > 0)
            pieces[pet->petTableData->GetName()] += std::max(pet->petTableData->m_npointcnt, 1);
    if (pieces.empty()) return DisplayText(question);
    std::string names;
    for (const auto& [species, count] : pieces | std::views::take(MOST))
        names += (names.empty() ? "" : ", ") + species + UNBROKEN + Format(DisplayText("{0:n0}개"), count);
    // With five species three are named and the other two appear as a number.
    if (pieces.size() > MOST) names = Format(DisplayText("{0} 외 {1}종류"), names, pieces.size() - MOST);
    return DisplayText(question) + "\n" + Format(DisplayText("받는 영혼조각: {0}"), names);
}

std::string WarningFor(const Pets& pets) {
    constexpr struct {
        Data::Grade grade;
        std::string_view colour, name;
    } RARE[] = {{Data::Grade::HERO, "[9C0CBD]", "영웅"},
                {Data::Grade::LEGEND, "[E12222]", "전설"},
                {Data::Grade::MYTHOLOGY, "[E3CA15]", "신화"}};
    std::string names;
    // Going through the grades instead of the pets names each grade once, in the order of the
    // table, however many pets have it.
    for (const auto& rare : RARE) {
        auto isOfIt = [&](const auto& pet) {
            return pet->petTableData->m_bpetgrade == static_cast<int>(rare.grade);
        };
        if (std::ranges::none_of(pets, isOfIt)) continue;
        if (!names.empty()) names += ", ";
        names += std::string(rare.colour) + DisplayText(rare.name) + "[-]";
    }
    return names.empty() ? "" : names + DisplayText(" 등급이 포함되어 있습니다.");
}

namespace {

template <class Packet>
void Send(const Pets& pets, Signal<>& done) {
    // The first call sets isTold, so a further call of the same handler raises nothing. The signal
    // is held by reference until the answers come and must outlive the requests.
    const HttpResult taken = [&done, isTold = false](const std::string&) mutable {
        if (!std::exchange(isTold, true)) done.Raise();
    };
    // An empty list sends nothing, and then the signal is not raised either.
    for (const auto& pet : pets)
        HttpManager::SendPost(Packet{.pet_idx = pet->uid(), .pet_sidx = pet->idx()}, LoadingOption::Full,
                              taken);
}

}  // namespace

void Sell(const Pets& pets) {
    Log::Info("Sell Pet Count :", pets.size());
    Send<P_PET_SELL>(pets, PetInfoBottomSignals::RecvSellPacket);
}

void Decompose(const Pets& pets) {
    Log::Info("Decom Pet Count :", pets.size());
    Send<P_SET_PET_DISASSEMBLE>(pets, PetInfoBottomSignals::RecvDecomPacket);
}

}  // namespace Parting
