#pragma once

#include "engine/draw/picture/texture.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Sprite;
class TextureView;

// The player's summoner, wherever one looks out of a frame: <Use layout="SummonerFace"/>. Until there is a
// picture of it, the card of a newcomer stands there.
class SummonerFace : public Component {
public:
    void Shown() override { Refresh(); }
    void Frame() override { Refresh(); }

private:
    void Refresh();

    Ref<TextureView> picture;
    Ref<Sprite> card;

    FIELDS(SummonerFace, picture, card)
};
