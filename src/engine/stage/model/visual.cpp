#include "engine/stage/model/visual.h"

#include "engine/scene/object.h"

namespace {

std::vector<Visual*>& Visuals() {
    static auto& visuals = *new std::vector<Visual*>;
    return visuals;
}

}  // namespace

Visual::Visual() {
    Visuals().push_back(this);
}

Visual::~Visual() {
    std::erase(Visuals(), this);
}

float Visual::Distance(const Eye& eye) const {
    return eye.Distance(Owner().WorldPosition());
}

const std::vector<Visual*>& Visual::All() {
    return Visuals();
}
