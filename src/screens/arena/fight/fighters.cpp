/*
 * Dresses the figures that present an arena fight: single pets, teams in two rows, and the two
 * summoners on their stages. The player's summoner comes from UserData, the opponent's from the
 * enemyData of ColosseumManager, which has to be set before ShowFighters runs, or the opponent's
 * stage is left as it was.
 */
#include "screens/arena/fight/fighters.h"

#include "battle/look/summoner/summoner_appearance.h"
#include "data/arena/colosseum_manager.h"
#include "data/arena/colosseum_user_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/stage/model_stage.h"

namespace ColosseumUI {

COMPONENT(BannerPet)
COMPONENT(BannerRows)

void BannerPet::Show(const PetData& pet) {
    const bool isOwn = pet.controlType == Data::ControlType::Player;
    _Figure->SetSpriteName(std::to_string(pet.model_idx));
    _Figure->Owner().SetScale({isOwn ? -1 : 1, 1, 1});  // towards the others
    _Foot->SetSpriteName(isOwn ? "foot_own" : "foot_enemy");
    _Level->SetText(Format("Lv.{0}", pet.level()));
}

Rect BannerRows::Place(const std::vector<Object*>& children) {
    // The row behind takes the odd one. Five children make three behind at places -1, 0, 1 and two
    // in front at -0.5, 0.5, which are the gaps.
    const size_t behind = (children.size() + 1) / 2;
    for (size_t i = 0; i < children.size(); ++i) {
        const bool isBehind = i < behind;
        const auto inRow = static_cast<float>(isBehind ? behind : children.size() - behind);
        const float place = static_cast<float>(isBehind ? i : i - behind) - (inRow - 1) / 2;
        children[i]->SetPosition({place * width, isBehind ? height / 2 : -height / 2, 0});
    }
    // The row behind is at least as long as the other, so it gives the width. The rows' centres
    // lie one height apart, which makes two heights in all.
    return Rect::Around(Vec2(0), {width * static_cast<float>(behind), height * 2});
}

namespace {

// Both fight just now, so their models are at hand.
SummonerAppearance* Stand(ModelStage& stage, int gender, const char* foot) {
    const TemplateRef figure = Template::Find(SummonerLook::Body(gender));
    // Without a template the stage keeps its foot and figure, and the caller gets null.
    if (!figure) return nullptr;
    auto* look = stage.Show(*figure).Get<SummonerAppearance>();
    stage.SetFoot(foot);
    return look;
}

}  // namespace

void ShowFighters(ModelStage& player, ModelStage& opponent) {
    Stand(player, Data::UserData::Instance().Gender, "own");
    const auto& rival = Colosseum::ColosseumManager::Instance().enemyData;
    if (!rival) return;
    if (SummonerAppearance* look = Stand(opponent, rival->Gender, "enemy"))
        look->SetSkinData(SummonerLook::Of(rival->equipItem, rival->HairType, rival->HairColor));
    opponent.Face(true);
}

}  // namespace ColosseumUI
