#include "screens/world/zone/zone_summoner_info.h"

#include <algorithm>
#include <vector>

#include "battle/look/unit_model.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/screen.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/model/card.h"
#include "engine/time/clock.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/world/walk/follow_pet.h"
#include "screens/world/walk/see_through.h"
#include "screens/world/zone/boss_price.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "ui/notices/toast_message.h"
#include "ui/screen_hooks.h"

COMPONENT(ZoneSummonerInfo)

namespace {

std::vector<const ZoneSummonerInfo*>& Plates() {
    static std::vector<const ZoneSummonerInfo*> plates;
    return plates;
}

// Of a picture that stands on the map, without its sides.
Rect MiddleOf(const Object& thing, const Camera& camera) {
    constexpr float SIDE = 0.15f;
    const Card* card = thing.GetBelow<Card>();
    const auto place = card ? SeeThrough::PlaceOf(*card, camera) : std::nullopt;
    if (!place) return {};
    const Vec2 side(place->Size().x * SIDE, 0);
    return {place->min + side, place->max - side};
}

}  // namespace

bool IsBelowWidget(const Rect& place) {
    const Vec2 corners[] = {place.min, place.max, {place.min.x, place.max.y}, {place.max.x, place.min.y}};
    return std::ranges::any_of(Touch::OnSeenWidgets(), [&](const Rect& taken) {
        return std::ranges::any_of(corners, [&](Vec2 corner) { return taken.Contains(corner); });
    });
}

bool IsBelowWidget(const UnitModel& figure) {
    constexpr float DISC = 0.1f;  // below the foot, of the figure's height
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return false;
    Rect place = SeeThrough::PlaceOf(figure, *camera);
    place.min.y -= place.Size().y * DISC;
    return IsBelowWidget(place);
}

ZoneSummonerInfo* ZoneSummonerInfo::Make(Object& panel, const UnitModel& summoner, const std::string& nick,
                                         const std::string& mark) {
    const TemplateRef source = LoadedBundles::FindTemplate("ZSummonerInfo");
    auto* made = source ? Object::Instantiate(*source, &panel).Get<ZoneSummonerInfo>() : nullptr;
    if (made) made->Init(summoner, nick, mark);
    return made;
}

void ZoneSummonerInfo::Init(const UnitModel& summoner, const std::string& nick, const std::string& mark) {
    summoner_ = &summoner;
    _Follow->SetTarget(&summoner.GetHudPos());
    _NickName->SetText(nick);
    _Mark->SetSpriteName(mark);
    _Mark->Owner().SetActive(!mark.empty());
    SetBattle(false);
}

void ZoneSummonerInfo::SetBattle(bool isBattle) {
    _BattleMark->SetActive(isBattle);
    constexpr float ROOM = 24;
    _Row->Reposition();
    _Plate->SetWidth(_Row->Bounds().Size().x + ROOM);
}

void ZoneSummonerInfo::Shown() {
    Plates().push_back(this);
    // Until it is known that it covers nobody's, and lies below nothing.
    _Follow->Owner().Get<Panel>()->SetAlpha(0);
    isBelow_ = true;
}

void ZoneSummonerInfo::Hidden() {
    std::erase(Plates(), this);
}

bool ZoneSummonerInfo::IsCovered() const {
    if (isAway_ || isBelow_) return true;
    const Camera* camera = Camera::Seeing(0);
    if (!camera || !summoner_ || !ZoneScene::current) return false;
    const Eye eye = camera->GetEye();
    const float distance = eye.Distance(summoner_->Owner().WorldPosition());
    const Rect place = PlaceOnScreen(*_Plate);
    if (ToastMessage::Hides(place) || ScreenHooks::IsBelowBubble(place) ||
        !ZoneScene::current->GetBossPrice().Place().Within(place).IsEmpty())
        return true;
    // It has faded when the plates of two who walk meet.
    constexpr float SOON = 10 * Screen::UNITS_PER_PIXEL;
    const Rect near{place.min - SOON, place.max + SOON};
    const Panel& own = *_Follow->Owner().Get<Panel>();
    bool isEarlier = true;  // of two side by side, who came first keeps the name
    for (const ZoneSummonerInfo* other : Plates()) {
        if (other == this) isEarlier = false;
        if (other == this || !other->summoner_ || PlaceOnScreen(*other->_Plate).Within(near).IsEmpty())
            continue;
        const int depth = other->_Follow->Owner().Get<Panel>()->Depth();
        const float theirs = eye.Distance(other->summoner_->Owner().WorldPosition());
        if (depth > own.Depth() ||
            (depth == own.Depth() && (theirs < distance || (theirs == distance && isEarlier))))
            return true;
    }
    const Zone* zone = ZoneScene::current->GetZone();
    if (!zone) return false;
    const auto isOn = [&](const Rect& thing) { return !thing.Within(place).IsEmpty(); };
    Object* boss = zone->GetBoss();
    return (boss && boss->IsShown() && isOn(SeeThrough::PlaceOf(UnitModel::Of(*boss), *camera))) ||
           std::ranges::any_of(zone->GetGates(),
                               [&](const Object* gate) { return isOn(MiddleOf(*gate, *camera)); });
}

bool ZoneSummonerInfo::IsBehindTree() const {
    const Camera* camera = Camera::Seeing(0);
    const Zone* zone = ZoneScene::current->GetZone();
    return camera && zone && summoner_ &&
           zone->Trees().Hides(summoner_->Owner().WorldPosition(), SeeThrough::PlaceOf(*summoner_, *camera));
}

bool ZoneSummonerInfo::IsOwnBeforeOthers() const {
    constexpr float BESIDE = 2.5f;  // whoever is nearer, as the own pet, stands below the plate
    const Camera* camera = Camera::Seeing(0);
    const Zone* zone = ZoneScene::current->GetZone();
    if (!camera || !zone || !summoner_ || zone->GetSummoner() != summoner_.get()) return false;
    const Rect place = PlaceOnScreen(*_Plate);
    const Vec3 here = summoner_->Owner().WorldPosition();
    const auto covers = [&](const UnitModel* other) {
        return other && glm::distance(other->Owner().WorldPosition(), here) > BESIDE &&
               !SeeThrough::PlaceOf(*other, *camera).Within(place).IsEmpty();
    };
    return std::ranges::any_of(Plates(),
                               [&](const ZoneSummonerInfo* each) { return covers(each->summoner_.get()); }) ||
           std::ranges::any_of(zone->Owner().GetAllBelow<FollowPet>(),
                               [&](const FollowPet* pet) { return covers(pet->Figure()); });
}

void ZoneSummonerInfo::AfterFrame() {
    constexpr float SECONDS = 0.15f;
    constexpr float BELOW = 24 * Screen::UNITS_PER_PIXEL;  // a letter: it has faded when it gets there
    if (ZoneScene::current && ZoneScene::current->IsTimeToGiveWay()) {
        const Rect place = PlaceOnScreen(*_Plate);
        isBelow_ =
            IsBelowWidget({place.min, place.max + Vec2(0, BELOW)}) || IsBehindTree() || IsOwnBeforeOthers();
    }
    auto& panel = *_Follow->Owner().Get<Panel>();
    const float change = Time::Delta() / (IsCovered() ? -SECONDS : SECONDS);
    panel.SetAlpha(std::clamp(panel.Alpha() + change, 0.0f, 1.0f));
}
