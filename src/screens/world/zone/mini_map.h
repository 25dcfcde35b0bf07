#pragma once

#include <array>

#include "engine/record/fields.h"
#include "engine/scene/object.h"

class Camera;
class TextureView;
class Zone;

// The small map of a field: its ground, taken once, and the marks that move over it. The summoner walks to
// what is touched there.
class MiniMap : public Component {
public:
    void Watch(const Ref<Zone>& zone) { zone_ = zone; }

    void Started() override;
    void AfterFrame() override;

private:
    void TakeShot();
    static void Mark(Ref<Object>& mark, const Object* place);
    void OnTouch();

    Ref<Camera> _MiniMapCamera;
    Ref<TextureView> _MapShot, _MiniMapTex;
    Ref<Object> _SummonerMark, _BossMark, _BossStageMark, _PrevPortalMark;
    Ref<Zone> zone_;
    bool isTaken_ = false;

    FIELDS(MiniMap, _MiniMapCamera, _MapShot, _MiniMapTex, _SummonerMark, _BossMark, _BossStageMark,
           _PrevPortalMark)
    ACTIONS(MiniMap, OnTouch)
};
