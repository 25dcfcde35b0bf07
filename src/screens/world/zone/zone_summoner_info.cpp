#include "screens/world/zone/zone_summoner_info.h"

#include "battle/look/unit_model.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(ZoneSummonerInfo)

ZoneSummonerInfo* ZoneSummonerInfo::Make(Object& panel, const UnitModel& summoner, const std::string& nick,
                                         const std::string& mark) {
    const TemplateRef source = LoadedBundles::FindTemplate("ZSummonerInfo");
    auto* made = source ? Object::Instantiate(*source, &panel).Get<ZoneSummonerInfo>() : nullptr;
    if (made) made->Init(summoner.GetHudPos(), nick, mark);
    return made;
}

void ZoneSummonerInfo::Init(Object& followTarget, const std::string& nick, const std::string& mark) {
    _Follow->SetTarget(&followTarget);
    _NickName->SetText(nick);
    _Mark->SetSpriteName(mark);
    _Mark->Owner().SetActive(!mark.empty());
    SetBattle(false);
}

void ZoneSummonerInfo::SetBattle(bool isBattle) {
    _BattleMark->SetActive(isBattle);
    constexpr float ROOM = 24;
    _Row->Reposition();
    _Plate->SetWidth(_Row->Bounds().Size().x + ROOM);
}
