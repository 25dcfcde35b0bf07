/*
 * Shows the shot face if there is one, else a card chosen by gender. It looks anew each frame, but
 * sets texture and sprite only when they differ.
 */
#include "ui/pieces/summoner_face.h"

#include "battle/look/face_picture.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(SummonerFace)

void SummonerFace::Refresh() {
    const TextureRef& face = FacePicture::shotFace;
    picture->Owner().SetActive(face != nullptr);
    if (picture->GetTexture() != face) picture->SetTexture(face);
    card->Owner().SetActive(!face);
    const char* newcomer = Data::UserData::Instance().Gender == 0 ? "ico_male" : "ico_female";
    if (card->SpriteName() != newcomer) card->SetSpriteName(newcomer);
}
