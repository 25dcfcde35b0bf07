#pragma once

#include <memory>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class GaugeBar;
class ItemOneUsePopup;
class Label;
class PetData;
namespace Data {
class ItemDataBase;
}

// The soul power of a pet, which all altars use up, and the spring water that restores it.
class SoulPanel : public Component {
public:
    void Show(const std::shared_ptr<PetData>& pet);
    // As it was before it lost so many percent, and then how it falls.
    void ShowLoss(const std::shared_ptr<PetData>& pet, int lost);

    // Asks whether to use one water. Whoever needs none, or has none, is told so.
    void ShowSoulPointRecoveryPopup(ItemOneUsePopup& popup);

    void Created() override;

private:
    void ShowWater();
    void SoulPointRecoveryOK(std::shared_ptr<Data::ItemDataBase> water);
    void Fall();

    std::shared_ptr<PetData> pet_;
    Ref<GaugeBar> _SoulPoint;
    Ref<Label> _SoulPointNotice, _RecoveryItemCount;

    FIELDS(SoulPanel, _SoulPoint, OPTIONAL(_SoulPointNotice), OPTIONAL(_RecoveryItemCount))
};
