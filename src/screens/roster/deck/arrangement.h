#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/toolkit/touch/touch.h"

class Label;
class ModelStage;
class PetData;
class Sprite;
namespace Data {
struct sentry_slots;
}

namespace DeckUI {

// A place of the team's board: who stands there and as which one they entered, or where a pet can go, and
// what the team's circle does for whoever stands there.
class ArrangementItem : public Component {
public:
    void Init(int slotNumber);
    void ShowPet(std::shared_ptr<PetData> pet, int entry);
    void ShowAdd(bool isShown);
    // Empty: the circle does not reach it.
    void SetAreaSkillText(const std::string& text);
    const std::shared_ptr<PetData>& Pet() const { return pet_; }
    // Lies over the figure.
    TouchArea& Touched() const { return *_Touched; }
    // Whoever stands there follows a finger, and stands there again.
    void Lift();
    void Follow(Vec2 way);
    void PutBack();

private:
    void ShowGround();
    void MakeRoomForText();

    int slotNumber_ = 0;
    Vec3 laidOutAt_{0}, textLaidOutAt_{0};
    std::shared_ptr<PetData> pet_;
    Vec3 home_{0};  // of the figure
    Ref<Sprite> _Ground, _Area;
    Ref<ModelStage> _Figure;
    Ref<Object> _AddMark, _EntryMark;
    Ref<Label> _EntryNumber, _AreaText;
    Ref<Object> _Lifted;
    Ref<TouchArea> _Touched;

    FIELDS(ArrangementItem, _Ground, _Area, _Figure, _AddMark, _EntryMark, _EntryNumber, _AreaText, _Lifted,
           _Touched)
};

// The team's board as it stands in battle: the front at the right, and in it place 1 at the far end. Who
// stands there can be dragged to another place, or out.
class Arrangement : public Component {
public:
    Event<int> touched;  // by the number of the place, from 1
    Event<int, int> moved;
    Event<int> takenOut;

    void Show(const Data::sentry_slots& tab);
    void Clear();
    // While a pet looks for its place.
    void ShowAdd(bool isShown);
    // 0: none.
    int PlaceUnderFinger() const;

    void Created() override;

private:
    void MakeDraggable(ArrangementItem& place, int number);
    void Drop(ArrangementItem& place, int number);

    std::vector<Ref<ArrangementItem>> _ArrangementItems;  // in the order of their numbers

    FIELDS(Arrangement, _ArrangementItems)
};

}  // namespace DeckUI
