#include "screens/world/zone/zone_summoner_info.h"

#include "battle/look/unit_model.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/window/shown.h"

COMPONENT(ZoneSummonerInfo)

ZoneSummonerInfo* ZoneSummonerInfo::Make(Object* panel, const UnitModel& summoner, const std::string& nick,
                                         const std::string& mark) {
    const TemplateRef source = panel ? LoadedBundles::FindTemplate("ZSummonerInfo") : nullptr;
    auto* made = source ? Object::Instantiate(*source, panel).Get<ZoneSummonerInfo>() : nullptr;
    if (made) made->Init(summoner.GetHudPos(), nick, mark);
    return made;
}

void ZoneSummonerInfo::Init(Object& followTarget, const std::string& nick, const std::string& mark) {
    if (_Follow) _Follow->SetTarget(&followTarget);
    if (_NickName) _NickName->SetText(nick);
    if (_Mark) _Mark->SetSpriteName(mark);
    SetShown(_Mark, !mark.empty());
    SetBattle(false);
}

void ZoneSummonerInfo::SetBattle(bool isBattle) {
    SetShown(_BattleMark, isBattle);
    constexpr float ROOM = 24;
    if (!_Row || !_Plate) return;
    _Row->Reposition();
    _Plate->SetWidth(_Row->Bounds().Size().x + ROOM);
}
