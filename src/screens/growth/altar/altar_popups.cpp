/*
 * When hidden, abandons the suspense, then closes and switches off the popups found below it.
 */
#include "screens/growth/altar/altar_popups.h"

#include "engine/scene/object.h"
#include "screens/growth/altar/popups/altar_material_popup.h"
#include "screens/growth/altar/popups/altar_outcome_popup.h"
#include "screens/growth/altar/popups/evolution_start_popup.h"
#include "screens/growth/altar/popups/item_one_use_popup.h"
#include "screens/growth/altar/popups/rebirth_start_popup.h"
#include "screens/growth/altar/skill_keep_flow.h"
#include "screens/growth/reveal/altar_suspense.h"
#include "screens/growth/reveal/hatch_complete_popup.h"

COMPONENT(AltarPopups)

void AltarPopups::Hidden() {
    _Suspense->Abandon();
    for (Popup* popup : Owner().GetAllBelow<Popup>(true)) {
        popup->Close();
        // The object is switched off as well, so that vanishing does not depend on Close alone.
        popup->Owner().SetActive(false);
    }
}
