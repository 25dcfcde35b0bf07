#pragma once

#include <array>
#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/tween/tween.h"
#include "screens/battlescene/capture/catch_feast.h"

class Sheet;
class Sprite;
class UnitModel;

// Face to face with a young creature, seen from close by: dishes fly to it, a basket is thrown over it,
// rocks, and holds or not. All of it is only to be seen and heard; when something comes and how it ends is
// the battle's matter.
class CatchStage : public Component {
public:
    // The camera comes close, with the moon of `glade` behind the creature.
    void Begin(Sheet& glade, UnitModel& summoner, UnitModel& young);
    void End();

    // One to three hearts say how well it likes the dish.
    void Feed(const std::string& atlas, const std::string& dish, int hearts);
    void Throw();
    // It has not held.
    void BreakOut();
    void Celebrate(const std::string& line, CatchFeast::Length length);
    CatchFeast* Feast() const { return _Feast.get(); }

private:
    void ShowHeart(int number);
    void Land();
    void HopIn();
    void CloseBasket();
    void Rock(int number);
    void HideProps();

    Ref<Object> _Place;  // the creature's foot
    Ref<Object> _Basket, _Cloth, _Swing, _Crumbs;
    Ref<Sprite> _Dish;
    std::array<Ref<Object>, 3> _Stars, _Hearts;
    Ref<CatchFeast> _Feast;
    SoundRef _RockSound;

    Ref<Sheet> glade_;
    Ref<UnitModel> young_;
    Vec3 place_{0}, size_{1};  // of the creature while it stands free
    Tween course_, hop_;

    FIELDS(CatchStage, _Place, _Basket, _Cloth, _Swing, _Crumbs, _Dish, _Stars, _Hearts, _Feast, _RockSound)
};
