#pragma once

#include <memory>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class PetData;
namespace JsonData {
struct PetBookData;
}

namespace TestScene {

// Who is to be tried out, and where.
struct TestPet {
    int boardNumber = 0;  // place on its side's board
    int petIdx = 0;       // entry of the pet book
};

// One of them as a scene names it.
class TestPetPlace : public Component, public TestPet {
public:
    FIELDS(TestPetPlace, boardNumber, petIdx)
};

// The species at level 1, with its own skills.
std::shared_ptr<PetData> MakeTestPet(const JsonData::PetBookData& species);

}  // namespace TestScene
