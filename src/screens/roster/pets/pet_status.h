#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/kinds.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/roster.h"

class GaugeBar;
class ItemPortrait;
class Label;
class PetPortrait;
class SlidePanel;
class Sprite;
class UILabelLocalize;

// One stat of a pet: <PetStatLine stat="STR"> labels </PetStatLine>. A layout has those labels that it has
// room for.
class PetStatLine : public Component {
public:
    void Show(const PetData& pet);

private:
    Data::Abilitys stat = Data::Abilitys::STR;
    bool isPercent = false;
    Ref<Label> _Name;
    Ref<Label> _Total;   // 184
    Ref<Label> _Parts;   // (160+24)
    Ref<Label> _Whole;   // 184(160+24)
    Ref<Label> _Rank;    // growth in letters; at level 1 the range that it may lie in
    Ref<Label> _Growth;  // and in points for each level

    FIELDS(PetStatLine, stat, isPercent, _Name, _Total, _Parts, _Whole, _Rank, _Growth)
};

// A skill of a pet with its name. Its details open with a touch.
class PetSkillLine : public Component {
public:
    void Show(const PetData& pet, int skill, Data::SKILL_TYPE kind);

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _Name, _Kind;

    FIELDS(PetSkillLine, _Portrait, _Name, _Kind)
};

// Says all that there is to know of one pet, wherever pets are looked at. It needs nothing but the pet; every
// part of it may be missing from a layout. Its lock keeps a pet from being sold or decomposed.
class PetStatus : public Component, public PetStatusSignals {
public:
    // No pet changes nothing.
    void SetPetStatus(const std::shared_ptr<PetData>& pet);
    void RefreshLockUI();
    void LockItem() { SendLock(true); }
    void UnLockItem() { SendLock(false); }
    // All stats beyond the primary ones slide in, and out again.
    void OnClickDetail();
    // On a wide screen they need not be asked for.
    void ShowDetailIfThereIsRoom();

    void Frame() override;

private:
    void ShowWho();
    void ShowLevel();
    void ShowGrowth();
    void ShowSkills();
    void SendLock(bool isLocked);

    std::shared_ptr<PetData> _PetData;
    Ref<PetPortrait> _PetPortrait;
    Ref<Label> _Name, _Tribe, _Grade;
    Ref<Sprite> _Element, _SubElement;
    Ref<Label> _LevelText;
    Ref<GaugeBar> _ExpBar;
    std::vector<Ref<PetStatLine>> _Stats;
    Ref<Label> _AverageString, _AverageRate;
    std::array<Ref<PetSkillLine>, 3> _Skills;  // normal, active, passive
    Ref<SlidePanel> _Detail;
    Ref<Object> _DetailButton;
    float detailFrom = 1050;     // width of what the details stand in, from which on they cover nothing
    Ref<Object> _Lock, _Unlock;  // seen while it is locked, while it is not

    FIELDS(PetStatus, _PetPortrait, _Name, _Tribe, _Grade, _Element, _SubElement, _LevelText, _ExpBar, _Stats,
           _AverageString, _AverageRate, _Skills, _Detail, _DetailButton, detailFrom, _Lock, _Unlock)
    ACTIONS(PetStatus, LockItem, UnLockItem, OnClickDetail, ShowDetailIfThereIsRoom)
};
