#pragma once

#include "core/kinds.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class Sprite;
class SummonerData;

namespace SummonerInfoUI {

// One stat of the summoner, and what it is made of: <Use layout="StatLine" field="_Status" stat="STR"/>
class StatLine : public Component {
public:
    void Show(const SummonerData& summoner);

private:
    Data::Abilitys stat = Data::Abilitys::MAX;
    Ref<Sprite> _Icon;
    Ref<Label> _Name, _Whole;

    FIELDS(StatLine, stat, OPTIONAL(_Icon), _Name, _Whole)
};

}  // namespace SummonerInfoUI
