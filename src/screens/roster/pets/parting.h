#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class PetData;

// The rules of parting with pets.
namespace Parting {

// Why the player cannot part with a pet, as a source text; empty when nothing speaks against it. The list of
// pets asks for the representative pet before the lock, the pet's own window after it.
enum class First { Representative, Lock };
std::string_view Hindrance(const PetData& pet, int64_t representative, First first);

// By Data::Grade: what is picked in one go.
using Grades = std::array<bool, 4>;
// Of one of those grades, and nothing has been done for it yet. Whoever comes from an altar is young again,
// too, but has left soul power there.
bool IsPlain(const PetData& pet, const Grades& grades);

int64_t PriceOf(const std::vector<std::shared_ptr<PetData>>& pets);
// The last question before a sale says when gear is lost with them, and one before a release which soul
// pieces come of it. Display texts.
std::string SaleQuestion(const std::vector<std::shared_ptr<PetData>>& pets);
std::string ReleaseQuestion(std::string_view question, const std::vector<std::shared_ptr<PetData>>& pets);
// That heroic or better ones are among them; empty when none is.
std::string WarningFor(const std::vector<std::shared_ptr<PetData>>& pets);

// Ask the server, one request for each. Once it has taken the first, the strip says so.
void Sell(const std::vector<std::shared_ptr<PetData>>& pets);
void Decompose(const std::vector<std::shared_ptr<PetData>>& pets);

}  // namespace Parting
