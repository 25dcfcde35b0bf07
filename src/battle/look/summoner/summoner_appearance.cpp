/*
 * Dresses a summoner's body and takes the portrait when one is wanted. Started chooses the look,
 * somebody else's if SetSkinData has given one and otherwise the player's, and ChangeSkin passes
 * it on to the costume. A weapon may still have to load, so AfterFrame waits for the costume's
 * isChanged before it calls MakeShot.
 */
#include "battle/look/summoner/summoner_appearance.h"

#include <algorithm>

#include "battle/ground/battle_color.h"
#include "battle/look/face_picture.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/scene/layers.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"

COMPONENT(SummonerAppearance)

void SummonerAppearance::Created() {
    model_ = Owner().Name();
}

void SummonerAppearance::Started() {
    ChangeSkin(other_ ? *other_ : SummonerLook::OfPlayer());
}

void SummonerAppearance::ChangeSkin(const SummonerLook& look) {
    look_ = look;
    // Keeps the two in step, so that a Started still to come does not bring the earlier look back.
    if (other_) other_ = look;
    const int last = std::max(static_cast<int>(_SkinList.size()) - 1, 0);
    const int skin = std::clamp(look.skin, 0, last);
    // skinIdx_ starts at 0, so the costume the body came with counts as number 0. With an empty
    // list `skin` is 0 as well, and the list is not touched.
    if (skin != skinIdx_ && _SkinList[static_cast<size_t>(skin)]) {
        if (_Skin) {
            _Skin->Owner().SetActive(false);
            _Skin->Owner().Destroy();
        }
        Object& costume = Object::Instantiate(*_SkinList[static_cast<size_t>(skin)], &Owner());
        // MakeShot needs this: it sets the layer of its body before the costume is made.
        costume.SetLayer(Owner().Layer());
        _Skin = costume.Get<SummonerSkin>();
        skinIdx_ = skin;
    }
    if (!_Skin) return;
    // Has to come before ChangeWeapon, which sets it again at once if the weapon is already there.
    _Skin->isChanged = false;
    _Skin->ChangeHair(look.hairType);
    // Colours the style that is showing, so it follows ChangeHair.
    Colour(look.hairColor);
    _Skin->ChangeWeapon(look.weapon);
}

void SummonerAppearance::Colour(int colorNumber) {
    const std::vector<Color>& colors = BattleColors::hairColor;
    if (!_Skin || colors.empty()) return;
    const int last = static_cast<int>(colors.size()) - 1;
    _Skin->ChangeHairColor(colors[static_cast<size_t>(std::clamp(colorNumber, 0, last))]);
}

void SummonerAppearance::ChangeHair(int number) {
    look_.hairType = number;
    if (_Skin) _Skin->ChangeHair(number);
    Colour(look_.hairColor);
}

void SummonerAppearance::ChangeHairColor(int colorNumber) {
    look_.hairColor = colorNumber;
    Colour(colorNumber);
}

void SummonerAppearance::AfterFrame() {
    if (!isMakeShot || !_Skin || !_Skin->isChanged) return;
    // While MakeShot returns false both flags stay set, and the next frame tries again.
    if (MakeShot()) isMakeShot = _Skin->isChanged = false;
}

// A second body stands where no other camera looks, just for the picture. False while its own pictures are
// still being loaded.
bool SummonerAppearance::MakeShot() const {
    constexpr int SIZE = 128;
    const TemplateRef source = LoadedBundles::FindTemplate(model_);
    // Without a template there is nothing to wait for, so the wish for a portrait is dropped.
    if (!source) return true;
    bool isDone = true;
    Object& body = Object::Instantiate(*source);
    body.SetPosition({1000, 1000, 0});
    body.SetLayer(Layers::Number("MiniMap"));
    auto* model = body.Get<SummonerAppearance>();
    if (model && model->_ShotCamera) {
        SummonerLook bare = look_;
        bare.weapon = 0;  // nothing that would have to be loaded
        model->ChangeSkin(bare);
        if (model->_Skin) model->_Skin->PutWeaponAway();  // it is as high as the face
        // Drawing into the same texture again lets pictures that already hold it show the new
        // face.
        const TextureRef face =
            FacePicture::shotFace ? FacePicture::shotFace : Texture::MakeTarget(SIZE, SIZE);
        model->_ShotCamera->SetTarget(face);
        isDone = model->_ShotCamera->Render();
        // A new texture is handed out only after a complete render, so no half-drawn face is
        // shown.
        if (isDone) FacePicture::shotFace = face;
    }
    body.Destroy();
    return isDone;
}
