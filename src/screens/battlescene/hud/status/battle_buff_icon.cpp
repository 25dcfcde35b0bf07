/*
 * Shows a unit's conditions as a pool of icons that hang at a point in the world. Init fixes where
 * they hang and must come before the first SetBuffIcon, which fills the icons from the unit's
 * conditions and lets newcomers flash. AfterFrame then moves the point along with the camera,
 * while Place arranges the visible icons in a column, or in a row when they lie over the life bar.
 */
#include "screens/battlescene/hud/status/battle_buff_icon.h"

#include <algorithm>
#include <array>
#include <utility>

#include "battle/ground/battle_field.h"
#include "battle/ground/battle_places.h"
#include "battle/look/buff_looks.h"
#include "battle/look/unit_model.h"
#include "battle/units/target_base.h"
#include "data/model/pets/pet_data.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/model/card.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/tween.h"

COMPONENT(BuffIcon)
COMPONENT(BattleBuffIcon)

namespace {

// Right behind her, or right before her.
bool IsNextToSummoner(const TargetBase& unit) {
    constexpr size_t BEHIND = MapData::summonerTileNum - 1;
    constexpr size_t BEFORE = MapData::summonerTileNum - MapData::tileCountW;
    const Data::ControlType side = unit.GetState().controlType;
    BattleField* battle = BattleField::current;
    if (!battle || !battle->GetPlayerMgr(side)) return false;
    const auto& places = side == Data::ControlType::Player ? battle->places.player : battle->places.enemy;
    // Half a ROW of tolerance: the unit counts as being there without standing exactly on the
    // place.
    return std::ranges::any_of(std::array{BEHIND, BEFORE}, [&](size_t place) {
        return glm::distance(places[place], unit.Owner().WorldPosition()) < BattlePlaces::ROW / 2;
    });
}

}  // namespace

void BuffIcon::Show(const BuffIconStr& look) {
    constexpr float PALEST = 0.75f;  // good and bad can still be told apart
    bg->SetSpriteName(std::string(look.bg));
    // An alpha of 0.5 is drawn as 0.75, while 0.9 stays as it is.
    bg->SetColor(Color(1, 1, 1, std::max(look.alpha, PALEST)));
    icon->SetSpriteName(look.icon);
}

void BuffIcon::Flash() {
    constexpr float LARGE = 1.6f, SHRINKS = 0.25f, SHINES = 0.4f;
    Owner().SetScale(Vec3(LARGE));
    Tween(*this).ScaleTo(Vec3(1), SHRINKS).Ease(Ease::OutQuad);
    _Glow->Owner().SetActive(true);
    Tween(*_Glow)
        .Value(1, 0, SHINES, [this](float alpha) { _Glow->SetAlpha(alpha); })
        .Then({this, [this] { _Glow->Owner().SetActive(false); }});
}

// A flash may have been cut short. As the icons are used again, one could otherwise come back too
// large or with its ring still lit.
void BuffIcon::Hidden() {
    Owner().SetScale(Vec3(1));
    _Glow->Owner().SetActive(false);
}

void BattleBuffIcon::Init(const TargetBase& unit) {
    const auto* pet = dynamic_cast<const PetData*>(&unit.GetState());
    const BattlePlaces::Room& room = pet ? BattlePlaces::RoomOf(*pet) : BattlePlaces::SUMMONER;
    const float back = unit.GetState().controlType == Data::ControlType::Player ? -1 : 1;
    body_ = &unit.Model();
    foot_ = unit.Owner().WorldPosition();
    constexpr float HAIR = 0.65f;  // a summoner's robe is wider than her head
    const float width = pet ? SizeOfCards(body_->Owner(), false).x * body_->Owner().Scale().x : HAIR;
    // Kept as a way to the side and up in the picture; AfterFrame turns it into a point in the
    // world.
    way_ = room.BehindTheHead(back, width);
    isOverBar_ = pet && IsNextToSummoner(unit);
    // SetBar may have raised the place for the unit shown before.
    _Place->SetOffset({0, 0});
    // Needs foot_, way_, body_ and isOverBar_ from above. Called here so that the icons do not
    // appear at an old place first.
    AfterFrame();
    Owner().SetActive(true);
    shown_.clear();
    isNew_ = true;
}

void BattleBuffIcon::SetBar(Vec2 top) {
    if (isOverBar_) _Place->SetOffset(top);
}

void BattleBuffIcon::AfterFrame() {
    if (isOverBar_) return _Place->SetPoint(foot_);
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return;
    // The way is laid along the camera's own axes, so the icons stay beside the head however the
    // camera is turned. They start from foot_, which is taken in Init, and so do not follow a unit
    // that walks off.
    const Eye eye = camera->GetEye();
    const Vec2 way = way_ * (body_ ? body_->Growth() : 1);
    _Place->SetPoint(foot_ + eye.right * way.x + eye.up * way.y);
}

void BattleBuffIcon::SetBuffIcon(const TargetBase& target) {
    BuffIcons entries;
    BuffLooks::AddBuffCondition(entries, target._Conditions.items, false);
    BuffLooks::AddBuffCondition(entries, target._PassiveConditions.items, false);
    std::vector<std::string> names;
    for (const BuffIconData& entry : entries) {
        const BuffIconStr look = BuffLooks::GetBuffIconStr(entry, target.GetState());
        if (look.icon.empty()) continue;
        // names.size() is also the next free slot. Entries without a picture are skipped before
        // this, so no gap arises: of three entries whose second has none, the first and third take
        // slots 0 and 1.
        if (names.size() == icons_.size())
            icons_.emplace_back(Object::Instantiate(*icon, &Owner()).Get<BuffIcon>());
        BuffIcon* slot = icons_[names.size()].get();
        slot->Owner().SetActive(true);
        slot->Show(look);
        // Compared by name and not by slot: a condition that only moves up because another has
        // ended does not flash.
        if (!isNew_ && std::ranges::find(shown_, look.icon) == shown_.end()) slot->Flash();
        names.push_back(look.icon);
    }
    for (size_t i = names.size(); i < icons_.size(); ++i) icons_[i]->Owner().SetActive(false);
    shown_ = std::move(names);
    isNew_ = false;
    Reposition();
}

Rect BattleBuffIcon::Place(const std::vector<Object*>& children) {
    constexpr float STEP = 32;
    // Counted as two at least, so that the division below is never by zero.
    const float last = static_cast<float>(std::max<size_t>(children.size(), 2) - 1);
    // Two icons stand 32 apart, three 31 and four about 20.7, which is less than SIZE; the column
    // thus never grows beyond HEIGHT.
    const float step = std::min(STEP, (HEIGHT - SIZE) / last);
    if (isOverBar_) {
        // Centred on the place: three icons lie at -31, 0 and 31.
        const float first = -step * static_cast<float>(children.size() - 1) / 2;
        for (size_t i = 0; i < children.size(); ++i)
            children[i]->SetPosition({first + step * static_cast<float>(i), SIZE / 2, 0});
        // The whole room is given back, however many icons there are, so the bounds do not change
        // with their number.
        return {{-HEIGHT / 2, 0}, {HEIGHT / 2, SIZE}};
    }
    for (size_t i = 0; i < children.size(); ++i)
        children[i]->SetPosition({0, -SIZE / 2 - step * static_cast<float>(i), 0});
    return {{-SIZE / 2, -HEIGHT}, {SIZE / 2, 0}};
}
