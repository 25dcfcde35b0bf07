/*
 * Draws the ground of a map once into one texture, then turns the same camera to a second texture
 * and to the layer of the marks, so the ground need not be drawn again. After a frame the marks
 * are put where the zone's things stand. A touch goes the other way, from the picture through the
 * camera to a place in the world, which the zone then walks to or seeks out.
 */
#include "screens/world/zone/mini_map.h"

#include "battle/look/unit_model.h"
#include "engine/draw/screen.h"
#include "engine/scene/layers.h"
#include "engine/stage/camera/camera.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/world/zone/zone.h"

COMPONENT(MiniMap)

namespace {

constexpr int SIZE = 256;

}  // namespace

void MiniMap::Started() {
    TakeShot();
}

// Tried again while pictures of the ground are still being loaded.
void MiniMap::TakeShot() {
    // Kept between tries, so a Render that fails does not cost a new texture the next time.
    if (!_MapShot->GetTexture()) _MapShot->SetTexture(Texture::MakeTarget(SIZE, SIZE));
    _MiniMapCamera->SetTarget(_MapShot->GetTexture());
    isTaken_ = _MiniMapCamera->Render();
    if (!isTaken_) return;
    _MiniMapTex->SetTexture(Texture::MakeTarget(SIZE, SIZE));
    _MiniMapCamera->SetTarget(_MiniMapTex->GetTexture());
    _MiniMapCamera->SetLayerMask(Layers::Mask("MiniMap"));
    _MiniMapCamera->SetEnabled(true);
}

void MiniMap::Mark(Ref<Object>& mark, const Object* place) {
    if (!mark) return;
    // What has gone from the map does not come back to it.
    if (place) return mark->SetWorldPosition(place->WorldPosition());
    mark->SetActive(false);
    mark = nullptr;
}

void MiniMap::OnTouch() {
    constexpr float THUMB = 7;  // steps around a mark that mean what it stands for
    if (!zone_) return;
    const Vec2 share = PointOn(_MapShot->Owner(), Touch::Current().place) / _MapShot->Size() * 2.0f;
    Vec3 place = _MiniMapCamera->RayAt(share * Vec2(Screen::Aspect(), 1)).start;
    place.y = 0;
    const Object* meant = nullptr;
    // The limit is also the first record: a thing 7 or more steps off is passed over, and a
    // missing one is given just that distance. Of two at 6 and 4 steps the one at 4 is meant.
    float nearest = THUMB;
    for (const Object* thing : {zone_->GetBossPos(), zone_->GetBossStagePos(), zone_->GetPrevPortalPos()}) {
        const float distance = thing ? glm::distance(thing->WorldPosition(), place) : THUMB;
        if (distance >= nearest) continue;
        nearest = distance;
        meant = thing;
    }
    meant ? zone_->SeekOut(*meant) : zone_->WalkTo(place);
}

void MiniMap::AfterFrame() {
    if (!isTaken_) TakeShot();
    if (!zone_) return;
    Mark(_BossMark, zone_->GetBossPos());
    Mark(_BossStageMark, zone_->GetBossStagePos());
    Mark(_PrevPortalMark, zone_->GetPrevPortalPos());
    if (!zone_->GetSummoner()) return;
    constexpr float ABOVE = 5;  // all other marks
    const Object& summoner = zone_->GetSummoner()->Owner();
    _SummonerMark->SetWorldPosition(summoner.WorldPosition() + Vec3(0, ABOVE, 0));
    _SummonerMark->SetWorldRotation(summoner.WorldRotation());
}
