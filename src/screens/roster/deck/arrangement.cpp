#include "screens/roster/deck/arrangement.h"

#include "battle/skills/guild_skill.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/items/tooltip/item_tooltip.h"
#include "ui/pets/pet_hold.h"
#include "ui/pieces/stage/model_stage.h"

namespace DeckUI {

COMPONENT(Arrangement)
COMPONENT(ArrangementItem)

void ArrangementItem::Init(int slotNumber) {
    slotNumber_ = slotNumber;
    laidOutAt_ = Owner().Position();
    textLaidOutAt_ = _AreaText->Owner().Position();
    ShowGround();
}

// The larger letters of a narrow screen need places that stand further apart; they hang lower there, too, so
// that two lines leave the feet free.
void ArrangementItem::MakeRoomForText() {
    constexpr Vec3 MIDDLE(54, -46, 0), FROM_SUMMONER(12, 0, 0), LOWER(0, -24, 0);
    constexpr float APART = 1.2f;
    const bool isNarrow = _AreaText->FontSize() > Label::SizeOf(Label::Type::Small);
    Owner().SetPosition(isNarrow ? MIDDLE + FROM_SUMMONER + (laidOutAt_ - MIDDLE) * APART : laidOutAt_);
    _AreaText->Owner().SetPosition(isNarrow ? textLaidOutAt_ + LOWER : textLaidOutAt_);
    _Touched->Owner().SetScale(Vec3(isNarrow ? APART : 1));
}

void ArrangementItem::ShowGround() {
    const std::string number = std::to_string(slotNumber_);
    _Ground->SetSpriteName((!pet_ ? "free_" : "taken_") + number);
    _Area->SetSpriteName("taken_" + number);
}

void ArrangementItem::ShowPet(std::shared_ptr<PetData> pet, int entry) {
    pet_ = std::move(pet);
    ShowGround();
    _EntryMark->SetActive(pet_ != nullptr);
    _EntryNumber->SetText(std::to_string(entry));
    if (!pet_) return _Figure->Clear();
    _Figure->ShowPet(*pet_, {this, [this](Object&) { _Figure->Face(false); }});
}

void ArrangementItem::ShowAdd(bool isShown) {
    _AddMark->SetActive(isShown && !pet_);
}

void ArrangementItem::SetAreaSkillText(const std::string& text) {
    _Area->Owner().SetActive(!text.empty());
    _AreaText->Owner().SetActive(!text.empty());
    _AreaText->SetText(text);
    MakeRoomForText();
}

void ArrangementItem::Lift() {
    constexpr int ABOVE_ALL = 3;
    home_ = _Lifted->Position();
    Owner().Get<Panel>()->SetDepth(ABOVE_ALL);
}

void ArrangementItem::Follow(Vec2 way) {
    _Lifted->SetPosition(_Lifted->Position() + Vec3(way, 0));
}

void ArrangementItem::PutBack() {
    _Lifted->SetPosition(home_);
    Owner().Get<Panel>()->SetDepth(0);
}

void Arrangement::Created() {
    for (size_t i = 0; i < _ArrangementItems.size(); ++i) {
        const int number = static_cast<int>(i) + 1;
        ArrangementItem& place = *_ArrangementItems[i];
        place.Init(number);
        TouchArea& area = place.Touched();
        area.click.Add({this, [this, number](Object&) { touched(number); }});
        OpenInfoWhenHeld(area, {this, [&place](Object&) { return place.Pet(); }});
        MakeDraggable(place, number);
    }
}

void Arrangement::MakeDraggable(ArrangementItem& place, int number) {
    TouchArea& area = place.Touched();
    area.dragStart.Add({this, [this, &place](Object&) {
                            ItemTooltip::ShowPress(false);
                            place.Lift();
                            if (place.Pet()) ShowAdd(true);
                        }});
    area.drag.Add({this, [&place](Object&, Vec2 way) { place.Follow(way); }});
    area.dragEnd.Add({this, [this, &place, number](Object&) { Drop(place, number); }});
}

void Arrangement::Drop(ArrangementItem& place, int number) {
    place.PutBack();
    if (place.Pet()) ShowAdd(false);
    if (!::Touch::Current().isLifted) return;
    const int goal = PlaceUnderFinger();
    if (!place.Pet()) {
        if (goal == number) touched(number);  // the thumb has only rolled
    } else if (goal == 0) {
        takenOut(number);
    } else if (goal != number) {
        moved(number, goal);
    }
}

int Arrangement::PlaceUnderFinger() const {
    for (size_t i = 0; i < _ArrangementItems.size(); ++i) {
        const TouchArea& area = _ArrangementItems[i]->Touched();
        if (area.TouchRect().Contains(PointOn(area.Owner(), ::Touch::Current().place)))
            return static_cast<int>(i) + 1;
    }
    return 0;
}

void Arrangement::Show(const Data::sentry_slots& tab) {
    std::vector<std::string> areas(_ArrangementItems.size());
    for (const auto& [place, content] : GuildSkill::AreaContents(tab.areaSkillIdx))
        areas.at(static_cast<size_t>(place - 1)) = GuildSkill::GetContentStr(tab.areaSkillIdx, content);
    for (size_t i = 0; i < _ArrangementItems.size(); ++i) {
        const Data::sentry_slot* slot = tab.slots.Get("S" + std::to_string(i + 1));
        const auto pet = slot ? Data::UserData::Instance().GetPetData(slot->m_petIdx) : nullptr;
        _ArrangementItems[i]->ShowPet(pet, slot ? slot->m_bEntry : 0);
        _ArrangementItems[i]->SetAreaSkillText(areas[i]);
    }
}

void Arrangement::Clear() {
    Show({});
}

void Arrangement::ShowAdd(bool isShown) {
    for (const Ref<ArrangementItem>& place : _ArrangementItems) place->ShowAdd(isShown);
}

}  // namespace DeckUI
