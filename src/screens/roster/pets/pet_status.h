#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/roster.h"
#include "ui/pieces/laid_out.h"

class Explained;
class GaugeBar;
class Label;
class PetPortrait;
class PetSkillLine;
class Edges;
class SlidePanel;
class Sprite;
class PetStatLine;
class Widget;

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

    std::shared_ptr<PetData> petData_;
    Ref<PetPortrait> _PetPortrait;
    Ref<Label> _Name, _Tribe, _Grade;
    Ref<Sprite> _Element, _SubElement;
    Ref<Label> _LevelText;
    Ref<GaugeBar> _ExpBar;
    std::vector<Ref<PetStatLine>> _Stats;
    Ref<Label> _AverageString, _AverageRate;
    std::vector<Ref<Explained>> _GrowthHelp;   // say how to read the growth
    std::array<Ref<PetSkillLine>, 3> _Skills;  // normal, active, passive
    Ref<SlidePanel> _Detail;
    Ref<Edges> _AllStats;
    LaidOut aboveButtons_;  // what they keep free where they slide in
    Ref<Widget> _Facts;     // beside or below them
    Ref<Object> _DetailButton;
    float detailFrom = 1050;     // width of what the details stand in, from which on they cover nothing
    Ref<Object> _Lock, _Unlock;  // seen while it is locked, while it is not

    FIELDS(PetStatus, OPTIONAL(_PetPortrait), _Name, OPTIONAL(_Tribe), OPTIONAL(_Grade), OPTIONAL(_Element),
           OPTIONAL(_SubElement), OPTIONAL(_LevelText), OPTIONAL(_ExpBar), OPTIONAL(_Stats),
           OPTIONAL(_AverageString), OPTIONAL(_AverageRate), OPTIONAL(_GrowthHelp), OPTIONAL(_Skills),
           OPTIONAL(_Detail), OPTIONAL(_AllStats), OPTIONAL(_Facts), OPTIONAL(_DetailButton), detailFrom,
           OPTIONAL(_Lock), OPTIONAL(_Unlock))
    ACTIONS(PetStatus, LockItem, UnLockItem, OnClickDetail, ShowDetailIfThereIsRoom)
};
