#include "screens/roster/pets/parting.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/pets.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "signals/roster.h"

using Pets = std::vector<std::shared_ptr<PetData>>;

namespace Parting {

std::string_view Hindrance(const PetData& pet, int64_t representative, First first) {
    if (pet.isEntry()) return "엔트리 중인 소환수는 판매하거나 분해 할 수 없습니다.";
    const bool isRepresentative = pet.uid() == representative, isLocked = pet.IsLock() == 1;
    if (isRepresentative && (first == First::Representative || !isLocked))
        return "대표 소환수는 판매하거나 분해 할 수 없습니다.";
    return isLocked ? "잠금중인 소환수는 판매하거나 분해 할 수 없습니다." : "";
}

bool IsPlain(const PetData& pet, const Grades& grades) {
    const auto grade = static_cast<size_t>(pet.grade);
    return grade < grades.size() && grades[grade] && pet.level() == 1 && pet.exp() == 0;
}

int64_t PriceOf(const Pets& pets) {
    int64_t price = 0;
    for (const auto& pet : pets) price += pet->GetSellPrice();
    return price;
}

std::string WarningFor(const Pets& pets) {
    constexpr struct {
        Data::Grade grade;
        std::string_view colour, name;
    } RARE[] = {{Data::Grade::HERO, "[9C0CBD]", "영웅"}, {Data::Grade::LEGEND, "[E12222]", "전설"}};
    std::string names;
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
    const HttpResult taken = [&done, isTold = false](const std::string&) mutable {
        if (!std::exchange(isTold, true)) done.Raise();
    };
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
