/*
 * Turns touches and the summoner's nearness into calls on the scene. Entering a trigger sets
 * isNear_, and Frame then waits until the scene's CanMeet allows a meeting before it acts by
 * _ObjectType. isDealtWith_ lets one approach count once, until she enters anew or touches the
 * object.
 */
#include "screens/world/tutorial/tutorial_object_trigger.h"

#include <utility>

#include "engine/scene/object.h"
#include "engine/stage/world/collider.h"
#include "screens/world/tutorial/tutorial_scene.h"

COMPONENT(TutorialMap)
COMPONENT(TutorialObjectTrigger)

void TutorialMap::Created() {
    // With the colliders below it off, a touch isn't caught by what stands on the ground.
    for (Object* child : Owner().Children())
        for (Collider* body : child->GetAllBelow<Collider>(true)) body->SetEnabled(false);
}

void TutorialMap::OnTouchPress(bool down) {
    auto* scene = Owner().GetAbove<TutorialScene>();
    if (scene && !down && Touch::Current().isLifted) scene->OnMapClick(Collider::TouchedPoint());
}

void TutorialObjectTrigger::SetMonster(RowRef<JsonData::TutoYoungData> young,
                                       RowRef<JsonData::TutoPetData> pet) {
    _ObjectType = ObjectType::Monster;
    youngData_ = std::move(young);
    petData_ = std::move(pet);
}

void TutorialObjectTrigger::OnTriggerEnter(Object&) {
    isNear_ = true;
    isDealtWith_ = false;
}

void TutorialObjectTrigger::OnTriggerLeave(Object&) {
    isNear_ = false;
}

void TutorialObjectTrigger::Hidden() {
    isNear_ = false;
}

void TutorialObjectTrigger::ShowNextMark() const {
    const Object* way = Owner().Parent();
    // The marks light up in the order of the children, so that order is the way itself.
    const size_t next = Owner().ChildIndex() + 1;
    if (way && next < way->ChildCount()) way->Child(next).SetActive(true);
}

void TutorialObjectTrigger::Frame() {
    auto* scene = isNear_ && !isDealtWith_ ? Owner().GetAbove<TutorialScene>() : nullptr;
    if (!scene || !scene->CanMeet()) return;
    // Set before the cases, so a meeting that is turned down below isn't tried again in the next
    // frame. The wish of a touch is used up here as well.
    isDealtWith_ = true;
    const bool isWanted = std::exchange(isWanted_, false);
    switch (_ObjectType) {
        case ObjectType::Portal:
            if (scene->IsOnlyPassing(Owner())) return;
            return scene->InitChoicePanel();
        case ObjectType::Monster:
            if (scene->IsOnlyPassing(Owner()) || (!isWanted && !scene->IsWalking())) return;
            scene->StartBattle(youngData_, petData_);
            // Comes after StartBattle, which is given this object's own rows.
            return Owner().Destroy();
        case ObjectType::MapMaker:
            ShowNextMark();
            return Owner().SetActive(false);
        case ObjectType::MapMakerEnd:
            Owner().SetActive(false);
            return scene->MapGuidEnd();
    }
}

void TutorialObjectTrigger::OnTouchPress(bool down) {
    // From afar this stays false, and the creature is then met by walking up to it.
    isWanted_ = isNear_;
    isDealtWith_ = false;
    auto* scene = Owner().GetAbove<TutorialScene>();
    if (scene && !down && Touch::Current().isLifted) scene->GoTo(Owner());
}
