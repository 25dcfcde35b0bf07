/*
 * Puts up the plate that follows a summoner on a map and keeps its background as wide as the row
 * on it. Make fills in rank, name and mark first and calls SetBattle last, because the width is
 * measured there.
 */
#include "screens/world/zone/zone_summoner_info.h"

#include "battle/look/unit_model.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(ZoneSummonerInfo)

ZoneSummonerInfo* ZoneSummonerInfo::Make(Object& panel, const UnitModel& summoner, MapRank rank,
                                         const std::string& nick, const std::string& mark) {
    const TemplateRef source = LoadedBundles::FindTemplate("ZSummonerInfo");
    auto* made = source ? Object::Instantiate(*source, &panel).Get<ZoneSummonerInfo>() : nullptr;
    if (!made) return nullptr;
    made->_Standing->SetRank(rank, &summoner);
    made->_Follow->SetTarget(&summoner.GetHudPos());
    made->_NickName->SetText(nick);
    made->_Mark->SetSpriteName(mark);
    made->_Mark->Owner().SetActive(!mark.empty());
    made->SetBattle(false);
    return made;
}

void ZoneSummonerInfo::SetBattle(bool isBattle) {
    _BattleMark->SetActive(isBattle);
    constexpr float ROOM = 24;
    // The battle mark may just have come or gone, so the row is laid out before it is measured: a
    // row 100 wide gives a plate of 124.
    _Row->Reposition();
    _Plate->SetWidth(_Row->Bounds().Size().x + ROOM);
}
