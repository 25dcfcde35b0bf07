/*
 * Shows either the energy parts or a ticket with its count, depending on what a capture battle
 * costs on the present stage. It refreshes when shown and whenever Belongings reports a change.
 */
#include "ui/menu/fight_purse.h"

#include "battle/around/entry.h"
#include "battle/around/zone_manager.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/global/belongings.h"
#include "data/looks/look.h"
#include "data/model/user_data.h"
#include "data/tables/rows/stages.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(FightPurse)

void FightPurse::Created() {
    Belongings::changed.Add({this, &FightPurse::Refresh});
}

void FightPurse::Refresh() {
    const auto& field = ZoneManager::Instance().GetStage();
    const auto price =
        field ? PriceOf(*BattleModeRule::Of(BattleMode::Capture), field->m_nidx) : std::nullopt;
    // Zero stands for energy: no stage, no price and a price of no tickets all end here, and the
    // lines below switch on this one number.
    const int ticket = price && price->tickets > 0 ? price->ticket : 0;
    for (const Ref<Object>& part : _Energy) part->SetActive(ticket == 0);
    _Ticket->Owner().SetActive(ticket > 0);
    _TicketCount->Owner().SetActive(ticket > 0);
    if (const auto look = ticket > 0 ? LookOf(ItemTypeOf(ticket), ticket) : std::nullopt)
        _Ticket->SetSprite(look->atlas, look->icon);
    _TicketCount->SetText(Format("{0:n0}", Data::UserData::Instance().CountUsingIdx(ticket)));
    // Comes last, once it is settled which parts are active.
    if (auto* row = Owner().Get<ChildLayout>()) row->Reposition();
}
