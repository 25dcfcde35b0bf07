#include "screens/arena/fight/fighters.h"

#include "battle/look/summoner/summoner_appearance.h"
#include "data/arena/colosseum_manager.h"
#include "data/arena/colosseum_user_data.h"
#include "data/model/user_data.h"
#include "ui/pieces/stage/model_stage.h"

namespace ColosseumUI {

namespace {

// Both fight just now, so their models are at hand.
SummonerAppearance* Stand(ModelStage& stage, int gender, const char* foot) {
    const TemplateRef figure = Template::Find(SummonerLook::Body(gender));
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
