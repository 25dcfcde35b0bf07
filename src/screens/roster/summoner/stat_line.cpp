/*
 * Shows one stat of the summoner: the layout sets stat, whose enum name picks both the icon and
 * the label, and the value is built from GetOri and GetStates. The icon may be missing.
 */
#include "screens/roster/summoner/stat_line.h"

#include "data/model/summoner_data.h"
#include "data/texts/data_string_converter.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/values/stat_text.h"

namespace SummonerInfoUI {

COMPONENT(StatLine)

void StatLine::Show(const SummonerData& summoner) {
    if (_Icon) _Icon->SetSpriteName(std::string(EnumName(stat)));
    _Name->SetText(DataStringConverter::GetSummonerStatString(EnumName(stat)));
    _Whole->SetText(
        StatText(summoner.GetOri(stat), summoner.GetStates(stat), SummonerData::isPercentAbility(stat)));
}

}  // namespace SummonerInfoUI
