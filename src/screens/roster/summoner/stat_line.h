#pragma once

#include "core/kinds.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class SummonerData;

namespace SummonerInfoUI {

// One stat of the summoner, and what it is made of: <Use layout="StatLine" field="_Status" stat="STR"/>
class StatLine : public Component {
public:
    void Show(const SummonerData& summoner);

private:
    Data::Abilitys stat = Data::Abilitys::MAX;
    Ref<Label> _Name, _Value;

    FIELDS(StatLine, stat, _Name, _Value)
};

}  // namespace SummonerInfoUI
