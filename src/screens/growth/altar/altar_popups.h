#pragma once

#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class AltarMaterialPopup;
class AltarOutcomePopup;
class AltarSuspense;
class EvolutionStartPopup;
class HatchCompletePopup;
class ItemOneUsePopup;
class RebirthStartPopup;
class SkillKeepFlow;

// The altars stand below this, since they share their popups: what is to be given, what is about to happen,
// what came of it, and which skills remain.
class AltarPopups : public Component {
public:
    Ref<ItemOneUsePopup> _ItemOneUsePopup;
    Ref<AltarMaterialPopup> _MaterialPopup;
    Ref<EvolutionStartPopup> _EvolutionStartPopup;
    Ref<RebirthStartPopup> _RebirthStartPopup;
    Ref<AltarSuspense> _Suspense;
    Ref<HatchCompletePopup> _SuccessPopup;
    Ref<AltarOutcomePopup> _EvolutionFailPopup, _RebirthSuccessPopup;
    Ref<SkillKeepFlow> _SkillKeepFlow;

    // Where the player can read more about a species.
    Callback<void(int species)> showInBook, showEvolution;

    // Closes whatever is open, for a window that is left.
    void Hidden() override;

    FIELDS(AltarPopups, _ItemOneUsePopup, _MaterialPopup, _EvolutionStartPopup, _RebirthStartPopup, _Suspense,
           _SuccessPopup, _EvolutionFailPopup, _RebirthSuccessPopup, _SkillKeepFlow)
};
