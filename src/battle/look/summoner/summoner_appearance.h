#pragma once

#include <optional>
#include <vector>

#include "battle/look/summoner/summoner_look.h"
#include "battle/look/summoner/summoner_skin.h"

class Camera;

// The outside of a summoner's body: costume, hair and weapon. Left alone it looks like the player. It also
// takes the player's portrait, which every picture of the player's face shows.
class SummonerAppearance : public Component {
public:
    void ChangeSkin(const SummonerLook& look);
    void ChangeSkin() { ChangeSkin(SummonerLook::OfPlayer()); }
    // Somebody else; told before the body is first seen.
    void SetSkinData(const SummonerLook& look) { other_ = look; }

    // Tries other hair on, until the next ChangeSkin.
    void ChangeHair(int number);
    void ChangeHairColor(int colorNumber);

    // A portrait is wanted as soon as the present look is complete.
    bool isMakeShot = false;

    void Created() override;
    void Started() override;
    void AfterFrame() override;

private:
    bool MakeShot() const;
    void Colour(int colorNumber);

    std::vector<TemplateRef> _SkinList;
    Ref<SummonerSkin> _Skin;
    Ref<Camera> _ShotCamera;
    int skinIdx_ = 0;
    SummonerLook look_;
    std::optional<SummonerLook> other_;
    std::string model_;  // the layout that it came from

    FIELDS(SummonerAppearance, _SkinList, _Skin, _ShotCamera)
};
