#pragma once

#include <array>
#include <memory>

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/roster.h"

class ItemPortrait;
class Label;
class SkillItemListMgr;
class SlidePanel;
namespace Data {
class SkillBookItemData;
}

enum class SKILL_SLOT { SLOT_0, SLOT_1, SLOT_MAX };
ENUM_NAMES(SKILL_SLOT, SLOT_0, SLOT_1, SLOT_MAX)

// One of the two places for skills of the summoner. Below a list of skills a touch on it wears the chosen
// one; elsewhere it only shows what is worn.
class SkillBookSkillSlot : public Component {
public:
    using BookRef = std::shared_ptr<Data::SkillBookItemData>;

    void SetItemInfo(BookRef book);
    // The same, after something has changed: the list follows.
    void ItemExchange(BookRef book);
    // The chosen skill fits here.
    void ShowSelectMark(bool isShown);
    int64_t ItemUID() const;
    int Number() const { return static_cast<int>(_Slot) + 1; }

private:
    void OnSlot();
    void OnTakeOff();
    SkillItemListMgr* Manager() const;

    Ref<ItemPortrait> _ItemPortrait;
    Ref<Object> _OffBtn, _EquipableMark;
    Ref<Label> _Name;  // of the skill
    SKILL_SLOT _Slot = SKILL_SLOT::SLOT_MAX;
    BookRef itemData_;

    FIELDS(SkillBookSkillSlot, _ItemPortrait, _OffBtn, _EquipableMark, OPTIONAL(_Name), _Slot)
    ACTIONS(SkillBookSkillSlot, OnSlot, OnTakeOff)
};

// Keeps the slots of the list of skills and those of the summoner's own page as they are worn.
class SkillSlotView : public Component, public SkillSlotViewSignals {
public:
    void Refresh();
    // Those of the summoner's own page light up while a learnt skill waits for them.
    void ShowNews();
    void Shown() override { Refresh(); }
    void Frame() override;

private:
    std::array<Ref<SkillBookSkillSlot>, 2> _SkillSlots, _StatusSkillSlot;

    FIELDS(SkillSlotView, _SkillSlots, _StatusSkillSlot)
};

// The list of learnt skills, which slides in.
class SummonerSkillList : public Component {
public:
    // With all that the player has learnt.
    void Show();
    void Close();
    // The summoner may wear another weapon now.
    void RefreshEnable();

private:
    Ref<SlidePanel> _SkillListSlideAni;

    FIELDS(SummonerSkillList, _SkillListSlideAni)
    ACTIONS(SummonerSkillList, Show, Close)
};
