#pragma once

#include <string>
#include <vector>

#include "core/assets/asset_map.h"
#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Card;

// The root of a costume: it has its own hair styles, and a place for each kind of weapon.
class SummonerSkin : public Component {
public:
    // Numbers beyond the list are limited to it.
    void ChangeHair(int number);
    void ChangeHairColor(const Color& color);
    // Loads the model if need be; until it comes the hand is empty. A weapon that no row knows is the plain
    // sword.
    void ChangeWeapon(int weaponIdx);
    // It is still there, but in nobody's way.
    void PutWeaponAway();

    bool isChanged = false;  // the last change is complete, the weapon included

private:
    void AssetLoadComplete(const std::string& icon, bool isMissing);
    void ChangeWeaponModel(const TemplateRef& model);
    void LayWeaponDown();
    void AskAgain();

    Ref<Object> _SwordPos, _StaffPos, _BowPos;
    std::vector<Ref<Card>> _Hair;
    Ref<Object> _Weapon;
    int hairNumber_ = 0;
    int weaponIdx_ = 0;
    int kind_ = 0;            // of the weapon
    std::string weaponIcon_;  // mounted or on its way; what could not be had is forgotten
    bool isAway_ = false;
    AssetMapRef loaded_ = std::make_shared<AssetMap>();

    FIELDS(SummonerSkin, _SwordPos, _StaffPos, _BowPos, _Hair, _Weapon)
};
