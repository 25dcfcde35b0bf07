/*
 * Draws one choice as a card with its price, which is coloured by whether the mana suffices.
 */
#include "screens/battlescene/hud/commands/battle_choice.h"

#include "data/looks/look.h"
#include "engine/palette.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/list/card_cell.h"

COMPONENT(BattleChoice)

void BattleChoice::SetLook(const Look& look) {
    _Card->SetPicture(look.atlas, look.icon);
    _Card->SetGrade(look.grade);
}

void BattleChoice::SetCost(int mana, bool isEnough) {
    _Cost->SetActive(mana > 0);
    _CostText->SetText(Format("{0:n0}", mana));
    _CostText->SetColor(NamedColor(isEnough ? "white" : "loss"));
}

void BattleChoice::Empty() {
    _Card->Empty();
    // Hidden along with the card, or the former choice's price would stay on the empty cell.
    _Cost->SetActive(false);
}
