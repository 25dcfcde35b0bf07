#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "engine/scene/callback.h"
#include "signals/signal.h"

class PetData;

struct HatchAltarViewSignals {
    static inline Signal<> RefreshHatchSlotView;
    static inline Signal<std::shared_ptr<PetData>> CompletePetData;
    static inline Signal<int> CompleteSlot{-1};  // 0: hatched without a slot
    static inline Signal<int> NewHatchSlot{-1};
};

// The tally of the developers' hatching bot, which players do not have.
struct HatchingBotSteps {
    static inline UpwardCall<int> PutHatchData;  // the species
};

struct HatchAltarMainSignals {
    static inline Signal<> RefreshHatchEventInfo;
};

// Tells an altar that its pet is no longer what it shows. One that is out of sight hears of it when it is
// next shown.
class AltarSignal : public Signal<> {
public:
    AltarSignal() : next_(std::exchange(first, this)) {}
    static void RaiseAll() {
        for (AltarSignal* each = first; each; each = each->next_) each->Raise();
    }

private:
    static inline constinit AltarSignal* first = nullptr;
    AltarSignal* next_;
};

// The altar that was shown last shows the outcome. `lost` is soul power in percent.
struct EvolutionAltarViewSignals {
    static inline AltarSignal RefreshEvolutionInfo;
    static inline Signal<Callback<void(const std::shared_ptr<PetData>& pet, int lost, bool success)>>
        ShowCompletePopup;
};
struct RebirthAltarViewSignals {
    static inline AltarSignal RefreshRebirthInfo;
    static inline Signal<Callback<void(const std::shared_ptr<PetData>& pet, int lost)>> ShowCompletePopup;
};
struct VariationAltarViewSignals {
    static inline AltarSignal RefreshVariationInfo;
    static inline Signal<Callback<void(const std::shared_ptr<PetData>& pet)>> ShowCompletePopup;
};

struct PetSkillChangeSignals {
    static inline Signal<> RefreshPetSkillChange;
};
struct PetSkillReinforceResultSignals {
    // 1 great success, 2 success, 3 failure, 4 great failure.
    static inline Signal<int> EnchantResult;
};
