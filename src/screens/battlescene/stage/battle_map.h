#pragma once

#include <vector>

#include "battle/ground/battle_places.h"
#include "engine/draw/picture/atlas.h"
#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/touch/touch.h"

class Card;
class Collider;

// A cell of the board as it lies on the ground. It is seen only while somebody chooses a place or a target.
class PetFootboard : public Component, public TouchListener {
public:
    void Init(Data::ControlType controlType, int number);
    // The same cell for the rules; null while there is no battle.
    BoardCell* GetCell() const;

    void ShowSummon(bool isShown);  // when it is free
    void ShowSelect();              // when somebody stands on it
    void Show() { SetVisible(true); }
    void Hide() { SetVisible(false); }

    void OnTouchClick() override;

private:
    void SetVisible(bool isVisible);
    void SetLook(const char* sprite, float scale);

    Data::ControlType controlType_{};
    int number_ = -1;
    Ref<Card> _Background;
    Ref<Card> _Glow;  // while the picked pet can come here; golden where the team has it
    Ref<Collider> _Collider;

    FIELDS(PetFootboard, _Background, _Glow, _Collider)
};

// The two boards, each around its own area of the ground.
class BattleMap : public Component {
public:
    BattlePlaces Places() const;
    Object* GetCenterPos() const { return _CenterPos.get(); }

    void ShowSummon(bool isShown);  // the player's free cells
    void ShowSelect(Data::ControlType side);
    void HideAllBoard();

    void Created() override;
    void Frame() override;

private:
    std::vector<Ref<PetFootboard>> Build(Data::ControlType side, Object& area) const;

    Ref<Object> _PlayerArea, _EnemyArea;  // parents of the cells
    Ref<Object> _CenterPos;
    TemplateRef _PetFootboard;
    std::vector<Ref<PetFootboard>> playerPetFootboardList_, enemyPetFootboardList_;
    AtlasRef effects_;
    float growth_ = 1;

    FIELDS(BattleMap, _PlayerArea, _EnemyArea, _CenterPos, _PetFootboard)
};
