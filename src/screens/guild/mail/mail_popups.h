#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/pieces/window/popup.h"

class CellGrid;
class ItemPortrait;
class Label;
class Widget;
struct MailData;

namespace MailUI {

// How long a mail can still be taken.
std::string RemainText(const MailData& mail);

// One mail of the list, with the first thing that it holds.
class MailSlot : public Component {
public:
    void SetMailInfo(const MailData& mail);
    // It is the one that lies open beside the list.
    void SetOpen(bool isOpen);

private:
    Ref<Label> _Title, _SenderName, _RemainTime;
    Ref<Object> _TimerGroup;
    Ref<ItemPortrait> _Reward;
    Ref<Object> _MailIcon;  // of a letter that holds nothing

    FIELDS(MailSlot, _Title, _SenderName, _RemainTime, _TimerGroup, _Reward, _MailIcon)
};

// The mail that is read, with all that it holds. It lies beside the list, which can still be used.
class MailConfirmPopup : public Popup {
public:
    using Callback = ::Callback<void(std::shared_ptr<MailData>)>;
    void Open(std::shared_ptr<MailData> mail, Callback receive);
    bool Shows(const MailData& mail) const;
    PopupCallback closed;

private:
    void Opened() override;
    void Closed() override { closed(); }
    bool HoldsTouches() const override { return false; }
    void ShowRewards(size_t count);
    void ShowReward(ItemPortrait& cell, int index) const;
    void BtnGetRewardOK();

    Ref<Label> _Title, _SenderName, _RecvTime, _DetailContent, _RemainTime;
    Ref<Object> _TimerGroup, _Writer;
    Ref<ItemPortrait> _First;  // the first thing, large
    Ref<Widget> _Others;       // the room for the rest
    Ref<CellGrid> _RewardItems;
    Callback callback_;
    std::shared_ptr<MailData> mail_;

    FIELDS_OF(MailConfirmPopup, Popup, _Title, _SenderName, _RecvTime, _DetailContent, _RemainTime,
              _TimerGroup, _Writer, _First, _Others, _RewardItems)
    ACTIONS_OF(MailConfirmPopup, Popup, BtnGetRewardOK)
};

// A thing that was in a mail.
class MailGetItemSlot : public Component {
public:
    // A table id, or a currency.
    void SetMailGetItemSlot(int idx, int64_t count);

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _ItemName, _ItemCount;

    FIELDS(MailGetItemSlot, _Portrait, _ItemName, _ItemCount)
};

// All that has just been taken out of the mailbox.
class MailGetPopup : public Popup {
public:
    using Gains = std::vector<std::pair<int, int64_t>>;
    void Open(Gains gains);

private:
    void Opened() override;
    void ShowGain(MailGetItemSlot& slot, int index);
    Cue OpeningCue() const override { return Cue::Reward; }

    Ref<CellGrid> _ItemList;
    Ref<Widget> _Sheet;  // as high as its list, up to a few rows
    Gains gains_;

    FIELDS_OF(MailGetPopup, Popup, _ItemList, _Sheet)
};

}  // namespace MailUI
