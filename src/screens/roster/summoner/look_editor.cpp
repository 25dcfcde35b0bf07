/*
 * Lets the player try on hair and either keep or drop it. StartAnew copies the worn look into
 * hairType_ and hairColor_; clicks then change only these, the grids and the figure. Submitting
 * sends them and wears them at once, while Close drops them. Both ways finish in End, which hides
 * the editor and raises closed.
 */
#include "screens/roster/summoner/look_editor.h"

#include "battle/look/summoner/summoner_appearance.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "signals/roster.h"
#include "signals/world.h"
#include "ui/pieces/color_set.h"
#include "ui/pieces/list/card_cell.h"

namespace SummonerInfoUI {

COMPONENT(LookEditor)

namespace {

constexpr size_t HAIR_STYLES = 3;

// The player's own look, here and on the maps.
void Wear(const P_USER_CHANGE_CHAR& look) {
    // User data is written before the signals are raised, so that whoever answers them reads the
    // new look.
    Data::UserData& user = Data::UserData::Instance();
    user.HairType = look.hairStyle;
    user.HairColor = look.hairColor;
    SummonerInfoMainSignals::RefreshSummonerObject.Raise();
    ZoneSceneSignals::RefreshSummonerObject.Raise();
}

}  // namespace

void LookEditor::Created() {
    _HairGrid->chosen.Add({this, &LookEditor::OnClickHair});
    _HairColorGrid->chosen.Add({this, &LookEditor::OnClickHairColor});
}

void LookEditor::Open(SummonerAppearance& figure) {
    // Opening it twice keeps the first figure and what is being tried on.
    if (Owner().ActiveSelf()) return;
    figure_ = &figure;
    // Must come before StartAnew, which returns at once while this is inactive.
    Owner().SetActive(true);
    StartAnew();
}

void LookEditor::StartAnew() {
    if (!Owner().ActiveSelf()) return;
    hairType_ = Data::UserData::Instance().HairType;
    hairColor_ = Data::UserData::Instance().HairColor;
    _HairGrid->Fill<CardCell>(HAIR_STYLES, {this, &LookEditor::ShowHair});
    _HairColorGrid->Fill<CardCell>(ColorSet::Instance()->hairColor.size(),
                                   {this, &LookEditor::ShowHairColor});
}

void LookEditor::ShowHair(CardCell& cell, int style) {
    // Styles count from 0 but sprite names from 1: style 0 with Gender 0 is "m_01".
    const char* names = Data::UserData::Instance().Gender == 0 ? "m_{0:D2}" : "f_{0:D2}";
    const std::vector<Color>& colors = ColorSet::Instance()->hairColor;
    if (const Object* hair = cell.Owner().Find("Hair")) {
        hair->Get<Sprite>()->SetSpriteName(Format(names, style + 1));
        // A negative colour turns into a huge size_t and fails the test as well, leaving the
        // sprite's colour alone.
        if (const auto color = static_cast<size_t>(hairColor_); color < colors.size())
            hair->Get<Sprite>()->SetColor(colors[color]);
    }
    cell.Set(CardCell::Mark::Selected, style == hairType_);
}

void LookEditor::ShowHairColor(CardCell& cell, int color) {
    // The index needs no test, since the grid is filled with as many cells as there are colours.
    if (const Object* swatch = cell.Owner().Find("Colour"))
        swatch->Get<Sprite>()->SetColor(ColorSet::Instance()->hairColor[static_cast<size_t>(color)]);
    cell.Set(CardCell::Mark::Selected, color == hairColor_);
}

void LookEditor::OnClickHair(int style) {
    hairType_ = style;
    _HairGrid->Refresh();
    if (figure_) figure_->ChangeHair(style);
}

void LookEditor::OnClickHairColor(int color) {
    hairColor_ = color;
    _HairColorGrid->Refresh();
    // The hair cells are painted in the chosen colour, so they are redrawn too.
    _HairGrid->Refresh();
    if (figure_) figure_->ChangeHairColor(color);
}

void LookEditor::OnClickLookSubmit() {
    const Data::UserData& user = Data::UserData::Instance();
    const P_USER_CHANGE_CHAR look{hairType_, hairColor_};
    // An earlier answer that is still on its way tells of the old look.
    const HttpResult taken = [look](const std::string&) { Wear(look); };
    // The old look is copied here, before Wear below overwrites user, so a refusal can bring it
    // back.
    const HttpRefusal refused = [old = P_USER_CHANGE_CHAR{user.HairType, user.HairColor}] { Wear(old); };
    HttpManager::SendPost(look, LoadingOption::Full, taken, refused);
    Wear(look);
    // Not Close, which would call ChangeSkin on the figure as when nothing is taken.
    End();
}

void LookEditor::Close() {
    if (!Owner().ActiveSelf()) return;
    if (figure_) figure_->ChangeSkin();
    End();
}

void LookEditor::End() {
    // Hidden before closed is raised, so a listener already finds the editor inactive.
    Owner().SetActive(false);
    closed();
}

}  // namespace SummonerInfoUI
