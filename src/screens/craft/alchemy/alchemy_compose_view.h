#pragma once

#include <array>

#include "engine/sound/sound_clip.h"
#include "screens/craft/alchemy/alchemy_view.h"
#include "signals/craft.h"

namespace EquipAlchemy {

class EquipAlchemyItemDetailInfo;

// Two to five pieces melt into a new one, or into nothing: the more there are, the surer it is.
class AlchemyComposeView : public AlchemyView, public AlchemyComposeViewSignals {
public:
    AlchemyComposeView();

    void Created() override;
    void Frame() override;
    void Hidden() override;

private:
    void AddItemList(const ItemRef& item) override;
    void RemoveItemList(int place);
    std::vector<AlchemySlot*> Slots() const override;
    void Clear() override;
    void Refresh() override { RefreshComposeInfo(); }
    void RefreshComposeInfo();
    CHECK_CONDITION CheckBtnState() const override;
    void Send() override;

    void ComposeAniFinish();
    void ShowResult();
    void EndAnimation();
    void Fail();
    void SuccessPopupOK();

    std::array<Ref<AlchemySlot>, 5> _CompostItemList;
    Ref<Label> _ComposeTier, _ComposeGrade, _ComposeSuccessRate;
    Ref<MaterialClass> _MaterialClass;
    std::array<Ref<Widget>, 2> _Brew;  // and its light: in the colour of the best that can become of it
    Ref<Object> _BlockScreen;          // takes all touches while the pieces melt
    Ref<EquipAlchemyItemDetailInfo> _SuccessPopup;
    Ref<Object> _Ash;  // all that is left of a failure
    SoundRef _FailSound;
    bool aniFlag_ = false;

    FIELDS_OF(AlchemyComposeView, AlchemyView, _CompostItemList, _ComposeTier, _ComposeGrade,
              _ComposeSuccessRate, _MaterialClass, _Brew, _BlockScreen, _SuccessPopup, _Ash, _FailSound)
    ACTIONS_OF(AlchemyComposeView, AlchemyView, RemoveItemList)
};

}  // namespace EquipAlchemy
