#pragma once

#include <memory>
#include <vector>

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/guild.h"
#include "ui/menu/menu_window.h"
#include "ui/pieces/laid_out.h"

class ButtonFace;
class CellGrid;
class Edges;
class Label;
class TabBar;
struct MailData;

namespace MailUI {

class MailConfirmPopup;
class MailGetPopup;
class MailSlot;

enum class TAB_NAME { IMPORTANT, SOCIAL };
ENUM_NAMES(TAB_NAME, {IMPORTANT, "중요"}, {SOCIAL, "친구"})

// The mails of a page, and what can be done with all of them: buttons below the list, in a second line where
// one is too short.
class MailPile : public Component {
public:
    void ShowActions(bool areShown);

    void Shown() override { Resized(); }
    void Resized() override;

private:
    Ref<Edges> _List, _Pages;
    Ref<Object> _Actions;
    LaidOut belowList_, belowPages_;  // while the buttons are in one line

    FIELDS(MailPile, _List, _Pages, _Actions)
};

// The mailbox, in a window over everything. The server keeps the mails and sends them page by page; whatever
// is taken out of them is shown once more. Friends have no way to send any yet.
class MailboxPopupMain : public Component, public MenuWindow, public MailboxPopupMainSignals {
public:
    void Open();
    void Close();

    void Enter(WindowPage) override { Open(); }
    void Created() override;
    void Frame() override;
    void Hidden() override { PageOnShow.Take(); }

private:
    void ShowMailList(TAB_NAME tab);
    void ShowMailBoxList();
    void ShowMail(MailSlot& slot, int index);
    void MailTouch(int index);
    void MarkOpenMail();
    void RequestPage(int page);
    void BtnGetRewardItem(std::shared_ptr<MailData> mail);
    void BtnGetAllRewardItem();
    void TellWhyTheyStay();
    void BtnRefreshMailList();
    void BtnPrevMailList();
    void BtnNextMailList();

    Ref<TabBar> _Tabs;
    Ref<CellGrid> _MailBoxList;
    Ref<MailPile> _Pile;
    Ref<Label> _Page;
    Ref<Object> _PrevPage, _NextPage;
    Ref<ButtonFace> _TakeAll;
    Ref<MailConfirmPopup> _MailConfirmPopup;
    Ref<MailGetPopup> _MailGetPopup;
    std::vector<std::shared_ptr<MailData>> shown_;
    bool hasTakenAll_ = false;  // every mail; what is left then had no room
    bool areSomeLeft_ = false;  // which is told after what was gained

    FIELDS(MailboxPopupMain, _Tabs, _MailBoxList, _Pile, _Page, _PrevPage, _NextPage, _TakeAll,
           _MailConfirmPopup, _MailGetPopup)
    ACTIONS(MailboxPopupMain, Close, BtnGetAllRewardItem, BtnRefreshMailList, BtnPrevMailList,
            BtnNextMailList)
};

}  // namespace MailUI
